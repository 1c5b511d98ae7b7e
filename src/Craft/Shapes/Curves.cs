using System.Numerics;

namespace Vellmarch.Craft.Shapes;

public static class Curves
{
    /// <summary>A smooth path from b to c that arrives from a and leaves towards d.</summary>
    public static Vector3 Through(Vector3 a, Vector3 b, Vector3 c, Vector3 d, float t)
    {
        Vector3 leave = (c - a) / 2, arrive = (d - b) / 2;
        return Hermite(b, leave, c, arrive, t);
    }

    /// <summary>A smooth path between two points with given speeds at both ends.</summary>
    public static Vector3 Hermite(Vector3 from, Vector3 leave, Vector3 to, Vector3 arrive, float t)
    {
        float t2 = t * t, t3 = t2 * t;
        return from * (2 * t3 - 3 * t2 + 1) + leave * (t3 - 2 * t2 + t) + to * (3 * t2 - 2 * t3) + arrive * (t3 - t2);
    }

    /// <summary>A place on a smooth path through all points, from 0 (first) to 1 (last).</summary>
    public static Vector3 Path(ReadOnlySpan<Vector3> points, float t)
    {
        float scaled = Math.Clamp(t, 0, 1) * (points.Length - 1);
        int i = Math.Min((int)scaled, points.Length - 2);
        return Through(points[Math.Max(i - 1, 0)], points[i], points[i + 1], points[Math.Min(i + 2, points.Length - 1)], scaled - i);
    }
}
