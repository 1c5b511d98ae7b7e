using System.Runtime.CompilerServices;
using System.Text;

namespace Vellmarch.Art.Baking;

/// <summary>
/// The source files of a subject. Baking happens where the program is built, so they can be read to tell whether anything
/// has changed since the last time.
/// </summary>
public sealed class SourceFolder
{
    private readonly Lazy<string> digest;

    private SourceFolder(string[] folders) => digest = new Lazy<string>(() => DigestOf(folders));

    /// <summary>Changes with every change of a source file in the folders.</summary>
    public string Digest => digest.Value;

    /// <param name="others">Further folders of the repository's "src" that the subject builds on, such as "Skin/Shapes".</param>
    /// <param name="caller">The file that asks: its folder and all below are meant.</param>
    public static SourceFolder Here(string[]? others = null, [CallerFilePath] string caller = "")
    {
        string here = Path.GetDirectoryName(caller)!;
        string? root = here;
        while (root != null && Path.GetFileName(root) != "src")
            root = Path.GetDirectoryName(root);
        return new SourceFolder([here, .. (others ?? []).Select(other => Path.Combine(root ?? here, other))]);
    }

    private static string DigestOf(string[] folders)
    {
        // Some build machines hide where the source lies; there the whole program stands for it.
        if (!Directory.Exists(folders[0]))
            return typeof(SourceFolder).Module.ModuleVersionId.ToString();
        StringBuilder content = new();
        foreach (string file in folders.SelectMany(folder => Directory.EnumerateFiles(folder, "*.cs", SearchOption.AllDirectories)).Order(StringComparer.Ordinal))
            content.Append(Path.GetFileName(file)).AppendLine().Append(File.ReadAllText(file));
        return Digests.Of(content.ToString());
    }
}
