using System.Globalization;
using System.Text;
using Vellmarch.Shared;

namespace Vellmarch.Server;

/// <summary>
/// Cleans texts that players write: they must not colour or turn the text around them, nor break a line that they are part of.
/// </summary>
public static class PlayerText
{
    /// <summary>Invisible characters that some scripts need to join or separate letters.</summary>
    private const int NonJoiner = 0x200C, Joiner = 0x200D;

    /// <summary>Letters of Hangul and Braille that show nothing.</summary>
    private static readonly int[] Fillers = [0x115F, 0x1160, 0x3164, 0xFFA0, 0x2800];

    /// <summary>Cleans a text and puts it on one line.</summary>
    /// <exception cref="Refusal">It is too long.</exception>
    public static string Line(string text, int longest) => Clean(text.ReplaceLineEndings(" "), longest);

    /// <summary>Cleans a text that may have several lines.</summary>
    /// <exception cref="Refusal">It is too long.</exception>
    public static string Lines(string text, int longest) => Clean(text.ReplaceLineEndings("\n"), longest);

    /// <summary>Whether a character is invisible, though it may change how others look.</summary>
    public static bool IsUnseen(Rune letter) => Rune.GetUnicodeCategory(letter)
        is UnicodeCategory.Control or UnicodeCategory.Format or UnicodeCategory.LineSeparator or UnicodeCategory.ParagraphSeparator
        or UnicodeCategory.PrivateUse or UnicodeCategory.OtherNotAssigned || Fillers.Contains(letter.Value);

    /// <summary>Whether a text has anything that others can see. Marks belong to a letter, and some show nothing without one.</summary>
    public static bool IsSeen(string text) => text.EnumerateRunes().Any(static letter => !Rune.IsWhiteSpace(letter) && !IsUnseen(letter)
        && Rune.GetUnicodeCategory(letter) is not (UnicodeCategory.NonSpacingMark or UnicodeCategory.EnclosingMark));

    public static bool JoinsLetters(Rune letter) => letter.Value is NonJoiner or Joiner;

    /// <summary>
    /// The usual ways to write a name, for searches, as a list in JSON: as it stands, in small letters, in capitals, and with one capital,
    /// or one for each word. The database only knows the capitals of English.
    /// </summary>
    public static string Spellings(string name)
    {
        string small = name.ToLowerInvariant(), large = name.ToUpperInvariant();
        string words = CultureInfo.InvariantCulture.TextInfo.ToTitleCase(small);
        return Json.Write(new[] { name, small, large, words, string.Concat(large.Take(1).Concat(small.Skip(1))) });
    }

    /// <summary>The code or number at the end of the sentence in which friends send it; players may paste all of it.</summary>
    public static string CodeIn(string sentence) => sentence.Trim().Split(' ')[^1];

    private static string Clean(string text, int longest)
    {
        Refusal.Unless(text.Length <= longest, "error_TextTooLong");
        StringBuilder clean = new(text.Length);
        foreach (Rune letter in text.EnumerateRunes())
        {
            // Brackets begin markup.
            if (letter.Value is '[' or ']')
                clean.Append(letter.Value == '[' ? '(' : ')');
            else if (letter.Value == '\n' || !IsUnseen(letter) || JoinsLetters(letter))
                clean.Append(letter.ToString());
        }
        string cleaned = clean.ToString().Trim();
        return IsSeen(cleaned) ? cleaned : "";
    }
}
