using System.Numerics;
using Vellmarch.Battle.Rules;
using Vellmarch.Client.Battle.Actions;
using Vellmarch.Client.Battle.Field;
using Vellmarch.Client.Battle.Stage;
using Vellmarch.Client.Lobby;
using Vellmarch.Client.Lobby.Legions;
using Vellmarch.Engine.Net;
using Vellmarch.Engine.World;
using Vellmarch.Server.Legion;
using Vellmarch.Shared.Tables.Battle;
using SharedWar = Vellmarch.Server.Legion.War;

namespace Vellmarch.Tests.Play;

/// <summary>Battles of legions, as a player watches and leads them. The server replays the victories.</summary>
public sealed class LegionFightTests : PlayTest
{
    private const int War = 6201, Missions = 6203, Mission = 11, DrumSkin = 67, Latch = 2000, Napkin = 2036;

    protected override bool BelievesVictories => false;

    private static SceneController Stage => SceneController.ins!;

    private static CorpsOfLegionData? Legion => ClientData.instance.userData!.GetCorpsOfLegion(0);

    private static int Exchange => SceneController.ins?.Battle.gameState.TurnCount ?? 0;

    [Fact]
    public void A_mission_is_paused_led_and_skipped_and_brings_drum_skins_home()
    {
        EnterWithLegion(level: 12, soldiers: 5, Latch, Napkin);
        int skins = ClientData.instance.GetItemNum(DrumSkin);
        StageVisit visit = new(new LegionStage(LegionMissionType.Mission, legion: 0, Mission), Missions, 1);
        CoroutineHub.GetInstance().StartRoutine(StageRoad.Go(visit));
        Player.WaitUntil("the first exchange", static () => Exchange > 1);

        // Space stops the battle after the exchange.
        Player.Tap(Key.Space);
        Player.WaitUntil("the pause", () => Player.TextOf("hint") != "");
        int now = Exchange;
        Player.Wait(3);
        Assert.Equal(now, Exchange);

        // A press on somebody tells what effects are on them.
        UnitFigure somebody = Stage.Figures.First();
        Pointer.MoveTo(WorldAnchor.ToInterface(Stage.View.Camera, somebody.Object.Position + new Vector3(0, somebody.Height / 2, 0)));
        Player.Step();
        Pointer.Press();
        Player.Step();
        Pointer.Release();
        Player.Find("effects");
        Player.Wait(1);
        Player.Tap(Key.Escape);
        Player.WaitUntilGone("effects");
        Player.Wait(1);

        // The adviser's skill costs nothing. It comes with the next exchange, then it rests.
        int spirit = Stage.MoraleOf(0);
        Player.Tap(Key.Digit1 + 1);
        Assert.True(Player.Sees("called"));
        Player.Tap(Key.Space);
        Player.Find("cut-in");
        Player.WaitUntil("the next exchange", () => Exchange > now);
        Assert.Equal(3, Stage.Legions!.Battle.GetLegionSkillCDTime(Napkin, Faction.Player));
        Player.WaitUntil("more Spirit", () => Stage.MoraleOf(0) >= spirit + 15);

        Player.Tap(Key.Enter);
        Player.Press("yes");
        Player.Find("story");
        Player.Tap(Key.Space);
        Player.Press("continue");
        Player.WaitUntil("the lobby", static () => GlobalStates.currentMode == GlobalStates.Mode.LobbyMode);
        Player.WaitUntil("the drum skins", () => ClientData.instance.GetItemNum(DrumSkin) > skins);
    }

    [Fact]
    public void Who_skips_a_battle_gets_the_same_end_as_who_watches_it()
    {
        EnterLobby();
        Assert.Equal(Fight(skips: false), Fight(skips: true));

        (int, int)[] Fight(bool skips)
        {
            StageRoad.Enter(new StageVisit(new ActionShots.EvenLegions(), War, 1));
            Player.WaitUntil("an exchange", static () => Exchange > 1);
            if (skips)
            {
                Player.Tap(Key.Space);
                Player.WaitUntil("the pause", () => Player.TextOf("hint") != "");
                Player.Press("skip");
                Player.Press("yes");
            }
            Player.WaitUntil("the end", static () => SceneController.ins?.Battle.IsOver == true);
            (int, int)[] left = [.. Stage.Battle.Units.Select(static unit => (unit.UniqueBattleFieldID, unit.HP))];
            Player.Press("go home");
            Player.WaitUntil("the lobby", static () => GlobalStates.currentMode == GlobalStates.Mode.LobbyMode);
            return left;
        }
    }

    [Fact]
    public void A_lost_attack_tells_why_and_the_next_soldiers_step_in()
    {
        EnterWithLegion(level: 1, soldiers: 8, Latch);
        BeginWar();
        Attack();
        Player.Press("skip");
        Player.Press("yes");
        Player.Find("Driven back");
        // Whoever is still standing would lie down until the legion comes home if the server never heard of the end.
        bool fails = true;
        Transfer.Route(new SpoiltLine(Trouble.Failed) { IsLasting = true, Spoils = path => fails && path == "/CommitBattleResult" });
        Player.Press("To the legions");
        Player.Find("no");
        fails = false;
        Player.Press("yes");
        Player.WaitUntil("the losses", static () => Legion!.corpsHP!.Count(static health => health == 0) == 5);
        Player.WaitUntil("the lobby", static () => GlobalStates.currentMode == GlobalStates.Mode.LobbyMode && !BaseLobbyMode.isInEnterNow);

        Attack();
        Assert.Equal(3, Stage.Battle.Units.Count(static unit => unit.Side == GameState.Turn.Player));
    }

    [Fact]
    public void The_last_stronghold_is_won_even_where_the_enemy_comes_back_at_once()
    {
        const int Strongholds = 5, Crowd = 10;
        EnterWithLegion(level: 20, soldiers: 5, Latch);
        BeginWar();
        Server.Parts.Database.Do(static work =>
        {
            SharedWar war = work.All<SharedWar>("1 = 1").Single();
            war.strongholds =
            [
                .. Enumerable.Range(2, Strongholds - 1).Select(static id => new QuestStatus { questID = id }),
                new QuestStatus { questID = 1, breakCount = 1 },
            ];
            for (int i = 0; i < Crowd; i++)
                (work.Get<LegionState>($"{i}").warPoint, work.Get<LegionState>($"{i}").week) = (1, war.week);
            return true;
        });
        Attack();
        Player.Press("skip");
        Player.Press("yes");
        Player.Find("It is ours.");
        Assert.Equal(3, ClientData.Legion.warStatus!.GetQuestStatus(1)!.breakCount);
    }

    [Fact]
    public void A_victory_after_the_end_of_the_week_claims_nothing_for_the_next_war()
    {
        EnterWithLegion(level: 20, soldiers: 5, Latch);
        BeginWar();
        Attack();
        ServerClock.More += TimeSpan.FromDays(7);
        Player.Press("skip");
        Player.Press("yes");
        Player.Find("The week is over, and that war with it. This came too late.");
        Assert.False(Player.Sees("War points for the legion"));
    }

    [Fact]
    public void A_drill_is_fought_against_the_troops_of_another_player_under_their_name()
    {
        const int Drills = 6202;
        EnterWithLegion(level: 20, soldiers: 5, Latch);
        LegionStage drill = new(LegionMissionType.Drill, legion: 0, mission: 1, opponent: "U1");
        CoroutineHub.GetInstance().StartRoutine(StageRoad.Go(new StageVisit(drill, Drills, 1)));
        Player.Find("Marnie");
        Assert.Equal(3, Stage.Figures.Count(static figure => figure.Unit.IsFoe));
        Player.Press("skip");
        Player.Press("yes");
        Player.Find("outcome");
        Assert.Equal("The lamps are lit", Player.TextOf("outcome"));
    }

    /// <summary>Enters the lobby with a legion of lamp soldiers.</summary>
    private void EnterWithLegion(int level, int soldiers, params int[] commanders)
    {
        EnterLobby();
        ChangeAccount(account => GiveLegion(account, level, soldiers, commanders));
    }

    internal static void GiveLegion(UserDataObject account, int level, int soldiers, params int[] commanders)
    {
        account.corpsData = [new CorpsData { id = 1, level = level, amount = soldiers }];
        account.legionTeam = new() { ["t0"] = [.. commanders] };
        account.corpsOfLegion = [new CorpsOfLegionData { formation = 1, corps = [.. Enumerable.Repeat(1, soldiers)] }];
    }

    private void BeginWar()
    {
        CoroutineHub.GetInstance().StartRoutine(LegionWar.Start([new CorpsOfLegionData()], null, isAwaited: true));
        Player.WaitUntil("the march", static () => Legion?.isWar == true);
    }

    /// <summary>Attacks the first stronghold of the war.</summary>
    private void Attack()
    {
        CoroutineHub.GetInstance().StartRoutine(
            StageRoad.Go(new StageVisit(new LegionStage(LegionMissionType.War, legion: 0, mission: 101), War, 1)));
        Player.WaitUntil("an exchange", static () => Exchange > 1);
    }
}
