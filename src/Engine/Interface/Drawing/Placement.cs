using System.Numerics;

namespace Vellmarch.Engine.Interface.Drawing;

/// <summary>Where a widget's own pixels, counted from its upper left corner, lie in the window.</summary>
internal readonly struct Placement
{
    private readonly Vector2 corner, start;
    private readonly float density, acrossY, downX;

    public Placement(Widget widget)
    {
        Matrix4x4 world = widget.Object.World;
        density = widget.Density;
        float grow = Screen.Scale / density;
        (AcrossX, acrossY, downX, DownY) = (world.M11 * grow, -world.M12 * grow, -world.M21 * grow, world.M22 * grow);
        Box box = widget.Box;
        corner = new Vector2(box.Left, box.Top);
        start = Screen.ToPixels(new Vector2(
            corner.X * world.M11 + corner.Y * world.M21 + world.M41, corner.X * world.M12 + corner.Y * world.M22 + world.M42));
        // Shown as large as it was painted, a widget stands on whole pixels, so that its edges stay sharp.
        if (IsUpright && MathF.Abs(AcrossX - 1) < 1e-4f && MathF.Abs(DownY - 1) < 1e-4f)
            (IsExact, AcrossX, DownY, start) = (true, 1, 1, new Vector2(MathF.Round(start.X), MathF.Round(start.Y)));
    }

    /// <summary>How wide a painted pixel is in the window; negative when it is turned over.</summary>
    public float AcrossX { get; }

    public float DownY { get; }

    /// <summary>Whether each painted pixel is one of the window's.</summary>
    public bool IsExact { get; }

    public bool IsUpright => acrossY == 0 && downX == 0;

    public Vector2 Move(float x, float y) => new(start.X + x * AcrossX + y * downX, start.Y + x * acrossY + y * DownY);

    /// <summary>The upright rectangle around a part of the widget.</summary>
    public PixelRect Move(PixelRect part)
    {
        Vector2 a = Move(part.Left, part.Top), b = Move(part.Right, part.Bottom);
        if (IsUpright)
            return new PixelRect(Math.Min(a.X, b.X), Math.Min(a.Y, b.Y), Math.Max(a.X, b.X), Math.Max(a.Y, b.Y));
        Vector2 c = Move(part.Right, part.Top), d = Move(part.Left, part.Bottom);
        Vector2 least = Vector2.Min(Vector2.Min(a, b), Vector2.Min(c, d)), most = Vector2.Max(Vector2.Max(a, b), Vector2.Max(c, d));
        return new PixelRect(least.X, least.Y, most.X, most.Y);
    }

    /// <summary>The upright rectangle around a box that is given in units around the widget's position.</summary>
    public PixelRect Around(Box box)
    {
        return Move(new PixelRect(
            (box.Left - corner.X) * density, (corner.Y - box.Top) * density, (box.Right - corner.X) * density,
                (corner.Y - box.Bottom) * density));
    }
}
