using System.Globalization;
using Markdig;
using Markdig.Syntax;
using Markdig.Syntax.Inlines;
using Vellmarch.Shared.Web;

namespace Vellmarch.Server.Web;

/// <summary>
/// The news of whoever runs the server: the files "NAME.md" or "NAME.html" of one folder. Each begins with lines such as "title: Goats at
/// the gate" and an empty line; the folder's README lists them. They are read anew when they have changed.
/// </summary>
public sealed class News(string folder, Func<DateTime> now, ILogger log)
{
    private static readonly MarkdownPipeline Reader = new MarkdownPipelineBuilder().UsePipeTables().UseAutoLinks().Build();
    private static readonly string[] Pictures = [".png", ".jpg", ".webp"];

    private readonly Lock reading = new();
    private readonly HashSet<string> withheld = [];
    private Dictionary<string, Item> known = [];

    /// <param name="Name">The file's name without ending, which is also the page's address.</param>
    /// <param name="Picture">The address of the picture above the text; "" for none.</param>
    /// <param name="Message">What the game is told when the page opens.</param>
    public sealed record Item(
        string Name, DateTime Changed, string Title, DateTime From, DateTime To, string Picture, string Message, string Html);

    /// <summary>The news of these days, the latest first.</summary>
    public List<Item> Current
    {
        get
        {
            DateTime today = now();
            return [.. Read().Where(item => item.From <= today && today < item.To).OrderByDescending(static item => item.From)];
        }
    }

    /// <summary>A picture that lies beside the news; null when there is none of that name.</summary>
    public string? FindPicture(string name) =>
        Directory.Exists(folder) && Pictures.Contains(Path.GetExtension(name).ToLowerInvariant())
            ? Directory.EnumerateFiles(folder).FirstOrDefault(file => Path.GetFileName(file) == name) : null;

    private ICollection<Item> Read()
    {
        lock (reading)
        {
            Dictionary<string, Item> found = [];
            foreach (string file in Directory.Exists(folder) ? Directory.EnumerateFiles(folder) : [])
            {
                if (Path.GetExtension(file) is not (".md" or ".html") || Path.GetFileName(file) == "README.md")
                    continue;
                string name = Path.GetFileNameWithoutExtension(file);
                DateTime changed = File.GetLastWriteTimeUtc(file);
                Item? old = known.GetValueOrDefault(name);
                try
                {
                    found[name] = old?.Changed == changed ? old : Read(name, changed, file);
                }
                catch (UnauthorizedAccessException problem)
                {
                    if (withheld.Add(file))
                        log.LogWarning("These news are left out: {Reason}", problem.Message);
                }
                catch (IOException)
                {
                    // An editor is writing it; the next reader gets the new text.
                    if (old is not null)
                        found[name] = old;
                }
            }
            return (known = found).Values;
        }
    }

    private static Item Read(string name, DateTime changed, string file)
    {
        string[] lines = File.ReadAllLines(file);
        Dictionary<string, string> head = new(StringComparer.OrdinalIgnoreCase);
        int at = 0;
        foreach ((string key, string value) in HeadOf(lines))
            (head[key], at) = (value, at + 1);
        string text = string.Join('\n', lines[at..]);
        string picture = head.GetValueOrDefault("picture", "");
        return new Item(
            name, changed, head.GetValueOrDefault("title", name), DateOf("from", DateTime.MinValue), DateOf("to", DateTime.MaxValue),
            picture == "" ? "" : picture.Contains('/') ? WebGateway.PictureOf(picture)
                : WebGateway.PictureOfNews(Uri.EscapeDataString(picture)),
            head.TryGetValue("music", out string? track) ? PageMessage.StartBGM + track : "",
            file.EndsWith(".md", StringComparison.Ordinal) ? ToHtml(text) : PageMessage.ExpandAll(text));

        DateTime DateOf(string key, DateTime usual) =>
            DateTime.TryParse(head.GetValueOrDefault(key), CultureInfo.InvariantCulture, out DateTime date) ? date : usual;
    }

    /// <summary>The lines above a text, such as "title: Goats at the gate".</summary>
    public static IEnumerable<(string Key, string Value)> HeadOf(IEnumerable<string> lines)
    {
        foreach (string line in lines)
        {
            if (line.Split(':', 2) is not [var key, var value] || key.Contains(' ') || key == "")
                yield break;
            yield return (key, value.Trim());
        }
    }

    private static string ToHtml(string text)
    {
        MarkdownDocument document = Markdown.Parse(text, Reader);
        foreach (LinkInline link in document.Descendants<LinkInline>())
            link.Url = PageMessage.Expand(link.Url ?? "");
        return document.ToHtml(Reader);
    }
}
