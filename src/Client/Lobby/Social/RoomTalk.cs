using System.Collections;
using System.Globalization;
using Vellmarch.Client.Lobby.People;
using Vellmarch.Client.Ui.Overlays;
using Vellmarch.Engine;
using Vellmarch.Session.Data;
using Vellmarch.Session.Net;
using Vellmarch.Shared;
using Vellmarch.Shared.Account;
using Vellmarch.Shared.Requests;

namespace Vellmarch.Client.Lobby.Social;

/// <summary>What is said in rooms and between friends: reads it and adds to it, for every page that shows it.</summary>
public static class RoomTalk
{
    /// <summary>In place of a room's number: a talk with one friend.</summary>
    public const int Private = -1;

    public const int LongestPost = 60;

    private const string NewPost = "newPost";
    private const int LastRoom = 999;

    private static UserDataObject? Own => ClientData.instance.userData;

    /// <summary>The same number, or that of the player's room when there is no such room; then they are told so.</summary>
    public static int Existing(int room)
    {
        if (room is >= 1 and <= LastRoom)
            return room;
        BaseLobbyMode.OpenMsg(Caption.Get("Error"), Caption.Get("ChangeRoom_Tips"), null);
        return Own?.room ?? room;
    }

    /// <summary>Takes the player to a room; a private talk needs no other room.</summary>
    /// <param name="then">Is called unless the server did not let them in.</param>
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

    /// <param name="friend">Whom a private talk is with; "" for the player's room.</param>
    /// <param name="show">Takes what was said, the oldest first.</param>
    public static IEnumerator Read(string friend, Action<IEnumerable<ChatPost>> show)
    {
        if (Own is not { } account)
            yield break;
        News.ServerEvents.NoteMarks();
        yield return BaseLobbyMode.CommitEvent(NewPost);
        account.eventQueue = account.eventQueue?.FindAll(static entry => entry.type != NewPost);
        Reply<List<ChatPostObject>> reply = new();
        yield return Server.Do(new Fetch { room = friend == "" ? account.room : Private, target = friend }, reply);
        if (reply.Value is not { } said)
            yield break;
        PrivateWords.MarkRead(friend);
        show(said.Select(static post => new ChatPost(OtherPlayers.AuthorOf(post), post.msg, WrittenTime(post))));
    }

    /// <param name="friend">Whom it is for; "" for everybody in the player's room.</param>
    /// <param name="then">Is called when the server has taken it.</param>
    public static IEnumerator Say(string words, string friend, Action then)
    {
        Reply<ChatPostObject> reply = new();
        yield return Server.Do(new PostComment { msg = words, room = friend == "" ? Own?.room ?? 0 : Private, target = friend }, reply);
        if (!reply.IsGood)
            yield break;
        Notice.Show(Caption.Get("PostSuc"));
        then();
    }

    /// <summary>By the player's own clock.</summary>
    private static string WrittenTime(ChatPostObject post) => DateTimeTextConverter.TryParse(post.createdAt, out DateTime time)
        ? (Clock.Now.LocalDateTime - (ClientData.ServerNow - time)).ToString("MMM d, yyyy. HH:mm", CultureInfo.InvariantCulture)
        : "";
}
