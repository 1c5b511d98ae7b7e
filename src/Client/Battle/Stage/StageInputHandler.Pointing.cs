using Vellmarch.Battle.Rules;
using Vellmarch.Client.Battle.Field;
using Vellmarch.Shared;
using Vellmarch.Shared.Tables.Battle;

namespace Vellmarch.Client.Battle.Stage;

/// <summary>Pointing at cells, with the pointer or the keyboard.</summary>
public sealed partial class StageInputHandler
{
    /// <summary>
    /// Seconds after a story, and at the beginning of a turn, in which keys cannot end the turn, since they may be meant for the story.
    /// </summary>
    private const float StillReading = 1;

    // A press on a button is not meant for the map, even if the button has disappeared since.
    private readonly float btnFDelay = InputConfig.Read(ClientData.Tables.inputConfig?.buttonFlagDelay, 0.2f);
    private readonly float cellDelay = InputConfig.Read(ClientData.Tables.inputConfig?.cellClickDelay, 0.05f);

    private double buttonHandledUntil = double.NegativeInfinity;

    /// <summary>A click that waits to be handled, and the time for it.</summary>
    private (Point Cell, double Due)? tapped;

    /// <summary>The last click: the cell that it was meant for, the one that lay under the pointer, and its place on the screen.</summary>
    private (Point Meant, Point? Under, Vector2 At)? clicked;

    /// <summary>Pointer movements within this distance count as accidental, as from a bump against the table.</summary>
    private const float PointerRests = 4;

    private Vector2 pointerAt;
    private bool byKeys, isHeld;
    private Point? pointed;
    private double heldAt = double.NegativeInfinity;

    /// <summary>The last turn in which the player was asked for an order.</summary>
    private int turn = -1;

    /// <summary>Whether the next click chooses a cell for something else than an order.</summary>
    public bool IsPicking { get; set; }

    /// <summary>The cell that the player chooses in this frame, with a click or with Enter.</summary>
    public Point? PickedCell => Keys.WentDown(Key.Enter) && byKeys ? pointed
        : stage.View.WasClicked ? CellPointedAt : null;

    private void Listen()
    {
        if (StageHold.IsHeld || IsPicking)
        {
            heldAt = Clock.RealTime;
            ForgetPresses();
            if (!StageHold.IsHeld)
                ListenToArrows();
            return;
        }
        if (postponed is { } press)
        {
            postponed = null;
            press();
            return;
        }
        recalled = early.TryDequeue(out Key key) ? key : null;
        ListenToKeys();
        if (Pointer.WentDown() || Vector2.Distance(Pointer.Position, pointerAt) > PointerRests)
            byKeys = false;
        if (!byKeys)
        {
            pointerAt = Pointer.Position;
            PointAt(CellPointedAt);
        }
        NoticeClick();
        if (tapped is not { } tap || Clock.RealTime < tap.Due)
            return;
        tapped = null;
        if (Clock.RealTime < buttonHandledUntil)
            return;
        // Whoever clicks the announcement of the turn away can't know yet who would walk or strike there.
        if (clickedIn > askedIn || Commanded.Any(unit => unit.Covers(tap.Cell)))
            Click(tap.Cell);
        else
            Pointer.RestHere();
    }

    private void NoticeClick()
    {
        if (Pointer.WentDown())
            clickedIn = Clock.Frame;
        if (Pointer.WentUp() && Pointer.Over)
            buttonHandledUntil = Clock.RealTime + btnFDelay;
        if (stage.View.WasClicked && CellPointedAt is { } cell)
            (tapped, clicked) = ((cell, Clock.RealTime + cellDelay), (cell, stage.View.CellUnderPointer, Pointer.Position));
    }

    private void ListenToKeys()
    {
        if (WentDown(Keys.Back))
        {
            Keys.Answer(Keys.Back);
            if (!Back())
                Hud.OpenMenu();
        }
        else if (WentDown(Key.Enter) && byKeys && pointed is { } cell)
        {
            CellClicked(cell);
        }
        else if (WentDown(Key.Enter) && State == StageInputStates.ConfirmTargetState)
        {
            // The pointer may only rest there: the first press aims, as with a click.
            if (!isHeld && TargetedCell is { } target)
                Aim(target);
            else
                ConfirmTarget();
        }
        else if (WentDown(Key.Space) && Clock.RealTime - heldAt > StillReading)
        {
            EndTurn();
        }
        else if (WentDown(Key.Tab))
        {
            SelectNext(Keys.Shift ? -1 : 1);
        }
        else if (WentDown(Key.C))
        {
            SelectNextSkill();
        }
        else if (WentDown(Key.G))
        {
            PressSkill(Hud.Gift);
        }
        else if (WentDown(Key.F))
        {
            Hud.PressKey(Hud.Form);
        }
        else if (WentDown(Key.B) && FocusedUnit is { } unit)
        {
            UseSupportBuff(unit);
        }
        for (int i = 0; i < 9; i++)
        {
            if (WentDown(Key.Digit1 + i))
                PressSkill(Hud.KeyOf(i));
        }
        ListenToArrows();
    }

    private void ListenToArrows() => MoveCursor(new Vector2(Down(Key.Right) - Down(Key.Left), Down(Key.Up) - Down(Key.Down)));

    private int Down(Key key) => WentDown(key) ? 1 : 0;

    /// <summary>Selects the next unit that can still act.</summary>
    private void SelectNext(int by)
    {
        List<Unit> ready = Commanded.ToList();
        if (ready.Count == 0)
            return;
        int now = FocusedUnit is null ? -1 : ready.IndexOf(FocusedUnit);
        SelectUnitBypass(ready[now < 0 ? 0 : MiscUtilities.WrapInt(now + by, ready.Count)]);
        // The arrows begin at the unit, wherever the pointer rests.
        byKeys = true;
        PointAt(null);
    }

    /// <summary>Selects the next usable skill; after the last one, none.</summary>
    private void SelectNextSkill()
    {
        if (!IsCommanded || FocusedUnit is not { } unit || battle.AliveTactics.UseUnit == unit)
            return;
        List<EquipSkill> skills = unit.Skills.Where(one => unit.WhyNot(one) is Obstacle.None).ToList();
        if (skills.ElementAtOrDefault(skills.IndexOf(CurrentSkill!) + 1) is { } next)
            PressSkill(Hud.KeyOf(unit.Skills.IndexOf(next)));
        else if (CurrentSkill is not null)
            Back();
    }

    private void PressSkill(Button? key)
    {
        if (key is null)
            return;
        // A pointer that rests on a button shows no target, so the cursor does.
        if (pointed is null)
            (byKeys, pointerAt) = (true, Pointer.Position);
        Hud.PressKey(key);
    }

    /// <summary>Moves the cursor to the neighbouring cell for an arrow key, or over a gap in the ground to the nearest one.</summary>
    private void MoveCursor(Vector2 arrow)
    {
        if (arrow == Vector2.Zero)
            return;
        Point from = (byKeys ? pointed : null) ?? (FocusedUnit is null ? pointed ?? stage.Field.Cells[0] : Standing);
        Point step = stage.View.StepFor(arrow);
        Point? next = stage.Field.Cells.Select(cell => (Cell: cell, X: cell.X - from.X, Y: cell.Y - from.Y))
            .Select(way => (way.Cell, Ahead: way.X * step.X + way.Y * step.Y, Aside: Math.Abs(way.X * step.Y - way.Y * step.X)))
            .Where(static way => way.Ahead > 0 && way.Aside <= way.Ahead)
            .OrderBy(static way => way.Ahead + 2 * way.Aside).Select(static way => (Point?)way.Cell).FirstOrDefault();
        (byKeys, pointerAt) = (true, Pointer.Position);
        PointAt(next ?? from);
        stage.View.LookAt(stage.Field.PlaceOf(next ?? from));
    }

    /// <summary>Moves the cursor to the target that is nearest, unless it stands at one. Arrows alone take long to get there.</summary>
    private void PointAtNearest()
    {
        if (!HasTargets || (pointed is { } now && strikes.ContainsKey(now)))
            return;
        Point nearest = strikes.Count == 0 ? Standing
            : strikes.MinBy(one => (one.Value.ManhattanDistance(Standing), one.Key.ManhattanDistance(Standing))).Key;
        PointAt(nearest);
        stage.View.LookAt(stage.Field.PlaceOf(nearest));
    }

    private void PointAt(Point? cell)
    {
        if (cell == pointed)
            return;
        pointed = cell;
        stage.Lookout.PointedAt = cell;
        if (State is StageInputStates.SelectSkillTargetState or StageInputStates.ConfirmTargetState)
            AimByPointing(cell);
        Foresee();
    }

    /// <summary>
    /// Shows what the selected skill would do at the cell under the pointer. A clicked target is kept until there is another.
    /// </summary>
    private void AimByPointing(Point? cell)
    {
        Point? target = cell is { } at && aims.Contains(at) && CanUse(FocusedUnit!, CurrentSkill!, at) ? cell : null;
        if (target == TargetedCell || (target is null && isHeld))
            return;
        (State, TargetedCell, isHeld) =
            (target is null ? StageInputStates.SelectSkillTargetState : StageInputStates.ConfirmTargetState, target, false);
    }

    /// <summary>The cell under the pointer. A unit's figure counts as its cell.</summary>
    public Point? CellPointedAt
    {
        get
        {
            if (Pointer.Over)
                return null;
            // The unit may have walked in front of its target: the click that confirms is meant for the target all the same.
            if (isHeld && TargetedCell is { } target
                && (stage.View.CellUnderPointer == target || IsClickedAgain(target)
                    || stage.View.UnitUnderPointer(stage.Figures.Where(figure => figure.Unit.Covers(target))) is not null))
                return target;
            // Of a target behind somebody taller, its panel may be all that can be seen.
            if ((stage.Figures.FirstOrDefault(behind => behind.IsPanelAt(Pointer.Position) && !IsPicking && IsTarget(behind.Unit))
                ?? stage.View.UnitUnderPointer(stage.Figures)) is not { } figure)
                return stage.View.CellUnderPointer;
            if (IsInTheWay(figure.Unit))
                figure = stage.View.UnitUnderPointer(stage.Figures.Where(behind => IsTarget(behind.Unit))) ?? figure;
            // For a large unit, prefers a cell that can be attacked.
            return stage.Field.Cells.Where(figure.Unit.Covers).OrderByDescending(aims.Contains).ThenByDescending(strikes.ContainsKey)
                .ThenBy(figure.Unit.Cell.ManhattanDistance).Select(static cell => (Point?)cell).FirstOrDefault();
        }
    }

    /// <summary>
    /// Whether the pointer still rests where the target was clicked. If that was on its panel, this may have made room for the unit that
    /// has walked up to it.
    /// </summary>
    private bool IsClickedAgain(Point target) => clicked is var (meant, under, at) && CoversTarget(meant, target)
        && under == stage.View.CellUnderPointer && Vector2.Distance(at, Pointer.Position) <= PointerRests;

    /// <summary>Whether a click on a friend could only be meant for a target behind them.</summary>
    private bool IsInTheWay(SeenUnit unit) => !IsPicking && !unit.IsFoe && !IsTarget(unit)
        && (unit.ID == FocusedUnit?.UniqueBattleFieldID ? !CanHelpItself
            : CurrentSkill is not null || !Commanded.Any(ready => ready.UniqueBattleFieldID == unit.ID));

    /// <summary>Whether the selected skill also helps the unit that uses it, which is never among its <see cref="strikes"/>.</summary>
    private bool CanHelpItself => CurrentSkill?.skill.Has(Skill.Usage.Teammate) == true && aims.Contains(Standing);

    private bool IsTarget(SeenUnit unit) => strikes.Keys.Any(unit.Covers);

    /// <summary>Whether a cell belongs to the target, which may be a unit on several cells.</summary>
    private bool CoversTarget(Point cell, Point target) => cell == target || (UnitAt(target) is { } unit && UnitAt(cell) == unit);
}
