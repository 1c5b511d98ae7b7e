using Vellmarch.Client.Lobby.People;

namespace Vellmarch.Client.Lobby.Social;

public sealed partial class ChatRoomPage
{
    private const float End = TalkPane.End, RoomLine = TalkPane.HeadLine;

    private TalkPane talk = null!;
    private PlayerSheet sheet = null!;
    private IconLabel door = null!;
    private Label RoomNumber = null!;
    private EnamelButton changeRoom = null!;

    protected override void Build()
    {
        Depth = 12;
        Children.Add(talk = new TalkPane(SectionPage.Frame)
        {
            Said = SendMsg,
            Chosen = post => sheet.Show(partner ?? post?.Author ?? OtherPlayers.Self, isTalking: CurrentTargetUID != ""),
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
                        Name = "room name", Style = Lettering.Heading.At(27).In(Palette.Gleam), ReadsMarks = false, Width = 430,
                        Pivot = Pivot.Left, Align = new Vector2(0, 0.5f), Position = new Vector2(44 - End, RoomLine),
                    },
                    changeRoom = new TealButton
                    {
                        Name = "change room", Width = 196, Height = Measures.Touch, Position = new Vector2(End - 98, RoomLine),
                        Clicked = AskChangeRoom,
                    }),
            },
        });
        talk.Parts.Add(new TalkPause(talk.ShowPause));
        Children.Add(sheet = new PlayerSheet(SectionPage.Frame) { Changed = () => UpdateRoom() });
        sheet.Show(null);
    }
}
