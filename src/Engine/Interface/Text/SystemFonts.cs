using SkiaSharp;

namespace Vellmarch.Engine.Interface.Text;

/// <summary>
/// Finds characters that the game's own fonts lack in the fonts installed on the machine. Where the painting library
/// does not know the system's fonts, as in its Linux build, their files are searched.
/// </summary>
internal static class SystemFonts
{
    private static readonly string Home = Environment.GetFolderPath(Environment.SpecialFolder.UserProfile);
    private static readonly string[] Folders =
        ["/usr/share/fonts", "/usr/local/share/fonts", Path.Combine(Home, ".fonts"), Path.Combine(Home, ".local/share/fonts")];

    private static readonly List<FontFace> Opened = [];
    private static Queue<string>? files;

    public static Glyph? Find(int codePoint)
    {
        if (SKFontManager.Default.MatchCharacter(null, SKFontStyle.Bold, null, codePoint) is { } typeface)
            return new FontFace(typeface).Find(codePoint);
        foreach (FontFace face in Opened)
        {
            if (face.Find(codePoint) is { } glyph)
                return glyph;
        }
        // Files are opened one after the other, and only until one has the character.
        files ??= new Queue<string>(Folders.Where(Directory.Exists).SelectMany(ListFonts).OrderByDescending(Suits));
        while (files.TryDequeue(out string? file))
        {
            if (SKTypeface.FromFile(file) is not { } found)
                continue;
            FontFace face = new(found);
            Opened.Add(face);
            if (face.Find(codePoint) is { } glyph)
                return glyph;
        }
        return null;
    }

    private static IEnumerable<string> ListFonts(string folder) =>
        Directory.EnumerateFiles(folder, "*", new EnumerationOptions { RecurseSubdirectories = true, IgnoreInaccessible = true })
            .Where(file => Path.GetExtension(file).ToLowerInvariant() is ".ttf" or ".otf" or ".ttc");

    /// <summary>Rates a font by its file name. Upright bold fonts without serifs come closest to the text font.</summary>
    private static int Suits(string file)
    {
        string name = Path.GetFileName(file);
        bool Has(string word) => name.Contains(word, StringComparison.OrdinalIgnoreCase);
        return (Has("Sans") ? 4 : 0) + (Has("Bold") ? 2 : 0) - (Has("Italic") || Has("Oblique") ? 3 : 0)
            - (Has("Mono") || Has("Condensed") ? 3 : 0);
    }
}
