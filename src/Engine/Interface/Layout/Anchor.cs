using System.Numerics;

namespace Vellmarch.Engine.Interface;

/// <summary>A line across the area that something is anchored to: a share of the way, and units from there.</summary>
public readonly record struct Edge(float Share, float Offset = 0)
{
    internal float In(float start, float length) => start + Share * length + Offset;
}

/// <summary>The area that an anchor follows unless it follows another widget.</summary>
public enum AnchorArea
{
    /// <summary>Everything the window shows.</summary>
    Window,

    /// <summary>The 1280 units in the middle, as high as the window.</summary>
    Page,
}

/// <summary>
/// Keeps the widget on its object at the edges of the window, or of another widget. One edge along an axis moves it, two
/// opposite ones also give it its size.
/// </summary>
public sealed class Anchor : Component, ILaidOut
{
    /// <summary>Counted from the left and the bottom of the area.</summary>
    public Edge? Left { get; set; }

    public Edge? Right { get; set; }

    public Edge? Bottom { get; set; }

    public Edge? Top { get; set; }

    public AnchorArea Area { get; set; }

    /// <summary>The widget whose edges count, in place of the window's.</summary>
    public Widget? To { get; set; }

    /// <summary>Fills the window.</summary>
    public static Anchor Fill() => new()
    {
        Left = new Edge(0), Right = new Edge(1), Bottom = new Edge(0), Top = new Edge(1),
    };

    /// <summary>Keeps its distance from the upper or the lower edge of the page; with both it is as high as the window allows.</summary>
    public static Anchor Upright(float? top = null, float? bottom = null) => new()
    {
        Area = AnchorArea.Page, Top = top is { } above ? new Edge(1, -above) : null,
        Bottom = bottom is { } below ? new Edge(0, below) : null,
    };

    /// <summary>Puts the widget in place now, as it also happens before each picture in which something has changed.</summary>
    public void Apply()
    {
        if (Object.Get<Widget>() is not { } widget || To is { IsAlive: false })
            return;
        Box area = To?.WorldBox ?? (Area == AnchorArea.Page ? Screen.Page : Screen.Visible);
        (float? left, float? right) = (Left?.In(area.Left, area.Width), Right?.In(area.Left, area.Width));
        (float? bottom, float? top) = (Bottom?.In(area.Bottom, area.Height), Top?.In(area.Bottom, area.Height));
        Vector2 scale = new(Object.World.M11, Object.World.M22);
        if (left != null && right != null && scale.X != 0)
            widget.Width = Math.Max(0, (right.Value - left.Value) / scale.X);
        if (bottom != null && top != null && scale.Y != 0)
            widget.Height = Math.Max(0, (top.Value - bottom.Value) / scale.Y);
        // A list that has been scrolled has moved; the part of it that is seen has not.
        Box now = widget is Panel panel ? widget.WorldBox.Move(panel.ClipOffset * scale) : widget.WorldBox;
        Vector2 move = new(left - now.Left ?? right - now.Right ?? 0, bottom - now.Bottom ?? top - now.Top ?? 0);
        if (move.LengthSquared() > 1e-6f)
            Object.Position += new Vector3(move, 0);
    }

    (int Kind, int Level) ILaidOut.Turn => (1, Layouts.LevelOf(Object));

    void ILaidOut.Settle(bool changed) => Apply();

    protected override void OnEnabled()
    {
        Layouts.Add(this);
        Apply();
    }

    protected override void OnDisabled() => Layouts.Remove(this);
}
