using System.Numerics;

namespace Vellmarch.Engine.Interface;

/// <summary>
/// Can be taken with the pointer and dropped on something else. What follows the pointer is a ghost, drawn by the owner of
/// the item. It never counts as what lies under the pointer.
/// </summary>
public sealed class DragItem : Component, IDragged, IPressed
{
    private double pressedAt;
    private Vector2 rest;

    /// <summary>Follows the pointer and is shown while the item is dragged. Without a ghost the item itself moves.</summary>
    public Widget? Ghost { get; set; }

    /// <summary>How long the item has to be held before a drag along the list around it takes it. Earlier ones scroll the list.</summary>
    public float HoldFirst { get; set; }

    /// <summary>Asked before a drag begins; false leaves it to the list around the item.</summary>
    public Func<bool>? MayStart { get; set; }

    /// <summary>Called before the ghost is shown, to fill it.</summary>
    public Action? Started { get; set; }

    /// <summary>Called when the item is let go, with what lies under the pointer, or null.</summary>
    public Action<SceneObject?>? Dropped { get; set; }

    public bool IsDragged { get; private set; }

    void IPressed.OnPress(bool down) => pressedAt = down ? Clock.RealTime : double.PositiveInfinity;

    bool IDragged.TakesDrag(Vector2 direction) =>
        (Clock.RealTime - pressedAt >= HoldFirst || !IsAlongList(direction)) && MayStart?.Invoke() != false;

    void IDragged.OnDragStart()
    {
        IsDragged = true;
        Started?.Invoke();
        rest = new Vector2(Object.LocalPosition.X, Object.LocalPosition.Y);
        Ghost.Show();
        (Ghost?.Object ?? Object).GetOrAdd<PointerGhost>().Enabled = true;
    }

    void IDragged.OnDrag(Vector2 movement)
    {
    }

    void IDragged.OnDragEnd()
    {
        SceneObject? target = Pointer.Target;
        End();
        Dropped?.Invoke(target);
    }

    protected override void OnDisabled() => End();

    /// <summary>Whether a drag is meant for the list. From its lower end, the way to a place beside it leads upwards as well.</summary>
    private bool IsAlongList(Vector2 way) => Object.GetAbove<ScrollView>() is IDragged list && list.TakesDrag(way * new Vector2(2, 1));

    private void End()
    {
        if (!IsDragged)
            return;
        IsDragged = false;
        (Ghost?.Object ?? Object).Get<PointerGhost>()?.Enabled = false;
        Ghost.Hide();
        if (Ghost is null)
            Object.LocalPosition = new Vector3(rest, Object.LocalPosition.Z);
    }
}
