using System.Text;
using Vellmarch.Battle;
using Vellmarch.Battle.Rules;
using Vellmarch.Server.Guilds;
using Vellmarch.Shared.Rules;
using Vellmarch.Shared.Tables.Battle;
using Vellmarch.Shared.Wire;
using Requests = Vellmarch.Shared.Requests;

namespace Vellmarch.Tests.Server;

/// <summary>The war between two guilds, one of which the server may have to play.</summary>
public sealed class CastleTests : FoughtWorld
{
    private const int Latch = 2000, Pell = 2008;

    private async Task<TestClient> Founder(string name)
    {
        TestClient player = await Player(static account =>
        {
            Grow(account);
            // Guards are as strong as whoever attacks them. At high levels, only better weapons beat them.
            account.units!.Add(new UnitObject { id = Pell, skill1 = -1, skill2 = -1, skill3 = -1 });
            account.units.ForEach(static unit => unit.exp = 20_000);
            account.knightGVGTeam = new() { ["gt0"] = [0, Latch, 2016, 2036, Pell], ["gt1"] = [Latch], ["gt2"] = [] };
            account.items!.Add(new ObjectContainer { id = CastlePay.FreshSocks, num = 1 });
        });
        await player.Ask(new Requests.GetUserData());
        Assert.Equal("ok", (await player.Call("CreateGuild", new { name, iconID = Latch }))["result"].GetString());
        Assert.Equal("ok", (await player.Call("EnterGuildArena")).Text);
        return player;
    }

    private static async Task<KnightGuildArenaData> Look(TestClient player, long infoTime = 0) =>
        (await player.Call("AskKightsGuildArena", new { infoTime })).Read<KnightGuildArenaData>();

    private static ClientMsgObject Refusal(TestClient.Reply reply) =>
        Json.Read<ClientMsgObject>(Encoding.UTF8.GetString(Convert.FromBase64String(reply.Error!)))!;

    private static async Task<StageCache> Begin(TestClient player, int questID)
    {
        StageCache stage = (await player.Call("CreateStage", new { region = 6301, questID, difficulty = 0 })).Read<StageCache>();
        Assert.Equal("ok", (await player.Call("ConfirmCreateStage")).Text);
        return stage;
    }

    private static async Task<KnightGuildArenaBattleResult> End(TestClient player, StageCache stage, List<StageCommand> orders)
    {
        await player.Ask(new Requests.GvGBattleEnd { hpList = [], btLog = Packed.Write(orders) });
        Assert.Equal("{}", await Report(player, stage, orders, won: false));
        return (await player.Call("AskArenaBattleResult")).Read<KnightGuildArenaBattleResult>();
    }

    /// <summary>Has one of the enemies attack a player's castle.</summary>
    private void Attack(TestClient player) => Server.Parts.Database.Do(work =>
    {
        CastleWar own = work.Get<CastleWar>(work.Get<CastleCamp>(work.Get<UserDataObject>(player.UID).guildID!).war);
        string somebody = work.Get<GuildHall>(own.sides[1].guild).members[0];
        own.attacks.Add(new CastleWar.Attack { side = 1, uid = somebody, until = Time.Moment.ToUnixTimeSeconds() + 100 });
        return true;
    });

    private void WakeAll(TestClient player) => Server.Parts.Database.Do(work =>
    {
        CastleSoldier soldier = work.Get<CastleSoldier>(player.UID);
        return (soldier.tired, soldier.resting) = ([], []);
    });

    [Fact]
    public async Task A_player_alone_fights_a_war_against_neighbours_to_its_end()
    {
        using TestClient player = await Founder("Second Soup");
        KnightGuildArenaData war = await Look(player);
        Assert.Equal(("Second Soup", 500, 1800L), (war.ourArenaData!.name, war.enemyArenaData!.curDeffence, war.leftTime));
        Assert.Equal(ArenaInfoType.EnterArena, Assert.Single(war.guildArenaInfoArray).type);
        Assert.Equal(ClientMsgAct.ReloadData, Refusal(await player.Call("AskArenaEnd")).act);

        // Attacks, until both the guards and somebody else were met.
        int points = 0;
        HashSet<int> met = [];
        for (int attacks = 0; met.Count < 2; attacks++)
        {
            Assert.True(attacks < 100, "Only the same ones are ever met.");
            WakeAll(player);
            // It may take many, and the wall has to last.
            Server.Parts.Database.Do(static work => work.All<CastleWar>("1 = 1").Single().sides[1].wall = CastlePay.Wall);
            await player.Ask(new Requests.AttackEnemyGuild { team = "gt0" });
            Assert.Equal("GVGIsBusy", Refusal(await player.Call("AttackEnemyGuild", new { team = "gt1" })).msg);
            Assert.False((await player.Call("AskEnterArenaBattle"))["enter"].GetBoolean());
            Time.Moment += TimeSpan.FromSeconds(6);
            int place = (await player.Call("AskEnterArenaBattle"))["stageID"].GetInt32();
            StageCache stage = await Begin(player, place);
            StageBattle battle = Fight(stage);
            KnightGuildArenaBattleResult result = await End(player, stage, battle.stageCommands);
            Assert.Equal((battle.HasWon, battle.HasWon && place == CastleSoldier.AtTheGate), (result.win, result.attackCastleValue > 0));
            points += !battle.HasWon ? 0 : place == CastleSoldier.AtTheGate ? result.attackCastleValue : CastlePay.Duel;
            met.Add(place);
        }
        Assert.Equal(points, (await Look(player)).ourArenaData!.score);

        // Companions rest, whichever team they go with, and socks wake them.
        Assert.Equal("GVGTeamCoolDown", Refusal(await player.Call("RepairCastle", new { team = "gt0" })).msg);
        Assert.Equal("GVGTeamCoolDown", Refusal(await player.Call("RepairCastle", new { team = "gt1" })).msg);
        Assert.Equal("ok", (await player.Call("ResetArenaTeamCD", new { team = "gt0" })).Text);
        Assert.Equal("TeamNotExist", Refusal(await player.Call("RepairCastle", new { team = "gt2" })).msg);

        // A team comes back by itself when its player stays away.
        await player.Ask(new Requests.AttackEnemyGuild { team = "gt0" });
        Assert.Equal(ArenaPlayerState.Attacking, (await player.Ask(new Requests.AskEnterArenaBattle())).state);
        Time.Moment += TimeSpan.FromSeconds(90);
        Assert.Equal(ArenaPlayerState.None, (await player.Ask(new Requests.AskEnterArenaBattle())).state);

        // Somebody comes, and is faced or breaks the wall.
        Attack(player);
        Assert.Equal(CastleSoldier.OnTheBridge, (await player.Call("ToFaceGuildAttack", new { team = "gt0" }))["stageID"].GetInt32());
        StageCache bridge = await Begin(player, CastleSoldier.OnTheBridge);
        Assert.False((await End(player, bridge, [])).win);
        Assert.Contains((await Look(player)).guildArenaInfoArray, static line => line is
        {
            guild: ArenaInfoGuild.Enemy, type: ArenaInfoType.AttackEnemyWin, mainUser.Length: > 0, subUser.Length: > 0,
        });
        while ((await Look(player)) is { ourArenaData.curDeffence: 500, leftTime: > 90 })
            Time.Moment += TimeSpan.FromMinutes(1);
        war = await Look(player);
        WakeAll(player);
        Assert.Equal("5", (await player.Call("RepairCastle", new { team = "gt1" })).Text);
        GuildArenaData mended = (await Look(player)).ourArenaData!;
        Assert.Equal((war.ourArenaData!.curDeffence + 5, war.ourArenaData.score + 5), (mended.curDeffence, mended.score));
        KnightGuildArenaData said = (await player.Call("SendChat", new { text = "Hello.", chatTime = 0 })).Read<KnightGuildArenaData>();
        Assert.Equal("Hello.", Assert.Single(said.guildChatArrary).text);
        long last = war.guildArenaInfoArray[^1].time;
        Assert.All((await Look(player, last)).guildArenaInfoArray, line => Assert.True(line.time > last));

        Time.Moment += TimeSpan.FromMinutes(30);
        war = await Look(player);
        Requests.AskArenaEnd.Answer end = (await player.Call("AskArenaEnd")).Read<Requests.AskArenaEnd.Answer>();
        // Everybody earns more by what they have done for their side.
        int earned = (war.ourArenaData!.score > war.enemyArenaData!.score ? 20 : 8) + Math.Min((points + 5) / 40, 12);
        Assert.Equal((0, earned), (end.leftTime, end.standing));
        Assert.Equal(end.standing, (await Account(player)).respectPoint);
        Assert.Equal("ok", (await player.Call("EnterGuildArena")).Text);
        Assert.Equal(0, (await Look(player)).ourArenaData!.score);
    }

    [Fact]
    public async Task Companions_at_home_mend_while_others_wait_at_the_gate_who_fight_all_the_same()
    {
        using TestClient player = await Founder("Second Soup");
        Change(player, static account => account.knightGVGTeam!["gt2"] = [Pell]);
        Server.Parts.Database.Do(work => work.Get<CastleWar>(work.Get<CastleSoldier>(player.UID).war).sides[0].wall = 100);
        await player.Ask(new Requests.AttackEnemyGuild { team = "gt1" });
        Assert.Equal("GVGIsBusy", Refusal(await player.Call("RepairCastle", new { team = "gt1" })).msg);
        // Latch is in both.
        Assert.Equal("GVGIsBusy", Refusal(await player.Call("RepairCastle", new { team = "gt0" })).msg);
        Assert.Equal("5", (await player.Call("RepairCastle", new { team = "gt2" })).Text);
        Time.Moment += TimeSpan.FromSeconds(6);
        Requests.AskEnterArenaBattle.Answer battle = await player.Ask(new Requests.AskEnterArenaBattle());
        Assert.True(battle.enter);
        await Begin(player, battle.stageID);
    }

    [Fact]
    public async Task Nobody_attacks_several_times_at_once()
    {
        using TestClient player = await Founder("Second Soup");
        for (int i = 0; i < 3; i++)
        {
            await player.Ask(new Requests.AttackEnemyGuild { team = "gt1" });
            // A battle that never began has ended, and the team is free for another order.
            await player.Ask(new Requests.GvGBattleEnd());
        }
        Server.Parts.Database.Do(work =>
        {
            string guild = work.Get<UserDataObject>(player.UID).guildID!;
            return Assert.Single(work.Get<CastleWar>(work.Get<CastleCamp>(guild).war).attacks, attack => attack.uid == player.UID);
        });
    }

    [Fact]
    public async Task A_victory_counts_though_the_server_was_updated_during_the_battle()
    {
        using TestClient player = await Founder("Second Soup");
        await player.Ask(new Requests.AttackEnemyGuild { team = "gt0" });
        Time.Moment += TimeSpan.FromSeconds(6);
        await Begin(player, (await player.Call("AskEnterArenaBattle"))["stageID"].GetInt32());
        Server.Parts.Database.Do(work => work.Get<Vellmarch.Server.Stages.OpenStage>(player.UID).rules = "former ones");
        await player.Ask(new Requests.GvGBattleEnd { hpList = [new() { UnitID = 0, HP = 5, Team = Faction.Player }], btLog = "" });
        Assert.True((await player.Call("AskArenaBattleResult")).Read<KnightGuildArenaBattleResult>().win);
    }

    [Fact]
    public async Task Only_some_victories_of_a_day_bring_gold_and_experience()
    {
        using TestClient player = await Founder("Second Soup");
        async Task<StageCache> Win()
        {
            while (true)
            {
                WakeAll(player);
                await player.Ask(new Requests.AttackEnemyGuild { team = "gt0" });
                Time.Moment += TimeSpan.FromSeconds(6);
                StageCache stage = await Begin(player, (await player.Call("AskEnterArenaBattle"))["stageID"].GetInt32());
                StageBattle battle = Fight(stage);
                await player.Ask(new Requests.GvGBattleEnd { hpList = [], btLog = Packed.Write(battle.stageCommands) });
                Assert.Equal("{}", await Report(player, stage, battle.stageCommands, won: battle.HasWon));
                if (battle.HasWon)
                    return stage;
            }
        }
        StageCache first = await Win();
        Assert.True(first is { gold: > 0, exp: > 0 });
        Change(player, static account =>
            account.playLogs!.Find(static log => log.key == CastleSoldier.Victories)!.counter += CastlePay.PaidVictories - 1);
        StageCache last = await Win();
        Assert.Equal((0, 0), (last.gold, last.exp));
    }

    [Fact]
    public async Task Guards_are_a_match_for_a_single_strong_unit_whoever_stands_beside_it()
    {
        using TestClient player = await Founder("One Tall One");
        Change(player, static account => account.units!.ForEach(static unit => unit.exp = unit.id == Latch ? 200_000 : 0));
        Server.Parts.Database.Do(work =>
        {
            CastleSoldier soldier = work.Get<CastleSoldier>(player.UID);
            return (soldier.team, soldier.stage) = ("gt0", CastleSoldier.AtTheGate);
        });
        List<UnitSaveData> units = Packed.Read<StageSettingData>((await Begin(player, CastleSoldier.AtTheGate)).setup!).units;
        Assert.All(
            units.Where(static unit => unit.team == (int)GameState.Turn.Enemy), static guard => Assert.InRange(guard.Lv, 20, int.MaxValue));
    }

    [Fact]
    public async Task Nobody_is_sent_into_a_war_without_knowing_it()
    {
        using TestClient player = await Founder("Second Soup"), other = await Player();
        string name = Server.Parts.Database.Do(work =>
        {
            CastleWar war = work.Get<CastleWar>(work.Get<CastleCamp>(work.Get<UserDataObject>(player.UID).guildID!).war);
            work.Get<GuildHall>(war.sides[1].guild).members.RemoveRange(1, work.Get<GuildHall>(war.sides[1].guild).members.Count - 1);
            work.Get<GuildHall>(war.sides[1].guild).members.Add(other.UID);
            return work.Get<AvatarObject>(other.UID).name!;
        });
        Time.Moment += TimeSpan.FromMinutes(29);
        KnightGuildArenaData war = await Look(player);
        Assert.Contains(war.guildArenaInfoArray, static line => line.type == ArenaInfoType.AttackEnemy);
        Assert.DoesNotContain(war.guildArenaInfoArray, line => line.guild == ArenaInfoGuild.Enemy && line.mainUser == name);
    }

    /// <summary>Attacks the enemy's castle, after turning back if somebody stands there already.</summary>
    /// <returns>The stage of the battle.</returns>
    private async Task<int> Knock(TestClient player)
    {
        await player.Ask(new Requests.LeaveGuildArena());
        await player.Ask(new Requests.AttackEnemyGuild { team = "gt1" });
        Time.Moment += TimeSpan.FromSeconds(6);
        return (await player.Call("AskEnterArenaBattle"))["stageID"].GetInt32();
    }

    [Fact]
    public async Task Whoever_turns_back_at_the_gate_meets_the_same_again()
    {
        using TestClient player = await Founder("Second Soup");
        HashSet<int> places = [];
        for (int i = 0; i < 16; i++)
            places.Add(await Knock(player));
        Assert.Single(places);
    }

    [Fact]
    public async Task A_battle_that_was_prepared_for_one_order_counts_for_no_other()
    {
        using TestClient player = await Founder("Second Soup");
        int place;
        do
        {
            // Each battle brings another defender or none.
            Server.Parts.Database.Do(work => work.Get<CastleSoldier>(player.UID).battles++);
            place = await Knock(player);
        }
        while (place != CastleSoldier.AtTheGate);
        Task<TestClient.Reply> Prepare(int questID) => player.Call("CreateStage", new { region = 6301, questID, difficulty = 0 });
        Assert.Null((await Prepare(place)).Error);
        await player.Ask(new Requests.LeaveGuildArena());
        Attack(player);
        await player.Ask(new Requests.ToFaceGuildAttack { team = "gt0" });
        Assert.Equal("error_StageNotOpen", await player.Refused(new Requests.ConfirmCreateStage()));
        Assert.Null((await Prepare(CastleSoldier.OnTheBridge)).Error);
        await player.Ask(new Requests.ConfirmCreateStage());
    }

    [Fact]
    public async Task A_short_report_to_the_guild_saves_no_items()
    {
        const int Thread = 18, Perhaps = 2026;
        using TestClient player = await Founder("Second Soup");
        Change(player, static account =>
        {
            account.units!.Add(new UnitObject { id = Perhaps, exp = 500_000, skill1 = -1, skill2 = -1, skill3 = -1 });
            account.items!.Add(new() { id = Thread, num = 200 });
            account.knightGVGTeam!["gt0"] = [Perhaps, 0, Latch, 2016];
        });
        for (int i = 0; i < 20; i++)
        {
            WakeAll(player);
            await player.Ask(new Requests.AttackEnemyGuild { team = "gt0" });
            Time.Moment += TimeSpan.FromSeconds(6);
            StageCache stage = await Begin(player, (await player.Call("AskEnterArenaBattle"))["stageID"].GetInt32());
            StageBattle battle = Fight(stage);
            int used = battle.stageCommands.Count(static order => order.type == StageCommand.CommandType.UnitChange);
            int before = (await Account(player)).GetItemCount(Thread);
            await player.Ask(new Requests.GvGBattleEnd { hpList = [], btLog = Packed.Write(new List<StageCommand>()) });
            Assert.Equal("{}", await Report(player, stage, battle.stageCommands, won: battle.HasWon));
            if (!battle.HasWon || used == 0)
                continue;
            Assert.Equal(before - used, (await Account(player)).GetItemCount(Thread));
            return;
        }
        Assert.Fail("No battle was won with items.");
    }

    [Theory, InlineData("beaten"), InlineData("given up"), InlineData("left"), InlineData("never begun")]
    public async Task Only_a_victory_sends_attackers_home(string end)
    {
        using TestClient player = await Founder("Second Soup");
        while ((await Look(player)).enemyNum == 0)
            Time.Moment += TimeSpan.FromMinutes(1);
        await player.Ask(new Requests.ToFaceGuildAttack { team = "gt0" });
        Assert.Equal(0, (await Look(player)).enemyNum);
        Server.Parts.Database.Do(work =>
        {
            UserDataObject opponent = work.Get<UserDataObject>(work.Get<CastleSoldier>(player.UID).opponent);
            return opponent.arenaPVPDefendTeam = new() { ["t0"] = [opponent.units![0].id] };
        });
        if (end != "never begun")
        {
            StageCache stage = await Begin(player, CastleSoldier.OnTheBridge);
            if (end == "left")
                Assert.Equal("ok", (await player.Call("EnterGuildArena")).Text);
            else
                Assert.Equal(end == "beaten", (await End(player, stage, end == "beaten" ? Fight(stage).stageCommands : [])).win);
            Assert.Equal(end == "beaten" ? 0 : 1, (await Look(player)).enemyNum);
        }
        if (end == "beaten")
            return;
        Time.Moment += TimeSpan.FromMinutes(end == "never begun" ? 30 : 2);
        Assert.NotEqual(CastlePay.Wall, (await Look(player)).ourArenaData!.curDeffence);
    }

    [Fact]
    public async Task Each_guild_sees_the_end_of_a_war()
    {
        using TestClient one = await Founder("Second Soup"), other = await Founder("Third Soup");
        Time.Moment += TimeSpan.FromMinutes(30);
        Assert.Equal("ok", (await one.Call("EnterGuildArena")).Text);
        Assert.Equal(0, (await other.Call("AskArenaEnd")).Read<Requests.AskArenaEnd.Answer>().leftTime);
        Assert.Equal("Second Soup", (await Look(other)).enemyArenaData!.name);

        // Nobody needs the former war any more, nor one of a guild that is gone.
        Time.Moment += TimeSpan.FromMinutes(30);
        Assert.Equal("ok", (await other.Call("EnterGuildArena")).Text);
        Assert.Equal(2, Server.Parts.Database.Do(static work => work.Owners<CastleWar>().Count));
        Assert.Equal("ok", (await other.Call("DestroyGuild")).Text);
        Assert.Equal(1, Server.Parts.Database.Do(static work => work.Owners<CastleWar>().Count));
    }

    [Fact]
    public async Task A_victory_somewhere_else_does_not_count_in_the_war()
    {
        using TestClient player = await Founder("Second Soup");
        await player.Ask(new Requests.AttackEnemyGuild { team = "gt0" });
        Time.Moment += TimeSpan.FromSeconds(6);
        await Begin(player, (await player.Call("AskEnterArenaBattle"))["stageID"].GetInt32());
        StageCache easy = (await player.Call("CreateStage", new { region = 1, questID = 1, difficulty = 0 })).Read<StageCache>();
        Assert.Equal("ok", (await player.Call("ConfirmCreateStage")).Text);
        StageBattle battle = Fight(easy);
        Assert.True(battle.HasWon);
        Assert.False((await End(player, easy, battle.stageCommands)).win);
        Assert.Equal(0, (await Look(player)).ourArenaData!.score);
    }

    [Fact]
    public async Task Nobody_rests_less_by_changing_the_team_or_the_guild()
    {
        using TestClient player = await Founder("Second Soup");
        Change(player, static account => account.knightGVGTeam!["gt2"] = [2016]);
        Server.Parts.Database.Do(work =>
            work.Get<CastleSoldier>(player.UID).tired = new() { [Latch] = Time.Moment.ToUnixTimeSeconds() + CastlePay.Rest });
        await player.Ask(new Requests.AttackEnemyGuild { team = "gt2" });
        Time.Moment += TimeSpan.FromSeconds(6);
        int questID = (await player.Call("AskEnterArenaBattle"))["stageID"].GetInt32();
        Change(player, static account => account.knightGVGTeam!["gt2"] = [Latch]);
        Assert.Equal("GVGTeamCoolDown", (await player.Call("CreateStage", new { region = 6301, questID, difficulty = 0 })).Error);

        Server.Parts.Database.Do(work =>
        {
            work.Remove<CastleCamp>(work.Get<UserDataObject>(player.UID).guildID!);
            return true;
        });
        Assert.Equal("ok", (await player.Call("EnterGuildArena")).Text);
        Assert.Equal("GVGTeamCoolDown", Refusal(await player.Call("AttackEnemyGuild", new { team = "gt1" })).msg);
    }

    [Fact]
    public async Task Two_guilds_meet_and_face_each_other()
    {
        using TestClient one = await Founder("Second Soup"), other = await Founder("Third Soup");
        Assert.Equal(("Third Soup", "Second Soup"), ((await Look(one)).enemyArenaData!.name, (await Look(other)).enemyArenaData!.name));
        ClientMsgObject nobody = Refusal(await other.Call("ToFaceGuildAttack", new { team = "gt0" }));
        Assert.Equal(ClientMsgAct.ShowMsg | ClientMsgAct.ResetData, nobody.act);
        await one.Ask(new Requests.AttackEnemyGuild { team = "gt0" });
        Assert.Equal(1, (await Look(other)).enemyNum);
        Assert.Equal(CastleSoldier.OnTheBridge, (await other.Call("ToFaceGuildAttack", new { team = "gt1" }))["stageID"].GetInt32());
        Assert.Equal(CastleSoldier.OnTheBridge, (await one.Call("AskEnterArenaBattle"))["stageID"].GetInt32());
        List<UnitSaveData> met = Packed.Read<StageSettingData>((await Begin(one, CastleSoldier.OnTheBridge)).setup!).units;
        Assert.Equal(Latch, Assert.Single(met, static unit => unit.team == (int)Vellmarch.Battle.Rules.GameState.Turn.Enemy).ID);

        // The war goes on without a guild that was closed.
        Assert.Equal("ok", (await other.Call("DestroyGuild")).Text);
        Assert.Equal("error_notInAGuild", Refusal(await other.Call("AskKightsGuildArena")).msg);
        Assert.Equal("Third Soup", (await Look(one)).enemyArenaData!.name);
    }

    [Fact]
    public async Task The_report_tells_once_who_has_won_between_two_players()
    {
        using TestClient one = await Founder("Second Soup"), other = await Founder("Third Soup");
        await one.Ask(new Requests.AttackEnemyGuild { team = "gt1" });
        await other.Ask(new Requests.ToFaceGuildAttack { team = "gt0" });
        await one.Ask(new Requests.AskEnterArenaBattle());
        StageCache lost = await Begin(one, CastleSoldier.OnTheBridge), won = await Begin(other, CastleSoldier.OnTheBridge);
        Assert.False((await End(one, lost, [])).win);
        Assert.True((await End(other, won, Fight(won).stageCommands)).win);
        Assert.Single((await Look(one)).guildArenaInfoArray, static line => line.type == ArenaInfoType.AttackEnemyWin);
    }

    [Fact]
    public async Task Everybody_meets_a_team_as_it_set_out()
    {
        using TestClient one = await Founder("Second Soup"), other = await Founder("Third Soup");
        static async Task Change(TestClient player) => Assert.Equal("", (await player.Ask(new Requests.CommitKnightGVGTeamData
        {
            knightGVGTeam = """{"gt0": [0], "gt1": [0, 2016, 2036]}""", knightGVGSubTeam = "", knightGVGTeamCurrent = 0,
        })).error);
        await one.Ask(new Requests.AttackEnemyGuild { team = "gt1" });
        await Change(one);
        await other.Ask(new Requests.ToFaceGuildAttack { team = "gt1" });
        await Change(other);
        await one.Ask(new Requests.AskEnterArenaBattle());
        foreach (TestClient player in new[] { one, other })
        {
            IEnumerable<UnitSaveData> met = Packed.Read<StageSettingData>((await Begin(player, CastleSoldier.OnTheBridge)).setup!).units
                .Where(static unit => unit.team == (int)Vellmarch.Battle.Rules.GameState.Turn.Enemy);
            Assert.Equal([Latch], met.Select(static unit => unit.ID));
        }
    }

    [Fact]
    public async Task A_team_holds_up_one_attacker_though_it_does_not_fight()
    {
        using TestClient one = await Founder("Second Soup"), other = await Founder("Third Soup");
        Task<TestClient.Reply> Face() => other.Call("ToFaceGuildAttack", new { team = "gt1" });
        await one.Ask(new Requests.AttackEnemyGuild { team = "gt1" });
        Assert.Null((await Face()).Error);
        await one.Ask(new Requests.AskEnterArenaBattle());
        await one.Ask(new Requests.LeaveGuildArena());
        await one.Ask(new Requests.AttackEnemyGuild { team = "gt1" });
        // The first one is still there.
        Assert.Null((await Face()).Error);
        Assert.Equal(1, (await Look(other)).enemyNum);
        Assert.Equal("GVGTeamCoolDown", Refusal(await other.Call("RepairCastle", new { team = "gt1" })).msg);
        await other.Ask(new Requests.GvGBattleEnd());
        Assert.Equal("GVGTeamCoolDown", Refusal(await Face()).msg);
    }

    [Fact]
    public async Task Whoever_set_out_rests_though_others_have_fought()
    {
        using TestClient one = await Founder("Second Soup"), other = await Founder("Third Soup");
        Task Send(int unit, string team = "gt1") => other.Ask(new Requests.CommitKnightGVGTeamData
        {
            knightGVGTeam = $$"""{"gt0": [0], "{{team}}": [{{unit}}]}""", knightGVGSubTeam = "", knightGVGTeamCurrent = 0,
        });
        await one.Ask(new Requests.AttackEnemyGuild { team = "gt1" });
        Change(one, static account => account.units!.RemoveAll(static unit => unit.id == Latch));
        await other.Ask(new Requests.ToFaceGuildAttack { team = "gt1" });
        await Send(2016);
        IEnumerable<UnitSaveData> met = Packed.Read<StageSettingData>((await Begin(other, CastleSoldier.OnTheBridge)).setup!).units
            .Where(static unit => unit.team == (int)Vellmarch.Battle.Rules.GameState.Turn.Enemy);
        // Nobody else comes in place of companions who have gone.
        Assert.Equal([0], met.Select(static unit => unit.ID));
        await other.Ask(new Requests.GvGBattleEnd());
        // The team rests as well, whoever is in it now: with many companions, one player would be a whole guild.
        foreach ((int unit, string team) in ((int, string)[])[(2016, "gt2"), (Latch, "gt2"), (2036, "gt1")])
        {
            await Send(unit, team);
            Assert.Equal("GVGTeamCoolDown", Refusal(await other.Call("RepairCastle", new { team })).msg);
        }
    }

    [Fact]
    public async Task Another_guild_takes_the_place_of_neighbours_and_both_begin_anew()
    {
        using TestClient one = await Founder("Second Soup");
        Attack(one);
        Time.Moment += TimeSpan.FromMinutes(14);
        Assert.NotEqual(CastlePay.Wall, (await Look(one)).ourArenaData!.curDeffence);
        await one.Ask(new Requests.AttackEnemyGuild { team = "gt0" });
        Time.Moment += TimeSpan.FromSeconds(6);
        StageCache former = await Begin(one, (await one.Call("AskEnterArenaBattle"))["stageID"].GetInt32());
        // Somebody who has gone to another guild since fights in its war.
        const string Leaver = "leaver", Waiting = "waiting";
        Server.Parts.Database.Do(work =>
        {
            string war = work.Get<CastleSoldier>(one.UID).war;
            work.Get<CastleWar>(war).sides[0].members.AddRange([Leaver, Waiting]);
            CastleSoldier waiting = work.Get<CastleSoldier>(Waiting);
            (waiting.war, waiting.state, waiting.team) = (war, ArenaPlayerState.Facing, "gt1");
            return work.Get<CastleSoldier>(Leaver).hasBegun = true;
        });
        using TestClient other = await Founder("Third Soup");
        Assert.True(Server.Parts.Database.Do(static work => work.Get<CastleSoldier>(Leaver).hasBegun));
        // A team that waited for attackers who are gone need not rest.
        Assert.Empty(Server.Parts.Database.Do(static work => work.Get<CastleSoldier>(Waiting).resting));
        await one.Ask(new Requests.GvGBattleEnd { hpList = [], btLog = Packed.Write(Fight(former).stageCommands) });
        foreach ((TestClient player, string enemy) in ((TestClient, string)[])[(one, "Third Soup"), (other, "Second Soup")])
        {
            KnightGuildArenaData war = await Look(player);
            // A battle that began before does not count either.
            Assert.Equal((enemy, 1800L, 0), (war.enemyArenaData!.name, war.leftTime, war.enemyNum));
            Assert.All(
                [war.ourArenaData!, war.enemyArenaData], static side => Assert.Equal((0, CastlePay.Wall), (side.score, side.curDeffence)));
            // Nobody loses points without knowing why.
            Assert.Equal((ArenaInfoType.BeginsAnew, "Third Soup"), (war.guildArenaInfoArray[0].type, war.guildArenaInfoArray[0].mainUser));
        }
        using TestClient third = await Founder("Fourth Soup");
        Assert.NotEqual("Second Soup", (await Look(third)).enemyArenaData!.name);
        // It is too late for the second half of a war.
        Time.Moment += TimeSpan.FromMinutes(16);
        using TestClient late = await Founder("Fifth Soup");
        Assert.NotEqual("Fourth Soup", (await Look(late)).enemyArenaData!.name);
    }

    [Fact]
    public async Task A_team_that_came_out_for_no_battle_rests_and_can_be_woken()
    {
        using TestClient player = await Founder("Second Soup");
        Attack(player);
        await player.Ask(new Requests.ToFaceGuildAttack { team = "gt1" });
        Requests.AskArenaTeamCoolDown.Answer rests = await player.Ask(new Requests.AskArenaTeamCoolDown());
        Assert.Equal(CastlePay.Rest, rests.cooldown["gt1"] - rests.servertime);
        Assert.Equal(1, (await Look(player)).enemyNum);
        Assert.Equal("GVGTeamCoolDown", Refusal(await player.Call("AttackEnemyGuild", new { team = "gt1" })).msg);
        Assert.Equal("ok", (await player.Call("ResetArenaTeamCD", new { team = "gt1" })).Text);
        await player.Ask(new Requests.AttackEnemyGuild { team = "gt1" });
    }

    [Fact]
    public async Task Whoever_has_fought_is_paid_though_the_guild_closes_before_the_end()
    {
        using TestClient player = await Founder("Second Soup");
        Server.Parts.Database.Do(work =>
        {
            CastleWar war = work.Get<CastleWar>(work.Get<CastleCamp>(work.Get<UserDataObject>(player.UID).guildID!).war);
            war.sides[0].score = CastlePay.Duel;
            work.Get<CastleSoldier>(player.UID).war = war.id;
            return work.Get<CastleSoldier>(player.UID).hasActed = true;
        });
        Assert.Equal("ok", (await player.Call("DestroyGuild")).Text);
        // Nobody wins a war that has not come to its end.
        Assert.Equal(CastlePay.Defeat, (await Account(player)).respectPoint);
        Assert.Empty(Server.Parts.Database.Do(static work => work.Owners<CastleWar>()));
    }

    [Fact]
    public async Task A_war_counts_for_the_day_of_its_end_though_its_players_look_again_on_the_next()
    {
        using TestClient player = await Founder("Second Soup");
        List<int> standing = [];
        foreach (int hours in (int[])[24, 1, 1, 1])
        {
            Server.Parts.Database.Do(work => work.Get<CastleSoldier>(player.UID).hasActed = true);
            await Pass(TimeSpan.FromHours(hours), player);
            Assert.Equal("ok", (await player.Call("EnterGuildArena")).Text);
            standing.Add((await Account(player)).respectPoint / CastlePay.Defeat);
        }
        Assert.Equal([1, 2, 3, 3], standing);
    }

    [Theory, InlineData(false), InlineData(true)]
    public async Task Whoever_went_home_early_gets_their_standing_there_and_is_told(bool staysToTheEnd)
    {
        using TestClient player = await Founder("Second Soup");
        Server.Parts.Database.Do(work => work.Get<CastleSoldier>(player.UID).hasActed = true);
        await Pass(TimeSpan.FromMinutes(30), player);
        if (staysToTheEnd)
            Assert.Equal(CastlePay.Defeat, (await player.Call("AskArenaEnd")).Read<Requests.AskArenaEnd.Answer>().standing);
        UserDataObject account = await Account(player);
        Assert.Equal(CastlePay.Defeat, account.respectPoint);
        Assert.Equal(!staysToTheEnd, account.eventQueue!.Exists(static news => news is { type: CastleWar.News, param: "8" }));
    }

    [Fact]
    public async Task Whoever_goes_over_to_the_winners_has_not_won()
    {
        using TestClient one = await Founder("Second Soup"), other = await Founder("Third Soup");
        Server.Parts.Database.Do(work =>
        {
            string guild = work.Get<UserDataObject>(one.UID).guildID!;
            CastleWar war = work.Get<CastleWar>(work.Get<CastleCamp>(guild).war);
            war.sides[0].score = CastlePay.Duel;
            foreach (TestClient player in new[] { one, other })
                (work.Get<CastleSoldier>(player.UID).war, work.Get<CastleSoldier>(player.UID).hasActed) = (war.id, true);
            return work.Get<UserDataObject>(other.UID).guildID = guild;
        });
        Assert.Equal("ok", (await other.Call("EnterGuildArena")).Text);
        Time.Moment += TimeSpan.FromMinutes(30);
        await Look(one);
        Assert.Equal(
            (CastlePay.Victory, CastlePay.Defeat), ((await Account(one)).respectPoint, (await Account(other)).respectPoint));
    }
}
