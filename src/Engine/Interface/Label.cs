using System.Numerics;
using Vellmarch.Engine.Interface.Drawing;
using Vellmarch.Engine.Interface.Text;

namespace Vellmarch.Engine.Interface;

/// <summary>What happens to a text that is too long for its label.</summary>
public enum TextFit
{
    /// <summary>Letters become smaller and narrower until everything fits.</summary>
    Shrink,

    /// <summary>The rest is left out and dots stand for it.</summary>
    Cut,

    /// <summary>The label becomes as high as the text needs.</summary>
    Grow,

    /// <summary>The text runs out of its box.</summary>
    Overflow,
}

/// <summary>
/// A text. Marks inside it colour, strike through or slant words: "[FFB437]gold[-]", "[s]old[/s]", "[i]word[/i]". Without a
/// width the label is as wide as its text; with one, the text keeps to it.
/// </summary>
public class Label : Widget
{
    internal const float SmallestShare = 0.5f;

    private Color? color;
    private float size, width, height;
    private Vector2? align;
    private static readonly HashSet<string> Missing = [];

    private string? caption;
    private TextStyle? setStyle;
    private TextLayout? layout;
    private int setIn;

    public string Text { get; set => Resize(ref field, value ?? ""); } = "";

    /// <summary>How many characters of the text can be seen already; the others keep their room. Null for all of them.</summary>
    public int? Written { get; set => Change(ref field, value); }

    // ---- Look

    /// <summary>Face, size and colours; the other values change single parts of it.</summary>
    public TextStyle Style { get; set => Resize(ref field, value); } = TextStyle.Plain;

    /// <summary>Height of the letters in units; the style's unless another is given.</summary>
    public float FontSize
    {
        get => size > 0 ? size : Style.Size;
        set => Resize(ref size, value);
    }

    /// <summary>The colour of the letters; the style's unless another is given. Marks in the text go before it.</summary>
    public override Color Color
    {
        get => color ?? Style.Fill.Top;
        set => Change(ref color, value);
    }

    // ---- Lines

    /// <summary>Breaks the text into lines where it would become too wide. It needs a width for that.</summary>
    public bool Wraps { get; set => Resize(ref field, value); }

    /// <summary>More lines than this are left out; 0 for no limit.</summary>
    public int MaxLines { get; set => Resize(ref field, value); }

    public TextFit Fit { get; set => Resize(ref field, value); } = TextFit.Shrink;

    /// <summary>Where the text stands in its box: 0, 0 at the lower left, 1, 1 at the upper right. The default is the pivot.</summary>
    public Vector2 Align
    {
        get => align ?? Pivot.Share();
        set => Resize(ref align, value);
    }

    /// <summary>Whether marks in the text are read. Switch them off for texts that other players wrote.</summary>
    public bool ReadsMarks { get; set => Resize(ref field, value); } = true;

    // ---- Size

    /// <summary>The width that the text keeps to; 0 for as wide as the text.</summary>
    public override float Width
    {
        get => width > 0 ? width : Layout.Width + Indent + Outdent;
        set => Resize(ref width, value);
    }

    public override float Height
    {
        get => height > 0 && Fit != TextFit.Grow ? height : Math.Max(Layout.Height, height);
        set => Resize(ref height, value);
    }

    /// <summary>How much room the text itself takes, in the size in which it is shown.</summary>
    public Vector2 TextSize => new(Layout.Width, Layout.Height);

    /// <summary>Whether a part of the text was left out.</summary>
    public bool IsCut => Layout.IsCut;

    /// <summary>Where a part of the text stands, counted from the label's position: one box for each line that it is on.</summary>
    /// <param name="start">The index of its first character, as in <see cref="Text"/>.</param>
    /// <param name="end">The index behind its last one.</param>
    public IEnumerable<Box> BoxesOf(int start, int end)
    {
        Box area = Box.SkipLeft(Indent).SkipRight(Outdent);
        float top = area.Bottom + Layout.Height + (area.Height - Layout.Height) * Align.Y;
        foreach (TextLine line in Layout.Lines)
        {
            top -= Layout.LineHeight;
            PlacedGlyph[] glyphs = Layout.On(line).ToArray();
            int first = Array.FindIndex(glyphs, glyph => glyph.Index >= start && glyph.Index < end);
            if (first < 0)
                continue;
            int next = Array.FindIndex(glyphs, glyph => glyph.Index >= end);
            float left = area.Left + (area.Width - line.Width) * Align.X, right = next < 0 ? line.Width : glyphs[next].X;
            yield return new Box(left + glyphs[first].X, top, right - glyphs[first].X, Layout.LineHeight);
        }
    }

    // ---- Captions

    /// <summary>Gives the text for a caption's key, or null where there is none; set by the game.</summary>
    public static Func<string, string?>? FindCaption { get; set; }

    /// <summary>Fills the label with a caption whenever it is shown; null leaves the text alone from then on.</summary>
    public string? Caption
    {
        get => caption;
        set
        {
            caption = value;
            FillCaption();
        }
    }

    /// <summary>The text of a caption, or null where there is none.</summary>
    public static string? TextOf(string? caption) =>
        caption != null && FindCaption?.Invoke(caption) is { Length: > 0 } found ? found : null;

    /// <summary>
    /// The text of a caption for a widget that shows one. Where there is none, the text stays; if that is empty too, the log names the
    /// caption.
    /// </summary>
    public static string Fill(string? caption, string text)
    {
        if (TextOf(caption) is { } found)
            return found;
        if (text == "" && !string.IsNullOrEmpty(caption) && FindCaption != null && Missing.Add(caption))
            Log.Warning($"There is no caption '{caption}'.");
        return text;
    }

    protected override void OnEnabled() => FillCaption();

    protected internal override void Paint(Pen pen)
    {
        TextLayout lines = Written is { } written ? Layout.UpTo(written) : Layout;
        Tint fill = color is { } own ? new Tint(own, own) : Style.Fill;
        TextStyle style = setStyle!.Fill == fill ? setStyle : setStyle with { Fill = fill };
        pen.Write(lines, Box.SkipLeft(Indent).SkipRight(Outdent), style, Align);
    }

    /// <summary>Room that the text leaves free at its left, for something that stands before it.</summary>
    protected virtual float Indent => 0;

    /// <summary>Room that the text leaves free at its right.</summary>
    protected virtual float Outdent => 0;

    /// <summary>Where the left end of the text stands, counted from the label's position.</summary>
    protected float TextStart => Box.Left + Indent + (Box.Width - Indent - Outdent - Layout.Width) * Align.X;

    /// <summary>Whether the lines are made alike in length. In a text with a straight edge, that would only look short.</summary>
    private bool IsEven => Wraps && Align.X == 0.5f;

    /// <summary>The text in lines, in the size that fits.</summary>
    private TextLayout Layout
    {
        get
        {
            if (layout is null || setIn != Reading.Version)
                (setIn, layout) = (Reading.Version, SetText());
            return layout;
        }
    }

    private TextLayout SetText()
    {
        setStyle = (FontSize == Style.Size ? Style : Style.At(FontSize)).Shown();
        float room = width > 0 ? Math.Max(1, width - Indent - Outdent) : float.PositiveInfinity;
        int lines = Fit == TextFit.Cut && !Wraps ? 1 : Fit == TextFit.Cut && MaxLines == 0 && height > 0
            ? Math.Max(1, (int)(height / (setStyle.Size * setStyle.LineHeight) + 0.01f)) : MaxLines;
        float wrapAt = Wraps || Fit == TextFit.Cut ? room : float.PositiveInfinity;
        TextLayout set = TextSetter.Set(Text, setStyle, wrapAt, lines, ReadsMarks, IsEven);
        return Fit == TextFit.Shrink ? Shrink(set, room, wrapAt) : set;
    }

    private TextLayout Shrink(TextLayout set, float room, float wrapAt)
    {
        TextStyle full = setStyle!;
        float share = 1;
        while (share > SmallestShare && (set.IsCut || set.Width > room + 0.01f || height > 0 && Wraps && set.Height > height + 0.01f))
        {
            share = Wraps ? share - 0.05f : Math.Min(room / set.Width * share, share - 0.001f);
            setStyle = full.Squeeze(share);
            set = TextSetter.Set(Text, setStyle, wrapAt, MaxLines, ReadsMarks, IsEven);
        }
        return set;
    }

    private protected override void ForgetSize() => layout = null;

    private void FillCaption() => Text = Fill(caption, Text);
}
