using Vellmarch.Battle;
using Vellmarch.Battle.Rules;
using Vellmarch.Session.Net;
using Vellmarch.Shared;
using Vellmarch.Shared.Requests;

namespace Vellmarch.Client.Battle.Stage;

/// <summary>Giving orders. Some cost an item, or end the turn, and are asked about before.</summary>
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
                () => step = () => UseItemInBattle(unit, BattleItemType.NaturalSkill, natural.itemID, order), isPaid: true);
        else
            Give(order);
    }

    /// <summary>Confirms the current target, like a second click on it.</summary>
    public void ConfirmTarget()
    {
        if (State == StageInputStates.ConfirmTargetState)
            Confirm(aim!.Value.Cell);
    }

    /// <summary>Ends the turn of the selected unit.</summary>
    public void Stay()
    {
        // The first click may have closed the menu over the key, or chosen the companion whose keys lie there now.
        if (Pointer.IsSecondClick || Postpones(Stay) || !IsListening || !IsCommanded)
            return;
        ButtonSFX.Ok();
        Give(StageCommand.BakeActivatedCommand(FocusedUnit!.initIdx, battle.gameState.TurnCount));
    }

    public void StopSinging()
    {
        if (!IsListening || !IsCommanded || HasDecided)
            return;
        ButtonSFX.Cancel();
        given.Add(new StageCommand
        {
            type = StageCommand.CommandType.StopSinging, subUnitIdx = FocusedUnit!.initIdx, turn = battle.gameState.TurnCount,
        });
    }

    /// <summary>Ends the player's turn, after asking.</summary>
    public void EndTurn()
    {
        if (Postpones(EndTurn) || !CanOrder)
            return;
        ButtonSFX.Ok();
        Ask(Caption.Get("SkipPlayerTurnTitle"), Caption.Get("SkipPlayerTurnDesc", $"{Commanded.Count()}"), SkipTurn);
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
                () => step = () => UseItemInBattle(unit, BattleItemType.UnitChange, change.itemID, order), isPaid: true);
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
        StageCommand order = new()
        {
            type = StageCommand.CommandType.SupportBuff, subUnitIdx = unit.initIdx, turn = battle.gameState.TurnCount,
        };
        Ask(Caption.Get("UseDefenderBuffTitle"), help, () =>
        {
            // In a raid the others hear of it, together with the walk before it.
            if (stage.Shared is null)
                step = () => TakeBlessing(order);
            else
                Give(order);
        });
    }

    /// <summary>Takes a blessing in the middle of a decision: whoever has walked can still walk on, or back.</summary>
    private IEnumerator TakeBlessing(StageCommand order)
    {
        StopListening();
        yield return stage.CarryOut(order);
        // The battle knows nothing of the walk yet, and shows the unit on its old cell.
        if (HasWalked)
            stage.FigureOf(FocusedUnit!.UniqueBattleFieldID)?.Place(Standing);
        Choose(FocusedUnit);
    }

    private void Ask(string title, string text, Action yes, bool isPaid = false)
    {
        if (MessageBox.instance is not { } box || !box)
        {
            yes();
            return;
        }
        isAsking = true;
        Pointer.ExpectCover();
        if (isPaid)
            box.ShowPrice(title, text, () => Answer(yes), () => Answer(null));
        else
            box.ShowOrder(
                title, text, () => Answer(yes), () => Answer(null),
                isUnexpected: Clock.RealTime - spaceEarlyAt < Pointer.GoesOn);
    }

    private void Answer(Action? yes)
    {
        isAsking = false;
        yes?.Invoke();
    }

    /// <summary>Closes a question about an order when the time for it is up.</summary>
    private void TakeBackQuestion()
    {
        if (isAsking)
            MessageBox.instance?.Close();
        isAsking = false;
    }

    /// <summary>Gives an order, after the move that leads to it. Of several presses within a frame only the first counts.</summary>
    private void Give(StageCommand order)
    {
        if (!HasDecided)
            Add(order);
    }

    private void Add(StageCommand order)
    {
        if (FocusedUnit is { } unit && walkedTo is { } cell)
            given.Add(StageCommand.BakeMoveCommand(unit.initIdx, cell, battle.gameState.TurnCount));
        given.Add(order);
    }

    private void SkipTurn()
    {
        // The focused unit comes last: its move may take the last action of the turn, after which nobody gets an order.
        foreach (Unit unit in Commanded.OrderBy(unit => unit == FocusedUnit))
        {
            StageCommand rest = StageCommand.BakeActivatedCommand(unit.initIdx, battle.gameState.TurnCount) with { endsTurn = true };
            if (unit == FocusedUnit)
                Add(rest);
            else
                given.Add(rest);
        }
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
        StopListening();
        Reply<string> reply = new();
        yield return stage.Ask(new UseItemInBattle
        {
            useType = useType.ToString(), unitID = unit.UnitID, used = battle.CountUsedItems(unit, item),
        }, reply);
        if (!reply.IsGood)
        {
            MessageBox.instance?.Show(
                Caption.Get("Error"), reply.Refusal?.Caption ?? Caption.Get("errorConnectFail"), null, isCancel: false);
            Choose(unit);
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
