using System.Numerics;

namespace Vellmarch.Engine.Interface;

/// <summary>A rectangle in layout units; y points up.</summary>
public readonly record struct Box(float Left, float Bottom, float Width, float Height)
{
    public float Right => Left + Width;
    public float Top => Bottom + Height;
    public Vector2 Center => new(Left + Width / 2, Bottom + Height / 2);
    public Vector2 Size => new(Width, Height);

    public static Box At(float centerX, float centerY, float width, float height) =>
        new(centerX - width / 2, centerY - height / 2, width, height);

    public static Box At(Vector2 center, float width, float height) => At(center.X, center.Y, width, height);

    public static Box Between(Vector2 lowerLeft, Vector2 upperRight) =>
        new(lowerLeft.X, lowerLeft.Y, upperRight.X - lowerLeft.X, upperRight.Y - lowerLeft.Y);

    public bool Contains(Vector2 point) =>
        point.X >= Left && point.X <= Right && point.Y >= Bottom && point.Y <= Top;

    public bool Overlaps(Box other) => Left < other.Right && other.Left < Right && Bottom < other.Top && other.Bottom < Top;

    /// <summary>The smallest box around both.</summary>
    public Box Join(Box other) => Between(
        Vector2.Min(new Vector2(Left, Bottom), new Vector2(other.Left, other.Bottom)),
        Vector2.Max(new Vector2(Right, Top), new Vector2(other.Right, other.Top)));

    public Box Inset(float all) => Inset(all, all);

    public Box Inset(float x, float y) => new(Left + x, Bottom + y, Width - 2 * x, Height - 2 * y);

    public Box Move(float x, float y) => this with { Left = Left + x, Bottom = Bottom + y };

    public Box Move(Vector2 by) => Move(by.X, by.Y);

    // The Take methods give a strip along one edge, the Skip methods what is left without it.
    public Box TakeTop(float height) => new(Left, Top - height, Width, height);
    public Box TakeBottom(float height) => this with { Height = height };
    public Box TakeLeft(float width) => this with { Width = width };
    public Box TakeRight(float width) => new(Right - width, Bottom, width, Height);

    public Box SkipTop(float height) => this with { Height = Height - height };
    public Box SkipBottom(float height) => new(Left, Bottom + height, Width, Height - height);
    public Box SkipLeft(float width) => new(Left + width, Bottom, Width - width, Height);
    public Box SkipRight(float width) => this with { Width = Width - width };

    /// <summary>The cell at <paramref name="index"/> of <paramref name="count"/> equal columns, from the left.</summary>
    public Box Column(int index, int count, float gap = 0)
    {
        float width = (Width - gap * (count - 1)) / count;
        return new(Left + index * (width + gap), Bottom, width, Height);
    }
}
