using Vellmarch.Server.Players;
using Vellmarch.Shared;
using Vellmarch.Shared.Account;

namespace Vellmarch.Server.Chat;

/// <summary>What was said in a room of the chat, the oldest first. Two players who talk alone have a room of their own.</summary>
public sealed class ChatRoom
{
    public const string NewPost = "newPost";

    /// <summary>As many as clients show.</summary>
    private const int MostPosts = 100;

    public List<ChatPostObject> posts = [];

    /// <summary>When a player has last looked into the chat.</summary>
    public sealed class LastLook
    {
        public DateTime time;
    }

    public static string Name(int room) => $"room {room}";

    public static string Name(string one, string other) => string.CompareOrdinal(one, other) < 0 ? $"{one} {other}" : $"{other} {one}";

    public void Add(ChatPostObject post)
    {
        posts.Add(post);
        posts.RemoveRange(0, Math.Max(0, posts.Count - MostPosts));
    }

    /// <summary>Tells the player when others have said something in the room since the last look.</summary>
    public static void TellOfPosts(Call call)
    {
        if (call.Work.Find<ChatRoom>(Name(call.Player.Account.room))?.posts is [.., var last] && last.userID != call.UID
            && DateTimeTextConverter.TryParse(last.createdAt, out DateTime time) && time > call.Own<LastLook>().time)
            call.Player.Announce(NewPost);
    }

    /// <summary>Something that a player says. Who says it is taken from the account, whatever the client tells.</summary>
    public static ChatPostObject Write(Player player, string words, int room, DateTime time)
    {
        string now = time.ToString("s");
        return new ChatPostObject
        {
            userID = player.UID,
            titleID = player.Account.titleID,
            msg = words,
            room = room,
            name = player.Avatar.name ?? "",
            lv = player.Level,
            avatarInfo = Json.Copy(player.DescribeAvatar()),
            team = player.CurrentTeam(),
            objectId = Guid.NewGuid().ToString("N"),
            createdAt = now,
            updatedAt = now,
        };
    }
}
