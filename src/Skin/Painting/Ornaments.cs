using SkiaSharp;
using Vellmarch.Engine.Interface.Drawing;

namespace Vellmarch.Skin.Painting;

/// <summary>Brass lines and tiles that structure a page.</summary>
public static class Ornaments
{
    public static void Register(SpriteAtlas atlas)
    {
        atlas.Add("rule.paper", new PaintedSprite((c, s) => Rule(c, s, Palette.Wheat, Palette.Bronze)));
        atlas.Add("rule.night", new PaintedSprite((c, s) => Rule(c, s, Palette.Brass, Palette.Gleam)));
        atlas.Add("tile.on", new PaintedSprite((c, s) => Tile(c, s, Palette.Gleam, Palette.Marigold), Bleed: 3));
        atlas.Add("tile.off", new PaintedSprite((c, s) => Tile(c, s, Palette.Teal, Palette.Petrol), Bleed: 3));
        atlas.Add("glow", new PaintedSprite((c, s) => c.Glow(s.Width / 2, s.Height / 2, s.Width / 2, SKColors.White), PaintedAt: 128));
        atlas.Add("ripple", new PaintedSprite(Ripple, PaintedAt: 96));
        atlas.Add("fade.down", new PaintedSprite((c, s) => Fade(c, s, false), SliceX: 2));
        atlas.Add("fade.up", new PaintedSprite((c, s) => Fade(c, s, true), SliceX: 2));
    }

    /// <summary>A line that thins out on both sides of a small tile.</summary>
    private static void Rule(SKCanvas canvas, SKSize size, SKColor line, SKColor tile)
    {
        float middle = size.Width / 2, y = size.Height / 2, gap = 11;
        using SKPath left = Shapes.Polygon(new(0, y), new(middle - gap, y - 1), new(middle - gap, y + 1));
        using SKPath right = Shapes.Polygon(new(size.Width, y), new(middle + gap, y - 1), new(middle + gap, y + 1));
        using SKPath center = Shapes.Diamond(middle, y, 12, 8);
        canvas.Fill(left, line);
        canvas.Fill(right, line);
        canvas.Fill(center, tile);
    }

    private static void Tile(SKCanvas canvas, SKSize size, SKColor top, SKColor bottom)
    {
        using SKPath body = Shapes.Diamond(size.Width / 2, size.Height / 2, size.Width, size.Height);
        canvas.DropShadow(body, Palette.Night.Fade(0.5f), 1, 1);
        canvas.Fill(body, top, bottom);
        canvas.Stroke(body, Palette.Gleam.Fade(0.6f), 1);
    }

    /// <summary>A soft ring, as a drop leaves on water.</summary>
    private static void Ripple(SKCanvas canvas, SKSize size)
    {
        float middle = size.Width / 2;
        foreach ((float width, float strength) in new[] { (9f, 0.25f), (4f, 0.9f) })
        {
            using SKPath ring = Shapes.Circle(middle, middle, middle - 6);
            canvas.Stroke(ring, SKColors.White.Fade(strength), width);
        }
    }

    /// <summary>White running out to nothing; tinted it darkens the edge of a picture.</summary>
    private static void Fade(SKCanvas canvas, SKSize size, bool up)
    {
        using SKPath all = Shapes.Round(SKRect.Create(size), 0);
        SKColor clear = SKColors.White.WithAlpha(0);
        canvas.Fill(all, up ? [clear, SKColors.White] : [SKColors.White, clear]);
    }
}
