using System.Globalization;
using Vellmarch.Shared.Tables;

namespace Vellmarch.Session;

/// <summary>Captions about the legions and their war.</summary>
public static partial class Caption
{
    public static string GetLegionTrapName(int trapID) => ById("LegionTrapName_", trapID);

    public static string GetLegionTrapInfo(int trapID) => ById("LegionTrap_Info_", trapID);

    public static string GetLegionTrapInfoDesc(int trapID) => ById("LegionTrap_Info_Desc_", trapID);

    [FixedName]
    public static string GetLegionTrapCutSenceTitle(int trapID) => ById("LegionTrapCutSceneTitle_", trapID);

    [FixedName]
    public static string GetLegionTrapCutSenceInfo(int trapID) => ById("LegionTrapCutSceneInfo_", trapID);

    public static string GetLegionSkillName(int legionSkillID) => legionSkillID < 0 ? Get("None") : GetPassiveSkillName(legionSkillID);

    public static string GetLegionSkillInfo(int legionSkillID) => legionSkillID < 0 ? "" : GetPassiveSkillInfo(legionSkillID);

    [FixedName]
    public static string GetLegionSkillNameByUnitID(int unitID) => GetLegionSkillName(LegionSkillOf(unitID));

    public static string GetLegionSkillInfoByUnitID(int unitID) => GetLegionSkillInfo(LegionSkillOf(unitID));

    public static string GetCorpsName(int id) => ById("CorpsName_", id);

    public static string GetCorpsClusterName(int clusterID) => ById("CorpsCluster_", clusterID);

    public static string GetLegionMissionName(int id) => ById("LegionMissionName_", id);

    public static string GetLegionMissionInfo(int id) => ById("LegionMissionInfo_", id);

    public static string GetLegionFormationName(int id) => ById("LegionFormationName_", id);

    public static string GetLegionFormationInfo(int id) => ById("LegionFormationInfo_", id);

    public static string GetLegionFormationUnitLimit(int formationID) => ById("LegionFormationUnitLimit_", formationID);

    public static string GetLegionBuildingName(int build_id) => ById("LegionBuildingName_", build_id);

    /// <summary>The description of a building: its own caption, or else the text in its row.</summary>
    public static string GetLegionBuildingInfo(int id) =>
        ById("LegionBuildingInfo_", id) is { Length: > 0 } own ? own : GetLegionBuildingInfo(ClientData.GetLegionBuildingData(id));

    public static string GetLegionBuildingInfo(LegionBuildingDataObject? legionBuildingDataObject) => legionBuildingDataObject switch
    {
        null => "",
        { type: BuildingType.Troops } row =>
            Get("BuildingTypeInfo_5", GetCorpsClusterName(row.target1), GetUnitProp(row.parameter1), Percent(row.parameter2)),
        { type: BuildingType.Element } row => Get("BuildingTypeInfo_3", ById("Elem_", row.target1), Percent(row.parameter1)),
        { type: BuildingType.Skills } row => Get("BuildingTypeInfo_2", ById("Skill_Type_", row.target1), Percent(row.parameter1)),
        { } row => ById("BuildingTypeInfo_", row.id),
    };

    private static int LegionSkillOf(int unitID) => ClientData.GetUnitData(unitID)?.legionSkill ?? -1;

    private static string Percent(int thousandths) => (thousandths / 10f).ToString("0.0", CultureInfo.InvariantCulture);
}
