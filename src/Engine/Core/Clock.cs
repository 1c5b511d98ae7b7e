namespace Vellmarch.Engine;

/// <summary>
/// The clocks of the running program. Game time follows <see cref="Scale"/>, real time does not. Both move only when
/// the loop takes a step, so a test can play minutes in milliseconds.
/// </summary>
public static class Clock
{
    /// <summary>When nothing has moved for more seconds, the machine has slept.</summary>
    private const float LongestPause = 5;

    private static double time;
    private static double realTime;
    private static DateTimeOffset start = DateTimeOffset.Now;

    /// <summary>Seconds of game time since the start.</summary>
    public static float Time => (float)time;

    /// <summary>Seconds of game time that this frame takes.</summary>
    public static float Delta { get; private set; }

    /// <summary>Seconds since the start, whatever the speed of the game.</summary>
    public static float RealTime => (float)realTime;

    /// <summary><see cref="RealTime"/> in double precision, exact to the millisecond even after weeks.</summary>
    public static double ExactRealTime => realTime;

    /// <summary>Seconds of real time by which things move in this frame, whatever the speed of the game.</summary>
    public static float RealDelta { get; private set; }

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
    public static DateTimeOffset Now => start.AddSeconds(realTime);

    /// <summary>Sets the device's date and time, for tests.</summary>
    public static void SetNow(DateTimeOffset now) => start = now.AddSeconds(-realTime);

    internal static void Advance(float seconds)
    {
        FrameLength = seconds;
        RealDelta = Math.Min(seconds, LongestFrame);
        Delta = RealDelta * Scale;
        realTime += seconds;
        time += Delta;
        Frame++;
    }

    internal static void Reset()
    {
        time = realTime = 0;
        Delta = RealDelta = FrameLength = 0;
        Scale = 1;
        LongestFrame = float.PositiveInfinity;
        Frame = 0;
        start = DateTimeOffset.Now;
    }
}
