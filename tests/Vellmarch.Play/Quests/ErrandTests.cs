using Vellmarch.Client.Lobby.Expeditions;
using Vellmarch.Client.Lobby.Units;
using Vellmarch.Engine.Net;
using Vellmarch.Shared.Rules;
using Vellmarch.Session.Storage;

namespace Vellmarch.Tests.Play;

/// <summary>The pages on which units are sent on errands and return.</summary>
public class ErrandTests : QuestRoad
{
    private const int Milk = 1, Doors = 2, Softfoot = 2031, Stranger = 2001;

    [Fact]
    public void Those_whom_an_errand_asks_for_are_chosen_first_and_whoever_was_chosen_stays()
    {
        EnterWith(static account => account.units!.AddRange(
            ((int[])[Stranger, 2002, Softfoot]).Select(static id => new UnitObject { id = id, exp = 500_000 })));
        ClientData.GetExpeditionInfoObjects().First(static row => row.ID == Doors).webURL = "https://example.org/doors";
        string opened = "";
        Host.OpenAddress = address => (opened = address) != "";
        Player.Press("quest");
        Player.Press("errands");
        Player.Press($"send {Doors}");
        Player.Press("read more");
        Player.Press("yes");
        Assert.StartsWith("https://example.org/doors", opened);

        Player.Press($"unit {Stranger}");
        Player.Press("choose for me");
        Assert.Equal([Stranger, Softfoot], Party);
        Player.Press("soldier 0");
        Assert.Equal([Softfoot], Party);
        // A party that was not sent is proposed again.
        Player.Press("back");
        Player.Press($"send {Doors}");
        Assert.Equal([Softfoot], Party);
        Player.Press("send out");
        Player.WaitUntil("the party to leave", static () => ClientData.instance.GetUnit(Softfoot)!.expedition);
    }

    [Fact]
    public void Errands_of_which_the_server_tells_nothing_are_not_called_free()
    {
        EnterWith(static _ => { });
        Player.Press("quest");
        Transfer.Route(new SpoiltLine(Trouble.Failed) { IsLasting = true, Spoils = static path => path == "/GetExpeditionStatus" });
        Player.Press("errands");
        Player.Press("ok");
        Player.Find("stage 1");
        Assert.False(Player.Sees($"send {Milk}"));
    }

    [Fact]
    public void The_party_gets_full_within_a_limit_of_stars()
    {
        const int Eight = 13, ThreeStars = 2012, FiveStars = 2014;
        EnterWith(static account =>
            account.units!.AddRange(((int[])[ThreeStars, FiveStars, 2003, 2007]).Select(static id => new UnitObject { id = id })));
        UIFrameManager.GetOrAddPage<ExpeditionPrePanel>()!.Open(
            ClientData.GetExpeditionInfoObjects().First(static row => row.ID == Eight), isFull: false, static () => { });
        Player.Press("choose for me");
        Assert.Equal([ThreeStars, 2003, 2007], Party);
    }

    [Fact]
    public void Whoever_is_asked_for_but_not_free_is_named()
    {
        EnterWith(static account =>
        {
            int[] companions = [Stranger, 2002, 2008, Softfoot];
            account.units!.AddRange(companions.Select(static id => new UnitObject { id = id, exp = 500_000 }));
            account.team!["t1"] = [2008, Softfoot];
        });
        Player.Press("quest");
        Player.Press("errands");
        Player.Press($"send {Doors}");
        Player.Press("choose for me");
        Player.Find(Caption.Get("Journey_couldGo", Caption.GetUnitName(Softfoot)));
        Assert.DoesNotContain(Softfoot, Party);
        Player.Press($"unit {Softfoot}");
        Player.Find(Caption.Get("Journey_partyFull"));
    }

    [Fact]
    public void Whoever_leads_a_legion_can_leave_it_and_the_quests_tell_when_they_are_back()
    {
        int leader = 0;
        EnterWith(account =>
        {
            leader = account.legionTeam!["t0"]![0];
            account.units!.Add(new() { id = Stranger });
        });
        Player.Press("quest");
        Player.Press("errands");
        Player.Press($"send {Milk}");
        Player.Press($"unit {leader}");
        Player.Press("yes");
        Player.Press("yes");
        Player.WaitUntil("the leader to be chosen", () => Party.Contains(leader));
        // Whoever is only chosen keeps all places.
        Player.Press("back");
        Player.Find($"send {Milk}");
        Assert.True(ClientData.instance.userData!.IsInAnyTeamLeader(leader) && ClientData.instance.userData.IsInLegionTeam(leader));

        Player.Press($"send {Milk}");
        Player.Press($"unit {leader}");
        Player.Press("yes");
        Player.Find(Caption.Get("Expedition_SetLegionTeammate", ClientData.instance.GetUnit(leader)!.GetLocalName()));
        Player.Press("yes");
        Player.WaitUntil("the leader to be free", () => Party.Contains(leader));
        Player.Press("send out");
        Player.Find("rest");
        Assert.Equal(Duty.Away, Stored.DutiesOf(leader));

        ServerClock.More = TimeSpan.FromMinutes(30);
        StartGameAgain();
        Player.Press("begin");
        Player.WaitUntil("the news", static () => ClientFlag.Get(ExpeditionPanel.News) == 0);
        Player.Press("quest");
        Player.Find("errands");
        Assert.True(SceneObject.Find("errands")!.FindBelow("news")!.ActiveInScene);
        Player.Press("errands");
        Player.WaitUntil("the news to be old", () => Stored.eventQueue?.Exists(static news => news.type == ExpeditionPanel.News) != true);
        Player.Press($"send {Milk}");
        Player.Press("ok");
        // The back key leads to the page that lists the errands.
        Player.Press("back");
        Player.Find("stage 1");
    }

    [Fact]
    public void No_company_loses_all_of_its_members_to_an_errand()
    {
        EnterWith(static account =>
        {
            account.units!.AddRange([new() { id = Stranger, exp = 500_000 }, new() { id = Softfoot, exp = 500_000 }]);
            account.team!["t1"] = [Stranger, Softfoot];
        });
        Player.Press("quest");
        Player.Press("errands");
        Player.Press($"send {Doors}");
        Player.Press($"unit {Stranger}");
        Player.Press("yes");
        Player.WaitUntil("the first one", static () => Party.Count == 1);
        string refusal = Caption.Get("CannotRemoveFromTeam", Caption.Get($"TeamType_{TeamKind.Quests.Type}"));
        Player.Press($"unit {Softfoot}");
        Player.Find(refusal);
        Player.Press("ok");
        Assert.Equal([Stranger], Party);

        // Nor by turns: whoever is taken out again has to stay for those who go instead.
        Player.Press("soldier 0");
        Player.Press($"unit {Softfoot}");
        Player.Press("yes");
        Player.WaitUntil("the other one", static () => Party.Contains(Softfoot));
        Player.Press($"unit {Stranger}");
        Player.Find(refusal);
        Assert.Equal([Softfoot], Party);
    }

    [Fact]
    public void Whoever_is_still_on_the_way_when_an_errand_ends_is_only_called_home_on_purpose()
    {
        EnterWith(static account => account.units!.AddRange([new() { id = Stranger }, new() { id = 2002 }]));
        Player.Press("quest");
        Player.Press("errands");
        Player.Press($"send {Milk}");
        Player.Press("choose for me");
        Player.Press("send out");
        Player.Find("rest");
        ClientData.GetExpeditionInfoObjects().First(static row => row.ID == Milk).endTime = "2000-01-01 00:00:00";
        Player.Press("back");
        Player.Press("errands");
        Player.Press($"send {Milk}");
        Player.Press("no");
        Assert.Contains(Stored.units!, static unit => unit.expedition);
    }

    /// <summary>The units in the places of the party, from the left.</summary>
    private static List<int> Party =>
    [
        .. Enumerable.Range(0, 5).Select(static place => SceneObject.Find($"soldier {place}")?.Get<UnitsCard>())
            .Where(static card => card is { IsEmpty: false, IsRunning: true }).Select(static card => card!.Who!.Id),
    ];
}
