using SkiaSharp;
using Vellmarch.Engine.Interface.Drawing;

namespace Vellmarch.Skin.Painting;

/// <summary>Buttons for the places of the lobby: blocks cut out of the map.</summary>
public static class Navigation
{
    public static readonly IReadOnlyDictionary<string, SKColor> Grounds = new Dictionary<string, SKColor>
    {
        ["meadow"] = new(0xFF5B9A50),
        ["wheat"] = new(0xFFD9A23A),
        ["clay"] = new(0xFFC76A42),
        ["lavender"] = new(0xFF9A69B8),
        ["night"] = new(0xFF5B58B8),
        ["rose"] = new(0xFFC4586A),
        ["water"] = new(0xFF3C8CAE),
        ["stone"] = new(0xFF8C9A94),
    };

    public static void Register(SpriteAtlas atlas)
    {
        foreach ((string name, SKColor color) in Grounds)
            atlas.Add($"block.{name}", new PaintedSprite((c, s) => Block(c, s, color), Bleed: 8));
    }

    private static void Block(SKCanvas canvas, SKSize size, SKColor ground)
    {
        SKColor soil = new(0xFF8A5B3A);
        float w = size.Width, h = size.Height, depth = h * 0.26f, middle = (h - depth) / 2;
        using SKPath whole = Shapes.Polygon(
            new(0, middle), new(w / 2, 0), new(w, middle), new(w, middle + depth), new(w / 2, h), new(0, middle + depth));
        using SKPath top = Shapes.Diamond(w / 2, middle, w, h - depth);
        using SKPath left = Shapes.Polygon(new(0, middle), new(w / 2, h - depth), new(w / 2, h), new(0, middle + depth));
        using SKPath right = Shapes.Polygon(new(w, middle), new(w / 2, h - depth), new(w / 2, h), new(w, middle + depth));
        using SKPath inlay = Shapes.Diamond(w / 2, middle, w * 0.84f, (h - depth) * 0.84f);

        canvas.DropShadow(whole, Palette.Night.Fade(0.6f), 4, 3);
        canvas.Fill(left, soil.Lighter(0.1f), soil.Darker(0.3f));
        canvas.Fill(right, soil.Darker(0.2f), soil.Darker(0.5f));
        canvas.Fill(top, ground.Lighter(0.22f), ground);
        canvas.Stroke(inlay, ground.Lighter(0.5f).Fade(0.6f), 1.2f);
        canvas.Stroke(top, ground.Lighter(0.6f).Fade(0.9f), 1.2f);
    }
}
