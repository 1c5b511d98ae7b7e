using Vellmarch.Client.Ui.Widgets;
using Vellmarch.Engine;
using Vellmarch.Engine.Assets;
using Vellmarch.Engine.Interface;
using Vellmarch.Session.Storage.Pictures;

namespace Vellmarch.Client.Lobby.Expeditions;

/// <summary>Views of the country for lists, which show many of them: a whole one takes sixteen times the memory.</summary>
internal static class SmallView
{
    private const int Step = 4, Channels = 4;

    private static readonly string[] Endings = [".webp", ".png", ".jpg"];

    /// <param name="url">An address in the web, or a path in the game's packages without its ending.</param>
    public static void Show(Picture picture, string? url)
    {
        picture.Texture = null;
        if (url?.StartsWith("http", StringComparison.Ordinal) == true)
            DownloadImgManager.DownloadImg(url, picture);
        else if (url is { Length: > 0 })
            LateAsset.Show(picture, Load(url), small => picture.Texture = small);
    }

    private static AssetLoad<Texture> Load(string path) => new(() =>
    {
        byte[]? file = Endings.Select(ending => AssetStore.ReadFile(path + ending)).FirstOrDefault(static found => found is not null);
        return file is not null && Texture.Decode(path, file) is { } whole ? Shrink(whole) : null;
    });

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
