using Vellmarch.Shared;

namespace Vellmarch.Client.Battle.Stage;

/// <summary>
/// Which press counts now, and for which cell. Some come before they can be carried out: while a unit walks, and while the player's turn
/// is announced. They count as soon as the unit has arrived, or the player is asked for an order. Others were meant for something else.
/// </summary>
/// <param name="isAuto">Whether the computer leads the player's units.</param>
public sealed class Presses(Func<bool> isAuto)
{
    /// <summary>Pointer movements within this distance count as accidental, as from a bump against the table.</summary>
    public const float PointerRests = 4;

    /// <summary>
    /// Seconds after a story, and at the beginning of a turn, in which keys cannot end the turn, since they may be meant for the story.
    /// </summary>
    private const double StillReading = 1;

    /// <summary>The keys for a unit's actions.</summary>
    private static readonly Key[] ActionKeys = [Key.C, Key.G, Key.F, .. Enumerable.Range(0, 9).Select(static i => Key.Digit1 + i)];

    /// <summary>The keys that give orders, or prepare them.</summary>
    private static readonly Key[] OrderKeys =
        [Keys.Back, Key.Enter, Key.Space, Key.Tab, Key.B, Key.Left, Key.Right, Key.Up, Key.Down, .. ActionKeys];

    // A press on a button is not meant for the map, even if the button has disappeared since.
    private readonly float btnFDelay = InputConfig.Read(ClientData.Tables.inputConfig?.buttonFlagDelay, 0.2f);
    private readonly float cellDelay = InputConfig.Read(ClientData.Tables.inputConfig?.cellClickDelay, 0.05f);

    /// <summary>The keys that were pressed early, in their order.</summary>
    private readonly Queue<Key> early = new();

    /// <summary>The early key that counts in this frame.</summary>
    private Key? recalled;

    /// <summary>What a key of the interface does that was pressed early.</summary>
    private Action? postponed;

    /// <summary>A click that waits to be handled, and the time for it.</summary>
    private (Point Cell, double Due)? tapped;

    /// <summary>The last click: the cell that it was meant for, the one that lay under the pointer, and its place on the screen.</summary>
    private (Point Meant, Point? Under, Vector2 At)? clicked;

    /// <summary>Whether the player's turn has begun, but not yet the first decision.</summary>
    private bool isExpected;

    /// <summary>The last turn in which the player was asked for an order.</summary>
    private int turn = -1;

    /// <summary>When the turn's first order was asked for.</summary>
    private double askedAt = double.NegativeInfinity;

    /// <summary>When something else last had the player's attention, and until when clicks belong to a button.</summary>
    private double heldAt = double.NegativeInfinity, buttonHandledUntil = double.NegativeInfinity;

    /// <summary>Whether a unit walks to where the player has sent it.</summary>
    public bool IsOnTheWay { get; set; }

    /// <summary>Whether presses are kept at the moment.</summary>
    public bool AreKept => IsOnTheWay || (isExpected && !isAuto());

    /// <summary>Whether the player has seen the field long enough to mean it with keys.</summary>
    public bool HasSeenField => Clock.RealTime - heldAt > StillReading;

    /// <summary>Whether the last click has only ended the announcement of the turn.</summary>
    public bool WasEarly => Pointer.LastPress <= askedAt;

    /// <summary>Says that a turn begins. If it is the player's, presses are kept until an order is asked for.</summary>
    public void Expect(bool isOwnTurn)
    {
        Forget();
        isExpected = isOwnTurn;
        // A press just now was meant for what the others did, such as for the key that skips it.
        if (isOwnTurn && !isAuto() && Clock.RealTime - Pointer.LastPress < Pointer.DoubleClick)
            Pointer.RestHere();
    }

    /// <summary>Notes in each frame what the player presses too early.</summary>
    /// <param name="hasActions">Whether the keys for actions mean them, and not what is said to other players.</param>
    /// <returns>Whether a click would be too early as well.</returns>
    public bool ListenAhead(bool hasActions = true)
    {
        // The computer decides now: what was meant for the beginning of the turn must not come in the middle of it.
        isExpected &= !isAuto();
        if (!AreKept)
            return false;
        if (StageHold.IsHeld)
        {
            Forget();
            return false;
        }
        foreach (Key key in hasActions ? OrderKeys : OrderKeys.Except(ActionKeys))
        {
            // The menu opens at any time but on the way, where there is a step to take back.
            if (Keys.WentDown(key) && (IsOnTheWay || key != Keys.Back))
                early.Enqueue(key);
        }
        return true;
    }

    /// <summary>Keeps a press on the interface if it comes too early.</summary>
    /// <returns>Whether it does; the press then does nothing yet.</returns>
    public bool Postpones(Action press)
    {
        if (AreKept)
            postponed = press;
        return AreKept;
    }

    /// <summary>Says that the player is asked for an order.</summary>
    public void Begin(int turn)
    {
        if (isExpected)
            askedAt = Clock.RealTime;
        else
            Forget();
        isExpected = false;
        if (this.turn != turn)
            (this.turn, heldAt) = (turn, Clock.RealTime);
    }

    /// <summary>Says that something else has the player's attention, such as a story or a message. Presses are meant for that.</summary>
    public void Hold()
    {
        heldAt = Clock.RealTime;
        Forget();
    }

    /// <summary>Takes the press on the interface that came too early, if there is one; otherwise the next early key counts.</summary>
    public Action? Recall()
    {
        if (postponed is { } press)
        {
            postponed = null;
            return press;
        }
        recalled = early.TryDequeue(out Key key) ? key : null;
        return null;
    }

    /// <summary>Whether a key counts as pressed in this frame.</summary>
    public bool WentDown(Key key) => Keys.WentDown(key) || key == recalled;

    /// <summary>Notes that a press on a button has ended, after which clicks don't count for a moment.</summary>
    public void NoteButton()
    {
        if (Pointer.WentUp() && Pointer.Over)
            buttonHandledUntil = Clock.RealTime + btnFDelay;
    }

    /// <summary>Notes a click on the field.</summary>
    /// <param name="meant">The cell for which it was meant.</param>
    /// <param name="under">The cell under the pointer.</param>
    public void NoteClick(Point meant, Point? under) =>
        (tapped, clicked) = ((meant, Clock.RealTime + cellDelay), (meant, under, Pointer.Position));

    /// <summary>Takes the cell of a click that counts now; null if there is none.</summary>
    public Point? TakeClick()
    {
        if (tapped is not { } tap || Clock.RealTime < tap.Due)
            return null;
        tapped = null;
        return Clock.RealTime < buttonHandledUntil ? null : tap.Cell;
    }

    /// <summary>The cell for which the last click was meant, while the pointer still rests there.</summary>
    /// <param name="under">The cell under the pointer.</param>
    public Point? ClickedAt(Point? under) =>
        clicked is var (meant, before, at) && before == under && Vector2.Distance(at, Pointer.Position) <= PointerRests ? meant : null;

    /// <summary>Drops presses that were made for another moment, such as before a message came.</summary>
    private void Forget()
    {
        tapped = null;
        postponed = null;
        recalled = null;
        early.Clear();
    }
}
