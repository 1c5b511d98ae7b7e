namespace Vellmarch.Engine;

/// <summary>
/// Measures how long frames take. On some systems the machine's counter stands still while it sleeps, so the calendar is asked too:
/// what it says beyond the counter was slept.
/// </summary>
public sealed class FrameTimer(TimeProvider time)
{
    /// <summary>Seconds by which both may differ for other reasons, such as a clock that is set right.</summary>
    private const double Drift = 5;

    private long last = time.GetTimestamp();
    private DateTimeOffset lastDate = time.GetUtcNow();

    /// <summary>Seconds since the last call.</summary>
    public float Next()
    {
        long now = time.GetTimestamp();
        DateTimeOffset date = time.GetUtcNow();
        double counted = time.GetElapsedTime(last, now).TotalSeconds, passed = (date - lastDate).TotalSeconds;
        (last, lastDate) = (now, date);
        return (float)(passed - counted > Drift ? passed : counted);
    }
}
