using SkiaSharp;
using Vellmarch.Engine.Interface.Drawing;

namespace Vellmarch.Skin.Painting;

/// <summary>Progress bars: a groove and the glass tube that fills it.</summary>
public static class Bars
{
    public static readonly IReadOnlyDictionary<string, SKColor> Liquids = new Dictionary<string, SKColor>
    {
        ["jade"] = Palette.Jade,
        ["gold"] = Palette.Marigold,
        ["sky"] = Palette.Sky,
        ["coral"] = Palette.Coral,
    };

    public static void Register(SpriteAtlas atlas)
    {
        atlas.Add("progress.groove", new PaintedSprite(Groove, Bleed: 2, SliceX: 12));
        foreach ((string name, SKColor color) in Liquids)
            atlas.Add($"progress.{name}", new PaintedSprite((c, s) => Liquid(c, s, color), SliceX: 12));
    }

    private static void Groove(SKCanvas canvas, SKSize size)
    {
        SKRect all = SKRect.Create(size);
        using SKPath body = Shapes.Round(all, size.Height / 2);
        using SKPath rim = Shapes.Round(all.Inset(-0.4f), size.Height / 2);
        canvas.Fill(body, Palette.Night, Palette.Petrol);
        canvas.InnerShadow(body, Palette.Night, 1.5f, 1.5f);
        canvas.Stroke(rim, 1.1f, Palette.Rust, Palette.Brass);
    }

    private static void Liquid(SKCanvas canvas, SKSize size, SKColor color)
    {
        SKRect all = SKRect.Create(size).Inset(1.5f);
        using SKPath body = Shapes.Round(all, all.Height / 2);
        canvas.Fill(body, color.Lighter(0.3f), color, color.Darker(0.25f));
        using SKPath shine = Shapes.Round(
            new SKRect(all.Left + 3, all.Top + 1.2f, all.Right - 3, all.Top + 1.2f + all.Height * 0.28f), all.Height * 0.14f);
        canvas.Fill(shine, SKColors.White.WithAlpha(130));
    }
}
