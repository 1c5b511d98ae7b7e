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
    private PlayerInfo? author;

    protected override void Build()
    {
        Depth = 12;
        Children.Add(person = new PlayerSheet(SectionPage.Frame));
        Children.Add(memberList = new KnightsMemberListPage(SectionPage.Frame, who => person.Show(who)));
        Children.Add(chatRoom = new TalkPane(SectionPage.Frame) { Chosen = ShowAuthor });
        Children.Add(applyList = new KnightsApplyListPage(SectionPage.Frame, who => person.Show(who)));
        Children.Add(SectionPage.AtTop(views = new ChoiceRow<Chip>(124, 38, "Group_members", "Group_board", "Group_requests")
        {
            Name = "views", Chosen = OpenView, Position = new Vector2(ListAndSheet.ListX - TalkPane.End, TalkPane.HeadLine),
        }));
    }
}
