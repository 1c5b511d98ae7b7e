namespace Vellmarch.Engine;

/// <summary>How a value travels from one end to the other.</summary>
public enum Ease
{
    Linear,
    InQuad, OutQuad, InOutQuad,
    InCubic, OutCubic, InOutCubic,
    InQuart, OutQuart, InOutQuart,
    InQuint, OutQuint, InOutQuint,
    InSine, OutSine, InOutSine,
    InExpo, OutExpo, InOutExpo,
    InCirc, OutCirc, InOutCirc,
    InBack, OutBack, InOutBack,
    OutElastic, OutBounce,
}

public static class Easing
{
    /// <summary>Moves a value towards its goal by at most one step.</summary>
    public static float Approach(float value, float goal, float step) =>
        value < goal ? Math.Min(goal, value + step) : Math.Max(goal, value - step);

    /// <summary>Where a value is after a part of its time; both from 0 to 1, though some curves swing past their end.</summary>
    public static float At(this Ease ease, float t) => ease switch
    {
        Ease.Linear => t,
        Ease.OutElastic => t is 0 or 1 ? t : MathF.Pow(2, -10 * t) * MathF.Sin((t * 10 - 0.75f) * MathF.Tau / 3) + 1,
        Ease.OutBounce => Bounce(t),
        _ => Curve(ease, t),
    };

    /// <summary>Works out a curve. Each family has three: in, out, and both.</summary>
    private static float Curve(Ease ease, float t)
    {
        int place = ease - Ease.InQuad, family = place / 3;
        return (place % 3) switch
        {
            0 => In(family, t),
            1 => 1 - In(family, 1 - t),
            _ => t < 0.5f ? In(family, 2 * t) / 2 : 1 - In(family, 2 - 2 * t) / 2,
        };
    }

    private static float In(int family, float t) => family switch
    {
        0 => t * t,
        1 => t * t * t,
        2 => t * t * t * t,
        3 => t * t * t * t * t,
        4 => 1 - MathF.Cos(t * MathF.PI / 2),
        5 => t == 0 ? 0 : MathF.Pow(2, 10 * t - 10),
        6 => 1 - MathF.Sqrt(1 - t * t),
        _ => t * t * (2.70158f * t - 1.70158f),
    };

    private static float Bounce(float t)
    {
        const float strength = 7.5625f, step = 2.75f;
        return t switch
        {
            < 1 / step => strength * t * t,
            < 2 / step => strength * (t -= 1.5f / step) * t + 0.75f,
            < 2.5f / step => strength * (t -= 2.25f / step) * t + 0.9375f,
            _ => strength * (t -= 2.625f / step) * t + 0.984375f,
        };
    }
}
