using Vellmarch.Client.Lobby.Account;
using Vellmarch.Client.Lobby.People;
using Vellmarch.Client.Lobby.Social;

namespace Vellmarch.Client.Lobby.YardWindows;

/// <summary>The chat and the list of friends in one window, in the yard. It shows one of them at a time.</summary>
public sealed partial class SNSPanel : YardWindow
{
    /// <summary>The friend in a private chat; "" in a public room.</summary>
    private string CurrentTargetUID = "", targetName = "";

    public override string URL => "/snspanel/";

    protected override string Lesson => "OpenSNSPage";

    private static UserDataObject? Own => ClientData.instance.userData;

    public override void OnOpen(string[] param)
    {
        base.OnOpen(param);
        TurnTo("", "");
        UpdateRoom();
    }

    /// <param name="room">The number of the room; below 0 for a private chat.</param>
    /// <param name="title">The name of the friend in a private chat.</param>
    public void ChangeRoom(int room, string title, string currentTargetUID)
    {
        bool isPrivate = room < 0 && currentTargetUID != "";
        TurnTo(isPrivate ? currentTargetUID : "", isPrivate ? title : "");
        StartRoutine("enter", RoomTalk.Enter(isPrivate ? RoomTalk.Private : RoomTalk.Existing(room), UpdateRoom));
    }

    /// <summary>Sends a message. One that the server refuses can be changed and sent again.</summary>
    public void Post(string msg) => StartOnce("posting", Say(msg));

    private IEnumerator Say(string words)
    {
        PostInputPanel? entry = UIFrameManager.GetPage<PostInputPanel>();
        entry?.Empty();
        yield return RoomTalk.Say(words, CurrentTargetUID, UpdateRoom, () => entry?.GiveBack(words));
    }

    /// <summary>Turns to a private chat or to the public room. Words that were meant for others do not come along.</summary>
    /// <param name="friend">The id of the friend; "" for the public room.</param>
    private void TurnTo(string friend, string name)
    {
        if (friend != CurrentTargetUID)
            UIFrameManager.GetPage<PostInputPanel>()?.Empty();
        (CurrentTargetUID, targetName) = (friend, name);
    }

    /// <summary>Lists the players who ask for friendship, then the friends, and former ones whose last words are unread.</summary>
    public void UpdateFriendList() => StartRoutine("list", ReadFriends());

    private void UpdateRoom()
    {
        // Private chats need a friend, and the friendship may have ended meanwhile. The last words can still be read.
        if (OtherPlayers.RelationTo(CurrentTargetUID) != Relation.Friend && !PrivateWords.IsUnread(CurrentTargetUID))
            TurnTo("", "");
        ShowList(ofFriends: false);
        StartRoutine("list", RoomTalk.Read(CurrentTargetUID, said =>
        {
            posts.Records = [.. said];
            // The newest one stands last.
            posts.ScrollTo(posts.Records.Count - 1);
        }));
    }

    private IEnumerator ReadFriends()
    {
        yield return AccountRefresh.Now(withNotices: false);
        yield return OtherPlayers.FetchRequests([.. PrivateWords.FormerFriends, .. Own?.friends ?? []], static _ => { }, found =>
        {
            friends.Records =
            [
                .. found.Select(static player => player with { HasWritten = PrivateWords.IsUnread(player.UID) })
                    .OrderByDescending(static player => player.Relation == Relation.Asks)
                    .ThenByDescending(static player => player.HasWritten),
            ];
            ShowList(ofFriends: true);
        });
    }

    private void ShowList(bool ofFriends)
    {
        friends.SetShown(ofFriends);
        posts.SetShown(!ofFriends);
        write.SetShown(!ofFriends);
        (friendList.Caption, friendList.Icon) = ofFriends ? ("Social_talk", "Forum") : ("Social_friends", "AccountGroup");
        Title.Text = ofFriends ? Caption.Get("Social_friends")
            : CurrentTargetUID == "" ? Caption.Get("Room") + $"{Own?.room}"
            : targetName;
    }

    /// <summary>Opens the list of friends; while that is open, goes back to the chat.</summary>
    private void OpenFriendList()
    {
        if (posts.IsShown())
            UpdateFriendList();
        else
            UpdateRoom();
    }
}
