using SkiaSharp;

namespace Vellmarch.Engine.Interface.Drawing;

/// <summary>Paints a sprite of a given size, in layout units with the origin at the top left and y pointing down.</summary>
public delegate void SpritePainter(SKCanvas canvas, SKSize size);

/// <summary>
/// How a named sprite is painted. <paramref name="SliceX"/> and <paramref name="SliceY"/> are the borders that keep
/// their size while the middle stretches; an axis without a border is painted at the exact size it is drawn at.
/// <paramref name="Bleed"/> is the room around the sprite for its shadow or glow. A soft sprite that is drawn large
/// can be painted small: <paramref name="PaintedAt"/> is then the side of the square that is stretched, or
/// <paramref name="Fineness"/> the share of the pixels along each side.
/// </summary>
/// <param name="IsSlow">Takes so long that another thread paints it; until then its latest picture is shown, or nothing.</param>
/// <param name="Size">Its own size, for widgets that show it unscaled; nothing when any size suits it.</param>
public sealed record PaintedSprite(
    SpritePainter Paint, float Bleed = 0, float SliceX = 0, float SliceY = 0, float PaintedAt = 0, SKSize Size = default,
    float Fineness = 1, bool IsSlow = false)
{
    // The stretched middle of a sliced sprite, as painted.
    private const float Middle = 4;

    /// <summary>What it is cut from, if that has to be read first.</summary>
    internal SheetPicture? Sheet { get; init; }

    /// <summary>Paints it into a texture, for code that needs a picture rather than a widget.</summary>
    public Texture ToTexture(string name, int width, int height) =>
        new(name, width, height, () => Pictures.PaintPixels(width, height, canvas => Paint(canvas, new SKSize(width, height))));

    /// <summary>The same sprite with a colour that multiplies its own.</summary>
    public PaintedSprite In(Color color) => this with
    {
        Paint = (canvas, size) =>
        {
            using SKColorFilter tint = SKColorFilter.CreateBlendMode(color.ToPixel(), SKBlendMode.Modulate);
            using SKPaint layer = new() { ColorFilter = tint };
            canvas.SaveLayer(layer);
            Paint(canvas, size);
            canvas.Restore();
        },
    };

    /// <summary>Sprites of one size, each laid over the one before.</summary>
    public static PaintedSprite Pile(IReadOnlyList<PaintedSprite> layers) => new((canvas, size) =>
    {
        foreach (PaintedSprite layer in layers)
            layer.Paint(canvas, size);
    }, Size: layers.Count > 0 ? layers[0].Size : default);

    /// <summary>The sprite in the middle of a frame, whose sides are shares of the sprite's; what stands out is cut off.</summary>
    /// <param name="raised">How much higher than the middle the frame is, in shares of the sprite's height.</param>
    public PaintedSprite Framed(float wide, float high, float raised = 0) => new((canvas, size) =>
    {
        SKSize whole = new(size.Width / wide, size.Height / high);
        canvas.Save();
        canvas.Translate((size.Width - whole.Width) / 2, (size.Height - whole.Height) / 2 + raised * whole.Height);
        Paint(canvas, whole);
        canvas.Restore();
    });

    /// <summary>How large it has to be painted to be shown at a size. One too small for its borders is painted as it is shown.</summary>
    internal SKSize PaintedSize(float width, float height) => PaintedAt > 0
        ? new SKSize(PaintedAt, PaintedAt)
        : new SKSize(
            width > Sliced(SliceX) && SliceX > 0 ? Sliced(SliceX) : width,
            height > Sliced(SliceY) && SliceY > 0 ? Sliced(SliceY) : height);

    /// <summary>The borders that stay as they are in a sprite that was painted at a size.</summary>
    internal (float X, float Y) Borders(SKSize painted) =>
        (painted.Width == Sliced(SliceX) ? SliceX : 0, painted.Height == Sliced(SliceY) ? SliceY : 0);

    private static float Sliced(float border) => 2 * border + Middle;
}
