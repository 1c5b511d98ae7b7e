using SkiaSharp;
using Vellmarch.Engine.Interface.Drawing;

namespace Vellmarch.Skin.Painting;

/// <summary>Tabs stand on a panel like index cards; the chosen one is of the panel's own paper.</summary>
public static class Tabs
{
    public static void Register(SpriteAtlas atlas)
    {
        atlas.Add("tab.on", new PaintedSprite((c, s) => Draw(c, s, true), Bleed: 8, SliceX: 22));
        atlas.Add("tab.off", new PaintedSprite((c, s) => Draw(c, s, false), Bleed: 8, SliceX: 22));
        atlas.Add("chip.on", new PaintedSprite((c, s) => Chip(c, s, true), Bleed: 5, SliceX: 18));
        atlas.Add("chip.off", new PaintedSprite((c, s) => Chip(c, s, false), Bleed: 5, SliceX: 18));
    }

    private static void Draw(SKCanvas canvas, SKSize size, bool on)
    {
        using SKPath outer = Card(size, 0);
        using SKPath inner = Card(size, on ? 4 : 1);
        canvas.Save();
        // The lower edge is hidden behind the panel, so it throws no shadow there.
        canvas.ClipRect(new SKRect(-8, -8, size.Width + 8, size.Height));
        canvas.DropShadow(outer, Palette.Night.Fade(0.4f), 1, 3);
        canvas.Fill(outer, Palette.Teal, Palette.Petrol);
        if (on)
        {
            canvas.Fill(inner, Palette.Paper);
            canvas.Stroke(outer, 1.5f, Palette.Gleam, Palette.Brass);
        }
        else
        {
            canvas.Fill(inner, Palette.Teal.Lighter(0.06f), Palette.Petrol);
            canvas.Stroke(outer, 1.2f, Palette.Brass.Fade(0.6f), Palette.Bronze.Fade(0.4f));
        }
        canvas.Restore();
    }

    private static SKPath Card(SKSize size, float inset) => Shapes.Build(path =>
    {
        const float scoop = 10;
        float left = inset + 0.75f, right = size.Width - inset - 0.75f, top = inset + 0.75f, bottom = size.Height + 6;
        path.MoveTo(left, bottom);
        path.LineTo(left, top + scoop);
        path.ArcTo(scoop, scoop, 0, SKPathArcSize.Small, SKPathDirection.CounterClockwise, left + scoop, top);
        path.LineTo(right - scoop, top);
        path.ArcTo(scoop, scoop, 0, SKPathArcSize.Small, SKPathDirection.CounterClockwise, right, top + scoop);
        path.LineTo(right, bottom);
        path.Close();
    });

    /// <summary>A small choice inside a panel, such as a filter.</summary>
    private static void Chip(SKCanvas canvas, SKSize size, bool on)
    {
        SKRect all = SKRect.Create(size);
        using SKPath body = Shapes.Round(all, size.Height / 2);
        using SKPath rim = Shapes.Round(all.Inset(0.7f), size.Height / 2 - 0.7f);
        canvas.DropShadow(body, Palette.Night.Fade(0.3f), 1.5f, 1.5f);
        if (on)
        {
            canvas.Fill(body, Palette.Marigold.Lighter(0.35f), Palette.Marigold);
            canvas.Stroke(rim, 1.4f, Palette.Gleam, Palette.Bronze);
        }
        else
        {
            canvas.Fill(body, Palette.Teal.Lighter(0.04f), Palette.Petrol);
            canvas.Stroke(rim, 1.2f, Palette.Tide, Palette.Teal);
        }
    }
}
