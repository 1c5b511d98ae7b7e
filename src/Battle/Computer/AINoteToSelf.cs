using Vellmarch.Battle.Rules;
using Vellmarch.Shared;

namespace Vellmarch.Battle.Computer;

/// <summary>The plan for one action while it is being made, and the goals of the side in this stage.</summary>
public sealed class AINoteToSelf
{
    public Point moveTo { get; set; } = Point.None;

    public Point skillTarget { get; set; } = Point.None;

    /// <summary>The place of the skill in the unit's list.</summary>
    public int skillToUseIndex { get; set; } = -1;

    /// <summary>The best single target so far, and the skill that reaches it.</summary>
    public Unit? weakestUnit { get; set; }

    public int singleTargetSkillIndex { get; set; } = -1;

    /// <summary>Cells that the side wants to reach.</summary>
    public List<Point> targetCells { get; } = [];

    /// <summary>Units that the side wants to defeat.</summary>
    public List<Unit> targetUnits { get; } = [];

    public bool HasMoveTarget => moveTo.IsValid;

    public bool HasSkillTarget => skillTarget.IsValid && skillToUseIndex >= 0;

    public void ClearMove() => moveTo = Point.None;

    public void ClearSkill()
    {
        weakestUnit = null;
        skillTarget = Point.None;
        (skillToUseIndex, singleTargetSkillIndex) = (-1, -1);
    }

    public void Clear()
    {
        ClearMove();
        ClearSkill();
    }

    /// <summary>Whether the unit is a goal; others of the same kind count as well.</summary>
    public bool IsTargetUnit(Unit unit) => targetUnits.Exists(target => target.UnitID == unit.UnitID);
}
