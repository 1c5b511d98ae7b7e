using Vellmarch.Battle;
using Vellmarch.Battle.Rules;
using Vellmarch.Server.Arena;
using Vellmarch.Server.People;
using Vellmarch.Shared.Tables.Battle;
using Vellmarch.Shared.Wire;
using Requests = Vellmarch.Shared.Requests;

namespace Vellmarch.Tests.Server;

/// <summary>Rounds in the arena, as the server sets them up and checks them.</summary>
public sealed class ArenaTests : FoughtWorld
{
    private const int Area = 6101, Latch = 2000, Shingle = 2016, Spell = 30;

    private static readonly int[] Attackers = [0, Latch, Shingle];

    private static async Task<ArenaDataAndListRes> Look(TestClient player) =>
        (await player.Call("GetArenaDataAndList")).Read<ArenaDataAndListRes>();

    private static Task<TestClient.Reply> Ask(TestClient player, string targetUID, int questID) => player.Call("CreateStage", new
    {
        isArena = true, targetUID, region = Area, questID, difficulty = 0,
        userUnits = new Dictionary<string, int[]> { [player.UID] = Attackers },
    });

    private static async Task<StageCache> Challenge(TestClient player, ArenaPvPData rival)
    {
        StageCache stage = (await Ask(player, rival.UID, rival.questID)).Read<StageCache>();
        Assert.Equal("ok", (await player.Call("ConfirmCreateStage")).Text);
        return stage;
    }

    private PvPStanding Standing(string uid) => Server.Parts.Database.Do(work => Json.Copy(work.Get<PvPStanding>(uid)));

    [Fact]
    public async Task The_opponents_team_defends_with_all_that_it_has_learned()
    {
        using TestClient player = await Player(), defender = await Player(account =>
        {
            account.arenaPVPDefendTeam = new() { ["t0"] = [Latch, 0] };
            account.arenaPVPDefendSubTeam = new() { ["s0"] = [-1, Shingle, -1, -1, -1] };
            UnitObject leader = account.GetUnitObjByID(Latch)!;
            (leader.exp, leader.skill3) = (500_000, Spell);
            account.skillObjs = [new SkillObject { id = Spell, exp = 100_000 }];
        });
        await Look(defender);
        ArenaPvPData rival = new() { UID = defender.UID, areaID = Area, questID = 1 };
        await Look(player);
        Server.Parts.Database.Do(work => work.Get<PvPStanding>(player.UID).offers = []);
        Assert.Equal("error_ArenaOpponentGone", (await Ask(player, rival.UID, rival.questID)).Text);
        Server.Parts.Database.Do(work => work.Get<PvPStanding>(player.UID).offers = [rival]);

        EnterArenaStageRes entered = (await player.Call("EnterArenaStage", new { areaID = Area, targetUID = rival.UID, rival.questID }))
            .Read<EnterArenaStageRes>();
        string cipher = System.Text.Encoding.UTF8.GetString(Convert.FromBase64String(entered.masterData!.data!));
        List<QuestObject> stages = Json.Read<List<QuestObject>>(DeEncode.Decrypt(cipher, Server.Keys.SaveKey, Server.Keys.SaveVector)!)!;
        Assert.Equal([Latch, 0], stages.Find(static row => row.id == 1)!.enemys!.Select(static slot => slot.id));

        StageCache stage = await Challenge(player, rival);
        Assert.True(stage.isArena);
        List<UnitSaveData> units = Packed.Read<StageSettingData>(stage.setup!).units;
        UnitSaveData[] foes = [.. units.Where(static unit => unit.team == (int)GameState.Turn.Enemy)];
        Assert.Equal([Latch, Shingle, 0], foes.Select(static unit => unit.ID));
        Assert.True(foes[0] is { isLeader: true, Lv: > 10 });
        Assert.Contains(foes[0].skillIDs, static skill => skill is { id: Spell, lv: > 1, num: 3 });
        Assert.Equal(foes[1], units[foes[2].supporter]);
    }

    [Fact]
    public async Task A_company_is_as_good_when_it_defends_as_when_it_attacks()
    {
        const int Sword = 114, Pupil = 26;
        using TestClient other = await Player(Grow), owner = await Player(account =>
        {
            Grow(account);
            account.arenaPVPTeam = account.arenaPVPDefendTeam = new() { ["t0"] = [0, Latch] };
            account.arenaPVPSubTeam = account.arenaPVPDefendSubTeam = new() { ["s0"] = [-1, Shingle, -1, -1, -1] };
            account.skillObjs!.ForEach(static skill => skill.exp = 100_000);
            account.skillObjs.Add(new SkillObject { id = Pupil, exp = 50_000 });
            account.skills = [new ObjectContainer { id = Pupil, num = 9 }];
            account.talentList = [.. new[] { Latch, Shingle }.Select(id => new Talent
            {
                unitName = Server.Parts.Tables.Unit(id)!.name!, devotionPoint = 5000,
                talent = [.. new[] { 1, 3 }.Select(static id => new TalentInfo { id = id, abilityType = Property.Attack })],
            })];
            foreach (UnitObject unit in account.units!)
            {
                unit.musicNote = [.. Enum.GetValues<TemperamentType>().Select(static note => new musicNote { id = note, amount = 20 })];
                WeaponObject weapon = new() { uuid = $"w{unit.id}", id = Sword, lv = 30, OwnSkill = 44 };
                account.equipments![$"{unit.id}"] = [new WeaponObject { uuid = "old", id = Sword, lv = 1 }, weapon];
                unit.weapon = weapon.uuid;
            }
            account.GetUnitObjByID(Latch)!.skill3 = Pupil;
        });
        foreach ((TestClient player, TestClient rival) in new[] { (owner, other), (other, owner) })
        {
            await Look(player);
            Server.Parts.Database.Do(work => work.Get<PvPStanding>(player.UID).offers =
                [new ArenaPvPData { UID = rival.UID, areaID = Area, questID = 1 }]);
        }
        Unit[] own = await Company(owner, other, [0, Latch], GameState.Turn.Player);
        Unit[] guards = await Company(other, owner, Attackers, GameState.Turn.Enemy);
        Assert.Equal([0, Latch], own.Select(static unit => unit.UnitID));
        Assert.Equal(Shingle, own[1].supporterUnit!.UnitID);
        Assert.Equal(own.Select(Describe), guards.Select(Describe));

        async Task<Unit[]> Company(TestClient player, TestClient rival, int[] team, GameState.Turn side)
        {
            StageCache stage = (await player.Call("CreateStage", new
            {
                isArena = true, targetUID = rival.UID, region = Area, questID = 1, difficulty = 0,
                userUnits = new Dictionary<string, int[]> { [player.UID] = team },
            })).Read<StageCache>();
            StageBattle battle = Begin(stage, static settings => settings.leavesOut = StageParts.StartPassives);
            return [.. battle.Units.Where(unit => unit.Side == side)];
        }

        static string Describe(Unit unit) => string.Join(
            ' ',
            [
                unit.UnitID, .. Enum.GetValues<Property>().Select(value => $"{value} {unit.GetProperty(value)}"),
                .. unit.Skills.Select(static skill => $"{skill.skill.id}+{skill.Lv}"),
                unit.supporterUnit is { } behind ? $"({Describe(behind)})" : "",
            ]);
    }

    [Fact]
    public async Task Only_rounds_that_were_fought_to_the_end_count()
    {
        using TestClient player = await Player();
        ArenaDataAndListRes arena = await Look(player);
        Assert.Equal((8, 5, 0), (arena.arenaList!.Count, arena.myArenaData!.dailyPKPoint, arena.myArenaData.myScore));
        ArenaPvPData rival = arena.arenaList.MinBy(one => Standing(one.UID).totalLevel)!;
        int before = Standing(rival.UID).score;
        List<RankingObject> older = (await player.Call("GetPVPList", new { totalLevel = 0 })).Read<List<RankingObject>>();
        Assert.Equal((8, rival.UID), (older.Count, older[0].UID));

        StageCache stage = await Challenge(player, rival);
        Time.Moment += TimeSpan.FromMinutes(3);
        Assert.Equal(NotWon, await Report(player, stage, []));
        Assert.Equal("{}", await Report(player, stage, [new StageCommand { type = StageCommand.CommandType.TimeUp }], won: false));
        Assert.Equal((0, 4), ((await Look(player)).myArenaData!.myScore, (await Look(player)).myArenaData!.dailyPKPoint));
        Assert.Equal((0, before), ((await Account(player)).respectPoint, Standing(rival.UID).score));

        stage = await Challenge(player, rival);
        StageBattle lost = Fight(stage, idle: GameState.Turn.Player);
        Assert.False(lost.HasWon);
        Assert.Equal("error_BadRequest", (await player.Call("CommitBattleResult", new
        {
            areaID = Area, areaProgress = rival.questID, result = "false", retry = "true", skillLog = "[]",
        })).Text);
        Assert.Equal("{}", await Report(player, stage, lost.stageCommands, won: false));
        Assert.Equal((4, before + 6), ((await Account(player)).respectPoint, Standing(rival.UID).score));

        // Each opponent comes once a day, and another one takes the place.
        Assert.Equal("error_ArenaOpponentGone", (await Ask(player, rival.UID, rival.questID)).Text);
        arena = await Look(player);
        Assert.Equal(8, arena.arenaList!.Select(static one => one.UID).Where(uid => uid != rival.UID).Distinct().Count());
        rival = arena.arenaList!.MinBy(one => Standing(one.UID).totalLevel)!;
        // Not before the defeat: a strong company wins now and then by striking back alone.
        Change(player, Grow);
        stage = await Challenge(player, rival);
        StageBattle won = Fight(stage);
        Assert.True(won.HasWon);
        Assert.Equal("{}", await Report(player, stage, won.stageCommands));
        UserDataObject account = await Account(player);
        Assert.Equal((16, 1), (account.respectPoint, account.totalWinCount));
        ArenaUserData own = (await Look(player)).myArenaData!;
        Assert.Equal((16, 1, 2), (own.myScore, own.myWinCount, own.dailyPKPoint));

        Server.Parts.Database.Do(work => work.Get<PvPStanding>(player.UID).plays = 0);
        rival = (await Look(player)).arenaList![0];
        Assert.Equal("error_ArenaNoPlays", (await Ask(player, rival.UID, rival.questID)).Text);
    }

    [Fact]
    public async Task Opponents_are_as_strong_as_the_players_units_whatever_the_teams_and_friends_are()
    {
        using TestClient second = await Player(), player = await Player(account =>
        {
            Grow(account);
            account.units!.Add(new UnitObject { id = 2001 });
            account.team = account.arenaPVPTeam = account.arenaPVPDefendTeam = new() { ["t0"] = [2001] };
            account.friends!.Add(second.UID);
        });
        await Look(second);
        List<ArenaPvPData> rivals = (await Look(player)).arenaList!;
        Assert.Equal(8, rivals.Count);
        Assert.All(rivals, rival => Assert.InRange(Standing(rival.UID).totalLevel, 50, int.MaxValue));
    }

    [Fact]
    public async Task Whoever_is_behind_a_crowd_meets_weaker_ones_too()
    {
        const int Crowd = 25;
        using TestClient player = await Player();
        await Account(player);
        List<string> weaker = Server.Parts.Database.Do(work =>
        {
            List<string> all = work.Owners<PvPStanding>("owner <> @0", player.UID);
            for (int i = 0; i < all.Count; i++)
                work.Get<PvPStanding>(all[i]).totalLevel = i < Crowd ? 6 : 1;
            return all[Crowd..];
        });
        Assert.Contains((await Look(player)).arenaList!, rival => weaker.Contains(rival.UID));
    }

    [Fact]
    public async Task A_strong_friend_is_found_behind_many_weak_ones()
    {
        string[] weak = [.. Enumerable.Range(0, 20).Select(static i => $"Uweak{i}")];
        foreach (string friend in weak)
            Server.Parts.Database.Do(work => work.Get<PvPStanding>(friend).totalLevel = 1);
        using TestClient strong = await Player(Grow), player = await Player(account =>
        {
            Grow(account);
            account.friends = [strong.UID, .. weak];
        });
        await Look(strong);
        Assert.Contains((await Look(player)).arenaList!, rival => rival.UID == strong.UID);
    }

    [Fact]
    public async Task Opponents_find_a_team_by_the_levels_that_it_has_now()
    {
        using TestClient player = await Player();
        Task Defend(string team) => player.Ask(new Requests.CommitArenaTeamData
        {
            updateType = "arenaPVPDefendTeam", pvpDefendTeam = $$"""{"t0": [{{team}}]}""",
        });
        await Defend("0");
        await Look(player);
        Assert.Equal(2, Standing(player.UID).totalLevel);
        await Defend($"0, {Latch}, {Shingle}");
        Assert.Equal(3, Standing(player.UID).totalLevel);
        Change(player, Grow);
        await Account(player);
        Assert.InRange(Standing(player.UID).totalLevel, 30, int.MaxValue);
    }

    [Fact]
    public async Task A_single_strong_unit_is_no_opponent_for_beginners_whoever_stands_beside_it()
    {
        const int Beginners = 80;
        using TestClient player = await Player(static account => account.GetUnitObjByID(Latch)!.exp = 200_000);
        await player.Ask(new Requests.CommitArenaTeamData
        {
            updateType = "arenaPVPDefendTeam", pvpDefendTeam = $$"""{"t0": [{{Latch}}, 0, {{Shingle}}]}""",
        });
        List<ArenaPvPData> rivals = [];
        // On a single day, most of those who are drawn may be weak.
        for (int day = 0; day < 6; day++)
        {
            rivals.AddRange((await Look(player)).arenaList!);
            await Pass(TimeSpan.FromDays(1), player);
        }
        Assert.InRange(Standing(player.UID).totalLevel, Beginners, int.MaxValue);
        Assert.True(rivals.Average(rival => Standing(rival.UID).totalLevel) > Beginners);
    }

    [Fact]
    public async Task Second_accounts_that_come_to_lose_bring_little()
    {
        const int PaidVisits = 5, Pay = 6;
        using TestClient player = await Player(Grow);
        // Nobody is challenged who has never been in the arena.
        await Look(player);
        for (int i = 0; i < PaidVisits + 2; i++)
        {
            using TestClient second = await Player(account => account.friends!.Add(player.UID));
            ArenaPvPData rival = (await Look(second)).arenaList!.Find(one => one.UID == player.UID)!;
            StageCache stage = await Challenge(second, rival);
            StageBattle lost = Fight(stage, idle: GameState.Turn.Player);
            Assert.Equal("{}", await Report(second, stage, lost.stageCommands, won: false));
        }
        Assert.Equal(PaidVisits * Pay, (await Account(player)).respectPoint);
    }

    [Theory]
    [InlineData("yesterday's opponents")]
    [InlineData("others, as all opponents were players")]
    public async Task Neighbours_come_in_the_night_once(string who)
    {
        using TestClient player = await Player(Grow), other = await Player();
        Assert.Equal(0, (await Look(player)).myArenaData!.myDefendWinCount);
        Server.Parts.Database.Do(work =>
        {
            if (who.StartsWith("others", StringComparison.Ordinal))
                work.Get<PvPStanding>(player.UID).offers.ForEach(offer => offer.UID = other.UID);
            // Visitors of the player's own strength would win now and then.
            foreach (Person visitor in Neighbours.All(Server.Parts.Tables))
                work.Get<UserDataObject>(visitor.uid).units!.ForEach(static unit => unit.exp = 0);
            return true;
        });
        await Pass(TimeSpan.FromDays(1), player);
        ArenaDataAndListRes morning = await Look(player);
        int held = morning.myArenaData!.myDefendWinCount;
        Assert.InRange(held, 1, 2);
        Assert.Equal(6 * held, (await Account(player)).respectPoint);
        Assert.Equal(held, (await Look(player)).myArenaData!.myDefendWinCount);
        Assert.Equal(6 * held, (await Account(player)).respectPoint);
    }

    [Fact]
    public async Task Fresh_socks_bring_more_rounds()
    {
        const int Socks = 11, Almanac = 14;
        using TestClient player = await Player(static account =>
            account.items = [new ObjectContainer { id = Socks, num = 1 }, new ObjectContainer { id = Almanac, num = 1 }]);
        int before = (await Look(player)).myArenaData!.dailyPKPoint;
        Assert.Equal("error_ItemNotUsable", await player.Refused(new Requests.RecoverPKPoint { isGem = false, itemID = Almanac }));
        ArenaDataAndListRes refreshed = await player.Ask(new Requests.RecoverPKPoint { isGem = false, itemID = Socks });
        Assert.Equal((before + 5, 0), (refreshed.myArenaData!.dailyPKPoint, (await Account(player)).GetItemCount(Socks)));
    }

    [Fact]
    public async Task Fresh_socks_that_are_put_on_before_the_first_look_bring_as_many_rounds()
    {
        const int Socks = 11;
        using TestClient early = await Player(static account => account.items = [new ObjectContainer { id = Socks, num = 1 }]),
            other = await Player();
        int usual = (await Look(other)).myArenaData!.dailyPKPoint;
        Assert.Equal("", (await early.Call("UseItem", new { itemID = Socks, count = 1, type = "use" })).Text);
        Assert.Equal(usual + 5, (await Look(early)).myArenaData!.dailyPKPoint);
    }

    [Fact]
    public async Task A_stage_that_has_gone_since_yesterday_closes_the_arena_to_nobody()
    {
        using TestClient player = await Player(Grow);
        await Look(player);
        Server.Parts.Database.Do(work =>
        {
            work.Get<PvPStanding>(player.UID).offers.ForEach(static offer => offer.questID = 999);
            return true;
        });
        await Pass(TimeSpan.FromDays(1), player);
        ArenaDataAndListRes morning = await Look(player);
        Assert.Equal((8, 0), (morning.arenaList!.Count, morning.myArenaData!.myDefendWinCount));
    }

    [Fact]
    public async Task Nobody_comes_in_the_night_when_the_chosen_defending_team_is_empty()
    {
        using TestClient player = await Player(Grow);
        await Look(player);
        // Nobody can choose an empty one any more, but accounts of former versions may have.
        Change(player, static account => account.arenaPVPDefendTeamCurrent = 1);
        await Pass(TimeSpan.FromDays(1), player);
        ArenaDataAndListRes morning = await Look(player);
        Assert.Equal(("", 5, 0), (morning.errorMsg, morning.myArenaData?.dailyPKPoint, morning.myArenaData?.myDefendWinCount));
    }

    [Fact]
    public async Task Whoever_rests_for_a_season_has_no_points_in_the_new_one()
    {
        using TestClient player = await Player(), resting = await Player();
        await Look(resting);
        Server.Parts.Database.Do(work => (work.Get<PvPStanding>(resting.UID).score, work.Get<PvPStanding>(resting.UID).wins) = (777, 64));
        Assert.Equal((777, 64), await Shown());
        await Pass(TimeSpan.FromDays(28), player);
        Assert.Equal((0, 0), await Shown());

        async Task<(int, int)> Shown()
        {
            await Look(player);
            Server.Parts.Database.Do(work => work.Get<PvPStanding>(player.UID).offers = [new ArenaPvPData { UID = resting.UID }]);
            ArenaUserData standing = Assert.Single((await Look(player)).arenaUserDataCache!).myArenaData!;
            List<RankingObject> older = (await player.Call("GetPVPList", new { totalLevel = 0 })).Read<List<RankingObject>>();
            Assert.Equal(standing.myScore, Assert.Single(older).score);
            return (standing.myScore, standing.myWinCount);
        }
    }

    [Fact]
    public async Task A_new_season_begins_every_four_weeks_for_everybody()
    {
        using TestClient player = await Player();
        Server.Parts.Database.Do(work => work.Get<PvPStanding>(player.UID).oldScore = 1);
        int season = (await Look(player)).myArenaData!.id;
        Server.Parts.Database.Do(work => (work.Get<PvPStanding>(player.UID).score = 100_000, work.Get<PvPStanding>(player.UID).wins = 9));
        List<ArenaRank> ranks = Ranks(season);
        Assert.Equal((player.UID, 1), (ranks[0].UID, ranks[0].place));
        Assert.Equal(20, ranks.Count);

        await Pass(TimeSpan.FromDays(28), player);
        await Account(player);
        ArenaUserData own = (await Look(player)).myArenaData!;
        Assert.Equal((season + 1, 0), (own.id, own.myWinCount));
        Assert.InRange(own.myRank, 21, 41);

        // The others win their points in the course of it, too.
        int early = Ranks(season + 1)[0].score;
        await Pass(TimeSpan.FromDays(20), player);
        await Account(player);
        Assert.InRange(Ranks(season + 1)[0].score, 5 * early, 10 * early);

        List<ArenaRank> Ranks(int of) => Server.Parts.Database.Do(work => PvPRanking.Of(work, of, 20));
    }
}
