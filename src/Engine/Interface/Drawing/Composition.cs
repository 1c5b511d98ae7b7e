using System.Runtime.InteropServices;
using SkiaSharp;

namespace Vellmarch.Engine.Interface.Drawing;

/// <summary>A corner of a quad as the graphics card gets it: pixels of the window, shares of the texture, colour times cover.</summary>
internal readonly struct QuadCorner(float x, float y, float u, float v, uint color)
{
    public readonly float X = x, Y = y, U = u, V = v;
    public readonly uint Color = color;
}

/// <summary>Quads that follow each other on one texture.</summary>
/// <param name="IsExact">Whether all of them show the texture's pixels as they are.</param>
internal readonly record struct QuadRun(Texture Texture, bool IsExact, int Start, int Count);

/// <summary>
/// Puts together what the whole interface shows. Widgets that have not changed keep their quads; only their place, their
/// alpha and what cuts them off is worked out anew.
/// </summary>
public static partial class Composition
{
    /// <summary>How far shadows and glows may reach beyond a widget's area.</summary>
    private const float Overhang = 64;

    private static readonly Pen Painter = new();
    private static readonly List<QuadRun> RunList = [];
    private static readonly HashSet<Texture?> Come = [];
    private static QuadCorner[] corners = new QuadCorner[4 * 4096];
    private static QuadCorner[] drawnCorners = [];
    private static QuadRun[] drawnRuns = [];
    private static Shading[] shadings = [];
    private static int used, runStart;
    private static Texture? runTexture;
    private static bool runIsExact;

    /// <summary>The alpha and brightness that a widget inherits from its parents.</summary>
    private readonly record struct Shading(float Alpha, float Brightness)
    {
        public Shading Of(Widget widget) => new(Alpha * widget.Alpha, Brightness * widget.Brightness);
    }

    /// <summary>Rectangles in the last picture.</summary>
    public static int Quads => used / 4;

    /// <summary>Whether a page covers the whole window, so that nothing of the world can be seen there.</summary>
    public static bool HidesWorld { get; private set; }

    internal static ReadOnlySpan<QuadCorner> Corners => corners.AsSpan(0, used);

    internal static ReadOnlySpan<QuadRun> Runs => CollectionsMarshal.AsSpan(RunList);

    private static PixelRect Window => new(0, 0, Screen.PixelWidth, Screen.PixelHeight);

    /// <summary>Works out the picture of this moment.</summary>
    public static void Build()
    {
        if (Pictures.AreTooMany)
            Pictures.Clear();
        Clear();
        HidesWorld = false;

        ReadOnlySpan<DrawOrder.Entry> tree = DrawOrder.InTree;
        if (shadings.Length < tree.Length)
            shadings = new Shading[tree.Length * 2];
        for (int i = 0; i < tree.Length; i++)
        {
            Widget widget = tree[i].Widget;
            shadings[i] = (tree[i].Above < 0 ? new Shading(1, 1) : shadings[tree[i].Above]).Of(widget);
            if (widget is not Panel panel)
                continue;
            panel.Seen = tree[i].ClippedBy?.Seen ?? Window;
            if (!panel.Clips)
                continue;
            Densities.Update(panel);
            panel.Seen = panel.Seen.Intersect(new Placement(panel).Around(panel.ClipBox).Round());
        }
        foreach (int index in DrawOrder.FromBack)
        {
            Widget widget = tree[index].Widget;
            if (shadings[index].Alpha > 0.002f && widget.IsDrawn)
                Show(widget, shadings[index], tree[index].ClippedBy?.Seen ?? Window);
        }
        EndRun();
    }

    /// <summary>The part of the window that differs from the picture at the last call; it is empty if nothing does.</summary>
    public static PixelRect FindChanges()
    {
        PixelRect changed = default;
        if (used != drawnCorners.Length || !RunList.SequenceEqual(drawnRuns))
        {
            changed = Window;
            drawnCorners = new QuadCorner[used];
            drawnRuns = [.. RunList];
        }
        else if (!MemoryMarshal.AsBytes(Corners).SequenceEqual(MemoryMarshal.AsBytes(drawnCorners.AsSpan())))
        {
            for (int i = 0; i < used; i += 4)
            {
                ReadOnlySpan<QuadCorner> now = corners.AsSpan(i, 4), before = drawnCorners.AsSpan(i, 4);
                if (!MemoryMarshal.AsBytes(now).SequenceEqual(MemoryMarshal.AsBytes(before)))
                    changed = changed.With(Around(now)).With(Around(before));
            }
        }
        Corners.CopyTo(drawnCorners);
        if (Come.Count > 0)
            changed = changed.With(PlaceOf(Come));
        Come.Clear();
        return changed;
    }

    /// <summary>Whether any of a texture is in the picture.</summary>
    internal static bool Shows(Texture texture) => RunList.Exists(run => run.Texture == texture);

    /// <summary>Has everything drawn again that shows a picture, since it was not all there before.</summary>
    internal static void Redraw(Texture picture) => Come.Add(picture);

    /// <summary>The part of the window that shows some textures.</summary>
    internal static PixelRect PlaceOf(IReadOnlyCollection<Texture?> textures)
    {
        PixelRect place = default;
        foreach (QuadRun run in RunList)
        {
            if (textures.Contains(run.Texture))
                place = place.With(Around(corners.AsSpan(run.Start * 4, run.Count * 4)));
        }
        return place;
    }

    private static PixelRect Around(ReadOnlySpan<QuadCorner> shape)
    {
        PixelRect all = new(shape[0].X, shape[0].Y, shape[0].X, shape[0].Y);
        foreach (QuadCorner corner in shape)
        {
            all = new PixelRect(
                Math.Min(all.Left, corner.X), Math.Min(all.Top, corner.Y), Math.Max(all.Right, corner.X), Math.Max(all.Bottom, corner.Y));
        }
        return all;
    }

    private static void Clear()
    {
        used = runStart = 0;
        runTexture = null;
        RunList.Clear();
    }

    private static void Show(Widget widget, Shading shading, PixelRect clip)
    {
        Densities.Update(widget);
        Placement place = new(widget);
        if (clip.IsEmpty || clip.Intersect(place.Around(widget.Box.Inset(-Overhang))).IsEmpty)
            return;
        if (IsVoid(widget))
            Paint(widget);
        if (widget.IsSolid && shading.Alpha == 1 && clip.Intersect(place.Around(widget.Box).Round()) == Window)
        {
            // Nothing behind it needs to be drawn.
            Clear();
            HidesWorld = true;
        }
        foreach (ref readonly Quad quad in CollectionsMarshal.AsSpan(widget.Quads))
        {
            bool isExact = quad.IsExact && place.IsExact;
            if (runTexture != quad.Texture || runIsExact != isExact)
                BeginRun(quad.Texture, isExact);
            uint top = Premultiply(quad.Top, shading), bottom = Premultiply(quad.Bottom, shading);
            if (place.IsUpright)
                AddUpright(quad, place, clip, top, bottom);
            else
                AddTurned(quad, place, clip, top, bottom);
        }
    }

    /// <summary>Whether a widget has to be painted again, since pictures on it have gone.</summary>
    internal static bool IsVoid(Widget widget)
    {
        if (widget.PaintedIn != Pictures.Version)
            return true;
        foreach (ref readonly Quad quad in CollectionsMarshal.AsSpan(widget.Quads))
        {
            if (quad.Texture.IsReleased)
                return true;
        }
        return false;
    }

    internal static void Paint(Widget widget)
    {
        // Painting may ask for itself to be repeated, so the mark is set first.
        widget.PaintedIn = Pictures.Version;
        widget.Quads ??= [];
        Painter.Begin(widget, widget.Quads);
        try
        {
            widget.Paint(Painter);
        }
        catch (Exception error)
        {
            Log.Error($"{widget.GetType().Name} '{widget.Name}' cannot be painted", error);
        }
    }

    private static void AddUpright(in Quad quad, in Placement place, PixelRect clip, uint top, uint bottom)
    {
        PixelRect target = place.Move(quad.Target), seen = target.Intersect(clip);
        if (seen.IsEmpty)
            return;
        PixelRect source = quad.Source;
        // A widget turned over by its scale shows its picture the other way round.
        if (place.AcrossX < 0)
            source = source with { Left = source.Right, Right = source.Left };
        if (place.DownY < 0)
            source = source with { Top = source.Bottom, Bottom = source.Top };
        if (seen != target)
        {
            float x = source.Width / target.Width, y = source.Height / target.Height;
            source = new PixelRect(
                source.Left + (seen.Left - target.Left) * x, source.Top + (seen.Top - target.Top) * y,
                source.Right - (target.Right - seen.Right) * x, source.Bottom - (target.Bottom - seen.Bottom) * y);
        }
        Reserve();
        corners[used] = new QuadCorner(seen.Left, seen.Top, source.Left, source.Top, top);
        corners[used + 1] = new QuadCorner(seen.Left, seen.Bottom, source.Left, source.Bottom, bottom);
        corners[used + 2] = new QuadCorner(seen.Right, seen.Bottom, source.Right, source.Bottom, bottom);
        corners[used + 3] = new QuadCorner(seen.Right, seen.Top, source.Right, source.Top, top);
        used += 4;
    }

    private static void BeginRun(Texture texture, bool isExact)
    {
        EndRun();
        (runTexture, runIsExact) = (texture, isExact);
        runStart = used;
    }

    private static void EndRun()
    {
        if (runTexture != null && used > runStart)
            RunList.Add(new QuadRun(runTexture, runIsExact, runStart / 4, (used - runStart) / 4));
    }

    private static void Reserve()
    {
        if (used + 4 > corners.Length)
            Array.Resize(ref corners, corners.Length * 2);
    }

    private static uint Premultiply(SKColor color, Shading shading)
    {
        float cover = color.Alpha * shading.Alpha, share = cover / 255 * shading.Brightness;
        return (uint)(color.Red * share + 0.5f) | (uint)(color.Green * share + 0.5f) << 8 | (uint)(color.Blue * share + 0.5f) << 16
            | (uint)(cover + 0.5f) << 24;
    }
}
