using Vellmarch.Client.App.Launch;
using Vellmarch.Client.Battle.Stage;

namespace Vellmarch.Client.App;

/// <summary>Which part of the game is running.</summary>
public static class GlobalStates
{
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

    /// <summary>Whether the prologue is being played, before there is an account.</summary>
    public static bool tutorial => currentMode == Mode.StageMode && QuestPassData.Visit?.Kind is PrologueStage;
}
