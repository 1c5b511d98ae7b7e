using Vellmarch.Shared.Account;

namespace Vellmarch.Shared.Requests;

/// <summary>How the player stands in the arena, and the opponents on offer.</summary>
public sealed record GetArenaDataAndList : Request<ArenaDataAndListRes>;

/// <summary>Spends something for more attacks on this day.</summary>
public sealed record RecoverPKPoint : Request<ArenaDataAndListRes>
{
    public required bool isGem;
    public int itemID = -1;
}

/// <summary>Lays out the stage for an attack, with the opponent's team on the other side.</summary>
public sealed record EnterArenaStage : Request<EnterArenaStageRes>
{
    public required int areaID;
    public required string targetUID;
    public required int questID;
}

/// <summary>Opponents whose teams are about as strong as the player's.</summary>
public sealed record GetPVPList : Request<List<RankingObject>>
{
    public string? UID;
    public required int totalLevel;
}

public sealed record GetPvPScore : Request<PVPScore>
{
    [SentAsNull] public string? UID;
}
