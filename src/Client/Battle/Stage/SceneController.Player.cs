using System.Collections;
using Vellmarch.Battle.Rules;
using Vellmarch.Client.Audio;
using Vellmarch.Client.Ui.Messages;
using Vellmarch.Engine.Interface;
using Vellmarch.Session.Data;
using Vellmarch.Shared;

namespace Vellmarch.Client.Battle.Stage;

/// <summary>The player's turn: choose a unit, walk, use a skill, and so on until everybody has acted or the turn is ended.</summary>
public sealed partial class SceneController
{
    private bool turnEnded;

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
        PointOut(unit);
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
        if (!IsListening)
            return;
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

    public void StopSinging()
    {
        if (!IsListening)
            return;
        ButtonSFX.Cancel();
        AliveTactics.StopSinging();
        ShowChoices();
    }

    /// <summary>Ends the player's turn; while somebody could still act, only after asking.</summary>
    public void EndTurn()
    {
        if (!IsListening)
            return;
        ButtonSFX.Ok();
        int waiting = Units.Count(IsReady);
        if (waiting == 0 || !MessageBox.instance)
            turnEnded = true;
        else
            MessageBox.instance.Show(Caption.Get("SkipPlayerTurnTitle"), Caption.Get("SkipPlayerTurnDesc", $"{waiting}"), () => turnEnded = true, null);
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
        Choose(Units.Find(IsReady));
        while (!turnEnded && !IsOver && Units.Exists(IsReady))
        {
            IsListening = true;
            Listen();
            if (IsAuto && (Chosen ?? Units.Find(IsReady)) is { } led)
                order ??= () => ActAlone(led);
            if (order is { } next)
            {
                (order, IsListening) = (null, false);
                ForgetChoices();
                page.ShowKeys(null);
                yield return next();
                if (Chosen is { } unit && IsReady(unit))
                    ShowChoices();
                else
                    Choose(Units.Find(IsReady));
            }
            yield return null;
        }
        IsListening = false;
        Choose(null);
    }

    private static bool IsReady(Unit unit) => unit is { Team: (int)GameState.Turn.Player, HP: > 0, IsActived: false };

    private void Listen()
    {
        if (MessageBox.instance is { showing: true })
            return;
        if (Keys.WentDown(Keys.Back))
            StepBack();
        else if (Keys.WentDown(Key.Space) || Keys.WentDown(Key.Enter))
            EndTurn();
        else if (Keys.WentDown(Key.Tab))
            ChooseNext();
        for (int i = 0; i < 9; i++)
        {
            if (Keys.WentDown(Key.Digit1 + i))
                page.PressKey(i);
        }
        Point? cell = CellPointedAt;
        if (cell != foreseen)
            Foresee(cell);
        if (cell is { } touched && Pointer.WentUp() && !view.WasDragged)
            Touch(touched);
    }

    /// <summary>The next of those who can still act, in their order.</summary>
    private void ChooseNext()
    {
        int now = Chosen is null ? -1 : Units.IndexOf(Chosen);
        Choose(Units.Skip(now + 1).Concat(Units).FirstOrDefault(IsReady));
    }

    /// <summary>The player has pointed at a cell.</summary>
    public void Touch(Point cell)
    {
        Unit? there = GetUnit(cell);
        if (Chosen is { } unit && Aimed is { } skill && CanAim(unit, skill.skill, cell))
        {
            if (CanUse(unit, skill.skill, cell))
                order = () => UseAndFinish(unit, skill, skill.skill.IsSong ? unit.gridPos : cell);
            else
                ButtonSFX.Cancel();
        }
        else if (Chosen is { } striker && strikes.TryGetValue(cell, out Point from) && (Aimed ?? striker.defAtkSkill) is { } chosen)
        {
            order = () => WalkAndAim(striker, from, chosen);
        }
        else if (there != null && there != Chosen && IsReady(there))
        {
            Choose(there);
        }
        else if (Chosen is { } walker && Aimed is null && there is null && reach.ContainsKey(cell))
        {
            order = () => Move(walker, cell);
        }
        else if (Aimed != null)
        {
            StepBack();
        }
    }

    /// <summary>Goes to where a skill reaches somebody. Another click there uses it.</summary>
    private IEnumerator WalkAndAim(Unit unit, Point from, EquipSkill skill)
    {
        yield return Move(unit, from);
        Aimed = skill;
        ShowChoices();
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
}
