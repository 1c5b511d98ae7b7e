using Vellmarch.Shared;
using Vellmarch.Shared.Account;
using Vellmarch.Shared.Tables.Battle;

namespace Vellmarch.Session;

/// <summary>Values of owned units that affect attacks, and the bonuses of supporters. On the map, units compute their own.</summary>
public static class UnitValues
{
    public static int GetSSPAtk(UnitObject unit) => WithSympathy(unit, Property.SS_PAtk, unit.GetAttack(null));

    public static int GetSS_PDef(UnitObject unit) => WithSympathy(unit, Property.SS_PDef, unit.GetDefence(null));

    public static int GetSS_MagAtk(UnitObject unit) => WithSympathy(
        unit,
        Property.SS_MagAtk,
        ClientData.Tables.ruleConstants.MagicAttack(unit.GetMagicPower(null), unit.GetHitRate(null), unit.GetCritHit(null)));

    public static int GetSS_MagDef(UnitObject unit) => WithSympathy(
        unit,
        Property.SS_MagDef,
        ClientData.Tables.ruleConstants.MagicDefence(unit.GetMagicPower(null), unit.GetDodge(null), unit.GetDefence(null)));

    public static int GetSS_Heal(UnitObject unit) => WithSympathy(
        unit,
        Property.SS_Heal,
        ClientData.Tables.ruleConstants.HealPower(unit.GetMagicPower(null), unit.GetDefence(null), unit.GetHitRate(null)));

    public static int GetSS_Recover(UnitObject unit) =>
        WithSympathy(unit, Property.SS_Recover, ClientData.Tables.ruleConstants.Recovery(unit.GetHp(null), unit.GetDefence(null)));

    public static int GetSS_HitRate(UnitObject unit) => WithSympathy(unit, Property.SS_HitRate, unit.GetHitRate(null));

    public static int GetSS_DodgeRate(UnitObject unit) => WithSympathy(unit, Property.SS_DodgeRate, unit.GetDodge(null));

    public static int GetSS_CriRate(UnitObject unit) => WithSympathy(unit, Property.SS_CriRate, unit.GetCritHit(null));

    /// <summary>The bonus that a kind of unit gets from its owner's sympathy, in the proportion that its passive skill sets.</summary>
    public static int GetSympathyPropertyValue(Property propertyType, int unitID, string? UID)
    {
        if (ClientData.GetUnitData(unitID) is not { } kind || PassiveSkill.GetPassive(kind.passiveSkill) is not { } passive)
            return 0;
        float share = 0;
        foreach (PassiveSkill.Effect effect in passive.getPSEffects(
            Faction.Player, PassiveSkill.TriggerTime.SympathyReceiver, PassiveSkill.Type.Property))
            share += effect.power;
        return share > 0 ? (int)(share / 1000 * ClientData.Players.GetSympathyPropertyValue(propertyType, UID)) : 0;
    }

    /// <summary>The share of its values that a supporter gives to the unit in front: higher among related units.</summary>
    public static float GetDefenderPropertyRate(UnitObject? frontUnit, UnitObject? defenderUnit)
    {
        if (frontUnit?.Kind is not { } front || defenderUnit?.Kind is not { } defender
            || ClientData.instance.GetClassData(front._class) is not { } frontClass
            || ClientData.instance.GetClassData(defender._class) is not { } defenderClass)
            return 0;
        float closeness = front.element == defender.element ? 1.5f : 1;
        if (frontClass.cluster == defenderClass.cluster)
            closeness += 0.5f;
        closeness += 0.5f * (defender.race?.Count(race => front.race.Holds(race)) ?? 0);
        return defenderClass.supportPropertyRate * closeness;
    }

    /// <summary>The supporter's bonus to the property at a position of its kind's list.</summary>
    public static int GetDefenderPropertyValue(int index, UnitObject? frontUnit, UnitObject? defenderUnit) =>
        defenderUnit?.Kind?.DefenderProperty is { } properties && index >= 0 && index < properties.Length
            ? GetDefenderPropertyValue((Property)properties[index], frontUnit, defenderUnit)
            : 0;

    public static int GetDefenderPropertyValue(Property propertyType, UnitObject? frontUnit, UnitObject? defenderUnit) =>
        frontUnit is not null && defenderUnit?.Kind?.DefenderProperty.Holds((int)propertyType) == true
            ? (int)(GetDefenderPropertyRate(frontUnit, defenderUnit) * defenderUnit.GetProperty(propertyType))
            : 0;

    private static int WithSympathy(UnitObject unit, Property property, int value) =>
        value + GetSympathyPropertyValue(property, unit.id, unit.userID);
}
