namespace Vellmarch.Ui.Pages;

/// <summary>Which part of the game is running.</summary>
public static class GlobalStates
{
    static GlobalStates() => Loop.AddReset(static () => currentMode = Mode.InitMode);

    public enum Mode
    {
        InitMode,
        TitleMode,
        LobbyMode,
        StageMode,
        KightsGuildArenaMode,
    }

    /// <summary>The mode of the controller that became active last.</summary>
    public static Mode currentMode { get; set; }
}
