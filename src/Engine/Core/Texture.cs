using SkiaSharp;

namespace Vellmarch.Engine;

/// <summary>
/// A picture that widgets, surfaces and cameras share. It is plain data: its pixels reach the graphics memory when it is
/// first drawn, and leave it when the texture is no longer referred to.
/// </summary>
public sealed class Texture : EngineObject
{
    /// <summary>Larger pictures do not fit into the memory of many graphics cards.</summary>
    private const long MostPixels = 8192 * 8192;

    private readonly byte[]? file;
    private byte[]? pixels;
    private Task? reading;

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

    private Texture(string name, SKSizeI size, byte[] file)
    {
        (Name, Width, Height, this.file) = (name, size.Width, size.Height, file);
    }

    public string Name { get; }

    public int Width { get; }

    public int Height { get; }

    /// <summary>Empty for a picture that a camera draws.</summary>
    public ReadOnlySpan<byte> Pixels => pixels ??= Read();

    /// <summary>Whether a camera or the interface draws it, so that it has no pixels of its own.</summary>
    internal bool IsDrawn => pixels is { Length: 0 };

    /// <summary>Its copy in graphics memory, set by the renderer.</summary>
    internal object? Loaded { get; set; }

    /// <summary>Reads a picture file; null when it is none, or far too large.</summary>
    public static Texture? Decode(string name, byte[] file)
    {
        using SKData data = SKData.CreateCopy(file);
        using SKCodec? codec = SKCodec.Create(data);
        if (codec is null || (long)codec.Info.Width * codec.Info.Height > MostPixels)
            return null;
        Texture texture = new(name, codec.Info.Size, file);
        texture.pixels = Read(codec);
        return texture.pixels is null ? null : texture;
    }

    /// <summary>A picture of its own that is half as wide and high, or halved several times.</summary>
    public Texture MakeSmaller(int halvings)
    {
        (byte[] small, int width, int height) = Halved(halvings);
        return new Texture(Name, width, height, small);
    }

    /// <summary>The pixels of a copy that is half as wide and high, or halved several times.</summary>
    internal unsafe (byte[] Pixels, int Width, int Height) Halved(int times)
    {
        if (times == 0)
            return (pixels ??= Read(), Width, Height);
        SKImageInfo own = new(Width, Height, SKColorType.Rgba8888, SKAlphaType.Premul);
        SKImageInfo half = own.WithSize(Math.Max(Width >> times, 1), Math.Max(Height >> times, 1));
        byte[] halved = new byte[half.BytesSize];
        fixed (byte* from = Pixels, to = halved)
        {
            using SKPixmap all = new(own, (nint)from), small = new(half, (nint)to);
            all.ScalePixels(small, new SKSamplingOptions(SKFilterMode.Linear, SKMipmapMode.Nearest));
        }
        return (halved, half.Width, half.Height);
    }

    /// <summary>Whether the pixels are there; otherwise another thread reads them from now on.</summary>
    internal bool IsReadAhead()
    {
        if (pixels is null)
            reading ??= Task.Run(() => pixels = Read());
        return pixels != null;
    }

    /// <summary>Releases the pixels once they are in graphics memory. A picture from a file is read again when needed.</summary>
    internal void LetGo()
    {
        if (file != null)
            (pixels, reading) = (null, null);
    }

    private byte[] Read()
    {
        using SKData data = SKData.CreateCopy(file);
        using SKCodec codec = SKCodec.Create(data);
        return Read(codec)!;
    }

    private static byte[]? Read(SKCodec codec)
    {
        SKImageInfo info = new(codec.Info.Width, codec.Info.Height, SKColorType.Rgba8888, SKAlphaType.Premul);
        byte[] pixels = new byte[info.BytesSize];
        unsafe
        {
            fixed (byte* first = pixels)
                return codec.GetPixels(info, (nint)first) is SKCodecResult.Success or SKCodecResult.IncompleteInput ? pixels : null;
        }
    }
}
