/*
 * Plays stages, automatic clears, held areas and team changes against a real server, as a client
 * would. A typical test makes a player, opens a stage with Open, reports its end with Finish, and
 * then reads the account back to see what was paid, spent or stored. The server keeps the open
 * stage between the two calls, so their order matters, and a victory reported without a matching
 * stage is refused. Where a situation would take long to play, the test writes it straight into
 * the database. The clock moves only when a test moves it.
 */
using System.Text.Json;
using Vellmarch.Server.Stages;
using Requests = Vellmarch.Shared.Requests;

namespace Vellmarch.Tests.Server;

public class StageTests : SmallWorld
{
    /// <summary>
    /// Leaving out the units sends 0 and 2000, so this helper can't send an empty team.
    /// </summary>
    private static Task<TestClient.Reply> Open(TestClient player, int quest = 1, int region = 1, int difficulty = 0, params int[] units)
    {
        Dictionary<string, int[]> userUnits = new() { [player.UID] = units is [] ? [0, 2000] : units };
        return player.Call("CreateStage", new { region, questID = quest, difficulty, userUnits });
    }

    /// <summary>
    /// The quest number travels as areaProgress, and result and retry are the words "true" and
    /// "false" instead of JSON booleans.
    /// </summary>
    private static Task<TestClient.Reply> Finish(
        TestClient player, int quest = 1, int region = 1, string result = "true", string retry = "false") =>
        player.Call("CommitBattleResult", new
        {
            openedCount = 1,
            skillLog = "[]",
            areaID = region,
            areaProgress = quest,
            result,
            retry,
            allyUID = "",
            turnCount = 4,
            endTurn = 0,
            numNonEnemyDeath = 0,
            isDegradationLevel = false,
            hpList = Array.Empty<int>(),
            btlog = "=",
        });

    [Fact]
    public async Task What_won_waves_had_hidden_comes_once_when_another_stage_takes_the_place_of_a_lost_battle()
    {
        using TestClient player = await Player();
        StageCache lost = new()
        {
            region = 1, questID = 1, ContinuousWaves = [1], gainedInvisibleReward = [new DropItem { type = "gem", amount = 7 }],
        };
        // The lost battle is written into the account as if it were still open, with seven gems
        // won but not yet paid.
        Server.Parts.Database.Do(work => work.Get<UserDataObject>(player.UID).stageCache = lost);
        int before = (await Account(player)).gem;
        await Open(player);
        // The first call replaces the lost battle and pays its seven gems. The second replaces a
        // stage without such a reward, so a total of 14 would mean that the old one was paid
        // twice.
        await Open(player);
        Assert.Equal(before + 7, (await Account(player)).gem);
    }

    [Fact]
    public async Task A_victory_pays_once_and_opens_what_comes_after()
    {
        using TestClient player = await Player();
        Assert.Equal("error_StageNotOpen", (await Open(player, quest: 2)).Text);
        Assert.Equal("error_StageNotOpen", (await Open(player, region: 2)).Text);
        Assert.Equal("error_NoStage", (await Finish(player)).Text);

        StageCache stage = (await Open(player)).Read<StageCache>();
        Assert.Equal((5, 90, 100), (stage.cost, stage.gold, stage.exp));
        // A report for the wrong quest must leave the open stage alone, or the right one on the
        // next line would find nothing to finish.
        Assert.Equal("error_NoStage", (await Finish(player, quest: 2)).Text);
        Assert.Equal("{}", (await Finish(player)).Text);
        // The victory has used up the stage, so the same report can't be paid a second time.
        Assert.Equal("error_NoStage", (await Finish(player)).Text);

        UserDataObject account = await Account(player);
        // Five points were spent, and a new level brought twenty-five.
        Assert.Equal((3590, 33, "44"), (account.gold, account.gem, account.AP));
        Assert.Equal((4, 4), (account.items!.Find(item => item.id == 35)!.num, account.items!.Find(item => item.id == 17)!.num));
        // Units 0 and 2000 went out and got the stage's 100 points each; the third stayed at home.
        Assert.Equal([100, 100, 0], account.units!.Select(unit => unit.exp));
        Assert.Equal([1, 1], account.questComplete!["1"]!);
        Assert.Equal(9, account.equipments!["2000"][0].exp);

        Assert.DoesNotContain((await player.Call("GetThemesState")).Read<List<MyThemes>>(), theme => theme.id == 1);
        Assert.True((await Open(player, quest: 2)).Read<StageCache>().id > stage.id);
        await Finish(player, quest: 2);
        // The whole area is cleared, which unlocks another lobby theme.
        Assert.Contains((await Account(player)).themesState!, theme => theme.id == 1);
        await Open(player);
        await Finish(player);
        account = await Account(player);
        Assert.Equal([2, 1, 1], account.questComplete!["1"]!);
        // The gems are still at 33, after a win of quest 2 and a second win of quest 1.
        Assert.Equal((2, 33), (account.questProgress!["1"], account.gem));
        // The same region was refused at the start of this test; clearing the first area has
        // opened it.
        Assert.Equal(5, (await Open(player, region: 2)).Read<StageCache>().cost);
    }

    [Fact]
    public async Task A_defeat_gives_nothing_and_can_be_tried_again_for_a_gem()
    {
        using TestClient player = await Player();
        int stage = (await Open(player)).Read<StageCache>().id;
        await player.Ask(new Requests.ConfirmCreateStage());
        // The repeated confirmation must not cost anything: the 36 points checked below are what
        // is left after paying five once.
        await player.Ask(new Requests.ConfirmCreateStage());
        UserDataObject again = (await Finish(player, result: "false", retry: "true")).Read<UserDataObject>();
        // The retry goes on with the same stage id and takes a gem, but no further action points.
        Assert.Equal((stage, 29, "36"), (again.stageCache!.id, again.gem, again.AP));
        Assert.Equal("{}", (await Finish(player, result: "false")).Text);
        // A defeat that is reported when no stage is open gets a plain answer, unlike a victory,
        // which would be refused with error_NoStage.
        Assert.Equal("{}", (await player.Call("CommitBattleResult", new { result = "false", skillLog = "[]" })).Text);
        UserDataObject account = await Account(player);
        Assert.Null(account.stageCache);
        Assert.Equal((3500, 29), (account.gold, account.gem));
    }

    [Fact]
    public async Task Only_the_players_own_units_go_out()
    {
        using TestClient player = await Player();
        Task<TestClient.Reply> Go(Dictionary<string, int[]> userUnits) =>
            player.Call("CreateStage", new { region = 1, questID = 1, difficulty = 0, userUnits });
        Assert.Equal("error_UnitNotOwned", (await Go(new() { [player.UID] = [2001] })).Text);
        Assert.Equal("error_BadTeam", (await Go(new() { [player.UID] = [0, 0] })).Text);
        Assert.Equal("error_AllyNotReady", (await Go(new() { [player.UID] = [0], ["U1"] = [2002] })).Text);
        // Eight stages at five points each take 40 points, and what is left doesn't pay for a
        // ninth. The clock stands still, so waiting brings nothing back.
        for (int i = 0; i < 8; i++)
        {
            await Open(player);
            await player.Ask(new Requests.ConfirmCreateStage());
        }
        Assert.Equal("not_enough_ap", (await Open(player)).Text);
    }

    [Fact]
    public async Task Cleared_stages_can_be_walked_by_others_a_few_times_a_day()
    {
        using TestClient player = await Player();
        Task<TestClient.Reply> MopUp(int count) =>
            player.Call("MopUpBattle", new { area = 1, quest = 1, difficulty = 0, units = new[] { 2000 }, count });
        // The stage has not been won yet, so nobody can be sent to clear it.
        Assert.NotNull((await MopUp(1)).Error);
        await Open(player);
        await Finish(player);
        // The player has seen the price of a sale that is over.
        Assert.Equal("Deploy_costsMore", await player.Refused(new Requests.MopUpBattle
        {
            area = 1, quest = 1, difficulty = 0, units = [2000], count = 2, agreed = 9,
        }));
        TestClient.Reply found = await MopUp(2);
        Assert.Equal("", found["error"].GetString());
        // Two clears at 90 gold each, added up in one entry.
        Assert.Equal(180, found["rewardList"][0].GetProperty("amount").GetInt32());
        // The rewards are drawn anew for each automatic clear.
        Assert.Empty(Server.Parts.Database.Do(work => work.Get<OpenStage>(player.UID).rolls));
        // Only the two clears that succeeded count; the two refused requests before them have used
        // up nothing.
        Assert.Equal(2, (await player.Call("MopUpLimit", new { area = 1, quest = 1 }))["mopupLimit"].GetInt32());
        Assert.NotNull((await MopUp(1)).Error);
        // Two clears cost ten points, from the 44 that are left after a first victory.
        Assert.Equal(("34", 3), ((await Account(player)).AP, (await Account(player)).items!.Find(item => item.id == 13)!.num));
        Time.Moment += TimeSpan.FromDays(1);
        Assert.Equal("", (await MopUp(1))["error"].GetString());
    }

    [Fact]
    public async Task An_area_that_is_held_down_gives_its_reward_once()
    {
        using TestClient player = await Player();
        // The server ignores the amounts that a client sends.
        object wish = new { type = new[] { "gem" }, value = new[] { 0 }, amount = new[] { 99999 }, areaID = 5101, isSuppressArea = true };
        Task<TestClient.Reply> Collect() => player.Call("AddGift", wish);
        // Team 0 gets unit 0 first, and the second entry replaces it if team is 0 too. Muster(0,
        // 2000) therefore sends only t0 with 2000, while Muster(1, 2000) sends t0 with 0 and t1
        // with 2000.
        Task<TestClient.Reply> Muster(int team, int unit) => player.Call("CommitSuppressTeamData",
            new
            {
                suppressTeam = Json.Write(new Dictionary<string, int[]> { ["t0"] = [0], [$"t{team}"] = [unit] }),
                suppressTeamCurrent = team,
            });
        await Muster(0, 0);
        // Unit 2000 is not in the company that was just mustered, so it can't go out to hold this
        // area.
        Assert.Equal("error_BadTeam", (await Open(player, region: 5101, units: 2000)).Text);
        // Nobody else holds what one has won.
        await Open(player, region: 5101, units: 0);
        // The company changes between the start and the end of the battle, so the victory must not
        // count as holding the stage.
        await Muster(0, 2000);
        await Finish(player, region: 5101);
        Assert.Empty((await Account(player)).suppressComplete ?? []);
        await Muster(0, 0);
        await Open(player, region: 5101, units: 0);
        await Finish(player, region: 5101);
        // The place after the first belongs to quest 1 and names the team that holds it, here team
        // 0. The area has a second stage, so its reward is not ready yet.
        Assert.Equal([2, 0], (await Account(player)).suppressComplete!["5101"]);
        Assert.Equal("error_RewardNotReady", (await Collect()).Error);
        Assert.Equal("suppress_Quest_BeingSuppressed", (await Open(player, region: 5101, units: 0)).Text);
        // Three refusals are told apart here: quest 1 is held already, team 0 is bound to quest 1,
        // and team 1 contains unit 0, which stands in the bound team.
        Assert.Equal("suppress_TeamSuppressedOtherQuest", (await Open(player, quest: 2, region: 5101, units: 0)).Text);
        await Muster(1, 0);
        Assert.Equal("suppress_TeamHaveSuppressedUnit", (await Open(player, quest: 2, region: 5101, units: 0)).Text);
        await Muster(1, 2000);
        await Open(player, quest: 2, region: 5101, units: 2000);
        await Finish(player, quest: 2, region: 5101);
        UserDataObject account = (await Collect()).Read<UserDataObject>();
        Assert.Equal([5101], account.suppressRewards!);
        // Collecting the reward sets both stages to -1, which frees the teams and leaves nothing
        // to collect again.
        Assert.Equal([2, -1, -1], account.suppressComplete!["5101"]);
        Assert.Equal("error_RewardNotReady", (await Collect()).Error);
    }

    [Fact]
    public async Task A_chest_that_was_earned_outlives_its_month()
    {
        using TestClient player = await Player();
        await Account(player);
        Hold([2, 0, 1]);
        // No month has more than 31 days, so each of these steps lands in a new one.
        await Pass(TimeSpan.FromDays(31), player);
        Assert.Empty((await Account(player)).suppressComplete!);
        int gifts = await Gifts();
        // Only one of the two stages is held this time, so the chest was not earned and the number
        // of gifts must stay as it was.
        Hold([2, 0, -1]);
        await Pass(TimeSpan.FromDays(31), player);
        await Account(player);
        Assert.Equal((true, gifts), (gifts > 0, await Gifts()));

        void Hold(List<int> teams) => Server.Parts.Database.Do(work =>
            work.Get<UserDataObject>(player.UID).suppressComplete = new() { ["5101"] = teams });

        async Task<int> Gifts() => (await player.Call("ListGifts")).Read<List<GiftsListsObject>>().Count(
            static gift => gift.from == "MercGuild");
    }

    [Fact]
    public async Task Teams_hold_owned_units_once_and_supporters_stand_behind_them()
    {
        using TestClient player = await Player();
        Task<TestClient.Reply> Commit(object team) => player.Call("CommitTeamData", new { team = Json.Write(team), teamCurrent = 0 });
        string Error(TestClient.Reply reply) => reply["error"].GetString()!;
        List<int> First(TestClient.Reply reply) => reply["team"].GetProperty("t0").Deserialize<List<int>>()!;

        // This item brings unit 2001, which a new player doesn't own and which supports others
        // below.
        await player.Ask(Requests.UseItem.Of([(1000, 1)]) with { selectedIdx = 1, type = "use" });
        TestClient.Reply good = await Commit(new Dictionary<string, int[]> { ["t0"] = [2000, 0], ["t1"] = [], ["t-1"] = [0] });
        Assert.Equal("", Error(good));
        Assert.Equal([2000, 0], First(good));
        // The empty t1 and the impossible t-1 are dropped without an error, which leaves t0 alone.
        Assert.Single(good["team"].EnumerateObject());
        TestClient.Reply twice = await Commit(new { t0 = new[] { 0, 0 } });
        Assert.Equal("Nobody can stand in two places at once.", Error(twice));
        // A refusal still carries the stored team, not the one that was sent.
        Assert.Equal([2000, 0], First(twice));
        Assert.Equal("error_UnitNotOwned", Error(await Commit(new { t0 = new[] { 2003 } })));

        Task<TestClient.Reply> Support(int vanguard, int defender, bool forceChange = false) =>
            player.Call("SetDefender", new { vanguard, defender, forceChange });
        Assert.Equal("", Error(await Support(2000, 2001)));
        // Supporters are stored by the place of the unit in front of them, filled up to five with
        // -1. Unit 2000 leads the team, so its supporter has the first place; unit 0 comes second,
        // which moves 2001 to the second place below.
        Assert.Equal([2001, -1, -1, -1, -1], (await Account(player)).subTeam!["s0"]!);
        // Unit 2001 already supports another, so the server asks first and moves it only when
        // forceChange is set.
        Assert.True((await Support(0, 2001))["canRetry"].GetBoolean());
        Assert.Equal("", Error(await Support(0, 2001, forceChange: true)));
        UserDataObject account = await Account(player);
        Assert.Equal([-1, 2001, -1, -1, -1], account.subTeam!["s0"]!);
        Assert.Equal(0, account.units!.Find(unit => unit.id == 2001)!.vanguard);
        Assert.Equal(-1, account.units.Find(unit => unit.id == 2000)!.defender);

        // Newer clients send the supporters together with the teams.
        Task<TestClient.Reply> CommitBoth(int[] front, int[] behind) => player.Call("CommitTeamData", new
        {
            team = Json.Write(new { t0 = front }), subTeam = Json.Write(new { s0 = behind }), teamCurrent = 0,
        });
        Assert.Equal("", Error(await CommitBoth([2000], [2001])));
        account = await Account(player);
        // Both ends of the link have to change: 2000 gains its supporter and 0, which had it
        // before, loses it.
        Assert.Equal(
            (2001, -1), (account.units!.Find(unit => unit.id == 2000)!.defender, account.units.Find(unit => unit.id == 0)!.defender));
        Assert.NotEqual("", Error(await CommitBoth([2000], [2000])));
        Assert.NotEqual("", Error(await CommitBoth([2000], [2003])));
        // Unit 2001 steps from the back to the front in the same request, so supporters must be
        // judged by the new team and not by the stored one.
        Assert.Equal("", Error(await CommitBoth([2000, 2001], [-1, 0])));
        Assert.Equal([-1, 0, -1, -1, -1], (await Account(player)).subTeam!["s0"]!);
    }

    [Fact]
    public async Task Nobody_leaves_a_company_on_watch_to_support_another()
    {
        using TestClient player = await Player();
        await player.Ask(Requests.UseItem.Of([(1000, 1)]) with { selectedIdx = 1, type = "use" });
        Server.Parts.Database.Do(work =>
        {
            // Team 0 holds the first stage of the area with units 0 and 2000, while the second
            // stage is free.
            UserDataObject account = work.Get<UserDataObject>(player.UID);
            (account.suppressTeam, account.suppressComplete) = (new() { ["t0"] = [0, 2000] }, new() { ["5101"] = [2, 0, -1] });
            return 0;
        });
        // Even forceChange must not pull 2000 out of a company that holds a stage.
        Assert.Equal("error_TeamIsBusy", await player.Refused(
            new Requests.SetSuppressDefender { suppressVanguard = 2001, suppressDefender = 2000, forceChange = true }));
        Assert.Equal([0, 2000], (await Account(player)).suppressTeam!["t0"]!);
    }

    [Fact]
    public async Task Companies_that_another_device_has_changed_stay_as_it_left_them()
    {
        using TestClient player = await Player();
        await player.Ask(Requests.UseItem.Of([(1000, 1)]) with { selectedIdx = 1, type = "use" });
        // The numbers after the two teams are the places that this device has changed; only those
        // may be taken over. The last request changes team 0 alone, so its old second team of 0 is
        // ignored and 2000 stays there.
        await Send([0], [0], 0, 1);
        await Send([0], [2000], 1);
        // Sent by a device that still shows the former second company.
        await Send([0, 2001], [0], 0);
        UserDataObject account = await Account(player);
        Assert.Equal([[0, 2001], [2000]], account.team!.Values);
        Assert.Equal([[0, 2001], [2000]], account.arenaPVPTeam!.Values);
        Assert.Equal([[2000, -1, -1, -1, -1], [0, -1, -1, -1, -1]], account.arenaPVPSubTeam!.Values);

        async Task Send(int[] first, int[] second, params int[] changed)
        {
            string teams = Json.Write(new { t0 = first, t1 = second });
            Assert.Equal("", (await player.Ask(new Requests.CommitTeamData { team = teams, teamCurrent = 0, changed = changed })).error);
            // The one of both who leads no company there stands behind the other.
            string behind = Json.Write(new { s0 = new[] { 2000 - first[0] }, s1 = new[] { 2000 - second[0] } });
            Assert.Equal("", (await player.Ask(new Requests.CommitArenaTeamData
            {
                updateType = "arenaPVPTeam", pvpTeam = teams, pvpSubTeam = behind, changed = changed,
            })).error);
        }
    }

    [Fact]
    public async Task Arena_teams_have_supporters_of_their_own()
    {
        using TestClient player = await Player();
        await player.Ask(Requests.UseItem.Of([(1000, 1)]) with { selectedIdx = 1, type = "use" });
        Task<TestClient.Reply> Commit(int[] team, string sub) => player.Call("CommitArenaTeamData", new
        {
            updateType = "arenaPVPTeam", pvpTeam = Json.Write(new { t0 = team }), pvpTeamCurrent = 0, pvpSubTeam = sub,
        });
        List<int> Behind(TestClient.Reply reply) => reply["arenaPVPSubTeam"].GetProperty("s0").Deserialize<List<int>>()!;

        Assert.Equal([-1, 2001, -1, -1, -1], Behind(await Commit([0, 2000], """{"s0":[-1,2001]}""")));
        // Unit 2000 already fights in this team, and 2003 on the next line is not owned; neither
        // may support.
        Assert.NotEqual("", (await Commit([0, 2000], """{"s0":[2000]}"""))["error"].GetString());
        Assert.NotEqual("", (await Commit([0, 2000], """{"s0":[2003]}"""))["error"].GetString());
        // If a client sends no supporters, those of the quest team are used.
        await player.Ask(new Requests.SetDefender { vanguard = 0, defender = 2001 });
        Assert.Equal([2001, -1, -1, -1, -1], Behind(await Commit([0, 2000], "")));
        // The quest team's supporter 2001 fights in this arena team itself, so its place behind
        // unit 0 stays empty.
        Assert.Equal([-1, -1, -1, -1, -1], Behind(await Commit([0, 2001], "")));
    }
}
