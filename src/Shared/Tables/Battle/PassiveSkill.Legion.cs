namespace Vellmarch.Shared.Tables.Battle;

/// <summary>The part of a passive skill that a commander can use in a war of the legions.</summary>
public sealed partial class PassiveSkill
{
    // In this order, since the last of several effects sets the price.
    private static readonly (Faction Whom, Type What, TypeEffect How)[] LegionEffects =
    [
        (Faction.Neutral, Type.Buff, TypeEffect.Giving),
        (Faction.Enemy, Type.Buff, TypeEffect.Giving),
        (Faction.Neutral, Type.Morale, TypeEffect.Increase),
        (Faction.Enemy, Type.Morale, TypeEffect.Increase),
        (Faction.Enemy, Type.UseSkillInLegion, TypeEffect.Other),
    ];

    /// <summary>
    /// The effects of the skill for a legion at a moment: all of them when it is called, buffs and morale at the start of a war, and only
    /// buffs at the start of a turn.
    /// </summary>
    public IEnumerable<Effect> GetLegionEffects(TriggerTime when) =>
        from kind in LegionEffects.Take(when switch { TriggerTime.UseInLegionWar => 5, TriggerTime.Intermission => 4, _ => 2 })
        from effect in property ?? []
        where effect.isRightEffect(kind.Whom, when, kind.What, kind.How)
        where kind.What != Type.Buff || effect.getParam is not null
        select effect;

    public bool HasActiveLegionSkill() => ActiveInLegion().Any();

    /// <summary>Turns between two uses; only effects that use another skill have none.</summary>
    public int GetLegionSkillCDTime() =>
        ActiveInLegion().LastOrDefault(effect => effect.effectType != Type.UseSkillInLegion)?.cdTime ?? 0;

    public int GetLegionSkillMoraleCost() => ActiveInLegion().LastOrDefault()?.moraleCost ?? 0;

    private IEnumerable<Effect> ActiveInLegion() => GetLegionEffects(TriggerTime.UseInLegionWar);
}
