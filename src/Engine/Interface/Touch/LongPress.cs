namespace Vellmarch.Engine.Interface;

/// <summary>Notices when its object is held down. What comes of that takes the place of the click.</summary>
public sealed class LongPress : Component, IPressed
{
    private double end;
    private bool isDown;

    /// <summary>How long it has to be held.</summary>
    public float Seconds { get; set; } = 0.45f;

    /// <summary>Returns whether anything has come of it. If not, the press is still a click.</summary>
    public required Func<bool> Held { get; init; }

    void IPressed.OnPress(bool down) => (isDown, end) = (down, Clock.RealTime + Seconds);

    protected override void OnDisabled() => isDown = false;

    protected override void OnUpdate()
    {
        if (!isDown || Clock.RealTime < end)
            return;
        isDown = false;
        if (!Pointer.IsDragging && Held())
            Pointer.CancelClick();
    }
}
