using SkiaSharp;
using Vellmarch.Skin;
using Vellmarch.Skin.Painting;
using Vellmarch.Skin.Scenery;

namespace Vellmarch.Art.Stories;

/// <summary>Paints the inside of the Level Teapot: low beams, a coat by the door, and the only level table in the march.</summary>
public sealed class InnRoom(SKCanvas canvas, SKSize size) : PaintedRoom(canvas, size)
{
    private const float TableTop = 0.76f, Skirting = 0.66f;

    private static readonly SKColor Plaster = new(0xFFF0D5A2), Coat = new(0xFF2F7C83);

    public void Paint()
    {
        PaintWalls();
        PaintWindow(Area(0.10f, 0.20f, 0.36f, 0.55f));
        PaintHearth(Area(0.43f, 0.30f, 0.63f, Skirting + 0.04f));
        PaintDoor(Area(0.725f, 0.19f, 0.865f, Skirting + 0.06f));
        PaintBeams();
        PaintCoat(Wide * 0.922f, High * 0.24f);
        PaintLamp(Wide * 0.395f, High * 0.27f);
        PaintTable();
        Canvas.Glow(Wide * 0.395f, High * 0.3f, High * 0.75f, Palette.Gleam.Fade(0.28f));
    }

    private void PaintWalls()
    {
        using SKPath wall = Shapes.Round(Area(0, 0, 1, 1), 0);
        Canvas.Fill(wall, Plaster.Darker(0.28f), Plaster, Plaster.Darker(0.12f));
        const int planks = 16;
        for (int i = 0; i < planks; i++)
        {
            SKRect plank = Area(i / (float)planks, Skirting - 0.13f, (i + 1) / (float)planks, Skirting + 0.04f);
            Box(plank, 3, Wood.Lighter(i % 3 * 0.05f), Wood.Darker(0.16f));
        }
        using SKPath floor = Shapes.Round(Area(0, Skirting + 0.04f, 1, 1), 0);
        Canvas.Fill(floor, DarkWood, DarkWood.Darker(0.3f));
    }

    /// <summary>Paints the window with the hills outside.</summary>
    private void PaintWindow(SKRect area)
    {
        Box(area.Inset(-14), 10, Wood.Lighter(0.1f), Wood.Darker(0.2f));
        using SKPath glass = Shapes.Round(area, 6);
        Canvas.Save();
        Canvas.ClipPath(glass, antialias: true);
        Canvas.Translate(area.Left, area.Top);
        new Countryside(Canvas, area.Size, Hour.Dusk).Paint();
        Canvas.Restore();
        Canvas.Stroke(glass, DarkWood, 5);
        using SKPath bars = Shapes.Build(path =>
        {
            path.MoveTo(area.MidX, area.Top);
            path.LineTo(area.MidX, area.Bottom);
            path.MoveTo(area.Left, area.MidY);
            path.LineTo(area.Right, area.MidY);
        });
        Canvas.Stroke(bars, Wood, 9);
        Box(new SKRect(area.Left - 26, area.Bottom + 8, area.Right + 26, area.Bottom + 26), 5, Wood.Lighter(0.2f), Wood);
    }

    private void PaintHearth(SKRect area)
    {
        SKColor stone = new(0xFF9B8E93);
        Box(area, 8, stone, stone.Darker(0.25f));
        for (int row = 0; row < 6; row++)
        {
            for (int stoneAt = 0; stoneAt < 5; stoneAt++)
            {
                float width = area.Width / 5, height = area.Height / 6;
                float left = Math.Max(area.Left, area.Left + stoneAt * width + (row % 2 - 0.5f) * width * 0.4f);
                using SKPath block = Shapes.Round(SKRect.Create(left + 3, area.Top + row * height + 3, width - 8, height - 6), 9);
                Canvas.Fill(block, stone.Lighter(0.14f), stone.Darker((row * 3 + stoneAt) % 4 * 0.05f));
            }
        }
        SKRect mouth = new(area.Left + area.Width * 0.2f, area.Top + area.Height * 0.42f, area.Right - area.Width * 0.2f, area.Bottom);
        using SKPath arch = Shapes.Round(mouth, 34);
        Canvas.Fill(arch, Palette.Rust.Darker(0.6f), Palette.Rust);
        Canvas.Glow(mouth.MidX, mouth.Bottom - 26, mouth.Width * 0.75f, Palette.Marigold.Fade(0.85f));
        foreach ((float x, float height) in ((float, float)[])[(-0.2f, 46), (0.02f, 74), (0.22f, 40)])
        {
            float middle = mouth.MidX + mouth.Width * x;
            using SKPath flame = Shapes.Blob(new SKPoint(middle, mouth.Bottom - 8 - height), new SKPoint(middle + 16, mouth.Bottom - 24),
                new SKPoint(middle, mouth.Bottom - 8), new SKPoint(middle - 16, mouth.Bottom - 24));
            Canvas.Fill(flame, Palette.Gleam, Palette.Marigold, Palette.Coral);
        }
        Box(new SKRect(area.Left - 20, area.Top - 14, area.Right + 20, area.Top + 10), 5, Wood.Lighter(0.15f), Wood.Darker(0.1f));
    }

    private void PaintDoor(SKRect area)
    {
        Box(area.Inset(-12), 12, DarkWood.Lighter(0.08f), DarkWood);
        for (int i = 0; i < 4; i++)
        {
            float width = area.Width / 4;
            Box(SKRect.Create(area.Left + i * width, area.Top, width, area.Height), 4, Wood.Lighter(0.08f), Wood.Darker(0.18f));
        }
        using SKPath knob = Shapes.Circle(area.Left + 24, area.MidY + 26, 10);
        Canvas.Fill(knob, Palette.Gleam, Palette.Bronze);
    }

    /// <summary>Paints the coat by the door, which is too big for everyone.</summary>
    private void PaintCoat(float x, float top)
    {
        using SKPath coat = Mirrored(x, (0, 10), (26, 14), (48, 34), (66, 190), (44, 196), (38, 120), (52, 268), (0, 274));
        Canvas.DropShadow(coat, Palette.Ink.Fade(0.35f), 8, 8);
        Canvas.Fill(coat, Coat.Lighter(0.12f), Coat.Darker(0.28f));
        Canvas.Stroke(coat, Palette.Ink, 3);
        using SKPath collar = Mirrored(x, (0, 44), (24, 10), (12, 2), (0, 6));
        Canvas.Fill(collar, Palette.Marigold, Palette.Marigold.Darker(0.2f));
        Canvas.Stroke(collar, Palette.Ink, 2.5f);
        for (int i = 0; i < 9; i++)
        {
            using SKPath patch = Shapes.Round(SKRect.Create(x - 33 + i % 3 * 25, top + 76 + i / 3 * 58 + i % 2 * 14, 15, 15), 3);
            Canvas.Fill(patch, i % 2 == 0 ? Palette.Marigold : Palette.Tide.Lighter(0.35f));
        }

        SKPath Mirrored(float middle, params (float X, float Y)[] half) => Shapes.Polygon(
        [
            .. half.Select(point => new SKPoint(middle + point.X, top + point.Y)),
            .. half.Reverse().Select(point => new SKPoint(middle - point.X, top + point.Y)),
        ]);
    }

    private void PaintBeams()
    {
        foreach ((float left, float right) in ((float, float)[])[(0, 0.035f), (0.665f, 0.70f), (0.97f, 1)])
            Box(Area(left, 0, right, Skirting + 0.05f), 2, DarkWood.Lighter(0.14f), DarkWood);
        Box(Area(-0.01f, 0.055f, 1.01f, 0.125f), 4, DarkWood.Lighter(0.2f), DarkWood.Darker(0.1f));
        for (int i = 0; i < 9; i++)
            Box(Area(0.02f + i * 0.12f, -0.02f, 0.055f + i * 0.12f, 0.075f), 3, DarkWood.Lighter(0.1f), DarkWood.Darker(0.2f));
    }

    private void PaintLamp(float x, float y)
    {
        using SKPath cord = Shapes.Build(path =>
        {
            path.MoveTo(x, High * 0.12f);
            path.LineTo(x, y - 30);
        });
        Canvas.Stroke(cord, Palette.Ink, 4);
        Canvas.Glow(x, y, 190, Palette.Gleam.Fade(0.8f));
        Box(SKRect.Create(x - 21, y - 26, 42, 52), 10, Palette.Gleam.Lighter(0.6f), Palette.Marigold);
        Box(SKRect.Create(x - 27, y - 36, 54, 13), 5, Palette.Brass, Palette.Bronze);
        Box(SKRect.Create(x - 25, y + 24, 50, 10), 4, Palette.Brass, Palette.Bronze);
    }

    /// <summary>Paints the table, which is laid for five: one place too many.</summary>
    private void PaintTable()
    {
        SKRect top = Area(-0.02f, TableTop, 1.02f, TableTop + 0.10f);
        Box(SKRect.Create(top.Left, top.Bottom - 6, top.Width, High * 0.06f), 3, Wood.Darker(0.25f), Wood.Darker(0.45f));
        Box(top, 6, Wood.Lighter(0.32f), Wood.Lighter(0.1f));
        for (int i = 0; i < 5; i++)
        {
            float x = Wide * (0.12f + i * 0.19f), y = top.MidY - 6;
            using SKPath shade = Shapes.Round(SKRect.Create(x - 46, y + 8, 92, 16), 8);
            Canvas.Fill(shade, Palette.Ink.Fade(0.25f));
            using SKPath bowl = Shapes.Build(path =>
            {
                path.MoveTo(x - 42, y - 18);
                path.QuadTo(x - 34, y + 20, x, y + 20);
                path.QuadTo(x + 34, y + 20, x + 42, y - 18);
                path.Close();
            });
            Canvas.Fill(bowl, Palette.Paper, Palette.Mist);
            Canvas.Stroke(bowl, Palette.Ink, 3);
            Box(SKRect.Create(x - 44, y - 24, 88, 12), 6, Palette.Paper, Palette.Marigold.Lighter(0.4f));
        }
    }
}
