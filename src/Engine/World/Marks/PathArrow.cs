using System.Numerics;

namespace Vellmarch.Engine.World;

/// <summary>An arrow over the ground along a way from cell to cell. It rounds corners and climbs steps at their edge.</summary>
public sealed class PathArrow : Component
{
    private const float HalfWidth = 0.10f, HeadWidth = 0.27f, HeadLength = 0.42f, Tail = 0.40f, Beyond = 0.10f;
    private const int StepsPerCell = 8, HeadSteps = 5;

    /// <summary>The middles of the cells on the ground, in the object's own space; below two there is no arrow.</summary>
    public IReadOnlyList<Vector3> Points { get; set; } = [];

    public Color Color { get; set; } = Color.Hex("F5A83C");

    /// <summary>One of the lines across the arrow, of which each two neighbours bound a piece.</summary>
    /// <param name="Along">How far along the way, in cells.</param>
    internal readonly record struct Rung(float Along, Vector3 Left, Vector3 Right);

    internal IEnumerable<Rung> Rungs()
    {
        if (Points.Count < 2)
            yield break;
        float end = Points.Count - 1 + Beyond, neck = end - HeadLength;
        int steps = (Points.Count - 1) * StepsPerCell;
        for (int i = 0; i <= steps; i++)
            yield return Across(Curve.Mix(Tail, neck, (float)i / steps), HalfWidth);
        for (int i = 0; i <= HeadSteps; i++)
            yield return Across(neck + HeadLength * i / HeadSteps, HeadWidth * (1 - (float)i / HeadSteps));

        Rung Across(float at, float half)
        {
            Vector3 ahead = Rounded(MathF.Min(at + 0.05f, end)) - Rounded(at - 0.05f), place = Rounded(at);
            Vector3 side = Vector3.Normalize(Vector3.Cross(ahead with { Y = 0 }, Vector3.UnitY)) * half;
            return new Rung(at, place + side, place - side);
        }
    }

    protected override void OnEnabled() => Shown<PathArrow>.Set(this, true);

    protected override void OnDisabled() => Shown<PathArrow>.Set(this, false);

    private Vector3 Rounded(float at)
    {
        const float Reach = 0.22f;
        int last = Points.Count - 1;
        Vector3 middle = (On(at - Reach) + On(at + Reach) + On(at) * 2) / 4;
        int cell = Math.Clamp((int)at, 0, last), next = Math.Min(cell + 1, last);
        return middle with { Y = Curve.Mix(Points[cell].Y, Points[next].Y, Curve.Between(0.42f, 0.58f, at - cell))
            + GroundMark.Lift + 0.015f };
    }

    /// <summary>A place on straight lines through the points; the last line goes on beyond its end.</summary>
    private Vector3 On(float at)
    {
        int cell = Math.Clamp((int)at, 0, Points.Count - 2);
        return Points[cell] + (Points[cell + 1] - Points[cell]) * (at - cell);
    }
}
