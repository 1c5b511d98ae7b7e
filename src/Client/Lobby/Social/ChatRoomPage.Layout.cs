using System.Globalization;
using System.Numerics;
using Vellmarch.Client.Lobby.People;
using Vellmarch.Client.Ui.Lists;
using Vellmarch.Client.Ui.Pages;
using Vellmarch.Engine.Interface;
using Vellmarch.Skin;
using Vellmarch.Skin.Widgets;

namespace Vellmarch.Client.Lobby.Social;

public sealed partial class ChatRoomPage
{
    private const float HeadHeight = 126, RoomLine = 186, FieldLine = 132, End = 344, SendWidth = 124, Rim = 15, BarRoom = 18;

    private RecordList<ChatPost, PostCard> posts = null!;
    private PlayerSheet sheet = null!;
    private IconLabel door = null!;
    private Label RoomNumber = null!, count = null!;
    private InputField InputBox = null!;
    private EnamelButton changeRoom = null!, send = null!;

    protected override void Build()
    {
        Depth = 12;
        Children.Add(new LacquerPanel
        {
            Name = "room", Width = ListAndSheet.ListWidth, Position = new Vector2(ListAndSheet.ListX, 0),
            Parts = { SectionPage.Frame.Fill() },
            Children =
            {
                SectionPage.AtTop(
                    door = new IconLabel
                    {
                        Name = "door", Style = Lettering.Heading.In(Palette.Brass), IconSize = 30, Pivot = Pivot.Left,
                        Position = new Vector2(-End, RoomLine),
                    },
                    RoomNumber = new Label
                    {
                        Name = "room name", Style = Lettering.Heading.At(27).In(Palette.Gleam), ReadsMarks = false, Width = 350,
                        Pivot = Pivot.Left, Align = new Vector2(0, 0.5f), Position = new Vector2(44 - End, RoomLine),
                    },
                    new RoundButton
                    {
                        Name = "look again", Icon = "Refresh", Diameter = Measures.Touch, Position = new Vector2(End - 226, RoomLine),
                        Clicked = LookAgain,
                    },
                    changeRoom = new TealButton
                    {
                        Name = "change room", Width = 196, Height = Measures.Touch, Position = new Vector2(End - 98, RoomLine),
                        Clicked = AskChangeRoom,
                    },
                    InputBox = new InputField
                    {
                        Name = "something", Hint = Label.TextOf("Chat_hint") ?? "", CharacterLimit = RoomTalk.LongestPost,
                        Width = 2 * End - SendWidth - 8, Height = Measures.Touch, Position = new Vector2(-(SendWidth + 8) / 2, FieldLine),
                        Changed = CountLetters, Submitted = _ => SendMsg(),
                    },
                    count = new Label
                    {
                        Name = "letters left", Style = Lettering.Small, Pivot = Pivot.Right,
                        Position = new Vector2(End - SendWidth - 22, FieldLine),
                    },
                    send = new GoldButton
                    {
                        Name = "say", Caption = "Chat_say", Icon = "Send", Width = SendWidth, Height = Measures.Touch,
                        Position = new Vector2(End - SendWidth / 2, FieldLine - 1), Clicked = SendMsg,
                    }),
                (posts = new(new(PostCard.CardWidth, PostCard.CardHeight, PerLine: 1), MakePost, FillPost)
                {
                    Name = "posts", Width = PostCard.CardWidth + BarRoom, Ground = Palette.Petrol,
                    Position = new Vector2(BarRoom / 2 - 1, 0),
                    Parts = { SectionPage.Frame.Fill(HeadHeight, Rim) }, Empty = { Caption = "Chat_quiet" },
                }),
            },
        });
        Children.Add(sheet = new PlayerSheet(SectionPage.Frame) { Changed = UpdateRoom });
        CountLetters("");
        sheet.Show(null);
    }

    private void CountLetters(string text) =>
        count.Text = string.Create(CultureInfo.InvariantCulture, $"{text.Length} / {RoomTalk.LongestPost}");

    private PostCard MakePost()
    {
        PostCard card = new();
        card.Clicked = () => Choose(posts.RecordOf(card));
        return card;
    }
}
