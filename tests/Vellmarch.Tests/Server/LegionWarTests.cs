using Vellmarch.Battle;
using Vellmarch.Battle.Rules;
using Vellmarch.Server.Stages;
using Vellmarch.Shared.Requests;
using CreateStage = Vellmarch.Shared.Requests.CreateStage;
using LegionState = Vellmarch.Server.Legion.LegionState;
using SharedWar = Vellmarch.Server.Legion.War;

namespace Vellmarch.Tests.Server;

/// <summary>Battles of legions as the server sets them up and replays them.</summary>
public sealed class LegionWarTests : FoughtWorld
{
    private const int War = 6201, Drills = 6202, Soldier = 3101, Latch = 2000, Shingle = 2016, Napkin = 2036, DrumSkin = 67, Bugle = 68;

    /// <summary>Makes a player with a legion of soldiers.</summary>
    private Task<TestClient> General(int soldiers, int level) => Player(account =>
    {
        account.items!.Find(static item => item.id == DrumSkin)!.num = 1000;
        account.corpsData = [new CorpsData { id = 1, level = level, amount = soldiers }];
        account.legionTeam = new() { ["t0"] = [Latch, Napkin] };
        account.corpsOfLegion = [new CorpsOfLegionData { formation = 1, corps = [.. Enumerable.Repeat(1, soldiers)] }];
    });

    /// <param name="targetUID">The opponent of a drill; null for a war.</param>
    private static async Task<StageCache> March(TestClient player, string? targetUID = null, int questID = 1)
    {
        (int region, LegionMissionType type) = targetUID is null ? (War, LegionMissionType.War) : (Drills, LegionMissionType.Drill);
        object wish = new { region, questID, difficulty = 0, legionType = (int)type, currentLegion = 0, legionID = 1, targetUID };
        TestClient.Reply opened = await player.Call("CreateStage", wish);
        Assert.StartsWith("{", opened.Text);
        StageCache stage = opened.Read<StageCache>();
        Assert.Equal("ok", (await player.Call("ConfirmCreateStage")).Text);
        return stage;
    }

    private static StageBattle Exchange(StageBattle battle, int most = int.MaxValue)
    {
        for (int i = 0; i < most && !battle.IsOver; i++)
            battle.Do(new StageCommand { type = StageCommand.CommandType.Exchange });
        return battle;
    }

    private static IEnumerable<Unit> OfSide(StageBattle battle, int team) => battle.Units.Where(unit => unit.Team == team);

    private static Task<string> Report(TestClient player, StageCache stage, StageBattle? battle, bool? won = null) =>
        Report(player, stage, battle?.stageCommands, won: won ?? battle?.HasWon == true);

    private static async Task<List<int>> Health(TestClient player) => (await Account(player)).corpsOfLegion![0].corpsHP!;

    [Fact]
    public async Task The_fallen_of_a_war_stay_down_and_the_next_ones_step_in()
    {
        using TestClient player = await General(soldiers: 9, level: 1);
        Assert.Equal("", (await player.Call("StartWar", new { selectLegion = new[] { new { legion = 0 } } }))["error"].GetString());
        int full = (await Health(player))[0];

        // When a player leaves a battle early, the soldiers keep their wounds.
        StageCache stage = await March(player);
        StageBattle left = Exchange(Begin(stage), most: 2);
        Assert.False(left.IsOver);
        Assert.Equal("error_NotWon", await Report(player, stage, left, won: true));
        Assert.Equal("{}", await Report(player, stage, left));
        List<int> hurt = await Health(player);
        Assert.Equal(OfSide(left, 0).Sum(static unit => unit.HP), hurt.Take(5).Sum());
        Assert.InRange(hurt.Take(5).Sum(), 1, 5 * full - 1);
        Assert.Equal(Enumerable.Repeat(full, 4), hurt.Skip(5));

        // A defeat without a report costs all soldiers who took part.
        stage = await March(player);
        Assert.Equal("{}", await Report(player, stage, null));
        int[] standing = [.. (await Health(player)).Index().Where(static one => one.Item > 0).Select(static one => one.Index + 1)];
        Assert.Equal(hurt.Count(static health => health > 0) - 5, standing.Length);
        int skins = (await Account(player)).GetItemCount(DrumSkin);
        stage = await March(player);
        Assert.Equal(skins - standing.Length, (await Account(player)).GetItemCount(DrumSkin));
        Assert.Equal(standing, OfSide(Begin(stage), 0).Select(static unit => unit.UniqueBattleFieldID).Order());
    }

    [Fact]
    public async Task Leaving_an_attack_before_the_first_blow_saves_no_soldiers()
    {
        using TestClient player = await General(soldiers: 5, level: 1);
        await player.Call("StartWar", new { selectLegion = new[] { new { legion = 0 } } });
        StageCache stage = await March(player);
        Assert.Equal("{}", await Report(player, stage, Begin(stage)));
        Assert.Equal(OfSide(Exchange(Begin(stage), most: 2), 0).Sum(static unit => unit.HP), (await Health(player)).Sum());
        Assert.True((await Health(player)).Sum() < OfSide(Begin(stage), 0).Sum(static unit => unit.HP));
    }

    [Fact]
    public async Task A_legion_drills_at_no_other_place_than_that_of_the_drill()
    {
        using TestClient player = await General(soldiers: 5, level: 12), other = await General(soldiers: 2, level: 3);
        await other.Ask(new GetLegionStatus());
        CreateStage drill = new()
        {
            region = 1, questID = 1, legionType = LegionMissionType.Drill, currentLegion = 0, targetUID = other.UID,
        };
        Assert.Equal("error_StageNotOpen", await player.Refused(drill));
        await player.Ask(drill with { region = Drills });
    }

    [Fact]
    public async Task Whoever_attacks_too_late_hears_what_has_happened_meanwhile()
    {
        using TestClient player = await General(soldiers: 5, level: 1);
        await player.Call("StartWar", new { selectLegion = new[] { new { legion = 0 } } });
        CreateStage attack = new() { region = War, questID = 1, legionType = LegionMissionType.War, currentLegion = 0 };
        Server.Parts.Database.Do(static work => work.Get<SharedWar>("war 101").strongholds[0].breakCount = 0);
        Assert.Equal("error_StrongholdWon", await player.Refused(attack));
        await Pass(TimeSpan.FromDays(7), player);
        Assert.Equal("error_LegionAtHome", await player.Refused(attack));
    }

    [Fact]
    public async Task A_battle_of_a_legion_that_is_smaller_by_now_can_still_be_reported()
    {
        using TestClient player = await General(soldiers: 5, level: 1);
        object selectLegion = new[] { new { legion = 0 } };
        await player.Call("StartWar", new { selectLegion });
        StageCache stage = await March(player);
        await player.Ask(new RetreatWar());
        await player.Call("CommitCorpsOfLegion", new { corpsOfLegion = new { legion = 0, corps = new[] { 1 }, formation = 1 } });
        await Pass(TimeSpan.FromDays(1), player);
        Assert.Equal("", (await player.Call("StartWar", new { selectLegion }))["error"].GetString());
        Assert.Equal("{}", await Report(player, stage, Exchange(Begin(stage))));
    }

    [Fact]
    public async Task What_was_meant_for_an_earlier_week_or_level_is_not_used_up()
    {
        using TestClient player = await General(soldiers: 1, level: 1);
        StartWarResult war = (await player.Call("StartWar", new { selectLegion = new[] { new { legion = 0 } } })).Read<StartWarResult>();
        Change(player, static account => account.items!.Add(new ObjectContainer { id = Bugle, num = 1 }));
        LegionBuildingStatus building = war.buildingStatusList![0];
        UpgradeLegionBuilding gift = new() { buildID = building.building_id, amount = 1, level = building.lv };
        Assert.Equal("error_BuildingGrown", await player.Refused(gift with { level = building.lv - 1 }));
        await player.Ask(gift);

        await Pass(TimeSpan.FromDays(7), player);
        Assert.Equal("error_LegionAtHome", await player.Refused(UseItem.Of([(Bugle, 1)]) with { questID = 1 }));
        UserDataObject account = await Account(player);
        Assert.Equal((999, 1), (account.GetItemCount(DrumSkin), account.GetItemCount(Bugle)));
    }

    [Fact]
    public async Task A_won_attack_counts_for_the_war_of_all_players_and_teaches_the_commanders()
    {
        using TestClient player = await General(soldiers: 5, level: 12), other = await General(soldiers: 1, level: 1);
        await player.Call("StartWar", new { selectLegion = new[] { new { legion = 0 } } });
        Change(player, static account => account.items!.Add(new ObjectContainer { id = Bugle, num = 1 }));
        await player.Ask(UseItem.Of([(Bugle, 1)]) with { questID = 1 });
        StageCache stage = await March(player);
        StageBattle battle = Begin(stage);
        battle.Do(StageCommand.BakeLegionSkillCommand(1, 1));
        Assert.Equal("{}", await Report(player, stage, Exchange(battle)));
        UserDataObject account = await Account(player);
        Assert.True(account.GetUnitObjByID(Latch)!.exp > 0 && account.GetUnitObjByID(Napkin)!.exp > 0);
        StartWarResult war = (await player.Call("StartWar", new { selectLegion = (object?)null })).Read<StartWarResult>();
        Assert.Equal((2, 10), (war.questStatusList![0].breakCount, war.warPoint));
        war = await other.Ask(new GetWar());
        Assert.Equal((2, 0), (war.questStatusList![0].breakCount, war.warPoint));
        Assert.Equal((WarReportType.Attak, player.UID), (war.warReportList![0].type, war.warReportList[0].player!.UID));
    }

    [Fact]
    public async Task A_drill_is_fought_against_the_troops_of_an_opponent_who_is_beaten_once_a_day()
    {
        using TestClient player = await General(soldiers: 5, level: 12), other = await General(soldiers: 2, level: 3);
        Assert.Equal("error_NoOpponent", await player.Refused(new DrillLegion { targetUID = other.UID }));
        await other.Ask(new GetLegionStatus());
        StageCache stage = await March(player, other.UID);
        StageBattle battle = Begin(stage);
        Assert.Equal([(Soldier, 3), (Soldier, 3)], OfSide(battle, 3).Select(static unit => (unit.UnitID, unit.Lv)));
        Assert.Equal([Latch, Napkin], battle.Settings.legions[1].commanders.Select(static one => one.ID));
        Assert.Equal("{}", await Report(player, stage, Exchange(battle)));
        GetLegionStatusResult status = (await player.Call("GetLegionStatus")).Read<GetLegionStatusResult>();
        Assert.Equal((1, 80), (status.todayDrillWin, status.legionPoint));
        Assert.Equal("error_NoOpponent", await player.Refused(new DrillLegion { targetUID = other.UID }));
        await Pass(TimeSpan.FromDays(1), player);
        await player.Ask(new DrillLegion { targetUID = other.UID });
    }

    [Fact]
    public async Task A_drill_pays_for_the_troops_on_the_field_and_not_for_their_reserves()
    {
        using TestClient player = await General(soldiers: 5, level: 12), other = await General(soldiers: 10, level: 9);
        await other.Ask(new GetLegionStatus());
        GetLegionListResult drills = await player.Ask(new GetLegionList { legionType = LegionMissionType.Drill });
        LegionMissionDataObject drill = drills.legionList.Find(drill => drill.enemyAvatarData?.UID == other.UID)!;
        Assert.Equal(3, drill.questID);
        // Its card tells the strength of those who will fight.
        StageBattle battle = Begin(await March(player, other.UID, drill.questID));
        Assert.Equal(OfSide(battle, 3).Sum(static unit => unit.HP), drill.power);
    }

    [Theory, InlineData("", 1, 150), InlineData("U1", 1, 30), InlineData("U40", 5, 60)]
    public async Task The_buildings_of_the_war_also_strengthen_the_opponent_of_a_drill(string neighbour, int questID, int perMille)
    {
        using TestClient player = await General(soldiers: 5, level: 12), other = await General(soldiers: 2, level: 3);
        await other.Ask(new GetLegionStatus());
        await player.Ask(new GetWar());
        Server.Parts.Database.Do(static work =>
        {
            work.Get<SharedWar>("war 101").buildings.ForEach(static building => building.lv = 5);
            return true;
        });
        StageBattle battle = Begin(await March(player, neighbour != "" ? neighbour : other.UID, questID));
        Assert.Equal([150, 150], BonusesOf(GameState.Turn.Player));
        Assert.Equal([perMille, perMille], BonusesOf(GameState.Turn.Enemy));

        IEnumerable<int> BonusesOf(GameState.Turn side) =>
            battle.Rules.GetSide((int)side).clusterBonuses.Select(static bonus => bonus.perMille);
    }

    [Fact]
    public async Task Commanders_stay_with_a_legion_that_is_at_war()
    {
        using TestClient player = await General(soldiers: 1, level: 1);
        Change(player, static account => account.units!.Add(new UnitObject { id = 2003 }));
        Task<TestClient.Reply> Lead(params int[] team) => player.Call("CommitLegionTeamData", new
        {
            legionTeam = Json.Write(new Dictionary<string, int[]> { ["t0"] = team }),
        });
        async Task<string> Try(params int[] team) => (await Lead(team))["error"].GetString()!;
        Assert.Equal("", await Try(2003, Latch, -1, Napkin));
        await player.Call("StartWar", new { selectLegion = new[] { new { legion = 0 } } });
        Assert.Equal("", await Try(2003, Latch, -1, Napkin, -1));
        Assert.StartsWith("This legion is at war", await Try(Latch, 2003));
        Assert.StartsWith("This legion is at war", (await player.Call("DismissUnits", new { unitIDArr = new[] { 2003 } })).Text);
        await player.Ask(new RetreatWar());
        Change(player, static account => account.GetUnitObjByID(Shingle)!.expedition = true);
        Assert.Contains("is on an errand", await Try(Shingle));
        Assert.Equal("", (await player.Call("DismissUnits", new { unitIDArr = new[] { 2003 } })).Text);
    }

    [Fact]
    public async Task An_attack_that_was_open_during_an_update_counts_and_costs_no_troops()
    {
        using TestClient player = await General(soldiers: 5, level: 12);
        await player.Call("StartWar", new { selectLegion = new[] { new { legion = 0 } } });
        StageCache stage = await March(player);
        // As a former version has stored it.
        Server.Parts.Database.Do(work =>
        {
            OpenStage open = work.Get<OpenStage>(player.UID);
            return (open.rules, open.week, open.day) = ("former", 0, "");
        });
        Time.Moment += TimeSpan.FromMinutes(3);
        Assert.Equal("{}", await Report(player, stage, Exchange(Begin(stage))));
        Assert.NotEqual(0, (await Health(player)).Sum());
        Assert.Equal(10, (await player.Call("StartWar", new { selectLegion = (object?)null })).Read<StartWarResult>().warPoint);
    }

    [Theory, InlineData(1, 0, 1), InlineData(3, 0, 2), InlineData(12, 1, 5)]
    public async Task The_enemy_comes_back_and_to_more_places_the_more_players_there_are(int players, int atOnce, int open)
    {
        using TestClient player = await General(soldiers: 1, level: 1);
        async Task<List<QuestStatus>> See() =>
            (await player.Call("StartWar", new { selectLegion = (object?)null })).Read<StartWarResult>().questStatusList!;
        await See();
        Server.Parts.Database.Do(work =>
        {
            int week = work.Get<LegionState>(player.UID).week;
            // Half of them have not won anything in this week yet.
            for (int i = 0; i < players; i++)
                work.Put($"general {i}", new LegionState { week = week, warPoint = i % 2 * 10, formerWeek = week - 1, formerPoint = 10 });
            SharedWar war = work.All<SharedWar>("1 = 1").Single();
            war.strongholds = [.. Enumerable.Range(1, 5).Select(static id => new QuestStatus { questID = id, forceList = [] })];
            return true;
        });
        Assert.Equal(atOnce, (await See()).Count(static place => place.breakCount > 0));
        Time.Moment += TimeSpan.FromHours(1);
        // In this hour a volunteer breaks a place that was open before.
        Assert.Equal(3 * open - atOnce, (await See()).Sum(static place => place.breakCount));
    }

    [Fact]
    public async Task A_player_who_comes_back_after_days_finds_company_and_something_left_to_win()
    {
        using TestClient player = await General(soldiers: 10, level: 24);
        Task<StartWarResult> See() => player.Call("StartWar", new { selectLegion = (object?)null })
            .ContinueWith(static reply => reply.Result.Read<StartWarResult>(), TaskScheduler.Default);
        StartWarResult war = await See();
        Assert.Equal(2, war.questStatusList![0].forceList!.Count);
        await player.Call("StartWar", new { selectLegion = new[] { new { legion = 0 } } });
        for (int i = war.questStatusList[0].breakCount; i > 0; i--)
        {
            StageCache stage = await March(player);
            Assert.Equal("{}", await Report(player, stage, Exchange(Begin(stage))));
        }
        Assert.Equal([0, 3, 3], (await See()).questStatusList!.Select(static place => place.breakCount));

        // The legions of a single player are no crowd.
        Server.Parts.Database.Do(work =>
        {
            work.All<SharedWar>("1 = 1").Single().strongholds.ForEach(place => place.forceList = [new WarForce { UID = player.UID }]);
            return true;
        });

        await Pass(TimeSpan.FromDays(2), player);
        war = await See();
        // Two breaks at each place of the front, never the last one; and the first place has fallen in the morning.
        Assert.Equal([1, 1, 1], war.questStatusList!.Select(static place => place.breakCount));
        Assert.InRange(war.questStatusList!.Sum(place => place.forceList!.Count(force => force.UID != player.UID)), 1, 4);
        Assert.Contains(war.warReportList!, static report => report.type == WarReportType.PointFall);
        List<string?> times = war.warReportList!.ConvertAll(static report => report.createdAt);
        Assert.Equal(times.OrderDescending(), times);
        Assert.Equal(times.Count, (await See()).warReportList!.Count);
    }
}
