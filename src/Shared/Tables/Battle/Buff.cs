namespace Vellmarch.Shared.Tables.Battle;

/// <summary>A row of StaticData/Buff.txt: a good or bad effect on a unit for a while.</summary>
public sealed class Buff
{
    public enum EffectType
    {
        buff = 0,
        debuff = 1,
    }

    public enum Type
    {
        ModifyProperty = 0,
        InvalidateSkillType = 1,
        AffectHPOverTime = 2,
        Disable = 3,
        ElementReverse = 4,
        ElementNullify = 5,
        Decorative = 6,
        Max = 7,
        PSkill = 8,
        Taunt = 9,
        Countdown = 10,
        SkillReduce = 11,
        SkillAbsorb = 12,
        SkillCounter = 13,
        DefenderBuff = 14,
    }

    public enum DurationUnit
    {
        Turns = 0,
        Times = 1,
        Empty = 2,
    }

    public int id { get; set; } = -1;

    public string name { get; set; } = "";

    public EffectType effectType { get; set; }

    public Type type { get; set; }

    /// <summary>Skill types that are banned; for kinds that change a hit, what <see cref="HPEffectElement"/> matches.</summary>
    public int[]? invalidSkillType { get; set; }

    /// <summary>Up to 1000: per mille of full health; above: points plus 1000; 0 or less: calculated from magic power.</summary>
    public int HPEffectValue { get; set; } = -3;

    /// <summary>For the kinds that change a hit: how hits are matched.</summary>
    public int HPEffectElement { get; set; }

    public int maxStackCount { get; set; }

    /// <summary>The duration; -1 to use <see cref="durationMultiplier"/> and <see cref="durationUnit"/>.</summary>
    public int durationTurns { get; set; } = -1;

    public int activationTimes { get; set; } = -1;

    public int durationMultiplier { get; set; } = 1;

    public DurationUnit durationUnit { get; set; } = DurationUnit.Empty;

    public int priorityAscending { get; set; }

    /// <summary>For the kinds that change a hit: an element that always matches.</summary>
    public Property affectedProperty { get; set; } = Property.Max;

    /// <summary>In percent; per mille of the damage for the kinds that change a hit.</summary>
    public float propertyMultiplier { get; set; } = 100;

    public int propertyAdder { get; set; }

    public int iconID { get; set; } = -1;

    public string buffFX { get; set; } = "";

    public int param { get; set; }

    public int[]? paramList { get; set; }

    /// <summary>How often the buff works before it is used up; -1 for no such limit.</summary>
    public int GetActivationTimes()
    {
        if (activationTimes != -1)
            return activationTimes;
        return durationUnit == DurationUnit.Times && durationMultiplier > 0 ? durationMultiplier : -1;
    }

    /// <summary>How many turns the buff lasts; -1 for no such limit.</summary>
    public int GetDurationTurns()
    {
        if (durationTurns != -1)
            return durationTurns;
        return durationUnit switch
        {
            DurationUnit.Empty => GetActivationTimes() == -1 ? durationMultiplier : -1,
            DurationUnit.Turns => durationMultiplier >= 1 ? durationMultiplier : -1,
            _ => -1,
        };
    }
}
