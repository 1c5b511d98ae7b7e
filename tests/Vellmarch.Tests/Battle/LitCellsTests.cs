using Vellmarch.Battle;
using Vellmarch.Battle.Rules;
using Vellmarch.Shared.Tables.Battle;
using Vellmarch.Tests.Battle.Rules;
using AttackPattern = Vellmarch.Shared.Tables.Battle.Skill.AttackPattern;

namespace Vellmarch.Tests.Battle;

/// <summary>On each map a unit stands at u, an ally at f and an enemy at e; the stars are the cells that should be lit.</summary>
public class LitCellsTests
{
    private readonly TestBattle battle = new();
    private readonly List<Point> cells = [];

    /// <summary>Infantry is stopped by enemies, steps and obstacles, riders only by the ground, and flying units by obstacles.</summary>
    [Theory]
    [InlineData(Unit.Type.Infanter, "u.e.. .2f.. 3#_..", "**e.. ***.. 3#_..")]
    [InlineData(Unit.Type.Knight, "u.e.. .2f.. 3#_..", "****. ***.. 3#_..")]
    [InlineData(Unit.Type.Lancer, "u.e.. .2f.. 3#_..", "****. ***.. *#_..")]
    public void WaysOfMoving(Unit.Type type, string map, string expected)
    {
        (DrawnMap drawn, LitCells field) = Place(map);
        battle.Data.Classes[9] = new() { id = 9, type = (int)type };
        battle.Data.Units[battle.Units[0].UnitID]._class = 9;
        field.LightUpCells(drawn.Find('u'), new Point(0, 3), 0, battle.Units[0].GetMoveOptionFlag(), null, cells);
        Assert.Equal(expected, drawn.With(cell => cells.Contains(cell) ? '*' : null));
    }

    /// <summary>Melee attacks go around walls and up one step, ranged ones anywhere, lines straight on; none can target an ally.</summary>
    [Theory]
    [InlineData(AttackPattern.Circle, Skill.Type.BattleTech, "3.... .fu#. ..e..", "3***. *fu#. .***.")]
    [InlineData(AttackPattern.Circle, Skill.Type.Archery, "3.... .fu#. ..e..", "3***. *fu#* .***.")]
    [InlineData(AttackPattern.LineAE, Skill.Type.BattleTech, "....... .efu.#. ...3...", "...*... .*fu*#. ...3...")]
    [InlineData(AttackPattern.SlashAE, Skill.Type.BattleTech, "..... ..... ..u.. ...#. .....", "*...* .*.*. ..u.. .*.#. *....")]
    public void Aims(AttackPattern pattern, Skill.Type type, string map, string expected)
    {
        (DrawnMap drawn, LitCells field) = Place(map);
        field.LightUpSkillCells(battle.Units[0], drawn.Find('u'), Blow(pattern, type, 2, 1), cells);
        Assert.Equal(expected, drawn.With(cell => cells.Contains(cell) ? '*' : null));
    }

    /// <summary>The skill is aimed at the enemy; the arms of a pattern end at the wall.</summary>
    [Theory]
    [InlineData(AttackPattern.Circle, 0, "..... ..... u.e.. ..#.. .....", "..... ..... u.*.. ..#.. .....")]
    [InlineData(AttackPattern.LineAE, 1, "..... ..... u.e.. ..#.. .....", "..... ..... u**.. ..#.. .....")]
    [InlineData(AttackPattern.LineAE, 2, "..... ..... u.e.. ..#.. .....", "..... .**.. u**.. .*#.. .....")]
    [InlineData(AttackPattern.LineVAE, 0, "..... ..... u.e.. ..#.. .....", "..*.. .*... u**.. .*#.. ..*..")]
    [InlineData(AttackPattern.ExtendAE, 1, "..... ..... u.e.. ..#.. .....", "..... ..*.. u.*.. ..#.. .....")]
    [InlineData(AttackPattern.SlashAE, 1, "..... ..... .u... ..... ...e.", "..... ..... .u... ..*.. ...*.")]
    [InlineData(AttackPattern.BombAE, 2, "..... ..... u.e.. ..#.. .....", "..*.. .***. u**** .*#*. .....")]
    [InlineData(AttackPattern.BombXAE, 2, "..... ..... u.e.. ..#.. .....", "*...* .*.*. u.*.. .*#*. *...*")]
    [InlineData(AttackPattern.BombCrossAE, 2, "..... ..... u.e.. ..#.. .....", "..*.. ..*.. u**** ..#.. .....")]
    [InlineData(AttackPattern.BombSquareAE, 1, "..... ..... u.e.. ..#.. .....", "..... .***. u***. .*#*. .....")]
    [InlineData(AttackPattern.FlashAE, 0, "..... ..... u.e.. ..#.. .....", "*.... **... u**.. **#.. *....")]
    public void Effects(AttackPattern pattern, int size, string map, string expected)
    {
        (DrawnMap drawn, LitCells field) = Place(map);
        Assert.True(field.LightUpEffectCells(battle.Units[0], drawn.Find('e'), Blow(pattern, Skill.Type.BattleTech, 2, size), null, cells));
        Assert.Equal(expected, drawn.With(cell => cells.Contains(cell) ? '*' : null));
    }

    [Fact]
    public void ZonesNeedNobodyWhereTheyLie()
    {
        (DrawnMap drawn, LitCells field) = Place("u.. ...");
        Assert.True(field.LightUpEffectCells(
            battle.Units[0], new Point(2, 0), Blow(AttackPattern.Circle, Skill.Type.BuffZone, 2, 0), null, cells));
        Assert.Equal("u.* ...", drawn.With(cell => cells.Contains(cell) ? '*' : null));
    }

    /// <summary>A unit imagined on another cell does not block its real one, and big units are hit as a whole.</summary>
    [Fact]
    public void ImaginedAndBig()
    {
        (DrawnMap drawn, LitCells field) = Place("..... .ue.. .....");
        (Unit user, Unit big) = (battle.Units[0], battle.Add(3, 6, 6));
        (Point stand, GridSelectionFlag option) = (new Point(0, 1), GridSelectionFlag.IsLine | GridSelectionFlag.IsUnitBlockable);
        field.LightUpCells(stand, new Point(1, 3), 0, option, new MovedUnitInfo(user, stand), cells);
        Assert.Equal("*.... .*e.. *....", drawn.With(cell => cells.Contains(cell) ? '*' : null));

        (big.gridPos, big.size, battle.Units[1].HP) = (new Point(3, 1), 3, 0);
        field.Place(battle.Units);
        field.LightUpEffectCells(user, new Point(2, 1), Blow(AttackPattern.Circle, Skill.Type.BattleTech, 1, 0), null, cells);
        Assert.Equal("..*** .u*** ..***", drawn.With(cell => cells.Contains(cell) ? '*' : null));
    }

    private static Skill Blow(AttackPattern pattern, Skill.Type type, int range, int effect) =>
        Make.Blow(row => (row.pattern, row.type, row.range, row.effectedRange, row.isReduceSelf) = (pattern, type, range, effect, true));

    private (DrawnMap Drawn, LitCells Field) Place(string map)
    {
        DrawnMap drawn = new(map);
        foreach ((char letter, Point cell) in drawn.Letters.OrderByDescending(static one => one.Letter))
            battle.Add(letter == 'e' ? 3 : 0, cell.X, cell.Y);
        LitCells field = new(new Board(drawn.Quest));
        field.Place(battle.Units);
        return (drawn, field);
    }
}
