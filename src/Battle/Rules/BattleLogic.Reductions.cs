using Vellmarch.Shared.Tables.Battle;

namespace Vellmarch.Battle.Rules;

/// <summary>Properties after reductions by the other unit's passive skill.</summary>
public sealed partial class BattleLogic
{
    /// <summary>A property of one unit, lowered by the passive skill of the other.</summary>
    /// <param name="info">Records the passive skill; may be null.</param>
    /// <param name="value">The value: A's with <paramref name="isAttacker"/>, otherwise B's.</param>
    public int getReduceBonus(BattleInfo? info, Unit A, Unit B, int value, bool isAttacker, Property property, Dice dice)
    {
        Unit other = isAttacker ? B : A;
        if (!ReducesProperty(other.passiveSkills, property, dice, out float factor))
            return value;
        if (info is not null)
            Credit(info, other, isActing: !isAttacker);
        return (int)(factor * value);
    }

    /// <summary>The power that a skill gains from properties of its user or its target; B's passive skill counts for either.</summary>
    public int SkillAddPropertyCalculator(Unit A, Unit B, Skill skill, Dice dice)
    {
        Unit? source = skill.propertyAddType switch
        {
            Skill.PropertyAdditionType.Self => A,
            Skill.PropertyAdditionType.Enemy => B,
            _ => null,
        };
        if (source is null)
            return 0;
        float sum = 0f;
        foreach ((Property property, float ratio) in skill.refPropertyAndRatio)
            sum += ratio * Math.Max(0, getReduceBonus(null, A, B, source.GetProperty(property), true, property, dice));
        return (int)MathF.Floor(sum);
    }

    /// <summary>The power that a skill gains from properties, for a commander who is not on the map.</summary>
    /// <param name="commander">Gives the commander's values.</param>
    public static int SkillAddPropertyCalculator(Func<Property, int> commander, Unit target, Skill skill)
    {
        float sum = 0f;
        foreach ((Property property, float ratio) in skill.refPropertyAndRatio)
        {
            sum += ratio * (skill.propertyAddType == Skill.PropertyAdditionType.Self
                ? commander(property)
                : target.GetProperty(property));
        }
        return (int)MathF.Floor(sum);
    }

    private int Attacking(BattleInfo? info, Unit A, Unit B, Property property, Dice dice) =>
        getReduceBonus(info, A, B, A.GetProperty(property), true, property, dice);

    private int Defending(BattleInfo? info, Unit A, Unit B, Property property, Dice dice) =>
        getReduceBonus(info, A, B, B.GetProperty(property), false, property, dice);

    private bool ReducesProperty(PassiveSkill passive, Property property, Dice dice, out float factor)
    {
        factor = 1;
        bool isReduced = false;
        foreach (PassiveSkill.Effect effect in passive.getPSEffects(
            Faction.Enemy, PassiveSkill.TriggerTime.Attacked, PassiveSkill.Type.Property, PassiveSkill.TypeEffect.Decrease))
        {
            if (!effect.hasUnitProp(property) || !Occurs(effect, dice))
                continue;
            factor += effect.GetRatio - 1;
            isReduced = true;
        }
        return isReduced;
    }
}
