using System.Text;
using SkiaSharp;
using Vellmarch.Engine.Interface.Text;

namespace Vellmarch.Skin.Carving;

/// <summary>
/// The game's own face for titles and buttons: carved capitals, with small capitals in place of small letters.
/// It holds A to Z, the digits and common signs; the text font steps in for everything else.
/// </summary>
public sealed class CarvedFace : IFace
{
    private const float SmallCapital = 0.8f;
    private const float SpaceWidth = 260;
    private const float SideRoom = 14;

    public float CapHeight => LetterPen.Capital / Glyph.UnitsPerEm;

    public Glyph? Find(int codePoint)
    {
        if (codePoint == ' ')
            return new Glyph(SpaceWidth, static () => null);
        if (codePoint > 'z')
            return FindForeign(codePoint);

        bool small = codePoint is >= 'a' and <= 'z';
        char letter = char.ToUpperInvariant((char)codePoint);
        // Small capitals are drawn heavier and then scaled down, so that their strokes match the large ones.
        float weight = small ? 1.12f : 1, scale = small ? SmallCapital : 1;
        return Letters.Draw(new LetterPen(weight, isDry: true), letter) is { } advance
            ? new Glyph(advance * scale + 2 * SideRoom, () => Draw(letter, weight, scale))
            : null;
    }

    private static SKPath Draw(char letter, float weight, float scale)
    {
        LetterPen pen = new(weight);
        Letters.Draw(pen, letter);
        SKPath outline = pen.Finish();
        outline.Transform(SKMatrix.CreateScaleTranslation(scale, -scale, SideRoom, 0));
        return outline;
    }

    /// <summary>Small letters of other languages, as in "Zoë", are small capitals too: those of the text font.</summary>
    private static Glyph? FindForeign(int codePoint)
    {
        // Capitals that the text font lacks, such as those of Georgian, are hardly used, and missing on many machines.
        if (!Rune.TryCreate(codePoint, out Rune letter) || Rune.ToUpperInvariant(letter) == letter
            || Fonts.Bold.Find(Rune.ToUpperInvariant(letter).Value) is not { } capital)
            return null;
        return new Glyph(capital.Advance * SmallCapital, () =>
        {
            SKPath outline = new(capital.Outline);
            outline.Transform(SKMatrix.CreateScale(SmallCapital, SmallCapital));
            return outline;
        });
    }

    public float Kerning(int left, int right)
    {
        if (!Rune.IsValid(left) || !Rune.IsValid(right) || left > 'z' || right > 'z')
            return 0;
        string pair = $"{char.ToUpperInvariant((char)left)}{char.ToUpperInvariant((char)right)}";
        return Letters.ClosePairs.Contains(pair) ? -0.075f : Letters.NearPairs.Contains(pair) ? -0.035f : 0;
    }
}
