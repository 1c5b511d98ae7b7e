using Vellmarch.Battle;
using Vellmarch.Battle.Rules;
using Vellmarch.Shared.Account;
using Vellmarch.Shared.Tables.Battle;

namespace Vellmarch.Session;

/// <summary>
/// The values with which owned units begin battles, asked of the rules of battles, so that pages show what counts there.
/// </summary>
public static class UnitValues
{
    [FixedName]
    public static int GetSSPAtk(UnitObject unit) => InBattle(unit, null, Property.SS_PAtk);

    [FixedName]
    public static int GetSS_PDef(UnitObject unit) => InBattle(unit, null, Property.SS_PDef);

    [FixedName]
    public static int GetSS_MagAtk(UnitObject unit) => InBattle(unit, null, Property.SS_MagAtk);

    [FixedName]
    public static int GetSS_MagDef(UnitObject unit) => InBattle(unit, null, Property.SS_MagDef);

    [FixedName]
    public static int GetSS_Heal(UnitObject unit) => InBattle(unit, null, Property.SS_Heal);

    [FixedName]
    public static int GetSS_Recover(UnitObject unit) => InBattle(unit, null, Property.SS_Recover);

    [FixedName]
    public static int GetSS_HitRate(UnitObject unit) => InBattle(unit, null, Property.SS_HitRate);

    [FixedName]
    public static int GetSS_DodgeRate(UnitObject unit) => InBattle(unit, null, Property.SS_DodgeRate);

    [FixedName]
    public static int GetSS_CriRate(UnitObject unit) => InBattle(unit, null, Property.SS_CriRate);

    /// <param name="behind">The unit's supporter; null for none.</param>
    public static int InBattle(UnitObject unit, UnitObject? behind, Property value) => Muster(unit, behind)?.GetProperty(value) ?? 0;

    /// <summary>A unit as it begins battles; null for a kind without a row.</summary>
    public static Unit? Muster(UnitObject front, UnitObject? behind)
    {
        if (front.Kind is null)
            return null;
        TableData tables = new(ClientData.Tables.World);
        return StageBattle.Muster(tables, Bake(front), behind?.Kind is null ? null : Bake(behind));

        UnitSaveData Bake(UnitObject unit)
        {
            UnitSaveData baked = new();
            baked.BakeFromUserData(tables, unit.Owner ?? new UserDataObject(), unit.id, unit);
            return baked;
        }
    }

    /// <summary>The bonus that a kind of unit gets from its owner's sympathy, in the proportion that its passive skill sets.</summary>
    [FixedName]
    public static int GetSympathyPropertyValue(Property propertyType, int unitID, string? UID) =>
        ClientData.GetUnitData(unitID) is { } kind && PassiveSkill.GetPassive(kind.passiveSkill)?.GetSympathyShare() is > 0 and var share
            ? (int)(share * ClientData.Players.GetSympathyPropertyValue(propertyType, UID)) : 0;

    /// <summary>The share of its values that a supporter gives to the unit in front: higher among related units.</summary>
    [FixedName]
    public static float GetDefenderPropertyRate(UnitObject? frontUnit, UnitObject? defenderUnit) =>
        frontUnit is null || defenderUnit is null ? 0 : ShareOf(Muster(frontUnit, defenderUnit));

    /// <summary>The share of its partner's values that a unit gets.</summary>
    internal static float ShareOf(Unit? unit) => unit?.Bond is { } bond ? bond.Rate * bond.Closeness : 0;

    /// <summary>The supporter's bonus to the property at a position of its kind's list.</summary>
    [FixedName]
    public static int GetDefenderPropertyValue(int index, UnitObject? frontUnit, UnitObject? defenderUnit) =>
        defenderUnit?.Kind?.DefenderProperty is { } properties && index >= 0 && index < properties.Length
            ? GetDefenderPropertyValue((Property)properties[index], frontUnit, defenderUnit)
            : 0;

    [FixedName]
    public static int GetDefenderPropertyValue(Property propertyType, UnitObject? frontUnit, UnitObject? defenderUnit) =>
        frontUnit is null || defenderUnit is null ? 0 : Muster(frontUnit, defenderUnit)?.GetSupporterPropertyValue(propertyType) ?? 0;
}
