using Vellmarch.Battle.Rules;
using Vellmarch.Client.Battle.Field;
using Vellmarch.Client.Battle.Stage;
using Vellmarch.Engine;
using Vellmarch.Engine.Interface;
using Vellmarch.Engine.World;
using Vellmarch.Session.Data;
using Vellmarch.Shared;

namespace Vellmarch.Tests.Play;

/// <summary>What is seen of attacks.</summary>
public class AttackTests : PlayTest
{
    private static SceneController Stage => SceneController.ins!;

    private static StageInputHandler Input => Stage.Input;

    [Fact]
    public void Blows_are_felt_when_they_land_and_a_press_ends_a_cut_in()
    {
        EnterBattle();
        Unit unit = First(0), foe = First(3);
        foe.HP = foe.MaxHP = 9000;
        foreach (var friend in Stage.Battle.Units.Where(static one => one.Team == 0))
            Put(friend, FreeBeside(foe.gridPos));
        var seen = Stage.FigureOf(foe.UniqueBattleFieldID)!;
        seen.Unit.HP = foe.HP;

        Use(unit, "Two for One", foe.gridPos);
        Player.WaitUntil("the deed", static () => Stage.Actions.IsRunning);
        Assert.True(foe.HP < 9000, "The battle has not decided it yet.");
        Assert.Equal(9000, seen.Unit.HP);
        Player.WaitUntil("the blow", () => seen.Unit.HP < 9000);
        Assert.True(Light.Ambient.R < 0.5f, "It is not dark.");
        Assert.True(Player.Sees("combo"));
        Player.WaitUntil("light", static () => Input.IsListening);
        Assert.Equal((foe.HP, 1), (seen.Unit.HP, Light.Ambient.R));

        Use(First(0, isReady: true), "Tenth of a Hair", foe.gridPos);
        Player.Find("cut-in");
        Player.Wait(0.3f);
        Pointer.Press();
        Player.Step();
        Pointer.Release();
        Player.Wait(0.2f);
        Assert.False(Player.Sees("cut-in"));
    }

    [Fact]
    public void What_others_do_can_be_left_out_and_signs_around_units_can_be_switched_off()
    {
        EnterBattle();
        var singer = First(0);
        Use(singer, "Walking Song", singer.gridPos);
        Player.WaitUntil("the next one", () => Input.IsListening && Input.FocusedUnit != singer);
        var friend = Stage.FigureOf(First(0, isReady: true).UniqueBattleFieldID)!;
        Assert.NotEqual(0, SignsAround(friend));
        ClientData.instance.systemSetting.isDisableBuffFX = true;
        friend.Refresh();
        Assert.Equal(0, SignsAround(friend));

        Player.Press("end turn");
        Player.Press("yes");
        Player.Press("skip others");
        Player.WaitUntil("the next turn", static () => Input.IsListening);
        Assert.Equal((2, 1), (Stage.Battle.gameState.TurnCount, Clock.Scale));
        Assert.All(Stage.Battle.Units, static unit => Assert.Equal((unit.gridPos, unit.HP), Stage.FigureOf(unit.UniqueBattleFieldID)!.Unit is var figure ? (figure.Cell, figure.HP) : default));
        Player.Press("end turn");
        Player.Find("yes");
    }

    private static int SignsAround(UnitFigure figure) => figure.Object.GetAllBelow<Effect>().Count(static effect => effect.IsGiving);

    private static Unit First(int team, bool isReady = false) => Stage.Battle.Units.First(unit => unit.Team == team && !(isReady && unit.IsActived));

    private static Point FreeBeside(Point cell) => Stage.Field.Cells.Where(static other => Stage.Battle.GetUnit(other) is null).MinBy(other => other.ManhattanDistance(cell));

    private static void Put(Unit unit, Point cell)
    {
        unit.gridPos = unit.lastGridPos = cell;
        Stage.FigureOf(unit.UniqueBattleFieldID)?.Place(cell);
    }

    private void EnterBattle()
    {
        EnterLobby();
        MarchOn();
        Player.Press("skip");
        Player.WaitUntil("orders", static () => SceneController.ins?.Input.IsListening == true);
    }

    private void Use(Unit unit, string name, Point target)
    {
        EquipSkill skill = new(ClientData.instance.battleTables.Skills.First(one => one.IDName == name));
        unit.Skills.Add(skill);
        Input.SelectUnitBypass(Stage.Battle.Units.First(other => other != unit));
        Input.SelectUnitBypass(unit);
        Input.SelectSkill(skill);
        Input.CellClicked(target);
        Player.Wait(0.2f);
        Input.CellClicked(target);
    }
}
