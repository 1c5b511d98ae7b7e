using Vellmarch.Server;
using Vellmarch.Shared.Requests;
using Journeys = Vellmarch.Server.Expeditions.Journeys;
using OpenStage = Vellmarch.Server.Stages.OpenStage;

namespace Vellmarch.Tests.Server;

public class ExpeditionTests : RealWorld
{
    private const int Errand = 1, Napkin = 2036, Spare = 2001;

    [Fact]
    public async Task A_party_leaves_once_comes_back_in_time_and_brings_something_once()
    {
        using TestClient player = await Player(static account => account.units!.Add(new UnitObject { id = Spare }));
        async Task<string?> Go(params int[] units) => (await player.Call("GoExpedition", new { ID = Errand, units })).Error;
        Task<TestClient.Reply> Result() => player.Call("GetExpeditionResult", new { ID = Errand });

        Assert.Equal("error_UnitIsBusy", await Go(Napkin));
        Assert.NotNull(await Go(Spare, Spare));
        int gold = (await Account(player)).gold;
        Assert.Null(await Go(Spare));
        Assert.NotNull(await Go(Spare));
        UserDataObject account = await Account(player);
        Assert.Equal((gold - 20, true), (account.gold, account.units!.Find(static unit => unit.id == Spare)!.expedition));

        GetExpeditionStatus.Answer status = (await player.Call("GetExpeditionStatus")).Read<GetExpeditionStatus.Answer>();
        Assert.Equal([Spare], status.content!["1"].units);
        Assert.NotNull((await Result()).Error);
        Time.Moment += TimeSpan.FromMinutes(10);
        GetExpeditionResult.Answer result = (await Result()).Read<GetExpeditionResult.Answer>();
        Assert.Equal(("", result.expeditionResult == ExpeditionOutcome.failed), (result.error, result.content!.Count == 0));
        Assert.NotNull((await Result()).Error);
        account = await Account(player);
        Assert.False(account.units!.Find(static unit => unit.id == Spare)!.expedition);
        Assert.Equal(gold - 20 + result.content.Where(static drop => drop.type == "gold").Sum(static drop => drop.amount), account.gold);

        Change(player, static account =>
        {
            account.suppressTeam!["t1"] = [Spare];
            account.suppressComplete!["5001"] = [3, 1];
        });
        Assert.Equal("error_UnitIsBusy", await Go(Spare));
    }

    [Fact]
    public async Task Whoever_is_back_is_announced_once_a_day_until_they_are_received()
    {
        const string News = "newExpedition";
        using TestClient player = await Player(static account => account.units!.Add(new UnitObject { id = Spare }));
        await player.Ask(new GoExpedition { ID = Errand, units = [Spare] });
        async Task<bool> IsAnnounced()
        {
            bool isThere = (await Account(player)).eventQueue!.Exists(static news => news.type == News);
            await player.Ask(new CommitEvent { eventNames = [News] });
            return isThere;
        }
        Assert.False(await IsAnnounced());
        for (int day = 1; day <= 2; day++)
        {
            await Pass(TimeSpan.FromDays(1), player);
            Assert.True(await IsAnnounced());
            Assert.False(await IsAnnounced());
        }
        await player.Ask(new GetExpeditionResult { ID = Errand });
        await Pass(TimeSpan.FromDays(1), player);
        Assert.False(await IsAnnounced());
    }

    [Theory]
    [InlineData(true)]
    [InlineData(false)]
    public async Task A_legion_stands_as_everybody_can_once_its_leader_has_left(bool forGood)
    {
        using TestClient player = await Player(static account =>
        {
            account.units!.Add(new UnitObject { id = Spare, exp = 500_000, limit = 6 });
            account.legionTeam = new() { ["t0"] = [Spare, -1, Napkin] };
            account.corpsOfLegion = [new CorpsOfLegionData { legion = 0, formation = 3 }];
        });
        if (forGood)
            await player.Ask(new DismissUnits { unitIDArr = [Spare] });
        else
            Assert.Equal("", (await player.Ask(new GoExpedition { ID = Errand, units = [Spare], released = [Spare] })).error);
        UserDataObject account = await Account(player);
        Assert.Equal((1, false), (account.corpsOfLegion![0].formation, account.legionTeam!["t0"]!.Contains(Spare)));
    }

    [Fact]
    public async Task Whoever_is_away_learns_nothing_at_home()
    {
        const int Slip = 13;
        using TestClient player = await Player(static account =>
        {
            account.questComplete = new() { ["1"] = [1, 1] };
            account.items!.Add(new ObjectContainer { id = Slip, num = 5 });
            account.units!.Add(new UnitObject { id = Spare, expedition = true });
        });
        async Task<string?> Clear(int unit) =>
            (await player.Call("MopUpBattle", new { area = 1, quest = 1, difficulty = 0, units = new[] { unit }, count = 1 })).Error;
        Assert.Contains("is on an errand", await Clear(Spare));
        Assert.Null(await Clear(Napkin));
    }

    [Theory]
    [InlineData(false, Spare)]
    [InlineData(true, -1)]
    public async Task Whoever_is_away_supports_nobody(bool isAway, int supporter)
    {
        using TestClient player = await Player(static account =>
        {
            account.questProgress = new() { ["3"] = 6 };
            account.units!.Add(new UnitObject { id = Spare });
        });
        await player.Ask(new CommitSuppressTeamData
        {
            suppressTeam = Json.Write(new { t0 = new[] { Napkin } }), suppressSubTeam = Json.Write(new { s0 = new[] { Spare } }),
            suppressTeamCurrent = 0,
        });
        Change(player, account => account.GetUnitObjByID(Spare)!.expedition = isAway);
        await player.Ask(new CreateStage { region = 5101, questID = 1, userUnits = { [player.UID] = [Napkin] } });
        Assert.Equal([supporter], Server.Parts.Database.Do(work => work.Get<OpenStage>(player.UID).partners));
    }

    [Fact]
    public async Task A_party_comes_back_from_a_place_that_is_no_longer_there()
    {
        const int Gone = 999;
        using TestClient player = await Player(static account => account.units!.Add(new UnitObject { id = Spare, expedition = true }));
        Server.Parts.Database.Do(work =>
        {
            work.Get<Journeys>(player.UID).away.Add(new Journeys.Journey { id = Gone, units = [Spare], successRate = 100 });
            return true;
        });
        GetExpeditionResult.Answer result = (await player.Call("GetExpeditionResult", new { ID = Gone }))
            .Read<GetExpeditionResult.Answer>();
        Assert.Equal(("", 0), (result.error, result.content!.Count));
        Assert.False((await Account(player)).units!.Find(static unit => unit.id == Spare)!.expedition);
    }

    [Fact]
    public async Task Whoever_is_called_home_at_once_has_done_nothing()
    {
        const int Withdrawn = 999;
        using TestClient player = await Player();
        Server.Parts.Database.Do(work =>
        {
            DateTime now = new ServerTime(Time.Moment).Date;
            work.Get<Journeys>(player.UID).away.Add(
                new Journeys.Journey { id = Withdrawn, successRate = 100, startedAt = now, completeTime = now.AddHours(8) });
            return true;
        });
        Assert.Equal(ExpeditionOutcome.failed, (await player.Ask(new GetExpeditionResult { ID = Withdrawn })).expeditionResult);
    }

    [Theory]
    [InlineData("", 0, 3600, 50, 0, 0)]
    [InlineData("1:9", 40, 3600, 50, 10, 1)]
    [InlineData("1:9 2:12", 85, 3600, 150, 21.25, 6.375)]
    [InlineData("1:9 7:9", 90, 3300, 50, 22.5, 2.25)]
    public void What_a_party_earns_follows_from_who_goes(
        string party, double success, int seconds, int great, double find, double greatFind)
    {
        ExpeditionInfoObject errand = new()
        {
            partyNumReq = 2, baseSuccessRate = 800, expeditionTime = 3600, bonusThreshold = 50,
            bonusLvAvg = [10], bonusLvIncreaseSuccess = [50], bonusLvIncreaseThresold = [100],
            bonusCharaID = [7], bonusCharaReduceTime = [-300], bonusCharaIncreaseSuccess = [100], bonusSkillID = [-1],
            rewardLevel = [0, 1], rewardProb = [250, 500],
        };
        ExpeditionMember[] members =
        [
            .. party.Split(' ', StringSplitOptions.RemoveEmptyEntries).Select(static text => text.Split(':'))
                .Select(static part => new ExpeditionMember(int.Parse(part[0]), int.Parse(part[1]), 3, 1, 1, [], [-1])),
        ];
        Assert.Equal((success, seconds, great), (errand.SuccessRateFor(members), errand.SecondsFor(members), errand.GreatRateFor(members)));
        Assert.Equal((find, greatFind), (errand.ChanceOf(0, members), errand.ChanceOf(1, members)));
    }
}
