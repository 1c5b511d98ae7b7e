using Vellmarch.Battle.Rules;
using Vellmarch.Shared;
using Vellmarch.Shared.Tables.Battle;

namespace Vellmarch.Battle.Computer;

/// <summary>Chooses the target, the skill, and the cell to attack from.</summary>
public sealed partial class AI
{
    /// <summary>Skills with any of these are left out when a target is chosen.</summary>
    private Skill.SkillBehaviour ChooseEnemySkillFilter;

    /// <summary>Plans the best aim from where the unit will stand. A skill of higher priority comes first, whatever its effect.</summary>
    /// <param name="ego">The unit.</param>
    /// <param name="isByDamage">Rates by the damage of attacks; otherwise by the number of valid targets.</param>
    /// <returns>What the aim is worth.</returns>
    private int AttackEnemyByPriority(Unit ego, bool isByDamage)
    {
        Point stand = StandOf(ego);
        (int most, int best, Point target) = (0, -1, default(Point));
        for (int i = 0; i < ego.Skills.Count; i++)
        {
            EquipSkill equipped = ego.Skills[i];
            Skill skill = equipped.skill;
            if (!IsReady(ego, equipped) || (isByDamage && !skill.Has(Skill.Usage.Damage)) || skill.HasBehaviour(ChooseEnemySkillFilter))
                continue;
            foreach (Aim aim in GetUnitInSkillRange(ego, stand, skill))
            {
                if (isByDamage)
                    OfferWeakest(ego, aim, i);
                int score = isByDamage
                    ? CalculateSkillDamageScore(ego, stand, equipped, aim)
                    : CalculateSkillTargetScore(ego, battle.Rules.GetSwitchSkill(skill, ego, stand, aim.Target), aim);
                int rank = best < 0 ? 1 : skill.ComparePriority(ego.Skills[best].skill);

                // An attack without damage is better than none, as long as it does not hit allies.
                int least = best < 0 && isByDamage ? 0 : 1;
                if (score >= least && (rank > 0 || (rank == 0 && score >= most)))
                    (most, best, target) = (score, i, aim.Target);
            }
        }
        (currentNote.skillTarget, currentNote.skillToUseIndex) = (target, best);
        return most;
    }

    /// <summary>Plans where to stand and which target to hit from there.</summary>
    private bool ChooseEnemy(Unit ego)
    {
        (int most, int best, Point cell) = (0, -1, Point.None);
        foreach (Point stand in GetMoveCells(ego))
        {
            currentNote.moveTo = stand;
            int score = AttackEnemyByPriority(ego, isByDamage: true);
            if (currentNote.HasSkillTarget && IsBetter(ego, currentNote.skillToUseIndex, score, best, most))
                (most, best, cell) = (score, currentNote.skillToUseIndex, stand);
        }
        // Chooses the aim again from the best cell. Without a target there is no reason to move.
        currentNote.moveTo = cell;
        if (cell.IsValid)
            AttackEnemyByPriority(ego, isByDamage: true);
        return currentNote.HasSkillTarget;
    }

    /// <summary>Compares by priority, then prefers the later skill, then the higher score.</summary>
    private static bool IsBetter(Unit ego, int index, int score, int best, int most)
    {
        if (best < 0)
            return true;
        int rank = ego.Skills[index].skill.ComparePriority(ego.Skills[best].skill);
        return rank > 0 || (rank == 0 && index > best) || (index == best && score > most);
    }

    /// <summary>Plans the attack that should do most damage from where the unit will stand.</summary>
    private void AttackEnemyByDamage(Unit ego)
    {
        if (!HasFoe(ego))
        {
            currentNote.ClearMove();
            return;
        }
        Point stand = StandOf(ego);
        Strike best = new();
        foreach (int index in GetAttackSkills(ego))
        {
            foreach (Aim aim in GetUnitInSkillRange(ego, stand, ego.Skills[index].skill))
            {
                OfferWeakest(ego, aim, index);
                if (!battle.Rules.GetSwitchSkill(ego.Skills[index].skill, ego, stand, aim.Target).Has(Skill.Usage.Damage))
                    continue;
                Strike strike = new(aim.Target, index, CalculateSkillDamageScore(ego, stand, ego.Skills[index], aim));
                if (IsBetter(ego, strike, best))
                    best = strike;
            }
        }
        if (best.Score > 0 || currentNote.weakestUnit is not null)
            Plan(best);
    }

    private void Plan(Strike strike) => (currentNote.skillTarget, currentNote.skillToUseIndex) = (strike.Target, strike.Skill);

    /// <summary>Compares by score, then prefers the stronger skill.</summary>
    private static bool IsBetter(Unit ego, Strike strike, Strike than) =>
        strike.Score > than.Score || (strike.Score == than.Score && GetStrongerSkillIdx(ego, than.Skill, strike.Skill) != than.Skill);

    private List<int> GetAttackSkills(Unit ego) =>
        GetSkills(ego, equipped => IsReady(ego, equipped) && equipped.skill.Has(Skill.Usage.Damage));

    private bool HasFoe(Unit ego) => battle.Units.Exists(unit => unit.HP > 0 && unit.GetFaction() != ego.GetFaction());

    /// <summary>An aim of one of the unit's skills, and its score.</summary>
    private readonly record struct Strike(Point Target, int Skill, int Score)
    {
        public Strike()
            : this(default, -1, 0)
        {
        }
    }
}
