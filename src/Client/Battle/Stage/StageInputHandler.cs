using Vellmarch.Battle;
using Vellmarch.Battle.Rules;
using Vellmarch.Client.Battle.Hud;
using Vellmarch.Shared;

namespace Vellmarch.Client.Battle.Stage;

/// <summary>
/// Turns the player's clicks and keys into orders. The meaning of a click depends on the input state. A move is sent to the battle only
/// together with the action after it, so that it can be taken back until then.
/// </summary>
public sealed partial class StageInputHandler : IStageLeader
{
    private readonly SceneController stage;
    private readonly StageBattle battle;
    private readonly List<StageCommand> given = [];

    /// <summary>
    /// The cell to which the player has moved the focused unit, while the move is not sent to the battle yet; otherwise null.
    /// </summary>
    private Point? walkedTo;

    /// <summary>The unit that had the player's attention before they looked at another one.</summary>
    private Unit? led;

    /// <summary>The unit with which the player last clicked on somebody whom it cannot strike this turn.</summary>
    private Unit? baffled;

    /// <summary>A step that takes time, such as a move. Clicks are handled again after it.</summary>
    private Func<IEnumerator>? step;

    /// <summary>Whether the player is asked about an order.</summary>
    private bool isAsking;

    public StageInputHandler(SceneController stage)
    {
        (this.stage, battle) = (stage, stage.Battle);
        field = new LitCells(battle.Board);
        ways = new GridAStar(battle.Board, field);
    }

    public enum StageInputStates
    {
        /// <summary>No unit is selected.</summary>
        InitialState = 0,

        /// <summary>A unit is selected that the player does not lead.</summary>
        FocusEnemyState = 1,

        /// <summary>One of the player's units is selected.</summary>
        FocusTeamMemberState = 2,

        /// <summary>A skill is selected, and needs a target.</summary>
        SelectSkillTargetState = 3,

        /// <summary>A target is selected; another click on it confirms the skill.</summary>
        ConfirmTargetState = 4,

        /// <summary>Input is ignored.</summary>
        DisabledState = 5,
    }

    public StageInputStates State { get; private set; } = StageInputStates.DisabledState;

    /// <summary>The panels for the player's orders. Legion battles have neither these nor any input.</summary>
    private OrderHud Hud => (OrderHud)stage.Hud;

    /// <summary>The selected unit, whose reach or actions are shown.</summary>
    public Unit? FocusedUnit { get; private set; }

    /// <summary>Whether the game has selected the focused unit, and the player has done nothing with it yet.</summary>
    public bool IsOffered { get; private set; }

    /// <summary>The cell on which the player sees the focused unit. In the battle it may still be on its old cell.</summary>
    public Point Standing => walkedTo ?? FocusedUnit?.gridPos ?? default;

    /// <summary>Whether the focused unit has walked, and goes back unless it gets an order there.</summary>
    public bool HasWalked => walkedTo is not null;

    /// <summary>The selected skill.</summary>
    public EquipSkill? CurrentSkill { get; private set; }

    /// <summary>The cell at which the selected skill is aimed.</summary>
    public Point? TargetedCell { get; private set; }

    /// <summary>Whether the target was clicked, not only pointed at.</summary>
    public bool IsTargetKept => isHeld;

    /// <summary>Whether input is handled at all.</summary>
    public bool IsListening => State != StageInputStates.DisabledState;

    /// <summary>Whether a unit walks to where the player has sent it. Presses are kept until it is there.</summary>
    public bool IsOnTheWay { get; private set; }

    /// <summary>Whether the focused unit can get an order now.</summary>
    public bool IsCommanded => FocusedUnit is { } unit && Commanded.Contains(unit);

    /// <summary>The player's unit that cannot strike the foe who is looked at; null if none was sent there.</summary>
    public Unit? Baffled => State == StageInputStates.FocusEnemyState && FocusedUnit is { } foe && baffled?.IsFriendly(foe) == false
        ? baffled : null;

    /// <summary>Whether the player can give an order, and not only look around.</summary>
    public bool CanOrder => IsListening && Commanded.Any();

    private IEnumerable<Unit> Commanded => battle.Ready.Where(stage.IsPlayers);

    /// <summary>Waits for the player's next order.</summary>
    public IEnumerator Decide(List<StageCommand> orders)
    {
        given.Clear();
        step = null;
        if (isExpected)
            askedIn = Clock.Frame;
        else
            ForgetPresses();
        isExpected = false;
        if (turn != battle.gameState.TurnCount)
            (turn, heldAt) = (battle.gameState.TurnCount, Clock.RealTime);
        if (IsCommanded)
            ChangeState(StageInputStates.FocusTeamMemberState);
        else
            SelectUnitBypass(NextUnit());
        if (!byKeys && KeyFocus.IsUsed)
            (byKeys, pointerAt) = (true, Pointer.Position);
        // The arrows begin at the unit, not where the last one was sent or the pointer was left.
        if (byKeys)
            PointAt(null);
        IsOffered = true;
        while (given.Count == 0 && stage.IsUpToPlayer())
        {
            Listen();
            if (step is { } next)
            {
                step = null;
                yield return next();
            }
            yield return null;
        }
        TakeBackQuestion();
        orders.AddRange(given);
        // Without a move order, the unit returns to its cell in the battle.
        if (!given.Exists(static order => order.type == StageCommand.CommandType.Move))
            TakeBackWay();
        walkedTo = null;
        ChangeState(StageInputStates.DisabledState);
    }

    /// <summary>The next unit after the last selected one, in the order of the field. A unit that has changed its form goes on.</summary>
    private Unit NextUnit()
    {
        int last = FocusedUnit is null ? -1 : battle.Units.IndexOf(FocusedUnit);
        return Commanded.FirstOrDefault(unit => unit.UniqueBattleFieldID == FocusedUnit?.UniqueBattleFieldID)
            ?? Commanded.FirstOrDefault(unit => battle.Units.IndexOf(unit) > last) ?? Commanded.First();
    }

    /// <summary>Ignores input until the next decision, and takes back a move that was not ordered yet.</summary>
    public void Stop()
    {
        TakeBackWay();
        ChangeState(StageInputStates.DisabledState);
    }

    /// <summary>Lets the player look around while another player decides.</summary>
    public void Watch(bool isOn)
    {
        if (isOn != IsListening)
            ChangeState(isOn ? StageInputStates.InitialState : StageInputStates.DisabledState);
        if (isOn)
            Listen();
    }

    /// <summary>Selects a unit. The player can only inspect it if it cannot get orders.</summary>
    public void SelectUnitBypass(Unit unit) => Select(unit, null);

    /// <param name="sent">The unit that was sent there and cannot strike this one; a portrait is only looked at.</param>
    private void Select(Unit unit, Unit? sent)
    {
        baffled = sent;
        if (unit != FocusedUnit)
        {
            TakeBackWay();
            FocusedUnit = unit;
        }
        stage.View.LookAt(stage.Field.PlaceOf(Standing));
        led = IsCommanded ? unit : led;
        ChangeState(IsCommanded ? StageInputStates.FocusTeamMemberState : StageInputStates.FocusEnemyState);
    }

    /// <summary>Selects a skill, or deselects it.</summary>
    public void SelectSkill(EquipSkill skill)
    {
        if (Postpones(() => SelectSkill(skill)) || !IsListening || !IsCommanded)
            return;
        if (CurrentSkill == skill)
        {
            Back();
            return;
        }
        ButtonSFX.Switch();
        stage.Speech.Hush();
        CurrentSkill = skill;
        ChangeState(StageInputStates.SelectSkillTargetState);
        if (byKeys)
            PointAtNearest();
    }

    /// <summary>Ends the turn of the selected unit.</summary>
    public void Stay()
    {
        if (Postpones(Stay) || !IsListening || !IsCommanded)
            return;
        ButtonSFX.Ok();
        Give(StageCommand.BakeActivatedCommand(FocusedUnit!.initIdx, battle.gameState.TurnCount));
    }

    public void StopSinging()
    {
        if (!IsListening || !IsCommanded || given.Count > 0)
            return;
        ButtonSFX.Cancel();
        given.Add(new StageCommand
        {
            type = StageCommand.CommandType.StopSinging, subUnitIdx = FocusedUnit!.initIdx, turn = battle.gameState.TurnCount,
        });
    }

    /// <summary>Ends the player's turn, after asking.</summary>
    public void EndTurn()
    {
        if (Postpones(EndTurn) || !CanOrder)
            return;
        ButtonSFX.Ok();
        Ask(Caption.Get("SkipPlayerTurnTitle"), Caption.Get("SkipPlayerTurnDesc", $"{Commanded.Count()}"), SkipTurn);
    }

    /// <summary>Goes one step back: deselects the skill and its target, takes back the move, or deselects the unit.</summary>
    /// <returns>Whether there was a step to take back.</returns>
    public bool Back()
    {
        if (!IsListening || FocusedUnit is not { } unit)
            return false;
        ButtonSFX.Cancel();
        if (State is StageInputStates.SelectSkillTargetState or StageInputStates.ConfirmTargetState)
        {
            ChangeState(StageInputStates.FocusTeamMemberState);
        }
        else if (walkedTo is not null)
        {
            TakeBackWay();
            ChangeState(StageInputStates.FocusTeamMemberState);
        }
        else
        {
            ChangeState(StageInputStates.InitialState);
        }
        return true;
    }

    /// <summary>Handles a cell that was chosen without the pointer, by keyboard.</summary>
    public void CellClicked(Point cell)
    {
        byKeys = true;
        Click(cell);
    }

    private void Click(Point cell)
    {
        if (!IsListening)
            return;
        PointAt(cell);
        (Unit? there, Unit? seen) = (UnitAt(cell), FocusedUnit);
        switch (State)
        {
            case StageInputStates.ConfirmTargetState when isHeld && TargetedCell is { } target && CoversTarget(cell, target):
                Confirm(target);
                break;
            case StageInputStates.SelectSkillTargetState or StageInputStates.ConfirmTargetState when aims.Contains(cell):
                ButtonSFX.Click();
                if (CanUse(FocusedUnit!, CurrentSkill!, cell))
                    Aim(cell);
                break;
            case not (StageInputStates.InitialState or StageInputStates.FocusEnemyState)
                when strikes.TryGetValue(cell, out Point from) && UsualOrCurrent is { } skill:
                step = () => WalkAndAim(from, skill, cell);
                break;
            case StageInputStates.SelectSkillTargetState or StageInputStates.ConfirmTargetState:
                bool isMissed = there is not null && there != seen && StageBattle.IsMeantFor(CurrentSkill!.skill, seen!, there);
                Back();
                if (isMissed)
                    Hud.TellOutOfReach(seen!);
                break;
            case StageInputStates.FocusTeamMemberState when there is null && reach.Contains(cell):
                step = () => Walk(cell);
                break;
            case StageInputStates.FocusTeamMemberState when there is null:
                Hud.TellTooFar(seen!);
                break;
            case StageInputStates.FocusEnemyState when led is { } unit && Commanded.Contains(unit) && there?.IsFriendly(unit) != true:
                // Looking at a foe takes nobody out of the player's hand: the next click goes on with the same unit.
                SelectUnitBypass(unit);
                if (there is not null && (there != seen || strikes.ContainsKey(cell)))
                    Click(cell);
                else if (there is not null)
                    Hud.TellOutOfReach(unit);
                break;
            case var _ when there is not null && there != FocusedUnit:
                ButtonSFX.Select();
                Select(there, State == StageInputStates.FocusTeamMemberState ? seen : null);
                break;
            case StageInputStates.FocusEnemyState:
                ChangeState(StageInputStates.InitialState);
                break;
        }
    }

    private void Ask(string title, string text, Action yes)
    {
        if (MessageBox.instance is not { } box || !box)
        {
            yes();
            return;
        }
        isAsking = true;
        Pointer.ExpectCover();
        box.Show(title, text, () => Answer(yes), () => Answer(null));
    }

    private void Answer(Action? yes)
    {
        isAsking = false;
        yes?.Invoke();
    }

    /// <summary>Closes a question about an order when the time for it is up.</summary>
    private void TakeBackQuestion()
    {
        if (isAsking)
            MessageBox.instance?.Close();
        isAsking = false;
    }

    private void ChangeState(StageInputStates state)
    {
        (State, TargetedCell, isHeld, IsOffered) = (state, null, false, false);
        if (state is StageInputStates.InitialState)
            FocusedUnit = null;
        if (state is not (StageInputStates.SelectSkillTargetState or StageInputStates.ConfirmTargetState))
            CurrentSkill = null;
        foreach (Field.UnitFigure figure in stage.Figures)
            figure.IsChosen = figure.Unit.ID == FocusedUnit?.UniqueBattleFieldID && IsListening;
        FindChoices();
        Hud.ShowActions();
        Foresee();
    }

    private void Aim(Point target)
    {
        stage.Speech.Hush();
        ChangeState(StageInputStates.ConfirmTargetState);
        (TargetedCell, isHeld) = (target, true);
        Hud.ShowActions();
        Foresee();
    }

    /// <summary>Gives an order, after the move that leads to it. Of several presses within a frame only the first counts.</summary>
    private void Give(StageCommand order)
    {
        if (given.Count == 0)
            Add(order);
    }

    private void Add(StageCommand order)
    {
        if (FocusedUnit is { } unit && walkedTo is { } cell)
            given.Add(StageCommand.BakeMoveCommand(unit.initIdx, cell, battle.gameState.TurnCount));
        given.Add(order);
    }

    private void SkipTurn()
    {
        // The focused unit comes last: its move may take the last action of the turn, after which nobody gets an order.
        foreach (Unit unit in Commanded.OrderBy(unit => unit == FocusedUnit))
        {
            StageCommand rest = StageCommand.BakeActivatedCommand(unit.initIdx, battle.gameState.TurnCount) with { endsTurn = true };
            if (unit == FocusedUnit)
                Add(rest);
            else
                given.Add(rest);
        }
    }

    /// <param name="target">Whom the unit walks up to. Clicks on them are meant for them, even if the unit runs before them.</param>
    private IEnumerator Walk(Point cell, Point? target = null)
    {
        if (FocusedUnit is not { } unit || cell == Standing || stage.FigureOf(unit.UniqueBattleFieldID) is not { } figure)
            yield break;
        // The walk starts at the unit's cell in the battle, so that the path is the same as that of the order.
        if (walkedTo is not null)
            figure.Place(unit.gridPos);
        List<Point> way = ways.Search(unit.gridPos, cell, unit.GetFaction(), unit) ?? [unit.gridPos, cell];
        walkedTo = cell == unit.gridPos ? null : cell;
        IsOnTheWay = true;
        try
        {
            ChangeState(StageInputStates.DisabledState);
            (TargetedCell, isHeld) = (target, target is not null);
            yield return figure.Walk([.. way.Skip(1)], stage.Figures);
        }
        finally
        {
            IsOnTheWay = false;
        }
        ChangeState(StageInputStates.FocusTeamMemberState);
    }

    /// <summary>Moves into reach of a target and aims at it. Another click uses the skill, also one that came on the way.</summary>
    private IEnumerator WalkAndAim(Point from, EquipSkill skill, Point target)
    {
        yield return Walk(from, target);
        CurrentSkill = skill;
        Aim(target);
    }

    private void TakeBackWay()
    {
        if (FocusedUnit is not { } unit || walkedTo is null)
            return;
        walkedTo = null;
        stage.FigureOf(unit.UniqueBattleFieldID)?.Place(unit.gridPos);
    }
}
