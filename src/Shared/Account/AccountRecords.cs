using Vellmarch.Shared.Rules;
using Vellmarch.Shared.Tables;

namespace Vellmarch.Shared.Account;

/// <summary>How often an action was done since its count began.</summary>
public sealed class PlayLog
{
    public string? key { get; set; }
    public int param1 { get; set; }
    public int param2 { get; set; }
    public int counter { get; set; }

    /// <summary>Whether the count still goes on; it begins anew with the next day, week or month.</summary>
    /// <param name="today">The day by the server's count.</param>
    public bool IsOf(DateTime today) => param2 == StampOf((EndTimeType)param1, today);

    /// <summary>A number that changes when a period ends.</summary>
    public static int StampOf(EndTimeType period, DateTime today) => period switch
    {
        EndTimeType.NextDay => DateOnly.FromDateTime(today).DayNumber,
        EndTimeType.NextWeek => Weeks.NumberOf(today),
        EndTimeType.NextMonth => today.Year * 12 + today.Month,
        _ => 0,
    };
}

/// <summary>When an ally was last borrowed, in seconds of server time.</summary>
public sealed class AllyCoolDownSecObject
{
    public string? allyUID { get; set; }
    public long sec { get; set; }
}

/// <summary>An event that the lobby shows at the next opportunity.</summary>
public sealed class EventQueueObject
{
    /// <summary>The events that the lobby shows. It confirms all of them together.</summary>
    public static readonly string[] Everything = ["questCompletion", "dailyRewardCheck", "cutscene"];

    /// <summary>Events that only mark buttons. They stay until the page behind the button has been opened.</summary>
    public static readonly string[] Marks = ["newGift", "newPost", "newAltar", "newExpedition", "newRequest", "newLib", GuildNews];

    /// <summary>A request to join the player's guild, an invitation, or a change of membership by somebody else.</summary>
    public const string GuildNews = "guildNews";

    public string? type { get; set; }
    public string? param { get; set; }
}

/// <summary>An entry of the library: a kind of unit.</summary>
public sealed class UnitLibraryObj
{
    public int id { get; set; }

    /// <summary>The most limit breaks that any unit of this kind ever had.</summary>
    public int maxLimit { get; set; }
}

/// <summary>A theme of the lobby that a player owns.</summary>
public sealed class MyThemes
{
    public int id { get; set; }

    /// <summary>The end of ownership; empty for none.</summary>
    public string? endTime { get; set; }
}

/// <summary>Gifts for logging in on several days.</summary>
public sealed class LoginExtraReward
{
    /// <summary>The rule of campaigns for returning players, which end at a date of the player's own.</summary>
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

    /// <summary>The day on which the gift is given.</summary>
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

/// <summary>A player's progress towards a title.</summary>
public sealed class AchievementTitleStatus
{
    public int titleID { get; set; } = -1;
    public AchievementTitleStatusType status { get; set; }

    /// <summary>Progress by condition.</summary>
    public List<int> amount { get; set; } = [];

    /// <summary>The indexes of the conditions that are met.</summary>
    public List<int> conditionCompleteIndex { get; set; } = [];
}
