using Vellmarch.Battle.Rules;
using Vellmarch.Shared;
using Vellmarch.Shared.Tables.Battle;

namespace Vellmarch.Battle.Computer;

/// <summary>Chooses the target, the skill, and the cell to attack from.</summary>
public sealed partial class AI
{
    /// <summary>Skills with any of these are left out when a target is chosen.</summary>
    private Skill.SkillBehaviour ChooseEnemySkillFilter;

    /// <summary>
    /// Plans the best aim from where the unit will stand. What fells a foe comes first, then a skill of higher priority, whatever its
    /// effect.
    /// </summary>
    /// <param name="ego">The unit.</param>
    /// <param name="isByDamage">Rates by the damage of attacks; otherwise by the number of valid targets.</param>
    private Choice AttackEnemyByPriority(Unit ego, bool isByDamage)
    {
        Point stand = StandOf(ego);
        (Choice best, Point target) = (new Choice(), default);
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
                Choice choice = new(i, score, isByDamage && Fells(ego, stand, equipped, aim));
                int rank = Compare(ego, choice, best);

                // An attack without damage is better than none, as long as it does not hit allies.
                int least = best.Skill < 0 && isByDamage ? 0 : 1;
                if (score >= least && (rank > 0 || (rank == 0 && score >= best.Score)))
                    (best, target) = (choice, aim.Target);
            }
        }
        (currentNote.skillTarget, currentNote.skillToUseIndex) = (target, best.Skill);
        return best;
    }

    /// <summary>Plans where to stand and which target to hit from there.</summary>
    private bool ChooseEnemy(Unit ego)
    {
        (Choice best, Point cell) = (new Choice(), Point.None);
        foreach (Point stand in GetMoveCells(ego))
        {
            currentNote.moveTo = stand;
            Choice choice = AttackEnemyByPriority(ego, isByDamage: true);
            if (currentNote.HasSkillTarget && IsBetter(ego, choice, best))
                (best, cell) = (choice, stand);
        }
        // Chooses the aim again from the best cell. Without a target there is no reason to move.
        currentNote.moveTo = cell;
        if (cell.IsValid)
            AttackEnemyByPriority(ego, isByDamage: true);
        return currentNote.HasSkillTarget;
    }

    /// <summary>Compares by rank, then prefers the later skill, then the higher score.</summary>
    private static bool IsBetter(Unit ego, Choice choice, Choice than)
    {
        int rank = Compare(ego, choice, than);
        return rank > 0 || (rank == 0 && (choice.Skill > than.Skill || (choice.Skill == than.Skill && choice.Score > than.Score)));
    }

    /// <summary>
    /// Compares by what fells a foe, then by priority; above 0 when the first is better. Of two skills that fell somebody, the one that
    /// does more counts, then the one that costs less.
    /// </summary>
    private static int Compare(Unit ego, Choice choice, Choice than)
    {
        if (than.Skill < 0)
            return 1;
        if (choice.Fells != than.Fells)
            return choice.Fells ? 1 : -1;
        (EquipSkill one, EquipSkill other) = (ego.Skills[choice.Skill], ego.Skills[than.Skill]);
        if (choice.Fells && (choice.Score, -CostOf(one)).CompareTo((than.Score, -CostOf(other))) is not 0 and var better)
            return better;
        return one.skill.ComparePriority(other.skill);
    }

    /// <summary>What it costs to use a skill: 2 when it runs out, 1 when it has to rest afterwards, else nothing.</summary>
    private static int CostOf(EquipSkill equipped) => equipped.Num != EquipSkill.Unlimited ? 2 : equipped.skill.CDTime > 0 ? 1 : 0;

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

    /// <summary>Compares by score, then prefers the skill that costs less, then the stronger one.</summary>
    private static bool IsBetter(Unit ego, Strike strike, Strike than)
    {
        if (strike.Score != than.Score || than.Skill < 0)
            return strike.Score >= than.Score;
        int saved = CostOf(ego.Skills[than.Skill]) - CostOf(ego.Skills[strike.Skill]);
        return saved > 0 || (saved == 0 && GetStrongerSkillIdx(ego, than.Skill, strike.Skill) != than.Skill);
    }

    private List<int> GetAttackSkills(Unit ego) =>
        GetSkills(ego, equipped => IsReady(ego, equipped) && equipped.skill.Has(Skill.Usage.Damage));

    private bool HasFoe(Unit ego) => battle.Units.Exists(unit => unit.HP > 0 && unit.GetFaction() != ego.GetFaction());

    /// <summary>One of the unit's skills, its score for the best aim, and whether that should fell a foe.</summary>
    private readonly record struct Choice(int Skill, int Score, bool Fells)
    {
        public Choice()
            : this(-1, 0, false)
        {
        }
    }

    /// <summary>An aim of one of the unit's skills, and its score.</summary>
    private readonly record struct Strike(Point Target, int Skill, int Score)
    {
        public Strike()
            : this(default, -1, 0)
        {
        }
    }
}
