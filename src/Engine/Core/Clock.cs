namespace Vellmarch.Engine;

/// <summary>
/// The clocks of the running program. Game time follows <see cref="Scale"/>, real time does not. Both move only when
/// the loop takes a step, so a test can play minutes in milliseconds.
/// </summary>
public static class Clock
{
    /// <summary>When nothing has moved for more seconds, the machine has slept.</summary>
    private const float LongestPause = 5;

    /// <summary>Seconds that the frame before the last one took.</summary>
    private static float lengthBefore;

    private static DateTimeOffset start = DateTimeOffset.Now;

    /// <summary>
    /// Seconds of game time since the start. Keep moments in double precision, too: after a week, a float only moves every few frames.
    /// </summary>
    public static double Time { get; private set; }

    /// <summary>
    /// <see cref="Time"/> for whatever calculates in float, such as shaders. It begins anew every 10,000 seconds. Nobody sees that in a
    /// pattern that repeats after 1 and moves by up to four decimals a second; a sine may jump.
    /// </summary>
    public static float FlowingTime => (float)(Time % 10_000);

    /// <summary>Seconds of game time that this frame takes.</summary>
    public static float Delta { get; private set; }

    /// <summary>Seconds since the start, whatever the speed of the game.</summary>
    public static double RealTime { get; private set; }

    /// <summary>Seconds of real time by which things move in this frame, whatever the speed of the game.</summary>
    public static float RealDelta { get; private set; }

    /// <summary>Seconds of real time without what stalls of the machine have taken, in which nobody has seen anything new.</summary>
    public static double SeenTime { get; private set; }

    /// <summary>Seconds since the last frame, however long it took.</summary>
    public static float FrameLength { get; private set; }

    /// <summary>Whether the machine has slept since the last frame: nobody could play meanwhile, and what is shown is old.</summary>
    public static bool HasSlept => FrameLength > LongestPause;

    /// <summary>How fast the game runs: 1 is normal, 0 stands still.</summary>
    public static float Scale { get; set; } = 1;

    /// <summary>The most by which things move in one frame, so that a short stall of the machine does not make them leap.</summary>
    public static float LongestFrame { get; set; } = float.PositiveInfinity;

    public static int Frame { get; private set; }

    /// <summary>The device's date and time.</summary>
    public static DateTimeOffset Now => start.AddSeconds(RealTime);

    /// <summary>Sets the device's date and time, for tests.</summary>
    public static void SetNow(DateTimeOffset now) => start = now.AddSeconds(-RealTime);

    internal static void Advance(float seconds)
    {
        // Two stalls may follow each other, as when a page is made and then drawn.
        float usual = Math.Min(FrameLength, lengthBefore);
        (lengthBefore, FrameLength) = (FrameLength, seconds);
        RealDelta = Math.Min(seconds, LongestFrame);
        Delta = RealDelta * Scale;
        RealTime += seconds;
        SeenTime += seconds > Math.Max(LongestFrame, 3 * usual) ? RealDelta : seconds;
        Time += Delta;
        Frame++;
    }

    internal static void Reset()
    {
        Time = RealTime = SeenTime = 0;
        Delta = RealDelta = FrameLength = lengthBefore = 0;
        Scale = 1;
        LongestFrame = float.PositiveInfinity;
        Frame = 0;
        start = DateTimeOffset.Now;
    }
}
