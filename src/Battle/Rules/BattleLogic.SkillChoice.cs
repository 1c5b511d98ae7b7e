using Vellmarch.Shared;
using Vellmarch.Shared.Tables.Battle;
using Condition = Vellmarch.Shared.Tables.Battle.Skill.Condition;
using TypeEffect = Vellmarch.Shared.Tables.Battle.PassiveSkill.TypeEffect;

namespace Vellmarch.Battle.Rules;

/// <summary>Chooses the skill that acts, which is not always the chosen one.</summary>
public sealed partial class BattleLogic
{
    /// <summary>The chase points used for a missing target.</summary>
    private const int NobodysChasePoints = 999;

    /// <summary>The skill with which a unit counters: the one that its passive skill names, or the usual one.</summary>
    public Skill? GetCounterSkill(Unit unit, Dice dice) => Tables.GetSkill(
        SkillOfPassive(unit, PassiveSkill.TriggerTime.Countering, PassiveSkill.Type.Damage, dice) ?? Tables.CounterSkillIndex);

    /// <summary>The skill with which a unit joins in an attack.</summary>
    public Skill? GetComboSkill(Unit unit, bool isShooting, Dice dice) => Tables.GetSkill(
        SkillOfPassive(unit, PassiveSkill.TriggerTime.UsingSkill, PassiveSkill.Type.Special, dice)
        ?? (isShooting ? Tables.ComboShootSkillIndex : Tables.ComboSkillIndex));

    /// <summary>
    /// Resolves a switch skill to one of the skills in its list: by distance, or by values of the user or the target. Any other skill is
    /// returned unchanged.
    /// </summary>
    public Skill GetSwitchSkill(Skill skill, Unit? user, Point from, Point target)
    {
        if (!skill.IsSwitchSkill || user is null)
            return skill;
        if (skill.sBuffIDs.Length == 0)
            return Warn(skill, " don't have sBuffIDs?");
        if (skill.affectType.Length == 0)
            return Warn(skill, " don't have affectType?");
        if (skill.affectType[0] == Skill.AffectType.buff)
        {
            int distance = from.ManhattanDistance(target) - 1;
            if (distance < 0)
                Log.Error("The distance between User & Target is 0?????");
            return Candidate(skill, Math.Clamp(distance, 0, skill.sBuffIDs.Length - 1), skill);
        }
        Unit? subject = skill.affectType[0] == Skill.AffectType.sbuff ? user : Battle.GetUnit(target);
        if (skill.affectProperty is [var first, ..] && skill.affectValue is [var value, ..]
            && (int)first is >= Condition.Gender and <= Condition.Side)
            return Candidate(skill, subject is not null && Is(subject, (int)first, value, user) ? 1 : 0, skill);

        return skill.affectType[0] > Skill.AffectType.both
            ? Warn(skill, " has wrong affectType?")
            : SwitchByValues(skill, subject, Candidate(skill, 0, skill));
    }

    /// <summary>Replaces a skill by its trigger skill when the required stack or other condition is met.</summary>
    public bool GetTriggerSkillByBuff(ref Skill skill, Unit user, Unit? target)
    {
        if (skill.triggerSkillProbe == 0)
            return false;
        (int code, Unit? subject) = skill.sStackBuff >= 0 ? (skill.sStackBuff, user) : (skill.stackBuff, target);
        if (code < 0 || subject is null || FindTrigger(skill, code, subject, user, target) is not { } trigger)
            return false;
        skill = trigger;
        return true;
    }

    private int? SkillOfPassive(Unit unit, PassiveSkill.TriggerTime timing, PassiveSkill.Type type, Dice dice)
    {
        PassiveSkill.Effect? effect = unit.passiveSkills.getPSEffect(Faction.Player, timing, type, TypeEffect.Other);
        return effect is not null && Occurs(effect, dice) && effect.getTargetParam(0) is >= 0 and var id ? id : null;
    }

    /// <summary>Chooses a skill by the last value that the subject reaches.</summary>
    private Skill SwitchByValues(Skill skill, Unit? subject, Skill chosen)
    {
        if (skill.affectProperty.Length == 0 || skill.affectValue.Length == 0)
            return Warn(skill, " don't have affectProperty or affectValue?", chosen);
        for (int i = 0; i < skill.affectProperty.Length; i++)
        {
            if (i >= skill.affectValue.Length)
                return Warn(skill, " has wrong affectValue?", chosen);
            Property property = skill.affectProperty[i];
            bool isChasePoint = property == Property.ChasePoint;
            int value = subject?.GetProperty(property) ?? (isChasePoint ? NobodysChasePoints : -1);
            if (isChasePoint ? value <= skill.affectValue[i] : value >= skill.affectValue[i])
                chosen = Candidate(skill, i + 1, chosen);
        }
        return chosen;
    }

    private Skill Candidate(Skill skill, int index, Skill otherwise) =>
        (index < skill.sBuffIDs.Length ? Tables.GetSkill(skill.sBuffIDs[index]) : null)
        ?? Warn(skill, " has wrong sBuffIDs?", otherwise);

    private static Skill Warn(Skill skill, string what, Skill? instead = null)
    {
        Log.Warning($"SwitchS_Skill id:{skill.id}{what}");
        return instead ?? skill;
    }

    private Skill? FindTrigger(Skill skill, int code, Unit subject, Unit user, Unit? target)
    {
        // With several steps, the highest one that is met counts.
        if (skill.requireStackArray.Length > 0 && skill.triggerSkillArray.Length > 0)
        {
            for (int i = skill.requireStackArray.Length - 1; i >= 0; i--)
            {
                if (i < skill.triggerSkillArray.Length && IsMet(skill.requireStackArray[i]))
                    return Tables.GetSkill(skill.triggerSkillArray[i]);
            }
            return null;
        }
        bool needsStack = code < Condition.Gender;
        return (!needsStack || skill.requireStack >= 1) && IsMet(skill.requireStack) ? Tables.GetSkill(skill.triggerSkill) : null;

        bool IsMet(int required) => code switch
        {
            Condition.ChasePoints => subject.chasePoint <= (required == Condition.ChasePoints ? subject.maxChasePoint : required),
            Condition.Side => target is not null && Is(target, code, required, user),
            >= Condition.Gender => Is(subject, code, required, user),
            _ => subject.GetBuffStack(code) >= required,
        };
    }

    private static bool Is(Unit subject, int condition, int value, Unit user) => condition switch
    {
        Condition.Gender => subject.gender == value,
        Condition.Cluster => subject.UnitCluster == value,
        Condition.Race => subject.IsRace(value),
        Condition.Element => (int)subject.UnitElement == value,
        Condition.Side => value == (user.IsFriendly(subject) ? 1 : 2),
        _ => false,
    };
}
