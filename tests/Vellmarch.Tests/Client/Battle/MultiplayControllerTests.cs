using Vellmarch.Battle;
using Vellmarch.Battle.Rules;
using Vellmarch.Client.Battle.Raids;
using Vellmarch.Session.Net;
using Vellmarch.Shared.Tables.Battle;
using Vellmarch.Tests.Battle;
using TacticCommType = Vellmarch.Client.Battle.Raids.MultiplayController.TacticCommType;

namespace Vellmarch.Tests.Client.Battle;

/// <summary>Four machines that play the same raid, each with its own speed and connection.</summary>
public sealed class MultiplayControllerTests
{
    private const int Area = 7001;
    private const float Frame = 0.1f;

    private static readonly string[] Players = ["first", "second", "third", "fourth"];

    private readonly Random random = new(7);
    private readonly List<RaidMachine> machines = [];
    private readonly Dictionary<int, string> standings = [];
    private readonly RoomWithoutWires room;
    private float now;

    public MultiplayControllerTests()
    {
        room = new RoomWithoutWires(() => now, Players) { Delay = () => random.NextSingle() * 0.5f };
        foreach (string player in Players)
            machines.Add(new RaidMachine(room.LineOf(player), room.Describe(player), () => now, random));
    }

    [Theory]
    [InlineData(1)]
    [InlineData(2)]
    [InlineData(3)]
    public void Players_with_accounts_of_different_growth_see_the_same_battle_after_each_order(int stage)
    {
        Begin(stage);
        PlayToTheEnd();
        Assert.True(standings.Count > 30);
        AssertSame();
    }

    [Theory]
    [InlineData(1)]
    [InlineData(2)]
    [InlineData(3)]
    [InlineData(4)]
    public void Words_that_are_lost_or_come_twice_cost_time_and_nothing_else(int seed)
    {
        Random luck = new(seed);
        room.Copies = () => luck.Next(20) switch { 0 => 0, 1 => 2, _ => 1 };
        Begin(stage: 1);
        PlayToTheEnd(isStrict: false);
        AssertSame();
    }

    [Fact]
    public void A_battle_that_went_another_way_is_played_again_as_the_host_has_it()
    {
        Begin(stage: 1);
        StageBattle wrong = machines[2].Shared.Battle;
        PlayToTheEnd(() => wrong.Units[0].HP = Math.Min(wrong.Units[0].HP, 50), isStrict: false);
        Assert.NotSame(wrong, machines[2].Shared.Battle);
        AssertSame();
    }

    [Theory]
    [InlineData(0)]
    [InlineData(1)]
    [InlineData(2)]
    [InlineData(3)]
    [InlineData(4)]
    [InlineData(5)]
    [InlineData(6)]
    [InlineData(7)]
    public void Who_loses_the_line_for_a_minute_or_freezes_for_20_seconds_plays_on(int seed)
    {
        Random luck = new(seed);
        (RaidMachine lost, RaidMachine frozen) = (machines[seed % Players.Length], machines[(seed + 1) % Players.Length]);
        Queue<(float Time, Action Trouble)> troubles = new([
            (luck.Next(1, 30), () => room.LineOf(lost.Player).Lose(60)), (luck.Next(31, 60), () => frozen.Freeze(20)),
            (luck.Next(120, 140), () => room.LineOf(frozen.Player).Lose(60)),
        ]);
        Begin(stage: 1 + seed % 3);
        PlayToTheEnd(() =>
        {
            while (troubles.TryPeek(out (float Time, Action Trouble) next) && next.Time <= now)
                troubles.Dequeue().Trouble();
        });
        Assert.Equal(Players.Length, Present.Count());
        Assert.DoesNotContain(
            machines[0].Shared.Battle.stageCommands, static order => order.type == StageCommand.CommandType.PlayerLeft);
        AssertSame();
    }

    [Fact]
    public void Nobody_is_sent_away_when_the_host_is_the_last_to_load()
    {
        Begin(stage: 1);
        machines[0].Freeze(3);
        PlayToTheEnd();
        Assert.Equal(Players.Length, Present.Count());
    }

    [Fact]
    public void A_player_who_says_nothing_any_more_is_sent_away_and_the_computer_leads_the_unit()
    {
        bool isMissed = false;
        Begin(stage: 1);
        PlayToTheEnd(() =>
        {
            machines[1].IsFrozen |= now > 20;
            Assert.True(now > 20 || !machines[0].Shared.IsHolderAway);
            isMissed |= machines[0].Shared.IsHolderAway;
        });
        Assert.True(isMissed);
        Assert.False(room.LineOf("second").IsOpen);
        Assert.All(Present, static machine => Assert.True(machine.Shared.Battle.HasLeft("second")));
        AssertSame();
    }

    [Theory]
    [InlineData("loads the stage")]
    [InlineData("loads the stage", true)]
    [InlineData("thinks")]
    [InlineData("thinks", true)]
    [InlineData("has just decided")]
    [InlineData("waits for another player")]
    [InlineData("watches the foes")]
    [InlineData("is asked for another try")]
    [InlineData("is asked for another try", true)]
    [InlineData("has just decided on another try")]
    public void When_the_host_vanishes_the_next_one_takes_over(string moment, bool isHung = false)
    {
        RaidMachine host = machines[0];
        foreach (RaidMachine machine in machines)
            machine.Tries = 1;
        if (moment == "loads the stage")
            Vanish();
        Begin(stage: 3, isHopeless: true);
        PlayToTheEnd(() =>
        {
            StageBattle battle = host.Shared.Battle;
            bool isLost = battle is { IsOver: true, HasWon: false }, decides = host.Shared.IsMyTurn;
            if (!host.IsFrozen && moment switch
            {
                "thinks" => decides,
                "has just decided" => !isLost && host.HasDecided,
                "waits for another player" => host.Shared.tokenHolderUID == "third",
                "watches the foes" => battle.gameState.CurrentTurn == GameState.Turn.Enemy,
                "is asked for another try" => isLost && decides,
                _ => isLost && host.HasDecided,
            })
                Vanish();
        });
        Assert.True(host.IsFrozen);
        Assert.True(now < 400, Describe());
        Assert.All(Present, static machine => Assert.Contains(machine.Shared.Battle.stageCommands, IsRetry));
        AssertSame();

        void Vanish()
        {
            host.IsFrozen = true;
            if (!isHung)
                room.LineOf(host.Player).Close();
        }

        static bool IsRetry(StageCommand order) => order.type == StageCommand.CommandType.Retry;
    }

    [Fact]
    public void A_turn_that_the_host_ends_while_somebody_leaves_is_over()
    {
        Begin(stage: 1);
        PlayToTheEnd(() =>
        {
            MultiplayController host = machines[0].Shared;
            if (machines[1].IsFrozen || !host.IsMyTurn)
                return;
            machines[1].IsFrozen = true;
            room.LineOf("second").Close();
            host.SendCmds([StageCommand.BakeActivatedCommand(host.Battle.Ready.First(host.IsMine).initIdx, 1)]);
        });
        AssertSame();
    }

    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void The_unit_of_a_player_who_does_not_decide_rests(bool isStuck)
    {
        RaidMachine lazy = machines[2];
        Begin(stage: 1);
        int unit = lazy.Shared.Battle.Units.Single(one => one.ownerUID == lazy.Player).initIdx;
        PlayToTheEnd(() =>
        {
            lazy.IsAsleep = now < 200;
            if (isStuck && lazy.IsAsleep)
                lazy.ShowsUntil = now + 1;
        });
        string decides = isStuck ? "first" : "third";
        Assert.Contains(lazy.Shared.cmdQueue, batch => batch.from == decides
            && batch.cmds is [{ type: StageCommand.CommandType.Activated, endsTurn: true } rest] && rest.subUnitIdx == unit);
        AssertSame();
    }

    [Fact]
    public void Nobody_leads_the_unit_of_another_player()
    {
        const int Mark = 99;
        Begin(stage: 1);
        PlayToTheEnd(() =>
        {
            MultiplayController second = machines[1].Shared;
            Unit? other = second.Battle.Ready.FirstOrDefault(static unit => unit.ownerUID == "third");
            if (second.cmdQueue.Count < 9 && second.IsMyTurn && other is not null)
                second.SendCmds([StageCommand.BakeActivatedCommand(other.initIdx, Mark)]);
        });
        Assert.Contains(machines[0].Shared.cmdQueue, static batch => batch.cmds is [{ turn: Mark }]);
        Assert.DoesNotContain(machines[0].Shared.Battle.stageCommands, static order => order.turn == Mark);
        AssertSame();
    }

    [Fact]
    public void Nobody_orders_anything_by_telling_single_players_what_they_have_missed()
    {
        const int Mark = 99;
        Begin(stage: 1);
        CustomAction liar = new(room.LineOf("second"));
        int next = 0;
        PlayToTheEnd(() =>
        {
            // The lies come before the honest answers of the same machine.
            machines[1].IsAsleep = now < 40;
            if (now < next && now > 40)
                return;
            next = (int)now + 1;
            StageBattle battle = machines[1].Shared.Battle;
            IEnumerable<StageCommand> orders = battle.stageCommands.Concat(battle.Units.OrderBy(static unit => unit.ownerUID != "second")
                .Select(static unit => StageCommand.BakeActivatedCommand(unit.initIdx, Mark)));
            foreach (string player in Players)
            {
                string answer = "_aLL_" + Json.Write(new PlayerCmdBatch { from = "second", to = player, cmds = [.. orders] });
                Dictionary<string, string> lie = new() { ["UID"] = "second", ["at"] = "9999", ["msg"] = answer };
                liar.Call("_cmd", lie, new SocketUtil.SocketResponse()).MoveNext();
            }
        });
        Assert.DoesNotContain(machines[0].Shared.Battle.stageCommands, static order => order.turn == Mark);
        AssertSame();
    }

    [Fact]
    public void The_host_leads_nobody_onto_another_way_with_orders_that_came_too_late()
    {
        const int Mark = 99;
        Begin(stage: 1);
        CustomAction liar = new(room.LineOf("first"));
        int own = machines[0].Shared.Battle.Units.Find(static unit => unit.ownerUID == "first")!.initIdx;
        PlayToTheEnd(() =>
        {
            StageBattle battle = machines[0].Shared.Battle;
            int at = battle.stageCommands.FindIndex(order => order.subUnitIdx == own);
            if (at < 0 || now > 60)
                return;
            PlayerCmdBatch late = new() { from = "first", at = at, cmds = [StageCommand.BakeActivatedCommand(own, Mark)] };
            Lie("_CMd_" + Json.Write(late));
            Lie("_syNC_" + Json.Write(new MultiplayController.StageSyncInfo { sn = at + 1 }));
            List<StageCommand> other = [.. battle.stageCommands.Take(at), .. late.cmds];
            foreach (string player in Players[1..])
                Lie("_aLL_" + Json.Write(new PlayerCmdBatch { from = "first", to = player, cmds = other }));
        });
        Assert.All(machines, static machine =>
            Assert.DoesNotContain(machine.Shared.Battle.stageCommands, static order => order.turn == Mark));
        AssertSame();

        void Lie(string text) => liar.Call(
            "_cmd", new() { ["UID"] = "first", ["at"] = "0", ["msg"] = text }, new SocketUtil.SocketResponse()).MoveNext();
    }

    [Fact]
    public void Nobody_brings_weather_or_orders_that_are_none()
    {
        Begin(stage: 1);
        CustomAction liar = new(room.LineOf("first"));
        PlayToTheEnd(() =>
        {
            StageBattle battle = machines[0].Shared.Battle;
            if (battle.stageCommands.Count > 9 || battle.Ready.FirstOrDefault(machines[0].Shared.IsMine) is not { } own)
                return;
            StageCommand storm = new() { type = StageCommand.CommandType.ServerEffects, subUnitIdx = own.initIdx, effects = [new()] };
            foreach (StageCommand? order in (StageCommand?[])[storm, null])
            {
                PlayerCmdBatch orders = new() { from = "first", at = battle.stageCommands.Count, cmds = [order!] };
                Dictionary<string, string> lie = new() { ["UID"] = "first", ["at"] = "0", ["msg"] = "_CMd_" + Json.Write(orders) };
                liar.Call("_cmd", lie, new SocketUtil.SocketResponse()).MoveNext();
            }
        });
        Assert.DoesNotContain(
            machines[1].Shared.Battle.stageCommands, static order => order.type == StageCommand.CommandType.ServerEffects);
        AssertSame();
    }

    [Fact]
    public void The_host_ends_nobodys_turn_before_their_time()
    {
        const int Mark = 99;
        Begin(stage: 1);
        CustomAction hasty = new(room.LineOf("first"));
        int next = 0;
        PlayToTheEnd(() =>
        {
            StageBattle battle = machines[0].Shared.Battle;
            if (now < next++ || battle.Ready.FirstOrDefault(static unit => unit.ownerUID != "first") is not { } other)
                return;
            PlayerCmdBatch rest = new()
            {
                from = "first", at = battle.stageCommands.Count, cmds = [StageCommand.BakeActivatedCommand(other.initIdx, Mark)],
            };
            Dictionary<string, string> order = new() { ["UID"] = "first", ["at"] = "0", ["msg"] = "_CMd_" + Json.Write(rest) };
            hasty.Call("_cmd", order, new SocketUtil.SocketResponse()).MoveNext();
        });
        Assert.DoesNotContain(machines[0].Shared.Battle.stageCommands, static order => order.turn == Mark);
        AssertSame();
    }

    [Theory]
    [InlineData("second", 8, false)]
    [InlineData("second", 8, true)]
    [InlineData("second", 28, true)]
    [InlineData("first", 8, false)]
    [InlineData("first", 28, true)]
    public void Nobody_stops_a_raid_by_being_there_and_never_deciding(string idler, int pause, bool claimsToLook)
    {
        Begin(stage: 1);
        RaidMachine idle = machines.Find(machine => machine.Player == idler)!;
        idle.IsFrozen = true;
        CustomAction words = new(room.LineOf(idler));
        int next = 0;
        PlayToTheEnd(() =>
        {
            if (now < next)
                return;
            next += pause;
            int at = Present.First().Shared.Battle.stageCommands.Count;
            foreach (string word in claimsToLook ? (string[])["_beat", "_wAIt"] : ["_beat"])
                words.Call(word, new() { ["UID"] = idler, ["at"] = $"{at}", ["msg"] = "F" }, new SocketUtil.SocketResponse()).MoveNext();
        });
        Assert.Equal(Players.Length, machines.Count(machine => room.LineOf(machine.Player).IsOpen));
        Assert.InRange(machines[2].Shared.cmdQueue.Count, 1, 300);
        AssertSame();
    }

    [Fact]
    public void Whoever_asks_without_end_has_nobody_talk_without_end()
    {
        Begin(stage: 1);
        CustomAction second = new(room.LineOf("second"));
        int answers = 0;
        second.Enable(true);
        second.Add("_cmd", response => answers += response.result.Contains("_aLL_", StringComparison.Ordinal) ? 1 : 0);
        for (int i = 0; i < 20; i++)
        {
            Dictionary<string, string> wish = new() { ["UID"] = "second", ["at"] = "0", ["msg"] = "_aSK_first" };
            second.Call("_cmd", wish, new SocketUtil.SocketResponse()).MoveNext();
        }
        now += 1;
        room.Deliver();
        now += 1;
        room.Deliver();
        Assert.Equal(1, answers);
    }

    [Fact]
    public void Commands_reach_everybody_with_a_pause_between_two_of_a_player()
    {
        Begin(stage: 1);
        List<MultiplayController.TacticComm> heard = [];
        machines.ForEach(machine => machine.Shared.Commanded = heard.Add);
        MultiplayController first = machines[0].Shared;
        Assert.True(first.SendComm(TacticCommType.HelpMe, new Point(3, 4)));
        now = 4.9f;
        Assert.False(first.SendComm(TacticCommType.Supporting));
        now = 5;
        Assert.True(first.SendComm(TacticCommType.Supporting));
        machines.ForEach(static machine => machine.Shared.Battle.Units.RemoveAll(static unit => unit.ownerUID == "second"));
        Assert.False(machines[1].Shared.SendComm(TacticCommType.HelpMe));
        now = 8;
        room.Deliver();
        Assert.Equal(2 * Players.Length, heard.Count);
        Assert.Equal(
            [new(TacticCommType.HelpMe, "first", 3, 4), new(TacticCommType.Supporting, "first")],
            heard.Distinct().OrderBy(static comm => comm.type));
    }

    private IEnumerable<RaidMachine> Present => machines.Where(static machine => !machine.IsFrozen && !machine.Shared.IsCutOff);

    private static StageSettingData LayOut(QuestObject quest)
    {
        List<StageParty.Other> company = [.. Players.Select(RaidMachine.MakeAccount)];
        return StageSetUp.Make(World.Data, quest, new StageParty
        {
            areaID = Area, mode = GameMode.CoOp, randTableSeed = quest.id, account = company[0].account, team = company[0].team,
            fellows = company[1..],
        });
    }

    [Fact]
    public void Whoever_leaves_whenever_the_others_see_the_same_battle()
    {
        for (int seed = 0; seed < 40; seed++)
        {
            MultiplayControllerTests raid = new();
            Random luck = new(seed);
            raid.Begin(1 + seed % 3);
            (RaidMachine Who, float When, bool IsHung)[] leaving =
                [.. raid.machines.Select(machine => (machine, luck.NextSingle() * 250, luck.Next(2) == 0)).Skip(luck.Next(4)).Take(3)];
            raid.PlayToTheEnd(() =>
            {
                foreach ((RaidMachine who, float when, bool isHung) in leaving)
                {
                    if (raid.now < when || who.IsFrozen)
                        continue;
                    who.IsFrozen = true;
                    if (!isHung)
                        raid.room.LineOf(who.Player).Close();
                }
            });
            raid.AssertSame();
        }
    }

    /// <param name="isHopeless">Whether the players cannot win.</param>
    private void Begin(int stage, bool isHopeless = false)
    {
        QuestObject quest = World.Quest(Area, stage);
        StageSettingData settings = LayOut(quest);
        if (isHopeless)
            settings.units.FindAll(static unit => unit.team == (int)GameState.Turn.Player).ForEach(static unit => unit.Lv = 1);
        foreach (RaidMachine machine in machines)
            machine.Shared.Begin(StageBattle.Begin(World.Data, quest, Json.Copy(settings), out _));
    }

    /// <param name="meddle">Runs before each frame.</param>
    /// <param name="isStrict">Whether all battles must be equal after each order, not only at the end.</param>
    private void PlayToTheEnd(Action? meddle = null, bool isStrict = true)
    {
        while (Present.Any(static machine => !machine.IsAtEnd))
        {
            Assert.True(now < 6000, Describe());
            now += Frame;
            meddle?.Invoke();
            room.Deliver();
            foreach (RaidMachine machine in Present)
                machine.Step(isStrict ? Compare : null);
        }
    }

    private void Compare(StageBattle battle)
    {
        string standing = Json.Write(battle.Save());
        if (!standings.TryAdd(battle.stageCommands.Count, standing))
            Assert.Equal(standings[battle.stageCommands.Count], standing);
    }

    /// <summary>All machines still present have reached the same end, and so does a server that has only heard what was said.</summary>
    private void AssertSame()
    {
        Assert.Single(Present.Select(static machine => Json.Write(machine.Shared.Battle.Save())).Distinct());
        StageBattle battle = Present.First().Shared.Battle;
        StageBattle heard = BattleReplay.Play(World.Data, battle.quest, battle.Settings, room.Told, TimeSpan.FromMinutes(1));
        Assert.Equal(Json.Write(battle.Save()), Json.Write(heard.Save()));
    }

    private string Describe() => string.Join("\n", machines.Select(static machine =>
        $"{machine.Player}: {machine.Shared.Battle.stageCommands.Count} orders, waits for {machine.Shared.tokenHolderUID}, "
        + $"turn {machine.Shared.Battle.gameState.TurnCount}, frozen {machine.IsFrozen}, at its end {machine.IsAtEnd}"));
}
