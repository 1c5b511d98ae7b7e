using System.IO.Compression;
using System.Security.Cryptography;
using System.Text;

namespace Vellmarch.Shared;

/// <summary>
/// The world's content as editable files on disk. Tables are found by the paths that the game uses; the captions, which are split into
/// several files, are returned as the one language file.
/// </summary>
public sealed class ContentFolder
{
    public const string LanguageFile = "StaticData/TC.txt";

    /// <summary>The folders of the world's own models, pictures and sounds, and of the news with theirs.</summary>
    public const string Own = "Own", News = "News";

    private const string Captions = "StaticData/captions/";

    /// <summary>Paths ignore case, like those of assets.</summary>
    private readonly SortedDictionary<string, string> files = new(StringComparer.OrdinalIgnoreCase);

    /// <summary>The files that were read in advance, by the same paths. They are packed, since most are read only once.</summary>
    private readonly Dictionary<string, byte[]> kept = new(StringComparer.OrdinalIgnoreCase);

    public ContentFolder(string root)
    {
        if (!Directory.Exists(root))
            return;
        foreach (string file in Directory.EnumerateFiles(root, "*", SearchOption.AllDirectories))
        {
            // Systems leave files of their own in folders that somebody has looked at, such as ".DS_Store".
            if (!Path.GetFileName(file).StartsWith('.'))
                files[Path.GetRelativePath(root, file).Replace('\\', '/')] = file;
        }
    }

    /// <summary>Receives messages about unreadable captions, which are then skipped; without it they are an error.</summary>
    public Action<string>? Complain { get; init; }

    /// <summary>The paths of all tables, in a fixed order.</summary>
    public IEnumerable<string> Tables => files.Keys
        .Where(path => path.StartsWith("StaticData/", StringComparison.Ordinal) && !path.StartsWith(Captions, StringComparison.Ordinal))
        .Append(LanguageFile).Distinct();

    /// <summary>
    /// Names the content of all tables but the texts: first those that decide battles, then those of the server, since pages show its
    /// prices, chances and dates.
    /// </summary>
    public string Digest => $"{DigestOf(Tables.Where(static path => path != LanguageFile))}.{DigestOf(Below("Server"))}";

    /// <summary>The paths of all texts but the news.</summary>
    public IEnumerable<string> Texts => files.Keys.Where(static path => path.Split('/')[0] is not (Own or News));

    /// <summary>
    /// Reads all texts now. From then on the world stays as it is, while somebody changes the files for the next start: half of the new
    /// tables among the old ones would fit neither.
    /// </summary>
    public void KeepTexts()
    {
        foreach (string path in Texts)
            WholeFile.Insist(() => kept[path] = Pack(File.ReadAllBytes(files[path])));
    }

    /// <summary>The paths of all files below a folder, in a fixed order.</summary>
    public IEnumerable<string> Below(string folder) => files.Keys.Where(path => path.StartsWith(folder + "/", StringComparison.Ordinal));

    public bool Has(string path) => files.ContainsKey(path);

    /// <summary>A file's text; null when there is none.</summary>
    public string? Read(string path) =>
        files.TryGetValue(path, out string? file) ? kept.TryGetValue(path, out byte[]? packed) ? Unpack(packed) : File.ReadAllText(file)
        : path == LanguageFile ? ReadCaptions() : null;

    /// <summary>
    /// Whether a file holds captions. Editors keep former versions beside one, such as "world.json~", which would replace it.
    /// </summary>
    public static bool IsCaptions(string path) => path.StartsWith(Captions, StringComparison.Ordinal)
        && path.EndsWith(".json", StringComparison.OrdinalIgnoreCase);

    private static byte[] Pack(byte[] text)
    {
        using MemoryStream memory = new();
        using (DeflateStream packing = new(memory, CompressionLevel.Fastest))
            packing.Write(text);
        return memory.ToArray();
    }

    private static string Unpack(byte[] packed)
    {
        using StreamReader reader = new(new DeflateStream(new MemoryStream(packed), CompressionMode.Decompress));
        return reader.ReadToEnd();
    }

    private string DigestOf(IEnumerable<string> paths)
    {
        using IncrementalHash hash = IncrementalHash.CreateHash(HashAlgorithmName.SHA256);
        foreach (string path in paths)
            hash.AppendData(Encoding.UTF8.GetBytes(Read(path)!));
        return Convert.ToHexStringLower(hash.GetHashAndReset());
    }

    private string ReadCaptions()
    {
        SortedDictionary<string, string> all = new(StringComparer.Ordinal);
        foreach (string path in files.Keys.Where(IsCaptions))
        {
            if (!Json.TryRead(Read(path)!, out Dictionary<string, string>? captions, out string problem))
            {
                string complaint = $"{path} cannot be read: {problem}";
                (Complain ?? throw new InvalidDataException(complaint))(complaint);
                continue;
            }
            foreach ((string key, string text) in captions)
                all[key] = text;
        }
        return Json.Write(all);
    }
}
