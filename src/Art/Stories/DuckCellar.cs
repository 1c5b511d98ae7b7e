using SkiaSharp;
using Vellmarch.Skin;
using Vellmarch.Skin.Painting;

namespace Vellmarch.Art.Stories;

/// <summary>Paints the cellar below the cellar, once a child's room: the wallpaper has ducks and shows where a bed stood.</summary>
public sealed class DuckCellar(SKCanvas canvas, SKSize size) : PaintedRoom(canvas, size)
{
    private const float Skirting = 0.78f, DuckWidth = 78, DuckHeight = 86;

    private static readonly SKColor Paper = new(0xFF7C9AA0), Duck = new(0xFFE9C873), Stone = new(0xFF7A6F7C);

    public void Paint()
    {
        PaintWallpaper(Area(0, 0, 1, Skirting), Paper.Darker(0.30f), Duck.Darker(0.30f));
        // The wallpaper behind the former bed has not darkened.
        PaintWallpaper(Area(0.13f, 0.50f, 0.44f, Skirting), Paper, Duck);
        PaintFloor();
        PaintHook(Wide * 0.53f, High * 0.52f);
        PaintStairs(Area(0.72f, 0.16f, 0.95f, Skirting + 0.02f));
        PaintVault();
        PaintLamp(Wide * 0.60f, High * 0.87f);
        using SKPath all = Shapes.Round(Area(0, 0, 1, 1), 0);
        Canvas.Fill(all, Palette.Night.Fade(0.45f), Palette.Night.Fade(0.10f));
        Canvas.Glow(Wide * 0.60f, High * 0.84f, High * 0.62f, Palette.Gleam.Fade(0.42f));
    }

    private void PaintWallpaper(SKRect area, SKColor paper, SKColor duck)
    {
        using SKPath wall = Shapes.Round(area, 0);
        Canvas.Fill(wall, paper.Darker(0.06f), paper);
        Canvas.Save();
        Canvas.ClipPath(wall);
        for (int row = 0; row * DuckHeight < High; row++)
        {
            for (int place = -1; place * DuckWidth < Wide; place++)
                PaintDuck(place * DuckWidth + row % 2 * DuckWidth / 2 + 40, row * DuckHeight + 46, duck, looksLeft: row % 2 == 0);
        }
        Canvas.Restore();
    }

    private void PaintDuck(float x, float y, SKColor color, bool looksLeft)
    {
        Canvas.Save();
        Canvas.Translate(x, y);
        Canvas.Scale(looksLeft ? -1 : 1, 1);
        using SKPath body = Shapes.Svg(
            "M-20,-2 C-16,12 14,14 18,0 C19,-4 17,-7 14,-8 C16,-10 17,-13 16,-16 C14,-22 4,-22 3,-14 C3,-10 5,-8 3,-5 C-4,-1 -12,-4 -20,-2 Z");
        Canvas.Fill(body, color.Lighter(0.08f), color.Darker(0.12f));
        using SKPath bill = Shapes.Svg("M15,-17 L24,-14 L15,-12 Z");
        Canvas.Fill(bill, Palette.Coral.Darker(0.15f));
        using SKPath eye = Shapes.Circle(11, -16, 1.6f);
        Canvas.Fill(eye, Palette.Ink);
        Canvas.Restore();
    }

    private void PaintFloor()
    {
        using SKPath floor = Shapes.Round(Area(0, Skirting, 1, 1), 0);
        Canvas.Fill(floor, DarkWood, DarkWood.Darker(0.35f));
        for (int i = 0; i < 9; i++)
        {
            using SKPath gap = Shapes.Polygon(new SKPoint(Wide * (0.5f + (i - 4) * 0.115f), High * Skirting),
                new SKPoint(Wide * (0.5f + (i - 4) * 0.19f), High), new SKPoint(Wide * (0.5f + (i - 4) * 0.19f) + 4, High));
            Canvas.Fill(gap, DarkWood.Darker(0.55f));
        }
        Box(Area(-0.01f, Skirting - 0.03f, 1.01f, Skirting + 0.012f), 3, Wood.Darker(0.1f), DarkWood);
    }

    /// <summary>Paints a coat hook at the height of a child of eight.</summary>
    private void PaintHook(float x, float y)
    {
        Box(SKRect.Create(x - 34, y - 10, 68, 20), 6, Wood, DarkWood);
        using SKPath hook = Shapes.Build(path =>
        {
            path.MoveTo(x, y);
            path.LineTo(x, y + 20);
            path.QuadTo(x + 2, y + 32, x + 14, y + 24);
        });
        Canvas.Stroke(hook, Palette.Bronze, 6);
    }

    /// <summary>Paints the stairs up, with one step too many.</summary>
    private void PaintStairs(SKRect area)
    {
        Box(area.Inset(-16), 12, Stone.Lighter(0.1f), Stone.Darker(0.2f));
        using SKPath opening = Shapes.Round(area, 6);
        Canvas.Fill(opening, Palette.Marigold.Darker(0.35f), DarkWood.Darker(0.35f));
        const int steps = 7;
        for (int i = 0; i < steps; i++)
        {
            float height = area.Height * 0.8f / steps, inset = (steps - 1 - i) * 9;
            Box(new SKRect(area.Left + inset, area.Bottom - (steps - i) * height, area.Right - inset,
                area.Bottom - (steps - i - 1) * height), 2, Stone.Lighter(0.16f - i * 0.02f), Stone.Darker(0.12f + i * 0.03f));
        }
        Canvas.Glow(area.MidX, area.Top + 30, area.Width * 0.8f, Palette.Gleam.Fade(0.6f));
    }

    private void PaintVault()
    {
        for (int i = 0; i < 15; i++)
        {
            float left = i / 15f - 0.01f, sag = 0.05f * MathF.Sin(i / 14f * MathF.PI);
            Box(Area(left, -0.02f, left + 0.085f, 0.13f - sag), 8, Stone.Darker(i % 3 * 0.06f), Stone.Darker(0.28f));
        }
    }

    private void PaintLamp(float x, float y)
    {
        Canvas.Glow(x, y, 170, Palette.Gleam.Fade(0.8f));
        Box(SKRect.Create(x - 20, y - 28, 40, 52), 9, Palette.Gleam.Lighter(0.6f), Palette.Marigold);
        Box(SKRect.Create(x - 26, y - 38, 52, 13), 5, Palette.Brass, Palette.Bronze);
        Box(SKRect.Create(x - 26, y + 22, 52, 11), 4, Palette.Brass, Palette.Bronze);
    }
}
