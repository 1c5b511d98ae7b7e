using SkiaSharp;

namespace Vellmarch.Engine.Interface.Text;

/// <summary>The character shapes of a font file or of a font installed on the system.</summary>
public sealed class FontFace : IFace
{
    private readonly SKFont font;

    public FontFace(SKTypeface typeface)
    {
        font = new SKFont(typeface, Glyph.UnitsPerEm) { Hinting = SKFontHinting.None, LinearMetrics = true };
        CapHeight = font.Metrics.CapHeight > 0 ? font.Metrics.CapHeight / Glyph.UnitsPerEm : 0.7f;
    }

    public float CapHeight { get; }

    public Glyph? Find(int codePoint)
    {
        ushort id = font.GetGlyph(codePoint);
        if (id == 0)
            return null;
        Span<float> width = stackalloc float[1];
        font.GetGlyphWidths([id], width, []);
        return new Glyph(width[0], () => font.GetGlyphPath(id));
    }

    public float Kerning(int left, int right) => 0;
}
