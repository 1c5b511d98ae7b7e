using Vellmarch.Battle;
using Vellmarch.Battle.Rules;
using Vellmarch.Client.Battle.Hud;
using Vellmarch.Shared;
using Vellmarch.Shared.Tables.Battle;

namespace Vellmarch.Client.Battle.Stage;

/// <summary>
/// Turns the player's clicks and keys into orders. <see cref="Presses"/> says which of them counts now, <see cref="Choices"/> what can be
/// chosen, and this class what has been chosen. A move is sent to the battle only together with the action after it, so that it can be
/// taken back until then.
/// </summary>
public sealed partial class StageInputHandler : IStageLeader
{
    private readonly SceneController stage;
    private readonly StageBattle battle;
    private readonly Presses presses;
    private readonly CellCursor cursor = new();
    private readonly List<StageCommand> given = [];

    /// <summary>What can be chosen next.</summary>
    private Choices choices;

    /// <summary>The cell at which the selected skill is aimed, and whether it was clicked, not only pointed at.</summary>
    private (Point Cell, bool IsKept)? aim;

    /// <summary>
    /// The cell to which the player has moved the focused unit, while the move is not sent to the battle yet; otherwise null.
    /// </summary>
    private Point? walkedTo;

    /// <summary>The unit that had the player's attention before they looked at another one.</summary>
    private Unit? led;

    /// <summary>Whether that unit was sent to the focused one, which it cannot strike this turn.</summary>
    private bool isBaffled;

    /// <summary>A step that takes time, such as a move. Clicks are handled again after it.</summary>
    private Func<IEnumerator>? step;

    /// <summary>Whether the player is asked about an order.</summary>
    private bool isAsking;

    /// <summary>When Space last came before the player could mean the turn.</summary>
    private double spaceEarlyAt = double.NegativeInfinity;

    public StageInputHandler(SceneController stage)
    {
        (this.stage, battle) = (stage, stage.Battle);
        presses = new Presses(() => stage.IsAuto);
        choices = new Choices(battle, null, default, null);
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

    /// <summary>What the next click would do. It follows from what has been chosen so far.</summary>
    public StageInputStates State => !IsListening ? StageInputStates.DisabledState
        : FocusedUnit is null ? StageInputStates.InitialState
        : !IsCommanded ? StageInputStates.FocusEnemyState
        : CurrentSkill is null ? StageInputStates.FocusTeamMemberState
        : aim is null ? StageInputStates.SelectSkillTargetState : StageInputStates.ConfirmTargetState;

    /// <summary>The panels for the player's orders. Legion battles have neither these nor any input.</summary>
    private OrderHud Hud => (OrderHud)stage.Hud;

    /// <summary>Whether input is handled at all.</summary>
    public bool IsListening { get; private set; }

    /// <summary>Whether the next click chooses a cell for something else than an order.</summary>
    public bool IsPicking { get; set; }

    /// <summary>The selected unit, whose reach or actions are shown.</summary>
    public Unit? FocusedUnit { get; private set; }

    /// <summary>Whether the game has selected the focused unit, and the player has done nothing with it yet.</summary>
    public bool IsOffered { get; private set; }

    /// <summary>The selected skill.</summary>
    public EquipSkill? CurrentSkill { get; private set; }

    /// <summary>The cell at which the selected skill is aimed.</summary>
    public Point? TargetedCell => aim?.Cell;

    /// <summary>Whether the target was clicked, not only pointed at.</summary>
    public bool IsTargetKept => aim is { IsKept: true };

    /// <summary>The cell on which the player sees the focused unit. In the battle it may still be on its old cell.</summary>
    public Point Standing => walkedTo ?? FocusedUnit?.gridPos ?? default;

    /// <summary>Whether the focused unit has walked, and goes back unless it gets an order there.</summary>
    public bool HasWalked => walkedTo is not null;

    /// <summary>Whether a unit walks to where the player has sent it. Presses are kept until it is there.</summary>
    public bool IsOnTheWay => presses.IsOnTheWay;

    /// <summary>Whether presses are kept until they can be carried out.</summary>
    public bool KeepsPresses => presses.AreKept;

    /// <summary>Whether anybody can be reached with the current or usual skill.</summary>
    public bool HasTargets => choices.HasTargets;

    /// <summary>Whether the focused unit can get an order now.</summary>
    public bool IsCommanded => FocusedUnit is { } unit && Commanded.Contains(unit);

    /// <summary>The player's unit that cannot strike the foe who is looked at; null if none was sent there.</summary>
    public Unit? Baffled => isBaffled && State == StageInputStates.FocusEnemyState && led?.IsFriendly(FocusedUnit!) == false ? led : null;

    /// <summary>Whether the player can give an order, and not only look around.</summary>
    public bool CanOrder => IsListening && Commanded.Any();

    /// <summary>Whether the player has given an order, which is passed on with the next frame.</summary>
    public bool HasDecided => given.Count > 0;

    private IEnumerable<Unit> Commanded => battle.Ready.Where(stage.IsPlayers);

    /// <summary>Says that a turn begins. If it is the player's, presses are kept until an order is asked for.</summary>
    public void Expect(bool isOwnTurn) => presses.Expect(isOwnTurn);

    /// <summary>Keeps a press on the interface if it comes too early.</summary>
    /// <returns>Whether it does; the press then does nothing yet.</returns>
    public bool Postpones(Action press) => presses.Postpones(press);

    /// <summary>Waits for the player's next order.</summary>
    public IEnumerator Decide(List<StageCommand> orders)
    {
        given.Clear();
        step = null;
        presses.Begin(battle.gameState.TurnCount);
        if (IsCommanded)
            Choose(FocusedUnit);
        else
            SelectUnitBypass(NextUnit());
        // Whoever clicks on where they gave the last order has not seen yet whose keys lie there now.
        if (Hud.Actions.WorldBox.Contains(Pointer.Position))
            Pointer.RestInSeries();
        if (KeyFocus.IsUsed)
            cursor.TakeKeys();
        // The arrows begin at the unit, not where the last one was sent or the pointer was left.
        if (cursor.IsByKeys)
            PointAt(null);
        else
            cursor.IsLeft = true;
        IsOffered = true;
        while (!HasDecided && stage.IsUpToPlayer)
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
        StopListening();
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
        StopListening();
    }

    /// <summary>Lets the player look around while another player decides.</summary>
    public void Watch(bool isOn)
    {
        if (isOn && !IsListening)
            Choose(null);
        else if (!isOn && IsListening)
            StopListening();
        if (isOn)
            Listen();
    }

    /// <summary>Selects a unit. The player can only inspect it if it cannot get orders.</summary>
    public void SelectUnitBypass(Unit unit) => Select(unit, isSent: false);

    /// <param name="isSent">Whether another unit was sent there that cannot strike this one; a portrait is only looked at.</param>
    private void Select(Unit unit, bool isSent)
    {
        isBaffled = isSent;
        if (unit != FocusedUnit)
        {
            TakeBackWay();
            FocusedUnit = unit;
        }
        stage.View.LookAt(stage.Field.PlaceOf(Standing));
        Choose(unit);
    }

    /// <summary>Selects a skill, or deselects it.</summary>
    public void SelectSkill(EquipSkill skill)
    {
        if (Postpones(() => SelectSkill(skill)) || !IsListening || !IsCommanded)
            return;
        if (CurrentSkill == skill)
        {
            if (!Pointer.IsSecondClick)
                Back();
            return;
        }
        ButtonSFX.Switch();
        stage.Speech.Hush();
        Choose(FocusedUnit, skill);
        if (cursor.IsByKeys)
            PointAtTarget();
    }

    /// <summary>Selects the unit's natural skill.</summary>
    public void SelectNaturalSkill()
    {
        if (FocusedUnit is { Gift: { } gift } unit && unit.WhyNot(gift) is Obstacle.None)
            SelectSkill(gift);
    }

    /// <summary>Goes one step back: deselects the skill and its target, takes back the move, or deselects the unit.</summary>
    /// <returns>Whether there was a step to take back.</returns>
    public bool Back()
    {
        if (!IsListening || FocusedUnit is not { } unit)
            return false;
        ButtonSFX.Cancel();
        bool isLast = CurrentSkill is null && walkedTo is null;
        if (CurrentSkill is null)
            TakeBackWay();
        Choose(isLast ? null : unit);
        return true;
    }

    /// <summary>Handles a cell that was chosen without the pointer, by keyboard.</summary>
    public void CellClicked(Point cell)
    {
        cursor.TakeKeys();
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
            case StageInputStates.ConfirmTargetState when aim is (var target, true) && CoversTarget(cell, target):
                Confirm(target);
                break;
            case StageInputStates.SelectSkillTargetState or StageInputStates.ConfirmTargetState when choices.Aims.Contains(cell):
                ButtonSFX.Click();
                if (choices.CanAimAt(cell))
                    Aim(CurrentSkill!, cell);
                break;
            case not (StageInputStates.InitialState or StageInputStates.FocusEnemyState)
                when choices.Strikes.TryGetValue(cell, out Point from) && choices.Equipped is { } skill:
                step = () => WalkAndAim(from, skill, cell);
                break;
            case StageInputStates.SelectSkillTargetState or StageInputStates.ConfirmTargetState:
                Skill chosen = CurrentSkill!.skill;
                bool isMissed = there is not null && there != seen && StageBattle.IsMeantFor(chosen, seen!, there);
                Back();
                if (isMissed && choices.Strikes.ContainsKey(cell))
                    Hud.TellTooShort(chosen, choices.Equipped!.skill);
                else if (isMissed)
                    Hud.TellOutOfReach(seen!);
                break;
            case StageInputStates.FocusTeamMemberState when there is null && choices.Reach.Contains(cell):
                step = () => Walk(cell);
                break;
            case StageInputStates.FocusTeamMemberState when there is null:
                Hud.TellTooFar(seen!);
                break;
            case StageInputStates.FocusEnemyState when led is { } unit && Commanded.Contains(unit) && there?.IsFriendly(unit) != true:
                // Looking at a foe takes nobody out of the player's hand: the next click goes on with the same unit.
                SelectUnitBypass(unit);
                if (there is not null && (there != seen || choices.Strikes.ContainsKey(cell)))
                    Click(cell);
                else if (there is not null)
                    Hud.TellOutOfReach(unit);
                break;
            case var _ when there is not null && there != FocusedUnit:
                ButtonSFX.Select();
                Select(there, isSent: State == StageInputStates.FocusTeamMemberState);
                break;
            case StageInputStates.FocusEnemyState:
                Choose(null);
                break;
        }
    }

    /// <summary>Takes a choice. What followed from the last one is gone: another unit has no skill yet, another skill no target.</summary>
    private void Choose(Unit? unit, EquipSkill? skill = null, Point? target = null)
    {
        (IsListening, FocusedUnit, CurrentSkill) = (true, unit, skill);
        led = IsCommanded ? unit : led;
        aim = target is { } cell ? (cell, true) : null;
        ShowChoice();
    }

    /// <summary>Handles no input any more. The unit stays selected for the next decision.</summary>
    private void StopListening()
    {
        (IsListening, CurrentSkill, aim) = (false, null, null);
        ShowChoice();
    }

    private void ShowChoice()
    {
        IsOffered = false;
        foreach (Field.UnitFigure figure in stage.Figures)
            figure.IsChosen = figure.Unit.ID == FocusedUnit?.UniqueBattleFieldID && IsListening;
        Unit? unit = IsListening && IsCommanded ? FocusedUnit : null;
        choices = new Choices(battle, unit, Standing, CurrentSkill);
        // Whoever gets the order stays with the attack that was offered first.
        if (CurrentSkill is null)
            unit?.defAtkSkill = choices.Equipped;
        Hud.ShowActions();
        Foresee();
    }

    private void Aim(EquipSkill skill, Point target)
    {
        stage.Speech.Hush();
        Choose(FocusedUnit, skill, target);
    }

    /// <param name="target">Whom the unit walks up to. Clicks on them are meant for them, even if the unit runs before them.</param>
    private IEnumerator Walk(Point cell, Point? target = null)
    {
        if (FocusedUnit is not { } unit || cell == Standing || stage.FigureOf(unit.UniqueBattleFieldID) is not { } figure)
            yield break;
        // The walk starts at the unit's cell in the battle, so that the path is the same as that of the order.
        if (walkedTo is not null)
            figure.Place(unit.gridPos);
        List<Point> way = choices.WayTo(cell) ?? [unit.gridPos, cell];
        walkedTo = cell == unit.gridPos ? null : cell;
        presses.IsOnTheWay = true;
        try
        {
            StopListening();
            aim = target is { } met ? (met, true) : null;
            yield return figure.Walk([.. way.Skip(1)], stage.Figures);
        }
        finally
        {
            presses.IsOnTheWay = false;
        }
        Choose(unit);
    }

    /// <summary>Moves into reach of a target and aims at it. Another click uses the skill, also one that came on the way.</summary>
    private IEnumerator WalkAndAim(Point from, EquipSkill skill, Point target)
    {
        yield return Walk(from, target);
        Aim(skill, target);
    }

    private void TakeBackWay()
    {
        if (FocusedUnit is not { } unit || walkedTo is null)
            return;
        walkedTo = null;
        stage.FigureOf(unit.UniqueBattleFieldID)?.Place(unit.gridPos);
    }
}
