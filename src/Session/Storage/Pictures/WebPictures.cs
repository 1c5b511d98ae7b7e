using System.Collections;
using Vellmarch.Engine;
using Vellmarch.Engine.Net;

namespace Vellmarch.Session.Storage.Pictures;

/// <summary>Pictures that lie on a server, by their address. They are kept in memory and in a folder of the player's.</summary>
/// <param name="folder">The folder's name.</param>
/// <param name="most">How many stay in memory.</param>
public sealed class WebPictures(string folder, int most = int.MaxValue)
{
    /// <summary>Larger than any picture that a game shows.</summary>
    private const int MostBytes = 16 << 20;

    private readonly Dictionary<string, Texture> known = [];

    public string Directory => Path.Combine(Folders.Data, folder);

    /// <summary>Hands over a picture, or null when there is none to be had.</summary>
    /// <param name="stays">Keeps it in memory.</param>
    public IEnumerator Fetch(string url, Action<Texture?> come, bool stays = true)
    {
        if (!known.TryGetValue(url, out Texture? picture))
        {
            string file = PictureFiles.PathOf(Directory, url);
            picture = PictureFiles.Read(file);
            if (!picture)
            {
                Transfer transfer = Transfer.Get(url, mostBytes: MostBytes);
                yield return transfer;
                picture = transfer.Error is null ? Texture.Decode(url, transfer.Bytes) : null;
                if (picture)
                    PictureFiles.Write(file, transfer.Bytes);
            }
            if (picture && stays)
                Keep(url, picture);
        }
        come(picture ? picture : null);
    }

    public void Forget() => known.Clear();

    /// <summary>Deletes the kept files, too.</summary>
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
