using SkiaSharp;
using Vellmarch.Engine.Interface.Drawing;

namespace Vellmarch.Skin.Painting;

/// <summary>Frames of pictures and speech bubbles.</summary>
public static class Frames
{
    public static void Register(SpriteAtlas atlas)
    {
        atlas.Add("frame", new PaintedSprite(PictureFrame, Bleed: 10, 24, 24));
        atlas.Add("bubble", new PaintedSprite(Bubble, Bleed: 10, 24, 24));
        atlas.Add("bubble.tail", new PaintedSprite(BubbleTail));
        atlas.Add("bubble.tail.below", new PaintedSprite(TailBelow));
    }

    private static void PictureFrame(SKCanvas canvas, SKSize size)
    {
        SKRect all = SKRect.Create(size);
        using SKPath outer = Shapes.Round(all, 14);
        using SKPath inner = Shapes.Plaque(all.Inset(6), 10);
        using SKPath band = outer.Op(inner, SKPathOp.Difference);
        canvas.Save();
        canvas.ClipPath(outer, SKClipOperation.Difference, antialias: true);
        canvas.DropShadow(outer, Palette.Night.Fade(0.6f), 4, 4);
        canvas.Restore();
        canvas.Fill(band, Palette.Teal, Palette.Petrol, Palette.Night);
        canvas.Stroke(outer, 1.6f, Palette.Gleam, Palette.Brass, Palette.Bronze);
        canvas.Stroke(inner, 1.6f, Palette.Bronze, Palette.Gleam);
    }

    private static void Bubble(SKCanvas canvas, SKSize size)
    {
        SKRect all = SKRect.Create(size);
        using SKPath body = Shapes.Round(all, 14);
        using SKPath edge = Shapes.Round(all.Inset(3), 11);
        canvas.DropShadow(body, Palette.Night.Fade(0.45f), 3, 4);
        canvas.Fill(body, Palette.Paper, Palette.Cream);
        canvas.Stroke(body, Palette.Bronze, 1.6f);
        canvas.Stroke(edge, Palette.Wheat.Fade(0.5f), 1);
    }

    /// <summary>Lies over the left edge of a bubble and hides its outline there.</summary>
    private static void BubbleTail(SKCanvas canvas, SKSize size)
    {
        float w = size.Width, h = size.Height;
        string curve =
            $"M{w - 6} 1 C{w * 0.6f} {h * 0.6f} {w * 0.3f} {h * 0.8f} 1 {h - 1} C{w * 0.4f} {h} {w * 0.7f} {h * 0.95f} {w - 6} {h * 0.8f}";
        using SKPath edge = Shapes.Svg(curve);
        using SKPath body = Shapes.Svg($"{curve} L{w - 3} {h * 0.8f} L{w - 3} 1 Z");
        canvas.Fill(body, Palette.Mix(Palette.Paper, Palette.Cream, 0.45f));
        canvas.Stroke(edge, Palette.Bronze, 1.6f);
    }

    /// <summary>The same for the lower edge, with its tip at the lower left.</summary>
    private static void TailBelow(SKCanvas canvas, SKSize size)
    {
        const float Wide = 20;
        float w = size.Width, h = size.Height;
        string curve = $"M{w - Wide} 2 C{w - Wide} {h * 0.4f} {w * 0.3f} {h * 0.8f} 1 {h - 1} C{w * 0.5f} {h * 0.9f} {w} {h * 0.6f} {w - 1} 2";
        using SKPath edge = Shapes.Svg(curve);
        using SKPath body = Shapes.Svg($"{curve} L{w - 1} 0 L{w - Wide} 0 Z");
        canvas.Fill(body, Palette.Cream);
        canvas.Stroke(edge, Palette.Bronze, 1.6f);
    }
}
