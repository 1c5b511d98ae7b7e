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
    /// Those who strike farthest stay, as they can go on striking from there, and of these the healthiest. Nobody takes the only cell
    /// that another guard can reach.
    /// </summary>
    private Point FindPost(Unit ego)
    {
        if (ego.Side != GameState.Turn.Player)
            return Point.None;
        Unit[] ready = [.. battle.Ready.Where(static unit => unit.Side == GameState.Turn.Player)];
        List<Point> open =
        [
            .. battle.questConditions.Conditions.Where(static one => one.Type == QuestConditionType.DefendSpot)
                .SelectMany(static one => QuestCondition.Cells(one.Values))
                .Where(cell => field.GetUnit(cell) is not { } unit || ready.Contains(unit))
                .Where(cell => battle.Units.Exists(foe => IsThreat(foe, cell))),
        ];
        List<Unit> guards = [];
        foreach (Unit unit in ready.OrderByDescending(RangeOf).ThenByDescending(static unit => unit.HP))
        {
            if (CanHold([.. guards, unit], open))
                guards.Add(unit);
        }
        if (!guards.Remove(ego))
            return Point.None;
        field.LightUpWay(ego, lit);
        return lit.Where(open.Contains).OrderBy(ego.gridPos.ManhattanDistance)
            .FirstOrDefault(cell => CanHold(guards, open.FindAll(other => other != cell)), Point.None);
    }

    /// <summary>Whether each of these units can step on a cell of its own.</summary>
    private bool CanHold(List<Unit> guards, List<Point> cells) => guards.Count == 0
        || cells.Exists(cell => CanStepOn(guards[0], cell) && CanHold(guards[1..], cells.FindAll(other => other != cell)));

    private static int RangeOf(Unit unit) => unit.Skills.Select(static one => one.skill.Range).DefaultIfEmpty().Max();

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
