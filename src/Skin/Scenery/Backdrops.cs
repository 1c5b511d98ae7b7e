using SkiaSharp;
using Vellmarch.Engine.Interface.Drawing;
using Vellmarch.Skin.Painting;

namespace Vellmarch.Skin.Scenery;

/// <summary>Pictures that fill the whole screen behind a page.</summary>
public static class Backdrops
{
    public static void Register(SpriteAtlas atlas)
    {
        atlas.Add("scene.dusk", new PaintedSprite((c, s) => new Countryside(c, s, Hour.Dusk).Paint(), IsSlow: true));
        atlas.Add(
            "scene.morning", new PaintedSprite((c, s) => new Countryside(c, s, Hour.Morning, 0.4f, 8, townX: 9.2f).Paint(), IsSlow: true));
        atlas.AddFamily("place", static name => PlaceLight.All.TryGetValue(name, out PlaceLight? light)
            ? new PaintedSprite(light.Paint, Fineness: 0.25f, IsSlow: true)
            : null);
        atlas.Add("light.morning", new PaintedSprite((c, s) => Light(c, s, x: 0.1f, Palette.Gleam, Palette.Sky), Fineness: 0.25f));
        atlas.Add("light.noon", new PaintedSprite((c, s) => Light(c, s, x: 0.5f, Palette.Paper, Palette.Teal), Fineness: 0.25f));
        atlas.Add("light.evening", new PaintedSprite((c, s) => Light(c, s, x: 0.9f, Palette.Marigold, Palette.Coral), Fineness: 0.25f));
        atlas.Add("scene.travellers", new PaintedSprite((c, s) => new Travellers(c, s).Paint()));
    }

    /// <summary>Clear in its middle: the sun from one side of the sky, and shade in the colour of the hour at the foot.</summary>
    private static void Light(SKCanvas canvas, SKSize size, float x, SKColor sun, SKColor shade)
    {
        using SKPath all = Shapes.Round(SKRect.Create(size), 0);
        canvas.Fill(all, SKColors.Transparent, SKColors.Transparent, shade.Darker(0.6f).Fade(0.3f));
        canvas.Glow(size.Width * x, 0, size.Width * 0.6f, sun.Fade(0.42f));
    }
}
