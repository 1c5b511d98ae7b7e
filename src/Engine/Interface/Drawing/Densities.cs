using System.Numerics;

namespace Vellmarch.Engine.Interface.Drawing;

/// <summary>
/// At how many pixels per unit a widget is painted. While its size in the window changes, its old picture is stretched;
/// once it rests, it is painted anew and sharp.
/// </summary>
internal static class Densities
{
    private const double RestTime = 0.15;

    // Widgets that are only a little larger or smaller, as under the pointer, are not worth another picture.
    private const float Tolerance = 0.1f;
    private const float Coarsest = 0.25f, Finest = 4;

    public static void Update(Widget widget)
    {
        Matrix4x4 world = widget.Object.World;
        float size = world.M12 == 0 ? MathF.Abs(world.M11) : MathF.Sqrt(world.M11 * world.M11 + world.M12 * world.M12);
        float shown = Screen.Scale * size;
        if (widget.Density == 0)
            (widget.Density, widget.ShownDensity) = (Screen.Scale, shown);
        if (shown != widget.ShownDensity)
            (widget.ShownDensity, widget.RestsSince) = (shown, Clock.RealTime);
        float wanted = MathF.Abs(size - 1) < Tolerance || size < 0.01f ? Screen.Scale : Screen.Scale * Math.Clamp(size, Coarsest, Finest);
        if (wanted == widget.Density || Clock.RealTime - widget.RestsSince < RestTime)
            return;
        widget.Density = wanted;
        widget.Repaint();
    }
}
