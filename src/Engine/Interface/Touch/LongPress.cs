namespace Vellmarch.Engine.Interface;

/// <summary>Notices when its object is held down. With repeats it goes on as long as it is held, faster and faster.</summary>
public sealed class LongPress : Component, IPressed
{
    private const float ShortestInterval = 0.03f, Speedup = 0.85f;

    private double next;
    private float interval;
    private bool isDown;

    /// <summary>How long it has to be held.</summary>
    public float Seconds { get; set; } = 0.45f;

    /// <summary>Seconds until it is called again; 0 for once a press.</summary>
    public float RepeatAfter { get; set; }

    public Action? Held { get; set; }

    void IPressed.OnPress(bool down)
    {
        isDown = down;
        next = Clock.ExactRealTime + Seconds;
        interval = RepeatAfter;
    }

    protected override void OnDisabled() => isDown = false;

    protected override void OnUpdate()
    {
        if (!isDown || Clock.ExactRealTime < next)
            return;
        isDown = !Pointer.IsDragging && RepeatAfter > 0;
        if (Pointer.IsDragging)
            return;
        next = Clock.ExactRealTime + interval;
        interval = Math.Max(interval * Speedup, ShortestInterval);
        Pointer.CancelClick();
        Held?.Invoke();
    }
}
