using Vellmarch.Battle.Rules;
using Vellmarch.Shared;
using Vellmarch.Shared.Tables.Battle;

namespace Vellmarch.Battle.Computer;

/// <summary>Moves that are not chosen by damage.</summary>
public sealed partial class AI
{
    private static readonly Point[] Beside = [new(-1, 0), new(0, -1), new(1, 0), new(0, 1)];

    /// <summary>Plans where to stand without a target: with allies, on the spot, or nearer to the enemy.</summary>
    private void TakePosition(Unit ego)
    {
        if (ego.HasMoveType(BehaviourType.Defense))
            MoveToTeammate(ego);
        else if (!ego.HasMoveType(BehaviourType.Idle))
            MoveToward(ego);
    }

    private void MoveToTeammate(Unit ego) => currentNote.moveTo = CalculateBestGridByMoveToTeammateScore(ego, GetMoveCells(ego));

    /// <summary>The cell with most allies beside it, then the nearest to an ally, then the farthest from the enemies.</summary>
    private Point CalculateBestGridByMoveToTeammateScore(Unit ego, List<Point> cells) =>
        cells.Count == 0 ? Point.None : cells.MaxBy(cell => CalculateMoveToTeammateScore(ego, cell));

    private (int Friends, int Nearness, int Distance) CalculateMoveToTeammateScore(Unit ego, Point cell)
    {
        int friends = Beside.Count(way => field.GetUnit(cell + way) is { } unit && unit != ego && unit.IsFriendly(ego));
        (int nearest, int farthest) = (int.MaxValue, 0);
        foreach (Unit unit in battle.Units)
        {
            if (unit.HP < 1 || unit == ego)
                continue;
            int distance = cell.ManhattanDistance(unit.gridPos);
            if (unit.GetFaction() == ego.GetFaction())
                nearest = Math.Min(nearest, distance);
            else
                farthest = Math.Max(farthest, distance);
        }
        return (friends, -nearest, farthest);
    }

    /// <summary>Plans to stand where a skill helps most allies or weakens most enemies.</summary>
    private bool MoveByValidTargetAmount(Unit ego)
    {
        ChooseEnemySkillFilter = Skill.SkillBehaviour.Offense;
        Choice best = new();
        List<Point> equal = [];
        foreach (Point cell in GetMoveCells(ego))
        {
            currentNote.moveTo = cell;
            Choice choice = AttackEnemyByPriority(ego, isByDamage: false);
            if (!currentNote.HasSkillTarget)
                continue;
            if (IsBetter(ego, choice, best))
            {
                best = choice;
                equal.Clear();
            }
            if (choice == best)
                equal.Add(cell);
        }
        // Of equally good cells, defenders take the one with allies, others the one nearest to the enemy.
        List<Unit> foes = battle.Units.FindAll(unit => unit.HP > 0 && unit.GetFaction() != ego.GetFaction());
        currentNote.moveTo = ego.HasMoveType(BehaviourType.Defense) || foes.Count == 0 || equal.Count == 0
            ? CalculateBestGridByMoveToTeammateScore(ego, equal)
            : equal.MinBy(cell => foes.Min(foe => cell.ManhattanDistance(foe.gridPos)));
        if (currentNote.HasMoveTarget)
            AttackEnemyByPriority(ego, isByDamage: false);
        return currentNote.HasSkillTarget;
    }
}
