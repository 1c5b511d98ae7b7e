namespace Vellmarch.Shared.Account;

/// <summary>A guild.</summary>
public sealed class KnightsGuildObject
{
    public string? leaderID { get; set; }
    public string? name { get; set; }
    public int memberAmount { get; set; }
    public int maxMemberAmount { get; set; }

    // Settings, as the words that the server uses.
    public string? direction { get; set; }
    public string? joinMethod { get; set; }

    public int level { get; set; }
    public int rank { get; set; }

    /// <summary>The text shown to players who look for a guild.</summary>
    public string? hireBoard { get; set; }

    /// <summary>The text shown to its members.</summary>
    public string? noticeBoard { get; set; }

    public bool isHiring { get; set; }
    public AchievementActive[]? achievements { get; set; }
    public string? guildID { get; set; }

    /// <summary>The unit whose face is the guild's icon.</summary>
    public int iconID { get; set; }

    /// <summary>The points collected for the next level.</summary>
    public int contribution { get; set; }

    public DateTime createdAt { get; set; }
    public int activityPoint { get; set; }
}

/// <summary>A guild's progress on one of its achievements.</summary>
public sealed class AchievementActive
{
    public int id { get; set; }
    public bool active { get; set; }
    public int num { get; set; }
    public int max { get; set; }
}

/// <summary>A building of a guild.</summary>
public sealed class KnightsGuildBuilding
{
    public string? guildID { get; set; }

    /// <summary>The kind of building.</summary>
    public int building_id { get; set; }

    /// <summary>The row of this kind at this level.</summary>
    public int id { get; set; }

    /// <summary>The materials given for the next level.</summary>
    public List<KnightsGuildBuildingResource>? resource { get; set; }

    /// <summary>The level; 0 when it is not built.</summary>
    public int lv { get; set; }

    public bool active { get; set; }
    public DateTime createdAt { get; set; }
    public DateTime updatedAt { get; set; }
}

public sealed class KnightsGuildBuildingResource
{
    public string? type { get; set; }
    public int id { get; set; }
    public int num { get; set; }
}

public sealed class CreateGuildResult
{
    public string? result { get; set; }
    public KnightsGuildObject? guild { get; set; }
}

/// <summary>A request to join a guild, with the player's message.</summary>
public sealed class ListGuildRequestsResult
{
    public string UID = "";
    public string guildName = "";
    public string msg = "";
    public DateTime createdAt;
}

/// <summary>The result of answering requests to join.</summary>
public sealed class ReplyRequestJoinGuildResult
{
    public string result = "";

    /// <summary>The players who have joined.</summary>
    public List<string> members = [];
}

/// <summary>An invitation to a guild.</summary>
public sealed class InviteJoinGuildObject
{
    /// <summary>The invited player.</summary>
    public string UID = "";

    /// <summary>The member who wrote it.</summary>
    public string from = "";

    public string guildID = "";
    public bool active;
    public string updatedAt = "";
}

/// <summary>A message on a guild's board, with a copy of its author's figure.</summary>
public sealed class GuildBoardMessage
{
    public string UID = "";
    public string msg = "";
    public string guildID = "";
    public string type = "";
    public string name = "";
    public int titleID = -1;
    public int lv;
    public string date = "";
    public AvatarObject? avatarInfo;

    /// <summary>The author's first team.</summary>
    public List<int> team = [];

    public bool active;
    public string createdAt = "";
    public string updatedAt = "";
}

/// <summary>A material that a player gives to a building.</summary>
public sealed class HelpGuildBuildResource
{
    public string type = "";
    public int id;
    public int amount;
}

/// <summary>Goods that a player gets from a building.</summary>
public sealed class UseGuildBuildResult
{
    /// <summary>A goods word.</summary>
    public string type = "";

    public int value;
    public int amount;
}
