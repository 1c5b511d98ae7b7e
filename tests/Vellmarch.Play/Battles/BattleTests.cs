using System.Numerics;
using Vellmarch.Battle;
using Vellmarch.Battle.Rules;
using Vellmarch.Client.Battle.Hud;
using Vellmarch.Client.Battle.Stage;
using Vellmarch.Client.Lobby.Deploy;
using Vellmarch.Engine.Net;
using Vellmarch.Engine.World;
using Vellmarch.Session.Net;
using Vellmarch.Session.Storage;
using Vellmarch.Shared.Tables.Battle;
using Vellmarch.Skin;
using Vellmarch.Skin.Widgets;

namespace Vellmarch.Tests.Play;

public class BattleTests : PlayTest
{
    private const int Lunch = 9, WarmHands = 10;

    private sealed class BattleOnTime : TestPlay
    {
        public float Left { get; set; } = 60;

        public override float? TimeLeft => Left;
    }

    private static SceneController Stage => SceneController.ins!;

    private static StageBattle Battle => Stage.Battle;

    private static OrderHud Hud => (OrderHud)Stage.Hud;

    private static StageInputHandler Input => Stage.Input;

    private static UIBattleResult Result => SceneObject.Find("result")!.Get<UIBattleResult>()!;

    [Fact]
    public void Two_presses_within_a_frame_give_one_order()
    {
        EnterBattle();
        Input.Stay();
        Input.Stay();
        Player.WaitUntil("the order", static () => Battle.stageCommands.Count > 0);
        Player.Wait(1);
        Assert.Single(Battle.stageCommands);
        Assert.Empty(Complaints);
    }

    /// <summary>The bars move before the next picture, and a slow machine draws few.</summary>
    [Fact]
    public void The_field_lies_between_the_bars_again_after_the_window_was_narrow()
    {
        EnterBattle();
        Player.Frame = 0.1f;
        float usual = Stage.View.Camera.Angle;
        Screen.Resize(1024, 768);
        Player.Wait(1);
        Assert.NotEqual(usual, Stage.View.Camera.Angle);
        Screen.Resize(1280, 720);
        Player.Wait(1);
        Assert.Equal(usual, Stage.View.Camera.Angle);
    }

    [Fact]
    public void The_first_stage_is_played_to_its_end_and_counts()
    {
        EnterLobby(static account => account.items = [new() { id = Lunch, num = 1 }]);
        MarchOn();
        Player.Press("skip");
        Player.Find("end turn");
        Player.Press("skill 1");
        Assert.NotNull(Input.CurrentSkill);
        Player.Tap(Keys.Back);
        Assert.Null(Input.CurrentSkill);
        Player.Press("menu");
        Player.Press("unlock");
        Player.Press("yes");
        // The battle would wait for the menu.
        Player.WaitUntilGone("quest menu");
        while (!Player.Sees("outcome"))
        {
            Assert.True(Battle.gameState.TurnCount <= 13, "The battle does not end.");
            if (Player.Sees("skip"))
                Player.Press("skip");
            Player.Wait(0.5f);
        }
        Assert.True(
            Player.TextOf("outcome") == "The lamps are lit",
                $"turn {Battle.gameState.TurnCount}: " + string.Join(
                    ", ", Battle.Units.Select(static unit =>
                        $"{unit.Row?.name} {unit.Team} {unit.HP}/{unit.MaxHP} atk {unit.Attack} def {unit.Deffence} at {unit.gridPos}")));
        // The choice for this battle is none for the next ones.
        Assert.Equal(0, ClientFlag.Get("UseAutoPlay"));
        (int goldBefore, BattleGains promised) = (ClientData.instance.userData!.gold, Result.Gains);
        Assert.Contains(promised.Finds, static find => find is { IsSpecial: true, Goods.Kind: GoodsKind.Gem });

        // The first press shows all rewards at once, the second leads to the next stage.
        Player.Tap(Key.Space);
        Pointer.MoveTo(Player.Find("reward 1"));
        Player.WaitUntil("the slip about what was found", static () => DetailInfoPage.IsOpening);
        // After a press it stays.
        Player.Press("reward 1");
        Pointer.MoveTo(Player.Find("outcome"));
        Player.Step(2);
        Assert.True(DetailInfoPage.IsOpening);
        int friends = ClientData.instance.userData.friends!.Count;
        Player.Press("befriend");
        Keys.Type("Thank you!");
        Player.Press("be friends");
        Player.Press("ok");
        Player.Wait(1);
        Player.Tap(Key.Space);
        Player.Press("skip");
        Player.Find("to battle");
        Assert.Contains("1-2", UIFrameManager.GetPage<DeployPage>()!.Object.FindBelow("stage name")!.Get<Label>()!.Text);
        Assert.True(ClientData.instance.userData!.IsQuestPass(1, 1));
        Assert.Equal(friends + 1, ClientData.instance.userData.friends!.Count);
        Assert.Equal(goldBefore + promised.Gold, ClientData.instance.userData.gold);
        Assert.All(promised.Company, static one => Assert.Equal(
            one.After, ClientData.instance.GetUnit(one.Unit) is { } unit ? unit.GetRationalLv(unit.exp) : 0, 0.001f));
    }

    [Fact]
    public void A_recorded_battle_is_played_back_as_it_was()
    {
        EnterLobby();
        SystemConfig.instance.global["recording"] = "true";
        MarchOn();
        string fought = PlayOut();
        LocalFileHandler.instance.Save(LocalFileHandler.instance.Load("CmdList.js"), "TempCmdList.txt");
        GoHome();
        (SystemConfig.instance.global["recording"], SystemConfig.instance.global["playback"]) = ("false", "true");
        // The next stage would be another one.
        Player.Press("set out");
        Player.Press("to battle");
        Assert.Equal(fought, PlayOut());

        string PlayOut()
        {
            Player.WaitUntil("the battle", static () => SceneController.ins is not null);
            StageBattle battle = Battle;
            while (!Player.Sees("outcome"))
            {
                Assert.True(battle.gameState.TurnCount <= 13, "The battle does not end.");
                Stage.IsAuto = true;
                if (Player.Sees("skip"))
                    Player.Press("skip");
                Player.Wait(0.5f);
            }
            return $"{battle.HasWon} {battle.stageCommands.Count} "
                + string.Join(' ', battle.Units.Select(static unit => $"{unit.UnitID}:{unit.HP}:{unit.gridPos}"));
        }
    }

    [Fact]
    public void Only_a_drag_moves_the_map_and_not_the_way_to_a_press()
    {
        EnterBattle();
        Player.Wait(1);
        Vector3 before = Stage.View.Camera.Object.Position;
        Pointer.MoveTo(100, 60);
        Pointer.Press();
        Player.Step(2);
        Assert.Equal(before, Stage.View.Camera.Object.Position);
        Pointer.MoveTo(20, 60);
        Player.Step(2);
        Assert.NotEqual(before, Stage.View.Camera.Object.Position);
        Pointer.Release();
    }

    [Fact]
    public void Each_arrow_leads_one_cell_on_and_the_opposite_one_back_and_from_each_side_the_whole_field_is_seen()
    {
        EnterBattle();
        Point[] cells = Stage.Field.Cells;
        Point middle = cells.First(cell => Around(cell).All(cells.Contains)
            && Around(cell).Any(next => Stage.Field.PlaceOf(next).Y != Stage.Field.PlaceOf(cell).Y));
        for (int turn = 0; turn < 4; turn++)
        {
            Input.FocusedUnit!.gridPos = middle;
            Input.SelectUnitBypass(Input.FocusedUnit);
            List<Point> reached = [];
            foreach ((Key there, Key back) in ((Key, Key)[])
                [(Key.Up, Key.Down), (Key.Right, Key.Left), (Key.Down, Key.Up), (Key.Left, Key.Right)])
            {
                Player.Tap(there);
                reached.Add(Stage.Lookout.PointedAt!.Value);
                Player.Tap(back);
                Assert.Equal(middle, Stage.Lookout.PointedAt);
            }
            Assert.Equal(Around(middle).ToHashSet(), reached.ToHashSet());
            Assert.True(Level(reached[0]) - Level(reached[2]) is { X: > 0, Y: > 0 });
            Assert.True(Level(reached[1]) - Level(reached[3]) is { X: > 0, Y: < 0 });
            Stage.View.Tumble(1);
            Player.Wait(1);
            Assert.All(Stage.Field.Cells, cell =>
            {
                Vector2 seen = WorldAnchor.ToInterface(Stage.View.Camera, Stage.Field.PlaceOf(cell));
                Assert.True(Screen.Visible.Contains(seen) && !Stage.View.Covered().Any(bar => bar.Contains(seen)), $"{cell} at {seen}");
            });
        }

        static Vector2 Level(Point cell) => WorldAnchor.ToInterface(Stage.View.Camera, new Vector3(cell.X, 0, cell.Y));

        static IEnumerable<Point> Around(Point cell) =>
            [new(cell.X + 1, cell.Y), new(cell.X - 1, cell.Y), new(cell.X, cell.Y + 1), new(cell.X, cell.Y - 1)];
    }

    [Fact]
    public void A_chosen_skill_foretells_what_it_would_do_to_somebody_out_of_reach()
    {
        EnterBattle();
        Unit hero = Input.FocusedUnit!, foe = Battle.Units.First(static unit => unit.Side == GameState.Turn.Enemy);
        foe.gridPos = Stage.Field.Cells.Where(cell => cell.ManhattanDistance(hero.gridPos) == 3 && Battle.GetUnit(cell) is null)
            .MinBy(cell => WayOver(hero.gridPos, cell).Y);
        Stage.FigureOf(foe.UniqueBattleFieldID)!.Place(foe.gridPos);
        Pointer.MoveTo(WorldAnchor.ToInterface(Stage.View.Camera, Stage.Field.PlaceOf(hero.gridPos)));
        Player.Step(2);
        Player.Tap(Key.C);
        Assert.NotNull(Input.CurrentSkill);
        Player.Step(2);
        Assert.True(Hud.About.IsShown(), "The keys choose a skill without telling what it does.");
        Stage.View.Zooming(5);
        Player.Wait(1);
        Stage.View.LookAt(Stage.Field.PlaceOf(foe.gridPos), imm: true);
        Assert.StartsWith("-", Stage.FigureOf(foe.UniqueBattleFieldID)!.Panel.Forecast);
        Assert.False(Hud.Forecast.IsShown());

        Pointer.MoveTo(WorldAnchor.ToInterface(Stage.View.Camera, Stage.Field.PlaceOf(foe.gridPos)));
        Player.Wait(0.2f);
        Assert.True(Hud.Forecast.IsShown());
        Stage.View.ConfinedPanning(new Vector2(-500, 0));
        Player.Step(2);
        Assert.Equal(Screen.Visible, Screen.Visible.Join(Hud.Forecast.WorldBox));
        Assert.Equal(StageInputHandler.StageInputStates.SelectSkillTargetState, Input.State);
    }

    [Fact]
    public void The_forecast_counts_all_blows_of_a_skill()
    {
        const int TwoForOne = 15;
        EnterBattle();
        Unit hero = Input.FocusedUnit!, foe = Battle.Units.First(static unit => unit.Side == GameState.Turn.Enemy);
        (foe.MaxHP, foe.HP) = (5000, 5000);
        Hud.ShowForecast(hero, hero.gridPos, new EquipSkill(Battle.Rules.Tables.GetSkill(TwoForOne)!), foe.gridPos, [foe]);
        int damage = int.Parse(Hud.Forecast.Object.FindBelow("value")!.Get<Label>()!.Text);
        Assert.InRange(damage, 1, 999);
        Assert.Equal(
            Caption.Get("Battle_left", Numbers.Written(foe.HP - damage)), Hud.Forecast.Object.FindBelow("health")!.Get<GlassBar>()!.Text);
    }

    [Fact]
    public void Why_a_key_cannot_be_used_is_told_once_for_each_press()
    {
        EnterBattle();
        Input.FocusedUnit!.Skills[0].Num = 0;
        Hud.ShowActions();
        Player.Tap(Key.Right);
        Player.Tap(Key.Digit1);
        Point? pointed = Stage.Lookout.PointedAt;
        Player.Step(2);
        Assert.True(Hud.About.IsShown());
        Player.Tap(Key.Right);
        Player.Tap(Key.Left);
        Player.Step(2);
        Assert.Equal((pointed, false), (Stage.Lookout.PointedAt, Hud.About.IsShown()));
    }

    [Fact]
    public void The_help_of_a_partner_can_be_taken_by_key_on_the_way()
    {
        EnterBattle();
        Unit hero = Input.FocusedUnit!, partner = Battle.Units.First(unit => unit != hero && unit.IsFriendly(hero));
        (hero.supporterUnit, hero.supportBuffOn, partner.supportBuff) = (partner, true, 33);
        Point start = hero.gridPos;
        Player.Tap(Key.Right);
        Player.Tap(Key.Enter);
        Player.WaitUntil("the walk", static () => Input.HasWalked);
        Point there = Input.Standing;
        Player.Tap(Key.B);
        Player.Press("yes");
        Player.WaitUntil("the help", () => !hero.supportBuffOn);
        Assert.Contains(hero.buffs, static buff => buff.id == 33);
        Player.WaitUntil("the same companion's next order", () => Input.CanOrder && Input.FocusedUnit == hero);
        Assert.Equal((start, there), (hero.gridPos, Stage.FigureOf(hero.UniqueBattleFieldID)!.Unit.Cell));
    }

    [Fact]
    public void A_lost_battle_says_why_and_can_be_tried_again_for_a_gem()
    {
        EnterLobby();
        MarchOn();
        Player.Press("skip");
        Lose();
        Assert.Equal("1 turns have passed, and there is still something to do.", Player.TextOf("why"));
        Assert.Equal(Caption.Get("Battle_lostHint_turns"), Player.TextOf("hint"));
        (int gems, Unit foe) = (ClientData.instance.userData!.gem, Battle.Units.First(static unit => unit.Side == GameState.Turn.Enemy));
        foe.HP = 7;
        Player.Press("try again");
        Player.Press("yes");
        Player.WaitUntil("the price", () => ClientData.instance.userData.gem < gems);
        Player.Step(2);
        Assert.Contains("\"isOver\":false", SavedBattle.Read());
        Player.WaitUntil("another try", static () => Input.IsListening);
        Assert.Equal((gems - 1, 1, 7), (ClientData.instance.userData.gem, Battle.gameState.TurnCount, foe.HP));

        // Where a cell has to be reached, fights only cost time.
        Battle.questConditions.AddCondition(QuestConditionType.OccupySpot, 0, 0);
        Lose();
        Assert.Equal(Caption.Get("Battle_lostHint_way"), Player.TextOf("hint"));
        Player.Press("try again");
        Player.Press("yes");
        Player.WaitUntil("the last try", static () => Input.IsListening);

        // The last stage of a chapter gives no other try, but it says why as well. Far below its level, growing helps more than its idea.
        Battle.quest.miscFlag |= QuestObject.MiscFlag.NoRetry;
        (Battle.quest.defeatHint, Battle.quest.levels) = ("Go straight to the third chair.", [40]);
        Lose();
        Assert.StartsWith("Made for level 40", Player.TextOf("hint"));
        Assert.False(Player.Sees("try again"));
        Player.Press("go home");
        Player.WaitUntil("the lobby", static () => GlobalStates.currentMode == GlobalStates.Mode.LobbyMode);

        void Lose()
        {
            Player.WaitUntil("orders", static () => SceneController.ins?.Input.IsListening == true);
            Battle.gameState.TurnLimit = 1;
            Player.Press("end turn");
            Player.Press("yes");
            Player.Find("why");
        }
    }

    [Fact]
    public void Space_skips_the_turn_of_others_only_after_they_were_seen_to_move()
    {
        EnterBattle();
        Player.Press("end turn");
        Player.Press("yes");
        Player.Find("Skip ahead");
        Player.Tap(Key.Space);
        Assert.False(Stage.IsSkipping);
        Player.Find("Space: skip");
        Player.Tap(Key.Space);
        Assert.True(Stage.IsSkipping);
    }

    [Fact]
    public void A_stage_that_was_won_tells_no_story_again_at_any_difficulty()
    {
        EnterLobby(static account => (account.questProgress, account.questComplete) = (new() { ["1"] = 1 }, new() { ["1"] = [1, 1] }));
        CoroutineHub.GetInstance().StartRoutine(StageRoad.Go(new StageVisit(new QuestStage(), 1, 1, Difficulty: 1)));
        Player.WaitUntil("orders", static () => SceneController.ins?.Input.IsListening == true);
    }

    [Fact]
    public void A_company_left_to_itself_fights_alone_though_the_game_was_closed_in_the_opening_story()
    {
        EnterLobby(static account => account.items!.Add(new ObjectContainer { id = Lunch, num = 1 }));
        CoroutineHub.GetInstance().StartRoutine(StageRoad.Go(new StageVisit(new QuestStage(), 1, 1) { PlaysItself = true }));
        Player.Find("skip");
        StartGameAgain();
        Player.Press("begin");
        Player.Press("yes");
        Player.Press("skip");
        Player.WaitUntil("an order of the company's own", static () => Battle.stageCommands.Count > 0);
        Assert.Equal(0, ClientData.instance.GetItemNum(Lunch));
    }

    [Fact]
    public void Weather_that_comes_after_its_try_was_lost_is_left_out_of_the_next_one()
    {
        EnterLobby(static account => account.gem = 10);
        LateWeather line = new() { IsLate = true };
        Transfer.Route(line);
        Player.Patience = TimeSpan.FromMilliseconds(10);
        CoroutineHub.GetInstance().StartRoutine(StageRoad.Go(new StageVisit(new QuestStage(), 6000, 1)));
        Player.WaitUntil("orders", static () => SceneController.ins?.Input.IsListening == true);
        // The foes walk straight to the cells that the player has to guard.
        Player.Press("end turn");
        Player.Press("yes");
        Player.Press("try again");
        Player.Press("yes");
        Player.WaitUntil("another try", static () => Input.IsListening);
        line.IsLate = false;
        Player.Wait(2);
        SceneController.ins!.IsAuto = true;
        Player.WaitUntil("an order", static () => Battle.stageCommands[^1].type != StageCommand.CommandType.Retry);
        Assert.DoesNotContain(Battle.stageCommands, static order => order.type == StageCommand.CommandType.ServerEffects);
    }

    /// <summary>Holds back the answers to questions for the weather.</summary>
    private sealed class LateWeather() : DelegatingHandler(new SocketsHttpHandler())
    {
        public volatile bool IsLate;

        protected override async Task<HttpResponseMessage> SendAsync(HttpRequestMessage request, CancellationToken stop)
        {
            HttpResponseMessage reply = await base.SendAsync(request, stop);
            while (IsLate && request.RequestUri!.AbsolutePath == "/CommitMidBattle")
                await Task.Delay(5, stop);
            return reply;
        }
    }

    [Fact]
    public void Whoever_gives_up_is_back_at_the_inn_without_a_battle_to_go_on_with()
    {
        EnterBattle();
        Player.Press("menu");
        Player.Press("retreat");
        Player.Press("yes");
        Player.WaitUntil(
            "the lobby", static () => GlobalStates.currentMode == GlobalStates.Mode.LobbyMode && ClientData.instance.stageCache is null);
        Assert.False(ClientData.instance.userData!.IsQuestPass(1, 1));
    }

    [Fact]
    public void A_battle_that_is_won_cannot_be_given_up_while_the_server_takes_long_to_answer()
    {
        EnterBattle();
        WeakenFoes(Stage);
        bool isLate = false;
        Transfer.Route(new SpoiltLine(Trouble.Late)
        {
            Spoils = static path => path == "/CommitBattleResult", GoesOn = goesOn => Player.Frame = (isLate = goesOn) ? 1 : 0.05f,
        });
        Player.Limit = 300;
        Player.Patience = TimeSpan.FromMilliseconds(20);
        Player.WaitUntil("the victory", () => Player.Sees("The lamps are lit"));
        Player.Tap(Key.Escape);
        Player.WaitUntil("the report", () => isLate);
        Assert.False(Player.Sees("retreat"));
        Stage.AskRetreat();
        Player.Step(2);
        if (Player.Sees("yes"))
            Player.Press("yes");
        Assert.Equal("The lamps are lit", Player.TextOf("outcome"));
        Assert.True(Stored.IsQuestPass(1, 1));
    }

    [Fact]
    public void A_battle_takes_no_lunch_from_whoever_let_the_last_one_be_played()
    {
        EnterLobby(static account => account.items = [new() { id = Lunch, num = 2 }]);
        Player.Find("way on");
        ClientFlag.Set("UseAutoPlay", 1);
        CoroutineHub.GetInstance().StartRoutine(StageRoad.Go(new StageVisit(new QuestStage(), 1, 1)));
        Player.Press("skip");
        Player.WaitUntil("orders", static () => SceneController.ins?.Input.IsListening == true);
        Assert.Equal(2, Stored.GetItemCount(Lunch));
    }

    [Fact]
    public void A_victory_is_kept_when_the_game_is_closed_before_it_was_told()
    {
        EnterBattle();
        WeakenFoes(Stage);
        Player.WaitUntil("the last blow", static () => Battle.IsOver);

        // Nobody is asked whether to go on: a "no" would lose the victory.
        StartGameAgain();
        Player.Press("begin");
        Assert.Equal("The lamps are lit", Player.TextOf("outcome"));
        Assert.NotEqual(0, Result.Gains.Gold);

        // From here on there is no battle to resume.
        StartGameAgain();
        Player.Press("begin");
        Player.WaitUntil("the lobby knows", static () => GlobalStates.currentMode == GlobalStates.Mode.LobbyMode
            && ClientData.instance.userData?.IsQuestPass(1, 1) == true);
    }

    [Fact]
    public void The_story_of_a_first_victory_is_not_skipped_unasked_though_the_account_knows_of_the_victory()
    {
        EnterBattle();
        WeakenFoes(Stage);
        SpoiltLine line = new(Trouble.Unheard) { Spoils = static path => path == "/CommitBattleResult" };
        Transfer.Route(line);
        Player.WaitUntil("the lost answer", () => line.Spoilt.Count > 0);
        StartGameAgain();
        Transfer.Route(null);
        Player.Press("begin");
        Player.Find("outcome");
        Player.Tap(Key.Space);
        Player.Press("continue");
        Player.Find("skip");
        Player.Wait(0.5f);
        Player.Tap(Keys.Back);
        Player.Find("yes");
    }

    [Fact]
    public void Gifts_and_other_forms_have_their_keys()
    {
        const int Match = 18, Perhaps = 2026;
        EnterLobby(static account =>
        {
            account.items!.Add(new() { id = Match, num = 2 });
            account.units!.Add(new UnitObject { id = Perhaps });
            account.team!["t0"] = [Perhaps];
            account.talentList = [new Talent { unitName = "Perhaps", devotionPoint = 100 }];
        });
        MarchOn();
        Player.Press("skip");
        Player.WaitUntil("orders", static () => SceneController.ins?.Input.IsListening == true);
        Player.Press("gift");
        Assert.Equal(113, Input.CurrentSkill?.skill.id);
        Player.Tap(Key.G);
        Assert.Null(Input.CurrentSkill);

        Input.FocusedUnit!.changeCDTime = 0;
        Hud.ShowActions();
        Player.Tap(Key.F);
        // While a question is open, the battle does not get the keys.
        Player.Tap(Key.Space);
        Player.Tap(Keys.Back);
        Assert.Equal((Perhaps, true), (Input.FocusedUnit.UnitID, Input.IsListening));
        Player.Press("form");
        Player.Press("yes");
        Player.WaitUntil("the other form", static () => Input.IsListening && Battle.Units.Exists(static unit => unit.UnitID == 2058));
        Assert.Equal(1, Battle.GetItemNum(Battle.Units.First(static unit => unit.Side == GameState.Turn.Player), Match));
    }

    [Fact]
    public void Units_can_sing_call_lay_zones_and_let_others_go_first()
    {
        EnterLobby();
        MarchOn();
        Player.Press("skip");
        Player.Find("end turn");
        Unit[] team = [.. Battle.Units.Where(static unit => unit.Side == GameState.Turn.Player)];
        Unit singer = team[0];
        Use(singer, "Walking Song", singer.gridPos);
        Assert.Equal((singer, true), (Battle.AliveTactics.UseUnit, singer.IsActived));

        Point free = Stage.Field.Cells.First(cell => cell.ManhattanDistance(team[1].gridPos) == 1 && Battle.GetUnit(cell) is null);
        int count = Battle.Units.Count;
        Use(team[1], "Call Lampling", free);
        Assert.Equal((count + 1, 4101), (Battle.Units.Count, Battle.GetUnit(free)?.UnitID));

        Unit foe = Battle.Units.First(static unit => unit.Side == GameState.Turn.Enemy);
        team[2].gridPos = Stage.Field.Cells.First(cell => cell.ManhattanDistance(foe.gridPos) == 2 && Battle.GetUnit(cell) is null);
        Use(team[2], "Mud Trap", foe.gridPos);
        Assert.Equal(1, foe.GetBuffStack(16));

        Battle.SetMorale(0, 50);
        team[3].gridPos = Stage.Field.Cells.First(cell => cell.ManhattanDistance(singer.gridPos) == 1 && Battle.GetUnit(cell) is null);
        Use(team[3], "Lead", singer.gridPos);
        Assert.Equal((false, 20), (singer.IsActived, Battle.GetMorale(0)));
    }

    [Fact]
    public void Two_clicks_on_a_foe_walk_up_and_strike_and_until_then_the_way_can_be_taken_back()
    {
        EnterBattle();
        Unit unit = Input.FocusedUnit!, foe = Battle.Units.Where(static other => other.Side == GameState.Turn.Enemy)
            .MinBy(other => other.gridPos.ManhattanDistance(unit.gridPos))!;
        Point home = unit.gridPos;
        Input.CellClicked(foe.gridPos);
        Player.WaitUntil("the way", static () => Input.IsListening && Input.CurrentSkill != null);
        Assert.Equal((1, home), (Input.Standing.ManhattanDistance(foe.gridPos), unit.gridPos));
        Player.Tap(Keys.Back);
        Assert.Equal(Caption.Get("Battle_walked", Hud.NameOf(unit.UniqueBattleFieldID)), Hud.Hint.Text);
        Player.Tap(Keys.Back);
        Assert.Equal((home, false), (Input.Standing, unit.IsActived));

        Input.CellClicked(foe.gridPos);
        Player.WaitUntil("the way", static () => Input.IsListening && Input.CurrentSkill != null);
        Input.CellClicked(foe.gridPos);
        Player.WaitUntil("the blow", static () => Input.IsListening && Input.CurrentSkill is null);
        Assert.True(unit.IsActived);
    }

    [Fact]
    public void Whoever_has_walked_to_the_goal_is_told_to_stay_there()
    {
        EnterBattle();
        Unit unit = Input.FocusedUnit!;
        Point goal = Stage.Field.Cells.First(cell => cell.ManhattanDistance(unit.gridPos) == 1 && Battle.CanWalk(unit, cell));
        Battle.questConditions.AddCondition(QuestConditionType.OccupySpot, goal.X, goal.Y);
        Input.CellClicked(goal);
        Player.WaitUntil("the walk", () => Input.IsListening && Input.Standing == goal);
        Assert.Equal(Caption.Get("Battle_walked", Hud.NameOf(unit.UniqueBattleFieldID)), Hud.Hint.Text);
    }

    [Fact]
    public void A_foe_can_be_clicked_behind_a_friend_who_has_acted_and_one_out_of_reach_says_so()
    {
        EnterBattle();
        Unit friend = Input.FocusedUnit!;
        Input.Stay();
        Player.WaitUntil("the next one", () => Input.IsListening && Input.FocusedUnit != friend);
        Unit hero = Input.FocusedUnit!;
        Unit[] foes = [.. Battle.Units.Where(static unit => unit.Side == GameState.Turn.Enemy)];
        Unit far = foes.MaxBy(foe => foe.gridPos.ManhattanDistance(hero.gridPos))!, near = foes.First(foe => foe != far);
        // On the screen, the friend stands right in front of the foe.
        (near.gridPos, friend.gridPos) = Stage.Field.Cells
            .Where(cell => cell.ManhattanDistance(hero.gridPos) is 2 or 3 && Battle.GetUnit(cell) is null)
            .SelectMany(cell => Stage.Field.Cells.Where(front => front != cell && Battle.GetUnit(front) is null)
                .Select(front => (Cell: cell, Front: front)))
            .Where(pair => WayOver(pair.Cell, pair.Front).Y < 0)
            .MinBy(pair => 3 * Math.Abs(WayOver(pair.Cell, pair.Front).X) - WayOver(pair.Cell, pair.Front).Y);
        foreach (Unit moved in (Unit[])[near, friend])
            Stage.FigureOf(moved.UniqueBattleFieldID)!.Place(moved.gridPos);
        Input.SelectUnitBypass(hero);
        Player.Wait(1);
        Stage.View.LookAt(Stage.Field.PlaceOf(near.gridPos), imm: true);
        Player.Step(2);

        Vector2 feet = WorldAnchor.ToInterface(Stage.View.Camera, Stage.Field.PlaceOf(near.gridPos));
        Assert.True(Stage.FigureOf(friend.UniqueBattleFieldID)!.IsAt(feet, Stage.View.Camera));
        Pointer.MoveTo(feet);
        Player.Step(2);
        Assert.Equal(near.gridPos, Input.CellPointedAt);
        Pointer.MoveTo(Stage.FigureOf(near.UniqueBattleFieldID)!.Panel.WorldBox.Center);
        Assert.Equal(near.gridPos, Input.CellPointedAt);

        string outOfReach = Caption.Get("Battle_outOfReach", Hud.NameOf(hero.UniqueBattleFieldID));
        Input.SelectSkill(hero.Skills[0]);
        Input.CellClicked(far.gridPos);
        Assert.Equal((null, outOfReach), (Input.CurrentSkill, Hud.Hint.Text));
        Input.CellClicked(far.gridPos);
        Assert.Equal((far, hero, outOfReach), (Input.FocusedUnit, Input.Baffled, Hud.Hint.Text));
        Input.CellClicked(near.gridPos);
        Player.WaitUntil("the aim", static () => Input.IsListening && Input.CurrentSkill != null);
        Assert.Equal((hero, near.gridPos), (Input.FocusedUnit, Input.TargetedCell));
    }

    [Fact]
    public void A_skill_that_falls_short_of_a_foe_is_named_with_the_one_that_reaches_them()
    {
        const int shingle = 2016;
        EnterBattle();
        Unit archer = Battle.Units.First(static unit => unit.UnitID == shingle);
        Unit foe = Battle.Units.First(static unit => unit.Side == GameState.Turn.Enemy);
        EquipSkill plain = archer.Skills[0], far = archer.Skills[1];
        Point place = Stage.Field.Cells.First(cell => Battle.GetUnit(cell) is null && !Reaches(plain, cell) && Reaches(far, cell));
        Stage.FigureOf(foe.UniqueBattleFieldID)!.Place(place);
        Input.SelectUnitBypass(archer);
        Input.SelectSkill(plain);
        Input.CellClicked(place);
        Assert.Equal("Plain Arrow does not reach them this turn, but Roof Shot does.", Hud.Hint.Text);

        bool Reaches(EquipSkill skill, Point cell)
        {
            foe.gridPos = cell;
            return new Choices(Battle, archer, archer.gridPos, skill).Strikes.ContainsKey(cell);
        }
    }

    [Fact]
    public void A_press_on_whom_the_game_has_selected_keeps_them_and_the_next_one_deselects_them()
    {
        EnterBattle();
        Unit first = Input.FocusedUnit!;
        Input.Stay();
        Player.WaitUntil("the next one", () => Input.IsListening && Input.FocusedUnit != first);
        Unit next = Input.FocusedUnit!;
        int place = Stage.Figures.Select(static figure => figure.Unit).Where(static unit => unit.Side == GameState.Turn.Player)
            .OrderBy(static unit => unit.ID).ToList().FindIndex(unit => unit.ID == next.UniqueBattleFieldID);
        Widget card = Hud.Order.Object.FindBelow($"unit {place}")!.Get<Widget>()!;
        Player.Press(card);
        Assert.Equal((next, true), (Input.FocusedUnit, Input.IsCommanded));
        // A double click means the same once.
        Pointer.Click(card);
        Player.Step(2);
        Assert.Equal(next, Input.FocusedUnit);
        Player.Press(card);
        Assert.Null(Input.FocusedUnit);
        Player.Press(card);
        Assert.Equal(next, Input.FocusedUnit);
    }

    [Fact]
    public void Chests_that_foes_have_taken_are_no_longer_shown_as_if_they_could_be_found()
    {
        EnterBattle();
        Assert.True(Hud.Chests.IsShown());
        Unit thief = Battle.Units.First(static unit => unit.Side == GameState.Turn.Enemy);
        Battle.Chests.Clear();
        Battle.Chests.Add(thief.gridPos);
        thief.moveSpeed = 0;
        Input.EndTurn();
        Player.Press("yes");
        Player.WaitUntil("the theft", static () => Battle.Chests.Count == 0);
        Player.WaitUntil("the next turn", static () => Input.IsListening);
        Assert.False(Hud.Chests.IsShown());
    }

    [Fact]
    public void Healers_can_choose_themselves_in_front_of_a_friend()
    {
        EnterBattle();
        Unit healer = Input.FocusedUnit!, friend = Battle.Units.First(unit => unit != healer && unit.Side == GameState.Turn.Player);
        PointAtBoth(healer, healer, friend);
        Assert.Equal(healer.gridPos, Input.CellPointedAt);
    }

    [Fact]
    public void A_cure_is_meant_for_the_friend_and_not_for_the_foe_before_them()
    {
        EnterBattle();
        Unit healer = Input.FocusedUnit!, friend = Battle.Units.First(unit => unit != healer && unit.Side == GameState.Turn.Player),
            foe = Battle.Units.First(static unit => unit.Side == GameState.Turn.Enemy);
        healer.moveSpeed = 9;
        PointAtBoth(healer, foe, friend);
        Assert.Equal(friend.gridPos, Input.CellPointedAt);
        Player.Tap(Keys.Back);
        Assert.Equal(foe.gridPos, Input.CellPointedAt);
    }

    /// <summary>Chooses a cure, and points at where one unit stands before another.</summary>
    private void PointAtBoth(Unit healer, Unit front, Unit behind)
    {
        Point[] free = [.. Stage.Field.Cells.Where(static cell => Battle.GetUnit(cell) is null)];
        (behind.gridPos, front.gridPos) = free.SelectMany(cell => free.Select(front => (Cell: cell, Front: front)))
            .Where(static pair => WayOver(pair.Cell, pair.Front).Y < 0)
            .MinBy(static pair => 3 * Math.Abs(WayOver(pair.Cell, pair.Front).X) - WayOver(pair.Cell, pair.Front).Y);
        foreach (Unit moved in (Unit[])[front, behind])
            Stage.FigureOf(moved.UniqueBattleFieldID)!.Place(moved.gridPos);
        EquipSkill heal = new(ClientData.Tables.battleTables.Skills.First(static skill => skill.id == WarmHands));
        healer.Skills.Add(heal);
        Input.SelectUnitBypass(healer);
        Input.SelectSkill(heal);
        Player.Wait(1);
        Stage.View.LookAt(Stage.Field.PlaceOf(front.gridPos), imm: true);
        Player.Step(2);

        Vector2 feet = WorldAnchor.ToInterface(Stage.View.Camera, Stage.Field.PlaceOf(behind.gridPos));
        Assert.All((Unit[])[front, behind], unit => Assert.True(Stage.FigureOf(unit.UniqueBattleFieldID)!.IsAt(feet, Stage.View.Camera)));
        Pointer.MoveTo(feet);
        Player.Step(2);
    }

    [Fact]
    public void A_battle_goes_on_where_it_was_when_the_game_was_closed()
    {
        EnterBattle();
        Unit done = Input.FocusedUnit!;
        Player.Press("stay");
        Player.WaitUntil("the next one", () => Input.IsListening && Input.FocusedUnit != done);
        Battle.Units.First(static unit => unit.Side == GameState.Turn.Enemy).HP = 7;
        Battle.SetMorale(0, 40);
        Use(Input.FocusedUnit!, "Walking Song", Input.Standing);
        Assert.NotNull(Stage.Visit.Ally);
        (string left, string way, string turn) = (Json.Write(Battle.Save()), Json.Write(Stage.Visit), Player.TextOf("turn"));

        StartGameAgain();
        Player.Press("begin");
        Player.Press("yes");
        Player.WaitUntil("orders", static () => SceneController.ins?.Input.IsListening == true);
        Assert.Equal((left, way), (Json.Write(Battle.Save()), Json.Write(Stage.Visit)));
        Assert.Equal((turn, 40), (Player.TextOf("turn"), Stage.MoraleOf(GameState.Turn.Player)));
        Assert.All(
            Battle.Units, unit => Assert.Equal((unit.gridPos, unit.HP, unit.IsActived),
                Stage.FigureOf(unit.UniqueBattleFieldID)!.Unit is var seen ? (seen.Cell, seen.HP, seen.IsActived) : default));
    }

    [Fact]
    public void A_stage_with_a_clock_is_lost_when_time_is_up_and_another_try_has_all_of_it()
    {
        const int Limit = 20;
        EnterLobby();
        QuestObject.GetQuestObject(1, 1)!.timeLimitSec = Limit;
        StageRoad.Enter(new StageVisit(new TestPlay(), 1, 1));
        Player.WaitUntil("orders", static () => SceneController.ins?.Input.IsListening == true);
        Player.Wait(Limit);
        Assert.Equal("Time is up.", Player.TextOf("why"));
        Player.Press("try again");
        Player.WaitUntil("another try", static () => Input.IsListening);
        Player.Wait(Limit / 2);
        // Nobody can play while the machine sleeps.
        Clock.LongestFrame = 0.1f;
        Loop.Step(3600);
        Player.Wait(1);
        Assert.True(Input.IsListening && Hud.Time.IsShown());
        Player.Wait(Limit / 2);
        Assert.Equal("Time is up.", Player.TextOf("why"));
    }

    [Fact]
    public void A_friend_who_has_lent_their_own_figure_keeps_their_face_and_name_also_in_defeat()
    {
        const int Man = 1000;
        AvatarObject look = new() { name = "Them", UID = "them", gender = 1, hairID = 2, faceID = 1, clothesID = 1 };
        UserDataObject friend = new() { UID = look.UID, units = [new UnitObject { id = Man, userID = look.UID }] };
        EnterLobby();
        QuestObject.GetQuestObject(1, 1)!.timeLimitSec = 1;
        StageRoad.Enter(new StageVisit(new TestPlay(), 1, 1)
        {
            Ally = new StageParty.Other(friend, look, [Man], []), AllyIsFriend = true,
        });
        Player.Find("try again");
        Assert.Contains("Them", Battle.Units.Select(static unit => Hud.NameOf(unit.UniqueBattleFieldID)));
        GoodsFrame[] faces = [.. SceneObject.Find("defeat")!.GetAllBelow<GoodsFrame>()];
        Player.WaitUntil("their own face", () => faces.Count(face => face.Picture == UnitPhoto.Of(look)) == 1);
    }

    [Fact]
    public void A_battle_whose_time_runs_out_behind_the_curtain_still_shows_its_end()
    {
        BattleOnTime kind = BeginOnTime();
        Player.Press("end turn");
        Player.Press("yes");
        Player.WaitUntil("the others", static () => Stage.ShownTurn != GameState.Turn.Player);
        Stage.SkipAITurn();
        Player.WaitUntil("the curtain", static () => Clock.Scale > 2);
        kind.Left = 0;
        Player.Press("go home");
    }

    [Fact]
    public void Nobody_is_asked_any_more_whether_to_give_up_a_battle_that_is_over()
    {
        BattleOnTime kind = BeginOnTime();
        Player.Press("menu");
        Player.Press("retreat");
        Player.Find("yes");
        kind.Left = 0;
        Player.WaitUntilGone("yes");
        Player.Press("go home");
    }

    private BattleOnTime BeginOnTime()
    {
        BattleOnTime kind = new();
        EnterLobby();
        StageRoad.Enter(new StageVisit(kind, 1, 1));
        Player.WaitUntil("orders", static () => SceneController.ins?.Input.IsListening == true);
        return kind;
    }

    [Fact]
    public void A_unit_that_was_pushed_meanwhile_is_led_from_where_it_stands_now()
    {
        EnterBattle();
        Unit unit = Input.FocusedUnit!;
        Player.Press("end turn");
        Player.Press("yes");
        Player.WaitUntil("the others", static () => !Input.IsListening);
        unit.gridPos = unit.lastGridPos = Stage.Field.Cells.First(static cell => Battle.GetUnit(cell) is null);
        Player.WaitUntil("the next turn", static () => Input.IsListening);
        Assert.Equal((unit, unit.gridPos), (Input.FocusedUnit, Input.Standing));
    }

    [Fact]
    public void The_end_of_a_turn_costs_no_action_but_a_walk_before_it_does()
    {
        EnterBattle();
        GameState state = Battle.gameState;
        state.SetPlayerActionData(remain: 5, restore: 3);
        EndTurn();
        Assert.Equal(8, state.playerActionRemain);

        (Unit unit, Point start) = (Input.FocusedUnit!, Input.Standing);
        Point goal = Stage.Field.Cells.First(cell => cell.ManhattanDistance(start) == 1 && Battle.CanWalk(unit, cell));
        Input.CellClicked(goal);
        Player.WaitUntil("the walk", () => Input.IsListening && Input.Standing == goal);
        EndTurn();
        Assert.Equal((10, goal), (state.playerActionRemain, unit.gridPos));

        void EndTurn()
        {
            int turn = state.TurnCount;
            Player.Press("end turn");
            Player.Press("yes");
            Player.WaitUntil("the next turn", () => state.TurnCount > turn && Input.IsListening);
        }
    }

    [Fact]
    public void Nobody_stands_in_a_giant_and_it_can_be_struck_at_its_edge()
    {
        EnterLobby();
        StageRoad.Enter(new StageVisit(new TestPlay(), 1, 6));
        Player.WaitUntil("orders", static () => SceneController.ins?.Input.IsListening == true);
        Unit giant = Battle.Units.Single(static unit => unit.size == 3);
        Battle.Units.ForEach(static unit => unit.HP = unit.MaxHP *= 10);
        int health = giant.HP;
        Stage.IsAuto = true;
        while (Battle.gameState.TurnCount < 5)
        {
            Player.Wait(0.5f);
            Point[] taken = [.. Battle.Units.SelectMany(static unit => Stage.Field.Cells.Where(unit.Covers))];
            Assert.Distinct(taken);
        }
        Assert.True(giant.HP < health);
    }

    /// <summary>The direction from one cell to another on the screen.</summary>
    private static Vector2 WayOver(Point from, Point to) =>
        WorldAnchor.ToInterface(Stage.View.Camera, Stage.Field.PlaceOf(to))
            - WorldAnchor.ToInterface(Stage.View.Camera, Stage.Field.PlaceOf(from));

    private void Use(Unit unit, string name, Point target)
    {
        EquipSkill skill = new(ClientData.Tables.battleTables.Skills.First(one => one.IDName == name));
        unit.Skills.Add(skill);
        Player.WaitUntil("orders", static () => SceneController.ins?.Input.IsListening == true);
        Input.SelectUnitBypass(unit);
        Input.SelectSkill(skill);
        Input.CellClicked(target);
        Player.Wait(0.2f);
        Input.CellClicked(target);
        Player.WaitUntil(name, () => Input.IsListening && Input.FocusedUnit != unit);
    }
}
