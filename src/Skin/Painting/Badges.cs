using SkiaSharp;
using Vellmarch.Engine.Interface.Drawing;

namespace Vellmarch.Skin.Painting;

/// <summary>Small marks that sit on the corner of something else.</summary>
public static class Badges
{
    public static void Register(SpriteAtlas atlas)
    {
        atlas.Add("badge.count", new PaintedSprite(Drop, Bleed: 4, SliceX: 11));
        atlas.Add("badge.level", new PaintedSprite(Level, Bleed: 2, SliceX: 10));
        atlas.Add(
            "ribbon", new PaintedSprite((c, s) => Ribbon(c, s, Palette.Mix(Palette.Coral, Palette.Rust, 0.36f)), Bleed: 5, SliceX: 26));
        atlas.Add("ribbon.gold", new PaintedSprite((c, s) => Ribbon(c, s, Palette.Marigold), Bleed: 5, SliceX: 26));
    }

    private static void Drop(SKCanvas canvas, SKSize size)
    {
        SKRect all = SKRect.Create(size);
        using SKPath body = Shapes.Round(all, size.Height / 2);
        using SKPath rim = Shapes.Round(all.Inset(1), size.Height / 2 - 1);
        canvas.DropShadow(body, Palette.Night.Fade(0.5f), 1.5f, 1.5f);
        canvas.Fill(body, Palette.Coral.Darker(0.1f), Palette.Coral.Darker(0.35f));
        canvas.Stroke(rim, Palette.Paper, 2);
    }

    private static void Level(SKCanvas canvas, SKSize size)
    {
        using SKPath body = Shapes.Plaque(SKRect.Create(size), 5);
        using SKPath rim = Shapes.Plaque(SKRect.Create(size).Inset(0.6f), 5);
        canvas.Fill(body, Palette.Petrol, Palette.Night);
        canvas.Stroke(rim, 1.2f, Palette.Gleam, Palette.Bronze);
    }

    /// <summary>A cloth strip with swallow tails.</summary>
    private static void Ribbon(SKCanvas canvas, SKSize size, SKColor color)
    {
        float w = size.Width, h = size.Height;
        using SKPath body = Shapes.Polygon(new(0, 0), new(w, 0), new(w - 11, h / 2), new(w, h), new(0, h), new(11, h / 2));
        using SKPath upper = Shapes.Polygon(new(4, 2.5f), new(w - 4, 2.5f), new(w - 4.5f, 3.5f), new(4.5f, 3.5f));
        using SKPath lower = Shapes.Polygon(new(4, h - 3.5f), new(w - 4, h - 3.5f), new(w - 4, h - 2.5f), new(4, h - 2.5f));
        canvas.DropShadow(body, Palette.Night.Fade(0.45f), 2, 2);
        canvas.Fill(body, color.Lighter(0.12f), color, color.Darker(0.22f));
        canvas.Fill(upper, Palette.Gleam.Fade(0.7f));
        canvas.Fill(lower, Palette.Gleam.Fade(0.45f));
    }
}
