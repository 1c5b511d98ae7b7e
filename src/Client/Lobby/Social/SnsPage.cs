using Vellmarch.Client.Lobby.Account;
using Vellmarch.Client.Lobby.News;
using Vellmarch.Client.Lobby.People;
using Vellmarch.Session.Net;
using Vellmarch.Session.Storage;
using Vellmarch.Shared.Requests;

namespace Vellmarch.Client.Lobby.Social;

/// <summary>The pages about other players: chat, friends, and requests for friendship.</summary>
public sealed class SnsPage : TabPage
{
    public const string Address = "/friendpage/", Talk = "chat";
    private const int TalkTab = 0, FriendsTab = 1, RequestsTab = 2;

    public static readonly TabLink[] Tabs =
    [
        new(ChatRoomPage.Address, "Social_chat", Talk), new(ManageFriendsPage.Friends, "Social_friends", "friends"),
        new(ManageFriendsPage.Requests, "Social_requests", "requests"), new(SearchFriendsPage.Address, "Social_find", "find"),
    ];

    public SnsPage()
    {
        Parts.Add(new Follows(Topic.Flags | Topic.Account, CountWords));
        Parts.Add(new Hears(Hear));
    }

    public override string URL => Address;

    protected override string Outlook => "friends";

    protected override string Lesson => "OpenSNSPage";

    public override IReadOnlyList<TabLink> AllTabs => Tabs;

    protected override string TitleCaption => "Social_title";

    /// <summary>Leaves room for the title.</summary>
    protected override float TabWidth => 108;

    /// <summary>The tabs stand above the list, not above the sheet beside it.</summary>
    protected override float LastTabEnds => 102;

    public static void AddTo(UIFrameManager router)
    {
        router.Add(new SnsPage());
        router.Add(new ChatRoomPage());
        router.Add(new ManageFriendsPage(showsRequests: false));
        router.Add(new ManageFriendsPage(showsRequests: true));
        router.Add(new SearchFriendsPage());
    }

    public override void OnOpen(string[] param)
    {
        base.OnOpen(param);
        LookForNews();
    }

    public override void CatchUp()
    {
        base.CatchUp();
        LookForNews();
    }

    /// <summary>Marks the tab behind which the unread words are.</summary>
    private void CountWords()
    {
        Row.SetNews(TalkTab, RoomTalk.HasRoomNews ? 1 : 0);
        Row.SetNews(FriendsTab, PrivateWords.Count);
    }

    private void LookForNews()
    {
        LookForRequests();
        StartRoutine("account", LookForWords());
    }

    /// <summary>Counts the requests for friendship on their tab.</summary>
    public void LookForRequests() => StartRoutine(nameof(CountRequests), CountRequests());

    public void ShowRequests(int count) => Row.SetNews(RequestsTab, count);

    /// <summary>A friend may just have written. The open chat is read again then, which takes the mark of its words away.</summary>
    private IEnumerator LookForWords()
    {
        yield return AccountRefresh.ForFriends();
        if (RoomTalk.News.Any())
            (Row.ActiveTab as ChatRoomPage)?.UpdateRoom(isQuiet: true);
    }

    /// <summary>Shows what others have said or changed.</summary>
    private void Hear(string word)
    {
        if (word != Listen.Guild)
            (Row.ActiveTab as ChatRoomPage)?.UpdateRoom(isQuiet: true);
        if (word != Listen.Account)
            return;
        if (Row.ActiveTab is ManageFriendsPage list)
            list.Reload(isQuiet: true);
        LookForRequests();
    }

    private IEnumerator CountRequests()
    {
        Reply<List<InvitationObject>> reply = new();
        yield return Server.AskQuietly(new CheckInvitation(), reply);
        if (reply.Value is not { } waiting)
            yield break;
        ShowRequests(waiting.Count);
        // Whoever has asked may have left the game since.
        if (waiting.Count == 0 && ClientFlag.IsNew(OtherPlayers.NewRequest))
            yield return ServerEvents.Commit(OtherPlayers.NewRequest);
    }
}
