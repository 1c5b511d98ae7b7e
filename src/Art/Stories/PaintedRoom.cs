using SkiaSharp;
using Vellmarch.Skin;
using Vellmarch.Skin.Painting;

namespace Vellmarch.Art.Stories;

/// <summary>The inside of a house, seen from the front. Places are given in shares of the picture.</summary>
public abstract class PaintedRoom(SKCanvas canvas, SKSize size)
{
    protected static readonly SKColor Wood = new(0xFF9A6238), DarkWood = new(0xFF63402C);

    protected SKCanvas Canvas => canvas;

    protected float Wide => size.Width;

    protected float High => size.Height;

    protected SKRect Area(float left, float top, float right, float bottom) => new(Wide * left, High * top, Wide * right, High * bottom);

    protected void Box(SKRect area, float radius, SKColor top, SKColor bottom)
    {
        using SKPath shape = Shapes.Round(area, radius);
        canvas.Fill(shape, top, bottom);
        canvas.Stroke(shape, DarkWood.Darker(0.35f), 3);
    }
}
