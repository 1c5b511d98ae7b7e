using Vellmarch.Battle.Rules;
using Vellmarch.Shared;
using CommandType = Vellmarch.Battle.StageCommand.CommandType;

namespace Vellmarch.Battle;

/// <summary>Orders: whether they are allowed, and their effects.</summary>
public partial class StageBattle
{
    /// <summary>Why an order is not allowed now; null when it is. Other machines may send anything, so everything is checked.</summary>
    public virtual string? WhyNot(StageCommand order)
    {
        if (order.type == CommandType.Retry)
            return IsOver && !HasWon ? null : "There is nothing to try again.";
        if (order.type == CommandType.PlayerLeft)
            return IsCoOp && !HasWon && Settings.playerData.ElementAtOrDefault(order.objUnitIdx) is { } player && !HasLeft(player.UID)
                ? null
                : "There is no such player.";
        if (IsOver)
            return "The battle is over.";
        if (order.type == CommandType.ServerEffects)
            return null;
        if (order.type == CommandType.TimeUp)
            return WhyTimeIsNotUp;
        if (GetUnitWithInitIdx(order.subUnitIdx) is not { } unit || !IsReady(unit))
            return $"Unit {order.subUnitIdx} cannot do anything now.";
        bool isPossible = order.type switch
        {
            CommandType.Move => order.Cell != unit.gridPos && CanWalk(unit, order.Cell),
            CommandType.Skill => FindSkill(unit, order) is { } equipped && CanUse(unit, equipped, order.Cell),
            CommandType.Activated => true,
            CommandType.UnitChange => unit.CanUnitChange(),
            CommandType.StopSinging => IsSinging(unit),
            CommandType.SupportBuff => unit is { supportBuffOn: true, supporterUnit: not null },
            _ => false,
        };
        return isPossible ? null : $"Unit {order.subUnitIdx} cannot carry out {order.type} {order.sklID} at {order.Cell}.";
    }

    /// <summary>Only battles with a time limit end by it. Others could be lost at once, for the little that a defeat brings.</summary>
    protected string? WhyTimeIsNotUp => quest.timeLimitSec >= 0 ? null : "There is no time limit.";

    /// <summary>Whether a unit can aim a skill at a cell now and would hit something there.</summary>
    public bool CanUse(Unit unit, EquipSkill equipped, Point cell)
    {
        if (unit.WhyNot(equipped) is not Obstacle.None || !CanAim(unit, equipped.skill, cell))
            return false;
        if (equipped.skill.IsSong)
            return true;
        return GetEffectCells(unit, cell, equipped.GetAffectSkill(unit, cell)).Length > 0;
    }

    protected virtual void CarryOut(StageCommand order)
    {
        switch (order.type)
        {
            case CommandType.Retry:
                RestartQuest();
                return;
            case CommandType.PlayerLeft:
                absent.Add(Settings.playerData[order.objUnitIdx].UID);
                return;
            case CommandType.ServerEffects:
                serverEffectWhenStartOfTurn = order.effects ?? [];
                return;
            case CommandType.TimeUp:
                End(hasWon: false, SpeakEvent.overLimitTurn);
                return;
        }
        Unit unit = GetUnitWithInitIdx(order.subUnitIdx)!;
        switch (order.type)
        {
            case CommandType.Move:
                Move(unit, order.Cell);
                break;
            case CommandType.Skill:
                SpendPlayerAction(unit);
                UseSkill(unit, FindSkill(unit, order)!, order.Cell);
                break;
            case CommandType.Activated:
                Stay(unit, order.endsTurn);
                break;
            case CommandType.UnitChange:
                SpendPlayerAction(unit);
                UseUnitChange(unit);
                break;
            case CommandType.StopSinging:
                AliveTactics.StopSinging();
                break;
            case CommandType.SupportBuff:
                unit.UseSupportBuff();
                break;
        }
    }

    /// <summary>The skill that an order means. Older orders name the natural skill by its number alone.</summary>
    private static EquipSkill? FindSkill(Unit unit, StageCommand order)
    {
        if (!order.isGift && unit.Skills.Find(one => one.skill.id == order.sklID) is { } equipped)
            return equipped;
        return unit.Gift?.skill.id == order.sklID ? unit.Gift : null;
    }

    private void SpendPlayerAction(Unit unit)
    {
        if (unit.Side == GameState.Turn.Player)
            gameState.DoPlayerAction();
    }

    private bool IsSinging(Unit unit) => AliveTactics.IsSungBy(unit);

    private void Move(Unit unit, Point cell)
    {
        // The search for cells and the search for paths have different rules for heights. Without a path the unit is simply moved, so that
        // the battle goes on.
        List<Point> way = ways.Search(unit.gridPos, cell, unit.GetFaction(), unit) ?? [unit.gridPos, cell];
        unit.LookAt(way[^2], cell);
        (unit.gridPos, unit.IsMoved) = (cell, true);
        Tell(new Happening.Moved(unit.UniqueBattleFieldID, [.. way.Skip(1)]));
    }

    /// <summary>Ends a unit's action where it stands, or all of them. A singer that was pushed away has ended its song.</summary>
    private void Stay(Unit unit, bool endsTurn)
    {
        if (IsSinging(unit) && unit.gridPos != AliveTactics.UseUnitPoint)
            AliveTactics.StopSinging();
        // Actions can be saved for the next turn, but a walk is one.
        if (!endsTurn || unit.gridPos != unit.lastGridPos)
            SpendPlayerAction(unit);
        if (endsTurn)
            unit.activeTimes = 1;
        unit.CheckPlaceBuff();
        unit.SpendAction();
        Rules.UpdateBuff();
    }
}
