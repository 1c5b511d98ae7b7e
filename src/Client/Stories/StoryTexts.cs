namespace Vellmarch.Client.Stories;

/// <summary>Adapts the words of a story to the player.</summary>
public static class StoryTexts
{
    /// <summary>Puts the player's title and name into a text.</summary>
    /// <param name="female">The caption of a woman's title.</param>
    /// <param name="male">The caption of a man's title.</param>
    public static string Fill(string? text, string female = "TitleFemale", string male = "TitleMale")
    {
        if (text is null || ClientData.instance.AvatarData is not { } avatar)
            return text ?? "";
        return text.Replace("<title>", Caption.Get(avatar.gender == AvatarObject.Female ? female : male), StringComparison.Ordinal)
            .Replace("<name>", avatar.name, StringComparison.Ordinal);
    }
}
