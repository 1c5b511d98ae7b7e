using Vellmarch.Battle.Rules;
using Vellmarch.Shared;
using Vellmarch.Shared.Tables.Battle;

namespace Vellmarch.Battle.Computer;

/// <summary>Which skills count, what an aim is worth, and who is the best single target.</summary>
public sealed partial class AI
{
    /// <summary>Whoever fights gives a helpful skill to itself before others.</summary>
    private const int WorthOfSelf = 10000;

    /// <summary>Shares of health that differ by less count as the same.</summary>
    private const float SameRate = 0.01f;

    private readonly BattleInfo preview = new();

    private static float HPRate(Unit unit) => (float)unit.HP / unit.MaxHP;

    /// <summary>The skill is ready, affordable, not used up and not kept from the computer; a buff may still ban it.</summary>
    private bool IsUsable(Unit ego, EquipSkill equipped) =>
        ego.CanSkillCast(equipped.skill, true) && equipped.IsAvailable && AISkillUsageAllowed(ego, equipped);

    private bool IsReady(Unit ego, EquipSkill equipped) => IsUsable(ego, equipped) && !ego.SkillIsBanned(equipped.skill);

    private bool AISkillUsageAllowed(Unit unit, EquipSkill equipped) =>
        unit.Team != (int)GameState.Turn.Player || autoUseSkill || equipped.Num == EquipSkill.Unlimited;

    /// <summary>The places of some skills in the list of a unit.</summary>
    private static List<int> GetSkills(Unit ego, Predicate<EquipSkill> which)
    {
        List<int> found = [];
        for (var i = 0; i < ego.Skills.Count; i++)
        {
            if (which(ego.Skills[i]))
                found.Add(i);
        }

        return found;
    }

    /// <summary>The later skill counts as the stronger one among equals.</summary>
    private static int GetStrongerSkillIdx(Unit unit, int one, int other)
    {
        if (one < 0 || other < 0)
            return Math.Max(one, other);
        return unit.Skills[other].skill.Power < unit.Skills[one].skill.Power ? one : other;
    }

    /// <summary>The damage that a skill should do when it is aimed from a cell, less what it does to friends.</summary>
    private int CalculateSkillDamageScore(Unit user, Point userPos, EquipSkill equipped, Aim aim)
    {
        var cast = battle.Rules.GetSwitchSkill(equipped.skill, user, userPos, aim.Target);
        var score = 0;
        foreach (var unit in UnitsOf(aim))
        {
            var damage = GetSkillDamage(user, userPos, equipped.Lv, cast, unit);
            score += unit.Team == user.Team || unit.IsFriendly(user) ? -damage : damage;
        }

        return score;
    }

    /// <summary>What a skill should do to somebody, or heal. Of the cell that it is used from only the height counts.</summary>
    private int GetSkillDamage(Unit user, Point userPos, int skillLV, Skill skill, Unit unit)
    {
        var key = (skill.id, skillLV, battle.GetGridHeight(userPos), unit);
        if (tempSkillDamage.TryGetValue(key, out var damage))
            return damage;

        if (battle.Rules.ProbeEvasion(user, unit, skill) > 0)
            damage = battle.Rules.ProbeResultValue(user, userPos, unit, unit.gridPos, skillLV, skill, true, preview);
        return tempSkillDamage[key] = damage * Math.Max(1, skill.multiHit);
    }

    /// <summary>How many an aim reaches for whom the skill is meant, less the others. Nobody is healed who is not hurt.</summary>
    private int CalculateSkillTargetScore(Unit user, Skill skill, Aim aim)
    {
        var score = 0;
        foreach (var unit in UnitsOf(aim))
        {
            if (skill.Has(Skill.Usage.Heal) && HPRate(unit) >= Wounded)
                continue;
            var isMeant = (skill.behaviour & Skill.SkillBehaviour.Support) switch
            {
                Skill.SkillBehaviour.ToTeammate => unit.IsFriendly(user),
                Skill.SkillBehaviour.ToEnemy => !unit.IsFriendly(user),
                _ => true,
            };
            score += isMeant ? 1 : -1;
            if (unit == user && user.HasMoveType(BehaviourType.DamageDealer) && skill.HasBehaviour(Skill.SkillBehaviour.ToTeammate))
                score += WorthOfSelf;
        }

        return score;
    }

    /// <summary>Keeps the best of all who can be hit alone: whom the side is after, then who has least left.</summary>
    private void OfferWeakest(Unit ego, Aim aim, int skillIndex)
    {
        if (ego.Skills[skillIndex].skill.Pattern != Skill.AttackPattern.Circle)
            return;

        foreach (var unit in UnitsOf(aim))
        {
            if (!unit.IsFriendly(ego) && (currentNote.weakestUnit is not { } weakest || IsWeaker(unit, weakest)))
                (currentNote.weakestUnit, currentNote.singleTargetSkillIndex) = (unit, skillIndex);
        }
    }

    private bool IsWeaker(Unit unit, Unit than)
    {
        if (currentNote.IsTargetUnit(unit) != currentNote.IsTargetUnit(than))
            return currentNote.IsTargetUnit(unit);
        var difference = HPRate(unit) - HPRate(than);
        return MathF.Abs(difference) <= SameRate ? unit.Deffence < than.Deffence : difference < 0;
    }
}
