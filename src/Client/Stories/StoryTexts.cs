namespace Vellmarch.Client.Stories;

/// <summary>Adapts the words of a story to the player.</summary>
public static class StoryTexts
{
    /// <summary>Puts the player's title and name into a text.</summary>
    public static string Fill(string? text)
    {
        if (text is null || ClientData.instance.AvatarData is not { } avatar)
            return text ?? "";
        string title = Caption.Get(avatar.gender == AvatarObject.Female ? "TitleFemale" : "TitleMale");
        return text.Replace("<title>", title, StringComparison.Ordinal).Replace("<name>", avatar.name, StringComparison.Ordinal);
    }
}
