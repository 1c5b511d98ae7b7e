namespace Vellmarch.Engine.World;

/// <summary>
/// Finds the quality that a machine can carry by how well it keeps pace. It gives way quickly when the picture stutters, and
/// climbs when frames have been on time for a while. After each stumble that while is much longer, since a machine may only have been
/// busy with something else.
/// </summary>
public static class QualityGuide
{
    /// <summary>A longer pause comes from loading something, not from drawing.</summary>
    private const float Pause = 0.4f;

    private const int FramesToGiveWay = 15, FramesToClimb = 90, Caution = 16;

    private static int level, late, punctual, toClimb;

    static QualityGuide()
    {
        Reset();
        Loop.AddReset(Reset);
    }

    public static Quality Quality => Quality.All[level];

    /// <summary>Whether the machine has no graphics card. Then clean lines are enough, and more is not even tried.</summary>
    public static bool DrawsOnProcessor
    {
        get;
        set
        {
            field = value;
            Reset();
        }
    }

    /// <summary>Whether frames are drawn less often on purpose, so that their pace tells nothing.</summary>
    public static bool IsAtRest { get; set; }

    /// <summary>
    /// Frames slower than this, in seconds, are felt. Without a graphics card, clean lines are worth some of the pace. The finest ones
    /// never are: a screen that waits for late frames shows only half as many.
    /// </summary>
    private static float Slow => DrawsOnProcessor ? 1 / 20f : Quality == Quality.Fine ? 1 / 45f : 1 / 28f;

    private static Quality Best => DrawsOnProcessor ? Quality.Simple : Quality.Fine;

    /// <summary>Takes the time since the last frame; called by the renderer of the world.</summary>
    public static void Measure(float seconds)
    {
        if (seconds > Pause || IsAtRest || Quality.Chosen != null)
            return;
        late = seconds > Slow ? late + 1 : Math.Max(0, late - 1);
        punctual = seconds < 1.25f / Host.FrameRate ? punctual + 1 : Math.Max(0, punctual - 10);
        if (late >= FramesToGiveWay && level > 0)
        {
            toClimb = Math.Min(toClimb * Caution, int.MaxValue / Caution);
            Change(-1);
        }
        else if (punctual >= toClimb && Quality != Best)
        {
            Change(1);
        }
    }

    private static void Change(int by)
    {
        level += by;
        late = punctual = 0;
        Log.Info($"The world is drawn at {Quality.Name} quality now.");
    }

    private static void Reset()
    {
        level = Quality.All.IndexOf(DrawsOnProcessor ? Quality.Simple : Quality.Good);
        late = punctual = 0;
        toClimb = FramesToClimb;
        IsAtRest = false;
    }
}
