namespace Vellmarch.Engine.Interface;

/// <summary>Something that gets the keys first while it has the focus.</summary>
public interface IKeyTarget
{
    /// <summary>Called when a key goes down and again while it repeats.</summary>
    /// <returns>Whether the key was used; then no other code gets it.</returns>
    bool OnKey(Key key);

    /// <summary>Called with typed text, also from the system's own text entry.</summary>
    void OnType(string text);

    void OnFocus(bool has);
}

/// <summary>A page with shortcuts: text fields on it leave them their letters.</summary>
public interface IHasShortcuts
{
    /// <summary>Whether a key does something there while control is held.</summary>
    bool HasShortcut(Key key);
}

/// <summary>The keyboard. A window or a test tells which keys are pressed; the game asks in the next frame.</summary>
public static class Keys
{
    private static readonly Queue<(Key Key, bool Down, string? Text)> Told = new();
    private static readonly HashSet<Key> Held = [], Went = [], Came = [], Taken = [];
    private static IKeyTarget? focus;

    static Keys() => Loop.AddReset(Reset);

    /// <summary>The key that takes one step back. A click of the right button counts as this key.</summary>
    public const Key Back = Key.Escape;

    // ---- Told by the window or a test

    /// <summary>A key goes down, or repeats while it is held.</summary>
    public static void Press(Key key) => Told.Enqueue((Usual(key), true, null));

    public static void Release(Key key) => Told.Enqueue((Usual(key), false, null));

    /// <summary>Presses and releases a key.</summary>
    public static void Tap(Key key)
    {
        Press(key);
        Release(key);
    }

    /// <summary>Text was written.</summary>
    public static void Type(string text) => Told.Enqueue((Key.None, true, text));

    // ---- What they do in this frame

    /// <summary>Whether a key is held for the game. Keys that a text field or the focus has used do not count.</summary>
    public static bool IsDown(Key key) => Held.Contains(key) && !Taken.Contains(key);

    public static bool WentDown(Key key) => Went.Contains(key);

    /// <summary>The real time at which a key was last pressed or has repeated, whatever it was meant for.</summary>
    internal static double LastPress { get; private set; } = double.NegativeInfinity;

    /// <summary>Whether any key has gone down in this frame.</summary>
    internal static bool HasNews => Went.Count > 0;

    public static bool WentUp(Key key) => Came.Contains(key);

    /// <summary>Marks a key as used for the rest of the frame, so that one press does one thing.</summary>
    public static void Answer(Key key)
    {
        Went.Remove(key);
        if (!Came.Remove(key) && Held.Contains(key))
            Taken.Add(key);
    }

    public static bool Shift => IsDown(Key.LeftShift) || IsDown(Key.RightShift);

    /// <summary>
    /// The key for shortcuts: control, or command on a Mac. The right Alt key writes letters like "ą" on many keyboards, and
    /// some systems report it together with control.
    /// </summary>
    public static bool Control => !IsDown(Key.RightAlt)
        && (IsDown(Key.LeftControl) || IsDown(Key.RightControl) || IsDown(Key.LeftCommand) || IsDown(Key.RightCommand));

    /// <summary>The target that gets the keys first, such as a text field; null for none.</summary>
    public static IKeyTarget? Focus
    {
        get => focus is Component { IsRunning: false } ? null : focus;
        set
        {
            if (focus == value)
                return;
            IKeyTarget? before = focus;
            focus = value;
            before?.OnFocus(false);
            value?.OnFocus(true);
        }
    }

    /// <summary>
    /// The target, unless something lies over it, such as a message: that has the keys until it is gone. Then the player writes on.
    /// </summary>
    private static IKeyTarget? Hearer => Focus is Widget part && KeyFocus.IsBehindCover(part) ? null : Focus;

    /// <summary>Takes the focus from a text field when the player turns to something else, but not to what has opened over it.</summary>
    internal static void LeaveField(SceneObject? other)
    {
        if (Hearer is TextInput written && written.Object != other)
            written.HasFocus = false;
    }

    /// <summary>The text of the system's clipboard; the window puts its own in place of this one.</summary>
    public static (Func<string> Get, Action<string> Set) Clipboard { get; set; } = OwnClipboard();

    internal static void Advance()
    {
        Went.Clear();
        Came.Clear();
        while (Told.TryDequeue(out (Key Key, bool Down, string? Text) told))
        {
            if (told.Text != null)
                Write(told.Text);
            else if (told.Down)
                GoDown(told.Key);
            else if (Held.Remove(told.Key) && !Taken.Remove(told.Key))
                Came.Add(told.Key);
        }
    }

    /// <summary>Digits and Enter of the number pad do the same as the others.</summary>
    private static Key Usual(Key key) => key switch
    {
        Key.PadEnter => Key.Enter,
        >= Key.Pad0 and <= Key.Pad9 => Key.Digit0 + (key - Key.Pad0),
        _ => key,
    };

    private static void Write(string text)
    {
        if (Hearer is null)
            KeyFocus.BeginText();
        Hearer?.OnType(text);
    }

    private static void GoDown(Key key)
    {
        LastPress = Clock.RealTime;
        bool repeats = !Held.Add(key);
        if (Hearer is null && key == Key.Backspace)
            KeyFocus.BeginText();
        // An Enter that is still held has opened the window with the field, and must not answer it, too.
        if (repeats && key == Key.Enter && Hearer is TextInput { HasLines: false })
            return;
        if (Hearer?.OnKey(key) == true || KeyFocus.Take(key, repeats))
            Taken.Add(key);
        else if (!repeats)
            Went.Add(key);
        // Whoever takes a picture of the window, or goes to another one, wants nothing to end.
        if (!repeats && key is <= Key.End or >= Key.F1 and < Key.LeftShift)
            AnyPress.Note();
    }

    private static void Reset()
    {
        Told.Clear();
        Held.Clear();
        Went.Clear();
        Came.Clear();
        Taken.Clear();
        LastPress = double.NegativeInfinity;
        focus = null;
        Clipboard = OwnClipboard();
    }

    private static (Func<string>, Action<string>) OwnClipboard()
    {
        string kept = "";
        return (() => kept, text => kept = text);
    }
}
