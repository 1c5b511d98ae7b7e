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
        var (A, B, skill, info, isProbe) = (strike.A, strike.B, strike.Skill, strike.Info, strike.IsProbe);
        var power = getSkillBonus(strike);
        var healing = Attacking(info, A, B, Property.SS_Heal, isProbe);
        var recovery = B.GetProperty(Property.SS_Recover);
        var added = SkillAddPropertyCalculator(A, B, skill, isProbe);
        var isChanged = isMyHealChange(A.passiveSkills, B, skill, isProbe, out var ratio, out var adder);

        var points = power * (healing + added);
        if (isChanged)
        {
            info.APassiveSkillId = A.passiveSkills.id;
            points = points * ratio + adder;
        }

        float heal = HealCalculator(points, recovery, B, isProbe);
        if (!A.IsFriendly(B) && isDamageChange(B.passiveSkills, Faction.Enemy, skill, isProbe, out var change))
        {
            info.BPassiveSkillId = B.passiveSkills.id;
            heal *= change;
        }

        var race = GetSkillRaceRatio(skill, B, new Adjustment(1, 0), isProbe);
        return (int)Math.Round((double)Math.Max(heal * race.Multiplier + race.Adder, 0));
    }

    /// <summary>Health from heal points: the better the target recovers, the more. Its passive skill may reduce it.</summary>
    public int HealCalculator(float healPoint, int recoverPower, Unit target, bool isProbe)
    {
        var factor = 1f;
        var adder = 0;
        foreach (var effect in target.passiveSkills.getPSEffects(
            Faction.Enemy, PassiveSkill.TriggerTime.UsingSkill, PassiveSkill.Type.Heal, PassiveSkill.TypeEffect.Decrease))
        {
            if (!Occurs(effect) || (isProbe && effect.isProb))
                continue;

            factor *= effect.GetRatio;
            adder += effect.propertyAdder;
        }

        var constants = Data.Constants;
        return (int)(Math.Max(healPoint, 0) * constants.healRate
            * (Math.Max(recoverPower, 0) / constants.recoverRate + 1) * factor + adder);
    }
}
