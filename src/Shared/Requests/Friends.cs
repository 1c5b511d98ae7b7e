using Vellmarch.Shared.Account;

namespace Vellmarch.Shared.Requests;

/// <summary>Suggests players as friends: real ones first, then those whom the server controls.</summary>
[MayRunAgain]
public sealed record SuggestFriends : Request<List<string>>;

/// <summary>Finds a player by their public id, or else lists all who have a name.</summary>
[MayRunAgain]
public sealed record FetchUserUID : Request<List<string>>
{
    public required string f0;
}

/// <summary>The public profile of a player.</summary>
[MayRunAgain]
public sealed record GetUserProfileData : Request<AvatarObject>
{
    public required string otherPlayerUID;
}

/// <summary>
/// Sends a friend request. Players who have sent one themselves accept at once, and so do those whom the server controls.
/// </summary>
public sealed record Invite : Request<string>
{
    /// <summary>The answers: sent, sent before, to the player themself, and accepted at once.</summary>
    public const string Asked = "0", Waiting = "1", Oneself = "2", AtOnce = "3";

    public required string target;
    public string message = "";
}

/// <summary>The players who have sent the player a friend request.</summary>
[MayRunAgain]
public sealed record CheckInvitation : Request<List<InvitationObject>>;

/// <summary>Accepts or refuses a friend request.</summary>
public sealed record ReplyNewFriend : Request<string>
{
    public const string Accept = "accept", Reject = "reject";

    /// <summary>The refusals of a player whose list, or whose new friend's list, is full.</summary>
    public const string OwnListFull = "-3", OtherListFull = "-4";

    /// <summary><see cref="Accept"/> or <see cref="Reject"/>.</summary>
    public required string reply;
    public required string target;
}

public sealed record RejectAllFriend : Request<string>
{
    /// <summary>The players whose requests were seen; null for all.</summary>
    public List<string>? targets;
}

public sealed record DeleteFriend : Request<string>
{
    public required string target;
}
