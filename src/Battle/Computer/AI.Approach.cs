using Vellmarch.Battle.Rules;
using Vellmarch.Shared;
using Vellmarch.Shared.Tables.Battle;

namespace Vellmarch.Battle.Computer;

/// <summary>Moves toward the enemy.</summary>
public sealed partial class AI
{
    /// <summary>A score above that of any reachable cell.</summary>
    private const int Unreachable = 999;

    /// <summary>Enemies whose shares of health differ by less are sorted by defence.</summary>
    private const float AlikeRate = 0.05f;

    private readonly GridAStar paths;

    /// <summary>Plans to approach an enemy, up to the distance that suits the unit's skills.</summary>
    private void MoveToward(Unit ego)
    {
        List<int> skills = GetSkills(ego, equipped => AISkillUsageAllowed(ego, equipped) && equipped.skill.Has(Skill.Usage.Damage));
        Approach(ego, GetMoveCells(ego), skills);
    }

    /// <summary>Plans to stand where an attack would do most damage, or else to come nearer.</summary>
    private void MoveTowardEnemyByDamage(Unit ego)
    {
        if (FindBestStand(ego, GetAttackSkills(ego)) is { IsValid: true } cell)
            currentNote.moveTo = cell;
        else
            MoveToward(ego);
    }

    /// <summary>Plans a move and an attack with the first skills; the weaker the unit is, the more of them it dares to use.</summary>
    private void MoveTowardEnemyByHPRate(Unit ego)
    {
        List<int> skills = GetAttackSkills(ego);
        skills.RemoveAll(index => index >= CountSkills(ego));
        List<Point> cells = GetMoveCells(ego);
        (Strike best, Point stand) = (new Strike(), Point.None);
        foreach ((Point cell, int index, Aim aim) in FindChances(ego, cells, skills))
        {
            OfferWeakest(ego, aim, index);
            Strike strike = new(aim.Target, index, CalculateSkillDamageScore(ego, cell, ego.Skills[index], aim));
            if (IsBetter(ego, strike, best))
                (best, stand) = (strike, cell);
        }
        if (best.Score > 0 || (stand.IsValid && currentNote.weakestUnit is not null))
        {
            currentNote.moveTo = stand;
            Plan(best);
            return;
        }
        Approach(ego, cells, skills);
    }

    /// <summary>
    /// Plans to go where the way to an enemy has the length the unit prefers. Without a way to any enemy it goes as near as it can to the
    /// weakest one, but not so near that it could do nothing from there.
    /// </summary>
    private void Approach(Unit ego, List<Point> cells, List<int> skills)
    {
        currentNote.ClearMove();
        List<Unit> foes = GetFoes(ego);
        if (foes.Count == 0 || skills.Count == 0 || cells.Count == 0)
            return;
        Skill last = ego.Skills[skills[^1]].skill;
        bool isMelee = skills.Exists(index => ego.Skills[index].skill.Range == 1);
        int distance = isMelee ? 1 : last.Range + (last.Pattern == Skill.AttackPattern.BombAE ? last.EffectedRange : 0);
        bool isLine = !isMelee && last.Pattern is Skill.AttackPattern.LineAE or Skill.AttackPattern.LineVAE;
        // Too near to a foe, whoever only strikes from afar is helpless, and in the way of others.
        int nearest = skills.Min(index => ego.Skills[index].skill.GetRange().Min);
        cells = cells.FindAll(cell => !foes.Exists(foe => foe.DistanceTo(foe.gridPos, cell) < nearest));
        int least = Unreachable;
        foreach ((Unit foe, List<Point> way) in FindWays(ego, foes, distance))
        {
            isLine = isLine && IsOpenAround(foe.gridPos, distance);
            foreach (Point cell in cells)
            {
                int score = isLine
                    ? EnemyAI.CalculateScoreWithLineAE(battle.Board, cell, foe.gridPos, distance)
                    : EnemyAI.CalculateScoreAdvPath(cell, way, distance);
                if (score < least && (isLine || IsBeside(ego, cell, way)))
                    (currentNote.moveTo, least) = (cell, score);
            }
        }
        if (!currentNote.HasMoveTarget && cells.Count > 0)
            currentNote.moveTo = cells.MinBy(cell => cell.ManhattanDistance(foes[0].gridPos));
    }

    /// <summary>
    /// The ways to the foes. Where friends hold all cells at the end of one, from which the unit could strike, it leads round them. If that
    /// costs more than a turn, the foe is left to them, unless there is no other.
    /// </summary>
    /// <param name="distance">From how far the unit strikes.</param>
    private List<(Unit Foe, List<Point> Way)> FindWays(Unit ego, List<Unit> foes, int distance)
    {
        List<(Unit, List<Point>)> all = [], open = [];
        foreach (Unit foe in foes)
        {
            if (paths.Search(ego.gridPos, foe.gridPos, ego.GetFaction(), ego) is not { } way)
                continue;
            all.Add((foe, way));
            bool isTaken = way.Count > distance + 1
                && way[^(distance + 1)..^1].TrueForAll(cell => field.GetUnit(cell) is { } there && there != ego);
            List<Point>? free = isTaken ? paths.Search(ego.gridPos, foe.gridPos, Faction.Invalid, ego) : way;
            if (free?.Count <= way.Count + ego.MOV)
                open.Add((foe, free));
        }
        return open.Count > 0 ? open : all;
    }

    /// <summary>Whether the walk from a cell to a way is as short as it looks, without a cliff or water between them.</summary>
    private bool IsBeside(Unit ego, Point cell, List<Point> way)
    {
        Point nearest = way.MinBy(cell.ManhattanDistance);
        return paths.Search(cell, nearest, ego.GetFaction(), ego)?.Count <= cell.ManhattanDistance(nearest) + 1;
    }

    /// <summary>
    /// When things and other units close all ways to the foes, plans to strike the first thing on the straight way, or to come nearer.
    /// </summary>
    private void BreakThrough(Unit ego)
    {
        if (battle.props.Count == 0 || GetFoes(ego) is not [var foe, ..] foes
            || foes.Exists(one => paths.Search(ego.gridPos, one.gridPos, Faction.Invalid, ego) is not null))
            return;
        List<Point> straight = paths.Search(ego.gridPos, foe.gridPos, ego.GetFaction(), null, Unit.Type.Lancer) ?? [];
        int first = straight.FindIndex(cell => field.GetProp(cell) is not null);
        if (first < 0)
            return;
        Point thing = straight[first];
        foreach (Point stand in GetMoveCells(ego))
        {
            foreach (int index in GetAttackSkills(ego))
            {
                field.LightUpSkillCells(ego, stand, ego.Skills[index].skill, aimed);
                if (!aimed.Contains(thing))
                    continue;
                currentNote.moveTo = stand;
                Plan(new Strike(thing, index, 0));
                return;
            }
        }
        currentNote.moveTo = GetMoveCells(ego).MinBy(thing.ManhattanDistance);
    }

    /// <summary>Whether the rows beside a cell are free, so that a line attack can come from any side.</summary>
    private bool IsOpenAround(Point cell, int distance)
    {
        for (int i = 1; i < distance; i++)
        {
            foreach (Point way in Beside)
            {
                if (!battle.Board.IsOpen(cell + way * i))
                    return false;
            }
        }
        return true;
    }

    /// <summary>The enemies, the one with the smallest share of health first.</summary>
    private List<Unit> GetFoes(Unit ego)
    {
        List<Unit> foes = [];
        foreach (Unit unit in battle.Units)
        {
            if (unit.HP < 1 || unit.GetFaction() == ego.GetFaction())
                continue;
            int place = foes.FindIndex(other => IsBefore(unit, other));
            foes.Insert(place < 0 ? foes.Count : place, unit);
        }
        return foes;

        static bool IsBefore(Unit unit, Unit other)
        {
            float difference = HPRate(unit) - HPRate(other);
            return MathF.Abs(difference) < AlikeRate ? unit.Deffence < other.Deffence : difference < 0;
        }
    }
}
