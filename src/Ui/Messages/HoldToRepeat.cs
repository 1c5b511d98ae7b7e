namespace Vellmarch.Ui.Messages;

/// <summary>
/// The pace of a plus or minus button that is held: after half a second single steps, then steps of ten, a hundred, a
/// thousand. Times are seconds of real time.
/// </summary>
public sealed class HoldToRepeat
{
    private const float FirstAfter = 0.5f, SingleSteps = 0.08f, LargeSteps = 0.15f;

    private float last;
    private int direction, steps;

    /// <param name="direction">1 upwards, -1 downwards.</param>
    public void Press(float now, int direction) => (last, this.direction, steps) = (now, direction, 0);

    public void Release() => direction = 0;

    /// <summary>The step that is due now, or 0.</summary>
    public int Due(float now)
    {
        if (direction == 0 || now - last < (steps == 0 ? FirstAfter : steps <= 10 ? SingleSteps : LargeSteps))
            return 0;
        last = now;
        steps++;
        return direction * steps switch
        {
            <= 10 => 1,
            <= 20 => 10,
            <= 30 => 100,
            _ => 1000,
        };
    }
}
