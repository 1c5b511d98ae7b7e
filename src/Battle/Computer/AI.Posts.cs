using Vellmarch.Battle.Rules;
using Vellmarch.Shared;
using Vellmarch.Shared.Tables.Battle;

namespace Vellmarch.Battle.Computer;

/// <summary>Keeps foes off the cells that the player's side must not lose.</summary>
public sealed partial class AI
{
    /// <summary>How near a foe is who may step on a cell by chance. Those who are sent there come from as far as they can walk.</summary>
    private const int Near = 3;

    /// <summary>
    /// The cell on which a unit of the player must stand now, since a foe could step on it next; no cell for whoever is free to go.
    /// Those who strike farthest stay, as they can go on striking from there, and of these the healthiest.
    /// </summary>
    private Point FindPost(Unit ego)
    {
        if (ego.Side != GameState.Turn.Player)
            return Point.None;
        Unit[] ready = [.. battle.Ready.Where(static unit => unit.Side == GameState.Turn.Player)];
        Point[] open =
        [
            .. battle.questConditions.Conditions.Where(static one => one.Type == QuestConditionType.DefendSpot)
                .SelectMany(static one => QuestCondition.Cells(one.Values))
                .Where(cell => field.GetUnit(cell) is not { } unit || ready.Contains(unit))
                .Where(cell => battle.Units.Exists(foe => IsThreat(foe, cell))),
        ];
        IEnumerable<Unit> guards = ready.Where(unit => open.Any(cell => CanStepOn(unit, cell)))
            .OrderByDescending(static unit => unit.Skills.Select(static one => one.skill.Range).DefaultIfEmpty().Max())
            .ThenByDescending(static unit => unit.HP);
        if (!guards.Take(open.Length).Contains(ego))
            return Point.None;
        field.LightUpWay(ego, lit);
        return lit.Where(cell => open.Contains(cell)).OrderBy(ego.gridPos.ManhattanDistance).FirstOrDefault(Point.None);
    }

    private bool IsThreat(Unit foe, Point cell)
    {
        if (foe.HP < 1 || foe.GetFaction() == Faction.Player
            || (TypeOf(foe) != AIType.Driven && foe.gridPos.ManhattanDistance(cell) > Near))
            return false;
        // Those who stand in its way may leave before it comes.
        field.LightUpCells(
            foe.gridPos, new Point(0, foe.MOV), foe.Team, foe.GetMoveOptionFlag() | GridSelectionFlag.IgnoreEnemy, null, lit);
        return lit.Contains(cell);
    }

    private bool CanStepOn(Unit unit, Point cell) =>
        unit.gridPos.ManhattanDistance(cell) <= unit.MOV
        && paths.Search(unit.gridPos, cell, unit.GetFaction(), null) is { } way && way.Count <= unit.MOV + 1;
}
