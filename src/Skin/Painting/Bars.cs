using SkiaSharp;
using Vellmarch.Engine.Interface.Drawing;

namespace Vellmarch.Skin.Painting;

/// <summary>Progress bars: a groove and the glass tube that fills it.</summary>
public static class Bars
{
    public static void Register(SpriteAtlas atlas)
    {
        atlas.Add("progress.groove", new PaintedSprite(Groove, Bleed: 2, SliceX: 12));
        foreach (Liquid liquid in Enum.GetValues<Liquid>())
            atlas.Add(NameOf(liquid), new PaintedSprite((c, s) => Fill(c, s, ColorOf(liquid)), SliceX: 12));
    }

    /// <summary>The sprite of a tube that is full of it.</summary>
    public static string NameOf(Liquid liquid) => liquid switch
    {
        Liquid.Gold => "progress.gold",
        Liquid.Sky => "progress.sky",
        Liquid.Coral => "progress.coral",
        _ => "progress.jade",
    };

    /// <summary>Friends are lighter and foes darker than the enamels, for those who can't tell green from red.</summary>
    private static SKColor ColorOf(Liquid liquid) => liquid switch
    {
        Liquid.Gold => Palette.Marigold,
        Liquid.Sky => Palette.Sky,
        Liquid.Coral => Palette.Coral.Darker(0.15f),
        _ => Palette.Jade.Lighter(0.35f),
    };

    private static void Groove(SKCanvas canvas, SKSize size)
    {
        SKRect all = SKRect.Create(size);
        using SKPath body = Shapes.Round(all, size.Height / 2);
        using SKPath rim = Shapes.Round(all.Inset(-0.4f), size.Height / 2);
        canvas.Fill(body, Palette.Night, Palette.Petrol);
        canvas.InnerShadow(body, Palette.Night, 1.5f, 1.5f);
        canvas.Stroke(rim, 1.1f, Palette.Rust, Palette.Brass);
    }

    private static void Fill(SKCanvas canvas, SKSize size, SKColor color)
    {
        SKRect all = SKRect.Create(size).Inset(1.5f);
        using SKPath body = Shapes.Round(all, all.Height / 2);
        canvas.Fill(body, color.Lighter(0.3f), color, color.Darker(0.25f));
        using SKPath shine = Shapes.Round(
            new SKRect(all.Left + 3, all.Top + 1.2f, all.Right - 3, all.Top + 1.2f + all.Height * 0.28f), all.Height * 0.14f);
        canvas.Fill(shine, SKColors.White.WithAlpha(130));
    }
}
