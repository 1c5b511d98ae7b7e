using Vellmarch.Shared.Tables.Battle;

namespace Vellmarch.Battle.Rules;

/// <summary>One buff on one unit: its row, its source, and its remaining time.</summary>
public sealed class EquippedBuff(Buff row)
{
    /// <summary>For <see cref="PassiveSkillIDFrom"/> and <see cref="ComponentIndexFrom"/>: not given by a passive skill.</summary>
    public const int NoSource = -1;

    public Buff Row { get; } = row;

    public int id => Row.id;

    public Buff.Type type => Row.type;

    public bool IsDebuff => Row.effectType == Buff.EffectType.debuff;

    public int priority => Row.priorityAscending;

    /// <summary>A factor: 1 leaves the property as it is.</summary>
    public float propertyMultiplier { get; } = row.propertyMultiplier / 100;

    public int propertyAdder => Row.propertyAdder;

    public int durationTurns { get; } = row.GetDurationTurns();

    /// <summary>How often the buff works in all; 0 or less for no limit.</summary>
    public int activationTimes { get; } = row.GetActivationTimes();

    /// <summary>Health per turn, or when a countdown ends; calculated when the buff was given.</summary>
    public int hpEffectValue { get; set; }

    /// <summary>The turn from which the duration counts, by <see cref="GameState.Now"/>.</summary>
    public int activationTurn { get; set; } = -1;

    public int timesUsed { get; set; }

    /// <summary>Grows with every buff given or refreshed in a battle; among equals the newest comes first.</summary>
    public long applyTime { get; set; } = -1;

    /// <summary>Battle id of the unit that gave the buff; 0 for none.</summary>
    public int UniqueBattleFieldIDFrom { get; set; }

    public int PassiveSkillIDFrom { get; set; } = NoSource;

    public int ComponentIndexFrom { get; set; } = NoSource;

    public int getLeftTimes => activationTimes - timesUsed;

    public bool IsUsedUp => activationTimes >= 1 && timesUsed >= activationTimes;

    /// <summary>Whether the buff comes from a passive skill of a known unit, so that it can be removed when that unit leaves.</summary>
    public bool HasFullSource => UniqueBattleFieldIDFrom > 0 && PassiveSkillIDFrom >= 0 && ComponentIndexFrom >= 0;

    public bool IsFrom(int unit, int passiveSkill, int component) =>
        UniqueBattleFieldIDFrom == unit && PassiveSkillIDFrom == passiveSkill && ComponentIndexFrom == component;

    public bool IsFromSameSource(EquippedBuff other) =>
        IsFrom(other.UniqueBattleFieldIDFrom, other.PassiveSkillIDFrom, other.ComponentIndexFrom);
}
