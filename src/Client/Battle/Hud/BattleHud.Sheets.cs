using Vellmarch.Client.Battle.Stage;
using Vellmarch.Shared.Rules;

namespace Vellmarch.Client.Battle.Hud;

/// <summary>The panels that the player opens over the field: the quest menu, the help and the lists of effects.</summary>
public abstract partial class BattleHud
{
    private const float SheetFade = 0.25f;

    /// <summary>
    /// The panel that the player has opened over the field. The battle waits until it is closed, by a click beside it or the back key.
    /// </summary>
    private Widget? sheet;

    public bool IsMenuOpen => sheet == Menu;

    public bool IsSheetOpen => sheet is not null;

    /// <summary>Opens the menu, or closes it.</summary>
    public void OpenMenu()
    {
        SetScrollNumText();
        Open(sheet == Menu ? null : Menu);
    }

    public void CloseMenu() => Open(null);

    private void OpenHelp() => Open(sheet == Help ? null : Help);

    private void Open(Widget? next)
    {
        if (next == sheet)
            return;
        sheet?.FadeTo(0, SheetFade).Then(sheet.Hide);
        sheet = next;
        beside.SetShown(next is not null);
        if (next is null)
        {
            ButtonSFX.Cancel();
            StageHold.Release(beside);
            return;
        }
        ButtonSFX.Tip();
        StageHold.Take(beside);
        next.Alpha = 0;
        next.Show();
        next.FadeTo(1, SheetFade);
    }

    /// <summary>Shows how many more battles the player can let the computer play.</summary>
    public void SetScrollNumText() =>
        Menu.ShowScrolls(
            Math.Clamp(ClientData.instance.GetItemNum(ItemDataObject.AutoPlay), 0, 99999), stage.CanAutoPlay || stage.HasLunch);

    private void FillMenu()
    {
        QuestObject quest = stage.Battle.quest;
        StageCache? wave = stage.Opened;
        bool isTooHigh = wave is not null && ClientData.instance.userData is { } account && !Spoils.IsLowEnough(
            quest, wave.difficulty, BattleGains.PartyOf(wave, account).Select(static unit => unit.GetLv()), stage.Visit.LowersLevels);
        Menu.Show(quest.Title, StageGoals.Of(quest, stage.Visit.Difficulty, isTooHigh),
            wave?.ContinuousWaves is { Count: > 0 } waves ? (wave.ContinuousNowNumber, waves.Count) : (0, 0),
            QuestObject.GetQuestObject(quest.id + 1, stage.Visit.Area)?.moraleInherit ?? 0);
        Menu.Closed = CloseMenu;
        if (!stage.AllowsAutoPlay)
            Menu.LeaveOutAutomaticPlay();
        Menu.Retreating = stage.AskRetreat;
        Menu.Unlocking = stage.UnlockAutoPlay;
        Menu.CanRetreat = stage.Visit.Kind.CanRetreat;
        (Menu.SpendsSkills, Menu.SkillsChosen) = (stage.AutoUsesSkills, on => stage.AutoUsesSkills = on);
    }
}
