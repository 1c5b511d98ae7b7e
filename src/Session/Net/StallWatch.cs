namespace Vellmarch.Session.Net;

/// <summary>
/// Detects stalled requests: those without progress for a while, or without any since they were sent. Times are seconds of real time.
/// </summary>
public sealed class StallWatch(double start)
{
    private double lastTime = start;
    private float lastProgress;

    /// <summary>Seconds without a single byte of progress.</summary>
    public float Silence { get; private set; }

    public double SinceProgress(double now) => now - lastTime;

    /// <returns>Whether the request should be sent again.</returns>
    public bool Look(double now, float frame, float progress, float stallLimit, float silenceLimit)
    {
        if (SinceProgress(now) > stallLimit)
            return true;
        if (progress > lastProgress)
            lastTime = now;
        lastProgress = progress;
        if (progress > 0)
            return false;
        Silence += frame;
        return Silence > silenceLimit;
    }
}
