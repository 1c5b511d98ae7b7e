using System.Numerics;

namespace Vellmarch.Engine.Interface;

/// <summary>Writing, moving the caret, selecting, and the clipboard.</summary>
public partial class TextInput : IKeyTarget, IPressed, IDragged
{
    private const double BlinkTime = 0.53, SecondPressTime = 0.4;

    private int caret, anchor;
    private float slide;
    private double blinkedAt, pressedAt = double.NegativeInfinity;
    private bool isCaretSeen;

    /// <summary>Where the next character goes, counted in UTF-16 units.</summary>
    public int Caret
    {
        get => caret;
        set => MoveCaret(value, keepsAnchor: false);
    }

    /// <summary>What is selected; empty for nothing.</summary>
    public string Selection => value[Math.Min(anchor, caret)..Math.Max(anchor, caret)];

    public void Select(int start, int end)
    {
        anchor = Math.Clamp(start, 0, value.Length);
        MoveCaret(end, keepsAnchor: true);
    }

    /// <summary>Writes in place of what is selected, as the player would.</summary>
    public void Insert(string text)
    {
        int start = Math.Min(anchor, caret), end = Math.Max(anchor, caret);
        string rest = value[..start] + value[end..];
        text = Clean(text);
        if (CharacterLimit > 0)
            text = Shorten(text, CharacterLimit - rest.Length);
        caret = anchor = start + text.Length;
        string next = rest.Insert(start, text);
        if (next == value)
        {
            Renew();
            return;
        }
        value = next;
        Renew();
        Changed?.Invoke(next);
    }

    protected override void OnUpdate()
    {
        bool seen = HasFocus && (Clock.RealTime - blinkedAt) % (2 * BlinkTime) < BlinkTime;
        if (seen == isCaretSeen)
            return;
        isCaretSeen = seen;
        Repaint();
    }

    protected override void OnDisabled() => HasFocus = false;

    void IKeyTarget.OnType(string text)
    {
        // Space has led into a number field, and comes as text as well.
        if (Clean(text) != "")
            Insert(text);
    }

    void IKeyTarget.OnFocus(bool has)
    {
        if (has && SelectsAll)
            Select(0, value.Length);
        Renew();
        FocusChanged?.Invoke(has);
    }

    bool IKeyTarget.OnKey(Key key)
    {
        if (Answers?.Invoke(key) == true || (Keys.Control && OnShortcut(key)))
            return true;
        switch (key)
        {
            case Key.Left:
                MoveCaret(anchor != caret && !Keys.Shift ? Math.Min(anchor, caret) : Before(caret), Keys.Shift);
                break;
            case Key.Right:
                MoveCaret(anchor != caret && !Keys.Shift ? Math.Max(anchor, caret) : After(caret), Keys.Shift);
                break;
            case Key.Up or Key.Down when HasLines:
                (int row, float x) = Layout.CaretAt(caret);
                MoveCaret(Layout.IndexAt(row + (key == Key.Down ? 1 : -1), x), Keys.Shift);
                break;
            case Key.Home:
                MoveCaret(Layout.Lines[Layout.CaretAt(caret).Line].TextStart, Keys.Shift);
                break;
            case Key.End:
                MoveCaret(Layout.Lines[Layout.CaretAt(caret).Line].TextEnd, Keys.Shift);
                break;
            case Key.Backspace:
                Erase(Before(caret));
                break;
            case Key.Delete:
                Erase(After(caret));
                break;
            case Key.Enter when HasLines:
                Insert("\n");
                break;
            case Key.Enter:
                HasFocus = false;
                Submitted?.Invoke(value);
                break;
            case Key.Escape:
                HasFocus = false;
                Left?.Invoke();
                break;
            default:
                // Letters come as text; their keys must not reach the game.
                return key is < Key.Escape or >= Key.Pad0 and <= Key.PadEnter
                    && !(Keys.Control && Object.GetAbove<IHasShortcuts>()?.HasShortcut(key) == true);
        }
        return true;
    }

    void IPressed.OnPress(bool down)
    {
        if (!down)
            return;
        bool isFirst = !HasFocus, isSecond = Clock.RealTime - pressedAt < SecondPressTime;
        // Lines may move as soon as somebody writes.
        int at = IndexAtPointer();
        HasFocus = true;
        pressedAt = isSecond && !SelectsAll ? double.NegativeInfinity : Clock.RealTime;
        if (SelectsAll && (isFirst || isSecond))
        {
            Select(0, value.Length);
            return;
        }
        if (isSecond && at == caret)
            Select(WordStart(After(at)), WordEnd(at));
        else
            MoveCaret(at, Keys.Shift);
    }

    void IDragged.OnDrag(Vector2 movement) => MoveCaret(IndexAtPointer(), keepsAnchor: true);

    private bool OnShortcut(Key key)
    {
        switch (key)
        {
            case Key.A:
                Select(0, value.Length);
                return true;
            case Key.C or Key.X when anchor != caret:
                Keys.Clipboard.Set(Selection);
                if (key == Key.X)
                    Insert("");
                return true;
            case Key.V:
                Insert(Keys.Clipboard.Get() ?? "");
                return true;
            case Key.Left:
                MoveCaret(WordStart(caret), Keys.Shift);
                return true;
            case Key.Right:
                MoveCaret(WordEnd(caret), Keys.Shift);
                return true;
            case Key.Backspace:
                Erase(WordStart(caret));
                return true;
            case Key.Delete:
                Erase(WordEnd(caret));
                return true;
            default:
                return false;
        }
    }

    private void Erase(int to)
    {
        if (anchor == caret)
            anchor = to;
        if (anchor != caret)
            Insert("");
    }

    private void MoveCaret(int to, bool keepsAnchor)
    {
        caret = Math.Clamp(to, 0, value.Length);
        anchor = keepsAnchor ? anchor : caret;
        Renew();
    }

    private int IndexAtPointer()
    {
        Vector2 local = ToLocal(Pointer.Position);
        Box line = LineBox(TextBox);
        return Layout.IndexAt((int)MathF.Floor((line.Top - local.Y) / LineHeight), local.X - line.Left);
    }

    /// <summary>The index one character before another; a character may have two units.</summary>
    private int Before(int index) => index > 1 && char.IsSurrogatePair(value[index - 2], value[index - 1])
        ? index - 2 : Math.Max(index - 1, 0);

    private int After(int index) =>
        index + 1 < value.Length && char.IsSurrogatePair(value[index], value[index + 1]) ? index + 2 : Math.Min(index + 1, value.Length);

    /// <summary>Where the word before a place begins.</summary>
    private int WordStart(int index)
    {
        while (index > 0 && !IsInWord(index - 1))
            index--;
        while (index > 0 && IsInWord(index - 1))
            index--;
        return index;
    }

    private int WordEnd(int index)
    {
        while (index < value.Length && !IsInWord(index))
            index++;
        while (index < value.Length && IsInWord(index))
            index++;
        return index;
    }

    private bool IsInWord(int index) => char.IsLetterOrDigit(value[index]) || char.IsSurrogate(value[index]);

    private string Accept(string text) => CharacterLimit > 0 ? Shorten(text, CharacterLimit) : text;

    private string Clean(string text) =>
        string.Concat(text.Where(c => (HasLines && c == '\n' || !char.IsControl(c)) && Allows?.Invoke(c) != false));

    /// <summary>Cuts a text without tearing a character apart.</summary>
    private static string Shorten(string text, int limit)
    {
        if (text.Length <= limit)
            return text;
        limit = Math.Max(limit, 0);
        return text[..(limit > 0 && char.IsHighSurrogate(text[limit - 1]) ? limit - 1 : limit)];
    }
}
