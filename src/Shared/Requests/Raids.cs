using Vellmarch.Shared.Account;
using Vellmarch.Shared.Wire;

namespace Vellmarch.Shared.Requests;

[MayRunAgain]
public sealed record GetRaidData : Request<List<RaidDataObject>>
{
    public required int areaID;
}

[MayRunAgain]
public sealed record GetRaidBuff : Request<List<RaidBuff>>;

/// <summary>Opens a room for a raid. The host enters through the room's own connection, with the token from the reply.</summary>
public sealed record CreateRoom : Request<RoomObject>
{
    public required int areaID;
    public required int questID;
    public int difficulty;
    public string description = "";
}

/// <summary>The state of a room. The reply is empty when there is none.</summary>
[MayRunAgain]
public sealed record GetRoom : Request<RoomObject>
{
    public required string roomUID;
}

/// <summary>The rooms for a raid that has not begun. Full ones are included, since friends look for their numbers.</summary>
[MayRunAgain]
public sealed record ListRooms : Request<List<RoomObject>>
{
    public required int areaID;
    public required int questID;
}

/// <summary>Asks for a place in a room. The reply holds the token for its connection, or a code that explains the refusal.</summary>
[MayRunAgain(TakesPart = true)]
public sealed record JoinRoom : Request<RoomObject>
{
    public required string roomUID;
}

/// <summary>Chooses the player's unit for a raid. An empty reply means success.</summary>
[MayRunAgain(TakesPart = true)]
public sealed record UseRoomUnit : Request<string>
{
    public required int unitID;
    public required string roomUID;
}

/// <summary>
/// Prepares the battle for all members of a room. The host then begins it over the room's connection. If a member cannot take part, the
/// reply names one who cannot, and nothing begins.
/// </summary>
[MayRunAgain(TakesPart = true)]
public sealed record StartStage : Request<RaidStart>
{
    public required string roomUID;

    /// <summary>Whether server-controlled players take the free places.</summary>
    public bool withNeighbours;
}

/// <summary>Pays for another try after a defeat, for all members of a room. Each of them may then report its victory.</summary>
public sealed record ContinueRaid : Request<ContinueRaidResult>
{
    public required string roomUID;

    /// <summary>The number of this try, from 1 on. A try that is already paid costs nothing.</summary>
    public required int continueNum;
}

/// <summary>
/// Leaves a raid that the player is no longer in, and tells how it ended. If the server could not go on with it, the lamp oil comes back.
/// </summary>
public sealed record EndRaid : Request<RaidEnd>;

/// <summary>Hires a helper for some hours, in addition to the time left.</summary>
public sealed record BuyRaidBuff : Request<RaidBuffsBought>
{
    public required int buffID;
    public required int buffNum;
}

/// <summary>The helpers of some players, at most as many as a room has members.</summary>
[MayRunAgain]
public sealed record GetRaidBuffArr : Request<List<RaidBuffCache>>
{
    public required List<string> UIDArr;
}

/// <summary>The player's points in raids, and the rank among all players.</summary>
[MayRunAgain]
public sealed record GetRaidRank : Request<RaidPoint>;
