using Vellmarch.Shared.Account;

namespace Vellmarch.Shared.Requests;

/// <summary>
/// The player's state in the arena, and the available opponents. The first call of a day also returns the attacks of the last night.
/// </summary>
[MayRunAgain]
public sealed record GetArenaDataAndList : Request<ArenaDataAndListRes>;

/// <summary>Uses an item for more attacks today.</summary>
public sealed record RecoverPKPoint : Request<ArenaDataAndListRes>
{
    public required bool isGem;
    public int itemID = -1;
}

/// <summary>Creates the stage for an attack, with the opponent's team as the enemy.</summary>
[MayRunAgain]
public sealed record EnterArenaStage : Request<EnterArenaStageRes>
{
    /// <summary>The area with the grounds for bouts that count for nobody. Each of today's opponents can be met there.</summary>
    public const int PvPAreaID = 9999;

    public required int areaID;
    public required string targetUID;
    public required int questID;
}

/// <summary>Today's opponents, those of about the given strength first.</summary>
[MayRunAgain]
public sealed record GetPVPList : Request<List<RankingObject>>
{
    public string? UID;
    public required int totalLevel;
}

[MayRunAgain]
public sealed record GetPvPScore : Request<PVPScore>
{
    [SentAsNull] public string? UID;
}
