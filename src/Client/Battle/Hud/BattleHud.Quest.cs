using Vellmarch.Battle.Rules;
using Vellmarch.Client.Battle.Field;
using Vellmarch.Client.Battle.Stage;
using Vellmarch.Shared.Tables.Battle;

namespace Vellmarch.Client.Battle.Hud;

/// <summary>The quest menu, the chests and the boss's health.</summary>
public sealed partial class BattleHud
{
    private const float SheetFade = 0.25f, BossRunsOut = 0.6f;

    private Unit? boss;
    private int bossHealth = -1;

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
            Math.Clamp(ClientData.instance.GetItemNum(ItemDataObject.AutoPlay), 0, 99999), stage.CanAutoPlay, stage.AllowsAutoPlay);

    /// <summary>Shows how many chests on the field have been found.</summary>
    public void ShowChests()
    {
        (Chests.All, Chests.Found) = (stage.Battle.Settings.Chests.Count, stage.Battle.OpenedChest);
        Chests.SetShown(Chests.All > 0);
    }

    /// <summary>Shows the health of the boss at the upper edge: an enemy that must be defeated, or else a large one.</summary>
    private void ShowBoss()
    {
        List<int> wanted = stage.Battle.questConditions.Conditions.Where(static one => one.Type == QuestConditionType.Assassinate)
            .SelectMany(static one => one.Values).ToList();
        boss = stage.Battle.Units.Find(unit => unit.GetFaction() == Faction.Enemy && wanted.Contains(unit.UnitID))
            ?? stage.Battle.Units.Find(static unit => unit.GetFaction() == Faction.Enemy && unit.size > 1);
        Boss.SetShown(boss is not null);
        if (boss is null)
            return;
        Boss.Setup(boss.UnitID);
        Boss.Show(boss.HP, boss.HP, boss.MaxHP);
    }

    /// <summary>Lets the boss's lost health run out slowly.</summary>
    private void ShowBoss(SeenUnit unit)
    {
        if (unit.HP <= 0)
            Boss.Hide();
        int before = bossHealth < 0 ? unit.HP : bossHealth;
        bossHealth = unit.HP;
        if (before != unit.HP)
            Tween.Value(Boss, "health", before, unit.HP, BossRunsOut, now => Boss.Show(unit.HP, (int)now, unit.MaxHP));
    }

    private void FillMenu()
    {
        QuestObject quest = stage.Battle.quest;
        StageCache? wave = stage.Opened;
        Menu.Show(quest.Title, StageGoals.Of(quest, stage.Visit.Difficulty),
            wave?.ContinuousWaves is { Count: > 0 } waves ? (wave.ContinuousNowNumber, waves.Count) : (0, 0),
            QuestObject.GetQuestObject(quest.id + 1, stage.Visit.Area)?.moraleInherit ?? 0);
        Menu.Closed = CloseMenu;
        // Raids are fought by hand.
        if (stage.Shared is not null)
            Menu.LeaveOutAutomaticPlay();
        Menu.Retreating = stage.AskRetreat;
        Menu.Unlocking = stage.UnlockAutoPlay;
        Menu.CanRetreat = stage.Visit.Kind.CanRetreat;
        (Menu.SpendsSkills, Menu.SkillsChosen) = (stage.AutoUsesSkills, on => stage.AutoUsesSkills = on);
        ShowChests();
        ShowBoss();
    }
}
