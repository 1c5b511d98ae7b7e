using SkiaSharp;
using Vellmarch.Engine.Interface.Drawing;

namespace Vellmarch.Skin.Painting;

/// <summary>Surfaces that hold other things.</summary>
public static class Panels
{
    private const float Slice = 34;

    public static void Register(SpriteAtlas atlas)
    {
        atlas.Add("panel.paper", new PaintedSprite(Paper, Bleed: 22, Slice, Slice));
        atlas.Add("panel.night", new PaintedSprite((c, s) => Night(c, s, clear: 0), Bleed: 22, Slice, Slice));
        atlas.Add("panel.dusk", new PaintedSprite((c, s) => Night(c, s, clear: 0.22f), Bleed: 22, Slice, Slice));
        atlas.Add("panel.glass", new PaintedSprite(Glass, Bleed: 10, 14, 14));
        atlas.Add("panel.slip", new PaintedSprite(Slip, Bleed: 8, 16, 16));
        atlas.Add("slip.glow", new PaintedSprite(SlipGlow, Bleed: 14, 16, 16));
        atlas.Add(
            "well.paper",
            new PaintedSprite((c, s) => Well(c, s, Palette.Sand, Palette.Umber.Fade(0.55f), Palette.Paper), Bleed: 2, 18, 18));
        atlas.Add(
            "well.night",
            new PaintedSprite((c, s) => Well(c, s, Palette.Night.Fade(0.72f), Palette.Night, Palette.Tide.Fade(0.5f)), Bleed: 2, 18, 18));
        atlas.Add("bar.top", new PaintedSprite((c, s) => Shelf(c, s, edgeBelow: true), Bleed: 14, SliceX: 4));
        atlas.Add("bar.bottom", new PaintedSprite((c, s) => Shelf(c, s, edgeBelow: false), Bleed: 14, SliceX: 4));
    }

    /// <summary>Heavy paper in a brass-edged lacquer frame, with an engraved line inside.</summary>
    private static void Paper(SKCanvas canvas, SKSize size)
    {
        SKRect all = new(0, 0, size.Width, size.Height);
        using SKPath frame = Shapes.Round(all, Measures.PanelRadius);
        using SKPath sheet = Shapes.Round(all.Inset(5), Measures.PanelRadius - 5);
        using SKPath line = Shapes.Plaque(all.Inset(12), 9);

        canvas.DropShadow(frame, Palette.Night.Fade(0.55f), 7, 7);
        canvas.Fill(frame, Palette.Teal, Palette.Petrol, Palette.Night);
        using (SKPath rim = Shapes.Round(all.Inset(0.75f), Measures.PanelRadius - 0.75f))
            canvas.Stroke(rim, 1.5f, Palette.Gleam, Palette.Brass, Palette.Bronze, Palette.Rust);

        canvas.Fill(sheet, Palette.Paper, Palette.Cream, Palette.Cream);
        canvas.InnerShadow(sheet, Palette.Umber.Fade(0.5f), 1.5f, 2);
        canvas.InnerShadow(sheet, Palette.Wheat.Fade(0.5f), 0, 9);
        canvas.Stroke(line, Palette.Wheat.Fade(0.75f), 1.2f);
    }

    /// <summary>Dark lacquer with a brass rim.</summary>
    /// <param name="clear">How much of what lies behind it shines through.</param>
    private static void Night(SKCanvas canvas, SKSize size, float clear)
    {
        SKRect all = new(0, 0, size.Width, size.Height);
        using SKPath body = Shapes.Round(all, Measures.PanelRadius);
        using SKPath rim = Shapes.Round(all.Inset(0.75f), Measures.PanelRadius - 0.75f);
        using SKPath line = Shapes.Plaque(all.Inset(7), 9);

        // The shadow ends at the edge: below clear lacquer it would be seen.
        canvas.Save();
        canvas.ClipPath(body, SKClipOperation.Difference, antialias: true);
        canvas.DropShadow(body, Palette.Night.Fade(0.6f), 7, 7);
        canvas.Restore();
        canvas.Fill(
            body, Palette.Petrol.Lighter(0.06f).Fade(1 - clear), Palette.Petrol.Fade(1 - clear * 0.9f),
            Palette.Night.Fade(1 - clear * 0.7f));
        canvas.InnerShadow(body, Palette.Mist.Fade(0.25f), 2, 2);
        canvas.Stroke(rim, 1.5f, Palette.Gleam, Palette.Brass, Palette.Bronze, Palette.Rust);
        canvas.Stroke(line, Palette.Brass.Fade(0.3f), 1);
    }

    /// <summary>Clear dark glass, for what lies over a scene.</summary>
    private static void Glass(SKCanvas canvas, SKSize size)
    {
        SKRect all = new(0, 0, size.Width, size.Height);
        using SKPath body = Shapes.Round(all, 12);
        using SKPath rim = Shapes.Round(all.Inset(0.6f), 11.4f);
        canvas.DropShadow(body, Palette.Night.Fade(0.25f), 3, 4);
        canvas.Fill(body, Palette.Petrol.Fade(0.84f), Palette.Night.Fade(0.88f));
        canvas.Stroke(rim, 1.2f, Palette.Brass.Fade(0.75f), Palette.Bronze.Fade(0.45f));
    }

    /// <summary>A loose paper slip, as entries of a list are written on.</summary>
    private static void Slip(SKCanvas canvas, SKSize size)
    {
        SKRect all = new(0, 0, size.Width, size.Height);
        using SKPath body = Shapes.Round(all, Measures.CardRadius);
        using SKPath edge = Shapes.Round(all.Inset(0.6f), Measures.CardRadius - 0.6f);
        canvas.DropShadow(body, Palette.Rust.Fade(0.35f), 2, 2.2f);
        canvas.Fill(body, Palette.Paper, Palette.Cream);
        canvas.Stroke(edge, 1.2f, SKColors.White, Palette.Wheat);
    }

    /// <summary>The light around a slip that is chosen or touched.</summary>
    private static void SlipGlow(SKCanvas canvas, SKSize size)
    {
        using SKPath ring = Shapes.Round(SKRect.Create(size).Inset(-1.5f), Measures.CardRadius + 1.5f);
        canvas.DropShadow(ring, Palette.Marigold, 0, 4);
        canvas.Fill(ring, Palette.Gleam, Palette.Marigold);
    }

    private static void Well(SKCanvas canvas, SKSize size, SKColor floor, SKColor shade, SKColor lip)
    {
        SKRect all = new(0, 0, size.Width, size.Height);
        using SKPath body = Shapes.Round(all, Measures.CardRadius);
        canvas.DropShadow(body, lip.WithAlpha((byte)(lip.Alpha * 0.8f)), 1.2f, 0.4f);
        canvas.Fill(body, floor);
        canvas.InnerShadow(body, shade, 2.5f, 2.5f);
    }

    /// <summary>The bars along the top and the bottom of the screen.</summary>
    private static void Shelf(SKCanvas canvas, SKSize size, bool edgeBelow)
    {
        SKRect all = new(-20, 0, size.Width + 20, size.Height);
        using SKPath body = Shapes.Round(all, 0);
        float edge = edgeBelow ? size.Height - 3 : 0;
        using SKPath rim = Shapes.Round(new SKRect(-20, edge, size.Width + 20, edge + 3), 0);
        using SKPath line = Shapes.Round(new SKRect(-20, edge + (edgeBelow ? -4 : 6), size.Width + 20, edge + (edgeBelow ? -3 : 7)), 0);

        canvas.DropShadow(body, Palette.Night.Fade(0.5f), edgeBelow ? 4 : -4, 4);
        canvas.Fill(body, Palette.Teal.Darker(0.25f), Palette.Petrol, Palette.Night);
        canvas.Fill(rim, Palette.Gleam, Palette.Brass, Palette.Bronze);
        canvas.Fill(line, Palette.Brass.Fade(0.3f));
    }
}
