using Vellmarch.Client.Lobby.People;
using Vellmarch.Client.Lobby.Social;

namespace Vellmarch.Client.Lobby.Older;

public sealed partial class SNSPanel
{
    private const float End = PostCard.CardWidth / 2, HeadLine = 278, ListHeight = 474, BarRoom = 18, FriendGap = 8;

    private RecordList<ChatPost, PostCard> posts = null!;
    private RecordList<PlayerInfo, FriendObject> friends = null!;
    private Label RoomNumber = null!;
    private EnamelButton friendList = null!, write = null!;

    protected override Panel BuildWindow() => new LacquerPanel
    {
        Name = "talk and friends", Width = PostCard.CardWidth + 76, Height = 650,
        Children =
        {
            (RoomNumber = new Label
            {
                Name = "room name", Style = Lettering.Heading.At(27).In(Palette.Gleam), ReadsMarks = false, Width = 270, Pivot = Pivot.Left,
                Align = new Vector2(0, 0.5f), Position = new Vector2(-End, HeadLine),
            }),
            new TealButton
            {
                Name = "change room", Caption = "ChangeRoom", Icon = "Stairs", Width = 190, Height = Measures.Touch,
                Position = new Vector2(End - 313, HeadLine), Clicked = UIFrameManager.Open<ChangeRoomPanel>,
            },
            (friendList = new TealButton
            {
                Name = "friend list", Width = 154, Height = Measures.Touch, Position = new Vector2(End - 133, HeadLine),
                Clicked = OpenFriendList,
            }),
            new RoundButton
            {
                Name = "close", Icon = "CloseThick", Diameter = Measures.Touch, Position = new Vector2(End - 24, HeadLine),
                Clicked = Cancel,
            },
            (posts = new(
                    new(PostCard.CardWidth, PostCard.CardHeight, PerLine: 1), MakePost,
                    static (card, post) => card.Show(post, chosen: false))
            {
                Name = "posts", Width = PostCard.CardWidth + BarRoom, Height = ListHeight, Ground = Palette.Petrol,
                Position = new Vector2(BarRoom / 2, 6), Empty = { Caption = "Chat_quiet" },
            }),
            (friends = new(
                new(FriendObject.CardWidth, FriendObject.CardHeight + FriendGap, PerLine: 1), () => new FriendObject(this),
                static (card, player) => card.Show(player))
            {
                Name = "friends", Width = PostCard.CardWidth + BarRoom, Height = ListHeight, Ground = Palette.Petrol,
                Position = new Vector2(BarRoom / 2, 6), Empty = { Caption = "NoFriendTips" },
            }),
            (write = new GoldButton
            {
                Name = "write", Caption = "Chat_hint", Icon = "Send", Width = 300, Height = 56, Position = new Vector2(0, -274),
                Clicked = UIFrameManager.Open<PostInputPanel>,
            }),
        },
    };

    private PostCard MakePost()
    {
        PostCard card = new();
        card.Clicked = () => Friendships.Ask(posts.RecordOf(card).Author);
        return card;
    }
}
