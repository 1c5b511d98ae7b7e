using Vellmarch.Shared.Wire;

namespace Vellmarch.Shared.Account;

/// <summary>A player's standing in a season of the arena.</summary>
public sealed class ArenaUserData
{
    /// <summary>The id of the season.</summary>
    public int id { get; set; }

    public string UID { get; set; } = "";
    public string name { get; set; } = "";
    public int titleID { get; set; }
    public int totalWinCount { get; set; }
    public int totalDefendWinCount { get; set; }

    /// <summary>The attacks left today.</summary>
    public int dailyPKPoint { get; set; }

    public string nextRefreshTime { get; set; } = "";
    public int myRank { get; set; }
    public int myWinCount { get; set; }
    public int myDefendWinCount { get; set; }
    public int myScore { get; set; }
    public string myKnightName { get; set; } = "";
    public int myKnightRank { get; set; }
    public int myKnightScore { get; set; }
    public int myLatestKnightScore { get; set; }
}

/// <summary>An available opponent, and the stage of the fight.</summary>
public sealed class ArenaPvPData
{
    public string UID { get; set; } = "";
    public int areaID { get; set; }
    public int questID { get; set; }
}

/// <summary>The reply to opening the arena.</summary>
public sealed class ArenaDataAndListRes
{
    /// <summary>A caption key; empty without an error.</summary>
    public string? errorMsg { get; set; }

    public ArenaUserData? myArenaData { get; set; }
    public List<ArenaPvPData>? arenaList { get; set; }
    public List<UserDataObject>? arenaUserDataCache { get; set; }
    public List<AvatarObject>? arenaAvatarCache { get; set; }
}

/// <summary>A player's rank in the season.</summary>
public sealed class ArenaRank
{
    public string UID { get; set; } = "";
    public int score { get; set; }
    public int place { get; set; }
}

/// <summary>The reply to an attack.</summary>
public sealed class EnterArenaStageRes
{
    public string? errorMsg { get; set; }

    /// <summary>The stage, with the opponent on it.</summary>
    public WebMasterData? masterData { get; set; }
}

/// <summary>An opponent of the older list.</summary>
public sealed class RankingObject
{
    public string? UID { get; set; }
    public int score { get; set; }
    public List<int>? team { get; set; }
    public List<int>? subTeam { get; set; }
    public int totalLevel { get; set; }
    public List<UnitObject>? units { get; set; }
}

public sealed class PVPScore
{
    public int score { get; set; }

    /// <summary>The score before the last change.</summary>
    public int oldScore { get; set; }
}
