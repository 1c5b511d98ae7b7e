using SkiaSharp;
using Vellmarch.Skin.Painting;

namespace Vellmarch.Skin.Scenery;

/// <summary>A company on a hilltop, seen from behind as it looks down on the country at dusk.</summary>
public sealed class Travellers(SKCanvas canvas, SKSize size)
{
    private static readonly SKColor Ground = new(0xFF24443F);
    private static readonly SKColor Rim = new(0xFFFFCB86);

    public void Paint()
    {
        float unit = size.Height * 0.56f;
        PaintHill();
        Figure(0.24f, unit * 0.86f, new(0xFF4B6B4E), new(0xFFD9A850), Bow);
        Figure(0.84f, unit * 1.1f, new(0xFF7A4638), new(0xFF8B949B), Shield);
        Figure(0.66f, unit * 0.8f, new(0xFF5B4483), null, Hat);
        Figure(0.47f, unit, new(0xFF2A5D69), new(0xFFB4472F), Lantern);
    }

    private float HillAt(float x) =>
        size.Height * (1.02f - 0.19f * MathF.Sin(Math.Clamp(x * 1.15f, 0, 1) * MathF.PI / 2) - 0.01f * MathF.Sin(x * 19));

    private void PaintHill()
    {
        using SKPath hill = Shapes.Build(path =>
        {
            path.MoveTo(0, size.Height + 4);
            for (float x = 0; x <= 1.001f; x += 0.02f)
                path.LineTo(x * size.Width, HillAt(x));
            path.LineTo(size.Width, size.Height + 4);
            path.Close();
        });
        Random random = new(5);
        for (int i = 0; i < 150; i++)
        {
            float x = random.NextSingle(), y = HillAt(x) + 3, blade = 6 + 12 * random.NextSingle(), bend = (random.NextSingle() - 0.4f) * 8;
            using SKPath grass = Shapes.Polygon(
                new(x * size.Width - 1.6f, y), new(x * size.Width + bend, y - blade), new(x * size.Width + 1.6f, y));
            canvas.Fill(grass, i % 4 == 0 ? Palette.Mix(Ground, Rim, 0.35f) : Ground);
        }
        canvas.Fill(hill, Palette.Mix(Ground, Rim, 0.12f), Ground, Ground.Darker(0.55f));
    }

    /// <summary>A cloaked person standing at a place along the hill; coordinates inside count in the person's height.</summary>
    private void Figure(float place, float height, SKColor cloak, SKColor? hair, Action<SKColor> outfit)
    {
        canvas.Save();
        canvas.Translate(place * size.Width, HillAt(place) + height * 0.03f);
        canvas.Scale(height);

        Part(
            "M-0.13 -0.74 C-0.23 -0.56 -0.25 -0.2 -0.24 0 C-0.1 0.03 0.1 0.03 0.24 0 C0.25 -0.2 0.23 -0.56 0.13 -0.74 C0.06 -0.79 -0.06 -0.79 -0.13 -0.74 Z",
            cloak);
        Fold("M-0.08 -0.6 C-0.12 -0.35 -0.12 -0.15 -0.11 0", cloak);
        Fold("M0.03 -0.6 C0.02 -0.35 0.04 -0.15 0.03 0.01", cloak);
        Fold("M0.12 -0.58 C0.15 -0.35 0.16 -0.15 0.15 0", cloak);
        if (hair is { } color)
            Part(
                "M-0.105 -0.86 C-0.115 -1.02 0.115 -1.02 0.105 -0.86 C0.11 -0.78 0.08 -0.72 0 -0.715 C-0.08 -0.72 -0.11 -0.78 -0.105 -0.86 Z",
                color);
        outfit(cloak);
        canvas.Restore();
    }

    /// <summary>Fills a shape in the shade of the evening, with the last sun on its right edge.</summary>
    private void Part(string outline, SKColor color)
    {
        using SKPath shape = Shapes.Svg(outline);
        canvas.Fill(shape, color.Darker(0.2f), color.Darker(0.5f));
        canvas.Save();
        canvas.ClipPath(shape, antialias: true);
        canvas.Translate(-0.016f, 0.006f);
        using SKPathBuilder around = new(shape) { FillType = SKPathFillType.EvenOdd };
        around.AddRect(new SKRect(-2, -2, 2, 2), SKPathDirection.Clockwise);
        using SKPath edge = around.Detach();
        canvas.Fill(edge, Rim.Fade(0.85f));
        canvas.Restore();
    }

    private void Fold(string line, SKColor color)
    {
        using SKPath fold = Shapes.Svg(line);
        canvas.Stroke(fold, color.Darker(0.68f).Fade(0.7f), 0.014f);
    }

    private void Line(string line, SKColor color, float width)
    {
        using SKPath path = Shapes.Svg(line);
        canvas.Stroke(path, color, width);
    }

    private void Lantern(SKColor cloak)
    {
        Line("M-0.3 0.02 L-0.27 -1.2 C-0.27 -1.28 -0.4 -1.28 -0.4 -1.18", Palette.Rust.Darker(0.3f), 0.026f);
        canvas.Glow(-0.4f, -1.03f, 1.1f, Palette.Marigold.Fade(0.7f));
        canvas.Glow(-0.4f, -1.03f, 0.4f, Palette.Gleam);
        using SKPath glass = Shapes.Diamond(-0.4f, -1.03f, 0.15f, 0.22f);
        canvas.Fill(glass, SKColors.White, Palette.Gleam, Palette.Marigold);
        canvas.Stroke(glass, Palette.Bronze, 0.012f);
        // The braid of the traveller with the lamp.
        Part(
            "M-0.02 -0.76 C0.06 -0.74 0.05 -0.66 0.01 -0.64 C0.06 -0.6 0.05 -0.54 0.01 -0.52 C0.05 -0.48 0.03 -0.42 -0.01 -0.42 C-0.05 -0.46 -0.03 -0.52 -0.01 -0.53 C-0.05 -0.57 -0.04 -0.63 -0.01 -0.65 C-0.05 -0.69 -0.05 -0.74 -0.02 -0.76 Z",
            new(0xFFB4472F));
    }

    private void Bow(SKColor cloak)
    {
        Line("M-0.18 -0.2 C0.1 -0.3 0.24 -0.58 0.2 -0.86", Palette.Umber.Darker(0.2f), 0.028f);
        Line("M-0.18 -0.2 L0.2 -0.86", Rim.Fade(0.6f), 0.008f);
    }

    private void Shield(SKColor cloak)
    {
        Part(
            "M-0.15 -0.62 C-0.05 -0.58 0.05 -0.58 0.15 -0.62 C0.18 -0.4 0.12 -0.24 0 -0.14 C-0.12 -0.24 -0.18 -0.4 -0.15 -0.62 Z",
            new(0xFF8E9CA2));
        using SKPath tile = Shapes.Diamond(0, -0.42f, 0.12f, 0.2f);
        canvas.Fill(tile, Palette.Coral.Darker(0.25f));
        Line("M0.31 0.02 L0.27 -1.25", Palette.Rust.Darker(0.3f), 0.026f);
        Part("M0.27 -1.43 L0.31 -1.24 L0.27 -1.2 L0.23 -1.24 Z", new(0xFFC7D2D6));
    }

    private void Hat(SKColor cloak)
    {
        Part("M-0.1 -0.88 C-0.08 -0.72 0.08 -0.72 0.1 -0.88 Z", new(0xFF3B2A44));
        Part("M-0.27 -0.86 C-0.14 -0.95 0.14 -0.95 0.27 -0.86 C0.14 -0.81 -0.14 -0.81 -0.27 -0.86 Z", cloak);
        Part("M-0.13 -0.89 C-0.1 -1.06 -0.04 -1.2 0.12 -1.3 C0.08 -1.16 0.1 -1.02 0.13 -0.89 Z", cloak);
    }
}
