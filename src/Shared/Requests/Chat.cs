using Vellmarch.Shared.Account;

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
