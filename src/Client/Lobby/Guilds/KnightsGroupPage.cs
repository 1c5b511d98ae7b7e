using Vellmarch.Client.Lobby.People;
using Vellmarch.Client.Lobby.Social;

namespace Vellmarch.Client.Lobby.Guilds;

/// <summary>
/// The guild's members, its message board and the requests to join. The details stay while the lists change.
/// </summary>
public sealed partial class KnightsGroupPage : UIFramePage
{
    private const int Members = 0, Board = 1, Requests = 2;

    public override string URL => "/knightsgroup/";

    public override string positionURL => KnightsTabPage.Address;

    protected override string Lesson => "knights_organize";

    /// <param name="posts">The messages, the newest first.</param>
    public void Setup(
        KnightsGuildObject guild, IReadOnlyList<PlayerInfo> members, IReadOnlyList<ChatPost> posts, IReadOnlyList<PlayerInfo> requests)
    {
        memberList.Setup(guild, members);
        applyList.Setup(guild, requests);
        chatRoom.Posts = posts;
        views.SetState(Requests, isOpen: true, isShown: Office.Allows("ReplyRequestJoinGuild"));
        views.SetNews(Requests, requests.Count);
        OpenView(Members);
    }

    public void OpenView(int view)
    {
        views.Current = view;
        memberList.SetShown(view == Members);
        chatRoom.SetShown(view == Board);
        applyList.SetShown(view == Requests);
        person.Show(view switch { Members => memberList.Current, Requests => applyList.Current, _ => author });
    }

    private void ShowAuthor(ChatPost? post)
    {
        author = post?.Author;
        person.Show(author);
    }
}
