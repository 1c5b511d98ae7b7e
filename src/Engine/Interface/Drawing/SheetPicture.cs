using SkiaSharp;
using Vellmarch.Engine.Assets;

namespace Vellmarch.Engine.Interface.Drawing;

/// <summary>
/// The picture of a sprite sheet. Sprites are painted once and then kept as they are shown, so the sheet is only kept while some are
/// cut from it, and is read again when others are needed.
/// </summary>
internal sealed class SheetPicture
{
    private static readonly TimeSpan Rest = TimeSpan.FromSeconds(8);

    private readonly Func<byte[]> file;
    private readonly Lock one = new();
    private Task<SKImage>? sheet;
    private int uses;

    public SheetPicture(AssetData picture)
    {
        file = picture.Again ?? (() => picture.Bytes);
        using SKData data = SKData.CreateCopy(picture.Bytes);
        using SKCodec codec = SKCodec.Create(data) ?? throw new InvalidDataException("its picture cannot be read");
        Size = codec.Info.Size;
    }

    public SKSizeI Size { get; }

    /// <summary>Whether parts can be cut from it at once. If not, another thread reads it and the asker is repainted then.</summary>
    public bool IsReadFor(Widget asker)
    {
        Task reading = Read();
        if (reading.IsCompleted)
            return true;
        BackgroundWork.Run(async () =>
        {
            await reading.ConfigureAwait(ConfigureAwaitOptions.SuppressThrowing);
            Loop.Post(asker.Repaint);
        });
        return false;
    }

    /// <summary>A part by itself, which cannot mix with its neighbours when it is made smaller. Any thread may ask.</summary>
    public SKImage Cut(SKRectI part)
    {
        // The game's own thread only wants to know whether it has been read, and must not wait for the lock until then.
        Read().GetAwaiter().GetResult();
        lock (one)
            return Read().GetAwaiter().GetResult().Subset(part);
    }

    private Task<SKImage> Read()
    {
        lock (one)
        {
            int now = ++uses;
            _ = Task.Delay(Rest).ContinueWith(_ => LetGo(now), TaskScheduler.Default);
            return sheet ??= Task.Run(() =>
            {
                using SKData data = SKData.CreateCopy(file());
                using SKImage encoded = SKImage.FromEncodedData(data);
                return encoded.ToRasterImage(ensurePixelData: true);
            });
        }
    }

    private void LetGo(int lastUse)
    {
        lock (one)
        {
            if (uses != lastUse)
                return;
            if (sheet is { IsCompletedSuccessfully: true })
                sheet.Result.Dispose();
            sheet = null;
        }
    }
}
