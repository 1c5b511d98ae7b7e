using Vellmarch.Client.Lobby.Gifts;
using Vellmarch.Client.Lobby.Units;
using Vellmarch.Engine.Net;

namespace Vellmarch.Tests.Play;

/// <summary>Teams are arranged with the pointer, over good and bad connections.</summary>
public class TeamTests : PlayTest
{
    private const int Latch = 2000, Shingle = 2016, Napkin = 2036;

    /// <summary>Delays the replies to team changes, and loses some of them.</summary>
    private sealed class PoorLine : DelegatingHandler
    {
        private int commits;

        public PoorLine() : base(new SocketsHttpHandler())
        {
        }

        public bool IsCut { get; set; }

        protected override async Task<HttpResponseMessage> SendAsync(HttpRequestMessage request, CancellationToken stop)
        {
            if (!request.RequestUri!.AbsolutePath.Contains("CommitTeamData", StringComparison.Ordinal))
                return await base.SendAsync(request, stop);
            if (IsCut)
                throw new HttpRequestException("cut");
            await Task.Delay(30, stop);
            HttpResponseMessage reply = await base.SendAsync(request, stop);
            return ++commits % 2 == 1 ? throw new HttpRequestException("the answer got lost") : reply;
        }
    }

    private static UserDataObject Account => ClientData.instance.userData!;

    private static int Figure => Account.units![0].id;

    private static string Written =>
        string.Join(',', Account.team!["t0"]!) + " " + string.Join(',', Account.subTeam!["s0"]!.Take(Account.team["t0"]!.Count));

    private static Widget Place(int place, string part) => SceneObject.Find($"place {place}")!.FindBelow(part)!.Get<Widget>()!;

    private void Carry(Widget card, Widget to)
    {
        Pointer.MoveTo(card);
        Player.Step();
        Pointer.Press();
        Player.Step();
        Pointer.MoveTo(to);
        Player.Step(2);
        Pointer.Release();
        Player.Step(2);
    }

    private void OpenTeams()
    {
        Player.Press("units");
        Player.Press("teams");
        Player.Find("place 0");
    }

    [Fact]
    public void A_company_with_supporters_survives_a_poor_line_a_lost_answer_and_a_restart()
    {
        EnterLobby();
        PoorLine line = new();
        Transfer.Route(line);
        OpenTeams();
        Player.Press(Place(3, "front"));
        Player.Press("take out");
        Player.Press(Place(0, "behind"));
        Player.Press($"unit {Napkin}");
        Assert.Equal($"{Figure},{Latch},{Shingle} {Napkin},-1,-1", Written);
        Player.WaitUntil("the server to know the company", static () => !TeamCommits.IsWaiting);
        Assert.Equal((Napkin, Figure), (Stored.subTeam!["s0"]![0], Stored.units!.Find(static unit => unit.id == Napkin)!.vanguard));

        line.IsCut = true;
        Carry(Place(0, "front"), Place(2, "front"));
        Assert.Equal($"{Shingle},{Latch},{Figure} -1,-1,{Napkin}", Written);
        Player.Find("notice");
        Transfer.Route(null);
        StartGameAgain();
        Player.Press("begin");
        Player.Find("way on");
        Player.WaitUntil("the server to know the company", static () => !TeamCommits.IsWaiting);
        Assert.Equal($"{Shingle},{Latch},{Figure} -1,-1,{Napkin}", Written);
        Assert.Equal([Shingle, Latch, Figure], Stored.team!["t0"]!);

        // The page before a battle moves them as well.
        PrepareNext();
        Player.Find("to battle");
        Carry(Place(2, "unit"), Place(0, "unit"));
        Assert.Equal($"{Figure},{Latch},{Shingle} {Napkin},-1,-1", Written);
    }

    [Fact]
    public void A_double_click_does_not_take_back_what_its_first_click_has_done()
    {
        EnterLobby();
        PressTwice("elsewhere");
        Player.Find("YardButton");
        Player.Tap(Key.Escape);
        Player.Press("units");
        PressTwice("join");
        Assert.Equal([Latch, Shingle, Napkin], Account.team!["t0"]!);
        Player.Wait(1);
        PressTwice("join");
        Assert.Equal([Latch, Shingle, Napkin, Figure], Account.team["t0"]!);

        // The list of a company answers once, too: the next one takes the next place.
        Player.Press("join");
        Player.Press("teams");
        Player.Press(Place(2, "front"));
        Player.Press("take out");
        foreach (int unit in (int[])[Napkin, Figure])
        {
            Player.Wait(1);
            PressTwice($"unit {unit}");
        }
        Assert.Equal([Latch, Shingle, Napkin, Figure], Account.team["t0"]!);
    }

    [Fact]
    public void Somebody_is_carried_from_the_list_and_the_last_one_stays()
    {
        EnterLobby();
        OpenTeams();
        foreach (int _ in Enumerable.Range(0, 3))
        {
            Player.Press(Place(1, "front"));
            Player.Press("take out");
            // The others move up.
            Player.Step(20);
        }
        Player.Press(Place(0, "front"));
        Player.Press("take out");
        Player.Press("ok");
        // The pointer rests after a message.
        Player.Step(60);
        Assert.Equal($"{Figure} -1", Written);
        Widget card = UIFrameManager.GetPage<EditTeamPage>()!.Object.FindBelow($"unit {Latch}")!.Get<Widget>()!;
        Carry(card, Place(0, "behind"));
        Assert.Equal($"{Figure} {Latch}", Written);
        Player.Tap(Keys.Back);
        Assert.Equal(
            (false, true), (UIFrameManager.GetPage<EditTeamPage>().IsShown(), UIFrameManager.GetPage<TeamUnitListPage>().IsShown()));
    }

    [Fact]
    public void Teams_of_all_kinds_are_put_together_on_the_same_page()
    {
        const int Umbrit = 2001;
        EnterLobby(static account => account.units!.Add(new UnitObject { id = Umbrit }));
        foreach (TeamKind kind in TeamKind.All)
        {
            if (kind == TeamKind.ArenaDefence || kind == TeamKind.GuildWar)
                Player.Press($"Teams_{kind.Word}");
            else
                EditTeamPage.Open(kind);
            Player.Press(UIFrameManager.GetPage<EditTeamPage>()!.Object.FindBelow($"unit {Umbrit}")!.Get<Widget>()!);
            Player.WaitUntil($"the server to know the teams {kind.Word}", static () => !TeamCommits.IsWaiting);
            Assert.Equal([0], kind.TeamsWith(Stored, Umbrit));
            // Those for the arena and the guild are formed when the player first comes there.
            Assert.Equal(kind == TeamKind.Legion ? 1 : kind.Links is null ? 0 : 4, kind[Stored, 0].PlaceOf(Umbrit));
            // The next press at the same place is no double click.
            Player.Wait(1);
        }
    }

    [Fact]
    public void Companions_are_kept_safe_go_home_and_grow_beyond_themselves()
    {
        const int Stook = 2003, Umbrit = 2001, GoldKey = 21;
        EnterLobby(static account =>
        {
            account.units!.AddRange([new UnitObject { id = Stook }, new UnitObject { id = Umbrit }, new UnitObject { id = 2002 }]);
            account.items!.Add(new ObjectContainer { id = GoldKey, num = 2 });
        });
        Player.Press("units");
        Player.Press("locks");
        Choose(Stook);
        Player.Press("act");
        Player.WaitUntil("the lock", () => ClientData.instance.GetUnit(Stook)!.locked);
        Player.Tap(Keys.Back);

        Player.Press("dismiss");
        Player.Find("sum");
        Assert.DoesNotContain(Stook, List.Ids);
        Choose(Umbrit);
        Player.Press("act");
        Player.Press("yes");
        Player.Press("yes");
        Player.Find("notice");
        Player.WaitUntil("the farewell", () => ClientData.instance.GetUnit(Umbrit) is null && !List.Ids.Contains(Umbrit));
        Assert.Equal(Stored.karma, Account.karma);
        Assert.NotEqual(0, Account.karma);

        SelectListPage.Open(Purposes.LimitKey(GoldKey));
        Choose(2002);
        Player.Press("act");
        Player.Press("yes");
        Player.Press("results");
        Player.Press("welcome");
        Assert.Equal(1, ClientData.instance.GetUnit(2002)!.limit);
        Player.Find("Gold Door Key, 1 left. Each opens five more levels.");
    }

    [Fact]
    public void Whoever_backs_somebody_is_asked_before_they_leave_their_company()
    {
        EnterLobby();
        bool isDone = false;
        SelectListPage.Open(Purposes.Supporter(ShownUnit.Own(Latch)!, () => isDone = true));
        Choose(Napkin);
        Player.Press("act");
        Player.Press("yes");
        Player.WaitUntil("the supporter", () => isDone);
        Assert.DoesNotContain(Napkin, Account.team!["t0"]!);
        Assert.Equal((Napkin, Latch),
            (ClientData.instance.GetUnit(Latch)!.defender, Stored.units!.Find(static unit => unit.id == Napkin)!.vanguard));

        SelectListPage.Open(Purposes.Place(TeamKind.Quests, 3));
        Choose(Napkin);
        Player.Press("act");
        Assert.Contains(Napkin, Account.team["t0"]!);
    }

    [Fact]
    public void A_supporter_is_chosen_on_the_companions_own_page()
    {
        EnterLobby();
        Player.Press("units");
        Player.Press($"unit {Latch}");
        Player.Press("details");
        Player.Press("change supporter");
        Choose(Napkin);
        Player.Press("act");
        Player.Press("yes");
        Player.WaitUntil("the supporter", static () => ClientData.instance.GetUnit(Latch)!.defender == Napkin);
        // The sheet lies on top again, and the face leads to the list as well.
        Player.Press("supporter");
        Choose(Shingle);
    }

    [Fact]
    public void A_supporter_leaves_after_a_question_with_the_farewell_or_the_promotion_itself()
    {
        const int Umbrit = 2001;
        EnterLobby(static account =>
        {
            int figure = account.units![0].id;
            account.units.Add(new UnitObject { id = Umbrit });
            account.team!["t0"] = [figure, Shingle];
            foreach ((int front, int behind) in new[] { (figure, Umbrit), (Shingle, Latch) })
                (account.GetUnitObjByID(front)!.defender, account.GetUnitObjByID(behind)!.vanguard) = (behind, front);
            UnitPromotionObject way = ClientData.GetPromotionObject(Latch)!;
            account.items = [.. way.GetItems().Select(static item => new ObjectContainer { id = item.id, num = item.amount })];
            (account.gold, account.gem, account.karma) = (way.gold, way.gem, way.kp);
        });
        SelectListPage.Open(Purposes.Dismissal);
        Choose(Umbrit);
        Player.Press("yes");
        Player.WaitUntilGone("yes");
        Assert.Equal(Umbrit, Assert.Single(List.Chosen).Id);
        Assert.Equal(ClientData.instance.userData!.units![0].id, Stored.GetUnitObjByID(Umbrit)!.vanguard);

        UnitDetailPage.OpenGrowth(ShownUnit.Own(Latch)!, "/transferpage/");
        Player.Press("commit");
        Player.Press("yes");
        Player.Press("yes");
        Player.WaitUntil("a promotion", () => Stored.GetUnitObjByID(Latch) is null);
        Assert.Equal(-1, Stored.GetUnitObjByID(Shingle)!.defender);
    }

    [Fact]
    public void No_company_is_dismissed_whole()
    {
        const int Umbrit = 2001;
        EnterLobby(static account =>
        {
            account.units!.AddRange([new UnitObject { id = Umbrit }, new UnitObject { id = Umbrit + 1 }]);
            account.team!["t1"] = [Umbrit, Umbrit + 1];
        });
        SelectListPage.Open(Purposes.Dismissal);
        Choose(Umbrit);
        Choose(Umbrit + 1);
        Player.Press("act");
        Player.Press("ok");
        Player.WaitUntilGone("ok");
        Choose(Umbrit);
        Player.Press("act");
        Player.Press("yes");
        Player.Press("yes");
        Player.WaitUntil("the farewell", static () => ClientData.instance.GetUnit(Umbrit + 1) is null);
        Assert.Equal([Umbrit], Stored.team!["t1"]!);
    }

    [Fact]
    public void The_way_back_leads_to_the_choice_that_was_interrupted()
    {
        EnterLobby();
        SelectListPage.Open(Purposes.Place(TeamKind.Quests, 3));
        Player.Press("locks");
        Player.Find(Caption.Get("Choose_locks"));
        Player.Press("back");
        Player.Find(Caption.Get("Choose_place"));
        Player.Press("locks");
        Player.Find(Caption.Get("Choose_locks"));
        Player.Press("letters");
        Player.WaitUntil("the letters", static () => UIFrameManager.IsOpen<GiftContentPage>());
        Player.Step(20);
        Assert.False(UIFrameManager.GetPage<SelectListPage>().IsShown());
    }

    private static CompanyList List => UIFrameManager.GetPage<SelectListPage>()!.Object.GetBelow<CompanyList>()!;

    private void Choose(int unit)
    {
        Player.WaitUntil("the list", () => UIFrameManager.GetPage<SelectListPage>().IsShown() && List.Ids.Contains(unit));
        Player.Press(List.Object.FindBelow($"unit {unit}")!.Get<Widget>()!);
    }
}
