using Vellmarch.Shared.Account;
using Vellmarch.Shared.Tables;

namespace Vellmarch.Shared.Requests;

/// <summary>Ends a battle: a victory is rewarded, a defeat can be tried again for a gem.</summary>
public sealed record CommitBattleResult : BattleResult;

/// <summary>Ends one of several waves with a victory, and begins the next.</summary>
public sealed record CommitCQBattleResult : BattleResult
{
    public bool? isFinalResult;
}

/// <summary>The end of a battle, as the client tells it.</summary>
public abstract record BattleResult : Request<string>
{
    /// <summary>How many of the chests were opened.</summary>
    public int openedCount;

    /// <summary>The skills that are left, as JSON.</summary>
    public string skillLog = "";

    public int areaID = -1;

    /// <summary>The stage.</summary>
    public int areaProgress = -1;

    /// <summary>"true" for a victory.</summary>
    public string result = "";

    public int? difficulty;

    /// <summary>"true" to begin the same stage anew.</summary>
    public string retry = "";

    public string? allyUID;
    public int turnCount;

    /// <summary>The side whose turn ended the battle, in the order of their turns: 0 for the player.</summary>
    public int? endTurn;

    public int numNonEnemyDeath;
    public bool? isDegradationLevel;

    /// <summary>The health that everybody has left.</summary>
    public List<RemainedHP>? hpList;

    /// <summary>The course of the battle: "=" and then its log, packed.</summary>
    public string? btlog;

    /// <summary>All orders of a battle that the server has laid out, packed: it plays a victory again.</summary>
    public string? orders;

    /// <summary>The team that holds the stage from now on.</summary>
    public bool? isSuppressArea;
    public int? suppressTeamIdx;

    /// <summary>Items that are left, from a player who gives up.</summary>
    public string? itemLog;
}

/// <summary>
/// Asks what befalls the units at the start of the next turn, in stages where the server has a say. An empty list is how earlier
/// effects end.
/// </summary>
public sealed record CommitMidBattle : Request<CommitMidBattle.Answer>
{
    public required int areaID;
    public required int questID;

    public sealed record Answer(string error, List<CommitMidBattleEffect> startOfTurnEffect);
}

/// <summary>The battle begins: now its price is taken, once.</summary>
public sealed record ConfirmCreateStage : Request<string>;

/// <summary>
/// Opens a stage for a battle. What can be won there is settled now, so that trying again changes nothing. Which of the ways
/// to fight it is shows by what the client names beside the stage.
/// </summary>
public sealed record CreateStage : Request<StageCache>
{
    public required int region;
    public required int questID;
    public int difficulty;

    /// <summary>Who goes out, by player: the own units, and the one that a friend lends.</summary>
    public Dictionary<string, int[]> userUnits = [];

    /// <summary>The company fights below its level, for a bonus.</summary>
    public bool? lowersLevels;

    /// <summary>The room in which players have met for a raid.</summary>
    public string? roomUID;

    // A battle of legions: which one goes out, for which mission, and the trap that it lays.
    public LegionMissionType? legionType;
    public int? currentLegion;
    public int? legionID;
    public int? trapID;

    /// <summary>The opponent in a drill or in the arena.</summary>
    public string? targetUID;

    public bool? isArena;
}

/// <summary>Lets the computer play for the player, for a packed lunch. Of stages in a row only the first one costs it.</summary>
public sealed record CommitAutoBattle : Request<string>;

/// <summary>Takes what a transformation or a natural skill needs. An empty reply says that it may happen.</summary>
public sealed record UseItemInBattle : Request<string>
{
    public required string useType;
    public required int unitID;
}

/// <summary>Has somebody else walk a stage that the player has cleared before, as often as there are errand slips.</summary>
public sealed record MopUpBattle : Request<MopUpBattle.Answer>
{
    public required int area;
    public required int quest;
    public required int difficulty;
    public required List<int> units;
    public required int count;

    public sealed record Answer(string error, List<LotteryResponseData> rewardList);
}

/// <summary>How often a stage was walked by others today.</summary>
public sealed record MopUpLimit : Request<MopUpLimit.Answer>
{
    public required int area;
    public required int quest;

    public sealed record Answer(int mopupLimit);
}

/// <summary>Finds somebody to help in a stage: one of the people whom the server plays, and no friend of the player.</summary>
public sealed record RandomAlly : Request<UserDataObject>;

/// <summary>Buys back the plays of a stage that can only be played so often.</summary>
public sealed record RecoverPlayLog : Request<string>
{
    public required int area;
    public required int quest;
}

/// <summary>Calls a team back from the stage that it holds.</summary>
public sealed record RemoveSuppressTeam : Request<UserDataObject>
{
    public required int areaID;
    public required int questID;
}

/// <summary>Collects the reward of an area that is held down. What it is stands in the tables, whatever the client sends.</summary>
public sealed record AddGift : Request<UserDataObject>
{
    public required int areaID;
}
