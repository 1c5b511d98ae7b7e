using System.Numerics;

namespace Vellmarch.Engine.World;

/// <summary>
/// A shape to be filled with colour, known by how far any point lies outside of it. That makes clean soft
/// edges at every size, and lets shapes be cut out of each other.
/// </summary>
public sealed record Area(Vector2 Min, Vector2 Max, Func<Vector2, float> Distance)
{
    public static Area Ellipse(float x, float y, float wide, float high, float turn = 0)
    {
        Vector2 middle = new(x, y);
        Vector2 radii = new(wide, high);
        (float sin, float cos) = MathF.SinCos(Angles.Radians(turn));
        float reach = MathF.Max(wide, high);
        return new Area(middle - new Vector2(reach), middle + new Vector2(reach), point =>
        {
            Vector2 p = point - middle;
            p = new Vector2(p.X * cos + p.Y * sin, p.Y * cos - p.X * sin);
            float size = (p / radii).Length();
            float slope = (p / radii / radii).Length();
            return slope < 1e-6f ? -MathF.Min(wide, high) : size * (size - 1) / slope;
        });
    }

    /// <summary>A brush stroke through points, each with its own half width; the curve between them is smooth.</summary>
    public static Area Stroke(params (float X, float Y, float Width)[] points)
    {
        const int Steps = 8;
        List<Vector3> path = [];
        for (int i = 0; i + 1 < points.Length; i++)
        {
            for (int step = 0; step < Steps; step++)
            {
                path.Add(Curve.Through(At(i - 1), At(i), At(i + 1), At(i + 2), (float)step / Steps));
            }
        }
        path.Add(At(points.Length - 1));

        float reach = points.Max(point => point.Width);
        Vector2 min = new(path.Min(p => p.X) - reach, path.Min(p => p.Y) - reach);
        Vector2 max = new(path.Max(p => p.X) + reach, path.Max(p => p.Y) + reach);
        return new Area(min, max, point =>
        {
            float nearest = float.MaxValue;
            for (int i = 0; i + 1 < path.Count; i++)
            {
                Vector2 from = new(path[i].X, path[i].Y);
                Vector2 along = new Vector2(path[i + 1].X, path[i + 1].Y) - from;
                float t = Math.Clamp(Vector2.Dot(point - from, along) / MathF.Max(along.LengthSquared(), 1e-9f), 0, 1);
                float width = path[i].Z + (path[i + 1].Z - path[i].Z) * t;
                nearest = MathF.Min(nearest, Vector2.Distance(point, from + along * t) - width);
            }
            return nearest;
        });

        Vector3 At(int index)
        {
            (float x, float y, float width) = points[Math.Clamp(index, 0, points.Length - 1)];
            return new Vector3(x, y, width);
        }
    }

    public static Area Polygon(params Vector2[] corners)
    {
        Vector2 min = new(corners.Min(c => c.X), corners.Min(c => c.Y));
        Vector2 max = new(corners.Max(c => c.X), corners.Max(c => c.Y));
        return new Area(min, max, point =>
        {
            float nearest = float.MaxValue;
            bool inside = false;
            for (int i = 0, j = corners.Length - 1; i < corners.Length; j = i++)
            {
                Vector2 a = corners[i], b = corners[j];
                float t = Math.Clamp(Vector2.Dot(point - a, b - a) / (b - a).LengthSquared(), 0, 1);
                nearest = MathF.Min(nearest, Vector2.Distance(point, a + (b - a) * t));
                if (a.Y > point.Y != b.Y > point.Y && point.X < (b.X - a.X) * (point.Y - a.Y) / (b.Y - a.Y) + a.X)
                {
                    inside = !inside;
                }
            }
            return inside ? -nearest : nearest;
        });
    }

    public Area And(Area other) => this with { Distance = point => MathF.Max(Distance(point), other.Distance(point)) };

    public Area Without(Area other) => this with { Distance = point => MathF.Max(Distance(point), -other.Distance(point)) };

    public Area Grown(float by) => new(Min - new Vector2(by), Max + new Vector2(by), point => Distance(point) - by);
}
