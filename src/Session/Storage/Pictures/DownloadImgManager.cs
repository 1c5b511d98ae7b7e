using System.Collections;
using Vellmarch.Engine;
using Vellmarch.Engine.Interface;

namespace Vellmarch.Session.Storage.Pictures;

/// <summary>Shows pictures from a server, such as banners. They are kept in memory and in the player's folder.</summary>
public static class DownloadImgManager
{
    private static readonly WebPictures banner = new("banner");

    /// <summary>The address that each picture widget waits for; the last one asked for wins.</summary>
    private static readonly Dictionary<Picture, string> DownloadImgTable = [];

    static DownloadImgManager() => Loop.AddReset(() =>
    {
        banner.Forget();
        DownloadImgTable.Clear();
    });

    [FixedName]
    public static string bannerDirectory => banner.Directory;

    public static bool IsDownloading(Picture? container) => container && DownloadImgTable.ContainsKey(container);

    /// <summary>Shows a picture by its address in the web, or by its path in the game's packages.</summary>
    public static void ShowImg(string? url, Picture? container)
    {
        if (url?.StartsWith("http", StringComparison.Ordinal) == true)
        {
            DownloadImg(url, container);
        }
        else if (container && !string.IsNullOrEmpty(url) && FileManager.LoadAsset<Texture>(url) is { } own)
        {
            container.Texture = own;
            container.Show();
        }
    }

    /// <param name="loadingSprite">The widget to show during the download.</param>
    /// <param name="needCache">Keeps the picture in memory.</param>
    public static void DownloadImg(string? url, Picture? container, Widget? loadingSprite = null, bool needCache = true)
    {
        if (!string.IsNullOrEmpty(url) && container)
            CoroutineHub.GetInstance().StartRoutine(Load(url, container, loadingSprite, needCache));
    }

    /// <summary>Stops a picture widget from waiting for its download.</summary>
    public static void Forget(Picture container) => DownloadImgTable.Remove(container);

    /// <summary>Deletes the kept files.</summary>
    public static void Clear() => banner.Clear();

    private static IEnumerator Load(string url, Picture container, Widget? loadingSprite, bool needCache)
    {
        DownloadImgTable[container] = url;
        container.Show();
        loadingSprite.Show();
        Texture? picture = null;
        yield return banner.Fetch(url, come => picture = come, needCache);
        if (!picture)
            Log.Warning($"download failed: {url}");
        yield return null;
        loadingSprite.Hide();
        if (DownloadImgTable.GetValueOrDefault(container) != url)
            yield break;
        DownloadImgTable.Remove(container);
        if (container && picture)
            container.Texture = picture;
    }
}
