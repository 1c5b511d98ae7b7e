using SkiaSharp;
using Vellmarch.Engine.Interface.Drawing;

namespace Vellmarch.Skin.Painting;

/// <summary>Fields, toggles, sliders and scroll bars: wells in the page with brass parts that move.</summary>
public static class Inputs
{
    public static void Register(SpriteAtlas atlas)
    {
        atlas.Add("field", new PaintedSprite((c, s) => Field(c, s, false), Bleed: 4, SliceX: 16));
        atlas.Add("field.active", new PaintedSprite((c, s) => Field(c, s, true), Bleed: 6, SliceX: 16));
        atlas.Add("toggle.off", new PaintedSprite((c, s) => Track(c, s, Palette.Petrol.Lighter(0.1f)), Bleed: 2));
        atlas.Add("toggle.on", new PaintedSprite((c, s) => Track(c, s, Palette.Jade), Bleed: 2));
        atlas.Add("slider.track", new PaintedSprite((c, s) => Track(c, s, Palette.Petrol), Bleed: 2, SliceX: 8));
        atlas.Add("knob", new PaintedSprite(Knob, Bleed: 5));
        atlas.Add("scroll.track", new PaintedSprite((c, s) => Track(c, s, Palette.Night.Fade(0.5f)), Bleed: 2, SliceY: 8));
        atlas.Add("scroll.thumb", new PaintedSprite(Thumb, Bleed: 3, SliceY: 14));
        atlas.Add("check", new PaintedSprite(Check, Bleed: 2));
        atlas.Add("check.light", new PaintedSprite(CheckLight, Bleed: 8));
        atlas.Add("focus", new PaintedSprite(Focus, Bleed: 6, SliceX: 16, SliceY: 16));
    }

    private static void Field(SKCanvas canvas, SKSize size, bool active)
    {
        SKRect all = SKRect.Create(size);
        using SKPath body = Shapes.Round(all, 8);
        using SKPath rim = Shapes.Round(all.Inset(0.8f), 7.2f);
        if (active)
            canvas.DropShadow(body, Palette.Marigold.Fade(0.8f), 0, 2.5f);
        canvas.Fill(body, SKColors.White, Palette.Paper);
        canvas.InnerShadow(body, Palette.Umber.Fade(0.55f), 2, 2);
        canvas.Stroke(rim, active ? Palette.Marigold : Palette.Wheat, active ? 2 : 1.4f);
    }

    private static void Track(SKCanvas canvas, SKSize size, SKColor color)
    {
        SKRect all = SKRect.Create(size);
        float radius = Math.Min(size.Width, size.Height) / 2;
        using SKPath body = Shapes.Round(all, radius);
        using SKPath rim = Shapes.Round(all.Inset(0.5f), radius - 0.5f);
        canvas.Fill(body, color.Darker(0.25f), color);
        canvas.InnerShadow(body, Palette.Night.Fade(0.75f), 2, 1.8f);
        canvas.Stroke(rim, 1, Palette.Night.Fade(0.5f), Palette.Gleam.Fade(0.45f));
    }

    private static void Knob(SKCanvas canvas, SKSize size)
    {
        float radius = size.Width / 2;
        using SKPath body = Shapes.Circle(radius, radius, radius);
        using SKPath dish = Shapes.Circle(radius, radius, radius * 0.62f);
        using SKPath tile = Shapes.Diamond(radius, radius, radius * 0.7f, radius * 0.7f);
        canvas.DropShadow(body, Palette.Night.Fade(0.6f), 2, 2);
        canvas.Fill(body, Palette.Gleam, Palette.Brass, Palette.Bronze);
        canvas.Fill(dish, Palette.Bronze.Lighter(0.2f), Palette.Brass, Palette.Gleam);
        canvas.Fill(tile, Palette.Rust.Fade(0.55f));
    }

    private static void Thumb(SKCanvas canvas, SKSize size)
    {
        using SKPath body = Shapes.Round(SKRect.Create(size), size.Width / 2);
        using SKPath rim = Shapes.Round(SKRect.Create(size).Inset(0.5f), size.Width / 2 - 0.5f);
        canvas.DropShadow(body, Palette.Night.Fade(0.5f), 1, 1.5f);
        canvas.Fill(body, Palette.Gleam, Palette.Brass, Palette.Bronze);
        canvas.Stroke(rim, Palette.Gleam.Fade(0.7f), 1);
    }

    private static void Check(SKCanvas canvas, SKSize size)
    {
        using SKPath body = Shapes.Round(SKRect.Create(size), 6);
        using SKPath rim = Shapes.Round(SKRect.Create(size).Inset(0.7f), 5.3f);
        canvas.Fill(body, SKColors.White, Palette.Cream);
        canvas.InnerShadow(body, Palette.Umber.Fade(0.6f), 2, 1.8f);
        canvas.Stroke(rim, Palette.Umber.Fade(0.7f), 1.4f);
    }

    /// <summary>Light between two dark lines, so that it is seen on any ground.</summary>
    private static void Focus(SKCanvas canvas, SKSize size)
    {
        using SKPath rim = Shapes.Round(SKRect.Create(size).Inset(2), 10);
        canvas.Stroke(rim, Palette.Night, 6);
        canvas.Stroke(rim, Palette.Gleam, 3);
    }

    private static void CheckLight(SKCanvas canvas, SKSize size)
    {
        using SKPath rim = Shapes.Round(SKRect.Create(size).Inset(0.7f), 5.3f);
        canvas.Stroke(rim, Palette.Marigold, 2);
    }
}
