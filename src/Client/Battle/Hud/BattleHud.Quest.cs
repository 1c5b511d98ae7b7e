using Vellmarch.Client.Audio;
using Vellmarch.Client.Battle.Stage;
using Vellmarch.Engine;
using Vellmarch.Session.Data;

namespace Vellmarch.Client.Battle.Hud;

/// <summary>The menu that tells what the stage is about.</summary>
public sealed partial class BattleHud
{
    /// <summary>Scrolls for auto play; in this world, packed lunches.</summary>
    private const int AutoPlayItem = 9;

    public bool IsMenuOpen => Menu.IsShown();

    /// <summary>Opens the menu, or closes it.</summary>
    public void OpenMenu()
    {
        ButtonSFX.Open();
        SetScrollNumText();
        Menu.SetShown(!Menu.IsShown());
    }

    public void CloseMenu() => Menu.Hide();

    /// <summary>How many battles the player can still leave to the computer.</summary>
    public void SetScrollNumText() =>
        Menu.ShowScrolls(Math.Clamp(ClientData.instance.GetItemNum(AutoPlayItem), 0, 99999), stage.CanAutoPlay, stage.AllowsAutoPlay);

    private void FillMenu()
    {
        var quest = stage.Battle.quest;
        var wave = ClientData.instance.stageCache;
        Menu.Show(Caption.Get(quest.name ?? ""), StageGoals.Of(quest, QuestPassData.difficulty),
            wave?.ContinuousWaves is { Count: > 0 } waves ? (wave.ContinuousNowNumber, waves.Count) : (0, 0));
        Menu.Closed = CloseMenu;
        Menu.Retreating = stage.AskRetreat;
        Menu.Unlocking = stage.UnlockAutoPlay;
    }
}
