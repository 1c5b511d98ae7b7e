using System.Collections;
using Vellmarch.Battle;
using Vellmarch.Battle.Rules;
using Vellmarch.Client.Audio;
using Vellmarch.Client.Ui.Messages;
using Vellmarch.Engine.Interface;
using Vellmarch.Session.Data;
using Vellmarch.Shared;

namespace Vellmarch.Client.Battle.Stage;

/// <summary>
/// Turns the player's clicks into orders: choose a unit, walk, use a skill, and so on. A walk stays here until it is followed by
/// something that cannot be taken back; the battle hears of both together.
/// </summary>
public sealed partial class StageInputHandler : IStageLeader
{
    private readonly SceneController stage;
    private readonly StageBattle battle;
    private readonly List<StageCommand> given = [];

    /// <summary>A step that takes its time, such as a walk; the next click counts when it is over.</summary>
    private Func<IEnumerator>? step;

    public StageInputHandler(SceneController stage)
    {
        (this.stage, battle) = (stage, stage.Battle);
        field = new LitCells(battle.Board);
        ways = new GridAStar(battle.Board, field);
    }

    public Unit? Chosen { get; private set; }

    /// <summary>Where the chosen unit stands for the player; for the battle it is still on its old cell.</summary>
    public Point Standing { get; private set; }

    /// <summary>The skill that is being aimed.</summary>
    public EquipSkill? Aimed { get; private set; }

    /// <summary>The player may give orders.</summary>
    public bool IsListening { get; private set; }

    /// <summary>The player's turn, from one order to the next.</summary>
    public IEnumerator Decide(List<StageCommand> orders)
    {
        given.Clear();
        Choose(Chosen is { } last && battle.Ready.Contains(last) ? last : battle.Ready.First());
        while (given.Count == 0 && !stage.IsAuto)
        {
            IsListening = true;
            Listen();
            if (step is { } next)
            {
                (step, IsListening) = (null, false);
                ForgetChoices();
                stage.Page.ShowKeys(null);
                yield return next();
                ShowChoices();
            }

            yield return null;
        }

        IsListening = false;
        orders.AddRange(given);
        if (stage.IsAuto)
            TakeBackWay();
        ForgetChoices();
        stage.Page.ShowKeys(null);
    }

    public void Choose(Unit? unit)
    {
        if (unit != Chosen)
            TakeBackWay();
        (Chosen, Aimed, Standing) = (unit, null, unit?.gridPos ?? default);
        foreach (var figure in stage.Figures)
            figure.IsChosen = figure.Unit.ID == unit?.UniqueBattleFieldID;
        if (unit != null)
        {
            ButtonSFX.Select();
            stage.View.LookAt(stage.Field.PlaceOf(unit.gridPos));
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
        Give(unit, StageCommand.BakeActivatedCommand(unit.initIdx, battle.gameState.TurnCount));
    }

    public void StopSinging()
    {
        if (Chosen is not { } unit || !IsListening)
            return;
        ButtonSFX.Cancel();
        Give(unit, new StageCommand { type = StageCommand.CommandType.StopSinging, subUnitIdx = unit.initIdx, turn = battle.gameState.TurnCount });
    }

    /// <summary>Ends the player's turn; while somebody could still act, only after asking.</summary>
    public void EndTurn()
    {
        if (!IsListening)
            return;
        ButtonSFX.Ok();
        var waiting = battle.Ready.Count();
        if (!MessageBox.instance)
            SkipTurn();
        else
            MessageBox.instance.Show(Caption.Get("SkipPlayerTurnTitle"), Caption.Get("SkipPlayerTurnDesc", $"{waiting}"), SkipTurn, null);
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
        else if (Standing != unit.gridPos)
        {
            TakeBackWay();
            ShowChoices();
        }
        else
        {
            Choose(null);
        }
    }

    /// <summary>The player has pointed at a cell.</summary>
    public void Touch(Point cell)
    {
        var there = UnitAt(cell);
        if (Chosen is { } unit && Aimed is { } skill && aims.Contains(cell))
        {
            if (CanUse(unit, skill, cell))
                Give(unit, StageCommand.BakeSkillCommand(unit.initIdx, skill.skill.IsSong ? Standing : cell, skill.skill.id, battle.gameState.TurnCount));
            else
                ButtonSFX.Cancel();
        }
        else if (Chosen is { } striker && strikes.TryGetValue(cell, out var from) && (Aimed ?? striker.defAtkSkill) is { } chosen)
        {
            step = () => WalkAndAim(striker, from, chosen);
        }
        else if (there != null && there != Chosen && battle.Ready.Contains(there))
        {
            Choose(there);
        }
        else if (Chosen is { } walker && Aimed is null && there is null && reach.Contains(cell))
        {
            step = () => Walk(walker, cell);
        }
        else if (Aimed != null)
        {
            StepBack();
        }
    }

    private void Give(Unit unit, StageCommand order)
    {
        if (Standing != unit.gridPos)
            given.Add(StageCommand.BakeMoveCommand(unit.initIdx, Standing, battle.gameState.TurnCount));
        given.Add(order);
    }

    private void SkipTurn()
    {
        foreach (var unit in battle.Ready)
            given.Add(StageCommand.BakeActivatedCommand(unit.initIdx, battle.gameState.TurnCount));
        TakeBackWay();
    }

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
        for (var i = 0; i < 9; i++)
        {
            if (Keys.WentDown(Key.Digit1 + i))
                stage.Page.PressKey(i);
        }

        var cell = CellPointedAt;
        if (cell != foreseen)
            Foresee(cell);
        if (cell is { } touched && Pointer.WentUp() && !stage.View.WasDragged)
            Touch(touched);
    }

    /// <summary>The next of those who can still act, in their order.</summary>
    private void ChooseNext()
    {
        var ready = battle.Ready.ToList();
        Choose(ready[(Chosen is null ? 0 : ready.IndexOf(Chosen) + 1) % ready.Count]);
    }

    private IEnumerator Walk(Unit unit, Point cell)
    {
        if (cell == Standing || stage.FigureOf(unit.UniqueBattleFieldID) is not { } figure)
            yield break;
        // From the cell where it still stands for the battle, which the order will take too.
        TakeBackWay();
        stage.View.LookAt(stage.Field.PlaceOf(cell));
        (Standing, figure.Unit.Cell) = (cell, cell);
        yield return figure.Walk([.. (ways.Search(unit.gridPos, cell, unit.GetFaction(), unit) ?? [unit.gridPos, cell]).Skip(1)]);
    }

    /// <summary>Goes to where a skill reaches somebody. Another click there uses it.</summary>
    private IEnumerator WalkAndAim(Unit unit, Point from, EquipSkill skill)
    {
        yield return Walk(unit, from);
        Aimed = skill;
    }

    private void TakeBackWay()
    {
        if (Chosen is not { } unit || Standing == unit.gridPos || stage.FigureOf(unit.UniqueBattleFieldID) is not { } figure)
            return;
        (Standing, figure.Unit.Cell) = (unit.gridPos, unit.gridPos);
        figure.Place();
    }
}
