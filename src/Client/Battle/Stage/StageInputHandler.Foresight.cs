using Vellmarch.Battle;
using Vellmarch.Battle.Rules;
using Vellmarch.Client.Battle.Field;
using Vellmarch.Shared;
using Vellmarch.Shared.Tables.Battle;

namespace Vellmarch.Client.Battle.Stage;

/// <summary>
/// Previews for the player: paths, targets, the reach of other units, and the results of an attack. They show what has been chosen and
/// change nothing in it.
/// </summary>
public sealed partial class StageInputHandler
{
    /// <summary>Shows the player's choices, and a preview for the cell under the pointer.</summary>
    private void Foresee()
    {
        stage.Marks.Clear();
        stage.Marks.PointAt(IsListening ? cursor.Cell : null, cursor.IsByKeys);
        Hud.ForgetForecast();
        if (!IsListening)
        {
            Hud.Tell(IsOnTheWay ? Caption.Get(GameState.ActionCaptions[(int)GameState.State.Moving]) : "");
            return;
        }
        Unit? there = cursor.Cell is { } cell ? UnitAt(cell) : null;
        // Once a target is aimed at, the forecast beside it tells of it, and the card of whoever strikes.
        Unit? seen = there is { isProp: false } && !(TargetedCell is { } aimed && there.Covers(aimed)) ? there : FocusedUnit;
        Hud.ShowUnit(stage.FigureOf(seen?.UniqueBattleFieldID ?? 0)?.Unit);
        Hud.TellAbout(cursor.Cell);
        if (CurrentSkill is not null && !IsTargetKept)
            ForetellAll(FocusedUnit!, CurrentSkill);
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

        if (cursor.Cell is { } at && State is StageInputStates.FocusTeamMemberState or StageInputStates.SelectSkillTargetState)
            ForetellStep(at, there);
    }

    private void MarkChoices()
    {
        stage.Marks.Mark(choices.Reach, CellMark.Way);
        stage.Marks.Mark(choices.Strikes.Keys, CellMark.Target);
    }

    private void MarkAims()
    {
        CellMark targets = CurrentSkill!.skill.Has(Skill.Usage.Enemy) ? CellMark.Target : CellMark.Help;
        stage.Marks.Mark(choices.Aims, CellMark.Reach);
        stage.Marks.Mark(choices.Strikes.Keys, targets);
        stage.Marks.Mark(choices.Aims.Where(choices.CanAimAt), targets);
    }

    /// <summary>Shows over everybody at whom the selected skill gets what it would do there, so that they can be compared.</summary>
    private void ForetellAll(Unit unit, EquipSkill skill)
    {
        foreach ((Point cell, Point from) in choices.Strikes)
            Hud.Foretell(unit, from, UnitAt(cell)!, skill);
        if (choices.CanHelpItself)
            Hud.Foretell(unit, Standing, unit, skill);
    }

    private void MarkTarget(Point target)
    {
        stage.Marks.Mark(choices.Aims, CellMark.Reach);
        MarkHits(Standing, target);
    }

    /// <summary>Marks the cells that the skill would hit, and shows the forecast.</summary>
    private void MarkHits(Point from, Point target)
    {
        if (choices.HitsAt(target, from) is not { } hits)
            return;
        (Unit unit, EquipSkill equipped) = (FocusedUnit!, choices.Equipped!);
        Skill skill = equipped.GetAffectSkill(unit, from, target);
        stage.Marks.Mark(hits, skill.Has(Skill.Usage.Enemy) ? CellMark.Hit : CellMark.HelpHit);
        MovedUnitInfo moved = new(unit, from);
        // Of all in reach, one has to see who would be hit together.
        if (skill.IsAOE)
            Hud.ForgetForecast();
        Hud.ShowForecast(
            unit, from, equipped, target,
            [.. hits.Select(cell => Choices.UnitAt(battle, cell, moved)).OfType<Unit>().Distinct()
                .Where(other => StageBattle.IsMeantFor(skill, unit, other))]);
    }

    /// <summary>Shows what a click would do: move to the cell, or move to an enemy and attack it.</summary>
    private void ForetellStep(Point at, Unit? there)
    {
        if (there is not null && choices.Strikes.TryGetValue(at, out Point from))
        {
            stage.Marks.Mark([from], CellMark.Way);
            MarkHits(from, at);
        }
        else if (there is null && CurrentSkill is null && choices.Reach.Contains(at))
        {
            from = at;
        }
        else
        {
            return;
        }
        if (from != Standing && choices.WayTo(from) is { } way)
            stage.Marks.ShowWay(way);
    }

    /// <summary>Marks the cells to which a unit can move, and those that it could attack from there.</summary>
    private void MarkReachOf(Unit unit)
    {
        Choices theirs = new(battle, unit, unit.gridPos, null);
        stage.Marks.Mark(theirs.FindDanger(), CellMark.Danger);
        stage.Marks.Mark(stage.Field.Cells.Where(cell => theirs.Reach.Any(from => unit.Covers(from, cell))), CellMark.Stride);
    }
}
