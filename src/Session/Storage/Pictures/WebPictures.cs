using System.Collections;
using Vellmarch.Engine;
using Vellmarch.Engine.Net;
using Vellmarch.Session.Net;

namespace Vellmarch.Session.Storage.Pictures;

/// <summary>
/// Pictures from a server, by address. They are kept in memory and in one of the player's folders; those of the game's own server only in
/// memory, since its owner may replace them, and at home its address is another one at each start.
/// </summary>
/// <param name="folder">The folder's name.</param>
/// <param name="most">The highest number of pictures in memory.</param>
public sealed class WebPictures(string folder, int most = int.MaxValue)
{
    /// <summary>The size limit of a download, larger than any picture that the game shows.</summary>
    private const int MostBytes = 16 << 20;

    private readonly Dictionary<string, Texture> known = [];

    public string Directory => Path.Combine(Folders.Data, folder);

    /// <summary>Passes a picture to the callback, or null when it is unavailable.</summary>
    /// <param name="stays">Keeps it in memory.</param>
    public IEnumerator Fetch(string url, Action<Texture?> come, bool stays = true)
    {
        if (!known.TryGetValue(url, out Texture? picture))
        {
            string file = PictureFiles.PathOf(Directory, url);
            bool isOwn = Uri.TryCreate(url, UriKind.Absolute, out Uri? address) && WebAddress.IsOwn(address);
            picture = isOwn ? null : PictureFiles.Read(file);
            if (!picture)
            {
                Transfer transfer = Transfer.Get(url, mostBytes: MostBytes);
                yield return transfer;
                picture = transfer.Error is null ? Texture.Decode(url, transfer.Bytes) : null;
                if (picture && !isOwn)
                    PictureFiles.Write(file, transfer.Bytes);
            }
            if (picture && stays)
                Keep(url, picture);
        }
        come(picture ? picture : null);
    }

    public void Forget() => known.Clear();

    /// <summary>Clears the memory and deletes the stored files.</summary>
    public void Clear()
    {
        Forget();
        PictureFiles.DeleteAll(Directory);
    }

    private void Keep(string url, Texture picture)
    {
        if (known.Count >= most)
            known.Remove(known.Keys.First());
        known.TryAdd(url, picture);
    }
}
