using System.Numerics;
using System.Text;
using Vellmarch.Engine.Interface;
using Vellmarch.Engine.Interface.Drawing;

namespace Vellmarch.Engine.Testing;

/// <summary>What a player at the screen would see at this moment, whether or not there is a window.</summary>
public static class Sight
{
    private const float Faintest = 0.05f;

    /// <summary>
    /// The widget in front that has this name, or that shows exactly these words. One that has to be scrolled to
    /// is found if nothing else fits.
    /// </summary>
    public static Widget? Find(string what)
    {
        Widget? hidden = null;
        ReadOnlySpan<DrawOrder.Entry> tree = DrawOrder.InTree;
        ReadOnlySpan<int> drawn = DrawOrder.FromBack;
        for (int i = drawn.Length - 1; i >= 0; i--)
        {
            DrawOrder.Entry entry = tree[drawn[i]];
            if (!Means(entry.Widget, what) || !IsShown(entry))
                continue;
            if (IsInView(entry))
                return entry.Widget;
            hidden ??= entry.Widget;
        }
        return hidden;
    }

    /// <summary>Whether the middle of a widget lies in the window and in whatever cuts it off.</summary>
    public static bool IsInView(Widget widget)
    {
        foreach (DrawOrder.Entry entry in DrawOrder.InTree)
        {
            if (entry.Widget == widget)
                return IsInView(entry);
        }
        return false;
    }

    /// <summary>
    /// Whether a widget is in view and yet no press reaches it or a part of it. What lies behind a cover, such as a message, is not meant.
    /// </summary>
    public static bool IsOutOfReach(Widget widget)
    {
        const int Points = 9;
        if (!widget.IsRunning || KeyFocus.IsBehindCover(widget) || !IsInView(widget))
            return false;
        // A cover is larger than any window.
        Box area = widget is Blocker ? Screen.Visible : widget.WorldBox;
        for (int i = 0; i < Points * Points; i++)
        {
            Vector2 share = (new Vector2(i % Points, i / Points) + new Vector2(0.5f)) / Points;
            Vector2 point = new Vector2(area.Left, area.Bottom) + share * area.Size;
            if (DrawOrder.Find(point, Pointer.Layers)?.Object.IsWithin(widget.Object) == true)
                return false;
        }
        return true;
    }

    /// <summary>All words on the screen and the names of what can be touched, for the message of a test that failed.</summary>
    public static string Describe()
    {
        StringBuilder text = new();
        ReadOnlySpan<DrawOrder.Entry> tree = DrawOrder.InTree;
        foreach (DrawOrder.Entry entry in tree)
        {
            if (!IsShown(entry) || !IsInView(entry))
                continue;
            if (WordsOn(entry.Widget) is { Length: > 0 } words)
                text.Append(" \"").Append(words).Append('"');
            else if (entry.Widget.Touchable)
                text.Append("\n  ").Append(entry.Widget.Name);
        }
        return text.Length == 0 ? "nothing" : text.ToString();
    }

    internal static string? WordsOn(Widget widget) => widget switch
    {
        Label label => label.Text,
        TextInput input => input.Value,
        _ => null,
    };

    private static bool Means(Widget widget, string what) =>
        widget.Name == what || WordsOn(widget)?.Equals(what, StringComparison.OrdinalIgnoreCase) == true;

    private static bool IsShown(DrawOrder.Entry entry) =>
        entry.Widget.IsRunning && entry.Widget.IsDrawn && DrawOrder.AlphaOf(entry) > Faintest;

    private static bool IsInView(DrawOrder.Entry entry)
    {
        Vector2 middle = entry.Widget.TouchPoint;
        return Screen.Visible.Contains(middle) && entry.ClippedBy?.Shows(middle) != false;
    }
}
