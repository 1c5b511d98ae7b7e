using Vellmarch.Battle.Rules;
using Vellmarch.Shared;
using Vellmarch.Shared.Tables.Battle;

namespace Vellmarch.Battle.Computer;

/// <summary>Rates skills and aims, and finds the best single target.</summary>
public sealed partial class AI
{
    /// <summary>A fighter uses a helpful skill on itself before others.</summary>
    private const int WorthOfSelf = 10000;

    /// <summary>Odds per mille that always succeed.</summary>
    private const int Certain = 1000;

    /// <summary>Shares of health that differ by less count as the same.</summary>
    private const float SameRate = 0.01f;

    private readonly BattleInfo preview = new();

    private static float HPRate(Unit unit) => (float)unit.HP / unit.MaxHP;

    /// <summary>Whether the computer can use the skill now, and may.</summary>
    private bool IsReady(Unit ego, EquipSkill equipped) =>
        ego.WhyNot(equipped) is Obstacle.None && !ego.IsSkillAICastRestriction(equipped.skill) && AISkillUsageAllowed(ego, equipped);

    private bool AISkillUsageAllowed(Unit unit, EquipSkill equipped) =>
        unit.Side != GameState.Turn.Player || autoUseSkill || equipped.Num == EquipSkill.Unlimited;

    /// <summary>The indexes of the matching skills in a unit's list.</summary>
    private static List<int> GetSkills(Unit ego, Predicate<EquipSkill> which)
    {
        List<int> found = [];
        for (int i = 0; i < ego.Skills.Count; i++)
        {
            if (which(ego.Skills[i]))
                found.Add(i);
        }
        return found;
    }

    /// <summary>The stronger of two skills; of equal ones the later.</summary>
    private static int GetStrongerSkillIdx(Unit unit, int one, int other)
    {
        if (one < 0 || other < 0)
            return Math.Max(one, other);
        return unit.Skills[other].skill.Power < unit.Skills[one].skill.Power ? one : other;
    }

    /// <summary>The damage that a skill should do when it is aimed from a cell, less what it does to friends.</summary>
    private int CalculateSkillDamageScore(Unit user, Point userPos, EquipSkill equipped, Aim aim)
    {
        Skill cast = battle.Rules.GetSwitchSkill(equipped.skill, user, userPos, aim.Target);
        int score = 0;
        foreach (Unit unit in UnitsOf(aim))
        {
            int damage = GetSkillDamage(user, userPos, equipped.Lv, cast, unit);
            score += unit.Team == user.Team || unit.IsFriendly(user) ? -damage : damage;
        }
        return score;
    }

    /// <summary>
    /// What a skill should achieve against a unit, or for one: the health that it takes or gives back, by the chance to hit. Whoever falls
    /// counts more, since it doesn't strike back. Of the user's cell only the height counts.
    /// </summary>
    private int GetSkillDamage(Unit user, Point userPos, int skillLV, Skill skill, Unit unit)
    {
        (int id, int skillLV, float, Unit unit) key = (skill.id, skillLV, battle.GetGridHeight(userPos), unit);
        if (tempSkillDamage.TryGetValue(key, out int damage))
            return damage;
        int odds = Math.Clamp(battle.Rules.ProbeEvasion(user, unit, skill), 0, Certain);
        if (odds > 0)
        {
            damage = battle.Rules.ProbeResultValue(user, userPos, unit, unit.gridPos, skillLV, skill, true, preview);
            // Previews name no number for what fells at once.
            if (preview.isSuddenDeath)
                damage = unit.HP;
        }
        damage *= Math.Max(1, skill.multiHit);
        if (BattleLogic.isHealing(skill))
            damage = Math.Min(damage, unit.MaxHP - unit.HP);
        else if (damage >= unit.HP && !IsDrawnTo(user, unit))
            damage = unit.HP + unit.MaxHP;
        return tempSkillDamage[key] = (int)((long)damage * odds / Certain);
    }

    /// <summary>Whether a taunt draws the unit to another one, whatever its blows do there.</summary>
    private static bool IsDrawnTo(Unit unit, Unit taunter) =>
        unit.buffs.Exists(buff => buff.type == Buff.Type.Taunt && buff.UniqueBattleFieldIDFrom == taunter.UniqueBattleFieldID);

    /// <summary>Whether an aim should fell a foe.</summary>
    private bool Fells(Unit user, Point userPos, EquipSkill equipped, Aim aim)
    {
        Skill cast = battle.Rules.GetSwitchSkill(equipped.skill, user, userPos, aim.Target);
        foreach (Unit unit in UnitsOf(aim))
        {
            if (!unit.IsFriendly(user) && GetSkillDamage(user, userPos, equipped.Lv, cast, unit) > unit.HP)
                return true;
        }
        return false;
    }

    /// <summary>
    /// How many valid targets an aim reaches, less the other units. Unhurt units do not count for heals, nor those without a bad buff for
    /// what takes these away.
    /// </summary>
    private int CalculateSkillTargetScore(Unit user, Skill skill, Aim aim)
    {
        int score = 0;
        foreach (Unit unit in UnitsOf(aim))
        {
            if ((skill.Has(Skill.Usage.Heal) && HPRate(unit) >= Wounded)
                || (skill.Has(Skill.Usage.ClearDebuff) && !unit.buffs.Exists(static buff => buff.IsDebuff)))
                continue;
            bool isMeant = (skill.behaviour & Skill.SkillBehaviour.Support) switch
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

    /// <summary>Keeps the best of all targets that can be hit alone: first units that are goals, then the one with least health.</summary>
    private void OfferWeakest(Unit ego, Aim aim, int skillIndex)
    {
        if (ego.Skills[skillIndex].skill.Pattern != Skill.AttackPattern.Circle)
            return;
        foreach (Unit unit in UnitsOf(aim))
        {
            if (!unit.IsFriendly(ego) && (currentNote.weakestUnit is not { } weakest || IsWeaker(unit, weakest)))
                (currentNote.weakestUnit, currentNote.singleTargetSkillIndex) = (unit, skillIndex);
        }
    }

    private bool IsWeaker(Unit unit, Unit than)
    {
        if (currentNote.IsTargetUnit(unit) != currentNote.IsTargetUnit(than))
            return currentNote.IsTargetUnit(unit);
        float difference = HPRate(unit) - HPRate(than);
        return MathF.Abs(difference) <= SameRate ? unit.Deffence < than.Deffence : difference < 0;
    }
}
