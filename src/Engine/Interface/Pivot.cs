using System.Numerics;

namespace Vellmarch.Engine.Interface;

/// <summary>The nine points of a box by which it is held: a widget's position is the place of this point.</summary>
public enum Pivot
{
    TopLeft, Top, TopRight,
    Left, Center, Right,
    BottomLeft, Bottom, BottomRight,
}

public static class Pivots
{
    /// <summary>Where the point lies as shares of the box, counted from its lower left corner.</summary>
    public static Vector2 Share(this Pivot pivot) => new((int)pivot % 3 / 2f, 1 - (int)pivot / 3 / 2f);

    /// <summary>A box of a size that is held by this point at the origin.</summary>
    public static Box BoxOf(this Pivot pivot, float width, float height)
    {
        Vector2 share = pivot.Share();
        return new Box(-share.X * width, -share.Y * height, width, height);
    }
}
