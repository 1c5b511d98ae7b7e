using System.Collections;
using System.Globalization;
using Vellmarch.Client.Audio;
using Vellmarch.Client.Battle.Rules;
using Vellmarch.Engine.Interface;
using Vellmarch.Shared;

namespace Vellmarch.Client.Battle.Stage;

/// <summary>The player's turn: choose a unit, walk, use a skill, and so on until everybody has acted or the turn is ended.</summary>
public sealed partial class SceneController
{
    private Dictionary<Point, Point> reach = [];
    private bool turnEnded;
    private Point? foreseen;

    /// <summary>What the player does next; carried out by the running turn, so that two things never happen at once.</summary>
    private Func<IEnumerator>? order;

    public Unit? Chosen { get; private set; }

    /// <summary>The skill that is being aimed.</summary>
    public EquipSkill? Aimed { get; private set; }

    /// <summary>The player may give orders.</summary>
    public bool IsListening { get; private set; }

    /// <summary>The computer leads the player's units too.</summary>
    public bool IsAuto { get; set; }

    public void Choose(Unit? unit)
    {
        Chosen = unit;
        Aimed = null;
        if (unit != null)
        {
            ButtonSFX.Select();
            view.LookAt(Field.PlaceOf(unit.gridPos));
        }
        ShowChoices();
    }

    /// <summary>Aims a skill, or lowers it again.</summary>
    public void Aim(EquipSkill skill)
    {
        ButtonSFX.Switch();
        Aimed = Aimed == skill ? null : skill;
        ShowChoices();
    }

    /// <summary>The chosen unit does nothing more this turn.</summary>
    public void Stay()
    {
        if (Chosen is not { } unit || !IsListening)
            return;
        ButtonSFX.Ok();
        order = () => Finish(unit);
    }

    public void EndTurn()
    {
        if (!IsListening)
            return;
        ButtonSFX.Ok();
        turnEnded = true;
    }

    /// <summary>One step back: lowers the skill, then takes back the way, then lets go of the unit.</summary>
    public void StepBack()
    {
        if (!IsListening || Chosen is not { } unit)
            return;
        ButtonSFX.Cancel();
        if (Aimed != null)
        {
            Aimed = null;
            ShowChoices();
        }
        else if (unit.gridPos != unit.lastGridPos)
        {
            unit.gridPos = unit.lastGridPos;
            figures.GetValueOrDefault(unit)?.Place();
            ShowChoices();
        }
        else
        {
            Choose(null);
        }
    }

    private IEnumerator LetPlayerAct()
    {
        turnEnded = false;
        Choose(Units.Find(static unit => IsReady(unit)));
        while (!turnEnded && !IsOver && Units.Exists(IsReady))
        {
            IsListening = true;
            Listen();
            if (IsAuto && Chosen is { } led)
                order ??= () => ActAlone(led);
            if (order is { } next)
            {
                (order, IsListening) = (null, false);
                view.ClearMarks();
                yield return next();
                Choose(Chosen is { } unit && IsReady(unit) ? unit : Units.Find(IsReady));
            }
            yield return null;
        }
        IsListening = false;
        Choose(null);
    }

    private static bool IsReady(Unit unit) => unit is { Team: (int)GameState.Turn.Player, HP: > 0, IsActived: false };

    private void Listen()
    {
        if (Keys.WentDown(Keys.Back) || Pointer.WentUp(PointerButton.Second))
            StepBack();
        Foresee();
        if (!Pointer.WentUp() || Pointer.Over || view.WasDragged || view.CellUnderPointer is not { } cell)
            return;
        Touch(cell);
    }

    /// <summary>The player has pointed at a cell.</summary>
    public void Touch(Point cell)
    {
        Unit? there = GetUnit(cell);
        if (Chosen is { } unit && Aimed is { } skill && Field.Targets(skill.skill, unit.gridPos).Contains(cell))
        {
            if (CanUse(unit, skill.skill, cell))
                order = () => UseAndFinish(unit, skill, cell);
            else
                ButtonSFX.Cancel();
        }
        else if (there != null && IsReady(there))
        {
            Choose(there);
        }
        else if (Chosen is { } walker && there is null && reach.ContainsKey(cell))
        {
            order = () => Move(walker, cell);
        }
        else if (there != null)
        {
            page.Show(there);
        }
    }

    private IEnumerator UseAndFinish(Unit unit, EquipSkill skill, Point cell)
    {
        yield return Use(unit, skill, cell);
        yield return Finish(unit);
    }

    private IEnumerator Finish(Unit unit)
    {
        Aimed = null;
        if (unit.HP > 0)
            unit.FinishAction();
        yield break;
    }

    /// <summary>Lights what the player can choose now.</summary>
    private void ShowChoices()
    {
        foreseen = null;
        view.ClearMarks();
        reach = [];
        page.Show(Chosen);
        if (Chosen is not { } unit)
            return;
        if (Aimed is { } skill)
        {
            Point[] targets = [.. Field.Targets(skill.skill, unit.gridPos)];
            view.Mark(targets, CellMark.Reach);
            view.Mark(targets.Where(cell => CanUse(unit, skill.skill, cell)), CellMark.Target);
        }
        else if (unit.gridPos == unit.lastGridPos)
        {
            reach = Field.Reach(unit, GetUnit);
            view.Mark(reach.Keys.Where(cell => GetUnit(cell) is null), CellMark.Way);
        }
    }

    /// <summary>Tells what the aimed skill would do to the unit under the pointer.</summary>
    private void Foresee()
    {
        if (Aimed is not { } skill || Chosen is not { } unit || Pointer.Over || view.CellUnderPointer is not { } cell || cell == foreseen)
            return;
        foreseen = cell;
        if (GetUnit(cell) is not { } other || !CanHit(unit, other, skill.skill) || !Field.Targets(skill.skill, unit.gridPos).Contains(cell))
        {
            page.Hint("BattleTargetUnitDesc");
            return;
        }
        int value = rules.ProbeResultValue(unit, unit.gridPos, other, cell, 1, skill.skill, false, preview);
        page.Hint(preview.Result == BattleInfo.BattleResult.Heal ? "Battle_foreseeHeal" : "Battle_foresee", Data.Caption.GetUnitName(other.UnitID), value.ToString(CultureInfo.InvariantCulture));
    }
}
