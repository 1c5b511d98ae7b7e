using System.Text.Json;
using Vellmarch.Shared;

namespace Vellmarch.Server.Check;

/// <summary>The models, pictures and sounds that a world can name: the baked ones and its own.</summary>
internal sealed class WorldAssets
{
    private readonly HashSet<string> paths = new(StringComparer.OrdinalIgnoreCase);

    private readonly Lazy<HashSet<string>> icons = new(ReadIcons);

    private sealed record Manifest(Asset[]? Assets);

    private sealed record Asset(string Path, string[]? Aliases);

    public WorldAssets(ContentFolder content)
    {
        if (!Directory.Exists(ShippedFolders.Assets))
            return;
        foreach (string file in Directory.EnumerateFiles(ShippedFolders.Assets, "manifest.json", SearchOption.AllDirectories))
        {
            Manifest? manifest = JsonSerializer.Deserialize<Manifest>(File.ReadAllBytes(file), JsonSerializerOptions.Web);
            foreach (Asset asset in manifest?.Assets ?? [])
                Array.ForEach([asset.Path, .. asset.Aliases ?? []], Add);
        }
        foreach (string path in content.Below("Own"))
            Add(path["Own/".Length..]);
    }

    /// <summary>Whether there is such an asset. Where a server runs without the client's files, all count as there.</summary>
    /// <param name="path">Without its ending.</param>
    public bool Has(string path) => paths.Count == 0 || paths.Contains(path);

    /// <summary>Whether there is an outline of this name, from which icons are drawn.</summary>
    public bool HasIcon(string name) => icons.Value.Count == 0 || icons.Value.Contains(name);

    /// <summary>Each line of the files is a name, a space and an outline.</summary>
    private static HashSet<string> ReadIcons()
    {
        string folder = Path.Combine(ShippedFolders.Assets, "builtin", "BuiltIn", "Icons");
        return !Directory.Exists(folder) ? [] : [.. Directory.EnumerateFiles(folder).SelectMany(File.ReadLines)
            .Select(static line => line.Split(' ', 2)[0])];
    }

    private void Add(string path)
    {
        paths.Add(Path.ChangeExtension(path, null));
        // A folder counts too, such as that of a land.
        if (Path.GetDirectoryName(path) is { Length: > 0 } folder)
            paths.Add(folder.Replace('\\', '/'));
    }
}
