using System.Runtime.InteropServices;
using Raylib_cs;

namespace Vellmarch.Engine.Platform.Graphics;

public enum TextureEdge
{
    Clamp,
    Repeat,
}

/// <summary>Whether a texture has smaller copies, for when it is shown much smaller than it is.</summary>
public enum SmallCopies
{
    None,

    /// <summary>Takes the nearest copy: cheap, and good for surfaces that lie at about one distance.</summary>
    Nearest,

    /// <summary>Mixes the two nearest copies.</summary>
    Mixed,
}

/// <summary>Which parts of its pixels a texture keeps. Textures that keep only two parts take half the memory.</summary>
public enum PixelParts
{
    All,
    RedAndAlpha,
}

/// <summary>A picture in graphics memory. Its first row is the top one, also when it was drawn by a camera.</summary>
public sealed unsafe class GpuTexture : IDisposable
{
    /// <summary>A slot that no program reads, so that loading does not replace a texture that is in use.</summary>
    private const int LoadingSlot = 15;

    private readonly int window = Gpu.Window;
    private readonly TextureFilter mixing;
    private Texture2D texture;

    /// <param name="pixels">Four bytes a pixel, row by row from the top; empty for a picture that is filled later.</param>
    /// <param name="parts">What of each pixel is kept.</param>
    /// <param name="smooth">Mixes neighbouring pixels; without it they stay hard squares.</param>
    public GpuTexture(ReadOnlySpan<byte> pixels, int width, int height, TextureEdge edge = TextureEdge.Clamp, bool smooth = true,
        SmallCopies copies = SmallCopies.None, PixelParts parts = PixelParts.All)
    {
        Gpu.ReleaseForgotten();
        if (pixels.Length != 0 && pixels.Length != width * height * 4)
            throw new ArgumentException($"{width} x {height} pixels need {width * height * 4} bytes, not {pixels.Length}.", nameof(pixels));
        PixelFormat format = parts == PixelParts.All ? PixelFormat.UncompressedR8G8B8A8 : PixelFormat.UncompressedGrayAlpha;
        int sizes = 1;
        if (copies != SmallCopies.None)
            pixels = AddCopies(pixels, width, height, out sizes);
        Rlgl.ActiveTextureSlot(LoadingSlot);
        fixed (byte* first = parts == PixelParts.All ? pixels : RedAndAlpha(pixels))
        {
            uint id = Rlgl.LoadTexture(first, width, height, format, sizes);
            texture = new Texture2D { Id = id, Width = width, Height = height, Mipmaps = sizes, Format = format };
        }
        mixing = !smooth ? TextureFilter.Point : copies == SmallCopies.Mixed ? TextureFilter.Trilinear : TextureFilter.Bilinear;
        Raylib.SetTextureFilter(texture, mixing);
        Raylib.SetTextureWrap(texture, edge == TextureEdge.Repeat ? TextureWrap.Repeat : TextureWrap.Clamp);
    }

    /// <summary>The memory of pictures that are no longer referred to is released when the next one is made.</summary>
    ~GpuTexture()
    {
        uint id = Id;
        Gpu.ReleaseLater(window, () => Rlgl.UnloadTexture(id));
    }

    /// <summary>False once the window is closed for which it was loaded.</summary>
    internal bool IsUsable => window == Gpu.Window;

    /// <summary>Whether neighbouring pixels are mixed; off, it is drawn faster where it is shown pixel by pixel.</summary>
    internal bool IsMixed
    {
        get;
        set
        {
            if (field == value)
                return;
            field = value;
            Raylib.SetTextureFilter(texture, value ? mixing : TextureFilter.Point);
        }
    } = true;

    public uint Id => texture.Id;

    public int Width => texture.Width;

    public int Height => texture.Height;

    /// <summary>The target that draws into it; null if none does.</summary>
    internal RenderTarget? Target { get; set; }

    /// <summary>When it was last shown so large that its full resolution was needed.</summary>
    internal double NeededAt { get; set; }

    /// <summary>The copy of a texture in graphics memory, made when it is first asked for.</summary>
    public static GpuTexture Of(Texture texture)
    {
        // A page may have left a smaller copy.
        if (texture.Loaded is GpuTexture { IsUsable: true } loaded && loaded.Width == texture.Width)
            return loaded;
        PictureCopies.Forget(texture);
        GpuTexture copy = new(
            texture.Pixels, texture.Width, texture.Height, copies: texture.Pixels.Length > 0 ? SmallCopies.Mixed : SmallCopies.None);
        texture.Loaded = copy;
        texture.LetGo();
        return copy;
    }

    /// <summary>Replaces a part of the picture; smaller copies stay as they are.</summary>
    public void Update(ReadOnlySpan<byte> pixels, int x, int y, int width, int height)
    {
        fixed (byte* first = pixels)
            Rlgl.UpdateTexture(Id, x, y, width, height, PixelFormat.UncompressedR8G8B8A8, first);
    }

    public void Dispose()
    {
        if (Id != 0 && IsUsable)
            Rlgl.UnloadTexture(Id);
        texture = default;
        GC.SuppressFinalize(this);
    }

    /// <summary>
    /// Puts smaller copies behind a picture, each half as wide and high as the one before. The driver could make them, too; but without a
    /// graphics card that is many small drawings in a row, each with a fence that nobody keeps: see <see cref="Gpu.DrawInto"/>.
    /// </summary>
    private static ReadOnlySpan<byte> AddCopies(ReadOnlySpan<byte> pixels, int width, int height, out int sizes)
    {
        List<uint> all = new(pixels.Length / 3 + 16);
        all.AddRange(MemoryMarshal.Cast<byte, uint>(pixels));
        sizes = 1;
        for (int start = 0; width > 1 || height > 1; sizes++)
        {
            int right = width > 1 ? 1 : 0, below = height > 1 ? width : 0, next = all.Count;
            for (int y = 0; y < Math.Max(height / 2, 1); y++)
            {
                for (int x = 0; x < Math.Max(width / 2, 1); x++)
                {
                    int i = start + 2 * (y * width + x);
                    all.Add(Mix(all[i], all[i + right], all[i + below], all[i + below + right]));
                }
            }
            (start, width, height) = (next, Math.Max(width / 2, 1), Math.Max(height / 2, 1));
        }
        return MemoryMarshal.AsBytes(CollectionsMarshal.AsSpan(all));
    }

    /// <summary>The middle of four pixels. Two of their parts are added at once, with room for the sum between them.</summary>
    private static uint Mix(uint a, uint b, uint c, uint d)
    {
        const uint Two = 0x00FF00FF, Rounding = 0x00020002;
        uint even = (a & Two) + (b & Two) + (c & Two) + (d & Two) + Rounding;
        uint odd = ((a >> 8) & Two) + ((b >> 8) & Two) + ((c >> 8) & Two) + ((d >> 8) & Two) + Rounding;
        return ((even >> 2) & Two) | (((odd >> 2) & Two) << 8);
    }

    private static byte[] RedAndAlpha(ReadOnlySpan<byte> pixels)
    {
        byte[] kept = new byte[pixels.Length / 2];
        for (int i = 0; i < kept.Length; i += 2)
            (kept[i], kept[i + 1]) = (pixels[i * 2], pixels[i * 2 + 3]);
        return kept;
    }
}
