namespace Vellmarch.Shared.Tables;

/// <summary>A row of StaticData/Arena.txt: one season.</summary>
public sealed class ArenaData
{
    public int id { get; set; } = -1;
    public string? name { get; set; }
    public string? activityBeginTime { get; set; }
    public string? activityEndTime { get; set; }
    public int listAmount { get; set; }
    public string? ARENA_LIST_UPDATE_TIME { get; set; }
    public int dailyAmount { get; set; }

    // Not used.
    public int dailyGemHealRate { get; set; }
    public PickUpContent[]? pickUpContent { get; set; }

    /// <summary>A picture behind the page of the arena; empty for the usual one.</summary>
    public string? bannerURL { get; set; }

    /// <summary>The quest area in which its battles are fought.</summary>
    public int arenaAreaID { get; set; }

    // The lobby's button: an icon of the icon table, or else a separate atlas and sprite.
    public int iconID { get; set; }
    public string? atlasPath { get; set; }
    public string? spriteName { get; set; }
    public int iconWidth { get; set; } = -1;
    public int iconHeight { get; set; } = -1;

    public int ARENA_DISPLAY_RANK_PERSONAL { get; set; }

    // Not used.
    public int ARENA_DISPLAY_RANK_KNIGHT { get; set; }
    public int ARENA_DISPLAY_RANK_MY_KNIGHT { get; set; }

    // Web pages of the season; a button is only shown with an address.
    public string? arenaRankURL { get; set; }
    public string? arenaDetailURL { get; set; }
    public string? arenaRewardURL { get; set; }

    public bool IsInTime(DateTime now) =>
        DateTimeTextConverter.TryParse(activityBeginTime, out DateTime begin)
        && DateTimeTextConverter.TryParse(activityEndTime, out DateTime end)
        && begin <= now && now <= end;
}

public sealed class PickUpContent
{
    public string? type { get; set; }
    public int value { get; set; }
    public int[]? unitIDs { get; set; }
}
