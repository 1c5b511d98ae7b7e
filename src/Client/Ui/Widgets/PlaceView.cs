using Vellmarch.Engine;
using Vellmarch.Engine.Assets;
using Vellmarch.Engine.Interface;
using Vellmarch.Session.Storage.Pictures;

namespace Vellmarch.Client.Ui.Widgets;

/// <summary>Shows how a place looks, or any other picture that a table names by its address.</summary>
public class PlaceView : Picture
{
    private const int Step = 4, Channels = 4;

    private static readonly string[] Endings = [".webp", ".png", ".jpg"];

    public PlaceView() => Fit = PictureFit.Cover;

    /// <summary>For lists, which show many of them: a whole picture takes sixteen times the memory.</summary>
    public bool IsSmall { get; init; }

    /// <summary>An address in the web, or a path in the game's packages without its ending; "" for nothing.</summary>
    public string Address
    {
        get;
        set
        {
            // Cells of lists are filled anew all the time.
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
        byte[]? file = Endings.Select(ending => AssetStore.ReadFile(path + ending)).FirstOrDefault(static found => found is not null);
        return file is not null && Texture.Decode(path, file) is { } whole ? Shrink(whole) : null;
    }

    /// <summary>Each pixel is the middle of those that it stands for.</summary>
    private static Texture Shrink(Texture whole)
    {
        ReadOnlySpan<byte> from = whole.Pixels;
        (int width, int height) = (Math.Max(1, whole.Width / Step), Math.Max(1, whole.Height / Step));
        byte[] small = new byte[width * height * Channels];
        for (int i = 0; i < small.Length; i++)
        {
            int pixel = i / Channels, left = pixel % width * Step, top = pixel / width * Step, sum = 0, count = 0;
            for (int y = top; y < Math.Min(top + Step, whole.Height); y++)
            {
                for (int x = left; x < Math.Min(left + Step, whole.Width); x++, count++)
                    sum += from[(y * whole.Width + x) * Channels + i % Channels];
            }
            small[i] = (byte)(sum / count);
        }
        return new Texture(whole.Name, width, height, small);
    }
}
