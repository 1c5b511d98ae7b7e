namespace Vellmarch.Client.Battle.Stage;

/// <summary>Presses that come while a unit walks. They count as soon as it has arrived.</summary>
public sealed partial class StageInputHandler
{
    /// <summary>The keys that give orders, or prepare them.</summary>
    private static readonly Key[] OrderKeys =
    [
        Keys.Back, Key.Enter, Key.Space, Key.Tab, Key.C, Key.G, Key.F, Key.B, Key.Left, Key.Right, Key.Up, Key.Down,
        .. Enumerable.Range(0, 9).Select(static i => Key.Digit1 + i),
    ];

    /// <summary>The keys that were pressed while a unit walked, in their order.</summary>
    private readonly Queue<Key> early = new();

    /// <summary>What a key of the interface does that was pressed while a unit walked.</summary>
    private Action? postponed;

    /// <summary>The early key that counts in this frame.</summary>
    private Key? recalled;

    /// <summary>Keeps what the player presses while a unit walks. It counts as soon as the unit has arrived.</summary>
    public void ListenAhead()
    {
        if (!IsOnTheWay)
            return;
        if (StageHold.IsHeld)
        {
            ForgetPresses();
            return;
        }
        NoticeClick();
        foreach (Key key in OrderKeys)
        {
            if (Keys.WentDown(key))
                early.Enqueue(key);
        }
    }

    /// <summary>Keeps a press on the interface until the unit that walks has arrived.</summary>
    /// <returns>Whether a unit walks; the press then does nothing yet.</returns>
    public bool Postpones(Action press)
    {
        if (IsOnTheWay)
            postponed = press;
        return IsOnTheWay;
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
