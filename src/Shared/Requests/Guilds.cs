using System.Text.Json;
using Vellmarch.Shared.Account;
using Vellmarch.Shared.Wire;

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

/// <summary>The state of the dungeon's zones.</summary>
public sealed record GetGuildDungeonData : Request<GetGuildDungeonData.Answer>
{
    public sealed record Answer(List<GuildDungeonData> data, long time);
}

/// <summary>Begins a battle in the dungeon. The boss has the health that the guild has left it.</summary>
public sealed record EnterGuildDungeon : Request<EnterGuildDungeon.Answer>
{
    public required int id;

    public sealed record Answer(int questID, int stageID, long endTime, long time, WebMasterData masterData);
}

/// <summary>Starts the battle time now, however long loading has taken.</summary>
public sealed record UpdatePlayerEndTime : Request<UpdatePlayerEndTime.Answer>
{
    public sealed record Answer(long endTime, long time);
}

/// <summary>Ends the battle: the boss's loss of health counts for the whole guild.</summary>
public sealed record BattleEnd : Request<string>
{
    public List<RemainedHP> hpList = [];
}

/// <summary>Changes one setting of the player's guild, if the player's role allows it.</summary>
public sealed record SetGuildInfo : Request<string>
{
    public required string key;
    public required JsonElement val;
}

/// <summary>Leaves the player's guild.</summary>
public sealed record LeaveGuild : Request<string>;

/// <summary>Closes a guild for good.</summary>
public sealed record DestroyGuild : Request<string>;

/// <summary>The buildings of the player's guild.</summary>
public sealed record ListGuildBuild : Request<List<KnightsGuildBuilding>>
{
    public string guildID = "";
}
