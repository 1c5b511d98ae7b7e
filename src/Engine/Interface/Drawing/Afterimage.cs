using System.Runtime.InteropServices;
using SkiaSharp;

namespace Vellmarch.Engine.Interface.Drawing;

/// <summary>
/// A fading copy of what a panel showed last. The panel itself is free at once: it can be hidden, changed and opened again, while
/// its picture fades and lets all touches through.
/// </summary>
public sealed class Afterimage : Panel
{
    private Afterimage(Panel panel, List<Quad> shown)
    {
        (OnTop, Depth, Density, Size) = (panel.OnTop, panel.Depth, Screen.Scale, Screen.Visible.Size);
        (Quads, PaintedIn) = (shown, Pictures.Version);
    }

    /// <summary>Call it while the panel is still shown.</summary>
    public static void Leave(Panel panel, float seconds)
    {
        List<Quad> shown = QuadsOf(panel);
        if (shown.Count == 0)
            return;
        Afterimage image = new(panel, shown) { Parent = panel.Parent };
        image.FadeTo(0, seconds).With(Ease.OutCubic).Then(image.Destroy);
    }

    /// <summary>Everything in a panel as it stands in the window. What is turned is left out; it would have to be cut anew.</summary>
    private static List<Quad> QuadsOf(Panel panel)
    {
        List<Quad> shown = [];
        ReadOnlySpan<DrawOrder.Entry> tree = DrawOrder.InTree;
        foreach (int index in DrawOrder.FromBack)
        {
            Widget widget = tree[index].Widget;
            if (widget.Quads is null || !widget.IsDrawn || !widget.Object.IsWithin(panel.Object))
                continue;
            Placement place = new(widget);
            if (!place.IsUpright)
                continue;
            if (Composition.IsVoid(widget))
                Composition.Paint(widget);
            float alpha = DrawOrder.AlphaOf(tree[index]);
            PixelRect seen = tree[index].ClippedBy?.Seen ?? PixelRect.Everywhere;
            foreach (ref readonly Quad quad in CollectionsMarshal.AsSpan(widget.Quads))
            {
                PixelRect target = place.Move(quad.Target);
                if (target.Intersect(seen).IsEmpty)
                    continue;
                Quad moved = quad with
                {
                    Target = target, Top = Fade(quad.Top, alpha), Bottom = Fade(quad.Bottom, alpha),
                    IsExact = quad.IsExact && place.IsExact,
                };
                shown.Add(seen.Contains(target) ? moved : moved.Cut(seen));
            }
        }
        return shown;
    }

    private static SKColor Fade(SKColor color, float alpha) => color.WithAlpha((byte)(color.Alpha * alpha + 0.5f));
}
