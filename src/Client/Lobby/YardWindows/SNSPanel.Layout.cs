using Vellmarch.Client.Lobby.People;
using Vellmarch.Client.Lobby.Social;

namespace Vellmarch.Client.Lobby.YardWindows;

public sealed partial class SNSPanel
{
    private const float End = PostCard.CardWidth / 2, FriendGap = 8, KeyRoom = 90;

    private RecordList<ChatPost, PostCard> posts = null!;
    private RecordList<PlayerInfo, FriendObject> friends = null!;
    private EnamelButton friendList = null!, write = null!;

    protected override Panel BuildWindow()
    {
        Panel window = MakeWindow(
            "talk and friends", null, PostCard.CardWidth, 640,
            posts = new(
                new(PostCard.CardWidth, PostCard.CardHeight, PerLine: 1), MakePost, static (card, post) => card.Show(post, chosen: false))
            {
                Name = "posts", Width = PostCard.CardWidth + BarRoom, Ground = Palette.Petrol, Position = new Vector2(BarRoom / 2, 0),
                Parts = { Fill(below: KeyRoom) }, Empty = { Caption = "Chat_quiet" }, EmptyIcon = "Forum",
            },
            friends = new(
                new(FriendObject.CardWidth, FriendObject.CardHeight + FriendGap, PerLine: 1), () => new FriendObject(this),
                static (card, player) => card.Show(player))
            {
                Name = "friends", Width = PostCard.CardWidth + BarRoom, Ground = Palette.Petrol, Position = new Vector2(BarRoom / 2, 0),
                Parts = { Fill() }, Empty = { Caption = "NoFriendTips" }, EmptyIcon = "AccountGroup",
            },
            write = new GoldButton
            {
                Name = "write", Width = 300, Height = 56, Position = new Vector2(0, -268), Clicked = UIFrameManager.Open<PostInputPanel>,
                Parts = { new TalkPause(seconds => TalkPause.ShowOn(write, seconds, "Chat_hint")) },
            });
        Title.ReadsMarks = false;
        (Title.Width, Title.Align) = (270, new Vector2(0, 0.5f));
        Head.Children.Add(
        [
            new TealButton
            {
                Name = "change room", Caption = "ChangeRoom", Icon = "Stairs", Width = 190, Height = Measures.Touch,
                Position = new Vector2(End - 317, 0), Clicked = UIFrameManager.Open<ChangeRoomPanel>,
            },
            friendList = new TealButton
            {
                Name = "friend list", Width = 154, Height = Measures.Touch, Position = new Vector2(End - 137, 0), Clicked = OpenFriendList,
            },
        ]);
        friendList.MarkNews(new Vector2(68, 16), RoomTalk.NewPost, OtherPlayers.NewRequest);
        return window;
    }

    private PostCard MakePost()
    {
        PostCard card = new();
        card.Clicked = () => Friendships.Ask(posts.RecordOf(card).Author);
        return card;
    }
}
