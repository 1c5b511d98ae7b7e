namespace Vellmarch.Ui.Lists;

/// <summary>
/// The arithmetic of a list in cells of one size: where each record lies, and which records a few items have to show. A line
/// is a row, or a column where columns are filled first.
/// </summary>
/// <param name="PerLine">Records side by side before the next line begins; 0 for a single line without end.</param>
/// <param name="ByColumns">Fills column after column.</param>
public readonly record struct RecordCells(float Width, float Height, int PerLine = 1, bool ByColumns = false)
{
    /// <summary>Whether a long list grows to the right; all others grow downwards.</summary>
    public bool GrowsAcross => ByColumns != PerLine < 1;

    /// <summary>The number of records that come into view together.</summary>
    private int Step => Math.Max(PerLine, 1);

    private float StepLength => GrowsAcross ? Width : Height;

    /// <summary>Where a record's cell lies, counted from that of the first one.</summary>
    public Vector2 PlaceOf(int record)
    {
        (int place, int line) = PerLine < 1 ? (record, 0) : (record % PerLine, record / PerLine);
        return ByColumns ? new Vector2(Width * line, -Height * place) : new Vector2(Width * place, -Height * line);
    }

    public Vector2 MiddleOf(int record) => PlaceOf(record) + new Vector2(Width, -Height) / 2;

    /// <summary>The room that the given number of records takes.</summary>
    public Vector2 SizeOf(int records)
    {
        if (records <= 0)
            return Vector2.Zero;
        (int place, int lines) = PerLine < 1 ? (records, 1) : (PerLine, (records + PerLine - 1) / PerLine);
        return ByColumns ? new Vector2(Width * lines, Height * place) : new Vector2(Width * place, Height * lines);
    }

    /// <summary>The number of items that fill a view wherever it is scrolled to.</summary>
    /// <param name="seen">The length of the view along the way on which the list grows.</param>
    public int ItemsFor(float seen) => ((int)MathF.Ceiling(Math.Max(seen, 0) / StepLength) + 1) * Step;

    /// <summary>The first of the records that the items show; the items never leave the list.</summary>
    /// <param name="scrolled">How far the view has moved from the start.</param>
    public int FirstShown(float scrolled, int items, int records)
    {
        int last = (Math.Max(records - items, 0) + Step - 1) / Step * Step;
        return Math.Clamp((int)MathF.Floor(scrolled / StepLength) * Step, 0, last);
    }

    /// <summary>How far the view has to move on, or back, until the items reach the line beside a record's; 0 if they do.</summary>
    /// <param name="by">1 for the next line, -1 for the one before.</param>
    public float WayToLine(int record, int by, float scrolled, int items, int records)
    {
        int line = record / Step + by, first = FirstShown(scrolled, items, records) / Step, lines = (items + Step - 1) / Step;
        if (line < 0 || line * Step >= records || (line >= first && line < first + lines))
            return 0;
        return (line < first ? (line + 1) * StepLength - 1 : (line + 1 - lines) * StepLength) - scrolled;
    }
}
