using Vellmarch.Client.Audio;
using Vellmarch.Client.Battle.Stage;
using Vellmarch.Engine;
using Vellmarch.Session.Data;
using Vellmarch.Shared.Tables.Battle;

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
        var (quest, level) = (stage.Battle.quest, QuestPassData.difficulty);
        List<Goal> win = [], lose = [], bonus = [];
        foreach (var (type, values) in stage.Battle.questConditions.Conditions)
        {
            var text = stage.DescribeGoal(type, values);
            (type is QuestConditionType.DefendVIP or QuestConditionType.DefendSpot ? lose : win).Add(new Goal(text));
        }

        lose.Add(new Goal(Caption.Get("QC_Fail")));
        if (!stage.Battle.questConditions.Conditions.Any(static one => one.Type == QuestConditionType.SurviveTurns))
            lose.Add(new Goal(Caption.Get("Turns_QC_Fail", $"{stage.Battle.gameState.TurnLimit}")));
        AddBonus(quest.levelBonusThres, quest.levelBonusRewardIDs, "LevelBonusCondition_QC");
        AddBonus(quest.turnBonusThres, quest.turnBonusRewardIDs, "Turns_QC");
        var wave = ClientData.instance.stageCache;
        Menu.Show(Caption.Get(quest.name ?? ""), win, lose, bonus, wave?.ContinuousWaves is { Count: > 0 } waves ? (wave.ContinuousNowNumber, waves.Count) : (0, 0));
        Menu.Closed = CloseMenu;
        Menu.Retreating = stage.AskRetreat;
        Menu.Unlocking = stage.UnlockAutoPlay;

        void AddBonus(int[]? limits, int[]? rewards, string caption)
        {
            if (limits is not null && level < limits.Length && level < rewards?.Length && limits[level] > 0)
                bonus.Add(new Goal(Caption.Get(caption, $"{limits[level]}")));
        }
    }
}
