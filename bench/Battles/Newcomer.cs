using Vellmarch.Battle;
using Vellmarch.Battle.Rules;
using Vellmarch.Shared;
using Vellmarch.Shared.Tables.Battle;

/// <summary>A player who has only been told to walk and to strike: up to the nearest foe, and then the plain blow.</summary>
internal sealed class Newcomer(StageBattle battle)
{
    private readonly LitCells field = new(battle.Board);
    private readonly List<Point> lit = [], aims = [];

    public List<StageCommand> Decide(Unit unit)
    {
        int turn = battle.gameState.TurnCount;
        List<StageCommand> end = [StageCommand.BakeActivatedCommand(unit.initIdx, turn)];
        List<Unit> foes = [.. battle.Units.Where(other => other.HP > 0 && !unit.IsFriendly(other)).OrderBy(
            foe => foe.gridPos.ManhattanDistance(unit.gridPos))];
        if (foes.Count == 0 || unit.Skills.FirstOrDefault(one => one.IsAvailable && one.skill.Has(Skill.Usage.Enemy)
            && unit.CanSkillCast(one.skill, true) && !unit.SkillIsBanned(one.skill)) is not { } blow)
            return end;
        field.Place(battle.Units, battle.props);
        field.LightUpCells(unit.gridPos, new Point(0, unit.MOV), unit.Team, unit.GetMoveOptionFlag(), null, lit);
        List<Point> cells = unit.gridPos != unit.lastGridPos
            ? [unit.gridPos] : [unit.gridPos, .. lit.Where(cell => !field.WillCollide(cell, unit))];
        foreach (Unit foe in foes)
        {
            foreach (Point cell in cells.OrderBy(cell => cell.ManhattanDistance(unit.gridPos)))
            {
                field.LightUpSkillCells(unit, cell, blow.skill, aims);
                if (aims.Contains(foe.gridPos) && field.GetUnit(foe.gridPos) == foe)
                    return Walk(cell, [StageCommand.BakeSkillCommand(unit.initIdx, foe.gridPos, blow.skill.id, turn)]);
            }
        }
        return Walk(cells.MinBy(cell => cell.ManhattanDistance(foes[0].gridPos)), end);

        List<StageCommand> Walk(Point cell, List<StageCommand> then) =>
            cell == unit.gridPos ? then : [StageCommand.BakeMoveCommand(unit.initIdx, cell, turn), .. then];
    }
}
