using System.Runtime.InteropServices;
using Vellmarch.Battle.Rules;
using Vellmarch.Shared;
using Vellmarch.Shared.Tables.Battle;
using AttackPattern = Vellmarch.Shared.Tables.Battle.Skill.AttackPattern;

namespace Vellmarch.Battle.Computer;

/// <summary>
/// Finds where a unit can go, where it can aim from there, and which units that reaches. Answers are cached for one decision, which repeats
/// the same questions, in lists that are reused.
/// </summary>
public sealed partial class AI
{
    /// <summary>The range of those who have no need to stand beside anybody.</summary>
    private const int Afar = 3;

    private readonly LitCells field;
    private readonly List<Point> lit = [];
    private readonly List<Point> aimed = [];

    private readonly Dictionary<(int Skill, Point Stand), Range> tempAims = [];
    private readonly Dictionary<(int Skill, Point Target, Point Stand), Range> tempSkillAOEPositionResult = [];
    private readonly Dictionary<(int Skill, int Level, float Height, Unit Target), int> tempSkillDamage = [];

    // Backing lists of the ranges above.
    private readonly List<Aim> allAims = [];
    private readonly List<Point> allCells = [];
    private readonly List<Unit> allUnits = [];

    /// <summary>A cell at which a skill can be aimed, and the units it then reaches.</summary>
    private readonly record struct Aim(Point Target, Range Units);

    /// <summary>Where the unit can go; see <see cref="GetMoveCells"/>.</summary>
    private readonly List<Point> moveCells = [];

    /// <summary>The foes, and how far each can walk and strike in a turn.</summary>
    private readonly List<(Unit Foe, int Reach)> threats = [];

    private void ClearTempData()
    {
        tempAims.Clear();
        tempSkillAOEPositionResult.Clear();
        tempSkillDamage.Clear();
        allAims.Clear();
        allCells.Clear();
        allUnits.Clear();
        moveCells.Clear();
        threats.Clear();
    }

    /// <summary>
    /// The cells on which the acting unit could end a walk now: first those that fewest foes reach, then clean ground, for shooters then
    /// those with fewest foes beside them, and of these the nearest. Plans keep the first of equally good cells.
    /// </summary>
    private List<Point> GetMoveCells(Unit ego)
    {
        if (moveCells.Count > 0)
            return moveCells;
        foreach (Unit foe in battle.Units.Where(unit => unit.HP > 0 && unit.GetFaction() != ego.GetFaction()))
        {
            IEnumerable<EquipSkill> attacks = foe.Skills.Where(static one => one.skill.Has(Skill.Usage.Damage));
            threats.Add((foe, foe.MOV + attacks.Select(static one => one.skill.Range).DefaultIfEmpty().Max()));
        }
        field.LightUpWay(ego, lit);
        List<EquipSkill> blows = ego.Skills.FindAll(static one => one.skill.Has(Skill.Usage.Damage));
        bool isShooter = blows.Exists(static one => one.skill.Range >= Afar);
        moveCells.AddRange(lit.OrderBy(CountFoesInReach).ThenBy(IsHarmful).ThenBy(cell => isShooter ? CountFoesBeside(cell) : 0)
            .ThenBy(ego.gridPos.ManhattanDistance));
        // Nobody ends a walk where the ground takes all their blows, but to reach a goal, or where there is no other cell.
        if (blows.Count > 0 && !moveCells.TrueForAll(IsBarren))
            moveCells.RemoveAll(cell => IsBarren(cell) && !currentNote.targetCells.Contains(cell));
        return moveCells;

        bool IsBarren(Point cell) => battle.HasGround(cell, buff => blows.TrueForAll(one => Unit.Bans(buff, one.skill)));
    }

    private bool IsHarmful(Point cell) => battle.HasGround(cell, static buff => buff.effectType == Buff.EffectType.debuff);

    private int CountFoesBeside(Point cell) => threats.Count(one => one.Foe.DistanceTo(one.Foe.gridPos, cell) == 1);

    /// <summary>How many foes could strike somebody on a cell in their next turn, as far as distances tell.</summary>
    private int CountFoesInReach(Point cell)
    {
        int count = 0;
        foreach ((Unit foe, int reach) in threats)
            count += foe.DistanceTo(foe.gridPos, cell) <= reach ? 1 : 0;
        return count;
    }

    /// <summary>All aims of a skill from a cell that reach at least one valid target.</summary>
    private ReadOnlySpan<Aim> GetUnitInSkillRange(Unit user, Point userPos, Skill skill)
    {
        Range found = FindAims(user, userPos, skill);
        return CollectionsMarshal.AsSpan(allAims)[found];
    }

    /// <summary>The places of these aims among all that were found for the decision.</summary>
    private Range FindAims(Unit user, Point userPos, Skill skill)
    {
        if (!tempAims.TryGetValue((skill.id, userPos), out Range found))
        {
            int first = allAims.Count;
            AddAims(user, userPos, skill);
            tempAims[(skill.id, userPos)] = found = first..allAims.Count;
        }
        return found;
    }

    private ReadOnlySpan<Unit> UnitsOf(Aim aim) => CollectionsMarshal.AsSpan(allUnits)[aim.Units];

    private void AddAims(Unit user, Point userPos, Skill skill)
    {
        // Songs affect all units and are checked separately.
        if (skill.IsSong)
            return;
        if (skill.Pattern == AttackPattern.FlashAE)
        {
            AddAim(user, userPos, skill, userPos);
            return;
        }
        field.LightUpSkillCells(user, userPos, skill, aimed);
        foreach (Point cell in aimed)
        {
            if (skill.Pattern != AttackPattern.Circle || GetUnit(user, userPos, cell) is not null)
                AddAim(user, userPos, skill, cell);
        }
    }

    private void AddAim(Unit user, Point userPos, Skill skill, Point target)
    {
        Skill cast = skill.Pattern is AttackPattern.FlashAE or AttackPattern.ExtendAE
            ? skill
            : battle.Rules.GetSwitchSkill(skill, user, userPos, target);
        int first = allUnits.Count;
        foreach (Point cell in GetSkillAOEPosition(user, cast, userPos, target))
        {
            if (GetUnit(user, userPos, cell) is not { } unit
                || !skill.Has(unit.IsFriendly(user) ? Skill.Usage.Teammate : Skill.Usage.Enemy))
                continue;

            // Big units cover several cells and are hit once.
            if (!CollectionsMarshal.AsSpan(allUnits)[first..].Contains(unit))
                allUnits.Add(unit);

            // A charge stops at the first unit in its way.
            if (cast.SelfMove > 0)
                break;
        }
        if (allUnits.Count > first)
            allAims.Add(new Aim(target, first..allUnits.Count));
    }

    /// <summary>The cells that a skill would hit; none where it cannot be aimed.</summary>
    private ReadOnlySpan<Point> GetSkillAOEPosition(Unit user, Skill skill, Point stand, Point target)
    {
        bool isAhead = skill.Pattern is AttackPattern.LineAE or AttackPattern.ExtendAE or AttackPattern.LineVAE or AttackPattern.SlashAE;
        (int id, Point target, Point) key = (skill.id, target, isAhead ? stand : default);
        if (!tempSkillAOEPositionResult.TryGetValue(key, out Range found))
        {
            int first = allCells.Count;
            if (battle.Board.IsOpen(target) && field.LightUpEffectCells(user, target, skill, new MovedUnitInfo(user, stand), lit))
                allCells.AddRange(lit);
            tempSkillAOEPositionResult[key] = found = first..allCells.Count;
        }
        return CollectionsMarshal.AsSpan(allCells)[found];
    }

    /// <summary>The unit that would be on a cell if the user stood elsewhere.</summary>
    private Unit? GetUnit(Unit user, Point userPos, Point cell)
    {
        if (cell == userPos)
            return user;
        return field.GetUnit(cell) is { } unit && unit != user ? unit : null;
    }
}
