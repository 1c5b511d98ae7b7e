using Vellmarch.Shared.Account;
using Vellmarch.Shared.Rules;
using Vellmarch.Shared.Tables.Battle;

namespace Vellmarch.Battle.Rules;

/// <summary>
/// A unit's values. The lower-case ones are plain and fixed at set-up; the others are calculated at every read: first the unit's own buffs
/// and passive skill, then the song on the field, then the minimum that a passive skill may set.
/// </summary>
public sealed partial class Unit
{
    /// <summary>The base value of properties that are percentages.</summary>
    private const int Percentage = 100;

    private readonly Dictionary<Property, int> supporterPropertyDic = [];

    public int attack { get; set; }

    public int defence { get; set; }

    public int magicPower { get; set; }

    public int hitRate { get; set; }

    public int dodge { get; set; }

    public int criticalHit { get; set; }

    public int block { get; set; }

    public int counterAtk { get; set; }

    public int moveSpeed { get; set; } = 2;

    /// <summary>War of the legions: the unit holds its cell.</summary>
    public bool IsLegionStop { get; set; }

    public int MOV => IsLegionStop ? 0 : Current(moveSpeed, Property.MOV);

    public int Attack =>
        Current(WithLegionBuildings(attack, Property.Attack), Property.Attack) + CalcUnitTemperament(TemperamentType.Atk);

    public int Deffence =>
        Current(WithLegionBuildings(defence, Property.Deffence), Property.Deffence) + CalcUnitTemperament(TemperamentType.Def);

    public int HitRate => Current(hitRate, Property.HitRate) + CalcUnitTemperament(TemperamentType.Hit);

    public int Dodge => Current(dodge, Property.Dodge) + CalcUnitTemperament(TemperamentType.Dod);

    public int Critical => Current(criticalHit, Property.Critical) + CalcUnitTemperament(TemperamentType.Crit);

    public int MagicPower => Current(magicPower, Property.MagicPower) + CalcUnitTemperament(TemperamentType.Mag);

    public int Block => Current(block, Property.Block);

    public int CounterAtk => Current(counterAtk, Property.Counter);

    /// <summary>The properties that the unit adds to the one it stands behind.</summary>
    public int[] SupporterProperty { get; set; } = [];

    public int GetProperty(Property property) => property switch
    {
        Property.HP => HP,
        Property.MaxHP => MaxHP,
        Property.MOV => MOV,
        Property.Attack => Attack,
        Property.Deffence => Deffence,
        Property.HitRate => HitRate,
        Property.Dodge => Dodge,
        Property.Critical => Critical,
        Property.Counter => CounterAtk,
        Property.Block => Block,
        Property.MagicPower => MagicPower,
        Property.Lv => Lv,
        Property.Rare => Row?.rare ?? 0,
        >= Property.SS_PAtk and <= Property.SS_CriRate => GetDerived(property),
        Property.ChasePoint => chasePoint,
        > Property.SS_CriRate => Current(Percentage, property),
        _ => -1,
    };

    /// <summary>The plain value, without buffs or other changes.</summary>
    [FixedName]
    public int GetRowProperty(Property property) => property switch
    {
        Property.HP => HP,
        Property.MaxHP => MaxHP,
        Property.MOV => moveSpeed,
        Property.Attack => attack,
        Property.Deffence => defence,
        Property.HitRate => hitRate,
        Property.Dodge => dodge,
        Property.Critical => criticalHit,
        Property.Counter => counterAtk,
        Property.Block => block,
        Property.MagicPower => magicPower,
        _ => -1,
    };

    /// <summary>A value with the unit's own buffs and passive skill.</summary>
    public int CalcBuffAndPSkill(int value, Property property)
    {
        (float multiplier, float adder) = GetBuffSums(property);

        // Effects that depend on other units come first; the order of the sums decides the last digit.
        foreach (PassiveSkill.Effect effect in passiveSkills.getPSEffects(
            Faction.Player, PassiveSkill.TriggerTime.UnitPresent, PassiveSkill.Type.Property, property))
        {
            if (HasCompany(effect))
                Add(effect);
        }
        foreach (PassiveSkill.Effect effect in passiveSkills.getPSEffects(
            Faction.Player, PassiveSkill.TriggerTime.InBattle, PassiveSkill.Type.Property, property))
            Add(effect);

        // A factor above 1 always raises the value, a negative one too.
        int change = (int)((multiplier - 1) * value);
        return (int)(adder + (value + (value >= 0 ? change : -change)));

        void Add(PassiveSkill.Effect effect)
        {
            multiplier += effect.GetRatio - 1;
            adder += effect.propertyAdder;
        }
    }

    /// <summary>A value with the song on the field, if it reaches the unit.</summary>
    public int CalculatePropertyWithSong(int value, Property property)
    {
        LiveTactics song = Battle.AliveTactics;
        if (song.SongSKill is not { } skill || !song.Reaches(this) || song.IsOver(Battle.gameState.Now))
            return value;
        foreach (int id in skill.buffIDs)
        {
            if (Rules.Tables.GetBuff(id) is { type: Buff.Type.ModifyProperty } buff && buff.affectedProperty == property)
                value = buff.propertyAdder + (int)(buff.propertyMultiplier * value / 100);
        }
        return value;
    }

    /// <summary>A value raised to the minimum that the passive skill sets, if it sets one.</summary>
    public int CalcBuffAndPSkillFinal(int value, Property property)
    {
        foreach (PassiveSkill.Effect effect in passiveSkills.getSpecialEffects(PassiveSkill.Special.PropertyLowerBound))
        {
            if (effect.hasUnitProp(property))
                value = Math.Max(value, effect.propertyAdder);
        }
        return value;
    }

    /// <summary>The notes that the unit is tuned to.</summary>
    public musicNote[] temperament { get; set; } = [];

    /// <summary>The bonuses from its player's sympathy, by <see cref="Property"/>.</summary>
    public Dictionary<int, int> sympathy { get; set; } = [];

    public int CalcUnitTemperament(TemperamentType kind) => UnitObject.GetTemperament(temperament, kind);

    /// <summary>The bonus from the unit behind this one. It is calculated once: later changes of the partner do not count.</summary>
    public int GetSupporterPropertyValue(Property property)
    {
        // Zero is not stored, so that reading a value leaves no trace in the unit.
        if (!supporterPropertyDic.TryGetValue(property, out int value) && WorkOutSupport(property) is not 0 and var lent)
            supporterPropertyDic[property] = value = lent;
        return value;
    }

    public int GetSympathyPropertyValue(Property property) => sympathy.GetValueOrDefault((int)property);

    /// <summary>The bonuses from the partner at set-up, by property; saves keep them.</summary>
    internal Dictionary<Property, int> Support => supporterPropertyDic;

    private int Current(int value, Property property) =>
        CalcBuffAndPSkillFinal(CalculatePropertyWithSong(CalcBuffAndPSkill(value, property), property), property);

    private int GetDerived(Property property)
    {
        RuleConstants constants = Rules.Data.Constants;
        int value = property switch
        {
            Property.SS_PAtk => Attack,
            Property.SS_PDef => Deffence,
            Property.SS_MagAtk => constants.MagicAttack(MagicPower, HitRate, Critical),
            Property.SS_MagDef => constants.MagicDefence(MagicPower, Dodge, Deffence),
            Property.SS_Heal => constants.HealPower(MagicPower, Deffence, HitRate),
            Property.SS_Recover => constants.Recovery(MaxHP, Deffence),
            Property.SS_HitRate => HitRate,
            Property.SS_DodgeRate => Dodge,
            _ => Critical,
        };

        value = CalcBuffAndPSkill(value + GetSupporterPropertyValue(property), property);
        value = CalculatePropertyWithSong(value, property) + GetSympathyPropertyValue(property);
        return CalcBuffAndPSkillFinal(value, property);
    }

    private int WithLegionBuildings(int value, Property property) => Battle.IsLegion && ClassRow is { } kind
        ? value + (int)(Rules.GetSide(Team).GetLegionBuildingClusterBonus(kind.cluster, property) * value)
        : value;

    /// <summary>Whether one of the units that the effect names is on the field, or stands behind one that is.</summary>
    private bool HasCompany(PassiveSkill.Effect effect)
    {
        if (effect.getParam is not { } company)
            return false;
        foreach (Unit unit in Battle.Units)
        {
            if (Array.IndexOf(company, unit.UnitID) >= 0
                || (unit.supporterUnit is { } supporter && Array.IndexOf(company, supporter.UnitID) >= 0))
                return true;
        }
        return false;
    }

    /// <summary>What the unit and its partner have in common; null without a partner.</summary>
    public SupportBond? Bond => supporterUnit is { ClassRow: { } theirs } supporter && ClassRow is { } ours
        ? SupportBond.Between(ours, theirs, unitElement == supporter.unitElement, supporter.Races.Count(IsRace))
        : null;

    private int WorkOutSupport(Property property) =>
        supporterUnit is { } supporter && Array.IndexOf(supporter.SupporterProperty, (int)property) >= 0 && Bond is { } bond
            ? bond.ShareOf(supporter.GetProperty(property))
            : 0;
}
