using Vellmarch.Battle;
using Vellmarch.Battle.Rules;
using Vellmarch.Client.Battle.Field;
using Vellmarch.Shared;
using Vellmarch.Shared.Tables.Battle;

namespace Vellmarch.Client.Battle.Stage;

/// <summary>Previews for the player: paths, targets, the reach of other units, and the results of an attack.</summary>
public sealed partial class StageInputHandler
{
    private readonly LitCells field;
    private readonly GridAStar ways;

    /// <summary>The cells to which the focused unit can move.</summary>
    private readonly List<Point> reach = [];

    /// <summary>The cells at which the current skill can be aimed from here.</summary>
    private readonly List<Point> aims = [];

    private readonly List<Point> cells = [];

    /// <summary>The cells of possible targets, each with the cell from which the current or usual skill reaches it.</summary>
    private readonly Dictionary<Point, Point> strikes = [];

    /// <summary>Whether anybody can be reached with the current or usual skill.</summary>
    public bool HasTargets => strikes.Count > 0 || CanHelpItself;

    private EquipSkill? UsualOrCurrent => CurrentSkill ?? FocusedUnit?.defAtkSkill;

    /// <summary>The unit on a cell, as the player sees it.</summary>
    private Unit? UnitAt(Point cell) => UnitAt(cell, Standing);

    /// <summary>The unit on a cell, if the focused unit stood on another one.</summary>
    private Unit? UnitAt(Point cell, Point standing)
    {
        if (FocusedUnit is { } unit && standing != unit.gridPos)
        {
            if (cell == standing)
                return unit;
            if (cell == unit.gridPos)
                return null;
        }
        return battle.GetUnit(cell) ?? battle.GetProp(cell);
    }

    /// <summary>Finds the cells and targets that the player can choose now.</summary>
    private void FindChoices()
    {
        reach.Clear();
        aims.Clear();
        strikes.Clear();
        if (!IsListening || FocusedUnit is not { } unit)
            return;
        field.Place(battle.Units, battle.props);
        field.LightUpWay(unit, reach);
        if (!IsCommanded)
            return;
        if (CurrentSkill is { } current)
            LightAims(unit, Standing, current.skill, aims);
        else
            ChooseUsualSkill(unit);
        if (UsualOrCurrent?.skill is { IsSong: false, IsBuffZone: false } skill && skill.skillType != Skill.Type.Summon)
            FindStrikes(unit, skill);
    }

    /// <summary>Finds the cells at which a skill can be aimed from a given cell.</summary>
    private void LightAims(Unit unit, Point from, Skill skill, List<Point> lit)
    {
        // A song can be started by pointing at any unit that it would affect.
        if (skill.IsSong)
            field.LightUpGlobalCells(skill, unit, battle.Units, lit);
        else
            field.LightUpSkillCells(unit, from, skill, lit);
    }

    /// <summary>Finds the targets of a skill, each from the current cell if possible, else from the nearest one.</summary>
    private void FindStrikes(Unit unit, Skill skill)
    {
        foreach (Point from in reach.Append(Standing).OrderBy(cell => cell == Standing ? -1 : cell.ManhattanDistance(unit.gridPos)))
        {
            LightAims(unit, from, skill, cells);
            foreach (Point cell in cells)
            {
                if ((battle.GetUnit(cell) ?? battle.GetProp(cell)) is { } other && other != unit
                    && StageBattle.IsMeantFor(skill, unit, other))
                    strikes.TryAdd(cell, from);
            }
        }
    }

    /// <summary>Chooses the skill for attacks without a selected skill: the unit's own plain attack with the longest range.</summary>
    private static void ChooseUsualSkill(Unit unit)
    {
        if (unit.defAtkSkill is not { } usual || unit.WhyNot(usual) is not Obstacle.None)
            unit.defAtkSkill = unit.Skills.Where(one => one.skill is { IsAOE: false, IsSong: false } && one.skill.Has(Skill.Usage.Damage)
                && unit.Row?.fixedSkill?.Contains(one.skill.id) == true && unit.WhyNot(one) is Obstacle.None)
                .MaxBy(static one => one.skill.Range);
    }

    private bool CanUse(Unit unit, EquipSkill equipped, Point cell) => CanUse(unit, equipped, Standing, cell);

    /// <summary>Whether a skill would have an effect when aimed at a cell. Also finds the cells that it would hit.</summary>
    private bool CanUse(Unit unit, EquipSkill equipped, Point from, Point cell)
    {
        Skill skill = equipped.GetAffectSkill(unit, from, cell);
        if (skill.IsSong)
        {
            field.LightUpGlobalCells(skill, unit, battle.Units, cells);
            return true;
        }
        return field.LightUpEffectCells(unit, cell, skill, new MovedUnitInfo(unit, from), cells) && cells.Count > 0
            && (skill.IsBuffZone || skill.skillType == Skill.Type.Summon
                || cells.Exists(hit => UnitAt(hit, from) is { } other && StageBattle.IsMeantFor(skill, unit, other)));
    }

    /// <summary>Shows the player's choices, and a preview for the cell under the pointer.</summary>
    private void Foresee()
    {
        stage.Marks.Clear();
        stage.Marks.PointAt(IsListening ? pointed : null, byKeys);
        Hud.ForgetForecast();
        if (!IsListening)
        {
            Hud.Tell("");
            return;
        }
        Unit? there = pointed is { } cell ? UnitAt(cell) : null;
        // Once a target is aimed at, the forecast beside it tells of it, and the card of whoever strikes.
        Unit? seen = there is { isProp: false } && !(TargetedCell is { } aimed && there.Covers(aimed)) ? there : FocusedUnit;
        Hud.ShowUnit(stage.FigureOf(seen?.UniqueBattleFieldID ?? 0)?.Unit);
        Hud.TellAbout(pointed);
        if (TargetedCell is { } target)
            MarkTarget(target);
        else if (State == StageInputStates.SelectSkillTargetState)
            MarkAims();
        else if (there is not null && there.Side != GameState.Turn.Player)
            MarkReachOf(there);
        else if (FocusedUnit is { } unit && !IsCommanded)
            MarkReachOf(unit);
        else
            MarkChoices();

        if (pointed is { } at && State is StageInputStates.FocusTeamMemberState or StageInputStates.SelectSkillTargetState)
            ForetellStep(at, there);
    }

    private void MarkChoices()
    {
        stage.Marks.Mark(reach, CellMark.Way);
        stage.Marks.Mark(strikes.Keys, CellMark.Target);
    }

    private void MarkAims()
    {
        (Unit unit, EquipSkill skill) = (FocusedUnit!, CurrentSkill!);
        stage.Marks.Mark(aims, CellMark.Reach);
        bool isHelp = !skill.skill.Has(Skill.Usage.Enemy);
        stage.Marks.Mark(strikes.Keys, isHelp ? CellMark.Help : CellMark.Target);
        foreach (Point cell in aims)
        {
            if (CanUse(unit, skill, cell))
                stage.Marks.Mark([cell], isHelp ? CellMark.Help : CellMark.Target);
        }
    }

    private void MarkTarget(Point target)
    {
        stage.Marks.Mark(aims, CellMark.Reach);
        MarkHits(CurrentSkill!, Standing, target);
    }

    /// <summary>Marks the cells that a skill would hit, and shows the forecast.</summary>
    private void MarkHits(EquipSkill equipped, Point from, Point target)
    {
        Unit unit = FocusedUnit!;
        if (!CanUse(unit, equipped, from, target))
            return;
        Skill skill = equipped.GetAffectSkill(unit, from, target);
        stage.Marks.Mark(cells, skill.Has(Skill.Usage.Enemy) ? CellMark.Hit : CellMark.HelpHit);
        Hud.ShowForecast(
            unit, from, equipped, target,
            [.. cells.Select(cell => UnitAt(cell, from)).OfType<Unit>().Distinct()
                .Where(other => StageBattle.IsMeantFor(skill, unit, other))]);
    }

    /// <summary>Shows what a click would do: move to the cell, or move to an enemy and attack it.</summary>
    private void ForetellStep(Point at, Unit? there)
    {
        Unit unit = FocusedUnit!;
        if (there is not null && strikes.TryGetValue(at, out Point from) && UsualOrCurrent is { } skill)
        {
            stage.Marks.Mark([from], CellMark.Way);
            MarkHits(skill, from, at);
        }
        else if (there is null && CurrentSkill is null && reach.Contains(at))
        {
            from = at;
        }
        else
        {
            return;
        }
        if (from != Standing && ways.Search(unit.gridPos, from, unit.GetFaction(), unit) is { } way)
            stage.Marks.ShowWay(way);
    }

    /// <summary>Marks the cells to which a unit can move, and those that it could attack from there.</summary>
    private void MarkReachOf(Unit unit)
    {
        List<Point> stands = [];
        HashSet<Point> danger = [];
        field.Place(battle.Units, battle.props);
        field.LightUpWay(unit, stands);
        ChooseUsualSkill(unit);
        if (unit.defAtkSkill is { } usual)
        {
            foreach (Point from in stands)
            {
                LightAims(unit, from, usual.skill, cells);
                danger.UnionWith(cells);
            }
        }
        stage.Marks.Mark(danger, CellMark.Danger);
        stage.Marks.Mark(stage.Field.Cells.Where(cell => stands.Exists(from => unit.Covers(from, cell))), CellMark.Stride);
    }
}
