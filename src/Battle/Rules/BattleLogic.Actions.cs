using Vellmarch.Shared;
using Vellmarch.Shared.Tables.Battle;

namespace Vellmarch.Battle.Rules;

/// <summary>What an action does besides its hits.</summary>
public sealed partial class BattleLogic
{
    /// <summary>How much higher the next cell may be for somebody who charges, and the last one for somebody who is pushed.</summary>
    private const float ChargeUp = 0.6f, PushUp = 0.5f;

    /// <summary>
    /// Does all that an action does but its hits: songs begin and end, zones are laid, somebody is called, friends may act once more.
    /// </summary>
    /// <param name="user">The acting unit.</param>
    /// <param name="skill">The skill that acts.</param>
    /// <param name="target">The cell that it was aimed at.</param>
    /// <param name="cells">The cells that it covers.</param>
    /// <returns>False when there are hits to resolve.</returns>
    public bool ActWithoutHits(Unit user, Skill skill, Point target, IReadOnlyCollection<Point> cells)
    {
        if (skill.LeadsUser)
            user.BeingLead();
        if (skill.IsLead || skill.LeadsTarget)
            LetGoFirst(cells);

        var song = Stage.AliveTactics;
        if (song.isSinging && (skill.IsSong || song.UseUnit == user))
            song.StopSinging();

        if (skill.IsSong)
            song.StartSinging(skill, user, user.gridPos, Stage.gameState.TurnCount);
        else if (skill.skillType == Skill.Type.Summon)
            Summon(user, skill, cells);
        else if (skill.IsBuffZone)
            LayZone(skill, target, cells);
        else
            return skill.IsLead;
        return true;
    }

    /// <summary>The morale that a hit brings its side, and what it takes from the other one.</summary>
    public void CaleMorale(BattleInfo info, Unit? attacker, Unit? target)
    {
        if (info.Result is BattleInfo.BattleResult.Flee or BattleInfo.BattleResult.Block)
            return;

        Change(attacker, info.OwnMorale);
        Change(target, info.TargetMorale);

        void Change(Unit? unit, int change)
        {
            if (unit is not null && change != 0)
                Stage.SetMorale(unit.Team, Stage.GetMorale(unit.Team) + change);
        }
    }

    /// <summary>
    /// The cell where a push or a charge ends. Who is pushed flies over what lies between and stays where it is when there is no
    /// place to land; who charges stops at the first thing in the way.
    /// </summary>
    public Point KnockOrAssult(Unit unit, Point direction, int range, bool isAssult)
    {
        var step = new Point(Math.Sign(direction.X), Math.Sign(direction.Y));
        var start = unit.gridPos;
        if (!isAssult)
            return IsFree(start + step * range, start, PushUp) ? start + step * range : start;

        var end = start;
        while (start.ManhattanDistance(end) < range && IsFree(end + step, end, ChargeUp))
            end += step;
        return end;

        bool IsFree(Point cell, Point from, float up) =>
            Stage.IsStandable(cell) && Stage.GetUnit(cell) is null && Stage.GetProp(cell) is null
            && Stage.GetGridHeight(cell) - Stage.GetGridHeight(from) <= up;
    }

    private void LetGoFirst(IReadOnlyCollection<Point> cells)
    {
        foreach (var unit in cells.Select(Stage.GetUnit).OfType<Unit>().Distinct())
            unit.BeingLead();
    }

    private void Summon(Unit user, Skill skill, IReadOnlyCollection<Point> cells)
    {
        var info = new BattleInfo { OwnMorale = skill.MoraleAdd };
        handleApplySBuff(user, skill, info, beforeCalc: true, isCombo: false, isChase: false);
        handleRemoveSBuff(user, skill, beforeCalc: true, isChase: false);
        foreach (var cell in cells.Where(cell => Stage.GetUnit(cell) is null))
            Stage.SummonUnit(user, skill, cell);
        handleApplySBuff(user, skill, info, beforeCalc: false, isCombo: false, isChase: false);
        handleRemoveSBuff(user, skill, beforeCalc: false, isChase: false);
        CaleMorale(info, user, null);
    }

    private void LayZone(Skill skill, Point target, IReadOnlyCollection<Point> cells)
    {
        if (skill.buffIDs is not [var id, ..] || Tables.GetPlaceZoneBuff(id) is not { } zone)
            return;

        Stage.Zones.Lay(new GroundZones.GridBuff(zone, target, cells) { buffTurn = zone.during });
        foreach (var unit in Stage.Units)
            unit.CheckPlaceBuff();
    }
}
