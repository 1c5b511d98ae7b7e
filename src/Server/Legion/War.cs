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
    public static LegionMissionDataObject? Current(Call call) =>
        Missions(call).Find(mission => mission.type == LegionMissionType.War && mission.time?.IsInTime(call.Now.Date) != false);

    /// <summary>What the legions can do; the table Server/LegionMissions.json.</summary>
    public static List<LegionMissionDataObject> Missions(Call call) => call.Server.Tables.Own<List<LegionMissionDataObject>>("LegionMissions.json");

    /// <summary>The state of a war; at its beginning the first strongholds stand open.</summary>
    public static War Of(Call call, LegionMissionDataObject mission)
    {
        War war = call.Work.Get<War>($"war {mission.id}");
        if (war.strongholds.Count == 0)
        {
            war.strongholds.AddRange(call.Server.Tables.Stages(mission.areaID).Where(static stage => stage.prevQuests is not { Length: > 0 })
                .Select(static stage => new QuestStatus { questID = stage.id, breakCount = stage.maxBreakCount, forceList = [], moraleList = [] }));
            war.buildings.AddRange(call.Server.Tables.Get<List<LegionBuildingDataObject>>("LegionBuilding.txt").GroupBy(static row => row.building_id)
                .Select(static levels => levels.MinBy(static row => row.lv)!).Select(static row => new LegionBuildingStatus { building_id = row.building_id, id = row.id, lv = row.lv }));
        }
        return war;
    }

    public void Report(Call call, WarReport report)
    {
        report.createdAt = call.Now.Date.ToString("s");
        report.player = new WarForce
        {
            UID = call.UID, name = call.Player.Avatar.name, guildUID = call.Player.Account.guildID, guildName = call.Player.Account.guildName, troops = [],
        };
        reports.Insert(0, report);
        if (reports.Count > MostReports)
            reports.RemoveAt(MostReports);
    }

    public StartWarResult Describe(LegionState state) =>
        new() { error = "", questStatusList = strongholds, warReportList = reports, warPoint = state.warPoint, buildingStatusList = buildings };
}
