using Vellmarch.Client.Lobby.People;
using Vellmarch.Session.Net;
using Vellmarch.Shared.Requests;
using Vellmarch.Shared.Rules;

namespace Vellmarch.Client.Lobby.Guilds;

/// <summary>A list of guilds, with the details of the chosen one.</summary>
public abstract partial class GuildListPage : UIFramePage
{
    /// <summary>The keys of the order in which guilds can be listed.</summary>
    private const string ByMembers = "GuildMember", ByRank = "GuildRanking", ByLevel = "GuildLevel", ByAge = "GuildCreateTime";

    private const string AnyDoor = "NoAssign";

    private ListOrder order = null!;

    public override string positionURL => KnightsTabPage.Address;

    /// <summary>The caption of an empty list.</summary>
    protected abstract string EmptyCaption { get; }

    protected KnightsGuildObject? Current => guilds.Current;

    /// <summary>The chosen way of life and door, as words of the guilds' settings; "" for any.</summary>
    protected string Direction => Kind == 0 ? "" : ClientData.GetGuildSetting()?.Directions?[Kind - 1] ?? "";

    protected string Door => doors.Value == AnyDoor ? "" : doors.Value;

    private int Kind => Math.Max(0, guilds.Head.Kinds?.Current ?? 0);

    public override void OnOpen(string[] param)
    {
        base.OnOpen(param);
        ShowAllKinds();
        Reload();
    }

    public override void CatchUp() => Reload();

    /// <summary>Lists guilds, and keeps the chosen one.</summary>
    public void Setup(IReadOnlyList<KnightsGuildObject> all)
    {
        order.Show();
        guilds.Show(Sort(all));
    }

    /// <summary>Fetches the guilds that fit the chosen way of life and door.</summary>
    protected abstract IEnumerator Load();

    /// <summary>Sets the buttons for the chosen guild.</summary>
    protected abstract void Offer(KnightsGuildObject guild);

    /// <summary>Takes back the chosen way of life and door, and what was searched.</summary>
    protected void ShowAllKinds() => (doors.Value, guilds.Head.Kinds!.Current, guilds.Head.Search.Value) = (AnyDoor, 0, "");

    protected void Reload() => StartRoutine("list", Load());

    /// <summary>Lists guilds. The names of their presidents follow.</summary>
    protected IEnumerator List(IReadOnlyList<KnightsGuildObject> all)
    {
        Setup(all);
        // Those of further guilds may be here first.
        yield return OtherPlayers.Fetch(PresidentsOf(all), found => leaders.InsertRange(0, found), isQuiet: true);
        ShowPresident();
    }

    /// <summary>Lists more guilds below the others. The list stays where the player reads it.</summary>
    protected IEnumerator Append(IReadOnlyList<KnightsGuildObject> more)
    {
        yield return OtherPlayers.Fetch(PresidentsOf(more), leaders.AddRange, isQuiet: true);
        KnightsGuildObject[] further = [.. more.Where(guild => !guilds.Records.Any(known => known.guildID == guild.guildID))];
        guilds.List.InPlace(() => guilds.Records = [.. guilds.Records, .. Sort(further)]);
    }

    private static string[] PresidentsOf(IEnumerable<KnightsGuildObject> all) =>
        [.. all.Select(static guild => guild.leaderID).OfType<string>().Distinct()];

    private List<KnightsGuildObject> Sort(IReadOnlyList<KnightsGuildObject> all) => order.Turn<KnightsGuildObject>(
    [
        .. order.Key switch
        {
            ByMembers => all.OrderByDescending(static guild => guild.memberAmount),
            ByLevel => all.OrderByDescending(static guild => guild.level),
            ByAge => all.OrderBy(static guild => guild.createdAt),
            _ => all.OrderBy(static guild => guild.rank),
        },
    ]);

    private void Look()
    {
        if (Current is { } guild)
            UIFrameManager.GetPage<KnightsTabPage>()?.Look(guild);
    }

    private void ShowChosen()
    {
        sheet.SetShown(guilds.Current is not null);
        if (guilds.Current is not { } guild)
            return;
        banner.Show(guild.iconID);
        (nameLabel.Text, about.Text) = (guild.name ?? "", guild.hireBoard ?? "");
        ShowPresident();
        (level.Value, rank.Value) = ($"{guild.level}", $"{guild.rank}");
        (chairs.Value, policy.Value) = ($"{guild.memberAmount} / {guild.maxMemberAmount}", Caption.Get("Directions" + guild.direction));
        Offer(guild);
    }

    private void ShowPresident() => president.Text = leaders.Find(one => one.UID == Current?.leaderID)?.Name ?? "";
}

/// <summary>Guilds that look for members. Searching also finds the others.</summary>
public sealed class KnightsListViewPage : GuildListPage
{
    /// <summary>How many guilds the server has suggested, and how many of those that fit the search are listed.</summary>
    private int recommendedItems, loadedItems;

    /// <summary>Whether all guilds that fit the search are listed.</summary>
    private bool itemsEnd;

    /// <summary>The search whose guilds are listed; without any condition it finds all.</summary>
    private GetGuildList search = new();

    /// <summary>The guilds that have not answered the player's request yet.</summary>
    private List<string> asked = [];

    public override string URL => "/knightslistview/";

    protected override string EmptyCaption => "GuildList_none";

    private string Part => guilds.Head.Search.Value.Trim();

    private static int MostAtOnce => ClientData.GetGuildSetting()?.ItemLimitPerPage ?? 0;

    public override void OnOpen(string[] param)
    {
        recommendedItems = 0;
        base.OnOpen(param);
    }

    /// <summary>The player goes on in the list, since the server would suggest others.</summary>
    public override void CatchUp()
    {
        if (guilds.Records.Count == 0)
            base.CatchUp();
    }

    protected override void Build()
    {
        base.Build();
        (Others.Caption, Others.Icon, Others.Clicked) = ("GuildList_others", "DiceMultiple", ShowOthers);
        Join.Clicked = () => StartOnce("join", Ask());
        // The server searches, since the list only holds some of the guilds.
        guilds.Head.Search.Submitted = _ => Reload();
        guilds.NotFoundCaption = "GuildList_notFound";
        guilds.List.View.Scrolled += LoadMore;
        Refuse.Hide();
        (Join.Width, Join.Position) = (ListAndSheet.TextWidth, Join.Position with { X = 0 });
    }

    protected override void Offer(KnightsGuildObject guild)
    {
        bool isOpen = guild.IsOpenTo(ClientData.instance.userData?.UID);
        bool isWaiting = !isOpen && asked.Contains(guild.guildID ?? "");
        string? obstacle = isOpen ? null : guild.WhyNobodyCanAsk;
        Join.Enabled = obstacle is null && !isWaiting;
        Join.Caption = isOpen ? "GuildList_walkIn" : !guild.isHiring ? "knightStopEnlist"
            : guild.joinMethod == GuildDoor.Closed ? "JoinMethodsCLOSED" : obstacle is not null ? "GuildList_full"
            : isWaiting ? "GuildList_asked" : "knightsApplyJoin";
        Message.Enabled = Join.Enabled && !isOpen;
        if (!Message.Enabled)
            Message.Value = "";
        else if (Message.Value == "")
            Message.Value = Caption.Get("GuildList_hello");
        Message.Hint = Caption.Get(Join.Enabled ? "GuildList_noWords" : isWaiting ? "GuildList_sent" : "GuildList_words");
    }

    /// <summary>Suggests guilds; with a part of a name, a way of life or a door it searches among all.</summary>
    protected override IEnumerator Load()
    {
        // Guilds that are still on their way belong to the former search.
        StopRoutine("more");
        Reply<List<string>> waiting = new();
        Reply<List<KnightsGuildObject>> reply = new();
        bool isSearch = Part != "" || Direction != "" || Door != "";
        search = new GetGuildList { guildName = Part, direction = Direction, joinMethod = Door, limit = MostAtOnce };
        yield return CoroutineHub.AtOnce(
            Server.Do(new ListAskedGuilds(), waiting),
            Server.Do<List<KnightsGuildObject>>(
                isSearch ? search : new GetRecommendedGuilds { limit = MostAtOnce, skip = recommendedItems }, reply));
        if (waiting.Value is not { } unanswered || reply.Value is not { } found)
            yield break;
        asked = unanswered;
        (loadedItems, itemsEnd) = isSearch ? (found.Count, found.Count < MostAtOnce) : (0, false);
        if (!isSearch && found.Count == 0 && recommendedItems > 0)
        {
            // Begins again after the last page.
            recommendedItems = 0;
            yield return Load();
            yield break;
        }
        yield return List(found);
        // High windows show the end of the list at once.
        if (!guilds.List.View.CanScroll(Vector2.UnitY))
            StartOnce("more", FetchMore());
    }

    /// <summary>Goes on at the end of the list. After the suggestions all others follow, also those that let nobody in.</summary>
    private void LoadMore()
    {
        if (!itemsEnd && guilds.List.View.CanScroll(Vector2.UnitY) && guilds.List.Bar.Value > 0.99f)
            StartOnce("more", FetchMore());
    }

    private IEnumerator FetchMore()
    {
        int before = guilds.Records.Count;
        // A page may only have guilds that were suggested already.
        while (!itemsEnd && (guilds.Records.Count == before || !guilds.List.View.CanScroll(Vector2.UnitY)))
        {
            Reply<List<KnightsGuildObject>> reply = new();
            yield return Server.AskQuietly(search with { skip = loadedItems }, reply);
            if (reply.Value is not { } more)
                yield break;
            (loadedItems, itemsEnd) = (loadedItems + more.Count, more.Count < MostAtOnce);
            yield return Append(more);
        }
    }

    private void ShowOthers()
    {
        ShowAllKinds();
        recommendedItems += MostAtOnce;
        Reload();
    }

    private IEnumerator Ask()
    {
        if (Current is not { } guild)
            yield break;
        Reply<string> reply = new();
        yield return OwnGuild.Do(new RequestJoinGuild { guildID = guild.guildID!, msg = Message.Value }, reply);
        if (reply.Result == "ok")
        {
            Notice.Show(Caption.Get("ApplySendSuccess"));
            asked.Add(guild.guildID!);
            if (Current is { } shown)
                Offer(shown);
        }
        if (!reply.IsGood)
            Reload();
    }
}

/// <summary>The guilds that have invited the player.</summary>
public sealed class KnightsInviteViewPage : GuildListPage
{
    public override string URL => "/knightsinviteview/";

    protected override string EmptyCaption => "GuildList_noInvitations";

    protected override void Build()
    {
        base.Build();
        (Others.Caption, Others.Icon, Others.Enamel) = ("Social_rejectAll", "CloseThick", Enamel.Coral);
        Others.Clicked = () => StartOnce("answer", Answer(accepts: false, guilds.List.Records));
        Refuse.Clicked = () => StartOnce("answer", Answer(accepts: false, Chosen));
        Join.Clicked = () => StartOnce("answer", Answer(accepts: true, Chosen));
        Join.Caption = "GuildList_accept";
        Message.Hide();
    }

    protected override void Offer(KnightsGuildObject guild)
    {
        Join.Enabled = guild.HasFreeChair;
        Join.Caption = guild.HasFreeChair ? "GuildList_accept" : "GuildList_full";
    }

    protected override IEnumerator Load()
    {
        Reply<List<InviteJoinGuildObject>> letters = new();
        yield return Server.Do(new ListInviteJoinGuild(), letters);
        if (letters.Value is not { } all)
            yield break;
        UIFrameManager.GetPage<KnightsTabPage>()?.ShowInvitations(all.Count);
        Reply<List<KnightsGuildObject>> reply = new();
        yield return Server.Do(new GetGuildList { guildIDs = all.ConvertAll(static letter => letter.guildID) }, reply);
        if (reply.Value is not { } found)
            yield break;
        KnightsGuildObject[] fitting = [.. found.Where(guild => (Direction == "" || guild.direction == Direction)
            && (Door == "" || guild.joinMethod == Door))];
        // The key answers only those who are listed.
        Others.Enabled = fitting.Length > 0;
        guilds.List.Empty.Caption = found.Count > 0 ? "GuildList_none" : EmptyCaption;
        yield return List(fitting);
    }

    private IReadOnlyList<KnightsGuildObject> Chosen => Current is { } guild ? [guild] : [];

    /// <summary>Answers guilds that the player has seen. Others may have written meanwhile.</summary>
    private IEnumerator Answer(bool accepts, IReadOnlyList<KnightsGuildObject> from)
    {
        foreach (KnightsGuildObject guild in from)
        {
            ReplyInviteJoinGuild answer = new() { guildID = guild.guildID, reply = accepts };
            Reply<string> reply = new();
            // Only joining a guild changes the account.
            yield return accepts ? OwnGuild.Do(answer, reply) : Server.Do(answer, reply);
        }
        yield return Load();
    }
}
