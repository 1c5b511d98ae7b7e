using System.Globalization;
using Vellmarch.Engine;

namespace Vellmarch.Session.Storage;

/// <summary>
/// Maps asset paths to packages. Units have a hundred packages each for portraits, voices and models, by the last two digits of their id.
/// </summary>
public static class PackageNames
{
    /// <summary>Splits a path into its folder and the file without its ending.</summary>
    public static (string Path, string Name) Split(string assetID)
    {
        int slash = assetID.LastIndexOfAny(['/', '\\']);
        if (slash < 0)
        {
            Log.Error($"Invalid asset path: {assetID}");
            return ("", "");
        }
        string name = assetID[(slash + 1)..];
        int dot = name.LastIndexOf('.');
        return (assetID[..slash], dot < 0 ? name : name[..dot]);
    }

    /// <summary>The package, or null when the asset is built in.</summary>
    public static string? Of(string name, string path)
    {
        string[] parts = path.Split(['/', '\\'], StringSplitOptions.RemoveEmptyEntries);
        return parts switch
        {
            [] => null,
            ["BuiltIn", _, ..] => "builtin",
            ["BGM"] => name == "op" ? null : "bgm",
            ["BGM", ..] => "bgm",
            ["Tiles", { } region, ..] => "tiles" + region.ToLowerInvariant(),
            ["Event", ..] => "event",
            ["Unit", "Image", ..] => Batch("image", name.StartsWith('s') ? name[1..] : name, $"image id error: {name}", LogLevel.Error),
            ["Unit", "CV", { } unit, ..] => Batch("cv", unit, $"cv id error: {unit}", LogLevel.Error),
            ["Unit", "_builtin", ..] => "unit/builtin",
            ["Unit", ..] => Batch("unit", name, $"unit id error: {name}", LogLevel.Warning),
            ["UI", "BG", ..] => "eventbg",
            ["UI", "BAT_BG", ..] => "ui",
            [
                ("UIPrefab" or "UIFX" or "RenderTextureScene" or "BaseDialog" or "BattleDialog" or "GreetingDialog" or "StoryDialog")
                    and var kind,
                ..
            ] => kind.ToLowerInvariant(),
            [var only] => only.ToLowerInvariant(),
            _ => null,
        };
    }

    private static string? Batch(string kind, string id, string complaint, LogLevel level)
    {
        if (int.TryParse(id, NumberStyles.AllowLeadingSign, CultureInfo.InvariantCulture, out int number))
            return $"{kind}/{(number % 100).ToString(CultureInfo.InvariantCulture)}_batch";
        if (level == LogLevel.Error)
            Log.Error(complaint);
        else
            Log.Warning(complaint);
        return null;
    }
}
