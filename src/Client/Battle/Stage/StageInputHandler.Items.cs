using Vellmarch.Battle;
using Vellmarch.Battle.Rules;
using Vellmarch.Session.Net;
using Vellmarch.Shared;
using Vellmarch.Shared.Requests;

namespace Vellmarch.Client.Battle.Stage;

/// <summary>Confirming skills, and the actions that cost an item: natural skills and changes of form.</summary>
public sealed partial class StageInputHandler
{
    /// <summary>Orders the selected skill at a target.</summary>
    private void Confirm(Point target)
    {
        if (FocusedUnit is not { } unit || CurrentSkill is not { } skill)
            return;
        ButtonSFX.Ok();
        StageCommand order = StageCommand.BakeSkillCommand(
            unit.initIdx, skill.skill.IsSong ? Standing : target, skill.skill.id, battle.gameState.TurnCount) with
        {
            isGift = skill.IsGift,
        };
        if (skill.IsGift && unit._naturalSkill is { itemID: >= 0, itemNum: > 0 } natural)
            Ask(
                Caption.Get("NaturalSkillTitle"), Caption.Get("NaturalSkillHelp", ItemName(natural.itemID), $"{natural.itemNum}"),
                () => step = () => UseItemInBattle(unit, BattleItemType.NaturalSkill, natural.itemID, order));
        else
            Give(order);
    }

    /// <summary>Confirms the current target, like a second click on it.</summary>
    public void ConfirmTarget()
    {
        if (State == StageInputStates.ConfirmTargetState && TargetedCell is { } target)
            Confirm(target);
    }

    /// <summary>Selects the unit's natural skill.</summary>
    public void SelectNaturalSkill()
    {
        if (FocusedUnit is { Gift: { } gift } unit && unit.WhyNot(gift) is Obstacle.None)
            SelectSkill(gift);
    }

    /// <summary>Changes the selected unit into its other form.</summary>
    public void ChangeForm()
    {
        if (Postpones(ChangeForm) || !IsCommanded || FocusedUnit is not { } unit || !unit.CanUnitChange()
            || unit.GetChangeData(false) is not { } change)
            return;
        ButtonSFX.Click();
        StageCommand order = new()
        {
            type = StageCommand.CommandType.UnitChange, subUnitIdx = unit.initIdx, turn = battle.gameState.TurnCount,
        };
        if (change is { itemID: >= 0, itemNum: > 0 })
            Ask(
                Caption.Get("UnitChangeTitle"), Caption.Get("UnitChangeHelp", ItemName(change.itemID), $"{change.itemNum}"),
                () => step = () => UseItemInBattle(unit, BattleItemType.UnitChange, change.itemID, order));
        else
            step = () => Change(order);
    }

    /// <summary>Uses the blessing of a unit's partner.</summary>
    public void UseSupportBuff(Unit unit)
    {
        if (Postpones(() => UseSupportBuff(unit)) || !IsListening || !unit.supportBuffOn || !Commanded.Contains(unit))
            return;
        ButtonSFX.Click();
        string help = Caption.Get("UseDefenderBuffHelp", stage.Hud.NameOf(unit.supporterUnit?.UniqueBattleFieldID ?? 0));
        // Whoever has walked stays there, since the turn goes on.
        Ask(Caption.Get("UseDefenderBuffTitle"), help, () => Give(new StageCommand
        {
            type = StageCommand.CommandType.SupportBuff, subUnitIdx = unit.initIdx, turn = battle.gameState.TurnCount,
        }));
    }

    private static string ItemName(int item) => Goods.Item(item).Name;

    private IEnumerator Change(StageCommand order)
    {
        TakeBackWay();
        given.Add(order);
        yield break;
    }

    /// <param name="item">The item that the server takes.</param>
    private IEnumerator UseItemInBattle(Unit unit, BattleItemType useType, int item, StageCommand order)
    {
        ChangeState(StageInputStates.DisabledState);
        Reply<string> reply = new();
        int brought = battle.Settings.playerData.Find(player => player.UID == unit.ownerUID)?.itemNumList
            .Find(one => one.id == item)?.num ?? 0;
        yield return stage.Ask(new UseItemInBattle
        {
            useType = useType.ToString(), unitID = unit.UnitID, used = brought - battle.GetItemNum(unit, item),
        }, reply);
        if (!reply.IsGood)
        {
            MessageBox.instance?.Show(
                Caption.Get("Error"), reply.Refusal?.Caption ?? Caption.Get("errorConnectFail"), null, isCancel: false);
            ChangeState(StageInputStates.FocusTeamMemberState);
        }
        else if (useType == BattleItemType.UnitChange)
        {
            yield return Change(order);
        }
        else
        {
            Give(order);
        }
    }

    private enum BattleItemType
    {
        UnitChange = 0,
        NaturalSkill = 1,
    }
}
