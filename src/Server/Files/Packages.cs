using System.IO.Compression;
using System.IO.Hashing;
using System.Text;
using System.Text.Json;
using Vellmarch.Shared;

namespace Vellmarch.Server.Files;

/// <summary>
/// The baked models, pictures and sounds, in packages. On disk each package is a folder with a manifest; clients get it as one file. The
/// package with the platform's name lists all others. Whatever the makers of a world put into its folder "Own" is one more package.
/// </summary>
/// <param name="folder">The folder with the baked packages.</param>
/// <param name="own">The folder with the world's own files, each at the path by which the game asks for it.</param>
/// <param name="packedFolder">Where packed files are kept.</param>
/// <param name="log">Receives problems.</param>
public sealed class Packages(string folder, string own, string packedFolder, ILogger log)
{
    private const string ManifestFile = "manifest.json";
    private const string ListName = "AssetPackageManifest.json";

    /// <summary>The package of the world's own files. It is the last one, since its files replace those of others.</summary>
    public const string Own = "~own";

    private static readonly DateTimeOffset AnyTime = new(2020, 1, 1, 0, 0, 0, TimeSpan.Zero);

    private readonly Lock looking = new();
    private Contents? known;

    /// <summary>Packages are packed one after the other. Whoever waits holds no thread, which others need to be served.</summary>
    private readonly SemaphoreSlim packing = new(1);

    /// <summary>The endings of pictures and of sounds. An own file also replaces one of the same name with another of these.</summary>
    private static readonly string[][] Endings = [[".png", ".jpg", ".webp"], [".qoa", ".wav"]];

    /// <summary>The clients' names for operating systems.</summary>
    private static readonly string[] Platforms = ["windows", "osx", "linux"];

    private sealed record Manifest(string Name, string Hash, string[]? Needs, Asset[]? Assets);

    private sealed record Asset(string Path, string File, long Size)
    {
        /// <summary>Further paths that mean the same.</summary>
        public string[] Aliases { get; init; } = [];
    }

    private sealed record Package(string Folder, Manifest Manifest, byte[] Text)
    {
        public uint Crc { get; } = Crc32.HashToUInt32(Text);
    }

    private sealed record Listed(string filename, long size, long crc);

    /// <param name="Pictures">The files of pictures, by asset path.</param>
    private sealed record Contents(SortedDictionary<string, Package> Packages, Dictionary<string, string> Pictures, byte[] List);

    /// <summary>Name, size and checksum of every package as JSON, with which clients compare their own.</summary>
    public byte[] FileList => Known.List;

    /// <summary>All that there is. It is looked for at the first request, and again at the next one after a failure.</summary>
    private Contents Known
    {
        get
        {
            lock (looking)
                return known ??= Look();
        }
    }

    /// <summary>Packs the world's own files. Whoever changes them for the next start then keeps nobody out who comes before.</summary>
    /// <returns>The packed file; null where there are none, or no room for it.</returns>
    public async Task<string?> PackOwn()
    {
        try
        {
            return Directory.Exists(own) ? await Pack(Own, "") : null;
        }
        catch (IOException problem)
        {
            log.LogError("The files in '{Own}' are left out: {Reason}", own, problem.Message);
            return null;
        }
    }

    /// <summary>The packed file of a package; null when there is none of that name.</summary>
    public async Task<string?> Pack(string name, string platform)
    {
        if (name == platform && Platforms.Contains(platform))
            return await PackList(platform);
        if (!Known.Packages.TryGetValue(name, out Package? package))
            return null;
        return await Pack(package.Crc, zip =>
        {
            Write(zip, ManifestFile, package.Text);
            foreach (Asset asset in package.Manifest.Assets ?? [])
                zip.CreateEntryFromFile(Path.Combine(package.Folder, asset.File), asset.File, CompressionLevel.Fastest);
        });
    }

    /// <summary>The file of a picture by its asset path; null when there is none.</summary>
    public string? FindPicture(string path) => Known.Pictures.GetValueOrDefault(path);

    /// <summary>What a file is for those who get it.</summary>
    public static string KindOf(string picture) => Path.GetExtension(picture).ToLowerInvariant() switch
    {
        ".png" => "image/png",
        ".webp" => "image/webp",
        _ => "image/jpeg",
    };

    private Task<string> PackList(string platform)
    {
        string list = Json.Write(Known.Packages.Values.Select(static package => package.Manifest)
            .Select(static manifest => new { manifest.Name, manifest.Hash, Needs = manifest.Needs ?? [] }));
        uint crc = Crc32.HashToUInt32(Encoding.UTF8.GetBytes(platform + list));
        Asset[] assets = [new(ListName, ListName, list.Length)];
        string manifest = Json.Write(new { Name = platform, Hash = crc.ToString("x8"), Assets = assets });
        return Pack(crc, zip =>
        {
            Write(zip, ManifestFile, Encoding.UTF8.GetBytes(manifest));
            Write(zip, ListName, Encoding.UTF8.GetBytes(list));
        });
    }

    private static void Write(ZipArchive zip, string name, byte[] text)
    {
        ZipArchiveEntry entry = zip.CreateEntry(name);
        entry.LastWriteTime = AnyTime;
        using Stream stream = entry.Open();
        stream.Write(text);
    }

    /// <summary>Packs a file unless it is already stored; the name changes with the content.</summary>
    private async Task<string> Pack(uint crc, Action<ZipArchive> fill)
    {
        string path = Path.Combine(packedFolder, NameOf(crc));
        if (File.Exists(path))
            return path;
        await packing.WaitAsync();
        try
        {
            if (File.Exists(path))
                return path;
            Directory.CreateDirectory(packedFolder);
            using (FileStream file = File.Create(path + ".new"))
            using (ZipArchive zip = new(file, ZipArchiveMode.Create))
                fill(zip);
            WholeFile.Replace(path + ".new", path);
            return path;
        }
        finally
        {
            packing.Release();
        }
    }

    private static string NameOf(uint crc) => crc.ToString("x8") + ".zip";

    private Contents Look()
    {
        SortedDictionary<string, Package> found = Find(folder, log);
        if (FindOwn(own) is { } last)
            found[Own] = last;
        ForgetOld([.. found.Values.Select(static package => NameOf(package.Crc))]);
        byte[] list = JsonSerializer.SerializeToUtf8Bytes(found.Values.Select(static package =>
            new Listed(package.Manifest.Name, package.Manifest.Assets?.Sum(static asset => asset.Size) ?? 0, package.Crc)), Json.Options);
        return new Contents(found, FindPictures(found.Values), list);
    }

    private void ForgetOld(HashSet<string> current)
    {
        if (!Directory.Exists(packedFolder))
            return;
        foreach (string file in Directory.EnumerateFiles(packedFolder).Where(file => !current.Contains(Path.GetFileName(file))))
        {
            try
            {
                File.Delete(file);
            }
            catch (Exception held) when (held is IOException or UnauthorizedAccessException)
            {
                log.LogWarning("The old package {File} stays until the next start: {Problem}", file, held.Message);
            }
        }
    }

    private static SortedDictionary<string, Package> Find(string folder, ILogger log)
    {
        SortedDictionary<string, Package> found = new(StringComparer.OrdinalIgnoreCase);
        if (!Directory.Exists(folder))
            return found;
        foreach (string file in Directory.EnumerateFiles(folder, ManifestFile, SearchOption.AllDirectories))
        {
            byte[] text = File.ReadAllBytes(file);
            try
            {
                Manifest manifest = JsonSerializer.Deserialize<Manifest>(text, JsonSerializerOptions.Web)!;
                found[manifest.Name] = new Package(Path.GetDirectoryName(file)!, manifest, text);
            }
            catch (JsonException problem)
            {
                log.LogError("The package {File} was left out: {Problem}", file, problem.Message);
            }
        }
        return found;
    }

    /// <summary>The package of a folder without a manifest; null when nothing lies there.</summary>
    private static Package? FindOwn(string folder)
    {
        if (!Directory.Exists(folder))
            return null;
        Crc32 hash = new();
        List<Asset> assets = [];
        foreach (string path in Directory.EnumerateFiles(folder, "*", SearchOption.AllDirectories)
            .Select(file => Path.GetRelativePath(folder, file).Replace('\\', '/'))
            .Where(static path => !Path.GetFileName(path).StartsWith('.')).Order(StringComparer.Ordinal))
        {
            byte[] content = File.ReadAllBytes(Path.Combine(folder, path));
            hash.Append(Encoding.UTF8.GetBytes(path));
            hash.Append(content);
            string ending = Path.GetExtension(path).ToLowerInvariant();
            string[] others = Array.Find(Endings, family => family.Contains(ending)) ?? [];
            assets.Add(new Asset(path, path, content.Length)
            {
                Aliases = [.. others.Where(other => other != ending).Select(other => Path.ChangeExtension(path, other))],
            });
        }
        Manifest manifest = new(Own, hash.GetCurrentHashAsUInt32().ToString("x8"), [], [.. assets]);
        return assets.Count == 0
            ? null : new Package(folder, manifest, JsonSerializer.SerializeToUtf8Bytes(manifest, JsonSerializerOptions.Web));
    }

    private static Dictionary<string, string> FindPictures(IEnumerable<Package> packages)
    {
        Dictionary<string, string> found = new(StringComparer.OrdinalIgnoreCase);
        foreach (Package package in packages)
        {
            foreach (Asset asset in package.Manifest.Assets ?? [])
            {
                if (Path.GetExtension(asset.Path).ToLowerInvariant() is not (".png" or ".jpg" or ".webp"))
                    continue;
                // The game asks for its pictures without their endings.
                foreach (string path in (string[])[asset.Path, Path.ChangeExtension(asset.Path, null), .. asset.Aliases])
                    found[path] = Path.Combine(package.Folder, asset.File);
            }
        }
        return found;
    }
}
