using SkiaSharp;

namespace Vellmarch.Skin.Carving;

/// <summary>
/// Draws letters like a stone carver: strokes are thick going down and thin going across, and widen towards
/// their ends. Coordinates count 1000 to the em, y up from the baseline.
/// </summary>
/// <param name="isDry">Leaves no ink, for when only the room of a letter is asked for.</param>
public sealed class LetterPen(float weight, bool isDry = false)
{
    public const float Capital = 700;

    /// <summary>Width of the strokes that go down, and of those that go across.</summary>
    public float Thick { get; } = 130 * weight;
    public float Thin { get; } = 80 * weight;

    // A stroke begins to widen this far from its end, at most by this share of its width on each side.
    private const float FlareLength = 170;
    private const float Flare = 0.42f;
    private const int Steps = 28;

    private SKPath shape = new();

    public SKPath Finish() => shape;

    public LetterPen Stem(float x, float bottom = 0, float top = Capital) => Line(x, bottom, x, top, Thick);

    /// <summary>An upright or slanted stroke, cut level at both ends.</summary>
    public LetterPen Line(float x0, float y0, float x1, float y1, float width, float startFlare = Flare, float endFlare = Flare)
    {
        float length = Math.Abs(y1 - y0);
        return Add(t =>
        {
            float half = width / 2 * (1 + Widening(t * length, startFlare) + Widening((1 - t) * length, endFlare));
            float x = float.Lerp(x0, x1, t), y = float.Lerp(y0, y1, t);
            return (new SKPoint(x - half, y), new SKPoint(x + half, y));
        });
    }

    /// <summary>A level stroke. Its free ends widen downwards, upwards or both ways.</summary>
    public LetterPen Bar(float x0, float x1, float y, bool down, bool up, bool startFree = false, bool endFree = true)
    {
        float length = x1 - x0;
        return Add(t =>
        {
            float flare = (startFree ? Widening(t * length, 1.5f) : 0) + (endFree ? Widening((1 - t) * length, 1.5f) : 0);
            float x = float.Lerp(x0, x1, t), half = Thin / 2;
            return (new SKPoint(x, y - half * (1 + (down ? flare : 0))), new SKPoint(x, y + half * (1 + (up ? flare : 0))));
        });
    }

    /// <summary>A part of a ring, from one angle to another, counter-clockwise from the right.</summary>
    public LetterPen Arc(float x, float y, float radiusX, float radiusY, float from, float to, float startFlare = 0, float endFlare = 0)
    {
        float length = Math.Abs(to - from) * MathF.PI / 180 * (radiusX + radiusY) / 2;
        return Add(t =>
        {
            (float sin, float cos) = MathF.SinCos(float.Lerp(from, to, t) * MathF.PI / 180);
            float extra = Thin * (Widening(t * length, startFlare) + Widening((1 - t) * length, endFlare));
            return (
                new SKPoint(x + (radiusX + extra * 0.15f) * cos, y + (radiusY + extra * 0.15f) * sin),
                new SKPoint(x + (radiusX - Thick - extra) * cos, y + (radiusY - Thin - extra) * sin));
        });
    }

    /// <summary>The round part of B, D, P and R, open towards the stem at <paramref name="x"/>.</summary>
    public LetterPen Bowl(float x, float bottom, float top, float right)
    {
        if (isDry)
            return this;
        using SKPath inner = HalfRound(x, bottom + Thin, top - Thin, right - Thick);
        using SKPath outer = HalfRound(x, bottom, top, right);
        return Add(outer.Op(inner, SKPathOp.Difference));
    }

    /// <summary>A curved stroke through points, each with the stroke's width there.</summary>
    public LetterPen Curve(params ReadOnlySpan<(float X, float Y, float Width)> points)
    {
        (float X, float Y, float Width)[] nodes = points.ToArray();
        return Add(t =>
        {
            float position = t * (nodes.Length - 1);
            int index = Math.Min((int)position, nodes.Length - 2);
            float u = position - index;
            ((float X, float Y, float Width) a, (float X, float Y, float Width) b, (float X, float Y, float Width) c,
                (float X, float Y, float Width) d) =
                (nodes[Math.Max(index - 1, 0)], nodes[index], nodes[index + 1], nodes[Math.Min(index + 2, nodes.Length - 1)]);
            float x = Spline(a.X, b.X, c.X, d.X, u), y = Spline(a.Y, b.Y, c.Y, d.Y, u);
            float slopeX = Slope(a.X, b.X, c.X, d.X, u), slopeY = Slope(a.Y, b.Y, c.Y, d.Y, u);
            float half = Spline(a.Width, b.Width, c.Width, d.Width, u) / 2 / MathF.Max(1, MathF.Sqrt(slopeX * slopeX + slopeY * slopeY));
            return (new SKPoint(x - slopeY * half, y + slopeX * half), new SKPoint(x + slopeY * half, y - slopeX * half));
        }, Steps * 3);
    }

    /// <summary>A dot in the shape of a map tile.</summary>
    public LetterPen Dot(float x, float y, float size = 84)
    {
        using SKPathBuilder path = new();
        path.AddPoly([new(x, y - size), new(x + size, y), new(x, y + size), new(x - size, y)], close: true);
        return Add(path.Detach());
    }

    private LetterPen Add(Func<float, (SKPoint Left, SKPoint Right)> edges, int steps = Steps)
    {
        if (isDry)
            return this;
        SKPoint[] outline = new SKPoint[2 * (steps + 1)];
        for (int i = 0; i <= steps; i++)
            (outline[i], outline[^(i + 1)]) = edges(i / (float)steps);
        using SKPathBuilder path = new();
        path.AddPoly(outline, close: true);
        return Add(path.Detach());
    }

    private LetterPen Add(SKPath part)
    {
        using SKPath old = shape;
        shape = old.Op(part, SKPathOp.Union);
        part.Dispose();
        return this;
    }

    private static SKPath HalfRound(float left, float bottom, float top, float right)
    {
        float height = top - bottom, radius = Math.Min(right - left, height * 0.56f);
        SKRect round = new(right - 2 * radius, bottom, right, top);
        using SKPathBuilder path = new();
        path.MoveTo(left, bottom);
        path.LineTo(round.MidX, bottom);
        path.ArcTo(round, -90, 180, false);
        path.LineTo(left, top);
        path.Close();
        return path.Detach();
    }

    private static float Widening(float distance, float flare)
    {
        float share = Math.Max(0, 1 - distance / FlareLength);
        return flare * share * share;
    }

    private static float Spline(float a, float b, float c, float d, float t) =>
        b + t / 2 * (c - a + t * (2 * a - 5 * b + 4 * c - d + t * (3 * (b - c) + d - a)));

    private static float Slope(float a, float b, float c, float d, float t) =>
        (c - a + t * (2 * (2 * a - 5 * b + 4 * c - d) + t * 3 * (3 * (b - c) + d - a))) / 2;
}
