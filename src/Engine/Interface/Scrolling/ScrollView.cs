using System.Numerics;

namespace Vellmarch.Engine.Interface;

public enum ScrollAxis
{
    Vertical,
    Horizontal,
    Both,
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

    /// <summary>Which corner of the content is the start.</summary>
    public Pivot ContentPivot { get; set; } = Pivot.TopLeft;

    /// <summary>Room that is kept free around the content.</summary>
    public float Margin { get; set; }

    /// <summary>Shows which part is seen and moves the list when it is moved.</summary>
    public ScrollBar? VerticalBar
    {
        get;
        set => Adopt(field = value, vertical: true);
    }

    public ScrollBar? HorizontalBar
    {
        get;
        set => Adopt(field = value, vertical: false);
    }

    /// <summary>Called whenever another part of the content may be seen.</summary>
    public Action? Scrolled { get; set; }

    /// <summary>What can be scrolled to, counted from the panel's own position.</summary>
    public Box Content => Bounds.Below(Object)?.Inset(-Margin) ?? new Box(ClipBox.Left, ClipBox.Top, 0, 0);

    /// <summary>Back to the start of the content.</summary>
    public void ResetPosition()
    {
        Stop();
        Vector2 share = ContentPivot.Share();
        SetDragAmount(share.X, 1 - share.Y, updateScrollBars: false);
        SetDragAmount(share.X, 1 - share.Y, updateScrollBars: true);
    }

    /// <summary>Shows a part of the content: 0, 0 its upper left, 1, 1 its lower right.</summary>
    public virtual void SetDragAmount(float x, float y, bool updateScrollBars)
    {
        Stop();
        Box content = Content, seen = ClipBox;
        Vector2 spare = Vector2.Max(content.Size - seen.Size, Vector2.Zero);
        // Content that fits whole stands at its start.
        Vector2 share = ContentPivot.Share(), fits = (seen.Size - content.Size) * share;
        float left = content.Width > seen.Width ? seen.Left - spare.X * Math.Clamp(x, 0, 1) : seen.Left + fits.X;
        float bottom = content.Height > seen.Height ? seen.Bottom - spare.Y * (1 - Math.Clamp(y, 0, 1)) : seen.Bottom + fits.Y;
        Shift(OnAxis(new Vector2(left - content.Left, bottom - content.Bottom)));
        if (updateScrollBars)
            UpdateScrollBars();
    }

    /// <summary>Moves the content; the part that is seen stays where it is.</summary>
    public virtual void MoveRelative(Vector2 relative)
    {
        Shift(relative);
        UpdateScrollBars();
    }

    /// <summary>Glides as far as needed to show something in it whole.</summary>
    public void Reveal(Widget content)
    {
        Box area = content.WorldBox;
        Box local = Box.Between(ToLocal(new Vector2(area.Left, area.Bottom)), ToLocal(new Vector2(area.Right, area.Top)));
        if (OnAxis(WayInside(local.Inset(-RevealedRoom))) is var way && way != Vector2.Zero)
            SpringTo(Position + way);
    }

    /// <summary>Scrolls to where the scroll bars stand.</summary>
    public void UpdatePosition()
    {
        Vector2 start = ContentPivot.Share();
        SetDragAmount(HorizontalBar?.Value ?? start.X, VerticalBar?.Value ?? 1 - start.Y, updateScrollBars: true);
    }

    /// <summary>Glides to a position; see <see cref="Widget.Position"/>.</summary>
    public Spring SpringTo(Vector2 position, float strength = 10, Action? finished = null)
    {
        Stop();
        return Spring.Begin(Object, position, strength, finished);
    }

    /// <summary>Puts the scroll bars to where the content is.</summary>
    public void UpdateScrollBars()
    {
        if (HorizontalBar is null && VerticalBar is null)
            return;
        Box content = Content, seen = ClipBox;
        HorizontalBar?.Follow(seen.Left - content.Left, seen.Width, content.Width, byPlayer: isPlayers);
        VerticalBar?.Follow(content.Top - seen.Top, seen.Height, content.Height, byPlayer: isPlayers);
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

    private Vector2 OnAxis(Vector2 way) => Axis switch
    {
        ScrollAxis.Vertical => new Vector2(0, way.Y),
        ScrollAxis.Horizontal => new Vector2(way.X, 0),
        _ => way,
    };

    private void Adopt(ScrollBar? bar, bool vertical)
    {
        if (bar is null)
            return;
        bar.IsVertical = vertical;
        bar.Moved = UpdatePosition;
    }
}
