using System.Collections.Concurrent;
using System.Reflection;
using System.Text;
using Vellmarch.Server.Files;
using Vellmarch.Server.Gateway;

namespace Vellmarch.Server.Web;

/// <summary>
/// Serves the pages that the game shows inside itself: news, rules, rankings. They are ordinary pages, which every browser shows too.
/// </summary>
public sealed class WebGateway(ServerParts server)
{
    public const string Root = "/web/", Look = "look.css";

    private const string News = "news/";

    /// <summary>For how long a page that looks the same for everybody is not written anew.</summary>
    private static readonly TimeSpan Rest = TimeSpan.FromSeconds(15);

    private static readonly byte[] LookOfPages = ReadLook();

    private readonly ConcurrentDictionary<string, (DateTimeOffset At, string Text)> written = new();

    /// <summary>The address of a picture of the game's packages.</summary>
    public static string PictureOf(string path) => FileGateway.Pictures + path;

    /// <summary>The address of a picture that lies beside the news.</summary>
    public static string PictureOfNews(string file) => Root + News + file;

    public async Task Handle(HttpContext context)
    {
        string path = context.Request.Path.Value![Root.Length..].Trim('/');
        if (path == Look)
        {
            await Send(context, LookOfPages, "text/css;charset=utf-8");
            return;
        }
        if (path.StartsWith(News, StringComparison.Ordinal) && server.News.FindPicture(path[News.Length..]) is { } picture)
        {
            await Send(context, await File.ReadAllBytesAsync(picture), Packages.KindOf(picture));
            return;
        }
        string? text;
        using (await server.Limits.Work.AcquireAsync(Limits.SourceOf(context), 1, context.RequestAborted))
            text = await Write(path, server.WebTickets.Read(context.Request.Query["ticket"]));
        if (text is null)
            context.Response.StatusCode = StatusCodes.Status404NotFound;
        else
            await Send(context, Encoding.UTF8.GetBytes(text), "text/html;charset=utf-8");
    }

    private async Task<string?> Write(string path, string? reader)
    {
        DateTimeOffset now = server.Clock.GetUtcNow();
        if (reader is null && written.TryGetValue(path, out (DateTimeOffset At, string Text) known) && (now - known.At).Duration() < Rest)
            return known.Text;
        string? text = await server.Database.DoInTurn(work =>
        {
            Call call = new(server, new Session("", "", now), reader, work, address: "");
            return WebPages.Write(call, path, reader != null && call.FindPlayer(reader) != null)?.Finish();
        });
        if (reader is null && text != null)
            written[path] = (now, text);
        return text;
    }

    private static Task Send(HttpContext context, byte[] bytes, string kind)
    {
        IHeaderDictionary headers = context.Response.Headers;
        headers.ContentType = kind;
        headers.XContentTypeOptions = "nosniff";
        // Pages run no scripts, and tell no other server with which ticket they were opened.
        headers.ContentSecurityPolicy = "default-src 'none'; img-src 'self'; style-src 'self' 'unsafe-inline'";
        headers["Referrer-Policy"] = "no-referrer";
        return context.Response.Send(bytes);
    }

    private static byte[] ReadLook()
    {
        using Stream look = Assembly.GetExecutingAssembly().GetManifestResourceStream(Look)!;
        using MemoryStream bytes = new();
        look.CopyTo(bytes);
        return bytes.ToArray();
    }
}
