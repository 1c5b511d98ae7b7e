using System.Numerics;

namespace Vellmarch.Engine.Interface;

/// <summary>Shows which part of a list is seen; the player can drag it or click beside its thumb.</summary>
public class ScrollBar : Widget, IPressed, IDragged
{
    private const float ShortestThumb = 48;

    private float position, length = 1;
    private Vector2 heldAt;

    public ScrollBar() => Touchable = true;

    /// <summary>How far the list is scrolled, from 0 to 1. Setting it scrolls the list.</summary>
    public float Value
    {
        get => position;
        set
        {
            if (!Change(ref position, float.IsNaN(value) ? 0 : Math.Clamp(value, 0, 1)))
                return;
            Moved?.Invoke();
        }
    }

    /// <summary>Which share of the list is seen.</summary>
    public float Length
    {
        get => length;
        private set => Change(ref length, value);
    }

    /// <summary>Whether there is nothing to scroll.</summary>
    public bool IsIdle => length >= 1;

    /// <summary>Where the thumb stands, counted from the bar's position.</summary>
    public Box ThumbBox
    {
        get
        {
            Box box = Box;
            float size = Math.Min(box.Height, Math.Max(ShortestThumb, box.Height * length));
            return box.SkipTop((box.Height - size) * position).TakeTop(size);
        }
    }

    /// <summary>Called when the bar is moved, so that the list follows.</summary>
    internal Action? Moved { get; set; }

    protected internal override bool IsDrawn => base.IsDrawn && !IsIdle;

    /// <summary>Sets the thumb to the part that the list shows.</summary>
    internal void Follow(float start, float seen, float whole)
    {
        Length = whole > seen + 0.5f ? seen / whole : 1;
        Change(ref position, whole > seen + 0.5f ? Math.Clamp(start / (whole - seen), 0, 1) : 0);
    }

    void IPressed.OnPress(bool down)
    {
        if (!down)
            return;
        Vector2 at = ToLocal(Pointer.Position);
        if (!ThumbBox.Contains(at))
            MoveThumbTo(at);
        heldAt = at - ThumbBox.Center;
    }

    void IDragged.OnDrag(Vector2 movement) => MoveThumbTo(ToLocal(Pointer.Position) - heldAt);

    private void MoveThumbTo(Vector2 middle)
    {
        Box box = Box, thumb = ThumbBox;
        if (box.Height > thumb.Height)
            Value = (box.Top - thumb.Height / 2 - middle.Y) / (box.Height - thumb.Height);
    }
}
