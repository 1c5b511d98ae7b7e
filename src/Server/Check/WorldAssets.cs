using System.Text.Json;
using Vellmarch.Shared;

namespace Vellmarch.Server.Check;

/// <summary>The models, pictures and sounds that a world can name: the baked ones and its own.</summary>
internal sealed class WorldAssets
{
    private readonly HashSet<string> paths = new(StringComparer.OrdinalIgnoreCase);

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

    private void Add(string path)
    {
        paths.Add(Path.ChangeExtension(path, null));
        // A folder counts too, such as that of a land.
        if (Path.GetDirectoryName(path) is { Length: > 0 } folder)
            paths.Add(folder.Replace('\\', '/'));
    }
}
