using Vellmarch.Shared;
using Vellmarch.Shared.Account;
using Vellmarch.Shared.Tables;

namespace Vellmarch.Session;

/// <summary>The status of the player's legions and the state of their war, as last sent by the server.</summary>
public sealed class LegionRecords
{
    public GetLegionStatusResult? legionStatus
    {
        get;
        set => Topics.Renew(ref field, value, Topic.Legions);
    }

    public StartWarResult? warStatus
    {
        get;
        set => Topics.Renew(ref field, value, Topic.Legions);
    }

    /// <summary>The current war; null when there is none.</summary>
    public LegionMissionDataObject? War => legionStatus?.legionData;

    /// <summary>The area of the strongholds; -1 without a war.</summary>
    public int Area => War?.areaID ?? -1;
}

/// <summary>Puts the events of a war into words.</summary>
public static class WarReports
{
    extension(StartWarResult war)
    {
        /// <summary>All reports, one a line.</summary>
        [FixedName]
        public string WarReportString() => string.Join('\n', war.ReportLines());

        /// <summary>The reports that can be told, in their order.</summary>
        public IEnumerable<string> ReportLines() => (war.warReportList ?? []).Select(Tell).OfType<string>();
    }

    /// <returns>Null for unknown events, and for those without a readable time.</returns>
    private static string? Tell(WarReport report)
    {
        if (!DateTimeTextConverter.TryParse(report.createdAt, out DateTime at))
            return null;
        string time = Caption.Dates.Fill("LegionWar_Report_DateTimeFormat", ServerClock.OnOwnClock(at));
        if (report.type == WarReportType.General)
            return Caption.Get("LegionWar_Report_General", time, report.content);
        string? key = report.type switch
        {
            WarReportType.Attak => "Attack",
            WarReportType.PointBreak or WarReportType.PointWin or WarReportType.PointFall or WarReportType.UseItem
                or WarReportType.UpgradeBuilding => $"{report.type}",
            _ => null,
        };
        return key is null ? null : Caption.Get(
            $"LegionWar_Report_{key}", time, report.player?.guildName ?? "", report.player?.name ?? "",
            Goods.Item(report.itemID).Name, Caption.GetQuestName(report.questID, ClientData.Legion.Area),
            $"{report.itemAmount}", Caption.GetLegionBuildingName(report.building_id));
    }
}
