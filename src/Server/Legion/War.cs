using Vellmarch.Server.Players;
using Vellmarch.Server.Stages;
using Vellmarch.Shared.Account;
using Vellmarch.Shared.Tables;

namespace Vellmarch.Server.Legion;

/// <summary>A war that all players fight together, with its strongholds and facilities.</summary>
public sealed class War
{
    private const int MostReports = 50, HoursOfMorale = 2;

    private const string InPlace = " in its place";

    public int week;
    public List<QuestStatus> strongholds = [];
    public List<WarReport> reports = [];
    public List<LegionBuildingStatus> buildings = [];

    /// <summary>The last hour in which server-controlled players were active.</summary>
    public long hour;

    /// <summary>The war of another week. It goes on if that one has not ended: the server's clock may be wrong.</summary>
    public Past? former;

    public sealed record Past(int week, long hour, List<QuestStatus> strongholds, List<WarReport> reports);

    /// <summary>The current war; null when there is none, or none with a stronghold that can be reached.</summary>
    public static LegionMissionDataObject? Current(Call call) => Open(call, LegionMissionType.War)
        .Find(mission => call.Tables.Stages(mission.areaID).Exists(static stage => stage.prevQuests is null or []));

    /// <summary>The legions' current missions, from the table Server/LegionMissions.json.</summary>
    public static List<LegionMissionDataObject> Open(Call call, LegionMissionType type) =>
        call.Tables.OwnRows<LegionMissionDataObject>()
            .FindAll(mission => mission.type == type && mission.time?.IsInTime(call.Now.Date) != false);

    /// <summary>The key of a war's record.</summary>
    public static string KeyOf(LegionMissionDataObject mission) => $"war {mission.id}";

    /// <summary>Whether a record is that of a mission's war, or of the one that is fought while the first cannot be read.</summary>
    public static bool IsOf(LegionMissionDataObject mission, string key) => key == KeyOf(mission) || key == KeyOf(mission) + InPlace;

    /// <summary>The present war, for what goes on without one; null when there is none.</summary>
    public static War? Find(Call call) => Current(call) is { } mission ? Of(call, mission) : null;

    /// <summary>The state of a war. It restarts every week, but keeps its buildings.</summary>
    public static War Of(Call call, LegionMissionDataObject mission)
    {
        string key = KeyOf(mission);
        // Another war is fought meanwhile, so that this one can come back with all that has been built. If it never does, the other stays.
        bool isReplaced = call.Server.Database.Damage.Harms(key) || (!call.Work.Has<War>(key) && call.Work.Has<War>(key + InPlace));
        War war = call.Work.Get<War>(isReplaced ? key + InPlace : key);
        int week = call.Player.Week;
        if (war.week != week)
        {
            Past ended = new(war.week, war.hour, war.strongholds, war.reports);
            (war.week, war.hour, war.strongholds, war.reports) = war.former is { } past && past.week == week
                ? past : new Past(week, 0, [], []);
            war.former = ended;
        }
        if (war.strongholds.Count > 0)
        {
            Volunteers.Live(call, war, mission);
            return war;
        }
        war.OpenNext(call.Tables.Stages(mission.areaID));
        List<LegionBuildingDataObject> levels = call.Tables.Rows<LegionBuildingDataObject>();
        foreach (LegionBuildingDataObject row in levels.OrderBy(static row => row.lv))
        {
            if (!war.buildings.Exists(building => building.building_id == row.building_id))
                war.buildings.Add(new LegionBuildingStatus { building_id = row.building_id, id = row.id, lv = row.lv });
        }
        Volunteers.Begin(call, war, mission);
        return war;
    }

    /// <summary>The strongholds that the players have won.</summary>
    public List<int> FindWon() => [.. strongholds.Where(static place => place.breakCount <= 0).Select(static place => place.questID)];

    /// <summary>A stronghold, if it can be attacked now; null otherwise.</summary>
    public QuestStatus? Stronghold(int id) => strongholds.Find(place => place.questID == id && place.breakCount > 0);

    /// <summary>The same for players, who are told why not: others may have won it since they last looked at the map.</summary>
    public QuestStatus NeedStronghold(int id) =>
        Stronghold(id) ?? throw new Refusal(FindWon().Contains(id) ? "error_StrongholdWon" : StageRules.NotOpen);

    /// <summary>How often a stronghold has to be broken until it is won. Without a number in its row it is once.</summary>
    public static int BreaksOf(QuestObject stage) => Math.Max(1, stage.maxBreakCount);

    /// <summary>Opens the strongholds that can now be reached.</summary>
    public void OpenNext(List<QuestObject> stages)
    {
        foreach (QuestObject stage in stages.Where(stage => !strongholds.Exists(place => place.questID == stage.id)))
        {
            if ((stage.prevQuests ?? []).All(before => strongholds.Exists(place => place.questID == before && place.breakCount <= 0)))
                strongholds.Add(new QuestStatus { questID = stage.id, breakCount = BreaksOf(stage), forceList = [], moraleList = [] });
        }
    }

    /// <summary>Shows a player's legion at a stronghold, as long as it has troops standing.</summary>
    public static void Station(Call call, QuestStatus place, CorpsOfLegionData legion)
    {
        List<WarForce> forces = place.forceList ??= [];
        forces.RemoveAll(force => force.UID == call.UID);
        if (place.breakCount <= 0)
            forces.Clear();
        else if (legion.corpsHP?.Exists(static health => health > 0) == true)
            forces.Add(Force(call.Player, [legion.Clone()]));
    }

    /// <summary>Removes a player's legions from the map.</summary>
    public void Leave(string uid) => strongholds.ForEach(place => place.forceList?.RemoveAll(force => force.UID == uid));

    /// <summary>Raises the morale at a stronghold, for all players and for a limited time.</summary>
    public static void Encourage(Call call, int questID, ItemDataObject item, int count)
    {
        LegionMissionDataObject mission = Current(call) ?? throw new Refusal("error_NoWar");
        // A new week may have begun while the player looked at the map of the last one.
        LegionState.Today(call);
        Refusal.Unless(call.Player.IsAtWar(), "error_LegionAtHome");
        War war = Of(call, mission);
        QuestStatus place = war.NeedStronghold(questID);
        place.moraleList = [.. (place.moraleList ?? []).Where(morale => morale.IsOn(call.Now.Date))];
        // Somebody else may have raised it since the player has looked.
        Refusal.Unless(place.GetMorale(call.Now.Date) < QuestStatus.MostMorale, "error_SpiritFull");
        string endTime = call.Now.Date.AddHours(HoursOfMorale).ToString("s");
        place.moraleList.Add(new LegionQuestMorale { morale = item.basicValue * count, endTime = endTime });
        war.Report(call, new WarReport { type = WarReportType.UseItem, questID = questID, itemID = item.id, itemAmount = count });
    }

    /// <summary>Whether a building has another level before it. Its own may have left the world, and can come back.</summary>
    public static bool CanGrow(Call call, LegionBuildingStatus building) =>
        Level(call, building, building.lv) is not null && Level(call, building, building.lv + 1) is not null;

    /// <summary>The row of a building's level; null when the world has none.</summary>
    private static LegionBuildingDataObject? Level(Call call, LegionBuildingStatus building, int level) =>
        call.Tables.Rows<LegionBuildingDataObject>().Find(row => row.building_id == building.building_id && row.lv == level);

    /// <summary>Delivers materials for a building. A level is built when it has all of them.</summary>
    /// <param name="giver">The player who pays; null for server-controlled ones.</param>
    public static WarReport Deliver(Call call, LegionBuildingStatus building, int amount, Player? giver)
    {
        Refusal.Unless(CanGrow(call, building), "error_BuildingLevelMax");
        // A row holds the materials for the step to the next level.
        (string type, int id, int needed) =
            Level(call, building, building.lv)!.GetMaterials().FirstOrDefault((Goods.Item(0).Word, 0, 0));
        int given = Math.Clamp(needed - building.resourceAmount, 0, amount);
        giver?.Take(Goods.Of(type, id, given));
        building.resourceAmount += given;
        if (building.resourceAmount >= needed)
            (building.lv, building.id, building.resourceAmount) = (building.lv + 1, Level(call, building, building.lv + 1)!.id, 0);
        return new WarReport { type = WarReportType.UpgradeBuilding, building_id = building.building_id, itemID = id, itemAmount = given };
    }

    public void Report(Call call, WarReport report) => Report(call.Player, call.Now, report);

    public void Report(Player player, ServerTime time, WarReport report)
    {
        report.createdAt = time.Date.ToString("s");
        report.player = Force(player, []);
        reports.Insert(0, report);
        if (reports.Count > MostReports)
            reports.RemoveAt(MostReports);
    }

    public StartWarResult Describe(Call call, LegionState state) => new()
    {
        error = "", questStatusList = strongholds, warReportList = reports, warPoint = state.warPoint,
        buildingStatusList = buildings.FindAll(building => Level(call, building, building.lv) is not null),
    };

    internal static WarForce Force(Player player, List<CorpsOfLegionData> troops) => new()
    {
        UID = player.UID,
        name = player.Avatar.name,
        guildUID = player.Account.guildID,
        guildName = player.Account.guildName,
        troops = troops,
    };
}
