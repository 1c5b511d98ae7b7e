using Vellmarch.Shared.Account;
using Vellmarch.Shared.Wire;

namespace Vellmarch.Shared.Requests;

public sealed record GetRaidData : Request<List<RaidDataObject>>
{
    public required int areaID;
}

public sealed record GetRaidBuff : Request<List<RaidBuff>>;

/// <summary>Opens a room for a raid. Its host comes in over the room's own line, with the token that the reply holds.</summary>
public sealed record CreateRoom : Request<RoomObject>
{
    public required int areaID;
    public required int questID;
    public int difficulty;
    public string description = "";
}

/// <summary>How a room stands. Without one the reply is empty.</summary>
public sealed record GetRoom : Request<RoomObject>
{
    public required string roomUID;
}

/// <summary>The rooms for a raid that still wait for players.</summary>
public sealed record ListRooms : Request<List<RoomObject>>
{
    public required int areaID;
    public required int questID;
}

/// <summary>Asks for a place in a room. The reply holds the token for its line, or tells by its code why there is no place.</summary>
public sealed record JoinRoom : Request<RoomObject>
{
    public required string roomUID;
}

/// <summary>Chooses the unit that goes into a raid. An empty reply says yes.</summary>
public sealed record UseRoomUnit : Request<string>
{
    public required int unitID;
    public required string roomUID;
}
