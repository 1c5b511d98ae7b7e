using Vellmarch.Battle.Rules;
using Vellmarch.Engine.Interface;
using Vellmarch.Shared;
using Vellmarch.Shared.Tables.Battle;

namespace Vellmarch.Client.Battle.Stage;

/// <summary>Shows before anything happens what could: ways, targets, the reach of others, and what a blow would do.</summary>
public sealed partial class SceneController
{
    /// <summary>The cells that the chosen unit can go to, each with the one before it.</summary>
    private Dictionary<Point, Point> reach = [];

    /// <summary>The cells of those whom the aimed or the usual skill can reach, each with where to stand for it.</summary>
    private readonly Dictionary<Point, Point> strikes = [];

    private Point? foreseen;

    /// <summary>Finds out what the player can choose now, and shows it.</summary>
    private void ShowChoices()
    {
        reach = [];
        strikes.Clear();
        if (Chosen is { } unit)
        {
            reach = Field.Reach(unit, unit.lastGridPos, IsSinging(unit) ? 0 : unit.MOV, GetUnit);
            if ((Aimed ?? UsualSkill(unit))?.skill is { IsSong: false, IsBuffZone: false } skill)
                FindStrikes(unit, skill);
        }
        page.ShowKeys(Chosen);
        Foresee(null);
    }

    /// <summary>Shows on the ground whose turn it is to act.</summary>
    private void PointOut(Unit? unit)
    {
        foreach (UnitFigure figure in figures.Values)
            figure.IsChosen = figure.Unit == unit;
    }

    private void ForgetChoices()
    {
        view.ClearMarks();
        foreach (UnitFigure figure in figures.Values)
            figure.Foretell("");
    }

    private void FindStrikes(Unit unit, Skill skill)
    {
        Point[] stands = [unit.gridPos, .. reach.Keys.Where(cell => Field.Fits(unit, cell, GetUnit))];
        foreach (Unit foe in Units.Where(other => CanHit(unit, other, skill) && other != unit))
        {
            foreach (Point part in Battlefield.Body(foe, foe.gridPos))
            {
                if (Array.FindIndex(stands, from => Battlefield.CanAim(skill, from, part)) is var found and >= 0)
                    strikes[part] = stands[found];
            }
        }
    }

    /// <summary>What a unit strikes with when nobody chooses for it: of its own plain skills, the one that reaches farthest.</summary>
    private static EquipSkill? UsualSkill(Unit unit)
    {
        if (unit.defAtkSkill is not { } usual || !IsUsable(usual))
            unit.defAtkSkill = unit.Skills.Where(one => one.skill is { IsAOE: false, IsSong: false } && one.skill.Has(Skill.Usage.Damage)
                && unit.Row?.fixedSkill?.Contains(one.skill.id) == true && IsUsable(one)).MaxBy(static one => one.skill.Range);
        return unit.defAtkSkill;

        bool IsUsable(EquipSkill one) => one.IsAvailable && !unit.SkillIsBanned(one.skill) && unit.CanSkillCast(one.skill, false);
    }

    /// <summary>The cell that the player points at: with the pointer on somebody's head it is still theirs.</summary>
    private Point? CellPointedAt
    {
        get
        {
            if (Pointer.Over)
                return null;
            // Of a big unit the part counts that can be struck.
            return view.UnitUnderPointer(figures.Values) is { } unit
                ? Battlefield.Body(unit, unit.gridPos).OrderByDescending(CanUseAt).ThenByDescending(strikes.ContainsKey).ThenBy(unit.gridPos.ManhattanDistance).First()
                : view.CellUnderPointer;
        }
    }

    /// <summary>Whether the aimed skill does something at a cell without another step.</summary>
    private bool CanUseAt(Point cell) => Chosen is { } unit && Aimed?.skill is { } skill && CanAim(unit, skill, cell) && CanUse(unit, skill, cell);

    /// <summary>Whether a cell is in reach. A song can be begun by pointing at anybody who would hear it.</summary>
    private bool CanAim(Unit unit, Skill skill, Point cell) =>
        skill.IsSong ? GetUnit(cell) is { } other && CanHit(unit, other, skill) : Battlefield.CanAim(skill, unit.gridPos, cell);

    /// <summary>Shows what the player can choose, and what it means for the cell that is pointed at.</summary>
    private void Foresee(Point? cell)
    {
        foreseen = cell;
        ForgetChoices();
        Unit? there = cell is { } point ? GetUnit(point) : null;
        page.Show(there ?? Chosen);
        if (there != null && there.Team != (int)GameState.Turn.Player && Aimed is null)
            MarkReachOf(there);
        else
            MarkChoices();
        if (Chosen is not { } unit || cell is not { } at)
            return;
        if (CanUseAt(at))
            MarkHits(unit, Aimed!.skill, at);
        else if (there != null && strikes.TryGetValue(at, out Point from))
            Foretell(unit, from, there, (Aimed ?? unit.defAtkSkill)!.skill);
    }

    private void MarkChoices()
    {
        if (Chosen is not { } unit)
            return;
        if (Aimed is { } skill)
        {
            Point[] targets = [.. Field.Cells.Where(cell => CanAim(unit, skill.skill, cell))];
            view.Mark(targets, CellMark.Reach);
            view.Mark(targets.Where(cell => CanUse(unit, skill.skill, cell)), CellMark.Target);
        }
        else
        {
            view.Mark(reach.Keys.Where(cell => GetUnit(cell) is null), CellMark.Way);
        }
        view.Mark(strikes.Keys, CellMark.Target);
    }

    private void MarkHits(Unit unit, Skill skill, Point at)
    {
        Point[] cells = [.. CellsHit(skill, unit.gridPos, at)];
        view.Mark(cells, CellMark.Hit);
        foreach (Unit other in cells.Select(GetUnit).OfType<Unit>().Distinct().Where(other => CanHit(unit, other, skill)))
            Foretell(unit, unit.gridPos, other, skill);
    }

    /// <summary>Where somebody can go, and farther out whom they could strike from there.</summary>
    private void MarkReachOf(Unit unit)
    {
        Point[] stands = [.. Field.Reach(unit, GetUnit).Keys.Where(cell => Field.Fits(unit, cell, GetUnit))];
        if (UsualSkill(unit) is { } usual)
            view.Mark(Field.Cells.Where(cell => Array.Exists(stands, from => Battlefield.CanAim(usual.skill, from, cell))), CellMark.Danger);
        view.Mark(stands.SelectMany(cell => Battlefield.Body(unit, cell)), CellMark.Stride);
    }

    private void Foretell(Unit unit, Point from, Unit other, Skill skill) =>
        figures.GetValueOrDefault(other)?.Foretell(Forecast.Of(rules, unit, from, other, skill, preview));
}
