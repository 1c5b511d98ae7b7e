using Vellmarch.Shared.Account;
using Vellmarch.Shared.Tables;

namespace Vellmarch.Shared.Requests;

/// <summary>Marks events as shown by the lobby.</summary>
public sealed record CommitEvent : Request<string>
{
    public required List<string> eventNames;

    /// <summary>The parameters of the events that the player has seen. Others of these types may have come since. Null for all.</summary>
    public List<string>? seen;
}

/// <summary>The current activities for all players. Durations are in seconds.</summary>
[MayRunAgain]
public sealed record GetActivityNow : Request<List<ActivityDataObject>>;

/// <summary>The calendar of login rewards, from the table Server/DailyRewards.json.</summary>
[MayRunAgain]
public sealed record GetDailyRewardList : Request<List<LoginRewardObject>>;

[MayRunAgain]
public sealed record GetNotice : Request<List<NoticeMsgResult>>
{
    /// <summary>Ignored: messages stay until <see cref="ClearNotify"/>.</summary>
    public bool? noclear;
}

/// <summary>Marks a message as seen.</summary>
public sealed record ClearNotify : Request<string>
{
    [SentAsNull] public string? msg;
}

/// <summary>Removes a devoted unit's message from the queue and returns the next one.</summary>
public sealed record ReceiveDevotionMsg : Request<ReceiveDevotionMsg.Received>
{
    public required int unitID;

    /// <summary>The story that was told. Another device may have told it before. Null for the unit's oldest message.</summary>
    public string? eventName;

    public sealed record Received(string errorMsg, DevotionMsg? result, int devotionCount);
}
