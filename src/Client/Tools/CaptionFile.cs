using System.Text.RegularExpressions;
using Vellmarch.Shared;

namespace Vellmarch.Client.Tools;

/// <summary>Changes captions in the files of the world, line by line, so that all others stay as they are.</summary>
public static class CaptionFile
{
    private const string Folder = "StaticData/captions";

    /// <param name="file">The file for a caption that does not exist yet, such as "quests.json".</param>
    public static void Write(Workshop workshop, string key, string words, string file)
    {
        string written = Json.Write(words);
        Regex known = new($"(?<=\"{Regex.Escape(key)}\"\\s*:\\s*)\"(?:[^\"\\\\]|\\\\.)*\"");
        foreach (string path in Directory.GetFiles(Path.Combine(workshop.Content, Folder), "*.json"))
        {
            string text = File.ReadAllText(path);
            if (!known.IsMatch(text))
                continue;
            if (known.Match(text).Value != written)
                workshop.Save($"{Folder}/{Path.GetFileName(path)}", known.Replace(text, _ => written, 1));
            return;
        }
        string others = workshop.Read($"{Folder}/{file}").TrimEnd().TrimEnd('}').TrimEnd().TrimEnd(',');
        workshop.Save($"{Folder}/{file}", $"{(others is "" or "{" ? "{" : others + ",")}\n  \"{key}\": {written}\n}}\n");
    }
}
