using Effect = Vellmarch.Shared.Tables.Battle.PassiveSkill.Effect;

namespace Vellmarch.Shared.Tables.Battle;

/// <summary>
/// The matching effects of a passive skill, in the order of the file. Battles query them thousands of times a turn, so no list is built:
/// the few effects are checked during the iteration.
/// </summary>
public readonly struct EffectQuery
{
    internal const PassiveSkill.TypeEffect AnyRate = (PassiveSkill.TypeEffect)(-1);

    private readonly Effect[] effects;
    private readonly Faction faction;
    private readonly PassiveSkill.TriggerTime timing;
    private readonly PassiveSkill.Type type;
    private readonly PassiveSkill.TypeEffect rate;
    private readonly Property property;
    private readonly PassiveSkill.Special? special;

    internal EffectQuery(
        Effect[]? effects,
        Faction faction,
        PassiveSkill.TriggerTime timing,
        PassiveSkill.Type type,
        PassiveSkill.TypeEffect rate,
        Property property)
    {
        this.effects = effects ?? [];
        this.faction = faction;
        this.timing = timing;
        this.type = type;
        this.rate = rate;
        this.property = property;
    }

    internal EffectQuery(Effect[]? effects, PassiveSkill.Special special)
    {
        this.effects = effects ?? [];
        this.special = special;
    }

    public Effect? First
    {
        get
        {
            foreach (Effect effect in this)
                return effect;
            return null;
        }
    }

    public bool IsEmpty => First is null;

    /// <summary>The sum of the odds of all effects that work in a kind of battle.</summary>
    public int SumOfOdds(GameMode mode)
    {
        int sum = 0;
        foreach (Effect effect in this)
        {
            if (effect.isAvailableMode(mode))
                sum += effect.occurrence;
        }
        return sum;
    }

    public Enumerator GetEnumerator() => new(this);

    private bool Matches(Effect effect)
    {
        // Special effects are matched by their kind alone. Those of the rate "Other" have none: they name the skill of a joint attack.
        if (special is { } kind)
        {
            return effect.effectType == PassiveSkill.Type.Special
                && effect.effectRate != PassiveSkill.TypeEffect.Other
                && (kind == PassiveSkill.Special.Any || (effect.param is not null && Array.IndexOf(effect.param, (int)kind) >= 0));
        }
        return effect.faction == faction
            && effect.timing == timing
            && effect.effectType == type
            && (rate == AnyRate || effect.effectRate == rate)
            && (property == Property.All || effect.hasUnitProp(property));
    }

    public struct Enumerator
    {
        private readonly EffectQuery query;
        private int next;

        internal Enumerator(EffectQuery query) => this.query = query;

        public Effect Current { get; private set; } = null!;

        public bool MoveNext()
        {
            Effect[] effects = query.effects;
            while (effects is not null && next < effects.Length)
            {
                Current = effects[next++];
                if (query.Matches(Current))
                    return true;
            }
            return false;
        }
    }
}
