using System.Numerics;

namespace Vellmarch.Engine.World;

/// <summary>A box along the axes of its space.</summary>
public readonly record struct Extent(Vector3 Low, Vector3 High)
{
    public Vector3 Middle => (Low + High) / 2;

    public Vector3 Size => High - Low;

    /// <summary>Radius of the ball around the middle that holds the whole box.</summary>
    public float Radius => Size.Length() / 2;

    /// <summary>The smallest box around some points; without any, a box of no size at the origin.</summary>
    public static Extent Around(IEnumerable<Vector3> points)
    {
        Vector3 low = new(float.MaxValue), high = new(float.MinValue);
        foreach (Vector3 point in points)
            (low, high) = (Vector3.Min(low, point), Vector3.Max(high, point));
        return low.X > high.X ? default : new Extent(low, high);
    }

    public Extent With(Extent other) => new(Vector3.Min(Low, other.Low), Vector3.Max(High, other.High));
}
