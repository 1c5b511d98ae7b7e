namespace Vellmarch.Engine.Interface.Drawing;

/// <summary>A rectangle in pixels with y pointing down, as the graphics card sees it.</summary>
public readonly record struct PixelRect(float Left, float Top, float Right, float Bottom)
{
    public static readonly PixelRect Everywhere = new(
        float.NegativeInfinity, float.NegativeInfinity, float.PositiveInfinity, float.PositiveInfinity);

    public float Width => Right - Left;
    public float Height => Bottom - Top;
    public bool IsEmpty => Right <= Left || Bottom <= Top;

    public PixelRect Intersect(PixelRect other) => new(
        Math.Max(Left, other.Left), Math.Max(Top, other.Top),
        Math.Min(Right, other.Right), Math.Min(Bottom, other.Bottom));

    /// <summary>The smallest area that holds both. Empty ones count for nothing.</summary>
    public PixelRect With(PixelRect other) => IsEmpty ? other : other.IsEmpty ? this : new(
        Math.Min(Left, other.Left), Math.Min(Top, other.Top),
        Math.Max(Right, other.Right), Math.Max(Bottom, other.Bottom));

    /// <summary>With edges on whole pixels.</summary>
    public PixelRect Round() => new(MathF.Round(Left), MathF.Round(Top), MathF.Round(Right), MathF.Round(Bottom));

    public bool Contains(PixelRect other) =>
        other.Left >= Left && other.Top >= Top && other.Right <= Right && other.Bottom <= Bottom;
}
