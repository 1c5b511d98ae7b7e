using System.Numerics;
using Vellmarch.Engine.Interface.Drawing;

namespace Vellmarch.Engine.Interface;

/// <summary>
/// A part of the interface that is drawn as one: nothing from outside comes between its widgets, its alpha counts for all
/// of them, and it can cut off what lies outside its area.
/// </summary>
public class Panel : Widget
{
    private bool onTop;

    /// <summary>Hides whatever lies outside its area, and keeps touches from it.</summary>
    public bool Clips { get; set; }

    /// <summary>Moves the area that is seen without moving the panel.</summary>
    public Vector2 ClipOffset { get; set; }

    /// <summary>The part that can be seen, counted from its own position.</summary>
    public Box ClipBox => Box.Move(ClipOffset);

    /// <summary>Draws it above everything that is not on top itself, wherever it stands in the layout; nothing cuts it off.</summary>
    public bool OnTop
    {
        get => onTop;
        set
        {
            if (onTop == value)
                return;
            onTop = value;
            SceneObject.TreeVersion++;
        }
    }

    /// <summary>Whether a point of the interface is seen through this panel and those around it.</summary>
    public bool Shows(Vector2 point)
    {
        for (Panel? panel = this; panel != null; panel = panel.onTop ? null : panel.Panel)
        {
            if (panel.Clips && !panel.ClipBox.Contains(panel.ToLocal(point)))
                return false;
        }
        return true;
    }

    /// <summary>
    /// How far something has to move to lie within the area that is seen, or to fill it when it is larger.
    /// </summary>
    /// <param name="content">Counted from the panel's position.</param>
    public Vector2 WayInside(Box content)
    {
        Box seen = ClipBox;
        return new Vector2(
            Way(content.Left, content.Right, seen.Left, seen.Right), Way(content.Bottom, content.Top, seen.Bottom, seen.Top));

        static float Way(float start, float end, float seenStart, float seenEnd)
        {
            float spare = Math.Max(0, (end - start) - (seenEnd - seenStart));
            return start < seenStart - spare ? seenStart - spare - start : end > seenEnd + spare ? seenEnd + spare - end : 0;
        }
    }

    private protected override Box OwnHitArea => ClipBox;

    /// <summary>The part of the window in which its content is seen in the current picture.</summary>
    internal PixelRect Seen { get; set; }
}
