using System.Text.RegularExpressions;
using Vellmarch.Shared;

namespace Vellmarch.Client.Tools;

/// <summary>Changes captions in the files of the world, line by line, so that all others stay as they are.</summary>
public static class CaptionFile
{
    private const string Folder = "StaticData/captions";

    /// <summary>The words of a caption as they stand in the files now; "" when there is none.</summary>
    public static string Read(Workshop workshop, string key) =>
        Find(workshop, key) is { } found && Json.TryRead(found.Place.Value, out string? words) ? words : "";

    /// <param name="file">The file for a caption that does not exist yet, such as "quests.json".</param>
    public static void Write(Workshop workshop, string key, string words, string file)
    {
        if (Read(workshop, key) == words)
            return;
        string written = Json.Write(words);
        if (Find(workshop, key) is var (path, text, place))
        {
            workshop.Save(path, text[..place.Index] + written + text[(place.Index + place.Length)..]);
            return;
        }
        string others = workshop.Read($"{Folder}/{file}").TrimEnd().TrimEnd('}').TrimEnd().TrimEnd(',');
        workshop.Save($"{Folder}/{file}", $"{(others is "" or "{" ? "{" : others + ",")}\n  \"{key}\": {written}\n}}\n");
    }

    /// <summary>Finds a caption. Of two with the same key, that in the last file counts.</summary>
    private static (string Path, string Text, Match Place)? Find(Workshop workshop, string key)
    {
        Regex known = new($"(?<=\"{Regex.Escape(key)}\"\\s*:\\s*)\"(?:[^\"\\\\]|\\\\.)*\"");
        foreach (string file in Directory.GetFiles(Path.Combine(workshop.Content, Folder), "*.json")
            .OrderDescending(StringComparer.OrdinalIgnoreCase))
        {
            string path = $"{Folder}/{Path.GetFileName(file)}", text = workshop.Read(path);
            if (known.Match(text) is { Success: true } place)
                return (path, text, place);
        }
        return null;
    }
}
