using Vellmarch.Engine;
using Vellmarch.Engine.Interface;

namespace Vellmarch.Skin.Widgets;

/// <summary>Counts on while a plus or minus key is held: after half a second by ones, then by tens, by hundreds and by thousands.</summary>
public sealed class HoldToRepeat : Component, IPressed
{
    private const int StepsOfASize = 10;

    private const float FirstAfter = 0.5f, SingleSteps = 0.08f, LargeSteps = 0.15f;

    private double next;
    private int steps;
    private bool isDown;

    /// <summary>Counts on by a number, and tells whether there is more to count.</summary>
    public required Func<int, bool> Step { get; init; }

    void IPressed.OnPress(bool down) => (isDown, steps, next) = (down, 0, Clock.RealTime + FirstAfter);

    protected override void OnDisabled() => isDown = false;

    protected override void OnUpdate()
    {
        if (!isDown || Clock.RealTime < next)
            return;
        if (Pointer.IsDragging)
        {
            isDown = false;
            return;
        }
        int size = (steps++ / StepsOfASize) switch
        {
            0 => 1,
            1 => 10,
            2 => 100,
            _ => 1000,
        };
        next = Clock.RealTime + (steps <= StepsOfASize ? SingleSteps : LargeSteps);
        Pointer.CancelClick();
        isDown = Step(size);
    }
}
