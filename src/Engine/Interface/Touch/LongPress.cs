namespace Vellmarch.Engine.Interface;

/// <summary>Notices when its object is held down.</summary>
public sealed class LongPress : Component, IPressed
{
    private double end;
    private bool isDown;

    /// <summary>How long it has to be held.</summary>
    public float Seconds { get; set; } = 0.45f;

    public Action? Held { get; set; }

    void IPressed.OnPress(bool down) => (isDown, end) = (down, Clock.ExactRealTime + Seconds);

    protected override void OnDisabled() => isDown = false;

    protected override void OnUpdate()
    {
        if (!isDown || Clock.ExactRealTime < end)
            return;
        isDown = false;
        if (Pointer.IsDragging)
            return;
        Pointer.CancelClick();
        Held?.Invoke();
    }
}
