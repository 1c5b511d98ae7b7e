using Vellmarch.Shared.Account;

namespace Vellmarch.Server.Chat;

/// <summary>What was said in a room of the chat, the oldest first. Two players who talk alone have a room of their own.</summary>
public sealed class ChatRoom
{
    /// <summary>As many as clients show.</summary>
    private const int MostPosts = 100;

    public List<ChatPostObject> posts = [];

    public static string Name(int room) => $"room {room}";

    public static string Name(string one, string other) => string.CompareOrdinal(one, other) < 0 ? $"{one} {other}" : $"{other} {one}";

    public void Add(ChatPostObject post)
    {
        posts.Add(post);
        posts.RemoveRange(0, Math.Max(0, posts.Count - MostPosts));
    }
}

/// <summary>Reads a room of the chat, or with -1 what was said between the player and another one.</summary>
public sealed class Fetch(Requests.Fetch asked) : Query
{
    public override object Run(Call call) =>
        (call.Work.Find<ChatRoom>(asked.room < 0 ? ChatRoom.Name(call.UID, asked.target) : ChatRoom.Name(asked.room))
            ?? new ChatRoom()).posts;
}
