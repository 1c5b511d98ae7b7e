namespace Vellmarch.Client.Battle.Stage;

/// <summary>
/// Presses that come before they can be carried out: while a unit walks, and while the player's turn is announced. They count as soon as
/// the unit has arrived, or the player is asked for an order.
/// </summary>
public sealed partial class StageInputHandler
{
    /// <summary>The keys that give orders, or prepare them.</summary>
    private static readonly Key[] OrderKeys =
    [
        Keys.Back, Key.Enter, Key.Space, Key.Tab, Key.C, Key.G, Key.F, Key.B, Key.Left, Key.Right, Key.Up, Key.Down,
        .. Enumerable.Range(0, 9).Select(static i => Key.Digit1 + i),
    ];

    /// <summary>The keys that were pressed early, in their order.</summary>
    private readonly Queue<Key> early = new();

    /// <summary>What a key of the interface does that was pressed early.</summary>
    private Action? postponed;

    /// <summary>The early key that counts in this frame.</summary>
    private Key? recalled;

    /// <summary>Whether the player's turn has begun, but not yet the first decision.</summary>
    private bool isExpected;

    /// <summary>The frame in which the last click began, and the one in which the turn's first order was asked for.</summary>
    private int clickedIn, askedIn;

    /// <summary>Seconds in which a second press at the same place belongs to the first.</summary>
    private const double DoubleClick = 0.5;

    /// <summary>When the pointer was last pressed, whoever's turn it was.</summary>
    private double pressedAt = double.NegativeInfinity;

    /// <summary>Whether presses are kept at the moment.</summary>
    public bool KeepsPresses => IsOnTheWay || (isExpected && !stage.IsAuto);

    /// <summary>Says that a turn begins. If it is the player's, presses are kept until an order is asked for.</summary>
    public void Expect(bool isOwnTurn)
    {
        ForgetPresses();
        isExpected = isOwnTurn;
        // A press just now was meant for what the others did, such as for the key that skips it.
        if (isOwnTurn && !stage.IsAuto && Clock.RealTime - pressedAt < DoubleClick)
            Pointer.RestHere();
    }

    /// <summary>Keeps what the player presses too early.</summary>
    public void ListenAhead()
    {
        if (Pointer.WentDown())
            pressedAt = Clock.RealTime;
        // The computer decides now: what was meant for the beginning of the turn must not come in the middle of it.
        isExpected &= !stage.IsAuto;
        if (!KeepsPresses)
            return;
        if (StageHold.IsHeld)
        {
            ForgetPresses();
            return;
        }
        NoticeClick();
        foreach (Key key in OrderKeys)
        {
            // The menu opens at any time but on the way, where there is a step to take back.
            if (Keys.WentDown(key) && (IsOnTheWay || key != Keys.Back))
                early.Enqueue(key);
        }
    }

    /// <summary>Keeps a press on the interface if it comes too early.</summary>
    /// <returns>Whether it does; the press then does nothing yet.</returns>
    public bool Postpones(Action press)
    {
        if (KeepsPresses)
            postponed = press;
        return KeepsPresses;
    }

    /// <summary>Drops presses that were made for another moment, such as before a message came.</summary>
    private void ForgetPresses()
    {
        tapped = null;
        postponed = null;
        recalled = null;
        early.Clear();
    }

    private bool WentDown(Key key) => Keys.WentDown(key) || key == recalled;
}
