using System.Numerics;

namespace Vellmarch.Engine.Interface;

public enum ScrollAxis
{
    Vertical,
    Horizontal,
}

/// <summary>
/// A panel whose content is larger than its area. It moves with everything below it while the part that is seen stays
/// where it is, so its <see cref="Widget.Position"/> tells how far the list has been scrolled.
/// </summary>
public partial class ScrollView : Panel, ILaidOut
{
    private const float RevealedRoom = 8;

    public ScrollView()
    {
        Clips = true;
        Touchable = true;
    }

    public ScrollAxis Axis { get; set; }

    /// <summary>Shows which part is seen and moves the list when it is moved.</summary>
    public ScrollBar? VerticalBar
    {
        get;
        set
        {
            field = value;
            value?.Moved = UpdatePosition;
        }
    }

    /// <summary>Called whenever another part of the content may be seen.</summary>
    public Action? Scrolled { get; set; }

    /// <summary>
    /// Called before the keys look for an entry beside another, with that one and the way. A list that only makes the entries in view
    /// has to bring it.
    /// </summary>
    public Action<Widget, Vector2>? Walked { get; set; }

    /// <summary>What can be scrolled to, counted from the panel's own position.</summary>
    public Box Content => Bounds.Below(Object) ?? new Box(ClipBox.Left, ClipBox.Top, 0, 0);

    /// <summary>Back to the start of the content.</summary>
    public void ResetPosition()
    {
        SetDragAmount(0, 0, updateScrollBars: false);
        // Entries that only come into view now may change the size of the content.
        SetDragAmount(0, 0, updateScrollBars: true);
    }

    /// <summary>Shows a part of the content: 0, 0 its upper left, 1, 1 its lower right.</summary>
    public virtual void SetDragAmount(float x, float y, bool updateScrollBars)
    {
        Stop();
        Box content = Content, seen = ClipBox;
        Vector2 spare = Vector2.Max(content.Size - seen.Size, Vector2.Zero);
        // Content that fits whole stands at its start, which is the upper left.
        float left = seen.Left - spare.X * Math.Clamp(x, 0, 1), top = seen.Top + spare.Y * Math.Clamp(y, 0, 1);
        Shift(OnAxis(new Vector2(left - content.Left, top - content.Top)));
        if (updateScrollBars)
            UpdateScrollBars();
    }

    /// <summary>Moves the content; the part that is seen stays where it is.</summary>
    public virtual void MoveRelative(Vector2 relative)
    {
        Shift(relative);
        UpdateScrollBars();
    }

    /// <summary>Glides as far as needed to show something in it whole, such as a key with its row.</summary>
    public void Reveal(Widget content)
    {
        Box area = EntryOf(content).WorldBox;
        Box local = Box.Between(ToLocal(new Vector2(area.Left, area.Bottom)), ToLocal(new Vector2(area.Right, area.Top)));
        Vector2 way = OnAxis(WayInside(local.Inset(-RevealedRoom)));
        if (!CanScroll(way))
            return;
        // Nothing lies beyond the first and the last entry.
        way += OnAxis(WayInside(Content.Move(way)));
        if (way != Vector2.Zero)
            SpringTo(Position + way);
    }

    /// <summary>The largest thing around a part of the content that fits into the view.</summary>
    private Widget EntryOf(Widget part)
    {
        Vector2 room = ClipBox.Size - new Vector2(2 * RevealedRoom);
        Widget entry = part;
        for (SceneObject? above = part.Object.Parent; above is not null && above != Object; above = above.Parent)
        {
            if (above.Get<Widget>() is { } widget && OnAxis(widget.Size - room) is { X: <= 0, Y: <= 0 }
                && widget.WorldBox.Contains(entry.WorldBox.Center) && OnAxis(widget.Size - entry.Size) is { X: >= 0, Y: >= 0 })
                entry = widget;
        }
        return entry;
    }

    /// <summary>Scrolls to where the scroll bar stands.</summary>
    public void UpdatePosition() => SetDragAmount(0, VerticalBar?.Value ?? 0, updateScrollBars: true);

    /// <summary>Glides to a position; see <see cref="Widget.Position"/>.</summary>
    public Spring SpringTo(Vector2 position, float strength = 10, Action? finished = null)
    {
        Stop();
        return Spring.Begin(Object, position, strength, finished);
    }

    /// <summary>Puts the scroll bar to where the content is.</summary>
    public void UpdateScrollBars()
    {
        if (VerticalBar is null)
            return;
        Box content = Content, seen = ClipBox;
        VerticalBar.Follow(content.Top - seen.Top, seen.Height, content.Height);
    }

    /// <summary>Whether the content is larger than the area along a way.</summary>
    public bool CanScroll(Vector2 way)
    {
        Box content = Content, seen = ClipBox;
        way = OnAxis(way);
        return Math.Abs(way.X) > Math.Abs(way.Y) ? content.Width > seen.Width + 0.5f : way.Y != 0 && content.Height > seen.Height + 0.5f;
    }

    (int Kind, int Level) ILaidOut.Turn => (2, 0);

    /// <summary>A list that has become shorter is not left scrolled beyond its end.</summary>
    void ILaidOut.Settle(bool changed)
    {
        if (!changed)
            return;
        if (!isHeld && !isMoving && Object.Get<Spring>() is not { Enabled: true })
            Shift(OnAxis(WayInside(Content)));
        UpdateScrollBars();
        Scrolled?.Invoke();
    }

    protected override void OnEnabled() => Layouts.Add(this);

    protected override void OnDisabled() => Layouts.Remove(this);

    private void Shift(Vector2 by)
    {
        if (by == Vector2.Zero)
            return;
        Position += by;
        ClipOffset -= by;
        Scrolled?.Invoke();
    }

    private Vector2 OnAxis(Vector2 way) => Axis == ScrollAxis.Vertical ? new Vector2(0, way.Y) : new Vector2(way.X, 0);
}
