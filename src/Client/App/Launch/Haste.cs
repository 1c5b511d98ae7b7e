namespace Vellmarch.Client.App.Launch;

/// <summary>
/// Whether the player presses on through the launch instead of reading. From then on nothing waits there that is only shown.
/// </summary>
public static class Haste
{
    private static int since;

    static Haste() => Loop.AddReset(static () => since = 0);

    public static bool IsThere => AnyPress.LastFrame >= since;

    public static void Forget() => since = Clock.Frame + 1;

    /// <summary>Leaves the player time to look at something.</summary>
    public static IEnumerator OrAfter(float seconds) => AnyPress.OrAfter(seconds, since: since);
}
