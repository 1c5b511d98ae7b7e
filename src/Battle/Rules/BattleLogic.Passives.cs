using Vellmarch.Shared.Tables.Battle;
using Effect = Vellmarch.Shared.Tables.Battle.PassiveSkill.Effect;
using TriggerTime = Vellmarch.Shared.Tables.Battle.PassiveSkill.TriggerTime;
using TypeEffect = Vellmarch.Shared.Tables.Battle.PassiveSkill.TypeEffect;

namespace Vellmarch.Battle.Rules;

/// <summary>
/// How passive skills change damage, heals and elements. Use Player for the acting unit's passive skill, Enemy for the target's. Ratios
/// start at 1.
/// </summary>
public sealed partial class BattleLogic
{
    /// <summary>Changes of an element's advantage: one roll for each effect that names the element.</summary>
    private bool isElementChange(PassiveSkill passive, Faction faction, Element element, Dice dice, out float ratio)
    {
        ratio = 1;
        bool isChanged = false;
        foreach (Effect effect in passive.getPSEffects(faction, TriggerTime.UsingSkill, PassiveSkill.Type.Element))
        {
            if (!effect.hasElement(element) || !Occurs(effect, dice))
                continue;
            ratio += effect.GetRatio - 1;
            isChanged = true;
        }
        return isChanged;
    }

    /// <summary>Changes of damage: one roll for each effect, whether it names the skill or not.</summary>
    private bool isDamageChange(PassiveSkill passive, Faction faction, Skill skill, Dice dice, out float ratio)
    {
        ratio = 1;
        bool isChanged = false;
        foreach (Effect effect in passive.getPSEffects(faction, TriggerTime.UsingSkill, PassiveSkill.Type.Damage))
        {
            if (!Occurs(effect, dice) || !effect.IsForSkill(skill))
                continue;
            ratio += effect.GetRatio - 1;
            isChanged = true;
        }
        return isChanged;
    }

    /// <summary>Changes of a heal by the healer's passive skill. Unlike damage, each effect adds its whole ratio.</summary>
    public bool isMyHealChange(PassiveSkill passive, Unit target, Skill skill, Dice dice, out float ratio, out int adder)
    {
        ratio = 1;
        adder = 0;
        bool isChanged = false;
        foreach (Effect effect in passive.getPSEffects(Faction.Player, TriggerTime.UsingSkill, PassiveSkill.Type.Heal))
        {
            if (!Occurs(effect, dice))
                continue;
            if (!NamesUnit(effect, target, target.UnitElement) && !effect.IsForSkill(skill))
                continue;
            ratio += effect.GetRatio;
            adder += effect.propertyAdder;
            isChanged = true;
        }
        return isChanged;
    }

    /// <summary>Whether the target takes no damage from the skill at all.</summary>
    public bool isImmuneEnemyDamage(PassiveSkill passive, Skill skill, Dice dice)
    {
        if (DamageImmunity(passive) is not { } effect)
            return false;
        // An effect that names the skill's group gets a second roll when the first one fails.
        if ((effect.hasSkillType(skill) || effect.hasTargetID(skill.id)) && Occurs(effect, dice))
            return true;
        return effect.skillTypeList is not null && Occurs(effect, dice) && NamesGroup(passive, effect, skill);
    }

    public bool PossibleImmuneDamage(PassiveSkill passive, Skill skill) =>
        DamageImmunity(passive) is { } effect && Occurs(effect, Dice.OnlyCertain)
        && (effect.hasSkillType(skill) || effect.hasTargetID(skill.id));

    /// <summary>Whether heals hurt the target: one roll for each effect that says so.</summary>
    public bool isHealGiveDamage(PassiveSkill passive, Dice dice)
    {
        foreach (Effect effect in passive.getPSEffects(Faction.Enemy, TriggerTime.UsingSkill, PassiveSkill.Type.Damage, TypeEffect.Other))
        {
            if (effect.HealUsage && Occurs(effect, dice))
                return true;
        }
        return false;
    }

    private static Effect? DamageImmunity(PassiveSkill passive) =>
        passive.getPSEffect(Faction.Enemy, TriggerTime.UsingSkill, PassiveSkill.Type.Damage, TypeEffect.Immune);

    private static bool NamesGroup(PassiveSkill passive, Effect immunity, Skill skill)
    {
        if (immunity.skillTypeList is [var first, ..])
            return first == skill.Group;
        Log.Error($"PSkill {passive.id}, no skTypeList");
        return false;
    }

    /// <summary>Whether the effect names the unit by its element, class, race, kind or cluster.</summary>
    private static bool NamesUnit(Effect effect, Unit unit, Element element) =>
        effect.hasFactionElement(element)
        || effect.hasFactionClass(unit.UnitClass)
        || effect.hasFactionRace(unit.Races)
        || effect.hasUnitID(unit.UnitID)
        || effect.hasFactionCluster(unit.UnitCluster);
}
