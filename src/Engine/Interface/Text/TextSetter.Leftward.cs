using System.Globalization;

namespace Vellmarch.Engine.Interface.Text;

/// <summary>Words in Hebrew or Arabic letters, which follow each other from right to left. Their line still runs to the right.</summary>
public static partial class TextSetter
{
    /// <summary>Turns such words around where they stand in a line, but not the numbers among them.</summary>
    /// <param name="first">The line's first glyph.</param>
    /// <param name="start">The letter that this glyph shows.</param>
    private static void TurnWords(int first, int start, int count)
    {
        for (int i = 0; i < count; i++)
        {
            if (!IsLeftward(start + i))
                continue;
            int last = LastOf(i, count, IsLeftward, static at => IsLetter(at) && !IsLeftward(at));
            for (int inside = i; inside < last; inside++)
            {
                if (!IsDigit(start + inside))
                    continue;
                int end = LastOf(inside, last, IsDigit, static at => IsLetter(at) || letters[at].Character.CodePoint == ' ');
                Mirror(inside, end);
                inside = end;
            }
            Mirror(i, last);
            i = last;
        }

        // The last letter of a kind before one that ends the row.
        int LastOf(int from, int to, Func<int, bool> belongs, Func<int, bool> ends)
        {
            int last = from;
            for (int next = from; next < to && !ends(start + next); next++)
                last = belongs(start + next) ? next : last;
            return last;
        }

        void Mirror(int from, int to)
        {
            float ends = Glyphs[first + from].X + Glyphs[first + to].X + letters[start + to].Width;
            for (int i = from; i <= to; i++)
            {
                PlacedGlyph glyph = Glyphs[first + i];
                Glyphs[first + i] = glyph with { X = ends - glyph.X - letters[start + i].Width, Caret = ends - glyph.Caret };
            }
        }
    }

    private static bool IsLeftward(int at) =>
        letters[at].Character.CodePoint is >= 0x590 and <= 0x8FF or >= 0xFB1D and <= 0xFDFF or >= 0xFE70 and <= 0xFEFC && !IsDigit(at);

    private static bool IsDigit(int at) => CategoryOf(at) == UnicodeCategory.DecimalDigitNumber;

    private static bool IsLetter(int at) => CategoryOf(at) <= UnicodeCategory.OtherLetter;

    private static UnicodeCategory CategoryOf(int at) => CharUnicodeInfo.GetUnicodeCategory(letters[at].Character.CodePoint);
}
