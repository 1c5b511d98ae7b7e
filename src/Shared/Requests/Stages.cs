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

/// <summary>The result of a battle, as the client reports it.</summary>
public abstract record BattleResult : Request<string>
{
    /// <summary>How many of the chests were opened.</summary>
    public int openedCount;

    /// <summary>The skills left, as JSON.</summary>
    public string skillLog = "";

    public int areaID = -1;

    /// <summary>The stage.</summary>
    public int areaProgress = -1;

    /// <summary>"true" for a victory.</summary>
    public string result = "";

    public int? difficulty;

    /// <summary>"true" to restart the same stage.</summary>
    public string retry = "";

    /// <summary>How many further tries the battle has had. Those that were paid for besides are used first.</summary>
    public int? tries;

    public string? allyUID;
    public int turnCount;

    /// <summary>The side whose turn ended the battle, in the order of their turns: 0 for the player.</summary>
    public int? endTurn;

    public int numNonEnemyDeath;
    public bool? isDegradationLevel;

    /// <summary>The health left for each unit.</summary>
    public List<RemainedHP>? hpList;

    /// <summary>The course of the battle: "=" and then its log, packed.</summary>
    public string? btlog;

    /// <summary>All orders of a battle that the server has set up, packed: it replays victories.</summary>
    public string? orders;

    /// <summary>Whether the area is one to hold, and the team that then holds the stage.</summary>
    public bool? isSuppressArea;
    public int? suppressTeamIdx;

    /// <summary>The items left, from a player who gives up.</summary>
    public string? itemLog;
}

/// <summary>
/// Asks for the effects on units at the start of the next turn, in stages where the server sends some. An empty list ends earlier effects.
/// </summary>
public sealed record CommitMidBattle : Request<CommitMidBattleResult>
{
    public required int areaID;
    public required int questID;

    /// <summary>The number of the turn that begins. The effects of a turn stay the same, however often they are asked for.</summary>
    public int turn;
}

public sealed record CommitMidBattleResult(string error, List<CommitMidBattleEffect> startOfTurnEffect);

/// <summary>Called when the battle begins: only now its price is taken, once.</summary>
public sealed record ConfirmCreateStage : Request<string>;

/// <summary>
/// Creates a stage for a battle. The rewards are decided now, so that trying again changes nothing. The kind of battle follows from the
/// fields that the client sends besides the stage.
/// </summary>
public sealed record CreateStage : Request<StageCache>
{
    public required int region;
    public required int questID;
    public int difficulty;

    /// <summary>The units that take part, by player: the player's own, and the one that a friend lends.</summary>
    public Dictionary<string, int[]> userUnits = [];

    /// <summary>Whether the team fights below its level, for a bonus.</summary>
    public bool? lowersLevels;

    /// <summary>The room in which players have met for a raid.</summary>
    public string? roomUID;

    // For a battle of legions: the legion, its mission, and the trap it sets.
    public LegionMissionType? legionType;
    public int? currentLegion;
    public int? legionID;
    public int? trapID;

    /// <summary>The opponent in a drill or in the arena.</summary>
    public string? targetUID;

    public bool? isArena;
}

/// <summary>Lets the computer play for the player, for a packed lunch. Of several waves only the first one costs it.</summary>
public sealed record CommitAutoBattle : Request<string>
{
    /// <summary>The answer when no lunch was taken.</summary>
    public const string Free = "continuousLevelNoConsume";
}

/// <summary>Takes the items for a transformation or a natural skill. An empty reply allows it.</summary>
public sealed record UseItemInBattle : Request<string>
{
    public required string useType;
    public required int unitID;

    /// <summary>How many of these items the battle has used so far. Those that were taken besides are used first.</summary>
    public int? used;
}

/// <summary>Clears a stage without a battle, once for each errand slip. The player must have cleared it before.</summary>
public sealed record MopUpBattle : Request<MopUpBattle.Answer>
{
    public required int area;
    public required int quest;
    public required int difficulty;
    public required List<int> units;
    public required int count;

    /// <summary>The action points that the player has agreed to; below 0 when the client doesn't tell. More is refused.</summary>
    public int agreed = -1;

    public sealed record Answer(string error, List<LotteryResponseData> rewardList);
}

/// <summary>How often a stage was cleared without a battle today.</summary>
[MayRunAgain]
public sealed record MopUpLimit : Request<MopUpLimit.Answer>
{
    public required int area;
    public required int quest;

    public sealed record Answer(int mopupLimit);
}

/// <summary>Finds an ally for a stage: a server-controlled player who is not the player's friend.</summary>
[MayRunAgain]
public sealed record RandomAlly : Request<UserDataObject>
{
    /// <summary>The stage; -1 if the client names none.</summary>
    public int area = -1, quest = -1;
}

/// <summary>Resets the count of a stage with limited plays, for a price.</summary>
public sealed record RecoverPlayLog : Request<string>
{
    public required int area;
    public required int quest;
}

/// <summary>Withdraws a team from the stage that it holds.</summary>
public sealed record RemoveSuppressTeam : Request<UserDataObject>
{
    public required int areaID;
    public required int questID;
}

/// <summary>Collects the reward of an area that is held. It comes from the tables, not from the client.</summary>
public sealed record AddGift : Request<UserDataObject>
{
    public required int areaID;
}
