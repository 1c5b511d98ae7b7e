namespace Vellmarch.Client.App.Launch;

/// <summary>The stage that is played before there is an account.</summary>
public static class Prologue
{
    /// <summary>Starts it; set by the part of the game that plays stages.</summary>
    public static Action? Start { get; set; }

    public static bool IsThere => Start != null;

    public static void Begin() => Start?.Invoke();
}
