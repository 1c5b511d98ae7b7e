using System.Numerics;
using Vellmarch.Battle;
using Vellmarch.Battle.Rules;
using Vellmarch.Client.Battle.Actions;
using Vellmarch.Client.Battle.Field;
using Vellmarch.Client.Battle.Hud;
using Vellmarch.Client.Battle.Stage;
using Vellmarch.Client.Stories;
using Vellmarch.Engine.World;
using Vellmarch.Shared.Rules;
using Vellmarch.Shared.Tables.Battle;
using Vellmarch.Skin.Widgets;

namespace Vellmarch.Tests.Play;

/// <summary>What pointer and keys do in a battle: no press is lost, and none does what was not meant.</summary>
public class BattleHandTests : PlayTest
{
    private static SceneController Stage => SceneController.ins!;

    private static StageInputHandler Input => Stage.Input;

    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void A_second_press_on_a_foe_counts_though_the_unit_still_walks(bool byKeys)
    {
        EnterBattle();
        (Unit unit, Unit foe) = StandApart(4);
        Action press = byKeys ? static () => Keys.Tap(Key.Enter) : Click;
        if (byKeys)
            WalkCursorTo(foe.gridPos);
        else
            Pointer.MoveTo(WorldAnchor.ToInterface(Stage.View.Camera, Stage.Field.PlaceOf(foe.gridPos)));
        Player.Step(2);
        press();
        Player.WaitUntil("the walk", static () => Input.IsOnTheWay);
        Assert.Equal("On the way", Stage.Hud.Hint.Text);
        Player.Wait(0.2f);
        press();
        Player.Step(2);
        Assert.True(Input.IsOnTheWay, "The unit has arrived too early for this test.");
        Player.WaitUntil("the blow", static () => Stage.Battle.stageCommands.Count > 0);
        Assert.Equal(
            [StageCommand.CommandType.Move, StageCommand.CommandType.Skill], Stage.Battle.stageCommands.Select(static order => order.type));
        Assert.True(unit.IsActived);
    }

    /// <summary>The panels over units make room for each other when somebody walks.</summary>
    [Fact]
    public void A_second_press_counts_though_the_panel_that_was_pressed_has_moved()
    {
        EnterBattle();
        (Unit unit, Unit foe) = StandApart(4);
        UnitPanel panel = Stage.FigureOf(foe.UniqueBattleFieldID)!.Panel;
        Pointer.MoveTo(panel.WorldBox.Center);
        Player.Step(2);
        Click();
        Player.WaitUntil("the aim", static () => Input is { IsListening: true, IsTargetKept: true });
        panel.Lift += 70;
        Player.Step();
        Assert.False(panel.WorldBox.Contains(Pointer.Position));
        Click();
        Player.WaitUntil("the blow", () => unit.IsActived);
    }

    [Theory, InlineData("move"), InlineData("click"), InlineData("skill")]
    public void A_pointer_that_was_left_on_a_foe_points_at_nothing_until_it_is_used(string use)
    {
        EnterBattle();
        (Unit unit, Unit foe) = StandApart(1);
        foe.MaxHP = foe.HP *= 100;
        Pointer.MoveTo(WorldAnchor.ToInterface(Stage.View.Camera, Stage.Field.PlaceOf(foe.gridPos)));
        Player.Step(2);
        Click();
        Player.WaitUntil("the aim", static () => Input is { IsListening: true, IsTargetKept: true });
        Click();
        Player.WaitUntil("the next one", () => Input.IsListening && Input.FocusedUnit != unit);
        Player.Wait(1);
        Assert.Null(Stage.Lookout.PointedAt);
        if (use == "move")
            Pointer.MoveTo(Pointer.Position + new Vector2(6, 0));
        else if (use == "click")
            Click();
        else
            Keys.Tap(Key.Digit1);
        Player.Step(2);
        Assert.Equal(foe.gridPos, Stage.Lookout.PointedAt);
    }

    [Fact]
    public void A_double_click_on_a_key_neither_undoes_itself_nor_gives_the_next_unit_an_order()
    {
        EnterBattle();
        PressTwice("skill 1");
        Assert.NotNull(Input.CurrentSkill);
        Player.Tap(Keys.Back);
        Unit unit = Input.FocusedUnit!;
        Player.Press("stay");
        Player.WaitUntil("the next one", () => Input.IsListening && Input.FocusedUnit != unit);
        Click();
        Player.Wait(0.6f);
        Assert.Single(Stage.Battle.stageCommands);
        Player.Press("stay");
        Player.WaitUntil("the next order", static () => Stage.Battle.stageCommands.Count == 2);
    }

    [Theory, InlineData(6, 0.2f), InlineData(12, 0.08f)]
    public void Quick_clicks_on_an_order_give_the_next_unit_none_and_a_calm_one_does(int clicks, float pause)
    {
        EnterBattle();
        Player.Press("speed 4");
        // The first unit has more keys than the others.
        Player.Press("stay");
        Player.WaitUntil("the next one", static () => Input.IsListening);
        (Unit unit, Unit foe) = StandApart(1);
        foe.MaxHP = foe.HP *= 100;
        Input.CellClicked(foe.gridPos);
        Player.WaitUntil("the aim", static () => Input is { IsListening: true, IsTargetKept: true });
        Player.Press("confirm");
        for (int i = 1; i < clicks; i++)
        {
            Click();
            Player.Wait(pause);
        }
        Assert.Equal((true, 2), (Input.IsListening && Input.FocusedUnit != unit, Stage.Battle.stageCommands.Count));
        Player.Wait(0.5f);
        Click();
        Player.Step(2);
        Assert.Equal(3, Stage.Battle.stageCommands.Count);
    }

    [Fact]
    public void A_key_of_the_interface_counts_though_the_unit_still_walks()
    {
        EnterBattle();
        Unit unit = Input.FocusedUnit!;
        Point goal = Stage.Field.Cells.Where(cell => Stage.Battle.CanWalk(unit, cell)).MaxBy(cell => cell.ManhattanDistance(unit.gridPos));
        Input.CellClicked(goal);
        Player.WaitUntil("the walk", static () => Input.IsOnTheWay);
        Player.Press("stay");
        Assert.True(Input.IsOnTheWay, "The unit has arrived too early for this test.");
        Player.WaitUntil("the order", () => unit.IsActived);
        Assert.Equal(goal, unit.gridPos);
    }

    /// <summary>Whoever plays by keys ends each turn like that.</summary>
    [Fact]
    public void A_question_that_the_player_has_called_can_be_answered_at_once()
    {
        EnterBattle();
        Player.Wait(2);
        Player.Tap(Key.Space);
        Player.Wait(0.6f);
        Assert.True(MessageBox.instance!.showing);
        Keys.Tap(Key.Enter);
        Player.Step(2);
        Assert.False(MessageBox.instance.showing);
    }

    /// <summary>Banners come twice a round, and whoever knows them does not wait.</summary>
    [Theory]
    [InlineData("companion")]
    [InlineData("skill")]
    [InlineData("end turn")]
    [InlineData("space")]
    public void What_is_pressed_while_the_players_turn_is_announced_ends_that_and_counts(string what)
    {
        AwaitAnnouncement();
        Unit last = Stage.Battle.Ready.Last();
        double begun = Clock.Time;
        switch (what)
        {
            case "companion":
                Pointer.MoveTo(WorldAnchor.ToInterface(Stage.View.Camera, Stage.Field.PlaceOf(last.gridPos) + new Vector3(0, 0.5f, 0)));
                Player.Step();
                Click();
                break;
            case "end turn":
                Player.Press("end turn");
                break;
            default:
                Keys.Tap(what == "skill" ? Key.Digit1 : Key.Space);
                break;
        }
        Player.WaitUntil("the first order", static () => Input.IsListening);
        Player.Wait(0.1f);
        Assert.InRange(Clock.Time - begun, 0, 0.6f);
        Assert.Equal(
            (what == "companion", what == "skill", what == "end turn"),
            (Input.FocusedUnit == last, Input.CurrentSkill is not null, MessageBox.instance!.showing));
    }

    /// <summary>A press on the key that skips the others' turn may be a double click.</summary>
    [Theory, InlineData(false), InlineData(true)]
    public void As_a_turn_begins_the_last_place_of_the_pointer_rests_only_after_a_press_just_now(bool isBusy)
    {
        EnterBattle();
        Player.Press("end turn");
        Player.Press("yes");
        Player.WaitUntil("the others' turn", static () => Stage.ShownTurn != GameState.Turn.Player);
        Player.Wait(1);
        while (Stage.ShownTurn != GameState.Turn.Player)
        {
            if (isBusy)
                Click();
            Player.Step();
        }
        Assert.Equal(isBusy, Pointer.IsResting);
    }

    /// <summary>Nobody has been sent there.</summary>
    [Fact]
    public void A_foe_whose_portrait_is_pressed_is_not_out_of_anybodys_reach()
    {
        EnterBattle();
        Player.Wait(1);
        Unit friend = Stage.Battle.Ready.Last();
        Input.CellClicked(friend.gridPos);
        Assert.Equal(friend, Input.FocusedUnit);
        Stage.Hud.Object.GetAllBelow<BattleThumbnail>().First(static card => card.Liquid == GameState.Turn.Enemy.Liquid()).Clicked!();
        Unit foe = Input.FocusedUnit!;
        Assert.Equal((GameState.Turn.Enemy, null), (foe.Side, Input.Baffled));
        Input.SelectUnitBypass(friend);
        Input.CellClicked(foe.gridPos);
        Assert.Equal(
            (friend, Caption.Get("Battle_outOfReach", Stage.Hud.NameOf(friend.UniqueBattleFieldID))),
            (Input.Baffled, Stage.Hud.Hint.Text));
    }

    [Fact]
    public void After_a_look_at_a_foe_whoever_was_selected_as_the_turn_began_strikes()
    {
        EnterBattle();
        Unit unit = Input.FocusedUnit!;
        Player.Press("stay");
        Player.WaitUntil("the next one", () => Input.IsListening && Input.FocusedUnit != unit);
        Input.CellClicked(unit.gridPos);
        Unit[] foes = [.. Stage.Battle.Units.Where(static one => one.Side == GameState.Turn.Enemy)];
        Array.ForEach(foes, static foe => foe.moveSpeed = 0);
        Player.Press("end turn");
        Player.Press("yes");
        Player.WaitUntil("the next turn", static () => Stage.Battle.gameState.TurnCount == 2 && Input.IsListening);
        Assert.Equal((unit, true), (Input.FocusedUnit, Input.IsCommanded));
        (foes[0].gridPos, unit.moveSpeed) = (Stage.Field.Cells
            .First(cell => cell.ManhattanDistance(unit.gridPos) == 1 && Stage.Battle.GetUnit(cell) is null), 1);
        Input.CellClicked(foes.MaxBy(foe => foe.gridPos.ManhattanDistance(unit.gridPos))!.gridPos);
        Input.CellClicked(foes[0].gridPos);
        Player.WaitUntil("the aim", static () => Input.IsListening && Input.CurrentSkill is not null);
        Assert.Equal((unit, foes[0].gridPos), (Input.FocusedUnit, Input.TargetedCell));
    }

    /// <summary>Nobody knows yet who would walk there.</summary>
    [Theory, InlineData(false), InlineData(true)]
    public void Clicks_beside_the_companions_only_end_the_announcement(bool onFoe)
    {
        AwaitAnnouncement();
        Unit unit = Stage.Battle.Ready.First(), foe = Stage.Battle.Units.First(static one => one.Side == GameState.Turn.Enemy);
        Point goal = onFoe ? foe.gridPos : Stage.Field.Cells.Where(cell => Stage.Battle.CanWalk(unit, cell))
            .MaxBy(cell => cell.ManhattanDistance(unit.gridPos));
        Pointer.MoveTo(WorldAnchor.ToInterface(Stage.View.Camera, Stage.Field.PlaceOf(goal)));
        for (int i = 0; i < 2; i++)
        {
            Pointer.Press();
            Player.Step(3);
            Pointer.Release();
            Player.Step(3);
        }
        Player.WaitUntil("the first order", static () => Input.IsListening);
        Player.Wait(1);
        Assert.Equal(
            (false, StageInputHandler.StageInputStates.FocusTeamMemberState), (Input.HasWalked || Input.IsOnTheWay, Input.State));
        Click();
        Player.WaitUntil("the walk", static () => Input.HasWalked);
    }

    /// <summary>Double clicks, keys on the way, questions that are left open: there is always a way on.</summary>
    [Theory, InlineData(1), InlineData(2)]
    public void After_whatever_was_pressed_a_companion_can_still_get_an_order(int seed)
    {
        Key[] keys = [Key.Tab, Key.Digit1, Key.Digit2, Key.C, Key.G, Key.Enter, Key.Enter, Key.Space, Key.Escape, Key.Up, Key.Left];
        EnterBattle();
        Stage.Battle.Units.ForEach(static unit => unit.HP = unit.MaxHP *= 100);
        Random random = new(seed);
        for (int i = 0; i < 150; i++)
        {
            if (random.Next(3) == 0)
            {
                Keys.Tap(keys[random.Next(keys.Length)]);
            }
            else
            {
                Point[] cells = random.Next(2) == 0 ? Stage.Field.Cells : [.. Stage.Battle.Units.Select(static unit => unit.gridPos)];
                Point cell = cells[random.Next(cells.Length)];
                Pointer.MoveTo(WorldAnchor.ToInterface(Stage.View.Camera, Stage.Field.PlaceOf(cell)));
                Click();
            }
            Player.Step(random.Next(12));
        }
        Player.WaitUntil("the field", static () =>
        {
            if (StageHold.IsHeld)
                Keys.Tap(Key.Escape);
            return Input.CanOrder && !StageHold.IsHeld;
        });
        Player.Tap(Key.Tab);
        int orders = Stage.Battle.stageCommands.Count;
        Player.Press("stay");
        Player.WaitUntil("the order", () => Stage.Battle.stageCommands.Count > orders);
    }

    [Fact]
    public void Any_key_ends_what_a_victory_only_shows()
    {
        EnterBattle();
        SceneController stage = Stage;
        Player.WaitUntil("the cheers", () =>
        {
            WeakenFoes(stage);
            return stage.Hud.Victory.IsShown();
        });
        Keys.Tap(Key.LeftAlt);
        Player.Wait(1);
        Assert.True(stage.Hud.Victory.IsShown());
        double begun = Clock.RealTime;
        Keys.Tap(Key.Space);
        Player.WaitUntil("what follows", () => Player.Sees("outcome") || Player.Sees("skip"));
        Assert.InRange(Clock.RealTime - begun, 0, 1.5f);
    }

    [Fact]
    public void Whoever_reads_on_with_Space_closes_the_goals_but_ends_no_turn()
    {
        EnterLobby();
        MarchOn();
        Player.Press("skip");
        Player.WaitUntil("the goals", static () => SceneController.ins?.Hud.IsMenuOpen == true);
        Player.Tap(Key.Space);
        Assert.False(Stage.Hud.IsMenuOpen);
        Player.WaitUntil("orders", static () => Input.IsListening);
        Player.Tap(Key.Space);
        Assert.False(MessageBox.instance!.showing);
        // Somebody who plays with the keys and presses it on and on is asked after a second, and answers nothing.
        Player.Tap(Key.Tab);
        for (int i = 0; i < 20; i++)
        {
            Player.Wait(0.3f);
            Keys.Tap(Key.Space);
            Player.Step(2);
            // The third press comes just as that second ends.
            if (i != 2)
                Assert.Equal(i > 2, MessageBox.instance.showing);
        }
        // Nor does an Enter that is meant for the field, and already on its way.
        Player.Tap(Key.Enter);
        Assert.True(MessageBox.instance.showing);
        // Whoever means it presses Enter at once, even if a first Space came too early.
        Player.Tap(Key.Escape);
        Player.Tap(Key.Space);
        Assert.False(MessageBox.instance.showing);
        Player.Wait(1.2f);
        foreach (Key key in (Key[])[Key.Space, Key.Enter])
        {
            Keys.Tap(key);
            Player.Step(5);
        }
        Player.WaitUntil("the others' turn", () => Stage.ShownTurn != GameState.Turn.Player);
    }

    [Fact]
    public void Whoever_asks_for_the_keys_while_the_goals_are_shown_reads_them_in_peace()
    {
        EnterLobby();
        MarchOn();
        Player.Press("skip");
        Player.WaitUntil("the goals", static () => SceneController.ins?.Hud.IsMenuOpen == true);
        Player.Tap(Key.F1);
        Player.Wait(6);
        Assert.True(Stage.Hud.Help.IsShown());
        Player.Tap(Key.F1);
        Player.WaitUntil("orders", static () => Input.IsListening);
    }

    [Fact]
    public void One_looks_through_others_but_not_through_whom_one_leads_points_at_or_strikes()
    {
        EnterBattle();
        Vector3 nearer = -Stage.View.Camera.Object.Forward with { Y = 0 } * 0.8f;
        UnitFigure foe = Stage.Figures.First(static figure => figure.Unit.IsFoe);
        UnitFigure led = Stage.FigureOf(Input.FocusedUnit!.UniqueBattleFieldID)!,
            friend = Stage.Figures.First(figure => !figure.Unit.IsFoe && figure != led);
        // Each of them hides the one before.
        UnitFigure[] row = [foe, led, friend];
        for (int i = 1; i < row.Length; i++)
            row[i].Object.Position = row[i - 1].Object.Position + nearer;
        Player.Wait(0.5f);
        Assert.Equal([false, false, true], row.Select(static figure => figure.Veil > 0));
        Pointer.MoveTo(WorldAnchor.ToInterface(Stage.View.Camera, friend.Object.Position + new Vector3(0, friend.Height / 2, 0)));
        Player.Wait(0.5f);
        Assert.Equal(0, friend.Veil);

        // A giant gives way from farther off.
        Pointer.MoveTo(new Vector2(-600, 300));
        friend.Object.Position = led.Object.Position + nearer * 2;
        friend.Unit.Row!.size = 3;
        Player.Wait(0.5f);
        friend.Unit.Row.size = 1;
        Assert.NotEqual(0, friend.Veil);
    }

    /// <summary>The way of the cursor over uneven ground takes more presses than the blow.</summary>
    [Theory, InlineData(Key.Digit1, false), InlineData(Key.Digit1, true), InlineData(Key.G, true)]
    public void By_keys_alone_a_skill_finds_its_target(Key skill, bool hasUsedPointer)
    {
        EnterBattle();
        (Unit unit, Unit foe) = StandApart(3);
        (unit.talent, unit._naturalSkill) = (new Talent { devotionPoint = DevotionTree.PointsForNature }, new NaturalSkill());
        Stage.Hud.Refresh(Stage.FigureOf(unit.UniqueBattleFieldID)!.Unit);
        Input.SelectUnitBypass(unit);
        if (hasUsedPointer)
            Player.Press("speed 2");
        else
            Player.Tap(Key.Up);
        Player.Tap(skill);
        Assert.Equal(foe.gridPos, Stage.Lookout.PointedAt);
        Player.Tap(Key.Enter);
        Player.WaitUntil("the aim", static () => Input is { IsListening: true, IsTargetKept: true });
        Player.Tap(Key.Enter);
        Player.WaitUntil("the blow", () => unit.IsActived);
        Assert.Equal(StageCommand.CommandType.Skill, Stage.Battle.stageCommands[^1].type);
    }

    [Fact]
    public void A_healer_with_nobody_near_is_offered_themselves()
    {
        EnterBattle();
        Unit healer = Stage.Battle.Ready.First(static unit => unit.Skills.Exists(IsCure));
        (healer.HP, healer.moveSpeed) = (1, 0);
        foreach (Unit other in Stage.Battle.Units.Where(other => other != healer).ToArray())
            other.gridPos = Stage.Field.Cells.Where(static cell => Stage.Battle.GetUnit(cell) is null)
                .MaxBy(cell => cell.ManhattanDistance(healer.gridPos));
        do
            Player.Tap(Key.Tab);
        while (Input.FocusedUnit != healer);
        Player.Tap(Key.Digit1 + healer.Skills.FindIndex(IsCure));
        Assert.Equal(healer.gridPos, Stage.Lookout.PointedAt);
        Assert.NotEqual(Caption.Get("Battle_nobodyInReach"), Stage.Hud.Hint.Text);
        Player.Tap(Key.Enter);
        Player.Tap(Key.Enter);
        Player.WaitUntil("the cure", () => healer.HP > 1);
    }

    [Fact]
    public void By_keys_a_cure_begins_at_whoever_lacks_most()
    {
        EnterBattle();
        Unit healer = Stage.Battle.Ready.First(static unit => unit.Skills.Exists(IsCure));
        Unit[] others =
            [.. Stage.Battle.Ready.Where(unit => unit != healer).OrderBy(unit => unit.gridPos.ManhattanDistance(healer.gridPos))];
        // The nearest ones are well.
        (others[^1].HP, healer.HP) = (1, healer.HP - 1);
        Input.SelectUnitBypass(healer);
        Player.Tap(Key.Up);
        Player.Tap(Key.Digit1 + healer.Skills.FindIndex(IsCure));
        Assert.Equal(others[^1].gridPos, Stage.Lookout.PointedAt);
    }

    private static bool IsCure(EquipSkill one) => one.skill is { MoraleCost: 0, IsAOE: false } && one.skill.Has(Skill.Usage.Teammate);

    [Theory, InlineData(false), InlineData(true)]
    public void The_card_of_a_foe_tells_its_skills_and_when_they_are_ready(bool fromOrder)
    {
        const int Poke = 97, Rest = 2;
        EnterBattle();
        Unit foe = Stage.Battle.Units.First(static one => one.Side == GameState.Turn.Enemy);
        foe.Skills.Add(new EquipSkill(Stage.Battle.Rules.Tables.GetSkill(Poke)!));
        foe.SetSkillCDTime(Poke, Rest, true);
        Player.Tap(Key.Escape);
        if (fromOrder)
            Stage.Hud.Object.GetAllBelow<BattleThumbnail>().First(static card => card.Liquid == GameState.Turn.Enemy.Liquid()).Clicked!();
        else
            Pointer.MoveTo(WorldAnchor.ToInterface(Stage.View.Camera, Stage.Field.PlaceOf(foe.gridPos)));
        Player.Wait(0.5f);
        Tooltip note = Player.Find($"effect {Poke}").Object.Get<Tooltip>()!;
        Assert.Equal((Caption.Get($"Skill_{Poke}"), Caption.Get("Battle_resting", $"{Rest}")), (note.Title, note.WhyNot));
        Assert.Contains(note.Facts, static fact => fact.Text == Caption.Get("Battle_skillRange", "2"));
    }

    [Fact]
    public void The_card_of_a_companion_tells_all_that_their_Knack_does()
    {
        EnterBattle();
        Unit unit = Input.FocusedUnit!;
        unit.passiveSkills = Stage.Battle.Rules.Tables.Passives.First(static one => one.DetailedList.Length > 2);
        Stage.Hud.Refresh(Stage.FigureOf(unit.UniqueBattleFieldID)!.Unit);
        string told = Player.Find($"effect {unit.passiveSkills.id}").Object.Get<Tooltip>()!.Text;
        Assert.All(unit.passiveSkills.DetailedList, line => Assert.Contains(line, told));
    }

    /// <summary>A partner's picture runs beside the battle, and may still be there.</summary>
    [Fact]
    public void A_cut_in_that_takes_the_place_of_another_one_ends_by_itself()
    {
        EnterBattle();
        Unit unit = Input.FocusedUnit!;
        UnitCutScene picture = Stage.Hud.CutIn;
        picture.Setup(unit.UnitID, null, "one", "");
        Routine first = Stage.StartRoutine(picture.Play());
        Player.Wait(0.2f);
        Keys.Tap(Key.Up);
        Player.Wait(0.2f);
        picture.Setup(CutsceneAction.Make("Cut2000", Stage.FigureOf(unit.UniqueBattleFieldID)!.Unit, UnitCutScene.Window)!, 0, "two", "");
        Routine second = Stage.StartRoutine(picture.Play());
        Player.WaitUntil("the end of both", () => first.IsDone && second.IsDone);
    }

    [Fact]
    public void A_click_that_closes_something_sends_nobody_over_the_field()
    {
        EnterBattle();
        Point home = Input.Standing, free = Stage.Field.Cells
            .First(cell => cell.ManhattanDistance(home) == 1 && Stage.Battle.GetUnit(cell) is null);
        Pointer.MoveTo(WorldAnchor.ToInterface(Stage.View.Camera, Stage.Field.PlaceOf(free)));
        Button cover = Scenes.Active.Add(new Button { Name = "cover", Width = 2000, Height = 2000 });
        cover.Clicked = cover.Hide;
        Player.Step(2);
        Click();
        Player.Wait(1.5f);
        Assert.Equal((false, home), (cover.IsShown(), Input.Standing));
        Click();
        Player.WaitUntil("the walk", () => Input.Standing == free);
    }

    [Fact]
    public void In_a_crowd_every_panel_over_a_unit_can_be_read_and_no_remark_comes_twice()
    {
        EnterBattle();
        Point middle = new(Stage.Field.Plan.Width / 2, Stage.Field.Plan.Depth / 2);
        foreach (Unit unit in Stage.Battle.Units.ToArray())
        {
            unit.gridPos = Stage.Field.Cells.Where(static cell => Stage.Battle.GetUnit(cell) is null)
                .MinBy(cell => cell.ManhattanDistance(middle));
            Stage.FigureOf(unit.UniqueBattleFieldID)!.Place(unit.gridPos);
        }
        Player.Wait(1);
        UnitPanel[] panels = [.. Stage.Figures.Select(static figure => figure.Panel)];
        Assert.Equal(8, panels.Length);
        for (int i = 0; i < panels.Length; i++)
            Assert.DoesNotContain(panels.Skip(i + 1), other => panels[i].WorldBox.Inset(3, 0).Overlaps(other.WorldBox));

        List<string> said = [];
        for (int i = 0; i < 30; i++)
        {
            Stage.Speech.Hush();
            Player.Wait(0.5f);
            Stage.Speech.Remark(SpeakEvent.stage);
            Player.Wait(0.3f);
            if (Player.Sees("speech"))
                said.Add(Player.Find("speech").Object.Get<Popup>()!.Text);
        }
        Assert.NotEmpty(said);
        Assert.Equal(said.Distinct(), said);
    }

    [Fact]
    public void A_story_that_opens_a_battle_is_told_before_its_foes_are_seen()
    {
        EnterLobby();
        MarchOn();
        Player.WaitUntil("the field", static () => SceneController.ins?.Figures.Count > 0);
        Shade curtain = Scenes.Active.Roots.SelectMany(static root => root.GetAllBelow<Transition>()).Single().Object.GetBelow<Shade>()!;
        while (!EventMode.eventRunning)
        {
            Assert.Equal(1, curtain.Alpha);
            Player.Step();
        }
    }

    /// <summary>Begins a battle, and ends the first turn in it.</summary>
    private void AwaitAnnouncement()
    {
        EnterBattle();
        Player.Press("end turn");
        Player.Press("yes");
        foreach (Unit foe in Stage.Battle.Units.Where(static unit => unit.Side == GameState.Turn.Enemy))
            (foe.attack, foe.magicPower) = (0, 0);
        Player.WaitUntil("the others' turn", static () => Stage.ShownTurn != GameState.Turn.Player);
        Player.WaitUntil("the player's turn", static () => Stage.ShownTurn == GameState.Turn.Player && Stage.Hud.Banner.IsShown());
        Player.Wait(0.5f);
    }

    private static void Click()
    {
        Pointer.Press();
        Pointer.Release();
    }

    /// <summary>Puts the selected unit and a foe so far from each other that the way takes a while.</summary>
    private (Unit Unit, Unit Foe) StandApart(int cells)
    {
        Unit unit = Input.FocusedUnit!, foe = Stage.Battle.Units.First(static one => one.Side == GameState.Turn.Enemy);
        unit.moveSpeed = cells;
        foe.gridPos = Stage.Field.Cells.First(cell => cell.ManhattanDistance(unit.gridPos) == cells && Stage.Battle.GetUnit(cell) is null);
        Stage.FigureOf(foe.UniqueBattleFieldID)!.Place(foe.gridPos);
        Input.SelectUnitBypass(unit);
        Player.Wait(1);
        return (unit, foe);
    }

    private void WalkCursorTo(Point goal)
    {
        for (int step = 0; Stage.Lookout.PointedAt != goal; step++)
        {
            Assert.True(step < 40, "The cursor does not get there.");
            int before = (Stage.Lookout.PointedAt ?? Input.Standing).ManhattanDistance(goal);
            foreach ((Key there, Key back) in ((Key, Key)[])
                [(Key.Up, Key.Down), (Key.Right, Key.Left), (Key.Down, Key.Up), (Key.Left, Key.Right)])
            {
                Player.Tap(there);
                if (Stage.Lookout.PointedAt!.Value.ManhattanDistance(goal) < before)
                    break;
                Player.Tap(back);
            }
        }
    }
}
