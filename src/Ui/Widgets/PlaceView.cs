using Vellmarch.Engine.Assets;
using Vellmarch.Session.Storage.Pictures;

namespace Vellmarch.Ui.Widgets;

/// <summary>Shows how a place looks, or any other picture that a table names by its address.</summary>
public class PlaceView : Picture
{
    /// <summary>The number of times that small pictures are halved.</summary>
    private const int Halvings = 2;

    private static readonly string[] Endings = [".webp", ".png", ".jpg"];

    public PlaceView() => Fit = PictureFit.Cover;

    /// <summary>Whether the picture is small, for lists that show many of them: a whole one takes sixteen times the memory.</summary>
    public bool IsSmall { get; init; }

    /// <summary>An address in the web, or a path in the game's packages without its ending; "" for nothing.</summary>
    public string Address
    {
        get;
        set
        {
            // Cells of lists are filled again and again, often with the same address.
            if (field == value)
                return;
            field = value;
            Texture = null;
            LateAsset.Forget(this);
            DownloadImgManager.Forget(this);
            if (value.StartsWith("http", StringComparison.Ordinal))
                DownloadImgManager.DownloadImg(value, this);
            else if (value != "")
                LateAsset.Show(this, Load(value), view => Texture = view);
        }
    } = "";

    private AssetLoad<Texture> Load(string path) =>
        IsSmall ? new AssetLoad<Texture>(() => ReadSmall(path)) : AssetStore.LoadLater<Texture>(path);

    private static Texture? ReadSmall(string path)
    {
        AssetData? file = Endings.Select(ending => AssetStore.ReadFile(path + ending)).FirstOrDefault(static found => found is not null);
        return file is not { } found ? null : Texture.Decode(path, found.Bytes, found.Again)?.MakeSmaller(Halvings);
    }
}
