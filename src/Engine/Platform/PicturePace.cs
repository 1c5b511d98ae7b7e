using Vellmarch.Engine.Interface.Drawing;
using Vellmarch.Engine.World;

namespace Vellmarch.Engine.Platform;

/// <summary>
/// Decides how often the window is drawn: only after a change, hardly at all once the player has left, and on machines without a graphics
/// card less often while the player only watches.
/// </summary>
public sealed class PicturePace
{
    /// <summary>
    /// Seconds after a change for which it may take until all of it is in the picture, and seconds until everything is drawn again in case
    /// the system has lost it.
    /// </summary>
    public const double Settles = 0.1, Renews = 10;

    /// <summary>Frames a second while the window is minimized.</summary>
    private const int RateWhenMinimized = 10;

    /// <summary>Frames a second while nothing in the picture moves.</summary>
    private const int RateWhenStill = 12;

    /// <summary>Frames a second while units only stand there, the processor draws them and the player does nothing.</summary>
    private const int RateWhenCalm = 15;

    /// <summary>Frames a second while only a page moves by itself, the processor draws it and the player watches.</summary>
    private const int RateWhenWatched = 30;

    /// <summary>Frames a second of the world for a player who has left, whatever they cost.</summary>
    private const double LeastRate = 1;

    /// <summary>The part of one processor that the game takes while the player has left.</summary>
    private const double Share = 0.07;

    /// <summary>Seconds without a change until the picture counts as resting.</summary>
    private const double Rests = 0.4;

    /// <summary>Seconds after which a player who has done nothing only watches, and after which they have left.</summary>
    private const double Watches = 3, Leaves = 60;

    /// <summary>Seconds that a window may take to come back, during which it loses what is drawn.</summary>
    private const double Returns = 1;

    private double lostAt = double.NegativeInfinity;
    private double changedAt, drawnAt, heardAt, measuredAt, affordable;
    private TimeSpan workBefore;
    private (int, int) drawnSize;
    private bool isWatched, hasScene;

    /// <summary>The work of the whole process so far.</summary>
    public Func<TimeSpan> Work { get; init; } = static () => Environment.CpuUsage.TotalTime;

    /// <summary>Whether nothing in the picture has moved for a moment.</summary>
    public bool IsStill { get; private set; }

    /// <summary>Whether so few frames are drawn that the player's next press must not wait for one.</summary>
    public bool IsSlow => IsStill || HasLeft;

    /// <summary>Whether neither the player nor the game has done anything for long.</summary>
    private bool HasLeft => Clock.RealTime - Math.Max(heardAt, Host.StirredAt) > Leaves;

    /// <summary>Says that the player has done something.</summary>
    public void Hear() => heardAt = Clock.RealTime;

    /// <summary>Says that the window may have lost its picture, as it does while it is minimized.</summary>
    public void Lose() => lostAt = Clock.RealTime;

    /// <summary>Takes the next picture into account.</summary>
    /// <param name="news">The part of the interface that differs from the last picture.</param>
    /// <param name="seen">The cameras whose pictures can be seen. What they show moves by itself: water, clouds, breathing units.</param>
    /// <returns>Whether the picture has to be drawn.</returns>
    public bool Look(PixelRect news, (int, int) size, IReadOnlyCollection<Camera> seen)
    {
        double now = Clock.RealTime;
        hasScene = seen.Count > 0;
        bool isCalm = QualityGuide.DrawsOnProcessor && seen.All(static camera => camera.IsCalm);
        if (!news.IsEmpty || size != drawnSize || (hasScene && !isCalm))
            changedAt = now;
        IsStill = now - changedAt > Rests;
        isWatched = QualityGuide.DrawsOnProcessor && (isCalm || Composition.HidesWorld) && now - heardAt > Watches;
        QualityGuide.IsAtRest = IsStill || isWatched || HasLeft;
        if (!hasScene && now - changedAt > Settles && now - lostAt > Returns && now - drawnAt < Renews)
            return false;
        (drawnAt, drawnSize) = (now, size);
        return true;
    }

    public double FramesPerSecond(bool isMinimized)
    {
        double usual = isMinimized ? RateWhenMinimized
            : IsStill ? hasScene ? RateWhenCalm : RateWhenStill
            : isWatched ? Math.Min(RateWhenWatched, Host.FrameRate) : Host.FrameRate;
        return !HasLeft ? Forget(usual) : Math.Min(usual, hasScene ? FindAffordable() : RateWhenStill);
    }

    /// <summary>The rate that takes no more than the game's share of the processor, found by what the last second has cost.</summary>
    private double FindAffordable()
    {
        double passed = Clock.RealTime - measuredAt;
        if (passed < 1)
            return affordable;
        TimeSpan work = Work();
        double taken = Math.Max((work - workBefore).TotalSeconds / passed, 0.01);
        affordable = Math.Clamp(affordable * Share / taken, LeastRate, RateWhenWatched);
        (measuredAt, workBefore) = (Clock.RealTime, work);
        return affordable;
    }

    private double Forget(double usual)
    {
        (affordable, measuredAt, workBefore) = (usual, Clock.RealTime, Work());
        return usual;
    }
}
