using System.Runtime.CompilerServices;
using System.Text;
using System.Text.Json;
using Vellmarch.Shared;

namespace Vellmarch.Art.Baking;

/// <summary>
/// Source files that assets are made by. Baking happens where the program is built, so they can be read to tell whether
/// anything has changed since the last time.
/// </summary>
public sealed class SourceFolder
{
    private const string Ending = ".cs";

    private static readonly string[] Looks =
        ["Skin/Palette.cs", "Engine/Core/Color.cs", "Engine/Core/Curve.cs", "Engine/World/Painting", "Engine/World/View/Light.cs"];

    private readonly Lazy<string[]> files;
    private readonly Lazy<string> digest;

    private SourceFolder(Func<IEnumerable<string>> find)
    {
        files = new Lazy<string[]>(() => [.. find().Distinct()]);
        digest = new Lazy<string>(DigestOfFiles);
    }

    /// <summary>Changes with every change of a source file that is meant.</summary>
    public string Digest => digest.Value;

    /// <summary>All files that are meant, counted from the repository's "src".</summary>
    public IReadOnlyList<string> Files => files.Value;

    /// <param name="places">
    /// Folders and files, counted from the repository's "src", such as "Art/Sound/Signal"; of a folder all is meant that lies below it.
    /// </param>
    public static SourceFolder Of(params string[] places) => new(() => places.SelectMany(FilesBelow));

    /// <summary>The same for whatever is seen. It also depends on the game's colours, and on how the engine paints and lights.</summary>
    public static SourceFolder OfPictures(params string[] places) => Of([.. Looks, .. places]);

    /// <summary>The same, with all that these places are made with in turn, wherever that lies.</summary>
    /// <param name="lists">The files that list the assets. They count themselves, but not everything else that they name.</param>
    public static SourceFolder Behind(string[] lists, params string[] places) =>
        new(() => Looks.SelectMany(FilesBelow).Concat(lists).Concat(Ingredients.Known.Value.Behind(places.SelectMany(FilesBelow))));

    /// <summary>The source files of a folder, or the one that is named.</summary>
    internal static IEnumerable<string> FilesBelow(string place) => place.EndsWith(Ending, StringComparison.Ordinal)
        ? [place]
        : Directory.EnumerateFiles(Path.Combine(Root(), place), "*" + Ending, SearchOption.AllDirectories)
            .Select(static file => Path.GetRelativePath(Root(), file).Replace('\\', '/'))
            .Where(static file => !file.Contains("/obj/", StringComparison.Ordinal));

    /// <summary>The text of one of the files.</summary>
    public static string Read(string file) => File.ReadAllText(Path.Combine(Root(), file));

    /// <summary>A file of the world's tables, which lie beside the sources.</summary>
    public static string Table(string path) => Path.Combine(Root(), "..", "content", path);

    /// <summary>Reads such a file as the game does, which takes comments and a comma too many.</summary>
    /// <exception cref="InvalidDataException">It has a slip; the message tells where.</exception>
    public static JsonElement ReadTable(string path) =>
        Json.TryRead(File.ReadAllText(Table(path)), out JsonDocument? table, out string problem)
            ? table.RootElement
            : throw new InvalidDataException($"{path}: {problem}");

    private static string Root([CallerFilePath] string here = "") =>
        Path.GetFullPath(Path.Combine(Path.GetDirectoryName(here)!, "..", ".."));

    private string DigestOfFiles()
    {
        // Some build machines hide the source folder. The version of the whole program is used there.
        if (!Directory.Exists(Root()))
            return typeof(SourceFolder).Module.ModuleVersionId.ToString();
        StringBuilder content = new();
        foreach (string file in Files)
            content.Append(file).AppendLine().Append(Read(file));
        return Digests.Of(content.ToString());
    }
}
