using Vellmarch.Shared.Account;
using Vellmarch.Shared.Wire;

namespace Vellmarch.Shared.Requests;

/// <summary>Reads a chat room, or with -1 the private messages between the player and another one.</summary>
[MayRunAgain]
public sealed record Fetch : Request<List<ChatPostObject>>
{
    public required int room;
    public string target = "";
}

/// <summary>Posts a message in a chat room, or with -1 to one other player. The server knows the sender.</summary>
public sealed record PostComment : Request<ChatPostObject>
{
    public required string msg;
    public required int room;
    public string target = "";
}

/// <summary>Switches to another chat room.</summary>
public sealed record CommitRoom : Request<string>
{
    public required int room;
}

/// <summary>
/// Asks for a line over which the player hears at once that there is something new. The reply holds its address and a token. Only these
/// words come over it; what is new is then asked for as usual.
/// </summary>
[MayRunAgain]
public sealed record Listen : Request<RoomObject>
{
    /// <summary>The number of the room that stands for the line, and the action of its messages.</summary>
    public const string News = "news";

    /// <summary>Somebody has written in the player's room or on the board of their guild.</summary>
    public const string Post = "post";

    /// <summary>Somebody wants to join the player's guild, or a member has come, gone, or got another office or other words.</summary>
    public const string Guild = "guild";

    /// <summary>The player's account has changed: a private message, a friend or a request.</summary>
    public const string Account = "account";
}
