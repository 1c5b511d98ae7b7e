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
