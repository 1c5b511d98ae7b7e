namespace Vellmarch.Shared.Tables;

/// <summary>A row of StaticData/GuildLevelUp.json.txt.</summary>
public sealed class KnightsGuildLevelUp
{
    public int guild_lv { get; set; }

    /// <summary>The experience at which the next level begins.</summary>
    public int guild_exp { get; set; }

    public int guild_member { get; set; }

    /// <summary>The experience at which a guild's level begins and ends; the same twice for the highest.</summary>
    public static (int Start, int End) GetSpan(IEnumerable<KnightsGuildLevelUp> levels, int exp)
    {
        exp = Math.Max(exp, 0);
        int before = 0;
        foreach (KnightsGuildLevelUp level in levels)
        {
            if (exp < level.guild_exp)
                return (before, level.guild_exp);
            before = level.guild_exp;
        }
        return (before, before);
    }
}

/// <summary>StaticData/Guild.json.txt: limits, prices, and the rights of members.</summary>
public sealed class KnightsGuildSetting
{
    public KnightsGuildRestricts? Restricts { get; set; }
    public KnightsGuildRequirements[]? Requirements { get; set; }
    public string[]? Directions { get; set; }
    public string[]? JoinMethods { get; set; }
    public string[]? GuildJob { get; set; }
    public int ItemLimitPerPage { get; set; } = 15;

    /// <summary>Not used.</summary>
    public int ItemLimitPerMemberPage { get; set; } = 15;

    public KnightsGuildPermission[]? Permission { get; set; }
    public int NoticeBoardTextLimit { get; set; } = 52;
    public int HireBoardTextLimit { get; set; } = 32;
    public int MessageTextLimit { get; set; } = 24;

    /// <summary>In minutes.</summary>
    public int GuildDestroyCoolDownMin { get; set; } = 1440;

    /// <summary>Not used. In milliseconds.</summary>
    public int PlayBuildingInfoTime { get; set; } = 2000;

    /// <summary>Whether a role allows an action, both named as in the file.</summary>
    public bool IsAllowed(string? job, string action) =>
        Permission?.FirstOrDefault(entry => entry.Job == job)?.Actions?.Contains(action) == true;
}

public sealed class KnightsGuildRestricts
{
    /// <summary>The player level from which guilds are available.</summary>
    public int enableLevel { get; set; }

    /// <summary>The level required to found one.</summary>
    public int level { get; set; }

    public int nameLen { get; set; }
}

public sealed class KnightsGuildRequirements
{
    public string? type { get; set; }
    public int id { get; set; }
    public int amount { get; set; }
}

public sealed class KnightsGuildPermission
{
    public string? Job { get; set; }
    public List<string>? Actions { get; set; }
}

/// <summary>A row of StaticData/GuildAchievement.json.txt.</summary>
public sealed class GuildAchievement
{
    public int id { get; set; }
    public string? name { get; set; }
    public string? desc { get; set; }
    public string? icon { get; set; }

    /// <summary>Achievements of one group are shown together.</summary>
    public int type1 { get; set; }

    public int parameter11 { get; set; }

    // Not used.
    public int parameter12 { get; set; }
    public int parameter13 { get; set; }
    public int parameter14 { get; set; }
    public int type2 { get; set; }
    public int parameter21 { get; set; }
    public int parameter22 { get; set; }
    public int parameter23 { get; set; }
    public int parameter24 { get; set; }
}
