using Vellmarch.Shared.Tables;

namespace Vellmarch.Shared.Account;

/// <summary>The state of the war of the legions.</summary>
public sealed class StartWarResult
{
    /// <summary>Empty without an error.</summary>
    public string? error { get; set; }

    public List<QuestStatus>? questStatusList { get; set; }
    public List<WarReport>? warReportList { get; set; }
    public int warPoint { get; set; }
    public List<LegionBuildingStatus>? buildingStatusList { get; set; }

    public QuestStatus? GetQuestStatus(int id) => questStatusList?.Find(status => status.questID == id);

    public LegionBuildingStatus? GetLegionBuildingStatus(int buildID) =>
        buildingStatusList?.Find(status => status.building_id == buildID);

    /// <summary>Takes over the new state of one facility.</summary>
    public void UpdateLegionBuildingStatus(LegionBuildingStatus? data)
    {
        if (data is null)
            return;
        if (GetLegionBuildingStatus(data.building_id) is { } known)
            (known.lv, known.id, known.resourceAmount) = (data.lv, data.id, data.resourceAmount);
        else
            (buildingStatusList ??= []).Add(data);
    }
}

/// <summary>One stronghold.</summary>
public sealed class QuestStatus
{
    public int questID { get; set; }
    public int breakCount { get; set; }
    public List<WarForce>? forceList { get; set; }
    public List<LegionQuestMorale>? moraleList { get; set; }

    public const int MostMorale = 100;

    /// <summary>The current morale, from 0 to <see cref="MostMorale"/>.</summary>
    public int GetMorale(DateTime now) =>
        Math.Clamp((moraleList ?? []).Where(one => one.IsOn(now)).Sum(static one => one.morale), 0, MostMorale);
}

/// <summary>A player's troops at a stronghold.</summary>
public sealed class WarForce
{
    public string? UID { get; set; }
    public string? guildUID { get; set; }
    public List<CorpsOfLegionData>? troops { get; set; }
    public string? name { get; set; }
    public string? guildName { get; set; }
}

/// <summary>Morale added by a player, until it fades.</summary>
public sealed class LegionQuestMorale
{
    public int morale { get; set; }
    public string? endTime { get; set; }

    public bool IsOn(DateTime now) => DateTimeTextConverter.TryParse(endTime, out DateTime end) && end >= now;
}

public enum WarReportType
{
    Attak = 0,
    PointBreak = 1,
    PointWin = 2,
    PointFall = 3,
    UseItem = 4,
    UpgradeBuilding = 5,
    General = 999,
}

/// <summary>An event of the war.</summary>
public sealed class WarReport
{
    public WarReportType type { get; set; }
    public string? createdAt { get; set; }
    public WarForce? player { get; set; }
    public int itemID { get; set; }
    public int questID { get; set; }
    public int itemAmount { get; set; }
    public int building_id { get; set; }
    public string content { get; set; } = "";
}

/// <summary>A facility of the war map.</summary>
public sealed class LegionBuildingStatus
{
    public int building_id { get; set; }
    public int id { get; set; }
    public int resourceAmount { get; set; }
    public int lv { get; set; }
}

/// <summary>The current activity of the player's legion.</summary>
public sealed class GetLegionStatusResult
{
    public string? error { get; set; }
    public LegionMissionDataObject? legionData { get; set; }
    public bool isWar { get; set; }
    public int legionPoint { get; set; }
    public int todayDrillWin { get; set; }

}
