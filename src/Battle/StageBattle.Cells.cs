using Vellmarch.Battle.Rules;
using Vellmarch.Shared;
using Vellmarch.Shared.Tables.Battle;

namespace Vellmarch.Battle;

/// <summary>The cells that units can go to now, and those they reach from where they stand.</summary>
public partial class StageBattle
{
    /// <summary>The cells found by the last search.</summary>
    private readonly List<Point> lit = [];

    private readonly LitCells field;
    private readonly GridAStar ways;

    /// <summary>Whether a unit could aim a skill at a cell.</summary>
    public bool CanAim(Unit unit, Skill skill, Point cell)
    {
        // These act all around their user, or everywhere, wherever they are aimed.
        if (skill.IsSong || skill.Pattern == Skill.AttackPattern.FlashAE)
            return Board.IsInside(cell);
        field.Place(Units, props);
        field.LightUpSkillCells(unit, unit.gridPos, skill, lit);
        return lit.Contains(cell);
    }

    /// <summary>Whether a unit could strike another one if that stood on a cell. Nobody joins in against things.</summary>
    public bool IsInReach(Unit unit, Skill skill, Unit target, Point cell)
    {
        if (target is not { HP: > 0, isProp: false })
            return false;
        field.Place(Units, props);
        field.LightUpSkillCells(unit, unit.gridPos, skill, lit);
        return lit.Exists(aim => target.Covers(cell, aim));
    }

    /// <summary>Whether a unit could walk to a cell now and stay there.</summary>
    public bool CanWalk(Unit unit, Point cell)
    {
        field.Place(Units, props);
        field.LightUpWay(unit, lit);
        return lit.Contains(cell);
    }

    /// <summary>Whether the ground of a cell gives such a buff to those who stand there.</summary>
    public bool HasGround(Point cell, Predicate<Buff> which) =>
        Zones.GetBuffs(cell).Any(id => Rules.Tables.GetBuff(id) is { } buff && which(buff));

    /// <summary>The cells that a skill hits, in order; none when it cannot be aimed there.</summary>
    private Point[] GetEffectCells(Unit unit, Point target, Skill skill)
    {
        field.Place(Units, props);
        if (skill.IsSong)
            field.LightUpGlobalCells(skill, unit, Units, lit);
        else
            field.LightUpEffectCells(unit, target, skill, null, lit);
        return [.. lit];
    }

    private Point[] CellsAround(Point middle, int range)
    {
        field.Place(Units, props);
        field.LightUpCells(middle, new Point(0, range), (int)GameState.Turn.Player, GridSelectionFlag.IgnoreEnemy, null, lit);
        return [.. lit];
    }
}
