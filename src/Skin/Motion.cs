using Vellmarch.Engine;
using Vellmarch.Engine.Interface;

namespace Vellmarch.Skin;

/// <summary>How things move. Times are in seconds.</summary>
public static class Motion
{
    /// <summary>A value on its way to another, such as the knob of a switch.</summary>
    public const float Value = 0.2f;

    /// <summary>A page or a window that comes or goes.</summary>
    public const float Page = 0.32f;

    /// <summary>From one item of a row to the next, when they arrive one after the other.</summary>
    public const float Stagger = 0.035f;

    /// <summary>Breathes between 0 and 1: for what waits to be pressed.</summary>
    public static float Breathe(float time, float period = 2.4f) => 0.5f - 0.5f * MathF.Cos(time * MathF.Tau / period);

    /// <summary>Lets the items of a row or a list appear one after the other.</summary>
    public static void ArriveInTurn(this IEnumerable<Widget> items)
    {
        float delay = 0;
        foreach (Widget item in items)
        {
            item.Alpha = 0;
            item.FadeTo(1, Page).With(Ease.OutCubic, delay);
            delay += Stagger;
        }
    }
}
