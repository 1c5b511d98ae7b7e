using Vellmarch.Client.Lobby.News;
using Vellmarch.Session.Net;
using Vellmarch.Session.Storage;
using Vellmarch.Shared.Requests;

namespace Vellmarch.Client.Lobby.Guilds;

/// <summary>
/// The tabs of the guild: hall, members, buildings and dungeon. Players without a guild can find or found one. While the section is open,
/// it follows what others change.
/// </summary>
public sealed class KnightsTabPage : TabPage
{
    public const string Address = "/knightspage/";

    /// <summary>The tabs from here on are for players without a guild. The last one shows a guild that they look at.</summary>
    private const int People = 1, Yard = 2, FirstForNewcomers = 5, Invitations = 6, Visit = 8;

    /// <summary>Seconds after which the guild is fetched again.</summary>
    private const float CoolDownTime = 30;

    public static readonly TabLink[] Tabs =
    [
        new("/knightsinfo/", "GuildTab_hall", "hall"), new("/knightsgroup/", "GuildTab_people", "people"),
        new("/knightsbuild/", "GuildTab_yard", "yard"), new("/knightdungeonpage/", "GuildTab_cellar", "cellar"),
        new("/knightsgvg/", "GuildTab_castles", "castles"), new("/knightslistview/", "GuildTab_find", "find"),
        new("/knightsinviteview/", "GuildTab_invitations", "invitations"), new("/knightsfreemain/", "GuildTab_found", "found"),
        new("/knightsvisit/", "GuildTab_visit", "visit"),
    ];

    private DateTimeOffset lastFetch;

    /// <summary>The membership that the tabs show.</summary>
    private GuildMembership known = GuildMembership.Now;

    private bool isVisiting;

    /// <summary>The requests or invitations that wait for the player; null until they are counted.</summary>
    private int? letters;

    public KnightsTabPage() => Parts.Add(new Follows(Topic.Account | Topic.Guild, FollowGuild));

    public override string URL => Address;

    protected override string Outlook => "guild";

    public override IReadOnlyList<TabLink> AllTabs => Tabs;

    protected override string TitleCaption => "Place_guild";

    /// <summary>A player without a guild leaves its pages; opened again, they help to find another guild.</summary>
    protected override string? OutdatedBy => "error_notInAGuild";

    public static void AddTo(UIFrameManager router)
    {
        router.Add(new KnightsTabPage());
        router.Add(new KnightsInfoPage(isVisit: false));
        router.Add(new KnightsInfoPage(isVisit: true));
        router.Add(new KnightsGroupPage());
        router.Add(new KnightsBuildPage());
        router.Add(new KnightDungeonPage());
        router.Add(new KnightsGVGPage());
        router.Add(new KnightsListViewPage());
        router.Add(new KnightsInviteViewPage());
        router.Add(new KnightsFreeMainPage());
    }

    public override void OnOpen(string[] param)
    {
        GuildMembership before = GuildMembership.Seen;
        known = GuildMembership.Now;
        (isVisiting, letters) = (param.ElementAtOrDefault(2) == Tabs[Visit].Word, null);
        base.OnOpen(param);
        FollowGuild();
        TellSince(before);
        StartRoutine(nameof(Watch), Watch());
    }

    public override void CatchUp()
    {
        base.CatchUp();
        isVisiting = ActiveIdx == Visit;
        ShowTabs();
        FollowGuild();
        StartRoutine(nameof(Watch), Watch());
    }

    /// <summary>Opens the hall of another guild.</summary>
    public void Look(KnightsGuildObject guild) =>
        UIFrameManager.GoAside(Address + Tabs[Visit].Word, () => (Row.ActiveTab as KnightsInfoPage)?.Setup(guild));

    public void ShowRequests(int count) => ShowLetters(People, count);

    public void ShowInvitations(int count) => ShowLetters(Invitations, count);

    private void ShowLetters(int tab, int count)
    {
        Row.SetNews(tab, count);
        letters = count;
        NoteRead();
    }

    /// <summary>Takes the mark off the guild's button once no letter waits any more that the player has not seen in its list.</summary>
    public void NoteRead()
    {
        bool areListed = UIFrameManager.GetPage<KnightsInviteViewPage>().IsShown()
            || UIFrameManager.GetPage<KnightsGroupPage>()?.ShowsRequests == true;
        if (ClientFlag.IsNew(EventQueueObject.GuildNews) && (letters == 0 || areListed))
            CoroutineHub.GetInstance().StartOnce(EventQueueObject.GuildNews, ServerEvents.Commit(EventQueueObject.GuildNews));
    }

    protected override void OpenLink(string[] param)
    {
        ShowTabs();
        // The tabs differ after the player has joined or left a guild.
        string word = param.ElementAtOrDefault(2) ?? "";
        // Without a word, each visit begins at the first one.
        int asked = Array.FindIndex(Tabs, tab => tab.Word == word);
        if (asked < 0 || !Row.Choices[asked].Object.Active)
            Row.Open(Row.FirstOpen);
        else
            base.OpenLink(param);
    }

    /// <summary>Shows the tabs that fit: those of the player's guild, or those for newcomers.</summary>
    private void ShowTabs()
    {
        for (int i = 0; i < Tabs.Length; i++)
            Row.SetState(i, isOpen: true, isShown: i < FirstForNewcomers == known.IsMember && (i != Visit || isVisiting));
    }

    /// <summary>Shows what has changed, whoever did it, and the tabs that belong to a new membership.</summary>
    private void FollowGuild()
    {
        if (!isOK)
            return;
        Row.SetNews(Yard, LetterBox.HasGift ? 1 : 0);
        GuildMembership before = known;
        known = GuildMembership.Now;
        if (known == before)
            return;
        TellSince(before);
        if (known.Guild == before.Guild)
            return;
        UIFrameManager.CloseCloseUps();
        isVisiting = false;
        // The answer to one invitation, or a guild of their own, has ended all others.
        if (known.IsMember)
            ShowInvitations(0);
        else
            StartOnce("letters", CountLetters());
        ShowTabs();
        UIFrameManager.SettleIn(this);
        Row.Open(Row.FirstOpen);
    }

    private void TellSince(GuildMembership before)
    {
        if (known != before)
            Notice.Show(known.Since(before));
        known.Keep();
    }

    private IEnumerator Watch()
    {
        if (known.IsMember && OwnGuild.Now is null)
            yield return AskToLeaveIfClosed();
        while (true)
        {
            // Nobody sees the guild behind a close-up, and a new account would disturb what the player does there.
            if (!UIFrameManager.HasCloseUp && (Clock.Now - lastFetch).TotalSeconds >= CoolDownTime)
            {
                lastFetch = Clock.Now;
                yield return OwnGuild.Refresh();
            }
            yield return CountLetters();
            yield return Wait.RealSeconds(CoolDownTime);
        }
    }

    /// <summary>Offers the way out of a guild whose records the server cannot read. They may never come back.</summary>
    private IEnumerator AskToLeaveIfClosed()
    {
        Reply<List<KnightsGuildObject>> reply = new();
        yield return Server.AskQuietly(new GetGuildList { guildID = known.Guild }, reply);
        if (reply.Refusal is { Word: LeaveGuild.ClosedGuild } refusal)
            Message.AskLoss(
                Caption.Get("LeaveGuild"), $"{refusal.Caption}\n\n{Caption.Get("LeaveGuildMessage", known.Name)}",
                () => StartOnce("leave", OwnGuild.Do(new LeaveGuild(), new Reply<string>())));
    }

    /// <summary>Counts the requests that the player may answer, or their own invitations.</summary>
    private IEnumerator CountLetters()
    {
        if (!known.IsMember)
        {
            Reply<List<InviteJoinGuildObject>> letters = new();
            yield return Server.AskQuietly(new ListInviteJoinGuild(), letters);
            if (letters.Value is { } all)
                ShowInvitations(all.Count);
        }
        else if (Office.Allows(nameof(ReplyRequestJoinGuild)))
        {
            Reply<List<ListGuildRequestsResult>> requests = new();
            yield return Server.AskQuietly(new ListGuildRequests { limit = KnightsGroupPage.MostPeople }, requests);
            if (requests.Value is { } all)
            {
                ShowRequests(all.Count);
                UIFrameManager.GetPage<KnightsGroupPage>()?.FollowRequests(all);
            }
        }
        else
        {
            ShowRequests(0);
        }
    }
}
