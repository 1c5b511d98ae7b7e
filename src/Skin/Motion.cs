using Vellmarch.Engine;
using Vellmarch.Engine.Interface;

namespace Vellmarch.Skin;

/// <summary>How things move. Times are in seconds.</summary>
public static class Motion
{
    /// <summary>The change of a value, such as the way of a switch's knob.</summary>
    public const float Value = 0.2f;

    /// <summary>The coming or going of a page or a window.</summary>
    public const float Page = 0.32f;

    /// <summary>From one item of a row to the next, when they arrive one after the other.</summary>
    public const float Stagger = 0.035f;

    /// <summary>Swings slowly between 0 and 1, for things that wait to be pressed.</summary>
    public static float Breathe(double time, float period = 2.4f) => 0.5f - 0.5f * (float)Math.Cos(time * Math.Tau / period);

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
