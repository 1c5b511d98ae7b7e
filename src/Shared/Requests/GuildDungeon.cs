using Vellmarch.Shared.Account;
using Vellmarch.Shared.Wire;

namespace Vellmarch.Shared.Requests;

/// <summary>The state of the dungeon's zones.</summary>
[MayRunAgain]
public sealed record GetGuildDungeonData : Request<GetGuildDungeonData.Answer>
{
    public sealed record Answer(List<GuildDungeonData> data, long time);
}

/// <summary>The damage of each player this week, the highest first.</summary>
[MayRunAgain]
public sealed record GetGuildDungeonDamageRank : Request<GetGuildDungeonDamageRank.Answer>
{
    public sealed record Answer(List<DungeonDamageRankData> data);
}

/// <summary>How many booties are still to be given out, by goods word and id: one of each while a fall of the boss brings it.</summary>
[MayRunAgain]
public sealed record GetGuildDungeonBootyNum : Request<Dictionary<string, Dictionary<string, int>>>;

/// <summary>The players who queue for each booty, by goods word and id.</summary>
[MayRunAgain]
public sealed record GetGuildDungeonBootyRegisterData : Request<GetGuildDungeonBootyRegisterData.Answer>
{
    public sealed record Answer(Dictionary<string, Dictionary<string, RegisterBootyData[]>> data);
}

/// <summary>The booties that members have received, the latest first.</summary>
[MayRunAgain]
public sealed record GetGuildDungeonBootyLog : Request<List<BootyLog>>;

/// <summary>Queues for a booty, or leaves the queue. A player waits for one booty at a time.</summary>
public sealed record RegisterBootyReward : Request<RegisterBootyReward.Answer>
{
    /// <summary>The zone.</summary>
    public required int id;

    /// <summary>The place of the booty in the zone's list.</summary>
    public required int idx;

    public required bool cancel;

    /// <param name="register">The booty for which the player now waits; empty for none.</param>
    /// <param name="data">All queues that have changed, by goods word and id.</param>
    public sealed record Answer(BootyData register, Dictionary<string, Dictionary<string, RegisterBootyData[]>> data);
}

/// <summary>Brings back a fallen boss for points that the guild has earned together.</summary>
public sealed record ReopenGuildDungeon : Request<ReopenGuildDungeon.Answer>
{
    public required int id;

    public sealed record Answer(GuildDungeonData data, long time);
}

/// <summary>Begins a battle in the dungeon. The boss has the health that the guild has left it.</summary>
public sealed record EnterGuildDungeon : Request<EnterGuildDungeon.Answer>
{
    public required int id;

    /// <summary>The key of the team that goes.</summary>
    public string team = "";

    public sealed record Answer(int questID, int stageID, long endTime, long time, WebMasterData masterData);
}

/// <summary>Starts the battle time now, however long loading has taken.</summary>
public sealed record UpdatePlayerEndTime : Request<UpdatePlayerEndTime.Answer>
{
    public sealed record Answer(long endTime, long time);
}

/// <summary>
/// Ends the battle. The boss loses for the whole guild what it loses in the replay on the server, whatever health the client reports.
/// </summary>
public sealed record BattleEnd : Request<BattleEnd.Answer>
{
    public List<RemainedHP> hpList = [];

    /// <summary>All orders of the battle, packed.</summary>
    public string btLog = "";

    /// <param name="dealt">The damage that counts.</param>
    /// <param name="hp">The health that the boss has left.</param>
    public sealed record Answer(int dealt, int hp);
}
