using Vellmarch.Battle.Rules;
using Vellmarch.Shared;
using Vellmarch.Shared.Rules;
using Vellmarch.Shared.Tables.Battle;
using Turn = Vellmarch.Battle.Rules.GameState.Turn;
using Whereabouts = Vellmarch.Battle.UnitSaveData.Whereabouts;

namespace Vellmarch.Battle;

/// <summary>Chests lie where the company can open them.</summary>
public sealed partial class StageSetUp
{
    /// <summary>Puts chests on free cells to which the company can walk.</summary>
    private void ScatterChests()
    {
        if (party.chests < 1)
            return;
        Random random = Draws.For($"chests {party.randTableSeed}");
        List<Point> free = FindPlacesForChests();
        for (int i = 0; i < party.chests && free.Count > 0; i++)
        {
            int place = random.Next(free.Count);
            settings.Chests.Add(free[place]);
            free.RemoveAt(place);
        }
    }

    private bool Covers(UnitSaveData unit, Point cell)
    {
        int reach = (data.GetUnitData(unit.ID)?.size ?? 1) / 2;
        return Math.Abs(cell.X - unit.gridPos.X) <= reach && Math.Abs(cell.Y - unit.gridPos.Y) <= reach;
    }

    private List<Point> FindPlacesForChests()
    {
        UnitSaveData[] placed = [.. settings.units.Where(static unit => unit.where == Whereabouts.Field)];
        Board board = new(quest);
        LitCells field = new(board);
        List<Point> near = [], reached = [];
        foreach (Point start in placed.Where(static unit => unit.team == (int)Turn.Player).Select(static unit => unit.gridPos))
        {
            if (reached.Contains(start))
                continue;
            // Neither foes nor things are in the way for long.
            field.LightUpCells(start, new Point(0, board.Cells.Length), (int)Turn.Player, GridSelectionFlag.Ordinary, null, near);
            reached.AddRange(near);
        }
        // Whoever reaches a goal has won, and opens nothing there.
        IEnumerable<Point> goals = QuestCondition.Of(quest).Conditions
            .Where(static one => one.Type == QuestConditionType.OccupySpot).SelectMany(static one => QuestCondition.Cells(one.Values));
        IEnumerable<Point> things = (quest.props ?? []).Select(static thing => new Point(thing.x, thing.y));
        return [.. reached.Distinct().Except(goals).Except(things).Where(cell => !Array.Exists(placed, unit => Covers(unit, cell)))];
    }
}
