using Vellmarch.Shared.Tables.Battle;
using Effect = Vellmarch.Shared.Tables.Battle.PassiveSkill.Effect;
using TriggerTime = Vellmarch.Shared.Tables.Battle.PassiveSkill.TriggerTime;
using TypeEffect = Vellmarch.Shared.Tables.Battle.PassiveSkill.TypeEffect;

namespace Vellmarch.Battle.Rules;

/// <summary>Bonuses and penalties of passive skills against certain units: by race, element, cluster or kind.</summary>
public sealed partial class BattleLogic
{
    /// <summary>Whether B is immune to the hit's element.</summary>
    public bool isElementImmune(Element elementA, Unit B, Skill skill, BattleInfo info, bool isInSkillCounter)
    {
        Element element = HasElement(skill) ? skill.Element : isInSkillCounter ? Element.None : elementA;
        Effect? immunity = B.passiveSkills.getPSEffect(
            Faction.Enemy, TriggerTime.Attacked, PassiveSkill.Type.Element, TypeEffect.Immune);
        if (immunity?.hasElement(element) != true || !Occurs(immunity))
            return false;
        info.BPassiveSkillId = B.passiveSkills.id;
        return true;
    }

    /// <summary>
    /// Whether B is immune to the hit's element, for previews: they check another effect, the one that acts all through the battle.
    /// </summary>
    public bool isElementPossibleImmune(Element elementA, Unit B, Skill skill, BattleInfo info)
    {
        Effect? immunity = B.passiveSkills.getPSEffect(
            Faction.Enemy, TriggerTime.InBattle, PassiveSkill.Type.Element, TypeEffect.Immune);
        if (immunity?.hasElement(HasElement(skill) ? skill.Element : elementA) != true || !Occurs(immunity, Dice.OnlyCertain))
            return false;
        info.BPassiveSkillId = B.passiveSkills.id;
        return true;
    }

    /// <summary>The factor and the addition from passive skills for one trait of the other unit.</summary>
    private Adjustment GetAdjustment(PassiveSkill.Type trait, Unit A, Unit B, Skill skill, BattleInfo info, Dice dice)
    {
        if (IsPassiveImmune(trait, A, B, info, dice))
            return new Adjustment(0, 0);
        Adjustment sum = new(1, 0);
        AddRatios(ref sum, B, A, Faction.Enemy, TriggerTime.Attacked, TypeEffect.Decrease);
        AddRatios(ref sum, B, A, Faction.Enemy, TriggerTime.Attacked, TypeEffect.Increase);
        AddRatios(ref sum, A, B, Faction.Player, TriggerTime.UsingSkill, TypeEffect.Decrease);
        AddRatios(ref sum, A, B, Faction.Player, TriggerTime.UsingSkill, TypeEffect.Increase);
        return trait == PassiveSkill.Type.Race ? GetSkillRaceRatio(skill, B, sum, dice) : sum;

        void AddRatios(ref Adjustment sum, Unit owner, Unit other, Faction faction, TriggerTime timing, TypeEffect rate)
        {
            foreach (Effect effect in owner.passiveSkills.getPSEffects(faction, timing, trait, rate))
            {
                if (!NamesTrait(effect, trait, other) || !Occurs(effect, dice))
                    continue;
                int sign = rate == TypeEffect.Increase ? 1 : -1;
                sum = new Adjustment(sum.Multiplier + sign * effect.GetRatio, sum.Adder + sign * effect.propertyAdder);
                Credit(info, owner, isActing: faction == Faction.Player);
            }
        }
    }

    /// <summary>The skill's own bonus against the races of B. A preview only counts what is certain.</summary>
    public Adjustment GetSkillRaceRatio(Skill skill, Unit B, Adjustment sum, Dice dice)
    {
        for (int i = 0; i < skill.affectRace.Length; i++)
        {
            if (i < skill.affectRaceProb.Length)
            {
                int odds = skill.affectRaceProb[i];
                if (!dice.Succeeds(odds))
                    continue;
            }
            if (!B.IsRace(skill.affectRace[i]))
                continue;
            sum = new Adjustment(
                sum.Multiplier + (i < skill.affectRaceMultiplier.Length ? skill.affectRaceMultiplier[i] / 1000 : 0),
                sum.Adder + (i < skill.affectRaceAdder.Length ? skill.affectRaceAdder[i] : 0));
        }
        return sum;
    }

    /// <summary>Whether B's passive skill cancels the class or height bonus of an attack: one roll if it has such an effect.</summary>
    private bool isAvoidBonus(Unit B, PassiveSkill.Type what, Dice dice) =>
        AvoidEffect(B, what) is { } effect && Occurs(effect, dice);

    /// <summary>The adjustments for all four traits, in the order in which they roll.</summary>
    private Adjustments GetAdjustments(Unit A, Unit B, Skill skill, BattleInfo info, Dice dice) => new(
        GetAdjustment(PassiveSkill.Type.Race, A, B, skill, info, dice),
        GetAdjustment(PassiveSkill.Type.Element, A, B, skill, info, dice),
        GetAdjustment(PassiveSkill.Type.Cluster, A, B, skill, info, dice),
        GetAdjustment(PassiveSkill.Type.UnitID, A, B, skill, info, dice));

    private bool IsPassiveImmune(PassiveSkill.Type trait, Unit A, Unit B, BattleInfo info, Dice dice)
    {
        return IsImmune(B, A, Faction.Enemy, TriggerTime.Attacked) || IsImmune(A, B, Faction.Player, TriggerTime.UsingSkill);

        bool IsImmune(Unit owner, Unit other, Faction faction, TriggerTime timing)
        {
            Effect? immunity = owner.passiveSkills.getPSEffect(faction, timing, trait, TypeEffect.Immune);
            if (immunity is null || !NamesTrait(immunity, trait, other) || !Occurs(immunity, dice))
                return false;
            Credit(info, owner, isActing: faction == Faction.Player);
            return true;
        }
    }

    private static bool NamesTrait(Effect effect, PassiveSkill.Type trait, Unit unit) => trait switch
    {
        PassiveSkill.Type.Race => effect.hasFactionRace(unit.Races),
        PassiveSkill.Type.Element => effect.hasFactionElement(unit.UnitElement),
        PassiveSkill.Type.Cluster => effect.hasFactionCluster(unit.UnitCluster),
        _ => effect.hasUnitID(unit.UnitID),
    };

    private static Effect? AvoidEffect(Unit B, PassiveSkill.Type what) =>
        B.passiveSkills.getPSEffect(Faction.Enemy, TriggerTime.Attacked, what, TypeEffect.Immune);

    private static bool HasElement(Skill skill) => skill.Element is >= Element.Light and <= Element.Wind;

    private static void Credit(BattleInfo info, Unit owner, bool isActing)
    {
        if (isActing)
            info.APassiveSkillId = owner.passiveSkills.id;
        else
            info.BPassiveSkillId = owner.passiveSkills.id;
    }

    /// <summary>A factor and an addition to damage or heals.</summary>
    public readonly record struct Adjustment(float Multiplier, int Adder);

    private readonly record struct Adjustments(Adjustment Race, Adjustment Element, Adjustment Cluster, Adjustment UnitID)
    {
        public int ApplyTo(float damage) => (int)(
            damage * Race.Multiplier * Cluster.Multiplier * Element.Multiplier * UnitID.Multiplier
            + Race.Adder + Cluster.Adder + Element.Adder + UnitID.Adder);
    }
}
