namespace Vellmarch.Shared.Tables;

/// <summary>The tab of the quest page that lists an area.</summary>
public enum QuestCategory
{
    none = -1,
    main = 0,
    branch = 1,
    irregular = 2,
    gaiden = 3,
    guild = 4,
    training = 5,
}

/// <summary>A row of StaticData/QuestData/QuestInfo.txt: an area with stages of its own.</summary>
public sealed class QuestGroupObject
{
    /// <summary>The ids at which kinds of areas begin; those of the main story lie below.</summary>
    public const int FirstSideStory = 2000, FirstOutsideTabs = 3000, FirstEvent = 5000, FirstRaid = 7000, EndOfRaids = 8000;

    /// <summary>The number in the name of the file with the stages.</summary>
    public int groupId { get; set; }

    /// <summary>Caption of the name.</summary>
    public string? name { get; set; }

    /// <summary>The opening times; always open without any.</summary>
    public TimePeriod? time { get; set; }

    /// <summary>Not used.</summary>
    public string? content { get; set; }

    /// <summary>0 hides the area, 1 opens it.</summary>
    public int groupCondition { get; set; }

    /// <summary>Areas that must be completed first.</summary>
    public int[] prevQuests { get; set; } = [];

    public int showBtn { get; set; }
    public TCFlag showTC { get; set; } = TCFlag.ShowName | TCFlag.ShowInfo;
    public string? questFlag { get; set; }

    /// <summary>A story that plays on the area's page.</summary>
    public string? questEvent { get; set; }

    /// <summary>Rewards by the completed share, such as "50%".</summary>
    public Dictionary<string, CompletionReward[]> completionRewards { get; set; } = [];

    public string imgUrl { get; set; } = "";

    /// <summary>Whether it is a raid against a boss, which the ordinary lists leave out.</summary>
    public bool BossTag { get; set; }

    // Areas that several teams hold together.
    public bool isSuppress { get; set; }
    public int suppressChestID { get; set; } = -1;
    public int suppressRewardsID { get; set; } = -1;

    public QuestCategory groupCategory { get; set; } = QuestCategory.none;

    [Flags]
    public enum TCFlag
    {
        None = 0,
        ShowName = 1,
        ShowInfo = 2,
    }

    public bool IsRaidQuest() => groupId is >= FirstRaid and < EndOfRaids;

    public bool IsTimeOK(DateTime now) => time is null || time.IsInTime(now);

    /// <summary>The tab that lists the area; it follows from the id when none is set.</summary>
    public QuestCategory GetCategory() => groupCategory == QuestCategory.none ? GetCategory(groupId) : groupCategory;

    public static QuestCategory GetCategory(int area) => area switch
    {
        < FirstSideStory => QuestCategory.main,
        < FirstOutsideTabs => QuestCategory.branch,
        _ => QuestCategory.irregular,
    };
}

/// <summary>The rewards for completing a share of an area.</summary>
public sealed class CompletionReward
{
    public ObjectType type { get; set; }
    public int value { get; set; }
    public int amount { get; set; }
}

/// <summary>A row of StaticData/QuestData/RewardInfo.txt.</summary>
public sealed class RewardInfo
{
    public int id { get; set; }
    public DropItem[]? content { get; set; }
}

/// <summary>A reward from a stage or a list of rewards.</summary>
public sealed class DropItem
{
    /// <summary>A goods word.</summary>
    public string? type { get; set; }

    public int value { get; set; }
    public int amount { get; set; }
    public int C_probability { get; set; }

    [FixedName]
    public ObjectType GetObjType() => Goods.KindOf(type) is { } kind ? new Goods(kind).Type : ObjectType.MAX;
}
