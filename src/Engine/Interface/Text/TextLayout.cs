namespace Vellmarch.Engine.Interface.Text;

/// <summary>A character in its place; <paramref name="X"/> counts from the start of its line, in units.</summary>
/// <param name="Index">Where it stands in the text.</param>
public readonly record struct PlacedGlyph(Glyph Glyph, float X, int Index, Color? Color, LetterMarks Marks)
{
    /// <summary>Where a caret stands before it: on its right where the text runs from right to left.</summary>
    public float Caret { get; init; } = X;
}

/// <summary>A part of the glyphs that stand on one line, and the part of the text that it shows.</summary>
public readonly record struct TextLine(int Start, int Count, float Width, int TextStart, int TextEnd);

/// <summary>A text broken into lines.</summary>
public sealed record TextLayout(PlacedGlyph[] Glyphs, TextLine[] Lines, float LineHeight)
{
    public float Width { get; } = WidestOf(Lines);

    public float Height => Lines.Length * LineHeight;

    /// <summary>Whether lines were left out or cut to keep to the limits.</summary>
    public bool IsCut { get; init; }

    private static float WidestOf(TextLine[] lines)
    {
        float widest = 0;
        foreach (TextLine line in lines)
            widest = Math.Max(widest, line.Width);
        return widest;
    }

    public ReadOnlySpan<PlacedGlyph> On(TextLine line) => Glyphs.AsSpan(line.Start, line.Count);

    /// <summary>The layout without the characters from a place in the text on; the others stay where they are.</summary>
    public TextLayout UpTo(int index)
    {
        return this with { Lines = Array.ConvertAll(Lines, line => line with { Count = CountBefore(line) }) };

        int CountBefore(TextLine line) => Glyphs.Skip(line.Start).Take(line.Count).TakeWhile(glyph => glyph.Index < index).Count();
    }

    /// <summary>Where a caret stands that is placed before a character of the text: the line, and the way along it.</summary>
    public (int Line, float X) CaretAt(int index)
    {
        int at = Lines.Length - 1;
        while (at > 0 && Lines[at].TextStart > index)
            at--;
        TextLine line = Lines[at];
        foreach (PlacedGlyph glyph in On(line))
        {
            if (glyph.Index >= index)
                return (at, glyph.Caret);
        }
        return (at, EndOf(line));
    }

    /// <summary>The place in the text that lies nearest to a point of a line.</summary>
    public int IndexAt(int line, float x)
    {
        TextLine on = Lines[Math.Clamp(line, 0, Lines.Length - 1)];
        (int Index, float Way) nearest = (on.TextEnd, Math.Abs(x - EndOf(on)));
        foreach (PlacedGlyph glyph in On(on))
        {
            if (Math.Abs(x - glyph.Caret) < nearest.Way)
                nearest = (glyph.Index, Math.Abs(x - glyph.Caret));
        }
        return nearest.Index;
    }

    /// <summary>Where a caret stands behind a line's last character.</summary>
    private float EndOf(TextLine line) => On(line) is [.., var last] && last.Caret > last.X ? last.X : line.Width;
}
