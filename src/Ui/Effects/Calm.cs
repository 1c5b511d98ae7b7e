namespace Vellmarch.Ui.Effects;

/// <summary>
/// Keeps the window calm in battles that run faster than usual. Light, shade and view change with each action, and there several actions
/// fit into a second: the whole window would flash, which more than three times a second is dangerous to some.
/// </summary>
public static class Calm
{
    /// <summary>Seconds for which everything stays as it is after an action. The next one mostly begins before they are over.</summary>
    public const float Rest = 0.7f;

    public static bool IsNeeded => Clock.Scale > 1;

    /// <summary>Lets a change of the whole window follow real time where calm is needed.</summary>
    /// <param name="rest">Seconds before it begins there.</param>
    public static Tween Calmly(this Tween tween, float rest = 0)
    {
        if (IsNeeded)
            (tween.InRealTime, tween.Delay) = (true, rest);
        return tween;
    }
}
