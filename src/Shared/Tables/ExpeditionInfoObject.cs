namespace Vellmarch.Shared.Tables;

/// <summary>
/// A row of StaticData/Expedition.txt: a journey that units return from after a while, with or without success. The lists of one kind of
/// bonus belong together by index.
/// </summary>
public sealed class ExpeditionInfoObject
{
    public int ID { get; set; }
    public string? name { get; set; }

    // An empty text sets no limit on that side.
    public string? beginTime { get; set; }
    public string? endTime { get; set; }

    /// <summary>The number of units in a full party.</summary>
    public int partyNumReq { get; set; }

    /// <summary>For a full party, in tenths of a percent.</summary>
    public int baseSuccessRate { get; set; }

    /// <summary>In seconds.</summary>
    public int expeditionTime { get; set; }

    public int levelLowerBound { get; set; }
    public TeamCondition? teamCondition { get; set; }

    public string[]? costType { get; set; }
    public int[]? costID { get; set; }
    public int[]? costNum { get; set; }

    public int[]? bonusLvAvg { get; set; }
    public int[]? bonusLvIncreaseSuccess { get; set; }
    public int[]? bonusLvIncreaseThresold { get; set; }
    public int[]? bonusClusterID { get; set; }
    public int[]? bonusClusterReduceTime { get; set; }
    public int[]? bonusClusterIncreaseSuccess { get; set; }
    public int[]? bonusCharaID { get; set; }
    public int[]? bonusCharaReduceTime { get; set; }
    public int[]? bonusCharaIncreaseSuccess { get; set; }
    public int[]? bonusElement { get; set; }
    public int[]? bonusElementReduceTime { get; set; }
    public int[]? bonusElementIncreaseSuccess { get; set; }

    /// <summary>-1 where there is none.</summary>
    public int[]? bonusSkillID { get; set; }

    public int[]? bonusSkillReduceTime { get; set; }
    public int[]? bonusSkillIncreaseSuccess { get; set; }
    public int bonusThreshold { get; set; }

    public int[]? rewardLevel { get; set; }
    public string[]? rewardType { get; set; }
    public int[]? rewardID { get; set; }
    public int[]? rewardNum { get; set; }
    public int[]? rewardProb { get; set; }

    public string? bgUrl { get; set; }
    public string? webURL { get; set; }

    public bool IsInTime(DateTime now) =>
        (string.IsNullOrEmpty(beginTime) || (DateTimeTextConverter.TryParse(beginTime, out DateTime begin) && now >= begin))
        && (string.IsNullOrEmpty(endTime) || (DateTimeTextConverter.TryParse(endTime, out DateTime end) && now <= end));

    public bool isReachPartyMax(int nowLength) => nowLength >= partyNumReq;
}

/// <summary>A condition for single units or for the whole party.</summary>
public sealed class TeamCondition
{
    /// <summary>"rare", "level", "class", "cluster", "element", "race" or "unit".</summary>
    public string? type { get; set; }

    // For rarity and level: the highest sum, average, and single value.
    public int summary { get; set; }
    public int avg { get; set; }
    public int specify { get; set; }

    /// <summary>Whether each unit must have exactly the rarity <see cref="specify"/>.</summary>
    public bool mustEqual { get; set; }

    /// <summary>For the other types: what the party must contain.</summary>
    public Has[]? has { get; set; }

    public sealed class Has
    {
        public int id { get; set; }
        public int amount { get; set; }
    }
}
