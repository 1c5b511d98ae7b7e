using Material.Icons;
using SkiaSharp;
using Vellmarch.Engine.Interface.Drawing;

namespace Vellmarch.Skin.Painting;

/// <summary>White icons from the outlines of the icon package: the sprite "icon.Sword" is its outline "Sword".</summary>
public static class Icons
{
    private const float OutlineSize = 24;

    public static void Register(SpriteAtlas atlas) => atlas.AddFamily("icon", Find);

    public static SKPath Outline(MaterialIconKind kind, SKSize size)
    {
        SKPath path = SKPath.ParseSvgPathData(MaterialIconDataProvider.GetData(kind));
        path.Transform(SKMatrix.CreateScale(size.Width / OutlineSize, size.Height / OutlineSize));
        return path;
    }

    private static PaintedSprite? Find(string name) =>
        Enum.TryParse(name, out MaterialIconKind kind) ? new PaintedSprite((canvas, size) => Paint(canvas, size, kind)) : null;

    private static void Paint(SKCanvas canvas, SKSize size, MaterialIconKind kind)
    {
        using SKPath outline = Outline(kind, size);
        canvas.Fill(outline, SKColors.White);
    }
}
