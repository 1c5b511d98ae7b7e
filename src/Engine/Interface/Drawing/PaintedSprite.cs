using SkiaSharp;

namespace Vellmarch.Engine.Interface.Drawing;

/// <summary>Paints a sprite of a given size, in layout units with the origin at the top left and y pointing down.</summary>
public delegate void SpritePainter(SKCanvas canvas, SKSize size);

/// <summary>
/// How a named sprite is painted. <paramref name="SliceX"/> and <paramref name="SliceY"/> are the borders that keep
/// their size while the middle stretches; an axis without a border is painted at the exact size it is drawn at.
/// <paramref name="Bleed"/> is the room around the sprite for its shadow or glow. A soft sprite that is drawn large
/// can be painted small: <paramref name="PaintedAt"/> is then the side of the square that is stretched.
/// </summary>
/// <param name="Size">Its own size, for those who want to show it as it is; nothing when any size suits it.</param>
public sealed record PaintedSprite(
    SpritePainter Paint, float Bleed = 0, float SliceX = 0, float SliceY = 0, float PaintedAt = 0, SKSize Size = default)
{
    // The stretched middle of a sliced sprite, as painted.
    private const float Middle = 4;

    public SKSize PaintedSize(float width, float height) => PaintedAt > 0
        ? new SKSize(PaintedAt, PaintedAt)
        : new SKSize(SliceX > 0 ? 2 * SliceX + Middle : width, SliceY > 0 ? 2 * SliceY + Middle : height);
}
