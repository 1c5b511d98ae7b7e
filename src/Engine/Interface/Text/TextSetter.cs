namespace Vellmarch.Engine.Interface.Text;

/// <summary>Sets texts into lines.</summary>
public static partial class TextSetter
{
    private const int Ellipsis = '…';

    /// <summary>Stands for a number of lines, and is above all of them, where a word would have to be parted.</summary>
    private const int WithPartedWord = int.MaxValue;

    private const string NeverFirst = "，。、！？：；）」』】》”’…—,.!?:;)";

    private record struct Letter(MarkedCharacter Character, Glyph Glyph, float Kerning, float Width);

    private static readonly List<MarkedCharacter> Characters = [];
    private static readonly List<TextLine> Lines = [];
    private static readonly List<PlacedGlyph> Glyphs = [];
    private static Letter[] letters = new Letter[256];

    /// <param name="width">Lines are broken where they would become longer than this.</param>
    /// <param name="maxLines">What does not fit into so many lines is cut off; 0 for no limit.</param>
    /// <param name="marks">Whether marks for colours and the like are read; off for texts that players wrote.</param>
    /// <param name="evenly">Whether the lines of a paragraph become alike in length, so that no word stands alone on its last one.</param>
    public static TextLayout Set(
        string text, TextStyle style, float width = float.PositiveInfinity, int maxLines = 0, bool marks = true, bool evenly = false)
    {
        Characters.Clear();
        Lines.Clear();
        Glyphs.Clear();
        Markup.Read(text, marks, Characters);
        int count = Measure(style);
        bool cut = false;
        int start = 0;
        float room = width;
        while (true)
        {
            if (evenly && (start == 0 || letters[start - 1].Character.CodePoint == '\n'))
                room = FindEvenWidth(start, count, width, maxLines == 0 ? int.MaxValue : maxLines - Lines.Count);
            (int end, int next) = FindBreak(start, count, room);
            bool isLast = next > count;
            cut = !isLast && maxLines > 0 && Lines.Count == maxLines - 1;
            int textEnd = isLast ? text.Length : letters[Math.Min(end, count - 1)].Character.Index;
            AddLine(start, end, textEnd, style, cut ? width : float.PositiveInfinity);
            if (isLast || cut)
                break;
            start = next;
        }
        return new TextLayout([.. Glyphs], [.. Lines], style.Size * style.LineHeight) { IsCut = cut };
    }

    private static int Measure(TextStyle style)
    {
        int count = Characters.Count;
        if (letters.Length < count)
            letters = new Letter[count * 2];
        int before = 0;
        for (int i = 0; i < count; i++)
        {
            int codePoint = Characters[i].CodePoint;
            Glyph glyph = Fonts.Find(style.Face, codePoint == '\n' ? ' ' : codePoint);
            float kerning = before > 0 ? style.Face.Kerning(before, codePoint) * style.Size : 0;
            letters[i] = new Letter(Characters[i], glyph, kerning, glyph.Advance / Glyph.UnitsPerEm * style.Size + style.Tracking);
            before = codePoint;
        }
        return count;
    }

    /// <summary>The least width in which the paragraph that begins here takes no more lines than in the given one.</summary>
    private static float FindEvenWidth(int start, int count, float width, int maxLines)
    {
        const float Exactness = 4;
        int lines = CountLines(start, count, width);
        if (lines is 1 or WithPartedWord || lines > maxLines)
            return width;
        float tooNarrow = 0, enough = width;
        while (enough - tooNarrow > Exactness)
        {
            float middle = (tooNarrow + enough) / 2;
            if (CountLines(start, count, middle) > lines)
                tooNarrow = middle;
            else
                enough = middle;
        }
        return enough;
    }

    /// <summary>How many lines a paragraph takes, or <see cref="WithPartedWord"/>.</summary>
    private static int CountLines(int start, int count, float width)
    {
        for (int lines = 1; ; lines++)
        {
            (int end, int next) = FindBreak(start, count, width);
            if (next > end)
                return lines;
            if (letters[end - 1].Character.CodePoint != ' ' && !MayBreakBefore(end))
                return WithPartedWord;
            start = next;
        }
    }

    /// <summary>Where the line that begins here ends, and where the next one begins; past the end when there is none.</summary>
    private static (int End, int Next) FindBreak(int start, int count, float width)
    {
        int lastBreak = -1, lastHyphen = -1;
        float x = 0;
        for (int i = start; i < count; i++)
        {
            int codePoint = letters[i].Character.CodePoint;
            if (codePoint == '\n')
                return (i, i + 1);
            if (codePoint == ' ')
                lastBreak = i + 1;
            else if (i > start && MayBreakBefore(i))
                lastBreak = i;
            else if (i > start + 1 && letters[i - 1].Character.CodePoint == '-')
                lastHyphen = i;
            x += letters[i].Width + (i > start ? letters[i].Kerning : 0);
            if (x > width + 0.01f && codePoint != ' ' && i > start)
            {
                // A word that is too long for the line is parted where it has a hyphen, if it has one.
                int end = lastBreak > start ? lastBreak : lastHyphen > start ? lastHyphen : i;
                return (end, end);
            }
        }
        return (count, count + 1);
    }

    /// <summary>Chinese, Japanese and Korean text may break between any two characters, except before some signs.</summary>
    private static bool MayBreakBefore(int index)
    {
        int codePoint = letters[index].Character.CodePoint;
        return (IsIdeograph(codePoint) || IsIdeograph(letters[index - 1].Character.CodePoint))
            && (codePoint > char.MaxValue || !NeverFirst.Contains((char)codePoint));
    }

    private static bool IsIdeograph(int codePoint) =>
        codePoint is >= 0x2E80 and <= 0xD7FF or >= 0xF900 and <= 0xFAFF or >= 0xFF00 and <= 0xFFEF or >= 0x20000;

    /// <summary>Places the letters of a line. One that was cut off ends with dots that still keep to the width.</summary>
    private static void AddLine(int start, int end, int textEnd, TextStyle style, float cutAt)
    {
        bool isLast = end == Characters.Count;
        while (!isLast && end > start && letters[end - 1].Character.CodePoint == ' ')
            end--;
        int first = Glyphs.Count;
        float x = 0;
        for (int i = start; i < end; i++)
        {
            Letter letter = letters[i];
            x += i > start ? letter.Kerning : 0;
            Glyphs.Add(new PlacedGlyph(letter.Glyph, x, letter.Character.Index, letter.Character.Color, letter.Character.Marks));
            x += letter.Width;
        }
        if (cutAt != float.PositiveInfinity)
            x = AddDots(first, x, style, cutAt);
        TurnWords(first, start, Glyphs.Count - first - (cutAt == float.PositiveInfinity ? 0 : 1));
        int textStart = start < Characters.Count ? letters[start].Character.Index : textEnd;
        Lines.Add(new TextLine(first, Glyphs.Count - first, Math.Max(0, x - style.Tracking), textStart, textEnd));
    }

    private static float AddDots(int first, float x, TextStyle style, float cutAt)
    {
        Glyph dots = Fonts.Find(style.Face, Ellipsis);
        float width = dots.Advance / Glyph.UnitsPerEm * style.Size + style.Tracking;
        while (Glyphs.Count > first && x + width > cutAt)
        {
            x = Glyphs[^1].X;
            Glyphs.RemoveAt(Glyphs.Count - 1);
        }
        Glyphs.Add(new PlacedGlyph(dots, x, Glyphs.Count > first ? Glyphs[^1].Index + 1 : 0, null, LetterMarks.None));
        return x + width;
    }
}
