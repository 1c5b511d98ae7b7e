using Vellmarch.Shared;
using Vellmarch.Shared.Account;
using Vellmarch.Shared.Tables.Battle;

namespace Vellmarch.Session.Data;

/// <summary>The values of owned units that decide a blow, and what units lend each other. On the map, units work out their own.</summary>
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

    /// <summary>What a kind of unit feels of its owner's sympathy; its passive skill says how much.</summary>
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

    /// <summary>The share of its values that a unit lends to the one it stands behind: more among their own kind.</summary>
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

    /// <summary>What a unit lends of the property at a place of its kind's list.</summary>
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
