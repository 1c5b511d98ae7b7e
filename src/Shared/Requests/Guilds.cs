using System.Text.Json;
using Vellmarch.Shared.Account;

namespace Vellmarch.Shared.Requests;

/// <summary>Whether the player could found a guild now.</summary>
public sealed record CanCreateGuild : Request<string>;

/// <summary>Founds a guild, led by the player.</summary>
public sealed record CreateGuild : Request<CreateGuildResult>
{
    public required string name;

    /// <summary>The unit whose face is the guild's icon.</summary>
    public required int iconID;
}

/// <summary>Finds guilds: one or several by id, one by its exact name, or those whose name contains a text.</summary>
[MayRunAgain]
public sealed record GetGuildList : Request<List<KnightsGuildObject>>
{
    public string guildID = "";
    public List<string>? guildIDs;
    public string? guildName;
    public string? direction;
    public string? joinMethod;
    public int? limit;
    public int? skip;
}

/// <summary>Changes one setting of the player's guild, if the player's role allows it.</summary>
public sealed record SetGuildInfo : Request<string>
{
    public required string key;
    public required JsonElement val;

    /// <summary>The text that the player has read before writing a new one; null where it does not matter.</summary>
    public string? was;
}

/// <summary>Leaves the player's guild. A leader must first hand it over or close it, unless its records cannot be read.</summary>
public sealed record LeaveGuild : Request<string>
{
    /// <summary>The refusal of all other requests about a guild whose records cannot be read.</summary>
    public const string ClosedGuild = "error_DamagedGuild";
}

/// <summary>Closes a guild for good. Its leader has to wait before joining or founding another one.</summary>
public sealed record DestroyGuild : Request<string>;

/// <summary>The buildings of the player's guild.</summary>
[MayRunAgain]
public sealed record ListGuildBuild : Request<List<KnightsGuildBuilding>>
{
    public string guildID = "";
}

/// <summary>
/// Guilds that look for members and have room, in the order of their rank. Where no player has come for long, nobody would answer.
/// </summary>
[MayRunAgain]
public sealed record GetRecommendedGuilds : Request<List<KnightsGuildObject>>
{
    public required int limit;
    public int skip;
}

/// <summary>Asks to join a guild. The reply is "ok" for a request that waits for an answer, "joined" for an open door.</summary>
public sealed record RequestJoinGuild : Request<string>
{
    public required string guildID;
    public string msg = "";
}

/// <summary>The ids of the guilds that the player has asked to join and that have not answered yet.</summary>
[MayRunAgain]
public sealed record ListAskedGuilds : Request<List<string>>;

/// <summary>The requests to join the player's guild, the oldest first.</summary>
[MayRunAgain]
public sealed record ListGuildRequests : Request<List<ListGuildRequestsResult>>
{
    public required int limit;
    public int skip;
}

/// <summary>Accepts or refuses requests to join the player's guild.</summary>
public sealed record ReplyRequestJoinGuild : Request<ReplyRequestJoinGuildResult>
{
    public required List<string> targetUIDArr;
    public required bool reply;
}

/// <summary>Invites another player to the player's guild.</summary>
public sealed record InviteJoinGuild : Request<string>
{
    public required string targetUID;
}

/// <summary>The invitations that the player has received.</summary>
[MayRunAgain]
public sealed record ListInviteJoinGuild : Request<List<InviteJoinGuildObject>>
{
    public int? limit;
    public int skip;
}

/// <summary>Accepts an invitation, or refuses one or all.</summary>
public sealed record ReplyInviteJoinGuild : Request<string>
{
    /// <summary>Null to refuse all.</summary>
    public string? guildID;

    public required bool reply;
}

/// <summary>The members of the player's guild, by rank and then by the day of joining.</summary>
[MayRunAgain]
public sealed record ListGuildMembers : Request<List<string>>
{
    public required int limit;
    public int skip;
}

/// <summary>Removes a member from the player's guild.</summary>
public sealed record KickFromGuild : Request<string>
{
    public required string targetUID;
}

/// <summary>Gives a member another rank. The president hands over the guild with "president".</summary>
public sealed record SetGuildJob : Request<string>
{
    public required string targetUID;
    public required string job;
}

/// <summary>Changes what the other members read about the player.</summary>
public sealed record SetGuildSelfIntro : Request<string>
{
    public required string msg;
}

/// <summary>The latest messages on the board of the player's guild, the oldest first.</summary>
[MayRunAgain]
public sealed record ListGuildBoard : Request<List<GuildBoardMessage>>
{
    public required int limit;
    public int skip;
}

/// <summary>Writes a message on the board of the player's guild. The server knows the author.</summary>
public sealed record PostGuildBoard : Request<string>
{
    public required string msg;
}

/// <summary>Gives materials for the next level of a building. Only what is missing is taken.</summary>
public sealed record HelpGuildBuild : Request<string>
{
    public required int building_id;
    public required List<HelpGuildBuildResource> resource;

    /// <summary>The building's level, as the player sees it. Somebody else may have raised it meanwhile.</summary>
    public int? level;
}

/// <summary>Collects the player's gift from a building.</summary>
public sealed record UseGuildBuild : Request<List<UseGuildBuildResult>>
{
    public required int building_id;
}

/// <summary>The time of the player's last gift from a building.</summary>
[MayRunAgain]
public sealed record GetBuildingDate : Request<GetBuildingDate.Answer>
{
    public sealed record Answer(string buildingDate500);
}
