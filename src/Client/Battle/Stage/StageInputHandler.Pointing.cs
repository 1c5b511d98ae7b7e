using Vellmarch.Battle;
using Vellmarch.Battle.Rules;
using Vellmarch.Client.Battle.Field;
using Vellmarch.Client.Battle.Hud;
using Vellmarch.Shared;
using Vellmarch.Shared.Tables.Battle;

namespace Vellmarch.Client.Battle.Stage;

/// <summary>What the player's keys mean, and at which cell the pointer points. Nothing is remembered here.</summary>
public sealed partial class StageInputHandler
{
    /// <summary>The cell that the player chooses in this frame, with a click or with Enter.</summary>
    public Point? PickedCell => Keys.WentDown(Key.Enter) && cursor.IsByKeys ? cursor.Cell
        : stage.View.WasClicked ? CellPointedAt : null;

    /// <summary>Keeps what the player presses too early, but not what they say to others meanwhile.</summary>
    public void ListenAhead()
    {
        if (!IsPicking && presses.ListenAhead(hasActions: stage.Hud is not OrderHud { HasOrders: false }))
            NoteClick();
    }

    private void Listen()
    {
        if (StageHold.IsHeld || IsPicking)
        {
            presses.Hold();
            if (!StageHold.IsHeld)
                ListenToArrows();
            return;
        }
        if (presses.Recall() is { } press)
        {
            press();
            return;
        }
        ListenToKeys();
        if (cursor.FollowsPointer())
            PointAt(cursor.IsLeft ? null : CellPointedAt);
        NoteClick();
        if (presses.TakeClick() is not { } cell)
            return;
        // Whoever clicks the announcement of the turn away can't know yet who would walk or strike there.
        if (!presses.WasEarly || Commanded.Any(unit => unit.Covers(cell)))
            Click(cell);
        else
            Pointer.RestHere();
    }

    private void NoteClick()
    {
        presses.NoteButton();
        if (stage.View.WasClicked && CellPointedAt is { } cell)
            presses.NoteClick(cell, stage.View.CellUnderPointer);
    }

    private void ListenToKeys()
    {
        if (presses.WentDown(Keys.Back))
        {
            Keys.Answer(Keys.Back);
            if (!Back())
                Hud.OpenMenu();
        }
        else if (presses.WentDown(Key.Enter) && cursor is { IsByKeys: true, Cell: { } cell })
        {
            CellClicked(cell);
        }
        else if (presses.WentDown(Key.Enter) && State == StageInputStates.ConfirmTargetState)
        {
            // The pointer may only rest there: the first press aims, as with a click.
            if (aim is (var target, false))
                Aim(CurrentSkill!, target);
            else
                ConfirmTarget();
        }
        else if (presses.WentDown(Key.Space))
        {
            // It may be pressed on and on after a story.
            if (presses.HasSeenField)
                EndTurn();
            else
                spaceEarlyAt = Clock.RealTime;
        }
        else if (presses.WentDown(Key.Tab))
        {
            SelectNext(Keys.Shift ? -1 : 1);
        }
        else if (presses.WentDown(Key.C))
        {
            SelectNextSkill();
        }
        else if (presses.WentDown(Key.G))
        {
            PressSkill(Hud.Gift);
        }
        else if (presses.WentDown(Key.F))
        {
            Hud.PressKey(Hud.Form);
        }
        else if (presses.WentDown(Key.B) && FocusedUnit is { } unit)
        {
            UseSupportBuff(unit);
        }
        for (int i = 0; i < 9; i++)
        {
            if (presses.WentDown(Key.Digit1 + i))
                PressSkill(Hud.KeyOf(i));
        }
        ListenToArrows();
    }

    private void ListenToArrows() => MoveCursor(new Vector2(Down(Key.Right) - Down(Key.Left), Down(Key.Up) - Down(Key.Down)));

    private int Down(Key key) => presses.WentDown(key) ? 1 : 0;

    /// <summary>Selects the next unit that can still act.</summary>
    private void SelectNext(int by)
    {
        List<Unit> ready = Commanded.ToList();
        if (ready.Count == 0)
            return;
        int now = FocusedUnit is null ? -1 : ready.IndexOf(FocusedUnit);
        SelectUnitBypass(ready[now < 0 ? 0 : MiscUtilities.WrapInt(now + by, ready.Count)]);
        // The arrows begin at the unit, wherever the pointer rests.
        cursor.TakeKeys();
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
        // A skill is meant for whom the pointer rests on, also since the last order.
        if (cursor.IsLeft)
        {
            cursor.IsLeft = false;
            PointAt(CellPointedAt);
        }
        // A pointer that rests on a button shows no target, so the cursor does.
        if (cursor.Cell is null)
            cursor.TakeKeys();
        Hud.PressKey(key);
    }

    /// <summary>Moves the cursor to the neighbouring cell for an arrow key, or over a gap in the ground to the nearest one.</summary>
    private void MoveCursor(Vector2 arrow)
    {
        if (arrow == Vector2.Zero)
            return;
        Point from = (cursor.IsByKeys ? cursor.Cell : null) ?? (FocusedUnit is null ? cursor.Cell ?? stage.Field.Cells[0] : Standing);
        Point next = CellCursor.Next(stage.Field.Cells, from, stage.View.StepFor(arrow)) ?? from;
        cursor.TakeKeys();
        PointAt(next);
        stage.View.LookAt(stage.Field.PlaceOf(next));
    }

    /// <summary>
    /// Moves the cursor to the nearest target, or with a heal to whoever lacks most, unless it stands at one. Arrows alone take long to get
    /// there.
    /// </summary>
    private void PointAtTarget()
    {
        if (!HasTargets || (cursor.Cell is { } now && choices.Strikes.ContainsKey(now)))
            return;
        bool heals = CurrentSkill is { } used && BattleLogic.isHealing(used.skill);
        Dictionary<Point, Point> targets = new(choices.Strikes);
        if (choices.CanHelpItself && (heals || targets.Count == 0))
            targets[Standing] = Standing;
        Point target = targets.MinBy(
            one => (heals ? -LackOf(one.Key) : 0, one.Value.ManhattanDistance(Standing), one.Key.ManhattanDistance(Standing))).Key;
        PointAt(target);
        stage.View.LookAt(stage.Field.PlaceOf(target));
    }

    private int LackOf(Point cell) => UnitAt(cell) is { } unit ? unit.MaxHP - unit.HP : 0;

    private void PointAt(Point? cell)
    {
        if (cell == cursor.Cell)
            return;
        cursor.Cell = cell;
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
        Point? target = cell is { } at && choices.CanAimAt(at) ? cell : null;
        if (target != TargetedCell && (target is not null || !IsTargetKept))
            aim = target is { } found ? (found, false) : null;
    }

    /// <summary>The cell under the pointer. A unit's figure counts as its cell.</summary>
    public Point? CellPointedAt
    {
        get
        {
            if (Pointer.Over)
                return null;
            // The unit may have walked in front of its target: the click that confirms is meant for the target all the same.
            if (aim is (var target, true)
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
            return stage.Field.Cells.Where(figure.Unit.Covers).OrderByDescending(choices.Aims.Contains)
                .ThenByDescending(choices.Strikes.ContainsKey).ThenBy(figure.Unit.Cell.ManhattanDistance)
                .Select(static cell => (Point?)cell).FirstOrDefault();
        }
    }

    /// <summary>
    /// Whether the pointer still rests where the target was clicked. If that was on its panel, this may have made room for the unit that
    /// has walked up to it.
    /// </summary>
    private bool IsClickedAgain(Point target) =>
        presses.ClickedAt(stage.View.CellUnderPointer) is { } meant && CoversTarget(meant, target);

    /// <summary>
    /// Whether a click on a friend could only be meant for a target behind them; or one on a foe, with a skill that is for friends.
    /// </summary>
    private bool IsInTheWay(SeenUnit unit) => !IsPicking && !IsTarget(unit)
        && (unit.IsFoe ? CurrentSkill?.skill.Has(Skill.Usage.Enemy) == false && !choices.CanAimAt(unit.Cell)
            : unit.ID == FocusedUnit?.UniqueBattleFieldID ? !choices.CanHelpItself
            : CurrentSkill is not null || !Commanded.Any(ready => ready.UniqueBattleFieldID == unit.ID));

    private bool IsTarget(SeenUnit unit) => choices.Strikes.Keys.Any(unit.Covers);

    /// <summary>Whether a cell belongs to the target, which may be a unit on several cells.</summary>
    private bool CoversTarget(Point cell, Point target) => cell == target || (UnitAt(target) is { } unit && UnitAt(cell) == unit);

    /// <summary>The unit on a cell, as the player sees it.</summary>
    private Unit? UnitAt(Point cell) => Choices.UnitAt(battle, cell, FocusedUnit is { } unit ? new MovedUnitInfo(unit, Standing) : null);
}
