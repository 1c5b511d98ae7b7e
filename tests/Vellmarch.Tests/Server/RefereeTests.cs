using Vellmarch.Battle;
using Vellmarch.Battle.Rules;
using Vellmarch.Server.Stages;
using Requests = Vellmarch.Shared.Requests;

namespace Vellmarch.Tests.Server;

/// <summary>The server gives the rewards of a battle only to players who have won it.</summary>
public sealed class RefereeTests : FoughtWorld
{
    private static async Task<StageCache> Open(
        TestClient player, int region = 1, int questID = 1, int[]? team = null, UserDataObject? ally = null)
    {
        Dictionary<string, int[]> userUnits = new() { [player.UID] = team ?? [0, 2000, 2016, 2036] };
        if (ally is not null)
            userUnits[ally.UID!] = [ally.units![0].id];
        StageCache stage = (await player.Call("CreateStage", new { region, questID, difficulty = 0, userUnits })).Read<StageCache>();
        await player.Ask(new Requests.ConfirmCreateStage());
        return stage;
    }

    [Fact]
    public async Task Only_a_battle_that_was_won_is_rewarded()
    {
        using TestClient player = await Player(Grow);
        StageCache stage = await Open(player);
        Time.Moment += TimeSpan.FromMinutes(3);
        int gold = (await Account(player)).gold;
        List<StageCommand> honest = Fight(stage).stageCommands;

        Assert.Equal(NotWon, await Report(player, stage, null));
        Assert.Equal(NotWon, await Report(player, stage, []));
        Assert.Equal(NotWon, await Report(player, stage, honest[..^1]));
        Assert.Equal(NotWon, await Report(player, stage, Fight(stage, idle: GameState.Turn.Enemy).stageCommands));
        Assert.Equal(NotWon, await Report(player, stage, [.. honest, new StageCommand { type = StageCommand.CommandType.Retry }]));
        Assert.Equal(gold, (await Account(player)).gold);

        Assert.Equal("{}", await Report(player, stage, honest));
        Assert.True((await Account(player)).gold > gold);
        Assert.Equal("error_NoStage", await Report(player, stage, honest));
    }

    [Fact]
    public async Task A_victory_helps_no_other_account_that_logs_in_while_it_is_checked()
    {
        using TestClient strong = await Player(Grow), weak = await Player();
        StageCache stage = await Open(strong);
        Assert.Equal(stage.id, (await Open(weak)).id);
        // The server checks one battle of a player after the other, so the last one has to wait.
        StageCommand[] slow = [.. Enumerable.Repeat(new StageCommand(), 3900)];
        Task<string>[] reports = [.. Enumerable.Range(0, 20).Select(_ => Report(strong, stage, slow))];
        await Task.Delay(20);
        Task<string> victory = Report(strong, stage, Fight(stage).stageCommands);
        await strong.Ask(new Requests.Login { UID = weak.UID, password = weak.Secret, pushID = (string?)null });
        await Task.WhenAll([victory, .. reports]);
        Assert.Empty((await Account(weak)).questProgress!);
    }

    [Fact]
    public async Task Nobody_wins_with_other_units_or_other_dice()
    {
        using TestClient player = await Player(static account =>
        {
            account.questComplete = new() { ["1"] = [5, 1, 1, 1, 1, 1] };
            account.units!.ForEach(static unit => unit.exp = 150);
        });
        Server.Parts.Database.Do(work => work.Get<OpenStage>(player.UID).rolls[OpenStage.PlaceOf(1, 6, 0)] = new OpenStage.Roll
        {
            seed = 1,
        });
        StageCache stage = await Open(player, questID: 6);
        Time.Moment += TimeSpan.FromMinutes(3);

        StageBattle lucky = Enumerable.Range(2, 50).Select(seed => Fight(stage, own => own.randTableSeed = seed))
            .First(static battle => battle.HasWon);
        Assert.Equal(NotWon, await Report(player, stage, lucky.stageCommands));
        StageBattle strong = Fight(stage, static own =>
            own.units.FindAll(static unit => unit.team == (int)GameState.Turn.Player).ForEach(static unit => unit.Lv += 40));
        Assert.True(strong.HasWon);
        Assert.Equal(NotWon, await Report(player, stage, strong.stageCommands));
    }

    [Fact]
    public async Task Opening_a_stage_again_does_not_change_the_dice_and_a_new_server_still_knows_the_battle()
    {
        using TestClient player = await Player(Grow);
        StageCache stage = await Open(player);
        await player.Call("CommitBattleResult", new { areaID = 1, areaProgress = 1, result = "false", retry = "false", skillLog = "[]" });
        int Seed(StageCache open) => Packed.Read<StageSettingData>(open.setup!).randTableSeed;
        object again = new
        {
            region = 1, questID = 1, difficulty = 0, userUnits = new Dictionary<string, int[]> { [player.UID] = [0, 2000] },
        };
        StageCache[] unpaid =
            [(await player.Call("CreateStage", again)).Read<StageCache>(), (await player.Call("CreateStage", again)).Read<StageCache>()];
        Assert.NotEqual(Seed(stage), Seed(unpaid[0]));
        Assert.Equal(Seed(unpaid[0]), Seed(unpaid[1]));

        List<StageCommand> honest = Fight(unpaid[1]).stageCommands;
        await Restart();
        using TestClient later = Client();
        (later.UID, later.TransferID) = (player.UID, player.TransferID);
        Assert.Equal("{}", await Report(later, unpaid[1], honest));
    }

    [Fact]
    public async Task Another_try_counts_once_it_is_paid_for()
    {
        using TestClient player = await Player(Grow);
        StageCache stage = await Open(player);
        StageBattle battle = Fight(stage, idle: GameState.Turn.Player);
        Assert.False(battle.HasWon);
        battle.Do(new StageCommand { type = StageCommand.CommandType.Retry });
        GoOn(battle);
        Assert.True(battle.HasWon);

        Assert.Equal(NotWon, await Report(player, stage, battle.stageCommands));
        await player.Call("CommitBattleResult", new { areaID = 1, areaProgress = 1, result = "false", retry = "true", skillLog = "[]" });
        Assert.Equal("{}", await Report(player, stage, battle.stageCommands));
    }

    [Fact]
    public async Task What_was_paid_for_and_not_used_before_the_game_was_closed_is_not_paid_again()
    {
        const int Lunch = 9, Thread = 18, Perhaps = 2026;
        using TestClient player = await Player(static account =>
        {
            account.units!.Add(new UnitObject { id = Perhaps });
            account.items = [new() { id = Lunch, num = 5 }, new() { id = Thread, num = 5 }];
            account.gem = 5;
        });
        await Open(player, team: [Perhaps, 0]);
        // The second time each answer was lost, the third time everything was used.
        foreach ((int used, int left) in ((int, int)[])[(0, 4), (0, 4), (1, 3)])
        {
            await player.Call("CommitAutoBattle");
            await player.Call("UseItemInBattle", new { useType = "UnitChange", unitID = Perhaps, used });
            await player.Call("CommitBattleResult", new
            {
                areaID = 1, areaProgress = 1, result = "false", retry = "true", skillLog = "[]", tries = used,
            });
            UserDataObject account = await Account(player);
            Assert.Equal((4, left, left), (account.GetItemCount(Lunch), account.GetItemCount(Thread), account.gem));
        }
    }

    [Fact]
    public async Task Another_try_gives_back_the_skills_that_were_used_in_the_last_one()
    {
        const int Skill = 10;
        using TestClient player = await Player(static account => account.skills = [new() { id = Skill, num = 5 }]);
        await Open(player);
        await Lose(retry: "true", left: 2);
        await Lose(retry: "false", left: 4);
        Assert.Equal(4, Assert.Single((await Account(player)).skills!).num);

        Task Lose(string retry, int left) => player.Call("CommitBattleResult", new
        {
            areaID = 1, areaProgress = 1, result = "false", retry, skillLog = Json.Write(new[]
            {
                new ObjectContainer { id = Skill, num = left },
            }),
        });
    }

    [Fact]
    public async Task What_a_unit_does_for_an_item_is_paid_at_the_end_if_it_was_not_before()
    {
        const int Thread = 18, Perhaps = 2026;
        using TestClient player = await Player(static account =>
        {
            account.units!.Add(new UnitObject { id = Perhaps, skill1 = -1, skill2 = -1, skill3 = -1 });
            Grow(account);
            account.items = [new() { id = Thread, num = 20 }];
        });
        int left = 20;
        foreach (bool isPaid in (bool[])[true, false])
        {
            StageCache stage = await Open(player, team: [Perhaps, 0]);
            StageBattle battle = Fight(stage);
            left -= battle.stageCommands.Count(static order => order.type == StageCommand.CommandType.UnitChange);
            if (isPaid)
                Assert.Equal("", (await player.Call("UseItemInBattle", new { useType = "UnitChange", unitID = Perhaps })).Text);
            Assert.Equal("{}", await Report(player, stage, battle.stageCommands));
            Assert.Equal(left, (await Account(player)).GetItemCount(Thread));
        }
        Assert.True(left < 20);
    }

    [Fact]
    public async Task Skills_that_were_used_are_gone_and_those_that_came_during_the_battle_stay()
    {
        // She does not know it by herself, so its copies are used up.
        const int Skill = 14;
        using TestClient player = await Player(static account =>
        {
            Grow(account);
            account.skills = [new() { id = Skill, num = 10 }];
            account.units!.Find(static unit => unit.id == 2036)!.skill1 = Skill;
        });
        // Not every battle needs it.
        int used = 0;
        for (int i = 0; i < 20 && used == 0; i++)
        {
            StageCache stage = await Open(player, team: [0, 2036]);
            StageBattle battle = Fight(stage);
            used = 10 - battle.GetReport(player.UID).skillLog.Single(static skill => skill.id == Skill).num;
            if (used > 0)
                Change(player, static account => account.skills!.Find(static skill => skill.id == Skill)!.num += 20);
            Assert.Equal("{}", await Report(player, stage, battle.stageCommands));
        }
        Assert.True(used > 0);
        Assert.Equal(30 - used, (await Account(player)).skills!.Find(static skill => skill.id == Skill)!.num);
    }

    [Fact]
    public async Task Whoever_fights_in_front_supports_nobody_besides()
    {
        using TestClient player = await Player(Grow);
        await player.Ask(new Requests.CommitTeamData
        {
            team = Json.Write(new { t0 = new[] { 0, 2000 } }), subTeam = Json.Write(new { s0 = new[] { 2016, 2036 } }), teamCurrent = 0,
        });
        StageCache stage = await Open(player, team: [0, 2000, 2016]);
        IEnumerable<UnitSaveData> company = Packed.Read<StageSettingData>(stage.setup!).units.Where(unit => unit.ownerUID == player.UID);
        Assert.Equal([0, 2000, 2016, 2036], company.Select(static unit => unit.ID).Order());
    }

    [Fact]
    public async Task A_battle_that_is_still_open_counts_among_those_of_the_day()
    {
        const int Festival = 5001, Slip = 13;
        using TestClient player = await Player(static account =>
        {
            Grow(account);
            account.AP = "100";
            account.HasWon(1);
            account.questComplete![$"{Festival}"] = [4, 1, 1, 1, 1];
            account.items!.Add(new ObjectContainer { id = Slip, num = 9 });
        });
        await Pass(TimeSpan.FromDays(10), player);
        StageCache stage = await Open(player, Festival, 4);
        Task<string> Clear(int count) => player.Refused(new Requests.MopUpBattle
        {
            area = Festival, quest = 4, difficulty = 0, units = [2000], count = count,
        });
        Assert.Equal("error_PlayLimit", await Clear(3));
        Assert.Equal("{}", await Report(player, stage, Fight(stage).stageCommands));
        Assert.Equal("error_PlayLimit", await Clear(3));
        // One that is open but has not begun leaves its place to others, and cannot begin without one.
        await player.Ask(new Requests.CreateStage { region = Festival, questID = 4 });
        await player.Ask(new Requests.MopUpBattle { area = Festival, quest = 4, difficulty = 0, units = [2000], count = 2 });
        Assert.Equal("error_PlayLimit", await player.Refused(new Requests.ConfirmCreateStage()));
    }

    [Fact]
    public async Task A_side_story_needs_its_hero()
    {
        const int Hero = 2032;
        using TestClient player = await Player(static account =>
        {
            Grow(account);
            account.HasWon(1, 2);
            account.questComplete![$"{Hero}"] = [1, 1];
            account.items!.Add(new ObjectContainer { id = 13, num = 1 });
        });
        Requests.CreateStage battle = new() { region = Hero, questID = 1 };
        Requests.MopUpBattle clear = new() { area = Hero, quest = 1, difficulty = 0, units = [2000], count = 1 };
        Assert.Equal("error_StageNotOpen", await player.Refused(battle));
        Assert.Equal("error_StageNotOpen", await player.Refused(clear));
        Change(player, static account => account.units!.Add(new UnitObject { id = Hero }));
        await player.Ask(battle);
        await player.Ask(clear);
    }

    [Theory, InlineData(true), InlineData(false)]
    public async Task Allies_take_part_whether_they_were_asked_or_came_by(bool isFriend)
    {
        using TestClient player = await Player(Grow);
        UserDataObject ally = (await player.Call("RandomAlly")).Read<UserDataObject>();
        if (isFriend)
            Change(player, account => account.friends = [ally.UID!]);
        StageCache stage = await Open(player, ally: ally);
        UnitSaveData lent = Packed.Read<StageSettingData>(stage.setup!).units.Single(static unit => unit.isBorrowed);
        Assert.Equal((ally.UID, isFriend ? GameState.Turn.Player : GameState.Turn.Guest), (lent.ownerUID, (GameState.Turn)lent.team));
        Assert.Equal("{}", await Report(player, stage, Fight(stage).stageCommands));
    }

    [Fact]
    public async Task Waves_go_on_from_what_the_server_has_seen()
    {
        using TestClient player = await Player(static account =>
        {
            Grow(account);
            account.HasWon(1);
            (account.questComplete!["5201"], account.questProgress!["5201"]) = ([3, 1, 1, 1], 3);
        });
        HashSet<int> hidden = [];
        for (int i = 0; i < 12; i++)
            hidden.Add((await player.Call("CreateStage", new { region = 5201, questID = 4, difficulty = 0 }))
                .Read<StageCache>().thisWaveInvisibleReward![0].value);
        Assert.Single(hidden);
        StageCache stage = await Open(player, 5201, 4);
        foreach (int wave in (int[])[4, 5, 6])
        {
            Assert.Equal(wave, stage.questID);
            StageBattle battle = Fight(stage);
            string answer = await Report(player, stage, battle.stageCommands, "CommitCQBattleResult");
            if (wave == 6)
            {
                Assert.Equal("{}", answer);
                Assert.Equal(6, (await Account(player)).questComplete!["5201"]![0]);
                break;
            }
            // The stage is cleared with its last wave.
            Assert.Equal(3, (await Account(player)).questComplete!["5201"]![0]);
            stage = Json.Read<StageCache>(answer)!;
            StageSettingData next = Packed.Read<StageSettingData>(stage.setup!);
            foreach (Unit unit in battle.Units.Where(static unit => unit.Side == GameState.Turn.Player))
                Assert.Equal(unit.HP, next.units.Find(other => other.UniqueBattleFieldID == unit.UniqueBattleFieldID)!.HP);
        }
    }
}
