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

    /// <summary>What the lists were made from. People are fetched again only when this changes, or after an order of the player.</summary>
    private People shown;

    /// <summary>The ids of those who ask to join, as listed.</summary>
    private HashSet<string> asking = [];

    protected override void Build()
    {
        Depth = 12;
        Children.Add(person = new PlayerSheet(SectionPage.Frame) { Changed = () => Reload() });
        Children.Add(memberList = new KnightsMemberListPage(SectionPage.Frame, ShowPerson) { Ordered = LookAgain });
        Children.Add(chatRoom = new TalkPane(SectionPage.Frame) { Chosen = ShowAuthor, Said = Say });
        chatRoom.Parts.Add(new TalkPause(chatRoom.ShowPause, onBoard: true));
        Parts.Add(new Hears(Hear));
        Children.Add(applyList = new KnightsApplyListPage(SectionPage.Frame, ShowPerson) { Ordered = LookAgain });
        Parts.Add(new Follows(Topic.Guild | Topic.Account, FollowGuild));
        Children.Add(SectionPage.AtTop(views = new ChoiceRow<Chip>(124, 38, "Group_members", "Group_board", "Group_requests")
        {
            Name = "views", Chosen = OpenView, Position = new Vector2(ListAndSheet.ListX - TalkPane.End, TalkPane.HeadLine),
        }));
    }
}
