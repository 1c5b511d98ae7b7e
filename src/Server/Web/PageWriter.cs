using System.Globalization;
using System.Net;
using System.Text;
using Vellmarch.Shared.Web;

namespace Vellmarch.Server.Web;

/// <summary>Writes a page. All texts are written as they are: markup in them is shown, not carried out.</summary>
/// <param name="title">The title of the page.</param>
public sealed class PageWriter(string title)
{
    private readonly StringBuilder body = new();

    public string Title { get; set; } = title;

    /// <summary>A message that the game gets when it shows the page.</summary>
    public string Opening { get; set; } = "";

    /// <param name="address">Where the heading leads; "" for nowhere.</param>
    public void Heading(string text, string address = "")
    {
        string words = address == "" ? Safe(text) : $"<a href=\"{Safe(address)}\">{Safe(text)}</a>";
        body.Append(CultureInfo.InvariantCulture, $"<h2>{words}</h2>\n");
    }

    public void Text(string text) => body.Append(CultureInfo.InvariantCulture, $"<p>{Safe(text).ReplaceLineEndings("<br>")}</p>\n");

    /// <summary>A quiet line, such as a date.</summary>
    public void Note(string text) => body.Append(CultureInfo.InvariantCulture, $"<p><small>{Safe(text)}</small></p>\n");

    public void List(IEnumerable<string> lines)
    {
        body.Append("<ul>\n");
        foreach (string line in lines)
            body.Append(CultureInfo.InvariantCulture, $"<li>{Safe(line)}</li>\n");
        body.Append("</ul>\n");
    }

    /// <summary>A table. Numbers stand at the right of their column, and moments are shown by the reader's clock.</summary>
    /// <param name="own">The number of the row that is about the reader; -1 for none.</param>
    public void Table(string[] head, IReadOnlyList<object[]> rows, int own = -1)
    {
        body.Append("<table>\n<tr>").AppendJoin("", head.Select(static cell => $"<th>{Safe(cell)}</th>")).Append("</tr>\n");
        for (int i = 0; i < rows.Count; i++)
        {
            body.Append(i == own ? "<tr class=\"own\">" : "<tr>");
            foreach (object cell in rows[i])
                body.Append(cell switch
                {
                    int number => $"<td class=\"number\">{Written(number)}</td>",
                    DateTimeOffset moment => string.Create(
                        CultureInfo.InvariantCulture,
                        $"<td><time datetime=\"{moment:yyyy-MM-ddTHH:mm:sszzz}\">{moment:yyyy-MM-dd HH:mm}</time></td>"),
                    _ => $"<td>{Safe((string)cell)}</td>",
                });
            body.Append("</tr>\n");
        }
        body.Append("</table>\n");
    }

    /// <summary>A link in a line of its own.</summary>
    public void Link(string text, string address) =>
        body.Append(CultureInfo.InvariantCulture, $"<p><a href=\"{Safe(address)}\">{Safe(text)}</a></p>\n");

    /// <summary>A link that looks like a button.</summary>
    public void Key(string text, string address) =>
        body.Append(CultureInfo.InvariantCulture, $"<p><a class=\"key\" href=\"{Safe(address)}\">{Safe(text)}</a></p>\n");

    public void Picture(string address) => body.Append(CultureInfo.InvariantCulture, $"<p><img src=\"{Safe(address)}\" alt=\"\"></p>\n");

    /// <summary>Markup by whoever runs the server, which is carried out.</summary>
    public void Markup(string html) => body.Append(html).Append('\n');

    public string Finish() => $"""
        <!doctype html>
        <html lang="en">
        <head>
        <meta charset="utf-8">
        <meta name="viewport" content="width=device-width">
        {(Opening == "" ? "" : $"<meta name=\"{PageMessage.Opening}\" content=\"{Safe(Opening)}\">")}
        <title>{Safe(Title)}</title>
        <link rel="stylesheet" href="{WebGateway.Root}{WebGateway.Look}">
        </head>
        <body>
        <h1>{Safe(Title)}</h1>
        {body}</body>
        </html>
        """;

    public static string Written(int number) => number.ToString("N0", CultureInfo.InvariantCulture);

    private static string Safe(string text) => WebUtility.HtmlEncode(text);
}
