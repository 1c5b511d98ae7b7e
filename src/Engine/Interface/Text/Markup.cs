namespace Vellmarch.Engine.Interface.Text;

[Flags]
public enum LetterMarks : byte
{
    None = 0,
    Struck = 1,
    Italic = 2,
}

/// <summary>A character to be set, with what the marks around it ask for.</summary>
/// <param name="Index">Where it stands in the text.</param>
public readonly record struct MarkedCharacter(int CodePoint, int Index, Color? Color, LetterMarks Marks);

/// <summary>
/// Reads the marks in a text: "[FFCC00]gold[-]" colours a word, "[s]old[/s]" strikes it through and "[i]word[/i]" slants it.
/// Colours may stand inside each other. Whatever else stands in brackets is text.
/// </summary>
public static class Markup
{
    /// <summary>Appends the characters of a text; without <paramref name="marks"/> brackets are text like all else.</summary>
    public static void Read(string text, bool marks, List<MarkedCharacter> into)
    {
        Stack<Color>? colors = null;
        LetterMarks current = LetterMarks.None;
        for (int i = 0; i < text.Length;)
        {
            if (marks && text[i] == '[' && ReadMark(text.AsSpan(i), ref colors, ref current) is var length and > 0)
            {
                i += length;
                continue;
            }
            bool pair = i + 1 < text.Length && char.IsSurrogatePair(text[i], text[i + 1]);
            int codePoint = pair ? char.ConvertToUtf32(text[i], text[i + 1]) : text[i];
            if (codePoint != '\r')
                into.Add(new MarkedCharacter(codePoint, i, colors is { Count: > 0 } ? colors.Peek() : null, current));
            i += pair ? 2 : 1;
        }
    }

    private static int ReadMark(ReadOnlySpan<char> rest, ref Stack<Color>? colors, ref LetterMarks marks)
    {
        if (rest.StartsWith("[-]"))
        {
            colors?.TryPop(out _);
            return 3;
        }
        if (rest.Length >= 8 && rest[7] == ']' && Color.TryHex(rest[1..7]) is { } color)
        {
            (colors ??= []).Push(color);
            return 8;
        }
        return Switch(rest, 's', LetterMarks.Struck, ref marks) + Switch(rest, 'i', LetterMarks.Italic, ref marks);
    }

    private static int Switch(ReadOnlySpan<char> rest, char letter, LetterMarks mark, ref LetterMarks marks)
    {
        if (rest.Length >= 3 && rest[1] == letter && rest[2] == ']')
        {
            marks |= mark;
            return 3;
        }
        if (rest.Length >= 4 && rest[1] == '/' && rest[2] == letter && rest[3] == ']')
        {
            marks &= ~mark;
            return 4;
        }
        return 0;
    }
}
