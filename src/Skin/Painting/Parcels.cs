using SkiaSharp;
using Vellmarch.Engine.Interface.Drawing;

namespace Vellmarch.Skin.Painting;

/// <summary>Parcels: a box in brown paper with a lid and a bow.</summary>
public static class Parcels
{
    public static void Register(SpriteAtlas atlas)
    {
        atlas.Add("parcel.box", new PaintedSprite(Box, Bleed: 12));
        atlas.Add("parcel.inside", new PaintedSprite(Inside, Bleed: 2));
        atlas.Add("parcel.lid", new PaintedSprite(Lid, Bleed: 8));
        atlas.Add("parcel.bow", new PaintedSprite(Bow, Bleed: 6));
    }

    private static void Box(SKCanvas canvas, SKSize size)
    {
        float w = size.Width, h = size.Height;
        using SKPath body = Shapes.Polygon(new(0, 0), new(w, 0), new(w * 0.965f, h), new(w * 0.035f, h));
        using SKPath shade = Shapes.Polygon(new(0, 0), new(w, 0), new(w, h * 0.12f), new(0, h * 0.12f));
        using SKPath fold = Shapes.Polygon(new(w * 0.035f, h), new(w * 0.2f, h * 0.78f), new(w * 0.8f, h * 0.78f), new(w * 0.965f, h));
        using SKPath band = Shapes.Polygon(new(w * 0.44f, 0), new(w * 0.56f, 0), new(w * 0.558f, h), new(w * 0.442f, h));
        canvas.DropShadow(body, Palette.Night.Fade(0.45f), 7, 8);
        canvas.Fill(body, Palette.Wheat.Lighter(0.18f), Palette.Wheat, Palette.Wheat.Darker(0.18f));
        canvas.Save();
        canvas.ClipPath(body, antialias: true);
        canvas.Fill(fold, Palette.Wheat.Darker(0.06f).Fade(0.8f), Palette.Wheat.Lighter(0.12f).Fade(0.8f));
        canvas.Stroke(fold, Palette.Umber.Fade(0.35f), 1.4f);
        canvas.Fill(band, Palette.Coral, Palette.Coral.Darker(0.25f));
        canvas.Fill(shade, Palette.Rust.Fade(0.45f), Palette.Rust.Fade(0));
        canvas.Restore();
        canvas.Stroke(body, Palette.Rust.Fade(0.55f), 2);
    }

    /// <summary>The rim of the open box, with the dark in it.</summary>
    private static void Inside(SKCanvas canvas, SKSize size)
    {
        using SKPath rim = Shapes.Polygon(
            new(0, size.Height), new(size.Width * 0.1f, 0), new(size.Width * 0.9f, 0), new(size.Width, size.Height));
        canvas.Fill(rim, Palette.Rust.Darker(0.4f), Palette.Umber.Darker(0.2f));
        canvas.Stroke(rim, 3, Palette.Wheat.Darker(0.2f), Palette.Wheat.Lighter(0.2f));
    }

    private static void Lid(SKCanvas canvas, SKSize size)
    {
        float w = size.Width, h = size.Height;
        using SKPath top = Shapes.Polygon(new(w * 0.09f, 0), new(w * 0.91f, 0), new(w, h * 0.52f), new(0, h * 0.52f));
        using SKPath front = Shapes.Round(new SKRect(0, h * 0.5f, w, h), 3);
        using SKPath bandTop = Shapes.Polygon(new(w * 0.45f, 0), new(w * 0.55f, 0), new(w * 0.565f, h * 0.52f), new(w * 0.435f, h * 0.52f));
        using SKPath bandFront = Shapes.Polygon(
            new(w * 0.435f, h * 0.5f), new(w * 0.565f, h * 0.5f), new(w * 0.562f, h), new(w * 0.438f, h));
        canvas.DropShadow(front, Palette.Night.Fade(0.35f), 4, 4);
        canvas.Fill(top, Palette.Sand, Palette.Wheat.Lighter(0.25f));
        canvas.Fill(bandTop, Palette.Coral.Lighter(0.25f), Palette.Coral.Lighter(0.1f));
        canvas.Fill(front, Palette.Wheat.Lighter(0.1f), Palette.Wheat.Darker(0.1f));
        canvas.Fill(bandFront, Palette.Coral, Palette.Coral.Darker(0.18f));
        canvas.Stroke(top, Palette.Rust.Fade(0.4f), 1.6f);
        canvas.Stroke(front, Palette.Rust.Fade(0.5f), 1.8f);
    }

    private static void Bow(SKCanvas canvas, SKSize size)
    {
        canvas.Save();
        canvas.Scale(size.Width / 120, size.Height / 70);
        using SKPath left = Shapes.Svg("M60,44 C34,10 6,2 4,22 C2,42 30,50 60,46 Z"),
            right = Shapes.Svg("M60,44 C86,10 114,2 116,22 C118,42 90,50 60,46 Z");
        using SKPath tails = Shapes.Svg("M56,44 L30,68 L44,66 L50,60 L62,46 Z M64,44 L90,68 L76,66 L70,60 L58,46 Z"),
            knot = Shapes.Round(new SKRect(49, 33, 71, 54), 8);
        using SKPath leftHole = Shapes.Svg("M48,40 C32,22 16,18 16,26 C16,36 32,42 48,42 Z"),
            rightHole = Shapes.Svg("M72,40 C88,22 104,18 104,26 C104,36 88,42 72,42 Z");
        canvas.DropShadow(left, Palette.Night.Fade(0.35f), 4, 3);
        canvas.DropShadow(right, Palette.Night.Fade(0.35f), 4, 3);
        canvas.Fill(tails, Palette.Coral.Darker(0.1f), Palette.Coral.Darker(0.3f));
        canvas.Fill(left, Palette.Coral.Lighter(0.25f), Palette.Coral.Darker(0.1f));
        canvas.Fill(right, Palette.Coral.Lighter(0.25f), Palette.Coral.Darker(0.1f));
        canvas.Fill(leftHole, Palette.Coral.Darker(0.45f));
        canvas.Fill(rightHole, Palette.Coral.Darker(0.45f));
        canvas.Fill(knot, Palette.Coral.Lighter(0.3f), Palette.Coral.Darker(0.12f));
        canvas.Restore();
    }
}
