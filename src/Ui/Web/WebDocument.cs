using System.Globalization;
using System.Text;
using AngleSharp;
using AngleSharp.Browser;
using AngleSharp.Dom;
using AngleSharp.Html.Dom;
using AngleSharp.Html.Parser;
using Vellmarch.Shared.Web;

namespace Vellmarch.Ui.Web;

/// <summary>A page of the web as the game shows it: what it says, without its look. Whatever the game cannot show is left out.</summary>
/// <param name="Opening">The message that the page sends as soon as it is shown; "" for none.</param>
public sealed record WebDocument(string Title, string Opening, IReadOnlyList<WebPart> Parts)
{
    /// <summary>
    /// Leaves the page's word on its encoding aside: its text is read by then, and the library would load the tables of all encodings,
    /// which take 5 MB.
    /// </summary>
    private static readonly IConfiguration Plain = Configuration.Default.Without<IMetaHandler>();

    /// <summary>Reads a page. Damaged markup is read as browsers do, so that its text is seen in any case. Moments follow the
    /// player's clock.</summary>
    /// <param name="address">Where the page comes from; its links count from there.</param>
    public static WebDocument Read(string html, Uri address)
    {
        IHtmlDocument page = new HtmlParser(default, BrowsingContext.New(Plain)).ParseDocument(html);
        foreach (IElement time in page.QuerySelectorAll("time[datetime*=T]"))
        {
            if (DateTimeOffset.TryParse(time.GetAttribute("datetime"), CultureInfo.InvariantCulture, out DateTimeOffset moment))
                time.TextContent = ServerClock.WrittenMoment(moment.LocalDateTime);
        }
        string opening = page.QuerySelector($"meta[name={PageMessage.Opening}]")?.GetAttribute("content") ?? "";
        Reader reader = new(address);
        if (page.Body is { } body)
            reader.Read(body);
        string title = page.Title ?? "";
        // Whoever shows the page writes its title above it.
        return new WebDocument(title, opening, [.. reader.Finish().SkipWhile(part => part is WebText text && text.Words == title)]);
    }

    /// <summary>Collects words until something begins that stands by itself.</summary>
    private sealed class Reader(Uri address)
    {
        /// <summary>A pair of marks without an effect. Behind a bracket, it keeps what follows from being read as one.</summary>
        private const string NoMark = "[FFFFFF][-]";

        private static readonly string Strong = $"[{Hex(Palette.Brick)}]", Linked = $"[{Hex(Palette.Teal)}]";

        private readonly List<WebPart> parts = [];
        private readonly StringBuilder words = new();
        private readonly List<WebLink> links = [];
        private string mark = "";

        public List<WebPart> Finish()
        {
            EndText(WebText.Kind.Plain);
            return parts;
        }

        public void Read(INode parent)
        {
            foreach (INode node in parent.ChildNodes)
            {
                if (node is IText text)
                    AddWords(text.Data);
                else if (node is IElement element)
                    Read(element);
            }
        }

        private void Read(IElement element)
        {
            switch (element.LocalName)
            {
                case "script" or "style" or "head" or "title" or "template" or "noscript":
                    break;
                case "br":
                    words.Append('\n');
                    break;
                case "h1" or "h2" or "h3" or "h4" or "h5" or "h6":
                    ReadApart(element, element.LocalName == "h1" ? WebText.Kind.Title : WebText.Kind.Heading);
                    break;
                case "li":
                    EndText(WebText.Kind.Plain);
                    mark = element.ParentElement?.LocalName == "ol" ? $"{PlaceOf(element)}." : "•";
                    ReadApart(element, WebText.Kind.Plain);
                    mark = "";
                    break;
                case "small":
                    if (words.Length == 0 && element.ParentElement is { ChildElementCount: 1 })
                        ReadApart(element, WebText.Kind.Note);
                    else
                        Read((INode)element);
                    break;
                case "b" or "strong":
                    words.Append(Strong);
                    Read((INode)element);
                    words.Append("[-]");
                    break;
                case "i" or "em":
                    words.Append("[i]");
                    Read((INode)element);
                    words.Append("[/i]");
                    break;
                case "a":
                    ReadLink(element);
                    break;
                case "img":
                    EndText(WebText.Kind.Plain);
                    if (Resolve(element.GetAttribute("src")) is { } picture)
                        parts.Add(new WebPicture(picture));
                    break;
                case "hr":
                    EndText(WebText.Kind.Plain);
                    parts.Add(new WebLine());
                    break;
                case "table":
                    EndText(WebText.Kind.Plain);
                    parts.Add(ReadTable(element));
                    break;
                case "span" or "code" or "u" or "s" or "abbr" or "time" or "sub" or "sup" or "mark" or "label":
                    Read((INode)element);
                    break;
                default:
                    ReadApart(element, WebText.Kind.Plain);
                    break;
            }
        }

        /// <summary>Reads something that begins and ends a text of its own.</summary>
        private void ReadApart(INode node, WebText.Kind kind)
        {
            EndText(WebText.Kind.Plain);
            Read(node);
            EndText(kind);
        }

        private void ReadLink(IElement element)
        {
            if (Resolve(element.GetAttribute("href")) is not { } target)
            {
                Read((INode)element);
                return;
            }
            if (element.ClassList.Contains("key"))
            {
                EndText(WebText.Kind.Plain);
                parts.Add(new WebKey(element.TextContent.Trim(), target));
                return;
            }
            words.Append(Linked);
            int start = words.Length;
            Read((INode)element);
            links.Add(new WebLink(start, words.Length, target));
            words.Append("[-]");
        }

        private static WebTable ReadTable(IElement table)
        {
            List<WebTable.Row> rows = [];
            foreach (IElement row in table.QuerySelectorAll("tr"))
            {
                IElement[] cells = [.. row.Children.Where(static cell => cell.LocalName is "td" or "th")];
                rows.Add(new WebTable.Row(
                    [.. cells.Select(static cell =>
                        new WebTable.Cell(Escape(Collapse(cell.TextContent)), cell.ClassList.Contains("number")))],
                    cells.Length > 0 && Array.TrueForAll(cells, static cell => cell.LocalName == "th"), row.ClassList.Contains("own")));
            }
            return new WebTable(rows);
        }

        private void EndText(WebText.Kind kind)
        {
            string text = words.ToString();
            if (!string.IsNullOrWhiteSpace(Markless(text)))
                parts.Add(new WebText(text.TrimEnd(), kind, mark, [.. links]));
            if (text != "")
                mark = "";
            words.Clear();
            links.Clear();
        }

        private void AddWords(string text)
        {
            text = Collapse(text);
            if (words.Length == 0 || words[^1] is ' ' or '\n')
                text = text.TrimStart();
            words.Append(Escape(text));
        }

        /// <summary>The whole address behind a link; null for none. Messages are not addresses, and stay as they are.</summary>
        private string? Resolve(string? link) =>
            link?.StartsWith(PageMessage.Scheme, StringComparison.Ordinal) == true ? link
            : Uri.TryCreate(address, link, out Uri? target) ? target.AbsoluteUri : null;

        private static int PlaceOf(IElement item) => item.ParentElement!.Children.TakeWhile(other => other != item).Count() + 1;

        private static string Collapse(string text)
        {
            StringBuilder line = new(text.Length);
            foreach (char letter in text)
            {
                bool isRoom = letter is ' ' or '\n' or '\r' or '\t';
                if (!isRoom || line.Length == 0 || line[^1] != ' ')
                    line.Append(isRoom ? ' ' : letter);
            }
            return line.ToString();
        }

        private static string Escape(string text) => text.Replace("[", "[" + NoMark);

        private static string Markless(string text) => text.Replace(Strong, "").Replace(Linked, "").Replace("[-]", "").Replace("[i]", "")
            .Replace("[/i]", "");

        private static string Hex(SkiaSharp.SKColor color) => $"{color.Red:X2}{color.Green:X2}{color.Blue:X2}";
    }
}

/// <summary>A part of a page, from top to bottom.</summary>
public abstract record WebPart;

/// <param name="Words">The text with the marks of <see cref="Label"/>.</param>
/// <param name="Mark">What stands before it as an entry of a list; "" for none.</param>
public sealed record WebText(string Words, WebText.Kind Style, string Mark, IReadOnlyList<WebLink> Links) : WebPart
{
    public enum Kind
    {
        Plain,
        Title,
        Heading,
        Note,
    }
}

/// <summary>A part of a text that leads somewhere.</summary>
/// <param name="Start">The index of its first character in the text.</param>
/// <param name="End">The index behind its last one.</param>
public readonly record struct WebLink(int Start, int End, string Address);

/// <summary>A link that looks like a button.</summary>
public sealed record WebKey(string Words, string Address) : WebPart;

public sealed record WebPicture(string Address) : WebPart;

/// <summary>A line between two parts.</summary>
public sealed record WebLine : WebPart;

public sealed record WebTable(IReadOnlyList<WebTable.Row> Rows) : WebPart
{
    /// <param name="IsOwn">Whether it is about the reader.</param>
    public sealed record Row(IReadOnlyList<Cell> Cells, bool IsHead, bool IsOwn);

    public sealed record Cell(string Words, bool IsNumber);
}
