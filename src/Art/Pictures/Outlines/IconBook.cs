using System.Text;
using Material.Icons;
using Vellmarch.Art.Baking;
using Vellmarch.Skin.Painting;

namespace Vellmarch.Art.Pictures.Outlines;

/// <summary>The outlines of the icon package, written into small files. The package itself would take 12 MB of the running game.</summary>
internal static class IconBook
{
    private static readonly SourceFolder Source = SourceFolder.Of("Art/Pictures/Outlines", "Skin/Painting/Icons.cs");

    public static IEnumerable<BakeJob> All => Enum.GetNames<MaterialIconKind>().GroupBy(Icons.FileOf)
        .Select(static icons => new BakeJob("builtin", icons.Key, Source, () => Write(icons))
        {
            Recipe = typeof(MaterialIconKind).Assembly.FullName!,
        });

    public static string? Find(string name) =>
        Enum.TryParse(name, out MaterialIconKind kind) ? MaterialIconDataProvider.GetData(kind) : null;

    private static byte[] Write(IEnumerable<string> icons) =>
        Encoding.UTF8.GetBytes("\n" + string.Concat(icons.Order(StringComparer.Ordinal).Select(static icon => $"{icon} {Find(icon)}\n")));
}
