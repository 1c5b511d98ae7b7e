namespace Vellmarch.Shared.Account;

/// <summary>How a zone of the guild dungeon stands. Times are seconds of server time.</summary>
public sealed class GuildDungeonData
{
    public int dungeonID { get; set; }

    /// <summary>What the boss has left, for the whole guild.</summary>
    public int hp { get; set; }

    /// <summary>Until then there is a reward for speed.</summary>
    public long extraRewardLimit { get; set; }

    /// <summary>When the time of each player inside is up.</summary>
    public long[] curPlayersEndTime { get; set; } = [];

    public bool available { get; set; }
}

public sealed class DungeonDamageRankData
{
    public string? name { get; set; }

    /// <summary>The unit whose face stands for the player.</summary>
    public int leader { get; set; }

    public int damage { get; set; }
    public int dungeonID { get; set; }
    public AvatarObject? avatar { get; set; }
}

/// <summary>A player who waits for a booty.</summary>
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

/// <summary>A booty that somebody got.</summary>
public sealed class BootyLog
{
    public string? name { get; set; }
    public string? type { get; set; }
    public int item { get; set; }
    public int itemCount { get; set; }
    public long time { get; set; }
}
