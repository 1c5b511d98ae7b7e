using Vellmarch.Shared.Account;
using Vellmarch.Shared.Tables;

namespace Vellmarch.Shared.Requests;

/// <summary>Notes that the lobby has shown what it had to.</summary>
public sealed record CommitEvent : Request<string>
{
    public required List<string> eventNames;
}

/// <summary>What is on for everybody at the moment, from the table Server/Activities.json. Durations are in seconds.</summary>
public sealed record GetActivityNow : Request<List<ActivityDataObject>>;

/// <summary>The calendar of presents for looking in, from the table Server/DailyRewards.json.</summary>
public sealed record GetDailyRewardList : Request<List<LoginRewardObject>>;

public sealed record GetNotice : Request<List<NoticeMsgResult>>
{
    /// <summary>Messages stay until <see cref="ClearNotify"/>, whatever this says.</summary>
    public bool? noclear;
}

/// <summary>Notes that a message was seen.</summary>
public sealed record ClearNotify : Request<string>
{
    [SentAsNull] public string? msg;
}

/// <summary>Takes a word from a devoted unit off the pile and gives the next one.</summary>
public sealed record ReceiveDevotionMsg : Request<ReceiveDevotionMsg.Received>
{
    public required int unitID;

    public sealed record Received(string errorMsg, DevotionMsg? result, int devotionCount);
}
