using SkiaSharp;

namespace Vellmarch.Engine.Interface.Drawing;

/// <summary>
/// The picture of a sprite sheet. Sprites are painted once and then kept as they are shown, so a large sheet is only held while some
/// are cut from it, and is read again when others are needed.
/// </summary>
internal sealed class SheetPicture
{
    /// <summary>Smaller ones are not worth reading again.</summary>
    private const int LargestKept = 1500 * 1500;

    private static readonly TimeSpan Rest = TimeSpan.FromSeconds(4);

    private readonly byte[] file;
    private readonly Lock one = new();
    private SKImage? sheet;
    private int uses;

    /// <param name="file">The content of a picture file.</param>
    public SheetPicture(byte[] file)
    {
        this.file = file;
        using SKData data = SKData.CreateCopy(file);
        using SKCodec codec = SKCodec.Create(data) ?? throw new InvalidDataException("its picture cannot be read");
        Size = codec.Info.Size;
    }

    public SKSizeI Size { get; }

    /// <summary>A part by itself, which cannot mix with its neighbours when it is made smaller. Any thread may ask.</summary>
    public SKImage Cut(SKRectI part)
    {
        lock (one)
            return Read().Subset(part);
    }

    private SKImage Read()
    {
        if (sheet is null)
        {
            using SKData data = SKData.CreateCopy(file);
            using SKImage encoded = SKImage.FromEncodedData(data);
            sheet = encoded.ToRasterImage(ensurePixelData: true);
        }
        int now = ++uses;
        if (sheet.Width * sheet.Height > LargestKept)
            _ = Task.Delay(Rest).ContinueWith(_ => LetGo(now), TaskScheduler.Default);
        return sheet;
    }

    private void LetGo(int lastUse)
    {
        lock (one)
        {
            if (uses != lastUse)
                return;
            sheet?.Dispose();
            sheet = null;
        }
    }
}
