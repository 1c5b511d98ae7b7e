using System.Text.RegularExpressions;

namespace Vellmarch.Art.Baking;

/// <summary>
/// Finds out which source files of art and look others are made with, by the names in them. So a changed hat makes people again, and
/// leaves the weapons alone, without anybody having to list what belongs together.
/// </summary>
internal sealed partial class Ingredients
{
    private static readonly string[] Searched = ["Art", "Skin"];

    private readonly Dictionary<string, Page> pages;
    private readonly ILookup<string, string> makers;

    private Ingredients()
    {
        pages = Searched.SelectMany(SourceFolder.FilesBelow).AsParallel().Select(static file => new Page(file))
            .ToDictionary(static page => page.File);
        makers = pages.Values.SelectMany(static page => page.Makes.Select(name => (Name: name, page.File)))
            .ToLookup(static made => made.Name, static made => made.File);
    }

    /// <summary>All sources, read once for a whole baking.</summary>
    public static Lazy<Ingredients> Known { get; } = new(static () => new Ingredients());

    /// <returns>The files themselves, what they name, what that names, and so on.</returns>
    public IEnumerable<string> Behind(IEnumerable<string> files)
    {
        HashSet<string> found = [];
        Stack<string> open = new(files);
        while (open.TryPop(out string? file))
        {
            if (!found.Add(file) || !pages.TryGetValue(file, out Page? page))
                continue;
            foreach (string other in page.Names.SelectMany(name => makers[name]).Where(other => page.Sees(pages[other])))
                open.Push(other);
        }
        return found.Order(StringComparer.Ordinal);
    }

    /// <summary>A source file. Its folder is its namespace.</summary>
    private sealed partial class Page
    {
        private readonly string folder;
        private readonly HashSet<string> used;

        public Page(string file)
        {
            // What comments name plays no part.
            string code = Comment().Replace(SourceFolder.Read(file), "");
            (File, folder) = (file, FolderOf(file));
            Names = [.. Word().Matches(code).Select(static word => word.Value)];
            Makes = [.. Made().Matches(code).Select(static made => made.Groups["name"].Value).Distinct()];
            used = [.. Use().Matches(code).Select(static use => use.Groups["place"].Value.Replace('.', '/'))
                .SelectMany(static place => (string[])[place, FolderOf(place)])];
        }

        public string File { get; }

        public HashSet<string> Names { get; }

        /// <summary>The types and extension methods in it.</summary>
        public string[] Makes { get; }

        /// <summary>Whether names mean what stands in that file: its folder is used or around this one, or it is named itself.</summary>
        public bool Sees(Page other) => used.Contains(other.folder) || IsAround(other.folder)
            || IsAround(FolderOf(other.folder)) && Names.Contains(Path.GetFileName(other.folder));

        private bool IsAround(string place) => $"{folder}/".StartsWith($"{place}/", StringComparison.Ordinal);

        private static string FolderOf(string path) => path[..Math.Max(0, path.LastIndexOf('/'))];

        [GeneratedRegex(@"^\s*//.*$", RegexOptions.Multiline)]
        private static partial Regex Comment();

        [GeneratedRegex(@"\w+")]
        private static partial Regex Word();

        [GeneratedRegex(@"\b(class|struct|record|enum|interface)\s+((class|struct)\s+)?(?<name>\w+)|(?<name>\w+)(<[^<>]*>)?\(this\s")]
        private static partial Regex Made();

        [GeneratedRegex(@"^using (static )?Vellmarch\.(?<place>[\w.]+);", RegexOptions.Multiline)]
        private static partial Regex Use();
    }
}
