using System.Numerics;

namespace Vellmarch.Engine;

/// <summary>Small curves used wherever something fades, bends or swings.</summary>
public static class Curve
{
    /// <summary>0 to 1 with a soft start and a soft end; values outside are held.</summary>
    public static float Smooth(float t)
    {
        t = Math.Clamp(t, 0, 1);
        return t * t * (3 - 2 * t);
    }

    /// <summary>Where a value lies between two edges, softly, from 0 to 1.</summary>
    public static float Between(float from, float to, float value) => Smooth((value - from) / (to - from));

    /// <summary>Fast at first, then settling.</summary>
    public static float Out(float t)
    {
        t = 1 - Math.Clamp(t, 0, 1);
        return 1 - t * t * t;
    }

    /// <summary>Shoots a little past its goal before it settles.</summary>
    public static float Overshoot(float t)
    {
        t = Math.Clamp(t, 0, 1) - 1;
        return 1 + 2.7f * t * t * t + 1.7f * t * t;
    }

    public static float Mix(float from, float to, float amount) => from + (to - from) * amount;

    /// <summary>A smooth way from b to c that arrives from a and leaves towards d.</summary>
    public static Vector3 Through(Vector3 a, Vector3 b, Vector3 c, Vector3 d, float t) =>
        Hermite(b, (c - a) / 2, c, (d - b) / 2, t);

    /// <summary>A smooth way between two points with given speeds at both ends.</summary>
    public static Vector3 Hermite(Vector3 from, Vector3 leave, Vector3 to, Vector3 arrive, float t)
    {
        float t2 = t * t, t3 = t2 * t;
        return from * (2 * t3 - 3 * t2 + 1) + leave * (t3 - 2 * t2 + t) + to * (3 * t2 - 2 * t3) + arrive * (t3 - t2);
    }

    /// <summary>A place on a smooth way through all points, from 0 (first) to 1 (last).</summary>
    public static Vector3 Along(ReadOnlySpan<Vector3> points, float t)
    {
        if (points.Length < 2)
            return points.Length == 0 ? Vector3.Zero : points[0];
        float scaled = Math.Clamp(t, 0, 1) * (points.Length - 1);
        int i = Math.Min((int)scaled, points.Length - 2);
        return Through(points[Math.Max(i - 1, 0)], points[i], points[i + 1], points[Math.Min(i + 2, points.Length - 1)], scaled - i);
    }
}
