using Vellmarch.Server.Players;
using Vellmarch.Server.Stages;
using Requests = Vellmarch.Shared.Requests;

namespace Vellmarch.Tests.Server;

/// <summary>Days, weeks, months and seasons that change while people play.</summary>
public sealed class TurnOfTheYearTests : RealWorld
{
    /// <summary>Times where the server runs, with the day of each: around the new year, changes of summer time, and a leap day.</summary>
    private static readonly (string Moment, string Day)[] Moments =
    [
        ("2026-12-30 23:50", "2026-12-30"), ("2026-12-31 23:50", "2026-12-31"), ("2027-01-01 00:10", "2026-12-31"),
        ("2027-01-01 04:59", "2026-12-31"), ("2027-01-01 05:00", "2027-01-01"), ("2027-01-04 04:59", "2027-01-03"),
        ("2027-01-04 05:00", "2027-01-04"), ("2027-03-14 04:59", "2027-03-13"), ("2027-03-14 05:00", "2027-03-14"),
        ("2027-03-28 04:59", "2027-03-27"), ("2027-03-28 05:00", "2027-03-28"), ("2027-10-31 04:59", "2027-10-30"),
        ("2027-10-31 05:00", "2027-10-31"), ("2027-11-07 04:59", "2027-11-06"), ("2027-11-07 05:00", "2027-11-07"),
        ("2028-02-29 05:00", "2028-02-29"), ("2028-03-01 04:59", "2028-02-29"), ("2028-03-01 05:00", "2028-03-01"),
    ];

    [Theory]
    [InlineData("Europe/Berlin")]
    [InlineData("America/Los_Angeles")]
    [InlineData("Pacific/Auckland")]
    [InlineData("Asia/Shanghai")]
    public async Task Days_and_seasons_begin_in_the_morning_where_the_server_runs(string zone)
    {
        Time.Zone = TimeZoneInfo.FindSystemTimeZoneById(zone);
        SetTime(Moments[0].Moment);
        using TestClient player = await Player();
        HashSet<string> days = [];
        Dictionary<string, int> seasons = [];
        foreach ((string moment, string day) in Moments)
        {
            SetTime(moment);
            await Pass(TimeSpan.Zero, player);
            days.Add(day);
            int presents = (await Account(player)).loginRewardCounter;
            string seen = Server.Parts.Database.Do(work => work.Get<LastVisit>(player.UID).day);
            Assert.Equal((moment, day, days.Count), (moment, seen, presents));
            seasons[moment] = (await player.Call("GetArenaDataAndList")).Read<ArenaDataAndListRes>().myArenaData!.id;
        }
        Assert.Equal(seasons["2026-12-30 23:50"], seasons["2027-01-04 04:59"]);
        Assert.Equal(seasons["2027-01-04 04:59"] + 1, seasons["2027-01-04 05:00"]);
    }

    [Fact]
    public async Task A_battle_that_is_won_after_its_day_takes_nothing_from_the_next()
    {
        const int Festival = 5001, Limited = 4, Held = 5101;
        SetTime("2027-01-10 04:50");
        using TestClient player = await Player(static account =>
        {
            Grow(account);
            account.AP = "200";
            account.questProgress = new() { ["1"] = 6, ["2"] = 6, ["3"] = 6 };
            account.questComplete = new() { [$"{Festival}"] = [4, 1, 1, 1, 1] };
            (account.suppressTeam, account.suppressTeamCurrent) = (new() { ["t0"] = [0] }, 0);
        });
        await Fight(player, Festival, Limited, "2027-01-10 05:10");
        Assert.Equal(0, await Plays());
        await Fight(player, Festival, Limited, "2027-01-10 05:20");
        Assert.Equal(1, await Plays());

        SetTime("2027-02-01 04:50");
        await Fight(player, Held, 1, "2027-02-01 05:10");
        Assert.Equal("2027-01", Assert.Single(Server.Parts.Database.Do(work => work.Get<OpenStage>(player.UID).spoils)).Value);

        async Task<int> Plays() => (await Account(player)).playLogs?.Find(static log => log.key is "moon" or "tilt")?.counter ?? 0;
    }

    private async Task Fight(TestClient player, int region, int questID, string end)
    {
        await Pass(TimeSpan.Zero, player);
        await player.Ask(new Requests.CreateStage { region = region, questID = questID, userUnits = new() { [player.UID] = [0] } });
        await player.Ask(new Requests.ConfirmCreateStage());
        SetTime(end);
        Assert.Equal("{}", (await Finish(player, region, questID, won: true)).Text);
    }

    /// <summary>Sets the clock to a time of the place where the server runs.</summary>
    private void SetTime(string moment)
    {
        DateTime here = DateTime.Parse(moment, System.Globalization.CultureInfo.InvariantCulture);
        Time.Moment = new DateTimeOffset(here, Time.LocalTimeZone.GetUtcOffset(here));
    }
}
