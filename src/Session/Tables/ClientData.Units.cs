using Vellmarch.Engine;
using Vellmarch.Shared.Tables;

namespace Vellmarch.Session;

/// <summary>Rows of units, classes and levels; null where a row is missing.</summary>
public sealed partial class ClientData
{
    private const int HighestSkillRow = 10;

    /// <summary>The main figure that the player is not, and the two forms into which companions change.</summary>
    private const int UnitsNobodyRecruits = 3;

    public static UnitDataObject? GetUnitData(int ID)
    {
        if (ID >= 0 && Tables.StaticUnitData?.Find(ID) is { } unit)
            return unit;
        Log.Warning($"Invalid Unit ID:{ID}");
        return null;
    }

    /// <summary>A unit by its internal name.</summary>
    public static UnitDataObject? GetUnitData(string? name) =>
        string.IsNullOrEmpty(name) ? null : Tables.StaticUnitData?.Find(unit => unit.name == name);

    public static RowList<UnitDataObject>? GetUnitDataList() => Tables.StaticUnitData;

    public static UnitDataObject? GetPropData(int ID) => Tables.StaticPropsData?.Find(ID);

    /// <summary>The class of a unit.</summary>
    public ClassObject? GetUnitClassData(int uID) => GetUnitData(uID) is { _class: >= 0 } unit ? GetClassData(unit._class) : null;

    public ClassObject? GetClassData(int classID) => Tables.StaticClassData?.Find(classID);

    public RowList<ClassObject>? GetClassDataList() => Tables.StaticClassData;

    public static bool IsRecruitableUnit(int unit_order) => !UnitDataObject.IsMonster(unit_order);

    public static int GetRecruitableUnitCount() =>
        Tables.StaticUnitData is { } units ? units.Count(unit => IsRecruitableUnit(unit.order)) - UnitsNobodyRecruits : 0;

    /// <summary>The promotion of a unit.</summary>
    public static UnitPromotionObject? GetPromotionObject(int unitID) =>
        Tables.StaticUnitPromotionData?.Find(unitID) is { invisable: false } way ? way : null;

    /// <summary>The promotion that leads to a unit.</summary>
    public static UnitPromotionObject? GetPromotionObjByAfterUnit(int unitID) =>
        Tables.StaticUnitPromotionData?.Find(promotion => promotion.promote == unitID);

    /// <summary>The row of a level of units and players, from 1 on; the last row for higher levels.</summary>
    public static LevelInfoObject? GetLevelInfo(int level) =>
        GetAllLevelInfo() is { Length: > 0 } levels ? levels[Math.Clamp(level, 1, levels.Length) - 1] : null;

    public static LevelInfoObject[]? GetAllLevelInfo() => Tables.StaticLevelInfoData;

    /// <summary>The row of a skill level; levels above the tenth use the tenth.</summary>
    [FixedName]
    public static SkillLevelInfoObj? GetSkillLevelInfo(int level) =>
        Tables.StaticSkillLevelInfoData?.ElementAtOrDefault(Math.Clamp(level, 1, HighestSkillRow) - 1);

    public ClassConfig? GetClassConfig(int id) => Tables.StaticClassConfigData?.Find(id);

    public ClassConfig? GetMountConfig(int id) => Tables.StaticMountConfigData?.Find(id);
}
