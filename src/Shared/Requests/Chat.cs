using Vellmarch.Shared.Account;

namespace Vellmarch.Shared.Requests;

/// <summary>Reads a room of the chat, or with -1 what was said between the player and another one.</summary>
public sealed record Fetch : Request<List<ChatPostObject>>
{
    public required int room;
    public string target = "";
}

/// <summary>Says something in a room of the chat, or with -1 to one other player. Who says it is known without being told.</summary>
public sealed record PostComment : Request<ChatPostObject>
{
    public required string msg;
    public required int room;
    public string target = "";
}

/// <summary>Goes over to another room of the chat.</summary>
public sealed record CommitRoom : Request<string>
{
    public required int room;
}
