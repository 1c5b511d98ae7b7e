using Vellmarch.Battle;
using Vellmarch.Battle.Rules;
using Vellmarch.Engine.Interface;
using Vellmarch.Shared;
using Vellmarch.Shared.Tables.Battle;

namespace Vellmarch.Client.Battle.Stage;

/// <summary>Shows before anything happens what could: ways, targets, the reach of others, and what a blow would do.</summary>
public sealed partial class StageInputHandler
{
    private readonly BattleInfo preview = new();
    private readonly LitCells field;
    private readonly GridAStar ways;

    /// <summary>The cells that the chosen unit can go to and stay on.</summary>
    private readonly List<Point> reach = [];

    /// <summary>Where the aimed skill can be aimed at from here.</summary>
    private readonly List<Point> aims = [];

    private readonly List<Point> cells = [];

    /// <summary>The cells of those whom the aimed or the usual skill can reach, each with where to stand for it.</summary>
    private readonly Dictionary<Point, Point> strikes = [];

    private Point? foreseen;

    /// <summary>Somebody on a cell, as the player sees it.</summary>
    private Unit? UnitAt(Point cell)
    {
        if (Chosen is { } unit && Standing != unit.gridPos)
        {
            if (cell == Standing)
                return unit;
            if (cell == unit.gridPos)
                return null;
        }

        return battle.GetUnit(cell);
    }

    /// <summary>Finds out what the player can choose now, and shows it.</summary>
    private void ShowChoices()
    {
        field.Place(battle.Units, battle.props);
        reach.Clear();
        aims.Clear();
        strikes.Clear();
        if (Chosen is { } unit)
        {
            LightReach(unit, reach);
            if (Aimed is { } aimed)
                LightAims(unit, Standing, aimed.skill, aims);
            if ((Aimed ?? UsualSkill(unit))?.skill is { IsSong: false, IsBuffZone: false } skill)
                FindStrikes(unit, skill);
        }

        stage.Page.ShowKeys(Chosen);
        Foresee(null);
    }

    private void ForgetChoices()
    {
        stage.View.ClearMarks();
        foreach (var figure in stage.Figures)
            figure.Foretell("");
    }

    /// <summary>The cells that a unit can go to and stay on.</summary>
    private void LightReach(Unit unit, List<Point> lit)
    {
        var isSinging = battle.AliveTactics.UseUnit == unit;
        field.LightUpCells(unit.gridPos, new Point(0, isSinging ? 0 : unit.MOV), unit.Team, unit.GetMoveOptionFlag(), null, lit);
        lit.RemoveAll(cell => cell != unit.gridPos && field.WillCollide(cell, unit));
    }

    /// <summary>The cells at which a skill can be aimed from another one.</summary>
    private void LightAims(Unit unit, Point from, Skill skill, List<Point> lit)
    {
        // A song can be begun by pointing at anybody who would hear it.
        if (skill.IsSong)
            field.LightUpGlobalCells(skill, unit, battle.Units, lit);
        else
            field.LightUpSkillCells(unit, from, skill, lit);
    }

    /// <summary>From where it stands if that will do, otherwise from the nearest cell.</summary>
    private void FindStrikes(Unit unit, Skill skill)
    {
        foreach (var from in reach.Append(Standing).OrderBy(cell => cell == Standing ? -1 : cell.ManhattanDistance(unit.gridPos)))
        {
            LightAims(unit, from, skill, cells);
            foreach (var cell in cells)
            {
                if (battle.GetUnit(cell) is { } other && other != unit && CanHit(unit, other, skill))
                    strikes.TryAdd(cell, from);
            }
        }
    }

    private static bool CanHit(Unit unit, Unit other, Skill skill) => skill.Has(unit.IsFriendly(other) ? Skill.Usage.Teammate : Skill.Usage.Enemy);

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
            if (stage.View.UnitUnderPointer(stage.Figures) is not { } figure)
                return stage.View.CellUnderPointer;
            // Of a big unit the part counts that can be struck.
            var (middle, size) = (figure.Unit.Cell, figure.Unit.Size / 2);
            return stage.Field.Cells.Where(cell => Math.Max(Math.Abs(cell.X - middle.X), Math.Abs(cell.Y - middle.Y)) <= size)
                .OrderByDescending(CanUseAt).ThenByDescending(strikes.ContainsKey).ThenBy(middle.ManhattanDistance).First();
        }
    }

    /// <summary>Whether the aimed skill does something at a cell without another step.</summary>
    private bool CanUseAt(Point cell) => Chosen is { } unit && Aimed is { } skill && aims.Contains(cell) && CanUse(unit, skill, cell);

    /// <summary>Whether a skill does anything when it is aimed at a cell; finds the cells that it would hit.</summary>
    private bool CanUse(Unit unit, EquipSkill equipped, Point cell)
    {
        var skill = equipped.GetAffectSkill(unit, Standing, cell);
        if (skill.IsSong)
        {
            field.LightUpGlobalCells(skill, unit, battle.Units, cells);
            return true;
        }

        return field.LightUpEffectCells(unit, cell, skill, new MovedUnitInfo(unit, Standing), cells) && cells.Count > 0
            && (skill.IsBuffZone || skill.skillType == Skill.Type.Summon || cells.Exists(hit => UnitAt(hit) is { } other && CanHit(unit, other, skill)));
    }

    /// <summary>Shows what the player can choose, and what it means for the cell that is pointed at.</summary>
    private void Foresee(Point? cell)
    {
        foreseen = cell;
        ForgetChoices();
        var there = cell is { } point ? UnitAt(point) : null;
        stage.Page.Show(stage.FigureOf((there ?? Chosen)?.UniqueBattleFieldID ?? 0)?.Unit);
        if (there != null && there.Team != (int)GameState.Turn.Player && Aimed is null)
            MarkReachOf(there);
        else
            MarkChoices();
        if (Chosen is not { } unit || cell is not { } at)
            return;
        if (CanUseAt(at))
            MarkHits(unit, Aimed!.GetAffectSkill(unit, Standing, at));
        else if (there != null && strikes.TryGetValue(at, out var from))
            Foretell(unit, from, there, (Aimed ?? unit.defAtkSkill)!.skill);
    }

    private void MarkChoices()
    {
        if (Chosen is not { } unit)
            return;
        if (Aimed is { } skill)
        {
            stage.View.Mark(aims, CellMark.Reach);
            stage.View.Mark(aims.Where(cell => CanUse(unit, skill, cell)).ToArray(), CellMark.Target);
        }
        else
        {
            stage.View.Mark(reach, CellMark.Way);
        }

        stage.View.Mark(strikes.Keys, CellMark.Target);
    }

    /// <summary>The cells have just been found by <see cref="CanUse"/>.</summary>
    private void MarkHits(Unit unit, Skill skill)
    {
        stage.View.Mark(cells, CellMark.Hit);
        foreach (var other in cells.Select(UnitAt).OfType<Unit>().Distinct().Where(other => CanHit(unit, other, skill)))
            Foretell(unit, Standing, other, skill);
    }

    /// <summary>Where somebody can go, and farther out whom they could strike from there.</summary>
    private void MarkReachOf(Unit unit)
    {
        List<Point> stands = [];
        HashSet<Point> danger = [];
        LightReach(unit, stands);
        if (UsualSkill(unit) is { } usual)
        {
            foreach (var from in stands)
            {
                LightAims(unit, from, usual.skill, cells);
                danger.UnionWith(cells);
            }
        }

        stage.View.Mark(danger, CellMark.Danger);
        var side = unit.size / 2;
        stage.View.Mark(stage.Field.Cells.Where(cell => stands.Exists(from => Math.Max(Math.Abs(cell.X - from.X), Math.Abs(cell.Y - from.Y)) <= side)), CellMark.Stride);
    }

    private void Foretell(Unit unit, Point from, Unit other, Skill skill) =>
        stage.FigureOf(other.UniqueBattleFieldID)?.Foretell(Forecast.Of(battle.Rules, unit, from, other, skill, preview));
}
