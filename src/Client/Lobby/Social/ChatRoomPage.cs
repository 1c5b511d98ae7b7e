using Vellmarch.Client.Lobby.People;
using Vellmarch.Client.Ui.Pages;
using Vellmarch.Session.Data;

namespace Vellmarch.Client.Lobby.Social;

/// <summary>Something that was said in a room, and when.</summary>
public sealed record ChatPost(PlayerInfo Author, string Text, string Time);

/// <summary>A room in which everybody can talk, or a talk with one friend. The newest words stand right below the field.</summary>
public sealed partial class ChatRoomPage : UIFramePage
{
    private ChatPost? chosen;

    public override string URL => "/chatroompage/";

    public override string positionURL => SnsPage.Address;

    /// <param name="friend">Whom a private talk is with; "" in a public room.</param>
    public void ShowRoom(int room, string friend = "")
    {
        RoomNumber.Text = friend == "" ? Caption.Get("Chat_room", $"{room}") : friend;
        door.Icon = friend == "" ? "DoorOpen" : "MessageLock";
        (changeRoom.Caption, changeRoom.Icon) = friend == "" ? ("Chat_otherRoom", "Stairs") : ("Chat_backToRoom", "ArrowULeftTop");
    }

    public void Show(IReadOnlyList<ChatPost> posts)
    {
        this.posts.Records = posts;
        Choose(posts.Count > 0 ? posts[0] : null);
    }

    /// <param name="seconds">Until the player may post again; 0 for now.</param>
    public void ShowPause(int seconds)
    {
        send.Enabled = seconds <= 0;
        (send.Text, send.Icon) = seconds > 0 ? ($"{seconds} s", "TimerSand") : (Caption.Get("Chat_say"), "Send");
    }

    private void Choose(ChatPost? post)
    {
        chosen = post;
        posts.Refresh();
        sheet.Show(post?.Author);
    }

    private void FillPost(PostCard card, ChatPost post) => card.Show(post, post == chosen);
}
