using Vellmarch.Engine;
using Vellmarch.Shared.Tables;

namespace Vellmarch.Session.Data;

/// <summary>Rows of units, classes and levels. What is not there is null.</summary>
public sealed partial class ClientData
{
    private const int HighestSkillRow = 10;

    /// <summary>The two main figures and the blank one do not count.</summary>
    private const int UnitsNobodyRecruits = 3;

    private ExperienceTable unitExperience = new([]);
    private ExperienceTable skillExperience = new([]);

    internal static ExperienceTable UnitExperience => instance.unitExperience;

    internal static ExperienceTable SkillExperience => instance.skillExperience;

    public static UnitDataObject? GetUnitData(int ID)
    {
        if (ID >= 0 && instance.StaticUnitData?.Find(ID) is { } unit)
            return unit;
        Log.Warning($"Invalid Unit ID:{ID}");
        return null;
    }

    /// <summary>A unit by its internal name.</summary>
    public static UnitDataObject? GetUnitData(string? name) =>
        string.IsNullOrEmpty(name) ? null : instance.StaticUnitData?.Find(unit => unit.name == name);

    public static RowList<UnitDataObject>? GetUnitDataList() => instance.StaticUnitData;

    public static UnitDataObject? GetPropData(int ID) => instance.StaticPropsData?.Find(ID);

    /// <summary>The class of a unit.</summary>
    public ClassObject? GetUnitClassData(int uID) => GetUnitData(uID) is { _class: >= 0 } unit ? GetClassData(unit._class) : null;

    public ClassObject? GetClassData(int classID) => StaticClassData?.Find(classID);

    public RowList<ClassObject>? GetClassDataList() => StaticClassData;

    public static bool IsRecruitableUnit(int unit_order) => !UnitDataObject.IsMonster(unit_order);

    public static int GetRecruitableUnitCount() =>
        instance.StaticUnitData is { } units ? units.Count(unit => IsRecruitableUnit(unit.order)) - UnitsNobodyRecruits : 0;

    /// <summary>What a unit can be promoted to.</summary>
    public static UnitPromotionObject? GetPromotionObject(int unitID) => instance.StaticUnitPromotionData?.Find(unitID);

    /// <summary>The promotion that leads to a unit.</summary>
    public static UnitPromotionObject? GetPromotionObjByAfterUnit(int unitID) =>
        instance.StaticUnitPromotionData?.Find(promotion => promotion.promote == unitID);

    /// <summary>A level of units and players, from 1 on; the last one for levels beyond.</summary>
    public static LevelInfoObject? GetLevelInfo(int level) =>
        instance.StaticLevelInfoData is { Length: > 0 } levels ? levels[Math.Clamp(level, 1, levels.Length) - 1] : null;

    public static LevelInfoObject[]? GetAllLevelInfo() => instance.StaticLevelInfoData;

    /// <summary>A level of skills; those beyond the tenth are like it.</summary>
    public static SkillLevelInfoObj? GetSkillLevelInfo(int level) =>
        instance.StaticSkillLevelInfoData?.ElementAtOrDefault(Math.Clamp(level, 1, HighestSkillRow) - 1);

    public ClassConfig? GetClassConfig(int id) => StaticClassConfigData?.Find(id);

    public ClassConfig? GetMountConfig(int id) => StaticMountConfigData?.Find(id);

    /// <summary>The clips and sounds of a class, with what all classes share where it has none of its own.</summary>
    public ClassConfig? BakeClassConfig(int id)
    {
        ClassConfig? shared = StaticClassConfigData?.LastOrDefault(row => row.id == 0);
        ClassConfig? own = StaticClassConfigData?.LastOrDefault(row => row.id == id);
        if (id == 0 || own is null)
            return shared;
        return shared is null ? own : own.Over(shared);
    }
}
