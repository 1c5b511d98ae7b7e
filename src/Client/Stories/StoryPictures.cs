using Vellmarch.Session.Net;
using Vellmarch.Session.Storage;
using Vellmarch.Session.Storage.Pictures;

namespace Vellmarch.Client.Stories;

/// <summary>
/// The pictures that a story names, by their path in the game's packages or by their address. Stories come from outside, so only the
/// game's own server is asked for them.
/// </summary>
public static class StoryPictures
{
    private const int MostInMemory = 12;

    private static readonly WebPictures Known = new("cg", MostInMemory);

    static StoryPictures() => Loop.AddReset(Known.Forget);

    /// <summary>Passes the picture to the caller, or null when it cannot be had.</summary>
    public static IEnumerator Fetch(string address, Action<Texture?> come)
    {
        Texture? picture = null;
        if (!Uri.TryCreate(address, UriKind.Absolute, out _))
            picture = FileManager.LoadAsset<Texture>(address);
        else if (IsOwn(address))
            yield return Known.Fetch(address, found => picture = found);
        if (!picture)
            Log.Warning($"Download CG failed! url:{address}");
        come(picture);
    }

    /// <summary>Deletes the saved files.</summary>
    public static void Clear() => Known.Clear();

    private static bool IsOwn(string address) =>
        Uri.TryCreate(address, UriKind.Absolute, out Uri? uri) && uri.Scheme is "http" or "https"
        && Uri.TryCreate(SystemConfig.FolderAddress, UriKind.Absolute, out Uri? own) && uri.Authority == own.Authority;
}
