namespace Vellmarch.Session.Net;

/// <summary>The addresses of pages. A relative one, such as "web/news", leads to the game's own server, wherever it runs.</summary>
public static class WebAddress
{
    /// <summary>The whole address of a page; null for one that is none, or that no browser would open as a page.</summary>
    public static Uri? Of(string url) =>
        Uri.TryCreate(new Uri(ServerUtil.GetDefaultGateWay()), url, out Uri? address)
            && (address.Scheme == Uri.UriSchemeHttp || address.Scheme == Uri.UriSchemeHttps) ? address : null;

    /// <summary>Whether a page comes from the game's own server, which is the only one that may tell the game anything.</summary>
    public static bool IsOwn(Uri address)
    {
        Uri own = new(ServerUtil.GetDefaultGateWay());
        return (address.Scheme, address.Host, address.Port) == (own.Scheme, own.Host, own.Port);
    }
}
