using Vellmarch.Battle.Rules;
using Vellmarch.Shared;

namespace Vellmarch.Battle.Computer;

/// <summary>The wary manner: attack where many allies can join in, and avoid cells where many enemies could.</summary>
public sealed partial class AI
{
    private void AttackToEscapeCombo(Unit ego)
    {
        List<int> skills = GetAttackSkills(ego);
        // Somebody without such a skill uses the others.
        if (skills.Exists(index => ego.Skills[index].skill.CanTriggerCombo))
            skills.RemoveAll(index => !ego.Skills[index].skill.CanTriggerCombo);
        if (!HasFoe(ego))
            return;
        Dictionary<Unit, int> joining = [];
        Position best = new(Point.None, new Strike(), 0, 0);
        foreach (Point cell in GetMoveCells(ego))
        {
            Position position = new(cell, new Strike(), 0, CountFoesInReach(cell));
            foreach (int index in skills)
            {
                foreach (Aim aim in GetUnitInSkillRange(ego, cell, ego.Skills[index].skill))
                {
                    Unit target = UnitsOf(aim)[0];
                    if (target.IsFriendly(ego))
                        continue;
                    if (!joining.TryGetValue(target, out int friends))
                        joining[target] = friends = 1 + CountComboers(ego, target);
                    if (friends > position.Friends)
                        position = position with { Strike = new Strike(aim.Target, index, 0), Friends = friends };
                }
            }
            if (!best.Cell.IsValid || position.IsBetter(best))
                best = position;
        }
        currentNote.moveTo = best.Cell;
        Plan(best.Strike);
    }

    /// <summary>Plans to go where the fewest enemies could attack.</summary>
    private void MoveToEscapeCombo(Unit ego)
    {
        currentNote.ClearMove();
        if (HasFoe(ego) && GetMoveCells(ego) is { Count: > 0 } cells)
            currentNote.moveTo = cells[0];
    }

    /// <summary>How many allies of a unit could join in an attack on a target.</summary>
    private int CountComboers(Unit ego, Unit target) => battle.Units.Count(unit =>
        unit != ego && unit.HP > 0 && unit.IsFriendly(ego)
        && unit.Skills.Exists(own => own.skill.CanTriggerCombo && battle.IsInReach(unit, own.skill, target, target.gridPos)));

    /// <param name="Cell">Where to stand.</param>
    /// <param name="Strike">The target to attack from there.</param>
    /// <param name="Friends">How many allies would attack.</param>
    /// <param name="Foes">How many enemies could attack the unit there.</param>
    private readonly record struct Position(Point Cell, Strike Strike, int Friends, int Foes)
    {
        private bool CanStrike => Friends > 0;

        private bool IsSafe => Friends >= Foes;

        /// <summary>
        /// Positions from which the unit can strike come first, or it would run until the time is over. Then safe ones do, by most allies;
        /// exposed ones are compared by fewest enemies.
        /// </summary>
        public bool IsBetter(Position than)
        {
            if (CanStrike != than.CanStrike)
                return CanStrike;
            if (IsSafe != than.IsSafe)
                return IsSafe;
            (int gain, int relief) = (Friends - than.Friends, than.Foes - Foes);
            return IsSafe ? gain > 0 || (gain == 0 && relief > 0) : relief > 0 || (relief == 0 && gain > 0);
        }
    }
}
