using System.Runtime.InteropServices;
using SkiaSharp;

namespace Vellmarch.Art.Darkroom;

/// <summary>A picture that is filled byte by byte: setting pixels one at a time takes longer than working them out.</summary>
internal sealed class Print(int width, int height)
{
    private readonly byte[] pixels = new byte[width * height * 4];

    /// <summary>Red, green, blue and cover of a pixel.</summary>
    public Span<byte> this[int x, int y] => pixels.AsSpan((y * width + x) * 4, 4);

    /// <summary>Lets the picture reach a pixel farther wherever others cover it, so that nothing shines through where they meet.</summary>
    public void GrowUnder(ReadOnlySpan<Print> covers)
    {
        List<(int To, int From)> grown = [];
        for (int y = 1; y < height - 1; y++)
        {
            for (int x = 1; x < width - 1; x++)
            {
                int at = y * width + x;
                if (pixels[at * 4 + 3] > 0)
                    continue;
                foreach (int near in (ReadOnlySpan<int>)[at - 1, at + 1, at - width, at + width])
                {
                    if (pixels[near * 4 + 3] == 0 || !IsCovered(covers, at))
                        continue;
                    grown.Add((at, near));
                    break;
                }
            }
        }
        foreach ((int to, int from) in grown)
            pixels.AsSpan(from * 4, 4).CopyTo(pixels.AsSpan(to * 4));
    }

    private static bool IsCovered(ReadOnlySpan<Print> covers, int at)
    {
        foreach (Print cover in covers)
        {
            if (cover.pixels[at * 4 + 3] == byte.MaxValue)
                return true;
        }
        return false;
    }

    public SKBitmap ToBitmap()
    {
        SKBitmap bitmap = new(width, height, SKColorType.Rgba8888, SKAlphaType.Unpremul);
        Marshal.Copy(pixels, 0, bitmap.GetPixels(), pixels.Length);
        return bitmap;
    }
}
