using SkiaSharp;
using Vellmarch.Engine.Interface.Text;

namespace Vellmarch.Engine.Interface.Drawing;

/// <summary>A character's picture and where it lies relative to the pen, in pixels.</summary>
internal readonly record struct GlyphPicture(Region Region, int Left, int Top);

/// <summary>
/// Pictures of characters: filled, widened for an outline or blurred for a shadow. They are white and take their colour when drawn.
/// </summary>
internal static class GlyphPictures
{
    // Small characters can start at steps between two pixels, which keeps the gaps between them even.
    private const int Substeps = 4;
    private const float LargestWithSubsteps = 30;
    private const float Slant = -0.2f;

    private readonly record struct Key(Glyph Glyph, float Size, int Substep, float Stroke, float Blur, bool Italic);

    private static readonly Dictionary<Key, GlyphPicture?> Painted = [];
    private static int version;

    /// <summary>Splits the place where a character starts into a whole pixel and the step after it.</summary>
    public static (float Pixel, int Substep) Split(float x, float size)
    {
        if (size > LargestWithSubsteps)
            return (MathF.Round(x), 0);
        float steps = MathF.Round(x * Substeps), pixel = MathF.Floor(steps / Substeps);
        return (pixel, (int)(steps - pixel * Substeps));
    }

    /// <summary>Gives the picture of a character, or nothing for an empty one such as a space.</summary>
    public static GlyphPicture? Get(Glyph glyph, float size, int substep, float stroke, float blur, bool italic)
    {
        if (version != Pictures.Version)
        {
            Painted.Clear();
            version = Pictures.Version;
        }
        Key key = new(glyph, size, substep, stroke, blur, italic);
        if (!Painted.TryGetValue(key, out GlyphPicture? picture))
            Painted.Add(key, picture = glyph.Outline.IsEmpty ? null : Paint(key));
        return picture;
    }

    /// <summary>Forgets the characters on a texture, so that they are painted again when needed.</summary>
    public static void Forget(Texture texture)
    {
        foreach ((Key key, _) in Painted.Where(entry => entry.Value?.Region.Texture == texture).ToArray())
            Painted.Remove(key);
    }

    private static GlyphPicture Paint(Key key)
    {
        float scale = key.Size / Glyph.UnitsPerEm, shift = key.Substep / (float)Substeps;
        float margin = key.Stroke + key.Blur * 2.5f + 1, slant = key.Italic ? Slant : 0;
        SKRect bounds = key.Glyph.Outline.Bounds;
        int left = (int)MathF.Floor((bounds.Left + slant * bounds.Bottom) * scale + shift - margin);
        int top = (int)MathF.Floor(bounds.Top * scale - margin);
        int right = (int)MathF.Ceiling((bounds.Right + slant * bounds.Top) * scale + shift + margin);
        int bottom = (int)MathF.Ceiling(bounds.Bottom * scale + margin);

        Region region = Pictures.Paint(right - left, bottom - top, canvas =>
        {
            using SKPaint paint = new() { Color = SKColors.White, IsAntialias = true };
            if (key.Stroke > 0)
            {
                paint.Style = SKPaintStyle.StrokeAndFill;
                paint.StrokeWidth = 2 * key.Stroke / scale;
                paint.StrokeJoin = SKStrokeJoin.Round;
            }
            if (key.Blur > 0)
                paint.MaskFilter = SKMaskFilter.CreateBlur(SKBlurStyle.Normal, key.Blur / scale);
            canvas.Translate(shift - left, -top);
            canvas.Scale(scale);
            canvas.Skew(slant, 0);
            canvas.DrawPath(key.Glyph.Outline, paint);
        });
        return new GlyphPicture(region, left, top);
    }
}
