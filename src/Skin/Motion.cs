namespace Vellmarch.Skin;

/// <summary>How things move. Times are in seconds; the curves run from 0 to 1.</summary>
public static class Motion
{
    public const float Press = 0.06f;
    public const float Hover = 0.12f;
    public const float Value = 0.2f;
    public const float Page = 0.32f;
    public const float Stagger = 0.035f;
    /// <summary>A press this long asks for details.</summary>
    public const float Hold = 0.45f;

    /// <summary>Moves a value towards its goal by at most one step.</summary>
    public static float Approach(float value, float goal, float step) =>
        value < goal ? Math.Min(goal, value + step) : Math.Max(goal, value - step);

    /// <summary>Starts fast and settles: for everything that arrives.</summary>
    public static float Settle(float t) => 1 - MathF.Pow(1 - Math.Clamp(t, 0, 1), 3);

    /// <summary>Shoots a little past its goal: for rewards, message boxes and whatever pops up.</summary>
    public static float Spring(float t)
    {
        float rest = Math.Clamp(t, 0, 1) - 1;
        return 1 + 2.5f * rest * rest * rest + 1.5f * rest * rest;
    }

    /// <summary>Breathes between 0 and 1: for what waits to be pressed.</summary>
    public static float Breathe(float time, float period = 2.4f) => 0.5f - 0.5f * MathF.Cos(time * MathF.Tau / period);

    /// <summary>The progress of item <paramref name="index"/> of a row whose items arrive one after the other.</summary>
    public static float Arrival(float time, int index) => Settle((time - index * Stagger) / Page);
}
