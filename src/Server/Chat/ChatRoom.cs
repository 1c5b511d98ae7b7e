using Vellmarch.Server.Accounts;
using Vellmarch.Server.Players;
using Vellmarch.Shared;
using Vellmarch.Shared.Account;

namespace Vellmarch.Server.Chat;

/// <summary>The posts in a chat room, the oldest first. Two players who talk in private have their own room.</summary>
public sealed class ChatRoom
{
    public const string NewPost = "newPost";

    /// <summary>The number of posts that clients show.</summary>
    private const int MostPosts = 100;

    /// <summary>Only the latest of a player's posts holds their figure, as long as it stays the same.</summary>
    public List<ChatPostObject> posts = [];

    /// <summary>In private, who has not read the latest posts.</summary>
    public List<string> unread = [];

    /// <summary>The time of the latest post that a player has seen in their room.</summary>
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
        Dictionary<string, string> figures = [];
        foreach (ChatPostObject one in posts.AsEnumerable().Reverse().Where(static one => one.avatarInfo is not null))
        {
            string figure = Json.Write(one.avatarInfo);
            if (figures.GetValueOrDefault(one.userID) == figure)
                one.avatarInfo = null;
            else
                figures[one.userID] = figure;
        }
    }

    /// <summary>Makes room for a public post. A crowd's go first, since one person could silence all others with many accounts.</summary>
    public void MakeRoom(Call call)
    {
        if (posts.Count >= MostPosts)
            posts.RemoveAt(Household.FindCrowd(call, posts.Select(static post => post.userID)) ?? 0);
    }

    /// <summary>The posts as clients read them, each with the figure of its author.</summary>
    public static List<ChatPostObject> Read(Call call, string room)
    {
        List<ChatPostObject> told = Json.Copy(call.Work.Find<ChatRoom>(room)?.posts ?? []);
        Dictionary<string, AvatarObject?> figures = [];
        foreach (ChatPostObject one in told.AsEnumerable().Reverse())
            figures[one.userID] = one.avatarInfo ??= figures.GetValueOrDefault(one.userID);
        return told;
    }

    /// <summary>Notes that the player has read what is said in their room.</summary>
    public static void NoteLook(Call call) => call.Own<LastLook>().time = Latest(call)?.Time ?? call.Now.Date;

    /// <summary>Notifies the player of posts by others since the player last looked.</summary>
    public static void TellOfPosts(Call call)
    {
        if (Latest(call) is not { } last || last.Author == call.UID)
            return;
        DateTime seen = call.Own<LastLook>().time;
        // What was seen while the server's clock was ahead is older than any other post.
        if (last.Time != seen && (last.Time > seen || seen > call.Now.Date))
            call.Player.Announce(NewPost);
    }

    private static (string Author, DateTime Time)? Latest(Call call) =>
        call.Work.Find<ChatRoom>(Name(call.Player.Account.room))?.posts is [.., var last]
            && DateTimeTextConverter.TryParse(last.createdAt, out DateTime time) ? (last.userID, time) : null;

    /// <summary>Creates a player's post. The author is taken from the account, whatever the client sends.</summary>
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
