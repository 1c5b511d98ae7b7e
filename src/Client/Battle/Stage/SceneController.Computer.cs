using System.Collections;
using Vellmarch.Battle.Rules;
using Vellmarch.Engine;
using Vellmarch.Shared;
using Vellmarch.Shared.Tables.Battle;
using BattleResult = Vellmarch.Battle.Rules.BattleInfo.BattleResult;

namespace Vellmarch.Client.Battle.Stage;

/// <summary>Chooses for the units that the player does not lead.</summary>
public sealed partial class SceneController
{
    /// <summary>What a knock-out and an effect are worth besides the damage, as shares of somebody's full health.</summary>
    private const float WorthOfFall = 0.5f, WorthOfEffect = 0.12f;

    /// <summary>Nobody is healed for a scratch.</summary>
    private const float Scratch = 0.15f;

    private IEnumerator ActAlone(Unit unit)
    {
        MoveAIHandling = true;
        view.LookAt(Field.PlaceOf(unit.gridPos));
        page.Show(unit);
        PointOut(unit);
        (Point cell, EquipSkill? skill, Point target) = Decide(unit);
        yield return Wait.Seconds(0.25f);
        yield return Move(unit, cell);
        if (skill != null)
            yield return Use(unit, skill, target);
        unit.FinishAction();
        MoveAIHandling = false;
    }

    /// <summary>The cell, skill and target that promise most; without any, the way towards the nearest foe.</summary>
    private (Point Cell, EquipSkill? Skill, Point Target) Decide(Unit unit)
    {
        (Point Cell, EquipSkill? Skill, Point Target) best = (unit.gridPos, null, unit.gridPos);
        Point[] cells = IsSinging(unit) ? [unit.gridPos] : [.. Field.Reach(unit, GetUnit).Keys.Where(cell => Field.Fits(unit, cell, GetUnit))];
        float most = IsSinging(unit) ? WorthOfSong(unit, AliveTactics.SongSKill!) : 0;
        foreach (EquipSkill equipped in unit.Skills.Where(one => one.IsAvailable && unit.CanSkillCast(one.skill, true) && !unit.SkillIsBanned(one.skill)))
        {
            Skill skill = equipped.skill;
            if (skill.IsSong)
                Consider(unit.gridPos, unit.gridPos, AliveTactics.isSinging ? 0 : WorthOfSong(unit, skill));
            foreach (Unit other in skill.IsSong ? [] : Units.Where(other => CanHit(unit, other, skill)))
            {
                foreach (Point cell in cells)
                {
                    Point at = other == unit ? cell : Battlefield.Body(other, other.gridPos).MinBy(cell.ManhattanDistance);
                    if (Battlefield.CanAim(skill, cell, at))
                        Consider(cell, at, WorthOf(unit, skill, cell, other, at));
                }
            }

            void Consider(Point cell, Point at, float worth)
            {
                if (worth > most)
                    (most, best) = (worth, (cell, equipped, at));
            }
        }
        if (best.Skill is null && !IsSinging(unit) && Units.Exists(other => !unit.IsFriendly(other)))
            best.Cell = WayToFoes(unit, cells);
        return best;
    }

    /// <summary>What a skill promises; one that hits several counts them all.</summary>
    private float WorthOf(Unit unit, Skill skill, Point from, Unit aimed, Point at)
    {
        float worth = WorthOf(unit, skill, from, aimed);
        if (!skill.IsAOE)
            return worth;
        foreach (Unit other in Field.Hit(skill, from, at).Select(GetUnit).OfType<Unit>().Distinct())
        {
            if (other != aimed && other != unit && CanHit(unit, other, skill))
                worth += WorthOf(unit, skill, from, other);
        }
        return worth;
    }

    private float WorthOf(Unit unit, Skill skill, Point from, Unit other)
    {
        int value = rules.ProbeResultValue(unit, from, other, other == unit ? from : other.gridPos, 1, skill, true, preview);
        if (preview.Result == BattleResult.Heal)
            return other.MaxHP - other.HP < Scratch * other.MaxHP ? 0 : Math.Min(value, other.MaxHP - other.HP);
        if (preview.isDealingDamage)
            return value + (value >= other.HP ? WorthOfFall * other.MaxHP : 0);
        return rules.Tables.GetSkillProvideBuffIDList(skill).Count(buff => other.GetBuffStack(buff) == 0) * WorthOfEffect * other.MaxHP;
    }

    private float WorthOfSong(Unit singer, Skill song) =>
        Units.Where(other => other != singer && CanHit(singer, other, song)).Sum(static other => WorthOfEffect * other.MaxHP);

    /// <summary>The reachable cell from which the way on to a foe is shortest.</summary>
    private Point WayToFoes(Unit unit, Point[] cells)
    {
        Unit[] foes = [.. Units.Where(other => !unit.IsFriendly(other))];
        Dictionary<Point, Point> ways = Field.Reach(unit, unit.gridPos, int.MaxValue, static _ => null);
        Point goal = foes.Select(static foe => foe.gridPos).Where(ways.ContainsKey)
            .OrderBy(cell => Battlefield.WayTo(cell, ways).Count).FirstOrDefault(Point.None);
        return goal == Point.None
            ? cells.MinBy(cell => foes.Min(foe => cell.ManhattanDistance(foe.gridPos)))
            : Battlefield.WayTo(goal, ways).LastOrDefault(cell => cells.Contains(cell), unit.gridPos);
    }

    private bool IsSinging(Unit unit) => AliveTactics.isSinging && AliveTactics.UseUnit == unit;
}
