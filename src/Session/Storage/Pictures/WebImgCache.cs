using System.Collections;
using Vellmarch.Engine;
using Vellmarch.Engine.Interface;
using Vellmarch.Engine.Net;
using Vellmarch.Shared.Tables;

namespace Vellmarch.Session.Storage.Pictures;

/// <summary>The pictures of the loading screens: a list from the server, kept in a folder of their own.</summary>
public sealed class WebImgCache
{
    private const string DefaultFolder = "LoadScr";

    /// <summary>Seconds within which another loading screen belongs to the same loading, and shows the same picture.</summary>
    private const double SameLoading = 5;

    /// <summary>Pictures that are ready, by their addresses in the web or their paths in the game's packages.</summary>
    private readonly List<string> imgURLList = [];
    private WebImgList? list;
    private string lastURL = "";
    private double lastShownAt;

    /// <summary>Whether the list is unchanged, so that nothing needs to be fetched.</summary>
    private bool skip;

    public bool IsEmpty => imgURLList.Count == 0;

    /// <summary>The folder of the pictures. The list may contain its name, but no path.</summary>
    private string cachePath
    {
        get
        {
            string name = list?.cachePath?.Trim('/') ?? "";
            return Path.Combine(Folders.Data, name != "" && name.All(char.IsAsciiLetterOrDigit) ? name : DefaultFolder);
        }
    }

    public void Setup(WebImgList? l)
    {
        skip = l != null && list != null && imgURLList.Count > 0 && Entries(l).SequenceEqual(Entries(list));
        if (skip)
            return;
        imgURLList.Clear();
        list = l;
        if (string.IsNullOrEmpty(l?.cachePath))
            Log.Error("The list of pictures names no folder.");
    }

    /// <summary>Downloads missing pictures, and deletes unlisted ones if the list says so.</summary>
    public IEnumerator DownloadAll()
    {
        if (skip || list?.imgs is not { Length: > 0 } entries)
        {
            if (!skip)
                Log.Info(list is null ? "No list!" : "Empty list!");
            yield break;
        }
        HashSet<string> listed = [];
        foreach (WebImgListEntry entry in entries)
        {
            if (entry?.url is not { } url)
                continue;
            if (!url.StartsWith("http", StringComparison.Ordinal))
            {
                AssignEntry(url);
                continue;
            }
            string file = PictureFiles.PathOf(cachePath, url);
            listed.Add(Path.GetFileName(file));
            if (!File.Exists(file) || entry.forceDL)
            {
                Transfer transfer = Transfer.Get(url);
                yield return transfer;
                if (transfer.Error != null || !Texture.Decode(url, transfer.Bytes))
                    continue;
                PictureFiles.Write(file, transfer.Bytes);
            }
            AssignEntry(url);
        }
        if (list.purgeDir)
            PictureFiles.DeleteAll(cachePath, listed);
    }

    public void AssignEntry(string url)
    {
        if (url != "" && !imgURLList.Contains(url))
            imgURLList.Add(url);
    }

    /// <summary>Shows a picture, or any available one if none is named.</summary>
    public void GetCachedImg(Picture imgContainer, string url = "")
    {
        if (url == "" && imgURLList.Count > 0)
        {
            if (!imgURLList.Contains(lastURL) || Clock.RealTime - lastShownAt > SameLoading)
                lastURL = imgURLList[Random.Shared.Next(imgURLList.Count)];
            (url, lastShownAt) = (lastURL, Clock.RealTime);
        }
        if (url != "")
            CoroutineHub.GetInstance().StartRoutine(AssignImg(imgContainer, url));
    }

    private IEnumerator AssignImg(Picture imgContainer, string url)
    {
        Texture? picture;
        if (url.StartsWith("http", StringComparison.Ordinal))
        {
            picture = PictureFiles.Read(PictureFiles.PathOf(cachePath, url));
            if (!picture)
            {
                Transfer transfer = Transfer.Get(url);
                yield return transfer;
                picture = transfer.Error is null ? Texture.Decode(url, transfer.Bytes) : null;
            }
        }
        else
        {
            picture = FileManager.LoadAsset<Texture>(url);
        }
        if (!picture)
            Log.Warning($"Assign WebImg Failed! Url doesnt have texture: {url}");
        else if (imgContainer)
            imgContainer.Texture = picture;
    }

    private static IEnumerable<(string?, bool)> Entries(WebImgList list) =>
        (list.imgs ?? []).Select(static entry => (entry.url, entry.forceDL));
}
