using SkiaSharp;

namespace Vellmarch.Engine;

/// <summary>
/// A picture that widgets, surfaces and cameras share. It is plain data: its pixels reach the graphics memory when it is
/// first drawn, and leave it when nobody refers to the texture any more.
/// </summary>
public sealed class Texture : EngineObject
{
    /// <summary>Larger pictures do not fit into the memory of many graphics cards.</summary>
    private const long MostPixels = 8192 * 8192;

    private readonly byte[] pixels;

    /// <param name="pixels">Four bytes a pixel, row by row from the top, colours multiplied by their cover.</param>
    public Texture(string name, int width, int height, byte[] pixels)
    {
        if (width < 1 || height < 1 || pixels.Length != width * height * 4)
            throw new ArgumentException($"The texture '{name}' has {pixels.Length} bytes for {width} x {height} pixels.", nameof(pixels));
        (Name, Width, Height, this.pixels) = (name, width, height, pixels);
    }

    /// <summary>A picture that a camera draws.</summary>
    public Texture(string name, int width, int height)
    {
        (Name, Width, Height, pixels) = (name, Math.Max(width, 1), Math.Max(height, 1), []);
    }

    public string Name { get; }

    public int Width { get; }

    public int Height { get; }

    /// <summary>Empty for a picture that a camera draws.</summary>
    public ReadOnlySpan<byte> Pixels => pixels;

    /// <summary>Its copy in graphics memory, kept by whoever draws.</summary>
    internal object? Loaded { get; set; }

    /// <summary>Reads a picture file; null when it is none, or far too large.</summary>
    public static Texture? Decode(string name, ReadOnlySpan<byte> file)
    {
        using SKData data = SKData.CreateCopy(file);
        using SKCodec? codec = SKCodec.Create(data);
        if (codec is null || (long)codec.Info.Width * codec.Info.Height > MostPixels)
            return null;
        SKImageInfo info = new(codec.Info.Width, codec.Info.Height, SKColorType.Rgba8888, SKAlphaType.Premul);
        byte[] pixels = new byte[info.BytesSize];
        unsafe
        {
            fixed (byte* first = pixels)
            {
                if (codec.GetPixels(info, (nint)first) is not (SKCodecResult.Success or SKCodecResult.IncompleteInput))
                    return null;
            }
        }
        return new Texture(name, info.Width, info.Height, pixels);
    }
}
