using Vellmarch.Shared;
using Vellmarch.Shared.Tables.Battle;
using Relation = Vellmarch.Battle.Rules.BattleInfo.Relation;

namespace Vellmarch.Battle.Rules;

/// <summary>
/// Damage before criticals, blocks and counters. The three formulas are similar but differ in the order of their rolls, in their rounding,
/// and in the damage of an attack without force.
/// </summary>
public sealed partial class BattleLogic
{
    /// <summary>Damage of physical attacks: blows, thrusts and arrows.</summary>
    private int ValueCalculator(in Strike strike)
    {
        (Unit A, Unit B, Skill skill, BattleInfo info, Dice dice) = (strike.A, strike.B, strike.Skill, strike.Info, strike.Dice);
        int attack = Attacking(info, A, B, Property.SS_PAtk, dice);
        int added = SkillAddPropertyCalculator(A, B, skill, dice);
        int defence = Defending(info, A, B, skill.IsReverseDamage ? Property.SS_MagDef : Property.SS_PDef, dice);
        float element = getElementBonus(A, B, skill, info, dice);
        float power = getSkillBonus(strike);
        float terrain = getTerrainBonus(strike.From, B, strike.To, info, dice);
        float classes = getClassesBonus(A, B, info, dice);
        Adjustments adjustments = GetAdjustments(A, B, skill, info, dice);
        float cast = GetCastRatio(A, skill);

        float damage = (attack + added) * power * terrain * element * classes * cast;
        damage *= 1 - Data.Constants.GetDefRate(defence);
        return FinishBlow(strike, damage, adjustments);
    }

    /// <summary>Damage of magic and tinkering.</summary>
    private int MagicCalculator(in Strike strike)
    {
        (Unit A, Unit B, Skill skill, BattleInfo info, Dice dice) = (strike.A, strike.B, strike.Skill, strike.Info, strike.Dice);
        float element = getElementBonus(A, B, skill, info, dice);
        float terrain = getTerrainBonus(strike.From, B, strike.To, info, dice);
        float power = getSkillBonus(strike);
        float classes = getClassesBonus(A, B, info, dice);
        int defence = Defending(info, A, B, skill.IsReverseDamage ? Property.SS_PDef : Property.SS_MagDef, dice);
        Adjustments adjustments = GetAdjustments(A, B, skill, info, dice);
        float cast = GetCastRatio(A, skill);
        int attack = Attacking(info, A, B, Property.SS_MagAtk, dice);
        int added = SkillAddPropertyCalculator(A, B, skill, dice);

        int force = attack + added < 2 ? 1 : attack + added;
        float damage = MathF.Round(force * power * terrain * classes * element * cast);
        damage *= 1 - Data.Constants.GetDefRate(defence);

        damage = ChangeByAttacker(strike, damage);
        damage = ChangeByTarget(strike, damage);
        damage = ReduceByBuffs(strike, damage);

        return FinishDamage(strike, damage > 0 ? damage : 1, adjustments, isImmuneEnemyDamage(B.passiveSkills, skill, dice));
    }

    /// <summary>Any damage in a war of the legions, where commanders count and defence is a plain share.</summary>
    private int LegionCalculator(in Strike strike)
    {
        (Unit A, Unit B, Skill skill, BattleInfo info, Dice dice) = (strike.A, strike.B, strike.Skill, strike.Info, strike.Dice);
        int attack = Attacking(info, A, B, Property.SS_PAtk, dice);
        int added = SkillAddPropertyCalculator(A, B, skill, dice);
        int strength = Attacking(info, A, B, Property.Attack, dice);
        int corps = A.ClassRow is { } kind ? GetSide(A.Team).GetCorpsBuff(kind.cluster) : 0;
        int defence = Defending(info, A, B, skill.IsReverseDamage ? Property.MagicPower : Property.Deffence, dice);
        float element = getElementBonus(A, B, skill, info, dice);
        float power = getSkillBonus(strike);
        float terrain = getTerrainBonus(strike.From, B, strike.To, info, dice);
        float classes = getClassesBonus(A, B, info, dice);
        Adjustments adjustments = GetAdjustments(A, B, skill, info, dice);
        float cast = GetCastRatio(A, skill);

        BattleRates rates = Data.Rates;
        float damage = cast * classes * element * terrain * power
            * (strength / rates.LegionCorpsAttackRatio)
            * (attack + added)
            * (corps / rates.LegionCorpsBuffRatio + 1)
            * (1 - defence / rates.LegionCorpsDefenceRatio);
        return FinishBlow(strike, damage, adjustments);
    }

    private int FinishBlow(in Strike strike, float damage, Adjustments adjustments)
    {
        if (strike.Skill.multiHit >= 2)
            damage /= strike.Skill.multiHit;

        damage = ChangeByTarget(strike, damage);
        damage = ChangeByAttacker(strike, damage);
        damage = ReduceByBuffs(strike, damage);
        if (!(damage > 0))
        {
            damage = 1;
            strike.Info.ElementResult = Relation.Balance;
        }
        PassiveSkill passive = strike.B.passiveSkills;
        return FinishDamage(strike, damage, adjustments, strike.Dice.IsPreview
            ? PossibleImmuneDamage(passive, strike.Skill)
            : isImmuneEnemyDamage(passive, strike.Skill, strike.Dice));
    }

    private static int FinishDamage(in Strike strike, float damage, Adjustments adjustments, bool isImmune)
    {
        if (!isImmune)
            return adjustments.ApplyTo(damage);
        strike.Info.BPassiveSkillId = strike.B.passiveSkills.id;
        return 0;
    }

    private float ChangeByTarget(in Strike strike, float damage)
    {
        if (!isDamageChange(strike.B.passiveSkills, Faction.Enemy, strike.Skill, strike.Dice, out float ratio))
            return damage;
        strike.Info.BPassiveSkillId = strike.B.passiveSkills.id;
        return damage * ratio;
    }

    private float ChangeByAttacker(in Strike strike, float damage)
    {
        if (!isDamageChange(strike.A.passiveSkills, Faction.Player, strike.Skill, strike.Dice, out float ratio))
            return damage;
        strike.Info.APassiveSkillId = strike.A.passiveSkills.id;
        return damage * ratio;
    }

    private float ReduceByBuffs(in Strike strike, float damage)
    {
        damage = DamageCalculateSkillReduce(strike.A, strike.B, strike.Skill, damage, strike.Dice);
        return DamageCalculateTuant(strike.A, strike.B, damage, strike.IsAI);
    }

    /// <summary>The power of the skill as a factor.</summary>
    private float getSkillBonus(in Strike strike)
    {
        (Unit A, Skill skill, int level) = (strike.A, strike.Skill, strike.Level);
        if (A.Arms is not null && (skill.id == Tables.ComboSkillIndex || skill.id == Tables.ComboShootSkillIndex))
        {
            // A joint attack uses the weapon's level.
            level = A.Arms.ComboLv;
        }
        else if (strike.Dice.IsPreview)
        {
            foreach (EquipSkill equipped in A.Skills)
            {
                if (equipped.skill.id == skill.id)
                    level = equipped.Lv;
            }
        }
        return (skill.GetPowerByLv(level) + GetSide(A.Team).GetKnightGuildSkillPowerBonus(skill)) * 0.01f;
    }

    /// <summary>The input of the formulas for an attack, a spell or a heal, real or previewed.</summary>
    /// <param name="From">A's cell, or in a preview the one it would act from.</param>
    /// <param name="To">B's cell.</param>
    /// <param name="Dice">The battle's own, or those of a preview, in which uncertain effects do not count.</param>
    /// <param name="IsAI">The computer player's own preview.</param>
    private readonly record struct Strike(
        Unit A, Unit B, int Level, Skill Skill, BattleInfo Info, Point From, Point To, Dice Dice, bool IsAI = false);
}
