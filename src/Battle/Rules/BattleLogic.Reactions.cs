using Vellmarch.Shared;
using Vellmarch.Shared.Tables.Battle;
using Effect = Vellmarch.Shared.Tables.Battle.PassiveSkill.Effect;
using TriggerTime = Vellmarch.Shared.Tables.Battle.PassiveSkill.TriggerTime;
using TypeEffect = Vellmarch.Shared.Tables.Battle.PassiveSkill.TypeEffect;

namespace Vellmarch.Battle.Rules;

/// <summary>Reactions of a unit's passive skill when the unit is hit or healed.</summary>
public sealed partial class BattleLogic
{
    /// <summary>True when a buff or a cool-down was changed; morale alone does not count.</summary>
    public bool HandleAttackedPassiveBuff(Unit? attacker, Unit? target, Skill skill, bool show)
    {
        if (attacker is null || target is null)
            return false;
        bool hasFired = false;
        if (!ReactWithBuffs(attacker, target, target, skill, Faction.Player, TriggerTime.Attacked, ref hasFired)
            || !ReactWithBuffs(attacker, target, attacker, skill, Faction.Enemy, TriggerTime.Attacked, ref hasFired))
            return false;

        ReactWithMorale(target, Faction.Neutral, isOwnSide: true);
        ReactWithMorale(target, Faction.Enemy, isOwnSide: false);
        return ReactWithCoolDowns(attacker, target, skill, TriggerTime.Attacked, ref hasFired) && ShowReaction(target, hasFired, show);
    }

    public bool HandleHealedPassiveBuff(Unit? healer, Unit? target, Skill skill, bool show)
    {
        if (healer is null || target is null)
            return false;
        bool hasFired = false;
        return ReactWithBuffs(healer, target, target, skill, Faction.Player, TriggerTime.Healed, ref hasFired)
            && ReactWithBuffs(healer, target, healer, skill, Faction.Enemy, TriggerTime.Healed, ref hasFired)
            && ReactWithCoolDowns(healer, target, skill, TriggerTime.Healed, ref hasFired)
            && ShowReaction(target, hasFired, show);
    }

    private bool ShowReaction(Unit target, bool hasFired, bool show)
    {
        if (hasFired && show)
            Battle.ShowPassiveSkill(target);
        return hasFired;
    }

    /// <summary>Gives and removes buffs. False when an effect names no buff at all: the whole reaction ends there.</summary>
    private bool ReactWithBuffs(
        Unit actor, Unit target, Unit subject, Skill skill, Faction faction, TriggerTime timing, ref bool hasFired)
    {
        foreach (Effect effect in target.passiveSkills.getPSEffects(faction, timing, PassiveSkill.Type.Buff, TypeEffect.Giving))
        {
            if (!Occurs(effect))
                continue;
            if (effect.getParam is not { } changes)
                return false;
            if (!NamesHit(effect, actor, skill) && !effect.hasSkillType(skill))
                continue;
            GiveAndTake(target, subject, changes);
            hasFired = true;
        }
        return true;
    }

    private void ReactWithMorale(Unit target, Faction faction, bool isOwnSide)
    {
        foreach (Effect effect in target.passiveSkills.getPSEffects(
            faction, TriggerTime.Attacked, PassiveSkill.Type.Morale, TypeEffect.Increase))
        {
            if (Occurs(effect))
                AddMorale(target, isOwnSide, effect.propertyAdder);
        }
    }

    /// <summary>Changes cool-downs. False when the target has no skills whose cool-down could change.</summary>
    private bool ReactWithCoolDowns(Unit actor, Unit target, Skill skill, TriggerTime timing, ref bool hasFired)
    {
        foreach (Effect effect in target.passiveSkills.getPSEffects(Faction.Player, timing, PassiveSkill.Type.Property))
        {
            if (!Occurs(effect))
                continue;
            if (target.Skills.Count == 0)
                return false;
            if (!NamesHit(effect, actor, skill))
                continue;
            ChangeCoolDowns(target, effect);
            hasFired = true;
        }
        return true;
    }

    /// <summary>Gives the buffs of a list, and removes those with a minus.</summary>
    private void GiveAndTake(Unit giver, Unit subject, int[] changes)
    {
        foreach (int buff in changes)
        {
            if (buff >= 0)
                HandleBuff(giver, subject, buff);
            else
                HandleRemoveBuff(giver, subject, -buff);
        }
    }

    /// <summary>Changes the cool-downs of the unit's skills that the effect names.</summary>
    private void ChangeCoolDowns(Unit unit, Effect effect)
    {
        foreach (EquipSkill equipped in unit.Skills)
            Change(equipped.skill);
        if (unit._naturalSkill is { } natural)
            Change(Tables.GetSkill(natural.skillID));

        void Change(Skill? skill)
        {
            if (skill is not null && (effect.param.Holds(skill.id) || effect.hasSkillType(skill)))
                unit.SetSkillCDTime(skill.id, effect.cdTime, false);
        }
    }

    /// <summary>Whether the effect names this skill or the unit that used it.</summary>
    private static bool NamesHit(Effect effect, Unit actor, Skill skill) =>
        effect.hasFactionElement(skill.Element)
        || effect.hasFactionClass(actor.UnitClass)
        || effect.hasSkillID(skill.id)
        || effect.hasFactionRace(actor.Races)
        || effect.hasUnitID(actor.UnitID)
        || (actor.ClassRow is { } kind && effect.hasFactionCluster(kind.cluster));
}
