using System.Globalization;
using Vellmarch.Client.Lobby.People;

namespace Vellmarch.Client.Lobby.Social;

/// <summary>A post in a room or a private chat, with its time.</summary>
public sealed record ChatPost(PlayerInfo Author, string Text, string Time)
{
    /// <summary>Tells posts apart in lists that are fetched again; "" where nothing can be chosen.</summary>
    public string Id { get; init; } = "";
}

/// <summary>
/// A public room, or a private chat with a friend. The newest posts stand right below the field. They are fetched when somebody has
/// written, which the <see cref="NewsLine"/> of the section tells.
/// </summary>
public sealed partial class ChatRoomPage : UIFramePage
{
    public const string Address = "/chatroompage/";

    private const string UsualRoom = "10";
    private const int MaxChatCard = 100, LongestRoom = 3;

    private PlayerInfo? partner;

    /// <summary>The friend in a private chat; "" in a public room.</summary>
    private string CurrentTargetUID = "", targetName = "";

    public override string URL => Address;

    public override string positionURL => SnsPage.Address;

    private static UserDataObject? Own => ClientData.instance.userData;

    /// <summary>Opens a private chat with a friend.</summary>
    public static void TalkWith(PlayerInfo friend)
    {
        ButtonSFX.Ok();
        if (UIFrameManager.GetPage<ChatRoomPage>() is not { } page)
            return;
        UIFrameManager.GoAside(SnsPage.Address + SnsPage.Talk, () =>
        {
            page.partner = friend;
            page.ChangeRoom(RoomTalk.Private, friend.Name, friend.UID);
        });
    }

    public override void OnOpen(string[] param)
    {
        base.OnOpen(param);
        UpdateRoom();
        if (CurrentTargetUID != "")
            StartRoutine("partner", OtherPlayers.Fetch([CurrentTargetUID], ShowPartner, isQuiet: true));
    }

    public override void CatchUp() => UpdateRoom(isQuiet: true);

    protected override Action Bookmark()
    {
        (string friend, string name, PlayerInfo? known, Action open) = (CurrentTargetUID, targetName, partner, base.Bookmark());
        return () =>
        {
            TurnTo(friend, name);
            partner = known;
            open();
        };
    }

    /// <summary>Shows the friend in a private chat as they are now.</summary>
    private void ShowPartner(List<PlayerInfo> found)
    {
        if (found is not [var friend] || friend.UID != CurrentTargetUID)
            return;
        (partner, targetName) = (friend, friend.Name);
        ShowDoor(Own?.room ?? 0, targetName);
        // Their words may have come first.
        sheet.Show(friend, isTalking: true);
    }

    /// <param name="title">The name of the friend in a private chat.</param>
    /// <param name="currentTargetUID">The id of the friend; "" for a public room.</param>
    public void ChangeRoom(int room, string title, string currentTargetUID)
    {
        bool isPublic = room > 0 || currentTargetUID == "";
        if (isPublic)
            TurnTo("", "");
        else
            TurnTo(currentTargetUID, title);
        IEnumerator way = RoomTalk.Enter(isPublic ? RoomTalk.Existing(room) : RoomTalk.Private, ShowRoom);
        // Whoever leaves the page meanwhile is not brought back.
        if (this.IsShown())
            StartRoutine("enter", way);
        else
            CoroutineHub.GetInstance().StartRoutine(way);
    }

    /// <summary>Fetches the posts.</summary>
    /// <param name="isQuiet">Whether the player does not wait for them.</param>
    public void UpdateRoom(bool isQuiet = false) => StartRoutine("read", ReadRoom(isQuiet));

    // ---- Rooms

    private void AskChangeRoom()
    {
        if (CurrentTargetUID != "")
            ChangeRoom(Own?.room ?? 0, "", "");
        else
            AskForNumber();
    }

    private void AskForNumber() => Message.AskText(
        Caption.Get("ChangeRoom"), Caption.Get("ChangeRoom_Tips"), $"{Own?.room}", LongestRoom, GoToRoom);

    private void GoToRoom(string entry)
    {
        if (int.TryParse(entry == "" ? UsualRoom : entry, NumberStyles.AllowLeadingSign, CultureInfo.InvariantCulture, out int room))
            ChangeRoom(room, "", "");
        else
            AskForNumber();
    }

    private void ShowRoom()
    {
        if (this.IsShown())
            UpdateRoom();
        else
            UIFrameManager.GoURL(SnsPage.Address + SnsPage.Talk);
        if (CurrentTargetUID != "")
            talk.BeginWriting();
    }

    /// <summary>
    /// Turns to a private chat or to the public room. Words that were meant for others do not come along, nor does what the player is still
    /// typing.
    /// </summary>
    /// <param name="friend">The id of the friend; "" for the public room.</param>
    private void TurnTo(string friend, string name)
    {
        if (friend != CurrentTargetUID)
            talk.StopWriting();
        (CurrentTargetUID, targetName, partner) = (friend, name, friend == "" ? null : partner);
    }

    // ---- Words

    private IEnumerator ReadRoom(bool isQuiet)
    {
        if (Own is not { } account)
            yield break;
        // Private chats need a friend, unless somebody who had left before is only read.
        if (CurrentTargetUID != "" && partner?.Relation != Relation.Stranger
            && OtherPlayers.RelationTo(CurrentTargetUID) != Relation.Friend)
        {
            string friend = targetName;
            TurnTo("", "");
            // It takes the keys from a player in the middle of a sentence: Enter would press something else on the page.
            Message.Tell(friend, Caption.Get("error_NoFriend"));
        }
        ShowDoor(account.room, targetName);
        yield return RoomTalk.Read(CurrentTargetUID, said => talk.Posts = [.. said.Reverse().Take(MaxChatCard)], isQuiet);
    }

    private void SendMsg()
    {
        ButtonSFX.Click();
        if (RoomTalk.WhyNot(talk.Words) is { } complaint)
            Message.Tell(Caption.Get("SnsErr_Title"), complaint);
        else
            StartOnce("say", Say());
    }

    private IEnumerator Say()
    {
        yield return RoomTalk.Say(talk.Take(), CurrentTargetUID, () => UpdateRoom(), talk.GiveBack);
    }

    // ---- What is shown

    /// <param name="friend">The friend in a private chat; "" in a public room.</param>
    private void ShowDoor(int room, string friend)
    {
        RoomNumber.Text = friend == "" ? Caption.Get("Room") + $"{room}" : friend;
        door.Icon = friend == "" ? "DoorOpen" : "MessageLock";
        (changeRoom.Caption, changeRoom.Icon) = friend == "" ? ("ChangeRoom", "Stairs") : ("Chat_backToRoom", "ArrowULeftTop");
    }
}
