using System.Runtime.CompilerServices;
using SkiaSharp;

namespace Vellmarch.Engine;

/// <summary>
/// A picture that widgets, surfaces and cameras share. It is plain data: its pixels reach the graphics memory when it is first drawn, and
/// leave it when the texture is no longer referred to. It only holds them while somebody needs them, and fetches them again later.
/// </summary>
public sealed class Texture : EngineObject
{
    /// <summary>Larger pictures do not fit into the memory of many graphics cards.</summary>
    private const long MostPixels = 8192 * 8192;

    /// <summary>Seconds after which pixels that nobody has asked for are given back.</summary>
    private const double Patience = 5;

    /// <summary>Textures that hold pixels which they could fetch again.</summary>
    private static readonly ConditionalWeakTable<Texture, object?> Filled = [];

    private readonly Func<byte[]>? source;
    private byte[]? pixels;
    private double usedAt;
    private bool isReading;

    /// <param name="pixels">Four bytes a pixel, row by row from the top, colours multiplied by their cover.</param>
    public Texture(string name, int width, int height, byte[] pixels)
    {
        if (width < 1 || height < 1 || pixels.Length != width * height * 4)
            throw new ArgumentException($"The texture '{name}' has {pixels.Length} bytes for {width} x {height} pixels.", nameof(pixels));
        (Name, Width, Height, this.pixels) = (name, width, height, pixels);
    }

    /// <param name="source">Reads or paints the pixels, now and whenever they are needed again; any thread may ask.</param>
    public Texture(string name, int width, int height, Func<byte[]> source)
        : this(name, width, height, source())
    {
        this.source = source;
        Keep();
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
    public ReadOnlySpan<byte> Pixels => Fetch();

    /// <summary>Whether a camera or the interface draws it, so that it has no pixels of its own.</summary>
    internal bool IsDrawn => pixels is { Length: 0 };

    /// <summary>Its copy in graphics memory, set by the renderer.</summary>
    internal object? Loaded { get; set; }

    /// <summary>Whether its copy in graphics memory was given back for good, so that whatever shows it has to be painted again.</summary>
    internal bool IsReleased { get; private set; }

    /// <summary>Reads a picture file; null when it is none, or far too large.</summary>
    /// <param name="again">Reads the same file again whenever its pixels are needed; without it the texture holds the file.</param>
    public static Texture? Decode(string name, byte[] file, Func<byte[]>? again = null)
    {
        using SKData data = SKData.CreateCopy(file);
        using SKCodec? codec = SKCodec.Create(data);
        if (codec is null || (long)codec.Info.Width * codec.Info.Height > MostPixels || Read(codec) is not { } first)
            return null;
        return Make(name, codec.Info.Size, first, again ?? Keep(file));
    }

    /// <summary>A method of its own, so that the texture refers to nothing but what is named here.</summary>
    private static Texture Make(string name, SKSizeI size, byte[]? first, Func<byte[]> file) => new(name, size.Width, size.Height, () =>
    {
        byte[] read = Interlocked.Exchange(ref first, null) ?? Read(file());
        // Somebody may have replaced the file meanwhile.
        return read.Length == size.Width * size.Height * 4 ? read : new byte[size.Width * size.Height * 4];
    });

    private static Func<byte[]> Keep(byte[] file) => () => file;

    /// <summary>A picture of its own that is half as wide and high, or halved several times.</summary>
    public Texture MakeSmaller(int halvings) =>
        new(Name, Math.Max(Width >> halvings, 1), Math.Max(Height >> halvings, 1), () => Halved(halvings).Pixels);

    /// <summary>The pixels of a copy that is half as wide and high, or halved several times.</summary>
    internal unsafe (byte[] Pixels, int Width, int Height) Halved(int times)
    {
        byte[] whole = Fetch();
        if (times == 0)
            return (whole, Width, Height);
        SKImageInfo own = new(Width, Height, SKColorType.Rgba8888, SKAlphaType.Premul);
        SKImageInfo half = own.WithSize(Math.Max(Width >> times, 1), Math.Max(Height >> times, 1));
        byte[] halved = new byte[half.BytesSize];
        fixed (byte* from = whole, to = halved)
        {
            using SKPixmap all = new(own, (nint)from), small = new(half, (nint)to);
            all.ScalePixels(small, new SKSamplingOptions(SKFilterMode.Linear, SKMipmapMode.Nearest));
        }
        return (halved, half.Width, half.Height);
    }

    /// <summary>Whether the pixels are there; otherwise another thread fetches them from now on.</summary>
    /// <param name="come">Called once they are there.</param>
    internal bool IsReadAhead(Action<Texture> come)
    {
        if (pixels != null)
            return true;
        if (isReading)
            return false;
        isReading = true;
        BackgroundWork.Run(() =>
        {
            try
            {
                Fetch();
            }
            catch (Exception error)
            {
                Log.Error($"The picture '{Name}' cannot be fetched again", error);
                pixels = new byte[Width * Height * 4];
            }
            Loop.Post(() =>
            {
                isReading = false;
                come(this);
            });
            return Task.CompletedTask;
        });
        return false;
    }

    /// <summary>Gives the pixels back, if they can be fetched again.</summary>
    internal void LetGo()
    {
        if (source != null)
            pixels = null;
        Filled.Remove(this);
    }

    /// <summary>Gives the copy in graphics memory back, whoever still refers to the texture.</summary>
    internal void Release()
    {
        (Loaded as IDisposable)?.Dispose();
        (Loaded, IsReleased) = (null, true);
    }

    /// <summary>Gives back all pixels that nobody has asked for lately.</summary>
    internal static void ForgetUnused()
    {
        foreach ((Texture texture, _) in Filled.Where(static one => Clock.RealTime - one.Key.usedAt > Patience).ToArray())
            texture.LetGo();
    }

    private byte[] Fetch()
    {
        byte[] fetched = pixels ?? source!();
        pixels = fetched;
        if (source != null)
            Keep();
        return fetched;
    }

    private void Keep()
    {
        usedAt = Clock.RealTime;
        Filled.AddOrUpdate(this, null);
    }

    private static byte[] Read(byte[] file)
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
