using SkiaSharp;
using Vellmarch.Engine.Interface.Drawing;

namespace Vellmarch.Skin.Painting;

/// <summary>
/// Enamel keys. A button is two sprites: the socket stays in the page, the cap lies on it and sinks when pressed.
/// </summary>
public static class Buttons
{
    public static readonly IReadOnlyDictionary<string, SKColor> Enamels = new Dictionary<string, SKColor>
    {
        ["gold"] = Palette.Marigold,
        // Dark enough for light letters.
        ["teal"] = Palette.Mix(Palette.Teal, Palette.Tide, 0.4f),
        ["coral"] = Palette.Mix(Palette.Coral, Palette.Rust, 0.24f),
        ["paper"] = Palette.Sand,
        ["off"] = Palette.Mix(Palette.Mist, Palette.Umber, 0.45f),
    };

    private const float Scoop = 8;

    public static void Register(SpriteAtlas atlas)
    {
        foreach ((string name, SKColor color) in Enamels)
        {
            atlas.Add($"button.{name}.socket", new PaintedSprite((c, s) => Socket(c, Plate(s), color), Bleed: 10, SliceX: 24));
            atlas.Add(
                $"button.{name}.cap",
                new PaintedSprite(
                    (c, s) => Cap(c, Plate(s), inset => Shapes.Plaque(SKRect.Create(s).Inset(inset), Scoop), color), Bleed: 1, SliceX: 24));
            atlas.Add($"token.{name}.socket", new PaintedSprite((c, s) => Socket(c, Disc(s), color), Bleed: 10));
            atlas.Add(
                $"token.{name}.cap",
                new PaintedSprite(
                    (c, s) => Cap(c, Disc(s), inset => Shapes.Circle(s.Width / 2, s.Height / 2, s.Width / 2 - inset), color), Bleed: 1));
        }
        atlas.Add("button.light", new PaintedSprite((c, s) => Light(c, Plate(s)), Bleed: 12, SliceX: 24));
        atlas.Add("token.light", new PaintedSprite((c, s) => Light(c, Disc(s)), Bleed: 12));
        atlas.Add("key", new PaintedSprite((c, s) => Key(c, s, Palette.Teal), Bleed: 8));
        atlas.Add("key.off", new PaintedSprite((c, s) => Key(c, s, Palette.Petrol.Lighter(0.05f)), Bleed: 8));
        atlas.Add("key.glow", new PaintedSprite((c, s) => KeyGlow(c, s), Bleed: 20));
    }

    private static SKPath Plate(SKSize size) => Shapes.Plaque(SKRect.Create(size), Scoop);

    private static SKPath Disc(SKSize size) => Shapes.Circle(size.Width / 2, size.Height / 2, size.Width / 2);

    private static void Socket(SKCanvas canvas, SKPath shape, SKColor enamel)
    {
        canvas.DropShadow(shape, Palette.Night.Fade(0.5f), 3, 3);
        canvas.Fill(shape, enamel.Darker(0.45f), enamel.Darker(0.62f));
        shape.Dispose();
    }

    private static void Cap(SKCanvas canvas, SKPath shape, Func<float, SKPath> inner, SKColor enamel)
    {
        using SKPath rim = inner(1);
        using SKPath line = inner(4.5f);
        canvas.Fill(shape, enamel.Lighter(0.28f), enamel, enamel.Darker(0.12f));
        canvas.InnerShadow(shape, SKColors.White.WithAlpha(150), 2.2f, 1.2f);
        canvas.InnerShadow(shape, enamel.Darker(0.5f).Fade(0.6f), -2.5f, 2.5f);
        canvas.Stroke(rim, 1.6f, enamel.Lighter(0.7f), enamel.Darker(0.2f), enamel.Darker(0.4f));
        canvas.Stroke(line, enamel.Darker(0.35f).Fade(0.35f), 1);
        shape.Dispose();
    }

    /// <summary>The lamp light around a button under the pointer. It stays at the edge, so that the letters keep their ground.</summary>
    private static void Light(SKCanvas canvas, SKPath shape)
    {
        canvas.Save();
        canvas.ClipPath(shape, SKClipOperation.Difference, antialias: true);
        canvas.DropShadow(shape, Palette.Gleam, 0, 5);
        canvas.Restore();
        canvas.Stroke(shape, 5, Palette.Gleam, Palette.Brass);
        shape.Dispose();
    }

    /// <summary>A tall lacquer key with a dished face, for the skills in a battle.</summary>
    private static void Key(SKCanvas canvas, SKSize size, SKColor lacquer)
    {
        SKRect all = SKRect.Create(size);
        using SKPath body = Shapes.Plaque(all, 10);
        using SKPath rim = Shapes.Plaque(all.Inset(1), 10);
        using SKPath dish = Shapes.Plaque(all.Inset(6), 9);
        canvas.DropShadow(body, Palette.Night.Fade(0.6f), 4, 4);
        canvas.Fill(body, Palette.Teal, Palette.Petrol, Palette.Night);
        canvas.Fill(dish, lacquer, lacquer.Darker(0.45f));
        canvas.InnerShadow(dish, Palette.Night.Fade(0.8f), 2, 2.5f);
        canvas.Stroke(rim, 2, Palette.Gleam, Palette.Brass, Palette.Bronze);
        canvas.Stroke(dish, Palette.Brass.Fade(0.35f), 1);
    }

    private static void KeyGlow(SKCanvas canvas, SKSize size)
    {
        using SKPath body = Shapes.Plaque(SKRect.Create(size).Inset(-2), 10);
        canvas.DropShadow(body, Palette.Marigold, 0, 7);
        canvas.Fill(body, Palette.Gleam);
    }
}
