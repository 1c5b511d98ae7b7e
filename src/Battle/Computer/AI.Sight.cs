using Vellmarch.Battle.Rules;
using Vellmarch.Shared;
using Vellmarch.Shared.Tables.Battle;
using SkillBehaviour = Vellmarch.Shared.Tables.Battle.Skill.SkillBehaviour;

namespace Vellmarch.Battle.Computer;

/// <summary>Checks whether a unit is near enough to be attacked, helped or healed this turn.</summary>
public sealed partial class AI
{
    /// <summary>The share of health below which a unit needs healing.</summary>
    private const float Wounded = 0.9f;

    /// <summary>Plans an attack on an enemy in reach.</summary>
    private bool EnemyInSightByDamage(Unit ego)
    {
        if (FindBestStand(ego, GetAttackSkills(ego)) is { IsValid: true } cell)
            currentNote.moveTo = cell;
        AttackEnemyByDamage(ego);
        return currentNote.HasSkillTarget;
    }

    /// <summary>Whether a target is in reach of the skills that suit the unit. Only these skills are then used to choose one.</summary>
    private bool EnemyInsightByUnitType(Unit ego)
    {
        ChooseEnemySkillFilter = ego.HasMoveType(BehaviourType.Hybird) ? SkillBehaviour.ToTeammate : SkillBehaviour.Support;
        List<int> skills = GetAttackSkills(ego);
        skills.RemoveAll(index => ego.Skills[index].skill.HasBehaviour(ChooseEnemySkillFilter));
        return FindBestStand(ego, skills).IsValid;
    }

    /// <summary>Plans a skill that helps allies or weakens enemies, from where the unit will stand.</summary>
    private bool ChooseBuffTarget(Unit ego)
    {
        ChooseEnemySkillFilter = SkillBehaviour.Offense;
        AttackEnemyByPriority(ego, isByDamage: false);
        return currentNote.HasSkillTarget;
    }

    /// <summary>Plans to heal the most wounded ally in reach, and as many others with it as possible.</summary>
    private bool ConditionShouldHeal(Unit ego)
    {
        List<int> skills = GetSkills(ego, equipped =>
            IsReady(ego, equipped) && !equipped.skill.Has(Skill.Usage.Damage) && equipped.skill.Has(Skill.Usage.Heal));
        if (skills.Count == 0)
            return false;
        currentNote.Clear();
        List<Point> cells = GetMoveCells(ego);
        foreach (Unit friend in battle.Units.Where(unit => unit.HP > 0 && unit.IsFriendly(ego) && HPRate(unit) < Wounded).OrderBy(HPRate))
        {
            if (PlanToHeal(ego, friend, cells, skills))
                return true;
        }
        return false;
    }

    private bool PlanToHeal(Unit ego, Unit friend, List<Point> cells, List<int> skills)
    {
        int most = -1;
        foreach ((Point cell, int index, Aim aim) in FindChances(ego, cells, skills))
        {
            // Healing counts as damage to friends.
            int heal = -CalculateSkillDamageScore(ego, cell, ego.Skills[index], aim);
            if (heal <= most || !UnitsOf(aim).Contains(friend))
                continue;
            (most, currentNote.moveTo) = (heal, cell);
            Plan(new Strike(aim.Target, index, heal));
        }
        return currentNote.HasSkillTarget;
    }

    /// <summary>
    /// The cell from which one of the skills would do most damage; no cell without a target in reach.
    /// </summary>
    private Point FindBestStand(Unit ego, List<int> skills)
    {
        (Point best, int most) = (Point.None, -1);
        if (skills.Count == 0 || !HasFoe(ego))
            return best;
        foreach ((Point cell, int index, Aim aim) in FindChances(ego, GetMoveCells(ego), skills))
        {
            OfferWeakest(ego, aim, index);
            if (CalculateSkillDamageScore(ego, cell, ego.Skills[index], aim) is var score && score > most)
                (best, most) = (cell, score);
        }
        return most > 0 || currentNote.weakestUnit is not null ? best : Point.None;
    }

    /// <summary>All that a unit could do this turn with some of its skills: where it would stand, the skill, and the target.</summary>
    private IEnumerable<(Point Stand, int Skill, Aim Aim)> FindChances(Unit ego, List<Point> cells, List<int> skills)
    {
        foreach (Point cell in cells)
        {
            foreach (int index in skills)
            {
                Skill skill = ego.Skills[index].skill;
                if (IsOutOfMaxPredictRange(ego.gridPos.ManhattanDistance(cell), skill))
                    continue;
                Range aims = FindAims(ego, cell, skill);
                for (int i = aims.Start.Value; i < aims.End.Value; i++)
                    yield return (cell, index, allAims[i]);
            }
        }
    }
}
