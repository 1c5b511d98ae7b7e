using System.Globalization;
using System.Text;

namespace Vellmarch.Server.Avatars;

/// <summary>What players may call themselves: a few letters of any script that others can see as they are.</summary>
public static class AvatarNames
{
    private const int Longest = 6;

    /// <summary>Some scripts need these to join or part their letters.</summary>
    private const int NonJoiner = 0x200C, Joiner = 0x200D;

    public static string Check(string name)
    {
        Refusal.Unless(name.EnumerateRunes().Any(static letter => !Rune.IsWhiteSpace(letter) && !IsUnseen(letter)), "error_AvatarName_empty");
        Refusal.Unless(name.Length <= Longest, "error_AvatarName_Limit");
        Refusal.Unless(!name.EnumerateRunes().Any(IsForbidden), "error_AvatarName_Signs");
        return name;
    }

    /// <summary>Brackets colour the words around them; the others turn, break or spoil a line.</summary>
    private static bool IsForbidden(Rune letter) =>
        letter.Value is '[' or ']' || letter == Rune.ReplacementChar || (IsUnseen(letter) && letter.Value is not (NonJoiner or Joiner));

    private static bool IsUnseen(Rune letter) => Rune.GetUnicodeCategory(letter)
        is UnicodeCategory.Control or UnicodeCategory.Format or UnicodeCategory.LineSeparator or UnicodeCategory.ParagraphSeparator
        or UnicodeCategory.PrivateUse or UnicodeCategory.OtherNotAssigned;
}
