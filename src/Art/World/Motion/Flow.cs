namespace Vellmarch.Art.World.Motion;

/// <summary>
/// Smooth curves through rows of numbers. A value that turns back at a key rests there for an instant, all others
/// flow through; so nothing shoots past its key unless a key says so.
/// </summary>
public sealed class Flow(float[] times, float[][] keys, bool loops)
{
    public float Length => times[^1];

    public void Sample(float time, Span<float> result)
    {
        time = loops ? time % Length : Math.Clamp(time, 0, Length);
        int next = 1;
        while (next < times.Length - 1 && times[next] < time)
            next++;
        float span = times[next] - times[next - 1];
        float t = (time - times[next - 1]) / span, t2 = t * t, t3 = t2 * t;
        for (int i = 0; i < result.Length; i++)
        {
            result[i] = keys[next - 1][i] * (2 * t3 - 3 * t2 + 1) + Slope(next - 1, i) * span * (t3 - 2 * t2 + t)
                + keys[next][i] * (3 * t2 - 2 * t3) + Slope(next, i) * span * (t3 - t2);
        }
    }

    private float Slope(int key, int part)
    {
        int last = times.Length - 1;
        if (!loops && (key == 0 || key == last))
            return 0;
        // A loop ends on its first key again, so the neighbours of both ends are the same two keys.
        int before = key == 0 ? last - 1 : key - 1, after = key == last ? 1 : key + 1;
        float timeBefore = key == 0 ? times[last] - times[last - 1] : times[key] - times[key - 1];
        float timeAfter = key == last ? times[1] : times[key + 1] - times[key];
        float rise = (keys[key][part] - keys[before][part]) / timeBefore, next = (keys[after][part] - keys[key][part]) / timeAfter;
        if (rise * next <= 0)
            return 0;
        float slope = (rise * timeAfter + next * timeBefore) / (timeBefore + timeAfter);
        return MathF.CopySign(MathF.Min(MathF.Abs(slope), 3 * MathF.Min(MathF.Abs(rise), MathF.Abs(next))), slope);
    }
}
