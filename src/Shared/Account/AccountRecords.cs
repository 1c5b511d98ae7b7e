using Vellmarch.Shared.Tables;

namespace Vellmarch.Shared.Account;

/// <summary>How often something was done since its count began.</summary>
public sealed class PlayLog
{
    public string? key { get; set; }
    public int param1 { get; set; }
    public int param2 { get; set; }
    public int counter { get; set; }
}

/// <summary>When an ally was last borrowed, in seconds of server time.</summary>
public sealed class AllyCoolDownSecObject
{
    public string? allyUID { get; set; }
    public long sec { get; set; }
}

/// <summary>Something that the lobby shows when it next has a moment.</summary>
public sealed class EventQueueObject
{
    public string? type { get; set; }
    public string? param { get; set; }
}

/// <summary>A kind of unit in the library.</summary>
public sealed class UnitLibraryObj
{
    public int id { get; set; }

    /// <summary>The most limit breaks that one of them ever had.</summary>
    public int maxLimit { get; set; }
}

/// <summary>A look of the lobby that somebody owns.</summary>
public sealed class MyThemes
{
    public int id { get; set; }

    /// <summary>Empty for ever.</summary>
    public string? endTime { get; set; }
}

/// <summary>Gifts for looking in on several days.</summary>
public sealed class LoginExtraReward
{
    /// <summary>The rule of campaigns for players who come back: they end when that state does.</summary>
    public const string Regression = "regression";

    public string? campaignID { get; set; }
    public string? message { get; set; }

    /// <summary>The template of its page.</summary>
    public string? prefabName { get; set; }

    public TimePeriod? time { get; set; }

    /// <summary>The day that the player has reached.</summary>
    public int today { get; set; }

    public List<LoginExtraRewardObj>? content { get; set; }
    public string? rule { get; set; }
}

public sealed class LoginExtraRewardObj
{
    public string? type { get; set; }
    public int id { get; set; }
    public int amount { get; set; }

    /// <summary>The day on which it is given.</summary>
    public int day { get; set; }
}

/// <summary>One day of the login calendar.</summary>
public sealed class LoginRewardObject
{
    public int id { get; set; }
    public ObjectType type { get; set; }
    public int amount { get; set; }
}

public enum AchievementTitleStatusType
{
    Undone = 0,
    DoneButNotReceived = 1,
    DoneAndReceived = 2,
}

/// <summary>How far a player is with a title.</summary>
public sealed class AchievementTitleStatus
{
    public int titleID { get; set; } = -1;
    public AchievementTitleStatusType status { get; set; }

    /// <summary>Progress by condition.</summary>
    public List<int> amount { get; set; } = [];

    /// <summary>The places of the conditions that are met.</summary>
    public List<int> conditionCompleteIndex { get; set; } = [];
}
