namespace Vellmarch.Shared.Account;

/// <summary>The state of a zone of the guild dungeon. Times are seconds of server time.</summary>
public sealed class GuildDungeonData
{
    public int dungeonID { get; set; }

    /// <summary>The remaining health of the boss, shared by the whole guild.</summary>
    public int hp { get; set; }

    /// <summary>A win before this time earns a reward for speed; 0 when it brings nothing.</summary>
    public long extraRewardLimit { get; set; }

    /// <summary>The end of the battle time for each player inside.</summary>
    public long[] curPlayersEndTime { get; set; } = [];

    public bool available { get; set; }

    /// <summary>Whether officers may open the closed zone again.</summary>
    public bool canReopen { get; set; }

    /// <summary>Whether the boss has fallen so often in this week that another fall brings nothing.</summary>
    public bool bringsNothing { get; set; }

    /// <summary>Whether the player has fought in another guild's dungeon this week, and so has no part in this one.</summary>
    public bool wasElsewhere { get; set; }
}

public sealed class DungeonDamageRankData
{
    public string? name { get; set; }

    /// <summary>The unit whose face represents the player.</summary>
    public int leader { get; set; }

    public int damage { get; set; }
    public int dungeonID { get; set; }
    public AvatarObject? avatar { get; set; }
}

/// <summary>A player who queues for a booty.</summary>
public sealed class RegisterBootyData
{
    public string? name { get; set; }
    public int leader { get; set; }
    public string? type { get; set; }
    public int item { get; set; }
    public AvatarObject? avatar { get; set; }
}

/// <summary>A reward for which members queue.</summary>
public sealed class BootyData
{
    /// <summary>A goods word; empty for no reward.</summary>
    public string type { get; set; } = "";

    public int item { get; set; }
    public int amount { get; set; }
}

/// <summary>A booty that a member has received.</summary>
public sealed class BootyLog
{
    public string? name { get; set; }
    public string? type { get; set; }
    public int item { get; set; }
    public int itemCount { get; set; }
    public long time { get; set; }
}
