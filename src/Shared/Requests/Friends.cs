using Vellmarch.Shared.Account;

namespace Vellmarch.Shared.Requests;

/// <summary>Some players who could become friends.</summary>
public sealed record SuggestFriends : Request<List<string>>;

/// <summary>Finds a player by the id that players tell each other, or else all who have a name.</summary>
public sealed record FetchUserUID : Request<List<string>>
{
    public required string f0;
}

/// <summary>What anybody may see of a player.</summary>
public sealed record GetUserProfileData : Request<AvatarObject>
{
    public required string otherPlayerUID;
}

/// <summary>Asks somebody to become a friend. Those whom the server plays say yes at once.</summary>
public sealed record Invite : Request<string>
{
    public required string target;
    public string message = "";
}

/// <summary>Who asks to become the player's friend.</summary>
public sealed record CheckInvitation : Request<List<InvitationObject>>;

/// <summary>Says yes or no to somebody who has asked.</summary>
public sealed record ReplyNewFriend : Request<string>
{
    public required string reply;
    public required string target;
}

public sealed record RejectAllFriend : Request<string>;

public sealed record DeleteFriend : Request<string>
{
    public required string target;
}
