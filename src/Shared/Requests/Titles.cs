using Vellmarch.Shared.Account;

namespace Vellmarch.Shared.Requests;

/// <summary>The player's progress on each title.</summary>
[CommandName("getTitleList")]
[MayRunAgain]
public sealed record GetTitleList : Request<List<AchievementTitleStatus>>
{
    public string? UID;
}

/// <summary>Selects an earned title to show, or none with -1.</summary>
public sealed record SetTitle : Request<string>
{
    public required int titleID;
}

/// <summary>Takes the reward of a title whose conditions are met. After that the title can be shown.</summary>
public sealed record GetTitleReward : Request<string>
{
    public required int titleID;
}
