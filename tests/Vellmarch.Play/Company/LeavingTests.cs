using Vellmarch.Client.Lobby.Expeditions;
using Vellmarch.Client.Lobby.Units;
using Vellmarch.Engine.Net;
using Vellmarch.Server.Expeditions;

namespace Vellmarch.Tests.Play;

/// <summary>Companions keep their places until the server has agreed to what they would leave them for.</summary>
public sealed class LeavingTests : QuestRoad
{
    private const int Stook = 2003, Shingle = 2016, Napkin = 2036;

    public static TheoryData<string, int, string> Deeds
    {
        get
        {
            TheoryData<string, int, string> deeds = [];
            (string Deed, int Questions)[] all =
                [("support", 1), ("support on watch", 1), ("errand", 3), ("farewell", 2), ("promotion", 2)];
            foreach ((string deed, int questions) in all)
            {
                foreach (string end in (string[])["no", "refused", "lost"])
                    deeds.Add(deed, questions, end);
            }
            return deeds;
        }
    }

    /// <summary>Stook stands behind Shingle on quests, and in front everywhere else.</summary>
    private void EnterWithPair() => EnterWith(static account =>
    {
        int leader = account.units![0].id;
        account.units.Add(new UnitObject { id = Stook, exp = 500_000, limit = 6 });
        account.team!["t0"] = [leader, Shingle, Napkin];
        foreach (TeamKind kind in TeamKind.All.Where(static kind => kind != TeamKind.Quests))
            kind.Write(account, kind.Read(account) with
            {
                Teams = new() { [kind.KeyOf(0)] = [.. kind[null, 0].Put(leader, 0).Team.Put(Stook, 2).Team.Front] },
            });
        new SupportLinks(account, holdsAreas: false).Set(account.GetUnitObjByID(Shingle)!, account.GetUnitObjByID(Stook));
    });

    [Theory]
    [MemberData(nameof(Deeds))]
    public void Companies_stay_as_they_are_if_nothing_comes_of_what_somebody_would_leave_them_for(string deed, int questions, string end)
    {
        EnterWithPair();
        (string shown, string stored) = (Written(ClientData.instance.userData!), Written(Stored));
        Order(deed);
        for (int question = 1; question < questions; question++)
            Player.Press("yes");
        Player.Find("no");
        if (end == "refused")
            SendAway(Stook);
        if (end == "lost")
            Transfer.Route(new SpoiltLine(Trouble.NotSent) { IsLasting = true });
        Player.Press(end == "no" ? "no" : "yes");
        if (deed == "errand" && end != "no")
            Player.Press("send out");
        if (end == "refused")
            Player.Press("ok");
        Player.Wait(3);
        Assert.Equal((shown, stored), (Written(ClientData.instance.userData!), Written(Stored)));
    }

    [Fact]
    public void Whoever_comes_to_support_somebody_leaves_the_front_of_the_companies_that_were_named()
    {
        EnterWithPair();
        Order("support");
        Assert.Contains(Caption.Get("TeamType_AreanaPVPDefend"), Player.TextOf("text"), StringComparison.Ordinal);
        // Without a guild, nobody sees its companies.
        Assert.DoesNotContain(Caption.Get("TeamType_KnightGVE"), Player.TextOf("text"), StringComparison.Ordinal);
        Player.Press("yes");
        Player.WaitUntil("the supporter", static () => ClientData.instance.GetUnit(Napkin)!.defender == Stook);
        Player.WaitUntil("the server to know the companies", static () => !TeamCommits.IsWaiting);
        Assert.Equal(["guildWar", "legion", "suppression"], TeamKind.All.Where(kind => kind.TeamsWith(Stored, Stook).Count > 0)
            .Select(static kind => kind.Word).Order(StringComparer.Ordinal));
        Assert.Equal((Stook, TeamArrangement.Nobody), (Stored.GetUnitObjByID(Napkin)!.defender, Stored.GetUnitObjByID(Shingle)!.defender));
    }

    [Theory]
    [InlineData("arena")]
    [InlineData("arenaDefence")]
    [InlineData("guildDungeon")]
    public void Whoever_supports_somebody_on_quests_leaves_them_after_a_question_for_other_companies(string word)
    {
        EnterWithPair();
        TeamKind kind = TeamKind.All.Find(kind => kind.Word == word)!;
        int place = kind[Stored, 0].PlaceOf(Stook);
        Companions.TakeOut(kind, place);
        Companions.Put(kind, ShownUnit.Own(Stook)!, place);
        Player.Press("yes");
        Player.WaitUntil("the place", () => !TeamCommits.IsWaiting && kind.TeamsWith(Stored, Stook).Count > 0);
        Assert.Equal(TeamArrangement.Nobody, Stored.GetUnitObjByID(Shingle)!.defender);
    }

    /// <summary>A question would keep the test waiting.</summary>
    [Theory]
    [InlineData(Shingle)]
    [InlineData(Napkin)]
    public void Whoever_supports_somebody_on_quests_supports_anybody_in_the_arena_without_a_question(int front)
    {
        EnterWithPair();
        Companions.Put(TeamKind.Arena, ShownUnit.Own(front)!, 1);
        Companions.Put(TeamKind.Arena, ShownUnit.Own(Stook)!, 1 + TeamArrangement.Behind);
        Player.WaitUntil("the server to know the companies", static () => !TeamCommits.IsWaiting);
        Assert.Equal((front, Stook), (TeamKind.Arena[Stored, 0][1], TeamKind.Arena[Stored, 0][1 + TeamArrangement.Behind]));
        Assert.Equal(Stook, Stored.GetUnitObjByID(Shingle)!.defender);
    }

    /// <summary>A question would keep the test waiting.</summary>
    [Fact]
    public void Without_a_guild_its_companies_neither_ask_nor_keep_anybody()
    {
        EnterLobby(static account =>
        {
            int leader = account.units![0].id;
            (account.team!["t0"], account.knightGVETeam) = ([leader], new() { ["kt0"] = [leader, Napkin], ["kt1"] = [Napkin] });
        });
        Companions.SetDefender(ShownUnit.Own(Shingle)!, ShownUnit.Own(Napkin));
        Player.WaitUntil("the supporter", static () => ClientData.instance.GetUnit(Shingle)!.defender == Napkin);
        Assert.Empty(TeamKind.GuildDungeon.TeamsWith(Stored, Napkin));
    }

    [Fact]
    public void Whoever_has_got_a_place_on_another_device_leaves_it_after_a_question()
    {
        const int Umbrit = 2001;
        EnterLobby(static account => account.units!.Add(new UnitObject { id = Umbrit }));
        ChangeAccount(static account => account.team!["t0"] = [account.units![0].id, Umbrit]);
        Companions.SetDefender(ShownUnit.Own(Napkin)!, ShownUnit.Own(Umbrit));
        Player.Press("yes");
        Player.WaitUntil("the supporter", static () => ClientData.instance.GetUnit(Napkin)!.defender == Umbrit);
        Assert.Single(Stored.team!["t0"]!);
    }

    [Theory]
    [InlineData("errand")]
    [InlineData("farewell")]
    public void Companies_are_named_in_which_somebody_only_stands_behind(string deed)
    {
        EnterWithPair();
        Give(static account =>
        {
            int leader = account.units![0].id;
            (account.arenaPVPDefendTeam, account.arenaPVPDefendSubTeam) = (new() { ["t0"] = [leader] }, new() { ["s0"] = [Stook] });
        });
        Order(deed);
        string asked = Player.TextOf("text");
        Assert.Contains(Caption.Get("TeamType_AreanaPVPDefend"), asked, StringComparison.Ordinal);
        // Errands ask about the legion on its own.
        Assert.Equal(deed == "farewell", asked.Contains(Caption.Get("TeamDismissLegion"), StringComparison.Ordinal));
    }

    private void Order(string deed)
    {
        switch (deed)
        {
            case "support" or "support on watch":
                ShownUnit front = ShownUnit.Own(Napkin)!;
                SelectListPage.Open(Purposes.Supporter(deed == "support" ? front : front with { Teams = TeamKind.Suppression }));
                UIFrameManager.GetPage<SelectListPage>()!.Choose(Stook);
                Player.Press("act");
                break;
            case "errand":
                Player.Press("quest");
                Player.Press("errands");
                Player.Press($"send {Errand}");
                Player.Press(UIFrameManager.GetPage<ExpeditionPrePanel>()!.Object.FindBelow($"unit {Stook}")!.Get<Widget>()!);
                break;
            case "farewell":
                SelectListPage.Open(Purposes.Dismissal);
                Player.Press(UIFrameManager.GetPage<SelectListPage>()!.Object.FindBelow($"unit {Stook}")!.Get<Widget>()!);
                Player.Press("yes");
                Player.Press("act");
                break;
            default:
                UnitDetailPage.OpenGrowth(ShownUnit.Own(Stook)!, "/transferpage/");
                Player.Press("commit");
                break;
        }
    }

    /// <summary>Sends somebody on another errand, as on another device of the player's.</summary>
    private void SendAway(int unit)
    {
        ChangeAccount(account => account.GetUnitObjByID(unit)!.expedition = true);
        Server.Parts.Database.Do(work =>
        {
            work.Get<Journeys>(ClientData.instance.LocalDataCache!.seqID).away.Add(new Journeys.Journey
            {
                id = Errand + 1, units = [unit], startedAt = Begin, completeTime = Begin.AddDays(1),
            });
            return 0;
        });
    }

    private static string Written(UserDataObject account) => string.Join('\n', TeamKind.All.Select(kind =>
        $"{kind.Word} {Shared.Json.Write(kind.Read(account))} {Shared.Json.Write(kind.Links?.Invoke(account).Pairs)}"));
}
