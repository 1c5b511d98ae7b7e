using Vellmarch.Shared;

namespace Vellmarch.Battle.Rules;

/// <summary>Effects of an action besides its hits.</summary>
public sealed partial class BattleLogic
{
    /// <summary>How much higher the next cell may be for a charging unit, and the last cell for a pushed one.</summary>
    private const float ChargeUp = 0.6f, PushUp = 0.5f;

    /// <summary>Sets the morale that a hit gives the attacker's side and takes from the other one.</summary>
    public void CaleMorale(BattleInfo info, Unit? attacker, Unit? target)
    {
        if (info.Result is BattleInfo.BattleResult.Flee or BattleInfo.BattleResult.Block)
            return;
        Change(attacker, info.OwnMorale);
        Change(target, info.TargetMorale);

        void Change(Unit? unit, int change)
        {
            if (unit is not null && change != 0)
                Battle.SetMorale(unit.Team, Battle.GetMorale(unit.Team) + change);
        }
    }

    /// <summary>
    /// The cell where a push or a charge ends. A pushed unit flies over obstacles and stays where it is without a place to land; a charging
    /// one stops at the first obstacle.
    /// </summary>
    public Point KnockOrAssult(Unit unit, Point direction, int range, bool isAssult)
    {
        Point step = new(Math.Sign(direction.X), Math.Sign(direction.Y));
        Point start = unit.gridPos;
        if (!isAssult)
            return IsFree(start + step * range, start, PushUp) ? start + step * range : start;
        Point end = start;
        while (start.ManhattanDistance(end) < range && IsFree(end + step, end, ChargeUp))
            end += step;
        return end;

        bool IsFree(Point cell, Point from, float up) =>
            Battle.IsStandable(cell) && Battle.GetUnit(cell) is null && Battle.GetProp(cell) is null
            && Battle.GetGridHeight(cell) - Battle.GetGridHeight(from) <= up;
    }
}
