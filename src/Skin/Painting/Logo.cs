using SkiaSharp;
using Vellmarch.Engine.Interface.Drawing;
using Vellmarch.Engine.Interface.Text;
using Vellmarch.Skin.Carving;

namespace Vellmarch.Skin.Painting;

/// <summary>The name of the game, cast in brass, and its sign: a lit milelamp.</summary>
public static class Logo
{
    private const string Name = "Vellmarch";

    public const string Sign = "logo.sign";

    public static void Register(SpriteAtlas atlas)
    {
        atlas.Add("logo", new PaintedSprite(Paint, Bleed: 30));
        atlas.Add(Sign, new PaintedSprite(PaintSign));
    }

    private static void PaintSign(SKCanvas canvas, SKSize size)
    {
        float side = size.Width, middle = side / 2;
        using SKPath plate = Shapes.Round(SKRect.Create(size).Inset(side * 0.03f), side * 0.22f);
        using SKPath lamp = Shapes.Diamond(middle, middle, side * 0.48f, side * 0.68f);
        canvas.Fill(plate, Palette.Teal, Palette.Petrol, Palette.Night);
        canvas.Save();
        canvas.ClipPath(plate, antialias: true);
        canvas.Glow(middle, middle, side * 0.62f, Palette.Marigold);
        canvas.Restore();
        canvas.Stroke(plate, side * 0.035f, Palette.Gleam, Palette.Brass, Palette.Rust);
        canvas.Stroke(lamp, Palette.Night, side * 0.13f);
        canvas.Stroke(lamp, side * 0.07f, Palette.Gleam, Palette.Brass, Palette.Bronze);
        canvas.Fill(lamp, SKColors.White, Palette.Gleam, Palette.Marigold);
    }

    private static void Paint(SKCanvas canvas, SKSize size)
    {
        using SKPath letters = Letters(new SKRect(24, 24, size.Width - 24, size.Height - 24));
        using SKPath gleam = Shapes.Build(path => path.AddOval(new SKRect(
            -size.Width * 0.2f, -size.Height * 0.75f, size.Width * 1.2f, size.Height * 0.47f)));

        canvas.DropShadow(letters, Palette.Night.Fade(0.9f), 8, 12);
        canvas.Stroke(letters, Palette.Night, 26);
        canvas.Stroke(letters, 19, Palette.Tide, Palette.Teal, Palette.Petrol);
        canvas.Stroke(letters, Palette.Night, 9);
        canvas.Stroke(letters, 5, Palette.Gleam, Palette.Brass, Palette.Rust);
        canvas.Fill(letters, Palette.Gleam, Palette.Marigold, Palette.Bronze);
        canvas.Save();
        canvas.ClipPath(letters, antialias: true);
        canvas.Fill(gleam, SKColors.White.WithAlpha(190), Palette.Gleam.Fade(0.55f));
        canvas.Restore();
        canvas.InnerShadow(letters, Palette.Rust.Fade(0.8f), -2.5f, 1.5f);
        canvas.InnerShadow(letters, SKColors.White, 1.6f, 0.8f);
    }

    /// <summary>The outlines of all letters, fitted into the box.</summary>
    private static SKPath Letters(SKRect box)
    {
        CarvedFace face = new();
        using SKPathBuilder line = new() { FillType = SKPathFillType.EvenOdd };
        float x = 0;
        for (int i = 0; i < Name.Length; i++)
        {
            Glyph glyph = face.Find(Name[i])!;
            if (i > 0)
                x += face.Kerning(Name[i - 1], Name[i]) * Glyph.UnitsPerEm;
            line.AddPath(glyph.Outline, x, 0);
            x += glyph.Advance + 14;
        }
        SKPath path = line.Detach();
        SKRect bounds = path.Bounds;
        float scale = Math.Min(box.Width / bounds.Width, box.Height / bounds.Height);
        path.Transform(SKMatrix.CreateScaleTranslation(scale, scale, box.MidX - bounds.MidX * scale, box.MidY - bounds.MidY * scale));
        return path;
    }
}
