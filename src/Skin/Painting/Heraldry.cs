using SkiaSharp;
using Vellmarch.Engine.Interface.Drawing;

namespace Vellmarch.Skin.Painting;

/// <summary>The banners of guilds. The cloth is white and takes a colour.</summary>
public static class Heraldry
{
    public static void Register(SpriteAtlas atlas)
    {
        atlas.Add("banner.cloth", new PaintedSprite(Cloth, Bleed: 8));
        atlas.Add("banner.rod", new PaintedSprite(Rod, Bleed: 4));
        atlas.Add("banner.ring", new PaintedSprite(Ring, Bleed: 4));
    }

    /// <summary>Two tails, a seam, and folds that fall from the rod.</summary>
    private static void Cloth(SKCanvas canvas, SKSize size)
    {
        float w = size.Width, h = size.Height, tail = h * 0.17f, seam = w * 0.055f;
        using SKPath body = Shapes.Polygon(new(0, 0), new(w, 0), new(w, h), new(w / 2, h - tail), new(0, h));
        using SKPath hem = Shapes.Polygon(
            new(seam, 0), new(w - seam, 0), new(w - seam, h - seam * 2.1f), new(w / 2, h - tail - seam * 1.2f), new(seam, h - seam * 2.1f));
        canvas.DropShadow(body, Palette.Night.Fade(0.5f), 4, 4);
        canvas.Fill(body, SKColors.White, new SKColor(0xFFE2E2E2), new SKColor(0xFFA8A8A8));
        canvas.Save();
        canvas.ClipPath(body, antialias: true);
        for (int i = 0; i < 4; i++)
        {
            float x = w * (0.14f + 0.24f * i);
            using SKPaint fold = new()
            {
                Shader = SKShader.CreateLinearGradient(
                    new SKPoint(x - w * 0.09f, 0), new SKPoint(x + w * 0.09f, 0),
                    [
                        SKColors.Black.WithAlpha(0), SKColors.Black.WithAlpha(34),
                        SKColors.White.WithAlpha(30), SKColors.White.WithAlpha(0),
                    ],
                    SKShaderTileMode.Clamp),
            };
            canvas.DrawRect(0, 0, w, h, fold);
        }
        canvas.Restore();
        canvas.Stroke(hem, Palette.Gleam.Fade(0.85f), Math.Max(1.2f, w * 0.016f));
    }

    private static void Rod(SKCanvas canvas, SKSize size)
    {
        float h = size.Height, knob = h / 2;
        using SKPath rod = Shapes.Round(new SKRect(knob, h * 0.28f, size.Width - knob, h * 0.72f), h * 0.2f);
        canvas.DropShadow(rod, Palette.Night.Fade(0.5f), 2, 2);
        canvas.Fill(rod, Palette.Gleam, Palette.Brass, Palette.Rust);
        foreach (float x in (float[])[knob, size.Width - knob])
        {
            using SKPath end = Shapes.Diamond(x, h / 2, h, h);
            canvas.Fill(end, Palette.Gleam, Palette.Brass, Palette.Bronze);
            canvas.Stroke(end, Palette.Rust.Fade(0.6f), 1);
        }
    }

    /// <summary>A plaque of brass around a face.</summary>
    private static void Ring(SKCanvas canvas, SKSize size)
    {
        SKRect all = SKRect.Create(size);
        float band = size.Width * 0.07f, scoop = size.Width * 0.13f;
        using SKPath outer = Shapes.Plaque(all, scoop);
        using SKPath inner = Shapes.Plaque(all.Inset(band), scoop * 0.8f);
        using SKPath ring = outer.Op(inner, SKPathOp.Difference);
        canvas.Fill(ring, Palette.Gleam, Palette.Brass, Palette.Bronze);
        canvas.Stroke(outer, Palette.Rust.Fade(0.7f), 1);
        canvas.Stroke(inner, Palette.Rust.Fade(0.7f), 1);
    }
}
