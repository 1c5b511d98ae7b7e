using Vellmarch.Shared;
using Vellmarch.Shared.Account;
using Vellmarch.Shared.Rules;
using Vellmarch.Shared.Tables.Battle;

namespace Vellmarch.Session;

/// <summary>Values of owned units that affect attacks, and the bonuses of supporters. On the map, units compute their own.</summary>
public static class UnitValues
{
    public static int GetSSPAtk(UnitObject unit) => InFight(unit, Property.SS_PAtk, unit.GetProperty);

    public static int GetSS_PDef(UnitObject unit) => InFight(unit, Property.SS_PDef, unit.GetProperty);

    public static int GetSS_MagAtk(UnitObject unit) => InFight(unit, Property.SS_MagAtk, unit.GetProperty);

    public static int GetSS_MagDef(UnitObject unit) => InFight(unit, Property.SS_MagDef, unit.GetProperty);

    public static int GetSS_Heal(UnitObject unit) => InFight(unit, Property.SS_Heal, unit.GetProperty);

    public static int GetSS_Recover(UnitObject unit) => InFight(unit, Property.SS_Recover, unit.GetProperty);

    public static int GetSS_HitRate(UnitObject unit) => InFight(unit, Property.SS_HitRate, unit.GetProperty);

    public static int GetSS_DodgeRate(UnitObject unit) => InFight(unit, Property.SS_DodgeRate, unit.GetProperty);

    public static int GetSS_CriRate(UnitObject unit) => InFight(unit, Property.SS_CriRate, unit.GetProperty);

    /// <summary>A value that affects attacks, with the sympathy of the unit's owner.</summary>
    /// <param name="plain">The unit's other values, for instance with those that a supporter lends.</param>
    public static int InFight(UnitObject unit, Property value, Func<Property, int> plain)
    {
        RuleConstants rules = ClientData.Tables.ruleConstants;
        return GetSympathyPropertyValue(value, unit.id, unit.userID) + value switch
        {
            Property.SS_PAtk => plain(Property.Attack),
            Property.SS_PDef => plain(Property.Deffence),
            Property.SS_MagAtk => rules.MagicAttack(plain(Property.MagicPower), plain(Property.HitRate), plain(Property.Critical)),
            Property.SS_MagDef => rules.MagicDefence(plain(Property.MagicPower), plain(Property.Dodge), plain(Property.Deffence)),
            Property.SS_Heal => rules.HealPower(plain(Property.MagicPower), plain(Property.Deffence), plain(Property.HitRate)),
            Property.SS_Recover => rules.Recovery(plain(Property.MaxHP), plain(Property.Deffence)),
            Property.SS_HitRate => plain(Property.HitRate),
            Property.SS_DodgeRate => plain(Property.Dodge),
            Property.SS_CriRate => plain(Property.Critical),
            _ => 0,
        };
    }

    /// <summary>The bonus that a kind of unit gets from its owner's sympathy, in the proportion that its passive skill sets.</summary>
    public static int GetSympathyPropertyValue(Property propertyType, int unitID, string? UID) =>
        ClientData.GetUnitData(unitID) is { } kind && PassiveSkill.GetPassive(kind.passiveSkill)?.GetSympathyShare() is > 0 and var share
            ? (int)(share * ClientData.Players.GetSympathyPropertyValue(propertyType, UID)) : 0;

    /// <summary>The share of its values that a supporter gives to the unit in front: higher among related units.</summary>
    public static float GetDefenderPropertyRate(UnitObject? frontUnit, UnitObject? defenderUnit) =>
        BondOf(frontUnit, defenderUnit) is { } bond ? bond.Rate * bond.Closeness : 0;

    /// <summary>The supporter's bonus to the property at a position of its kind's list.</summary>
    public static int GetDefenderPropertyValue(int index, UnitObject? frontUnit, UnitObject? defenderUnit) =>
        defenderUnit?.Kind?.DefenderProperty is { } properties && index >= 0 && index < properties.Length
            ? GetDefenderPropertyValue((Property)properties[index], frontUnit, defenderUnit)
            : 0;

    public static int GetDefenderPropertyValue(Property propertyType, UnitObject? frontUnit, UnitObject? defenderUnit) =>
        defenderUnit?.Kind?.DefenderProperty.Holds((int)propertyType) == true && BondOf(frontUnit, defenderUnit) is { } bond
            ? bond.ShareOf(defenderUnit.GetProperty(propertyType))
            : 0;

    private static SupportBond? BondOf(UnitObject? frontUnit, UnitObject? defenderUnit) =>
        frontUnit?.Kind is { } front && defenderUnit?.Kind is { } defender
            && ClientData.instance.GetClassData(front._class) is { } frontClass
            && ClientData.instance.GetClassData(defender._class) is { } defenderClass
            ? SupportBond.Between(
                frontClass, defenderClass, front.element == defender.element,
                defender.race?.Count(race => front.race.Holds(race)) ?? 0)
            : null;
}
