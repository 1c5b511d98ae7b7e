using Vellmarch.Shared.Account;
using Vellmarch.Shared.Tables;

namespace Vellmarch.Server.Legion;

/// <summary>A war that all players fight together: how its strongholds and facilities stand.</summary>
public sealed class War
{
    private const int MostReports = 50;

    public List<QuestStatus> strongholds = [];
    public List<WarReport> reports = [];
    public List<LegionBuildingStatus> buildings = [];

    /// <summary>The war that is on, if there is one.</summary>
    public static LegionMissionDataObject? Current(Call call) => Open(call, LegionMissionType.War).FirstOrDefault();

    /// <summary>What the legions can do now; from the table Server/LegionMissions.json.</summary>
    public static List<LegionMissionDataObject> Open(Call call, LegionMissionType type) =>
        call.Tables.OwnRows<LegionMissionDataObject>("LegionMissions.json")
            .FindAll(mission => mission.type == type && mission.time?.IsInTime(call.Now.Date) != false);

    /// <summary>The state of a war; at its beginning the first strongholds stand open.</summary>
    public static War Of(Call call, LegionMissionDataObject mission)
    {
        War war = call.Work.Get<War>($"war {mission.id}");
        if (war.strongholds.Count > 0)
            return war;
        foreach (QuestObject stage in call.Tables.Stages(mission.areaID).Where(static stage => stage.prevQuests is not { Length: > 0 }))
            war.strongholds.Add(new QuestStatus { questID = stage.id, breakCount = stage.maxBreakCount, forceList = [], moraleList = [] });
        List<LegionBuildingDataObject> levels = call.Tables.Rows<LegionBuildingDataObject>("LegionBuilding.txt");
        foreach (LegionBuildingDataObject row in levels.OrderBy(static row => row.lv))
        {
            if (!war.buildings.Exists(building => building.building_id == row.building_id))
                war.buildings.Add(new LegionBuildingStatus { building_id = row.building_id, id = row.id, lv = row.lv });
        }
        return war;
    }

    public void Report(Call call, WarReport report)
    {
        report.createdAt = call.Now.Date.ToString("s");
        report.player = new WarForce
        {
            UID = call.UID,
            name = call.Player.Avatar.name,
            guildUID = call.Player.Account.guildID,
            guildName = call.Player.Account.guildName,
            troops = [],
        };
        reports.Insert(0, report);
        if (reports.Count > MostReports)
            reports.RemoveAt(MostReports);
    }

    public StartWarResult Describe(LegionState state) =>
        new()
        {
            error = "", questStatusList = strongholds, warReportList = reports, warPoint = state.warPoint, buildingStatusList = buildings,
        };
}
