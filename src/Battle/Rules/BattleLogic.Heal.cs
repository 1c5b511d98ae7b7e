using Vellmarch.Shared.Tables.Battle;

namespace Vellmarch.Battle.Rules;

/// <summary>Heals, and the effects of a skill's usage on them.</summary>
public sealed partial class BattleLogic
{
    public static bool isHealing(Skill skill) => skill.Has(Skill.Usage.Heal) && !skill.Has(Skill.Usage.Damage);

    /// <summary>Whether half the damage comes back as health.</summary>
    public static bool isLifeSteal(Skill skill) => skill.Has(Skill.Usage.Heal) && skill.Has(Skill.Usage.Damage);

    public static bool isPureBuff(Skill skill) =>
        skill.Has(Skill.Usage.Buff | Skill.Usage.Debuff) && !skill.Has(Skill.Usage.Damage);

    private int HealCalculator(in Strike strike)
    {
        (Unit A, Unit B, Skill skill, BattleInfo info, Dice dice) = (strike.A, strike.B, strike.Skill, strike.Info, strike.Dice);
        float power = getSkillBonus(strike);
        int healing = Attacking(info, A, B, Property.SS_Heal, dice);
        int recovery = B.GetProperty(Property.SS_Recover);
        int added = SkillAddPropertyCalculator(A, B, skill, dice);
        bool isChanged = isMyHealChange(A.passiveSkills, B, skill, dice, out float ratio, out int adder);

        float points = power * (healing + added);
        if (isChanged)
        {
            info.APassiveSkillId = A.passiveSkills.id;
            points = points * ratio + adder;
        }
        float heal = HealCalculator(points, recovery, B, dice);
        if (!A.IsFriendly(B) && isDamageChange(B.passiveSkills, Faction.Enemy, skill, dice, out float change))
        {
            info.BPassiveSkillId = B.passiveSkills.id;
            heal *= change;
        }
        Adjustment race = GetSkillRaceRatio(skill, B, new Adjustment(1, 0), dice);
        return (int)Math.Round((double)Math.Max(heal * race.Multiplier + race.Adder, 0));
    }

    /// <summary>Health from heal points: the better the target recovers, the more. Its passive skill may reduce it.</summary>
    public int HealCalculator(float healPoint, int recoverPower, Unit target, Dice dice)
    {
        float factor = 1f;
        int adder = 0;
        foreach (PassiveSkill.Effect effect in target.passiveSkills.getPSEffects(
            Faction.Enemy, PassiveSkill.TriggerTime.UsingSkill, PassiveSkill.Type.Heal, PassiveSkill.TypeEffect.Decrease))
        {
            if (!Occurs(effect, dice))
                continue;
            factor *= effect.GetRatio;
            adder += effect.propertyAdder;
        }
        RuleConstants constants = Data.Constants;
        return (int)(Math.Max(healPoint, 0) * constants.healRate
            * (Math.Max(recoverPower, 0) / constants.recoverRate + 1) * factor + adder);
    }
}
