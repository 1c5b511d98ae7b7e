using SkiaSharp;

namespace Vellmarch.Skin.Painting;

/// <summary>The outlines that sprites are made of.</summary>
public static class Shapes
{
    public static SKRect Inset(this SKRect rect, float by) => new(rect.Left + by, rect.Top + by, rect.Right - by, rect.Bottom - by);

    public static SKPath Round(SKRect rect, float radius) => Build(path => path.AddRoundRect(rect, radius, radius));

    public static SKPath Circle(float x, float y, float radius) => Build(path => path.AddCircle(x, y, radius));

    /// <summary>The game's own outline: corners scooped out like those of an engraved plate.</summary>
    public static SKPath Plaque(SKRect r, float scoop) => Build(path =>
    {
        path.MoveTo(r.Left + scoop, r.Top);
        path.LineTo(r.Right - scoop, r.Top);
        path.ArcTo(scoop, scoop, 0, SKPathArcSize.Small, SKPathDirection.CounterClockwise, r.Right, r.Top + scoop);
        path.LineTo(r.Right, r.Bottom - scoop);
        path.ArcTo(scoop, scoop, 0, SKPathArcSize.Small, SKPathDirection.CounterClockwise, r.Right - scoop, r.Bottom);
        path.LineTo(r.Left + scoop, r.Bottom);
        path.ArcTo(scoop, scoop, 0, SKPathArcSize.Small, SKPathDirection.CounterClockwise, r.Left, r.Bottom - scoop);
        path.LineTo(r.Left, r.Top + scoop);
        path.ArcTo(scoop, scoop, 0, SKPathArcSize.Small, SKPathDirection.CounterClockwise, r.Left + scoop, r.Top);
        path.Close();
    });

    /// <summary>A map tile seen from the corner; it marks lists, pages and ornaments.</summary>
    public static SKPath Diamond(float x, float y, float width, float height) => Polygon(
        new(x, y - height / 2), new(x + width / 2, y), new(x, y + height / 2), new(x - width / 2, y));

    public static SKPath Star(float x, float y, float radius, int points = 5, float inner = 0.5f)
    {
        SKPoint[] corners = new SKPoint[points * 2];
        for (int i = 0; i < corners.Length; i++)
        {
            (float sin, float cos) = MathF.SinCos(i * MathF.PI / points);
            float length = i % 2 == 0 ? radius : radius * inner;
            corners[i] = new SKPoint(x + sin * length, y - cos * length);
        }
        return Polygon(corners);
    }

    public static SKPath Polygon(params SKPoint[] corners) => Build(path => path.AddPoly(corners, close: true));

    /// <summary>A closed curve that runs smoothly through all points.</summary>
    public static SKPath Blob(params SKPoint[] points) => Build(path =>
    {
        int count = points.Length;
        path.MoveTo(points[0]);
        for (int i = 0; i < count; i++)
        {
            SKPoint before = points[(i + count - 1) % count], from = points[i], to = points[(i + 1) % count],
                after = points[(i + 2) % count];
            path.CubicTo(
                from.X + (to.X - before.X) / 6, from.Y + (to.Y - before.Y) / 6,
                to.X - (after.X - from.X) / 6, to.Y - (after.Y - from.Y) / 6, to.X, to.Y);
        }
        path.Close();
    });

    public static SKPath Svg(string data) => SKPath.ParseSvgPathData(data);

    public static SKPath Build(Action<SKPathBuilder> draw)
    {
        using SKPathBuilder path = new();
        draw(path);
        return path.Detach();
    }
}
