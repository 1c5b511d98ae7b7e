using System.Globalization;
using Vellmarch.Client.Lobby.News;
using Vellmarch.Client.Lobby.People;
using Vellmarch.Session.Net;
using Vellmarch.Shared;
using Vellmarch.Shared.Requests;
using Vellmarch.Shared.Rules;

namespace Vellmarch.Client.Lobby.Social;

/// <summary>Reads and sends messages in rooms and private chats, for every page that shows them.</summary>
public static class RoomTalk
{
    /// <summary>Used as the number of a room for a private chat.</summary>
    public const int Private = -1;

    /// <summary>The flag that is not set while somebody has written what the player has not read yet.</summary>
    public const string NewPost = "newPost";

    /// <summary>What the server tells of new words, with the friend who has written them, or without one for the player's room.</summary>
    public static IEnumerable<EventQueueObject> News => QueuedEvents.All.Where(static news => news.type == NewPost);

    /// <summary>Whether somebody has talked in the player's room since the player looked there.</summary>
    public static bool HasRoomNews => News.Any(static news => string.IsNullOrEmpty(news.param));

    private static UserDataObject? Own => ClientData.instance.userData;

    /// <summary>Returns a room's number if it exists; otherwise tells the player, and returns their present room.</summary>
    public static int Existing(int room)
    {
        if (room is >= 1 and <= SocialLimits.LastRoom)
            return room;
        Message.Tell(Caption.Get("Error"), Caption.Get("ChangeRoom_Tips"));
        return Own?.room ?? room;
    }

    /// <summary>Moves the player to a room; a private chat needs no move.</summary>
    /// <param name="then">Called unless the server refused.</param>
    public static IEnumerator Enter(int room, Action then)
    {
        if (room != Private && room != Own?.room)
        {
            Reply<string> reply = new();
            yield return Server.Do(new CommitRoom { room = room }, reply);
            if (!reply.IsGood)
                yield break;
            Own?.room = room;
        }
        then();
    }

    /// <param name="friend">The friend in a private chat; "" for the player's room.</param>
    /// <param name="show">Called with the posts, the oldest first.</param>
    /// <param name="isQuiet">Whether the player does not wait for them.</param>
    public static IEnumerator Read(string friend, Action<IEnumerable<ChatPost>> show, bool isQuiet = false)
    {
        if (Own is not { } account)
            yield break;
        Reply<List<ChatPostObject>> reply = new();
        yield return Server.Do(new Fetch { room = friend == "" ? account.room : Private, target = friend }, reply, isQuiet);
        if (reply.Value is not { } said)
            yield break;
        // Nobody waits for it. What others have said elsewhere stays new, on all devices of the player.
        CoroutineHub.GetInstance().StartRoutine(ServerEvents.Commit(NewPost, friend));
        show(said.Select(Describe));
    }

    public static ChatPost Describe(ChatPostObject post) =>
        new(OtherPlayers.AuthorOf(post), post.msg, WrittenTime(post)) { Id = $"{post.userID} {post.createdAt}" };

    /// <summary>Why a text cannot be sent now, in words for the player; null when it can.</summary>
    /// <param name="onBoard">Whether it would go to the guild's board.</param>
    public static string? WhyNot(string words, bool onBoard = false)
    {
        int pause = TalkPause.Left(onBoard);
        string[] reasons = [words.Trim() == "" ? "SnsErr_WordCountMin" : "", pause > 0 ? "SnsErr_TimeLimit" : ""];
        string complaint = string.Join('\n', reasons.Where(static key => key != "").Select(key => Caption.Get(key, $"{pause}")));
        return complaint == "" ? null : complaint;
    }

    /// <param name="friend">The friend who receives it; "" for the player's room.</param>
    /// <param name="then">Called when the server has accepted it.</param>
    /// <param name="giveBack">Called otherwise, to put the words back where they were written.</param>
    public static IEnumerator Say(string words, string friend, Action then, Action giveBack)
    {
        Reply<ChatPostObject> reply = new();
        yield return Send(
            new PostComment { msg = words, room = friend == "" ? Own?.room ?? 0 : Private, target = friend }, reply, giveBack);
        if (!reply.IsGood)
            yield break;
        Notice.Show(Caption.Get("PostSuc"));
        then();
    }

    /// <summary>Sends a post, and begins the pause after it.</summary>
    /// <param name="giveBack">Called when it was not accepted, even if the page has closed meanwhile.</param>
    /// <param name="onBoard">Whether it goes to the guild's board.</param>
    public static IEnumerator Send<T>(Request<T> post, Reply<T> reply, Action giveBack, bool onBoard = false) where T : class
    {
        yield return CoroutineHub.GetInstance().StartRoutine(Sending());

        IEnumerator Sending()
        {
            yield return Server.Do(post, reply);
            if (reply.IsGood)
                TalkPause.Begin(onBoard);
            else
                giveBack();
        }
    }

    /// <summary>The time of a post, by the player's own clock; with the day unless it was today.</summary>
    private static string WrittenTime(ChatPostObject post)
    {
        if (!DateTimeTextConverter.TryParse(post.createdAt, out DateTime time))
            return "";
        DateTime own = ServerClock.OnOwnClock(time);
        bool isToday = own.Date == ServerClock.OnOwnClock(ClientData.ServerNow).Date;
        return isToday ? own.ToString("HH:mm", CultureInfo.InvariantCulture) : ServerClock.WrittenMoment(own);
    }
}
