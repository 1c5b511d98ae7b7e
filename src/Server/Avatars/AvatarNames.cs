using System.Text;
using Vellmarch.Shared.Rules;

namespace Vellmarch.Server.Avatars;

/// <summary>The rules for player names: a few letters of any script that others can see as they are.</summary>
public static class AvatarNames
{
    public static string Check(string name)
    {
        // Nobody sees the spaces, and who looks for the name leaves them out.
        name = name.Trim();
        Refusal.Unless(PlayerText.IsSeen(name), "error_AvatarName_empty");
        Refusal.Unless(name.Length <= SocialLimits.Name, "error_AvatarName_Limit");
        Refusal.Unless(!name.EnumerateRunes().Any(IsForbidden), "error_AvatarName_Signs");
        return name;
    }

    /// <summary>Forbids brackets, which colour the text around them, and letters that turn, break or spoil a line.</summary>
    private static bool IsForbidden(Rune letter) =>
        letter.Value is '[' or ']' || letter == Rune.ReplacementChar || (PlayerText.IsUnseen(letter) && !PlayerText.JoinsLetters(letter));
}
