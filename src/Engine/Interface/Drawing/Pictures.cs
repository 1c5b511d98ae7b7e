using SkiaSharp;

namespace Vellmarch.Engine.Interface.Drawing;

/// <summary>Where a painted picture lies on its texture, in pixels.</summary>
public readonly record struct Region(Texture Texture, int X, int Y, int Width, int Height);

/// <summary>
/// Paints pictures into textures. Small ones share a page, so that a whole screen needs few draw calls; a picture too large
/// to share, such as a page background, gets a texture of its own.
/// </summary>
internal static class Pictures
{
    private const int PageWidth = 2048, PageHeight = 512;
    private const int LargestShared = PageWidth * PageHeight / 5;
    private const long MostPixels = 20L * PageWidth * PageHeight;

    /// <summary>Seconds after which a texture that nothing shows is forgotten.</summary>
    private const double Patience = 5;

    // A transparent pixel around every picture keeps its neighbours out when it is filtered.
    private const int Gap = 1;

    private static readonly List<PicturePage> Shared = [], Single = [];
    private static long pixels;

    /// <summary>Changes when all pictures painted before are void.</summary>
    public static int Version { get; private set; } = 1;

    public static IEnumerable<PicturePage> Pages => Shared.Concat(Single);

    /// <summary>Whether so much has been painted that it is time to begin afresh.</summary>
    public static bool AreTooMany => pixels > MostPixels;

    /// <summary>What all textures take in graphics memory.</summary>
    public static long Bytes => pixels * 4;

    public static Region Paint(int width, int height, Action<SKCanvas> paint) => Place(width, height, PaintApart(width, height, paint));

    /// <summary>Paints a picture that still has to be placed; any thread may do so.</summary>
    public static byte[] PaintApart(int width, int height, Action<SKCanvas> paint) =>
        PaintPixels(width + 2 * Gap, height + 2 * Gap, canvas =>
    {
        canvas.ClipRect(new SKRect(Gap, Gap, Gap + width, Gap + height));
        canvas.Translate(Gap, Gap);
        paint(canvas);
    });

    /// <summary>Four bytes a pixel, row by row from the top, colours multiplied by their cover.</summary>
    public static unsafe byte[] PaintPixels(int width, int height, Action<SKCanvas> paint)
    {
        byte[] painted = new byte[width * height * 4];
        fixed (byte* first = painted)
        {
            SKImageInfo info = new(width, height, SKColorType.Rgba8888, SKAlphaType.Premul);
            using SKSurface surface = SKSurface.Create(info, (nint)first, info.RowBytes);
            paint(surface.Canvas);
        }
        return painted;
    }

    /// <summary>Gives a large picture's texture back once nothing shows it any more.</summary>
    public static void Release(Region region)
    {
        if (Single.Find(page => page.Texture == region.Texture) is not { Pending.Count: 0 } page)
            return;
        Forget(page);
    }

    /// <summary>Forgets textures of which nothing has been shown for a while. Widgets that still have one are painted again.</summary>
    public static void ForgetUnused() => Forget(IsUnused);

    /// <summary>
    /// Forgets what was painted for a scene that has gone: little of it is needed on, but it would hold all textures. Large pictures that
    /// were just shown stay for a while, since the next scene often begins with the same one, and painting it again takes a moment.
    /// </summary>
    public static void ForgetScene() => Forget(static page => !Single.Contains(page) || IsUnused(page));

    private static void Forget(Func<PicturePage, bool> isVoid)
    {
        foreach (PicturePage page in Pages.Where(isVoid).ToArray())
        {
            SpritePictures.Forget(page.Texture);
            GlyphPictures.Forget(page.Texture);
            Forget(page);
        }
    }

    /// <summary>A picture that stands still is not drawn again, so what it shows counts as well.</summary>
    private static bool IsUnused(PicturePage page) =>
        page.Pending.Count == 0 && Clock.RealTime - page.ShownAt > Patience && !Composition.Shows(page.Texture);

    private static void Forget(PicturePage page)
    {
        _ = Single.Remove(page) || Shared.Remove(page);
        pixels -= (long)page.Texture.Width * page.Texture.Height;
        page.Texture.Release();
    }

    /// <summary>Gives all textures back; every region handed out before is void afterwards.</summary>
    public static void Clear()
    {
        foreach (PicturePage page in Pages)
            page.Texture.Release();
        Shared.Clear();
        Single.Clear();
        pixels = 0;
        Version++;
    }

    public static Region Place(int width, int height, byte[] painted)
    {
        if (width * height <= LargestShared && height + 2 * Gap <= PageHeight)
        {
            foreach (PicturePage page in Shared)
            {
                if (PlaceOn(page, width, height, painted) is { } region)
                    return region;
            }
            return PlaceOn(AddPage(Shared, PageWidth, PageHeight), width, height, painted)!.Value;
        }
        return PlaceOn(AddPage(Single, width + 2 * Gap, height + 2 * Gap), width, height, painted)!.Value;
    }

    private static PicturePage AddPage(List<PicturePage> pages, int width, int height)
    {
        PicturePage page = new(width, height);
        pages.Add(page);
        pixels += (long)width * height;
        return page;
    }

    private static Region? PlaceOn(PicturePage page, int width, int height, byte[] painted)
    {
        if (page.Room.Take(width + 2 * Gap, height + 2 * Gap) is not var (x, y))
            return null;
        page.Pending.Enqueue(new PixelPatch(x, y, width + 2 * Gap, height + 2 * Gap, painted));
        return new Region(page.Texture, x + Gap, y + Gap, width, height);
    }
}
