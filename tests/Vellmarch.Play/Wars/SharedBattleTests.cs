using System.Collections;
using Vellmarch.Battle;
using Vellmarch.Battle.Rules;
using Vellmarch.Client.Battle;
using Vellmarch.Client.Battle.Raids;
using Vellmarch.Client.Battle.Stage;
using Vellmarch.Engine.World;
using Vellmarch.Shared.Rules;
using Vellmarch.Shared.Tables.Battle;
using Vellmarch.Tests.Client.Battle;

namespace Vellmarch.Tests.Play;

/// <summary>The real game in a shared battle with simulated machines.</summary>
public sealed class SharedBattleTests : PlayTest
{
    private readonly List<RaidMachine> others = [];
    private RoomWithoutWires room = null!;

    /// <summary>Whether the first of the others does not decide what follows a defeat.</summary>
    private bool isHostAbsent;

    private static SceneController Stage => SceneController.ins!;

    /// <summary>A raid that is not reported to any server.</summary>
    private sealed class Raid(StageParty.Other[] fellows, bool asksHost) : TestPlay
    {
        public override StageParty Muster(StageVisit visit, QuestObject quest, ClientBattleData data)
        {
            StageParty party = base.Muster(visit, quest, data);
            return party with { mode = GameMode.CoOp, randTableSeed = 1, team = [.. party.team.Take(1)], subTeam = [], fellows = fellows };
        }

        /// <summary>Lets the player decide, or asks for one more try, and only one.</summary>
        public override void AfterDefeat(SceneController stage)
        {
            stage.Ending.FollowHost();
            if (asksHost)
            {
                stage.Object.Scene!.Add(new RaidVote(stage, stage.Shared!, "1"));
                return;
            }
            stage.Shared!.Retry(stage.Battle.stageCommands.Exists(static order => order.type == StageCommand.CommandType.Retry) ? -1 : 1);
        }
    }

    [Fact]
    public void The_player_leads_one_unit_and_sees_what_the_others_do()
    {
        BeginRaid();
        List<string?> owners = [];
        while (Stage.Battle.gameState.TurnCount < 3)
        {
            Player.WaitUntil("the player's turn", static () => Stage.Input.CanOrder);
            owners.Add(Stage.Input.FocusedUnit?.ownerUID);
            // It is told when the player can decide, not when the first of them all does.
            Player.Find("Your turn");
            EndTurn();
        }
        Assert.Equal([ClientData.instance.userData!.UID!], owners.Distinct());
        AssertSame();
    }

    [Fact]
    public void The_player_calls_to_the_others_by_keys()
    {
        BeginRaid();
        Player.WaitUntil("the player's turn", static () => Stage.Input.CanOrder);
        Player.Tap(Key.T);
        Player.Find("command 7");
        Player.Wait(1);
        Player.Tap(Key.Digit7);
        Player.Find("command");
        Assert.Null(Stage.Input.CurrentSkill);
    }

    [Fact]
    public void What_is_called_to_the_others_while_a_unit_walks_is_no_order()
    {
        BeginRaid();
        Player.Wait(2);
        Unit unit = Stage.Input.FocusedUnit!;
        unit.moveSpeed = 9;
        Stage.Input.SelectUnitBypass(unit);
        Point goal = Stage.Field.Cells.Where(cell => Stage.Battle.CanWalk(unit, cell)).MaxBy(cell => cell.ManhattanDistance(unit.gridPos));
        Stage.Input.CellClicked(goal);
        Player.WaitUntil("the walk", static () => Stage.Input.IsOnTheWay);
        Keys.Tap(Key.T);
        Player.Press("command 1");
        Pointer.MoveTo(WorldAnchor.ToInterface(Stage.View.Camera, Stage.Field.PlaceOf(unit.gridPos)));
        Player.Step(2);
        Pointer.Press();
        Pointer.Release();
        Player.Step(2);
        Assert.Equal((false, true), (Stage.Input.IsPicking, Stage.Input.IsOnTheWay));
        Player.WaitUntil("the arrival", static () => Stage.Input.IsListening);
        Player.Wait(1);
        Assert.Equal((goal, null), (Stage.Input.Standing, Stage.Input.CurrentSkill));
    }

    [Fact]
    public void A_double_click_on_a_foe_strikes_even_while_the_commands_are_shown()
    {
        BeginRaid();
        Player.Wait(2);
        Player.Tap(Key.T);
        Player.Find("command 1");
        Unit unit = Stage.Input.FocusedUnit!;
        Unit foe = Stage.Battle.Units.Find(static one => one.Side == GameState.Turn.Enemy)!;
        unit.moveSpeed = 4;
        foe.gridPos = Stage.Field.Cells.First(cell => cell.ManhattanDistance(unit.gridPos) == 4 && Stage.Battle.CanWalk(unit, cell));
        Stage.FigureOf(foe.UniqueBattleFieldID)!.Place(foe.gridPos);
        Stage.Input.SelectUnitBypass(unit);
        Player.Wait(1);
        Pointer.MoveTo(WorldAnchor.ToInterface(Stage.View.Camera, Stage.Field.PlaceOf(foe.gridPos)));
        for (int click = 0; click < 2; click++)
        {
            Player.Step(2);
            Pointer.Press();
            Pointer.Release();
            Player.WaitUntil("the walk", static () => Stage.Input.IsOnTheWay);
        }
        Player.WaitUntil("the strike", () => Stage.Battle.stageCommands.Exists(
            order => order.type == StageCommand.CommandType.Skill && order.subUnitIdx == unit.initIdx));
    }

    [Fact]
    public void The_list_of_all_effects_stays_open_while_the_others_act()
    {
        BeginRaid();
        EndTurn();
        Player.Press("help");
        Player.Press("every effect");
        Player.Wait(1);
        float height = Stage.Hud.Effects.Height;
        Player.WaitUntil("the player's turn", static () => Stage.Input.CanOrder);
        Player.Wait(1);
        Assert.Equal((true, height), (Stage.Hud.Effects.IsShown(), Stage.Hud.Effects.Height));
        // While it leaves, the card is there again.
        Stage.Hud.CloseMenu();
        Stage.Input.SelectUnitBypass(Stage.Input.FocusedUnit!);
        Player.Step(2);
        Assert.Equal((true, height), (Stage.Hud.Effects.IsShown(), Stage.Hud.Effects.Height));
    }

    [Fact]
    public void A_battle_that_went_another_way_is_shown_as_the_host_has_it()
    {
        BeginRaid(isHost: false);
        SceneController wrong = Stage;
        wrong.Battle.Units[0].HP -= 5;
        EndTurn();
        Player.WaitUntil("the battle anew", () => SceneController.ins is { } stage && stage != wrong && stage.Input.CanOrder);
        AssertSame();
    }

    [Fact]
    public void After_a_defeat_the_host_decides_whether_all_begin_again()
    {
        BeginRaid(stage: 3);
        Lose();
        Lose();
        Player.Find("march on");
        Assert.All(others, static other => Assert.True(other.IsAtEnd));
    }

    [Fact]
    public void The_host_is_asked_before_everybody_goes_home()
    {
        BeginRaid(stage: 3, asksHost: true);
        Lose();
        Player.Press("go home");
        Player.Press("no");
        Player.Wait(1);
        Assert.All(others, static other => Assert.False(other.IsAtEnd));
        Player.Press("go home");
        Player.Press("yes");
        Player.Find("march on");
        Player.WaitUntil("the end for all", () => others.TrueForAll(static other => other.IsAtEnd));
    }

    [Fact]
    public void Who_waits_for_the_host_is_asked_before_going_home_alone()
    {
        BeginRaid(isHost: false, stage: 3, asksHost: true);
        isHostAbsent = true;
        Lose();
        Player.Press("go home");
        Player.Press("no");
        Player.Press("go home");
        Player.Press("yes");
        Player.Find("march on");
        Assert.All(others, static other => Assert.False(other.IsAtEnd));
    }

    [Fact]
    public void Three_friends_stay_together_though_one_opens_a_menu_one_loses_the_line_and_one_freezes()
    {
        BeginRaid();
        Stage.Hud.OpenMenu();
        room.LineOf("second").Lose(15);
        others[1].Freeze(20);
        int turn = Stage.Battle.gameState.TurnCount;
        for (int seconds = 0; Stage.Battle.gameState.TurnCount == turn; seconds++)
        {
            Assert.True(seconds < 200, "The open menu holds up the others.");
            Player.Wait(1);
        }
        Assert.True(Stage.Hud.IsMenuOpen);
        Assert.DoesNotContain(Stage.Battle.stageCommands, static order => order.type == StageCommand.CommandType.PlayerLeft);
        Stage.Hud.CloseMenu();
        Player.WaitUntil("the player's turn", static () => Stage.Input.CanOrder);
        AssertSame();
    }

    [Fact]
    public void Who_loses_the_line_while_the_enemies_are_skipped_is_told_and_comes_home()
    {
        BeginRaid();
        EndTurn();
        Player.WaitUntil("the enemies", static () => Stage.ShownTurn != GameState.Turn.Player);
        Stage.SkipAITurn();
        Player.WaitUntil("the curtain", static () => Clock.Scale > 2);
        room.LineOf(ClientData.instance.userData!.UID!).Close();
        Player.Press("ok");
        Player.Find("march on");
    }

    [Fact]
    public void A_question_that_is_not_answered_in_time_does_not_stay()
    {
        BeginRaid();
        Player.Press("end turn");
        Player.Find("yes");
        Player.Wait(RaidTimes.Turn);
        Player.WaitUntil("the others", static () => !Stage.Input.CanOrder);
        Assert.False(MessageBox.instance!.showing);
    }

    private void BeginRaid(bool isHost = true, int stage = 1, bool asksHost = false)
    {
        EnterLobby();
        string me = ClientData.instance.userData!.UID!;
        string[] players = isHost ? [me, "second", "third"] : ["second", me, "third"];
        room = new RoomWithoutWires(static () => Clock.RealTime, players);
        others.AddRange(players.Where(player => player != me)
            .Select(player => new RaidMachine(room.LineOf(player), room.Describe(player), static () => Clock.RealTime, new Random(1))));
        MultiplayController shared = new(room.LineOf(me), room.Describe(me), me, static () => Clock.RealTime);
        CoroutineHub.GetInstance().StartRoutine(shared.KeepLine());
        StageParty.Other[] fellows = [.. others.Select(static (one, i) => RaidMachine.MakeAccount(one.Player, i))];
        StageRoad.Enter(new StageVisit(new Raid(fellows, asksHost), 7001, stage) { Shared = shared });
        Player.WaitUntil("the battle", static () => SceneController.ins is not null);
        foreach (RaidMachine other in others)
            other.Shared.Begin(StageBattle.Begin(Stage.Battle.Rules.Data, Stage.Battle.quest, Json.Copy(Stage.Battle.Settings), out _));
        CoroutineHub.GetInstance().StartRoutine(RunOthers());
        Player.WaitUntil("the player's turn", static () => Stage.Input.CanOrder);
    }

    private void Lose()
    {
        SceneController lost = Stage;
        Player.WaitUntil("the player's turn", static () => Stage.Input.CanOrder);
        while (!lost.Battle.IsOver)
        {
            if (lost.Input.CanOrder)
                EndTurn();
            Player.Wait(0.2f);
        }
    }

    private void EndTurn()
    {
        Player.Press("end turn");
        Player.Press("yes");
        Player.WaitUntil("the others", static () => !Stage.Input.CanOrder);
    }

    private IEnumerator RunOthers()
    {
        while (true)
        {
            room.Deliver();
            others[0].IsAsleep |= isHostAbsent && others[0].Shared.Battle.IsOver;
            others.ForEach(static other => other.Step());
            yield return null;
        }
    }

    /// <summary>Checks that all battles are equal, once the other machines have carried out as many orders as the player's.</summary>
    private void AssertSame()
    {
        int count = Stage.Battle.stageCommands.Count;
        Player.WaitUntil("the others", () => others.TrueForAll(other => other.Shared.Battle.stageCommands.Count == count));
        Assert.All(others, static other => Assert.Equal(Json.Write(Stage.Battle.Save()), Json.Write(other.Shared.Battle.Save())));
    }
}
