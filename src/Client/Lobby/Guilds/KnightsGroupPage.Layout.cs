using Vellmarch.Client.Lobby.People;
using Vellmarch.Client.Lobby.Social;

namespace Vellmarch.Client.Lobby.Guilds;

public sealed partial class KnightsGroupPage
{
    private KnightsMemberListPage memberList = null!;
    private KnightsApplyListPage applyList = null!;
    private TalkPane chatRoom = null!;
    private ChoiceRow<Chip> views = null!;
    private PlayerSheet person = null!;
    private TalkPause pause = null!;
    private PlayerInfo? author;

    /// <summary>The guild whose people are listed.</summary>
    private KnightsGuildObject? shown;

    protected override void Build()
    {
        Depth = 12;
        Children.Add(person = new PlayerSheet(SectionPage.Frame) { Changed = () => Reload() });
        Children.Add(memberList = new KnightsMemberListPage(SectionPage.Frame, ShowPerson));
        Children.Add(chatRoom = new TalkPane(SectionPage.Frame) { Chosen = ShowAuthor, Said = Say });
        chatRoom.Parts.Add(pause = new TalkPause(chatRoom));
        Parts.Add(new NewsLine(_ => StartRoutine("board", LoadBoard(isQuiet: true))));
        Children.Add(applyList = new KnightsApplyListPage(SectionPage.Frame, ShowPerson));
        Parts.Add(new Follows(Topic.Guild, FollowGuild));
        Children.Add(SectionPage.AtTop(views = new ChoiceRow<Chip>(124, 38, "Group_members", "Group_board", "Group_requests")
        {
            Name = "views", Chosen = OpenView, Position = new Vector2(ListAndSheet.ListX - TalkPane.End, TalkPane.HeadLine),
        }));
    }
}
