using Vellmarch.Shared.Account;

namespace Vellmarch.Shared.Requests;

/// <summary>How far the player is with each title.</summary>
[CommandName("getTitleList")]
public sealed record GetTitleList : Request<List<AchievementTitleStatus>>
{
    public string? UID;
}

/// <summary>Wears a title that was earned, or none with -1.</summary>
public sealed record SetTitle : Request<string>
{
    public required int titleID;
}

/// <summary>Takes the reward of a title whose conditions are met. From then on it can be worn.</summary>
public sealed record GetTitleReward : Request<string>
{
    public required int titleID;
}
