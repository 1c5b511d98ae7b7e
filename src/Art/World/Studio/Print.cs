using System.Runtime.InteropServices;
using SkiaSharp;

namespace Vellmarch.Art.World.Studio;

/// <summary>A picture that is filled byte by byte: setting pixels one at a time takes longer than working them out.</summary>
internal sealed class Print(int width, int height)
{
    private readonly byte[] pixels = new byte[width * height * 4];

    /// <summary>Red, green, blue and cover of a pixel.</summary>
    public Span<byte> this[int x, int y] => pixels.AsSpan((y * width + x) * 4, 4);

    public SKBitmap ToBitmap()
    {
        SKBitmap bitmap = new(width, height, SKColorType.Rgba8888, SKAlphaType.Unpremul);
        Marshal.Copy(pixels, 0, bitmap.GetPixels(), pixels.Length);
        return bitmap;
    }
}
