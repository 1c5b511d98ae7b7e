using Vellmarch.Battle.Rules;
using Vellmarch.Shared;
using Vellmarch.Shared.Tables.Battle;
using AttackPattern = Vellmarch.Shared.Tables.Battle.Skill.AttackPattern;

namespace Vellmarch.Battle.Computer;

/// <summary>The goals of a side in a stage, and the way there.</summary>
public sealed partial class AI
{
    /// <summary>
    /// Sets the goals: the enemy attacks what the player must protect; the player's side goes for the units it must defeat and the cells it
    /// must take. Of the player's own units, only the one nearest to such a cell goes there, or whoever can take the last one. Nobody walks
    /// past foes to a cell that is still too far: who can strike does that first.
    /// </summary>
    private void SetupAITargets(Unit ego)
    {
        currentNote.targetCells.Clear();
        currentNote.targetUnits.Clear();
        if (ego.GetFaction() == Faction.Neutral)
            return;
        (QuestConditionType toReach, QuestConditionType toFell) = ego.GetFaction() == Faction.Player
            ? (QuestConditionType.OccupySpot, QuestConditionType.Assassinate)
            : (QuestConditionType.DefendSpot, QuestConditionType.DefendVIP);
        bool isOwn = ego.Side == GameState.Turn.Player;
        foreach ((QuestConditionType type, int[] values) in battle.questConditions.Conditions)
        {
            if (type == toReach)
            {
                Point[] cells = [.. QuestCondition.Cells(values)];
                currentNote.targetCells.AddRange(cells.Where(cell => !isOwn || IsKeeperOf(ego, cell, cells)));
            }
            else if (type == toFell)
            {
                IEnumerable<Unit> targets = values.SelectMany(id => QuestCondition.UnitsMeant(battle, type, id));
                currentNote.targetUnits.AddRange(targets.Where(static unit => unit.HP > 0).OrderBy(static unit => unit.HP));
            }
        }
        if (!isOwn || currentNote.targetCells.Count == 0)
            return;
        if (!GetMoveCells(ego).Exists(currentNote.targetCells.Contains) && FindBestStand(ego, GetAttackSkills(ego)).IsValid)
            currentNote.targetCells.Clear();
        else
            currentNote.targetUnits.Clear();
        currentNote.ClearSkill();
    }

    /// <summary>Whether the unit is the nearest of all that do not stand on another of these cells, or can take the last one.</summary>
    private bool IsKeeperOf(Unit ego, Point cell, Point[] all)
    {
        IEnumerable<Unit> free = battle.Units.Where(
            unit => unit.HP > 0 && unit.Side == ego.Side && (unit.gridPos == cell || !all.Contains(unit.gridPos)));
        if (free.MinBy(unit => unit.gridPos.ManhattanDistance(cell)) == ego)
            return true;
        bool isLast = Array.TrueForAll(
            all, other => other == cell || (field.GetUnit(other) is { } there && there != ego && there.IsFriendly(ego)));
        field.LightUpWay(ego, lit);
        return isLast && lit.Contains(cell);
    }

    /// <summary>
    /// Plans to walk to a goal and to attack from there: a unit that is a goal, a unit in the way, or else where it does most damage.
    /// </summary>
    private void MoveTowardGoalVer222(Unit ego)
    {
        if (currentNote.targetCells.Count == 0 && currentNote.targetUnits.Count == 0)
            return;
        List<Point> cells = [ego.gridPos, .. GetMoveCells(ego)];
        List<Point> goals = GetGoals(ego);
        List<PredictCandidate> candidates = GetCandidates(ego);

        // Of several goals with a way, the last one counts.
        for (int i = goals.Count - 1; i >= 0 && !currentNote.HasMoveTarget; i--)
        {
            if (paths.Search(ego.gridPos, goals[i], ego.GetFaction(), null) is { } way)
            {
                currentNote.moveTo = cells.OrderBy(cell => EnemyAI.CalculateScoreAdvPath(cell, way, 0))
                    .FirstOrDefault(cell => IsBeside(ego, cell, way), Point.None);
            }
        }
        // Without a way, whoever closes it is the goal.
        if (!currentNote.HasMoveTarget)
            Approach(ego, cells, GetAttackSkills(ego));
        if (!currentNote.HasMoveTarget)
            currentNote.moveTo = cells.MinBy(cell => cell.ManhattanDistance(candidates[0].candidate));
        StrikeOnTheWay(ego, candidates);
    }

    /// <summary>The cells that the side wants to reach, and those from which the unit could attack its goals.</summary>
    private List<Point> GetGoals(Unit ego)
    {
        List<Point> goals = [.. currentNote.targetCells];
        List<Skill> skills = GetAttackSkills(ego).ConvertAll(index => ego.Skills[index].skill);
        if (skills.Count == 0)
            return goals;
        // A unit that can only attack in a line wants to stand in one.
        bool isLine = skills.TrueForAll(IsLine);
        if (isLine)
            skills.RemoveRange(1, skills.Count - 1);
        else
            skills.RemoveAll(IsLine);
        (int least, int most) = (skills.Min(static skill => skill.Range), skills.Max(static skill => skill.Range));
        foreach (Unit target in currentNote.targetUnits)
        {
            foreach (Point cell in EnemyAI.GetRawPosInRange(target.gridPos, most, least))
            {
                bool isInLine = cell.X == target.gridPos.X || cell.Y == target.gridPos.Y;
                if (battle.Board.IsInside(cell) && field.GetUnit(cell) is null && (isInLine || !isLine))
                    goals.Add(cell);
            }
        }
        return goals;

        static bool IsLine(Skill skill) => skill.Pattern is AttackPattern.LineAE or AttackPattern.LineVAE;
    }

    /// <summary>The goals themselves, the nearest by its way first.</summary>
    private List<PredictCandidate> GetCandidates(Unit ego)
    {
        IEnumerable<Point> cells = currentNote.targetCells.Concat(currentNote.targetUnits.Select(static unit => unit.gridPos));
        return
        [
            .. cells.Select(cell => new PredictCandidate(cell, paths.Search(ego.gridPos, cell, ego.GetFaction(), ego)))
                .OrderBy(static one => one.path?.Count ?? int.MaxValue),
        ];
    }

    private void StrikeOnTheWay(Unit ego, List<PredictCandidate> candidates)
    {
        List<Point> flyPath = paths.Search(ego.gridPos, candidates[0].candidate, ego.GetFaction(), null, Unit.Type.Lancer) ?? [];
        (Strike atGoal, Strike inTheWay, Strike most) = (new Strike(), new Strike(), new Strike());
        int order = int.MaxValue;
        foreach (int index in GetAttackSkills(ego))
        {
            foreach (Aim aim in GetUnitInSkillRange(ego, currentNote.moveTo, ego.Skills[index].skill))
            {
                Strike strike = new(aim.Target, index, CalculateSkillDamageScore(ego, currentNote.moveTo, ego.Skills[index], aim));
                int goal = candidates.FindIndex(one => IsFoeHit(ego, aim, one.candidate));
                if (goal >= 0 && goal <= order && IsBetter(ego, strike, atGoal))
                    (atGoal, order) = (strike, goal);
                if (flyPath.Exists(cell => IsFoeHit(ego, aim, cell)) && IsBetter(ego, strike, inTheWay))
                    inTheWay = strike;
                if (IsBetter(ego, strike, most))
                    most = strike;
            }
        }
        // The plain attack is not used on units in the way, but where it does most damage.
        Plan(atGoal.Skill >= 0 ? atGoal : inTheWay.Skill > 0 ? inTheWay : most);
    }

    private bool IsFoeHit(Unit ego, Aim aim, Point cell)
    {
        foreach (Unit unit in UnitsOf(aim))
        {
            if (unit.gridPos == cell && !unit.IsFriendly(ego))
                return true;
        }
        return false;
    }

    /// <summary>A goal, and the way of the unit to it if there is one.</summary>
    private readonly record struct PredictCandidate(Point candidate, List<Point>? path);
}
