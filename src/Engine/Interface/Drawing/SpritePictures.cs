using SkiaSharp;

namespace Vellmarch.Engine.Interface.Drawing;

/// <summary>
/// A sprite as it lies on its texture, with its borders in pixels. A stretched one is drawn without its outermost half
/// pixel, which would mix with the neighbours.
/// </summary>
internal readonly record struct SpritePicture(Region Region, int Bleed, int SliceX, int SliceY, float Trim);

/// <summary>The sprites that were drawn so far, each painted once for every size, at the pixel density of the window.</summary>
internal static class SpritePictures
{
    private static readonly Dictionary<(PaintedSprite Sprite, int Width, int Height), SpritePicture> Painted = new();
    private static readonly PaintedSprite Missing = new(PaintMissing);
    private static int version;

    public static SpritePicture Get(SpriteAtlas atlas, string name, float width, float height, float scale)
    {
        PaintedSprite? sprite = atlas.Find(name);
        if (sprite is null)
        {
            Log.Warning($"There is no sprite '{name}' in the atlas '{atlas.Name}'.");
            atlas.Add(name, sprite = Missing);
        }
        if (version != Pictures.Version)
        {
            Painted.Clear();
            version = Pictures.Version;
        }
        scale *= sprite.Fineness;
        SKSize size = sprite.PaintedSize(width, height);
        var key = (sprite, ToPixels(size.Width, scale), ToPixels(size.Height, scale));
        if (!Painted.TryGetValue(key, out SpritePicture picture))
            Painted.Add(key, picture = Paint(name, sprite, size, scale));
        return picture;
    }

    private static SpritePicture Paint(string name, PaintedSprite sprite, SKSize size, float scale)
    {
        int width = ToPixels(size.Width, scale), height = ToPixels(size.Height, scale), bleed = (int)MathF.Ceiling(sprite.Bleed * scale);
        Region region = Pictures.Paint(width + 2 * bleed, height + 2 * bleed, canvas =>
        {
            canvas.Translate(bleed, bleed);
            canvas.Scale(width / size.Width, height / size.Height);
            try
            {
                sprite.Paint(canvas, size);
            }
            catch (Exception error)
            {
                Log.Error($"The sprite '{name}' cannot be painted at {size.Width} x {size.Height}", error);
                PaintMissing(canvas, size);
            }
        });
        (float borderX, float borderY) = sprite.Borders(size);
        return new SpritePicture(region, bleed, (int)MathF.Round(borderX * scale), (int)MathF.Round(borderY * scale), sprite.PaintedAt > 0 || sprite.Fineness < 1 ? 0.5f : 0);
    }

    private static int ToPixels(float units, float scale) => Math.Clamp((int)MathF.Round(units * scale), 1, 8192);

    private static void PaintMissing(SKCanvas canvas, SKSize size)
    {
        using SKPaint paint = new() { Color = new SKColor(0xFFD13FD1), IsAntialias = true, StrokeWidth = 2, Style = SKPaintStyle.Stroke };
        canvas.DrawRect(1, 1, size.Width - 2, size.Height - 2, paint);
        canvas.DrawLine(0, 0, size.Width, size.Height, paint);
        canvas.DrawLine(size.Width, 0, 0, size.Height, paint);
    }
}
