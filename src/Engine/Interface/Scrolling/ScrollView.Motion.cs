using System.Numerics;

namespace Vellmarch.Engine.Interface;

/// <summary>How a list follows the hand: it rolls on when it is let go and springs back at its ends.</summary>
public partial class ScrollView : IDragged, IWheeled
{
    private const float WheelStep = 90;
    private const float Friction = 4;
    private const float Pull = 14;
    private const float SlowestRoll = 6;

    /// <summary>Content that is laid out while its window grows keeps errors of rounding, which are no end of the list.</summary>
    private const float Tolerance = 0.01f;

    private Vector2 speed, wheeled;
    private bool isHeld, isMoving, dragging;

    /// <summary>Whether the player holds the content.</summary>
    public bool IsDragging => isHeld && dragging;

    public Action? DragFinished { get; set; }

    /// <summary>Whether the list answers to the hand; code can move it all the same.</summary>
    public bool IsLocked { get; set; }

    // ---- Passed in from entries that take touches for themselves

    /// <summary>The hand takes hold of the content, or lets it go.</summary>
    public void Press(bool down)
    {
        isHeld = down;
        if (down)
            Stop();
        else if (dragging)
        {
            dragging = false;
            DragFinished?.Invoke();
        }
    }

    /// <summary>The hand moves while it holds the content.</summary>
    public void Drag(Vector2 movement)
    {
        movement = OnAxis(movement);
        if (IsLocked || !CanScroll(movement))
            return;
        dragging = isMoving = true;
        // Beyond its ends the content follows only half the way.
        Vector2 beyond = WayInside(Content);
        Vector2 pull = new(beyond.X == 0 ? 1 : 0.5f, beyond.Y == 0 ? 1 : 0.5f);
        wheeled = Vector2.Zero;
        speed = Vector2.Lerp(speed, movement / Math.Max(Clock.RealDelta, 0.001f), 0.6f);
        MoveRelative(movement * pull);
    }

    /// <summary>The wheel turns over the content.</summary>
    /// <returns>Whether there is anything left to scroll that way.</returns>
    public bool Scroll(float turns)
    {
        Vector2 way = Axis == ScrollAxis.Horizontal ? new Vector2(turns, 0) : new Vector2(0, -turns);
        if (IsLocked || !CanScroll(way) || OnAxis(WayInside(Content.Move(way))).Length() > Tolerance)
            return false;
        if (Object.Get<Spring>() is { } spring)
            spring.Enabled = false;
        isMoving = true;
        speed = Vector2.Zero;
        wheeled += way * WheelStep;
        return true;
    }

    bool IDragged.TakesDrag(Vector2 direction) => !IsLocked && CanScroll(direction) && MainWayFits(direction);

    void IDragged.OnDragStart() => Press(true);

    void IDragged.OnDrag(Vector2 movement) => Drag(movement);

    void IDragged.OnDragEnd() => Press(false);

    bool IWheeled.OnWheel(float turns) => Scroll(turns);

    protected override void OnUpdate()
    {
        if (Pointer.WentDown() && isMoving && Pointer.Pressed?.GetAbove<ScrollView>() == this)
            Stop();
        if (isHeld || !isMoving)
            return;
        float step = Clock.RealDelta;
        Vector2 glide = wheeled * (1 - MathF.Exp(-Pull * step)), move = glide + speed * step;
        Vector2 back = WayInside(Content.Move(move));
        // Content that reaches an end loses its speed in that direction.
        speed = new Vector2(back.X == 0 ? speed.X : 0, back.Y == 0 ? speed.Y : 0) * MathF.Exp(-Friction * step);
        wheeled = new Vector2(back.X == 0 ? wheeled.X - glide.X : 0, back.Y == 0 ? wheeled.Y - glide.Y : 0);
        bool rests = speed.Length() < SlowestRoll && wheeled.Length() < 0.5f && back.Length() < 0.5f;
        MoveRelative(move + wheeled * (rests ? 1 : 0) + back * (rests ? 1 : 1 - MathF.Exp(-Pull * step)));
        if (rests)
            Stop();
    }

    /// <summary>Whether a drag runs along the list. Drags across it are left to the lists around it.</summary>
    private bool MainWayFits(Vector2 direction) => Axis == ScrollAxis.Vertical
        ? Math.Abs(direction.Y) >= Math.Abs(direction.X)
        : Math.Abs(direction.X) >= Math.Abs(direction.Y);

    private void Stop()
    {
        speed = wheeled = Vector2.Zero;
        isMoving = false;
        if (Object.Get<Spring>() is { } spring)
            spring.Enabled = false;
    }
}
