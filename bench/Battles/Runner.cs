using Vellmarch.Battle;
using Vellmarch.Battle.Rules;
using Vellmarch.Shared;

/// <summary>A player that walks as far from its foes as it can.</summary>
internal sealed class Runner(StageBattle battle)
{
    private readonly LitCells field = new(battle.Board);
    private readonly List<Point> lit = [];

    public List<StageCommand> Decide(Unit unit)
    {
        field.Place(battle.Units, battle.props);
        field.LightUpCells(unit.gridPos, new Point(0, unit.MOV), unit.Team, unit.GetMoveOptionFlag(), null, lit);
        List<Unit> foes = battle.Units.FindAll(other => !unit.IsFriendly(other));
        Point farthest = unit.gridPos != unit.lastGridPos || foes.Count == 0
            ? unit.gridPos
            : lit.Where(cell => !field.WillCollide(cell, unit)).Append(unit.gridPos).MaxBy(
                cell => foes.Min(foe => foe.gridPos.ManhattanDistance(cell)));
        int turn = battle.gameState.TurnCount;
        StageCommand stay = StageCommand.BakeActivatedCommand(unit.initIdx, turn);
        return farthest == unit.gridPos ? [stay] : [StageCommand.BakeMoveCommand(unit.initIdx, farthest, turn), stay];
    }
}
