using Vellmarch.Battle;
using Vellmarch.Battle.Rules;
using Vellmarch.Client.App;
using Vellmarch.Client.Battle.Stage;
using Vellmarch.Engine.Interface;
using Vellmarch.Session.Data;
using Vellmarch.Shared;

namespace Vellmarch.Tests.Play;

public class BattleTests : PlayTest
{
    private const int Lunch = 9;

    private static SceneController Stage => SceneController.ins!;

    private static StageBattle Battle => Stage.Battle;

    private static StageInputHandler Input => Stage.Input;

    [Fact]
    public void The_first_stage_is_played_to_its_end_and_counts()
    {
        EnterLobby();
        ChangeAccount(static account => account.items = [new() { id = Lunch, num = 1 }]);
        StartGameAgain();
        Player.Press("begin");
        MarchOn();
        Player.Press("skip");
        Player.Find("end turn");
        Player.Press("skill 1");
        Assert.NotNull(Input.CurrentSkill);
        Player.Tap(Keys.Back);
        Assert.Null(Input.CurrentSkill);
        Player.Press("auto");
        Player.Press("yes");
        while (!Player.Sees("go home"))
        {
            Assert.True(Battle.gameState.TurnCount <= 13, "The battle does not end.");
            if (Player.Sees("skip"))
                Player.Press("skip");
            Player.Wait(0.5f);
        }
        Assert.True(Player.TextOf("outcome") == "The lamps are lit", $"turn {Battle.gameState.TurnCount}: " + string.Join(", ", Battle.Units.Select(static unit => $"{unit.Row?.name} {unit.Team} {unit.HP}/{unit.MaxHP} atk {unit.Attack} def {unit.Deffence} at {unit.gridPos}")));
        int goldBefore = ClientData.instance.userData!.gold;
        Player.Press("go home");
        Player.WaitUntil("the lobby knows", static () => GlobalStates.currentMode == GlobalStates.Mode.LobbyMode && ClientData.instance.userData!.IsQuestPass(1, 1));
        Assert.True(ClientData.instance.userData!.gold > goldBefore);
        Player.Find("way on");
    }

    [Fact]
    public void Units_can_sing_call_lay_zones_and_let_others_go_first()
    {
        EnterLobby();
        MarchOn();
        Player.Press("skip");
        Player.Find("end turn");
        Unit[] team = [.. Battle.Units.Where(static unit => unit.Team == 0)];
        Unit singer = team[0];
        Use(singer, "Walking Song", singer.gridPos);
        Assert.Equal((singer, true), (Battle.AliveTactics.UseUnit, singer.IsActived));

        Point free = Stage.Field.Cells.First(cell => cell.ManhattanDistance(team[1].gridPos) == 1 && Battle.GetUnit(cell) is null);
        int count = Battle.Units.Count;
        Use(team[1], "Call Lampling", free);
        Assert.Equal((count + 1, 4101), (Battle.Units.Count, Battle.GetUnit(free)?.UnitID));

        Unit foe = Battle.Units.First(static unit => unit.Team == 3);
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
        EnterLobby();
        MarchOn();
        Player.Press("skip");
        Player.WaitUntil("orders", static () => SceneController.ins?.Input.IsListening == true);
        Unit unit = Input.FocusedUnit!, foe = Battle.Units.Where(static other => other.Team == 3).MinBy(other => other.gridPos.ManhattanDistance(unit.gridPos))!;
        Point home = unit.gridPos;
        Input.CellClicked(foe.gridPos);
        Player.WaitUntil("the way", static () => Input.IsListening && Input.CurrentSkill != null);
        Assert.Equal((1, home), (Input.Standing.ManhattanDistance(foe.gridPos), unit.gridPos));
        Player.Tap(Keys.Back);
        Player.Tap(Keys.Back);
        Assert.Equal((home, false), (Input.Standing, unit.IsActived));

        Input.CellClicked(foe.gridPos);
        Player.WaitUntil("the way", static () => Input.IsListening && Input.CurrentSkill != null);
        Input.CellClicked(foe.gridPos);
        Player.WaitUntil("the blow", static () => Input.IsListening && Input.CurrentSkill is null);
        Assert.True(unit.IsActived);
    }

    [Fact]
    public void A_battle_goes_on_where_it_was_when_the_game_was_closed()
    {
        EnterLobby();
        MarchOn();
        Player.Press("skip");
        Player.WaitUntil("orders", static () => Input.IsListening);
        Unit done = Input.FocusedUnit!;
        Player.Press("stay");
        Player.WaitUntil("the next one", () => Input.IsListening && Input.FocusedUnit != done);
        Battle.Units.First(static unit => unit.Team == 3).HP = 7;
        Use(Input.FocusedUnit!, "Walking Song", Input.Standing);
        string left = Json.Write(Battle.Save());

        StartGameAgain();
        Player.Press("begin");
        Player.Press("yes");
        Player.WaitUntil("orders", static () => SceneController.ins?.Input.IsListening == true);
        Assert.Equal(left, Json.Write(Battle.Save()));
        Assert.All(Battle.Units, unit => Assert.Equal((unit.gridPos, unit.HP, unit.IsActived), Stage.FigureOf(unit.UniqueBattleFieldID)!.Unit is var seen ? (seen.Cell, seen.HP, seen.IsActived) : default));
    }

    [Fact]
    public void Nobody_stands_in_a_giant_and_it_can_be_struck_at_its_edge()
    {
        EnterLobby();
        (QuestPassData.areaID, QuestPassData.stageID) = (1, 6);
        InitPrefab.GoStageScene();
        Player.Press("skip");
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

    private void Use(Unit unit, string name, Point target)
    {
        EquipSkill skill = new(ClientData.instance.battleTables.Skills.First(one => one.IDName == name));
        unit.Skills.Add(skill);
        Player.WaitUntil("orders", static () => Input.IsListening);
        // Whoever was chosen already is asked anew where they stand.
        Input.SelectUnitBypass(Battle.Units.First(other => other != unit));
        Input.SelectUnitBypass(unit);
        Input.SelectSkill(skill);
        Input.CellClicked(target);
        Player.Wait(0.2f);
        Input.CellClicked(target);
        Player.WaitUntil(name, () => Input.IsListening && Input.FocusedUnit != unit);
    }
}
