using System.Text;
using Vellmarch.Shared.Wire;

namespace Vellmarch.Shared.Tables;

/// <summary>
/// The scenes, explanations and lines of a world. They travel with its tables, packed into one of them, so that players on other machines
/// read what the server's owner has written.
/// </summary>
public sealed class WorldTexts
{
    public const string FileName = "Texts.json";

    private static readonly string[] Folders =
        ["Event", "Tut", "Gacha", "BattleDialog", "BaseDialog", "GreetingDialog", "StoryDialog"];

    private Dictionary<string, string>? texts;

    /// <summary>The texts by their paths, compressed.</summary>
    public string packed { get; set; } = "";

    public static WorldTexts Of(ContentFolder content) => new()
    {
        packed = Convert.ToBase64String(DeEncode.Compress(Encoding.UTF8.GetBytes(Json.Write(
            Folders.SelectMany(content.Below).ToDictionary(static path => path, path => content.Read(path)!))))),
    };

    /// <summary>A text by its path with the ending; null when there is none.</summary>
    public string? Find(string path)
    {
        texts ??= Json.Read<Dictionary<string, string>>(Encoding.UTF8.GetString(DeEncode.Decompress(Convert.FromBase64String(packed))));
        return texts?.GetValueOrDefault(path);
    }
}
