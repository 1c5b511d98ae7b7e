using System.Reflection;
using SkiaSharp;

namespace Vellmarch.Engine.Interface.Text;

/// <summary>
/// The text faces, and the shape of any character in any face: what a face lacks comes from the text face, then from the
/// system's fonts, and at last from a box that stands for it.
/// </summary>
public static class Fonts
{
    private static readonly Dictionary<IFace, Dictionary<int, Glyph>> Known = [];

    public static IFace Medium { get; } = Load("Roboto-Medium.ttf");
    public static IFace Bold { get; } = Load("Roboto-Bold.ttf");
    public static IFace Black { get; } = Load("Roboto-Black.ttf");

    public static Glyph Find(IFace face, int codePoint)
    {
        if (!Known.TryGetValue(face, out Dictionary<int, Glyph>? glyphs))
            Known.Add(face, glyphs = []);
        if (!glyphs.TryGetValue(codePoint, out Glyph? glyph))
            glyphs.Add(codePoint, glyph = Search(face, codePoint));
        return glyph;
    }

    private static Glyph Search(IFace face, int codePoint)
    {
        if ((face.Find(codePoint) ?? Bold.Find(codePoint) ?? SystemFonts.Find(codePoint)) is { } glyph)
            return glyph;
        if (codePoint is >= 0xFE00 and <= 0xFE0F or 0x200D || codePoint < ' ')
            return new Glyph(0, () => null);
        Log.Warning($"No font on this machine has the character U+{codePoint:X4}.");
        return new Glyph(600, DrawMissing);
    }

    private static SKPath DrawMissing()
    {
        using SKPathBuilder box = new() { FillType = SKPathFillType.EvenOdd };
        box.AddRect(new SKRect(60, -700, 540, 0));
        box.AddRect(new SKRect(110, -650, 490, -50));
        return box.Detach();
    }

    private static FontFace Load(string file)
    {
        using Stream data = Assembly.GetExecutingAssembly().GetManifestResourceStream(file)!;
        return new FontFace(SKTypeface.FromStream(data));
    }
}
