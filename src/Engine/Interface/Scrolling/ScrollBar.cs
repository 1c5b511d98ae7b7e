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
            Place();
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

    /// <summary>Called when the player has scrolled; never by a new layout, nor while everything is seen anyway.</summary>
    public Action<float>? Changed { get; set; }

    /// <summary>What is moved along, unless the bar paints itself.</summary>
    public Widget? Thumb { get; set; }

    /// <summary>Whether it vanishes while there is nothing to scroll.</summary>
    public bool HidesWhenIdle { get; set; } = true;

    /// <summary>Where the thumb stands, counted from the bar's position.</summary>
    public Box ThumbBox
    {
        get
        {
            Box box = Box;
            float whole = IsVertical ? box.Height : box.Width, size = Math.Min(whole, Math.Max(ShortestThumb, whole * length));
            float start = (whole - size) * position;
            return IsVertical ? box.SkipTop(start).TakeTop(size) : box.SkipLeft(start).TakeLeft(size);
        }
    }

    internal bool IsVertical { get; set; } = true;

    /// <summary>Called when the bar is moved, so that the list follows.</summary>
    internal Action? Moved { get; set; }

    protected internal override bool IsDrawn => base.IsDrawn && !(HidesWhenIdle && IsIdle);

    /// <summary>Sets the thumb to the part that the list shows.</summary>
    internal void Follow(float start, float seen, float whole, bool byPlayer)
    {
        Length = whole > seen + 0.5f ? seen / whole : 1;
        bool changed = Change(ref position, whole > seen + 0.5f ? Math.Clamp(start / (whole - seen), 0, 1) : 0);
        Place();
        if (changed && byPlayer && !IsIdle)
            Changed?.Invoke(position);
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
        float room = IsVertical ? box.Height - thumb.Height : box.Width - thumb.Width;
        if (room <= 0)
            return;
        float before = position;
        Value = IsVertical ? (box.Top - thumb.Height / 2 - middle.Y) / room : (middle.X - box.Left - thumb.Width / 2) / room;
        if (position != before)
            Changed?.Invoke(position);
    }

    private void Place()
    {
        if (Thumb is null)
            return;
        Box box = ThumbBox;
        Thumb.Pivot = Pivot.Center;
        (Thumb.Position, Thumb.Size) = (box.Center, box.Size);
    }
}
