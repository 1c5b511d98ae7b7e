using System.Numerics;
using Vellmarch.Engine.Interface.Drawing;
using Vellmarch.Engine.Interface.Text;

namespace Vellmarch.Engine.Interface;

/// <summary>
/// A line of text that the player writes, or several. Pressing it gives it the focus; whatever the keyboard or the
/// system's own text entry writes then arrives here.
/// </summary>
public partial class TextInput : Widget
{
    private const float CaretWidth = 2;

    private string value = "";
    private TextStyle letters = TextStyle.Plain;
    private TextLayout? layout;
    private int setIn;

    public TextInput() => Touchable = true;

    /// <summary>What is written in it.</summary>
    public string Value
    {
        get => value;
        set
        {
            string next = Accept(value ?? "");
            if (next == this.value)
                return;
            this.value = next;
            caret = anchor = next.Length;
            Renew();
            Changed?.Invoke(next);
        }
    }

    /// <summary>Is shown while nothing is written.</summary>
    public string Hint { get; set => Change(ref field, value ?? ""); } = "";

    /// <summary>The most UTF-16 units that fit in; 0 for no limit.</summary>
    public int CharacterLimit { get; set; }

    /// <summary>Whether Enter begins a new line instead of submitting.</summary>
    public bool HasLines { get; set => Resize(ref field, value); }

    /// <summary>Says which characters are taken; null for all.</summary>
    public Func<char, bool>? Allows { get; set; }

    /// <summary>Called after the text has changed, by the player or by code.</summary>
    public Action<string>? Changed { get; set; }

    /// <summary>Gets each key before the input does, and says whether it has used it.</summary>
    public Func<Key, bool>? Answers { get; set; }

    /// <summary>Called when the player presses Enter.</summary>
    public Action<string>? Submitted { get; set; }

    /// <summary>Is called when the player leaves it with Escape, for windows that close with it.</summary>
    public Action? Left { get; set; }

    /// <summary>Called when the input gets or loses the focus.</summary>
    public Action<bool>? FocusChanged { get; set; }

    /// <summary>The focus takes hold of the whole text, so that what is typed replaces it; for numbers.</summary>
    public bool SelectsAll { get; set; }

    /// <summary>Whether the player is writing here.</summary>
    public bool HasFocus
    {
        get => Keys.Focus == this;
        set
        {
            if (value)
                Keys.Focus = this;
            else if (HasFocus)
                Keys.Focus = null;
        }
    }

    // ---- Look

    public TextStyle Style { get; set => Resize(ref field, value); } = TextStyle.Plain;

    public Color HintColor { get; set => Change(ref field, value); } = new(0.6f, 0.6f, 0.6f);

    /// <summary>Where a line stands that is shorter than its box: 0 at the left, 1 at the right.</summary>
    public float Align { get; set => Change(ref field, value); }

    public Color CaretColor { get; set; } = Color.White;

    public Color SelectionColor { get; set; } = new(0.3f, 0.5f, 0.9f, 0.4f);

    /// <summary>The part of the box in which the text stands.</summary>
    protected virtual Box TextBox => Box;

    protected internal override bool IsDrawn => Object.ActiveInScene;

    protected internal override void Paint(Pen pen)
    {
        Box box = TextBox;
        pen.PushClip(box.Inset(-2));
        Box line = LineBox(box);
        if (anchor != caret && HasFocus)
            PaintSelection(pen, line);
        if (value.Length == 0)
            pen.Text(Hint, HasLines ? line.TakeTop(LineHeight) : box, Style.In(HintColor), Align);
        else
            pen.Write(Layout, line, Enabled ? letters : letters.In(HintColor), new Vector2(0, 1));
        if (isCaretSeen)
        {
            (int row, float x) = Layout.CaretAt(caret);
            pen.Fill(new Box(line.Left + x - 1, line.Top - (row + 0.86f) * LineHeight, CaretWidth, LineHeight * 0.72f), CaretColor);
        }
        pen.PopClip();
    }

    private protected override void ForgetSize() => layout = null;

    private float LineHeight => Layout.LineHeight;

    /// <summary>
    /// The text in its lines, as it is shown. While nobody writes, its letters are small enough for all lines; those of a number always.
    /// </summary>
    private TextLayout Layout
    {
        get
        {
            if (layout is not null && setIn == Reading.Version)
                return layout;
            (setIn, letters) = (Reading.Version, Style.Shown());
            layout = SetText();
            float share = 1;
            while ((SelectsAll || (HasLines && !HasFocus)) && share > Label.SmallestShare && IsTooLarge(layout))
            {
                letters = Style.Shown().Squeeze(share -= 0.05f);
                layout = SetText();
            }
            return layout;
        }
    }

    private bool IsTooLarge(TextLayout text) =>
        HasLines ? text.Height > TextBox.Height : text.Width + CaretWidth > TextBox.Width;

    private TextLayout SetText() => TextSetter.Set(value, letters, HasLines ? TextBox.Width : float.PositiveInfinity, marks: false);

    /// <summary>Where the lines lie: a single one is centred and slides so that the caret stays in sight.</summary>
    private Box LineBox(Box box)
    {
        (int row, float x) = Layout.CaretAt(caret);
        if (HasLines)
        {
            float below = HasFocus ? (row + 1) * LineHeight - box.Height : 0;
            return box with
            {
                Bottom = box.Top + Math.Max(below, 0) - Math.Max(box.Height, Layout.Height), Height = Math.Max(box.Height, Layout.Height),
            };
        }
        slide = Math.Clamp(slide, x - box.Width, x);
        slide = Math.Clamp(slide, 0, Math.Max(0, Layout.Width + CaretWidth - box.Width));
        return Box.At(box.Center, box.Width, LineHeight).Move(Math.Max(0, box.Width - Layout.Width) * Align - slide, 0);
    }

    private void PaintSelection(Pen pen, Box line)
    {
        (int firstRow, float from) = Layout.CaretAt(Math.Min(anchor, caret));
        (int lastRow, float to) = Layout.CaretAt(Math.Max(anchor, caret));
        for (int row = firstRow; row <= lastRow; row++)
        {
            float left = row == firstRow ? from : 0, right = row == lastRow ? to : Layout.Lines[row].Width;
            pen.Fill(
                new Box(line.Left + Math.Min(left, right), line.Top - (row + 1) * LineHeight, Math.Abs(right - left), LineHeight),
                SelectionColor);
        }
    }

    private void Renew()
    {
        layout = null;
        blinkedAt = Clock.RealTime;
        Repaint();
    }
}
