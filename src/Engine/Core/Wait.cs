using System.Collections;

namespace Vellmarch.Engine;

/// <summary>Something that takes time and can be waited for: a routine, a tween, a download, a scene being loaded.</summary>
public interface IOperation
{
    bool IsDone { get; }
}

/// <summary>
/// What a routine can hand out with <c>yield return</c>. Besides these: null for the next frame, an <see cref="IOperation"/>
/// until it is done, and another <see cref="IEnumerator"/>, which then runs to its end in place.
/// </summary>
public sealed class Wait
{
    private Wait(WaitKind kind, double seconds = 0) => (Kind, Length) = (kind, seconds);

    internal WaitKind Kind { get; }

    internal double Length { get; }

    internal Func<bool>? Condition { get; private init; }

    internal string What { get; private init; } = "";

    /// <summary>Until everything of this frame is drawn.</summary>
    public static Wait EndOfFrame { get; } = new(WaitKind.EndOfFrame);

    /// <summary>Seconds of game time.</summary>
    public static Wait Seconds(double seconds) => new(WaitKind.Seconds, seconds);

    /// <summary>Seconds of real time, whatever the speed of the game.</summary>
    public static Wait RealSeconds(double seconds) => new(WaitKind.RealSeconds, seconds);

    /// <summary>
    /// Until something that other code does has happened. When the limit (in real seconds) passes first, a line in the
    /// log names it and the routine goes on: a missing event may slow the game, never stop it.
    /// </summary>
    public static Wait Until(string what, Func<bool> condition, float limit) =>
        new(WaitKind.Condition, limit) { What = what, Condition = condition };

    /// <summary>Until a condition holds that only the player can bring about, so there is no limit.</summary>
    public static Wait UntilPlayer(Func<bool> condition) =>
        new(WaitKind.Condition, float.PositiveInfinity) { Condition = condition };
}

internal enum WaitKind
{
    EndOfFrame,
    Seconds,
    RealSeconds,
    Condition,
}
