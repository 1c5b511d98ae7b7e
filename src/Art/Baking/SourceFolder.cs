using System.Runtime.CompilerServices;
using System.Text;

namespace Vellmarch.Art.Baking;

/// <summary>
/// Source files that assets are made by. Baking happens where the program is built, so they can be read to tell whether
/// anything has changed since the last time.
/// </summary>
public sealed class SourceFolder
{
    private readonly Lazy<string> digest;

    private SourceFolder(string[] folders) => digest = new Lazy<string>(() => DigestOf(folders));

    /// <summary>Changes with every change of a source file in the folders.</summary>
    public string Digest => digest.Value;

    /// <param name="folders">Counted from the repository's "src", such as "Art/Sound/Signal"; all that lies below them is meant.</param>
    public static SourceFolder Of(params string[] folders) => new([.. folders.Select(folder => Path.Combine(Root(), folder))]);

    /// <summary>A file of the world's tables, which lie beside the sources.</summary>
    public static string Table(string path) => Path.Combine(Root(), "..", "content", path);

    private static string Root([CallerFilePath] string here = "") =>
        Path.GetFullPath(Path.Combine(Path.GetDirectoryName(here)!, "..", ".."));

    private static string DigestOf(string[] folders)
    {
        // Some build machines hide the source folder. The version of the whole program is used there.
        if (!Directory.Exists(Root()))
            return typeof(SourceFolder).Module.ModuleVersionId.ToString();
        StringBuilder content = new();
        foreach (string file in folders.SelectMany(folder => Directory.EnumerateFiles(folder, "*.cs", SearchOption.AllDirectories)))
            content.Append(Path.GetRelativePath(Root(), file)).AppendLine().Append(File.ReadAllText(file));
        return Digests.Of(content.ToString());
    }
}
