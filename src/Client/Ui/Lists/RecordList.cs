using System.Numerics;
using Vellmarch.Engine;
using Vellmarch.Engine.Interface;
using Vellmarch.Skin;
using Vellmarch.Skin.Widgets;

namespace Vellmarch.Client.Ui.Lists;

/// <summary>
/// Shows any number of records with just as many cells as fit into the list. While it is scrolled, cells that leave it at one
/// end come back at the other with another record; none is made or thrown away.
/// </summary>
/// <example><code>
/// new RecordList&lt;UnitObject, UnitCard&gt;(new(136, 176, PerLine: 5), () =&gt; new UnitCard(), (card, unit) =&gt; card.UnitName = unit.GetLocalName())
/// {
///     Width = 700, Height = 520, Records = units,
/// }
/// </code></example>
public class RecordList<TRecord, TCell> : ScrollList where TCell : Widget
{
    private readonly Panel content = new() { Name = "records", Clips = true, Pivot = Pivot.TopLeft, Width = 0, Height = 0 };
    private readonly List<(TCell Cell, int Record)> cells = [];
    private readonly Func<TCell> make;
    private readonly Action<TCell, TRecord> fill;
    private int first;

    /// <param name="cells">The size of a cell with the room around it, and how many stand side by side.</param>
    /// <param name="make">Makes a cell. What it does when it is pressed is best set here, with the record from <see cref="RecordOf"/>.</param>
    /// <param name="fill">Has a cell show a record. It has shown others before, so everything has to be set.</param>
    public RecordList(RecordCells cells, Func<TCell> make, Action<TCell, TRecord> fill)
    {
        (Cells, this.make, this.fill) = (cells, make, fill);
        Items.Add(content);
        Children.Add(Empty);
        Empty.Hide();
        View.Scrolled += Follow;
    }

    public RecordCells Cells { get; }

    /// <summary>What is listed. Setting it shows the list from its start.</summary>
    public IReadOnlyList<TRecord> Records
    {
        get;
        set
        {
            field = value;
            Refresh();
            View.ResetPosition();
        }
    } = [];

    /// <summary>Stands in the list while there is nothing in it.</summary>
    public Label Empty { get; } = new() { Name = "nothing", Style = Lettering.Strong.In(Palette.Mist), Wraps = true, Align = new Vector2(0.5f, 0.5f) };

    /// <summary>The cells that show a record now, in the order of the records.</summary>
    public IEnumerable<(TCell Cell, TRecord Record)> Shown =>
        cells.Where(static entry => entry.Record >= 0).OrderBy(static entry => entry.Record).Select(entry => (entry.Cell, Records[entry.Record]));

    /// <summary>The record that a cell shows.</summary>
    public TRecord RecordOf(TCell cell) => Records[cells.Find(entry => entry.Cell == cell).Record];

    /// <summary>Fills all cells anew where they are, after records or their number have changed.</summary>
    public void Refresh()
    {
        content.Size = Cells.SizeOf(Records.Count);
        Empty.SetShown(Records.Count == 0);
        View.Axis = Cells.GrowsAcross ? ScrollAxis.Horizontal : ScrollAxis.Vertical;
        MakeCells();
        ShowFrom(Cells.FirstShown(Scrolled, cells.Count, Records.Count), all: true);
    }

    /// <summary>Scrolls so far that a record stands in the middle, or as near to it as the list allows.</summary>
    public void ScrollTo(int record)
    {
        Vector2 spare = Vector2.Max(content.Size - View.Size, Vector2.One);
        Vector2 wanted = Cells.PlaceOf(record) * new Vector2(1, -1) + (new Vector2(Cells.Width, Cells.Height) - View.Size) / 2;
        View.SetDragAmount(wanted.X / spare.X, wanted.Y / spare.Y, updateScrollBars: true);
    }

    protected override void Arrange()
    {
        base.Arrange();
        Empty.Size = new Vector2(Math.Max(1, Width - 60), Height);
        // The first call comes while the list is still being made.
        if (Records is { Count: > 0 } && MakeCells())
            ShowFrom(Cells.FirstShown(Scrolled, cells.Count, Records.Count), all: true);
    }

    private float Scrolled => Cells.GrowsAcross ? View.ClipBox.Left : -View.ClipBox.Top;

    private void Follow()
    {
        int next = Cells.FirstShown(Scrolled, cells.Count, Records.Count);
        if (next != first)
            ShowFrom(next, all: false);
    }

    /// <summary>Makes the cells that are still missing to fill the view.</summary>
    private bool MakeCells()
    {
        int needed = Math.Min(Cells.ItemsFor(Cells.GrowsAcross ? View.Width : View.Height), Records.Count), before = cells.Count;
        while (cells.Count < needed)
        {
            TCell cell = make();
            cells.Add((cell, -1));
            content.Children.Add(cell);
        }
        return cells.Count > before;
    }

    /// <summary>A record is always shown by the same cell, so that a step of the list changes one line of it only.</summary>
    private void ShowFrom(int start, bool all)
    {
        first = start;
        for (int record = start; record < start + cells.Count; record++)
        {
            int place = record % cells.Count;
            (TCell cell, int shown) = cells[place];
            if (record == shown && !all)
                continue;
            bool exists = record < Records.Count;
            cells[place] = (cell, exists ? record : -1);
            cell.SetShown(exists);
            if (!exists)
                continue;
            cell.Position = Cells.PlaceOf(record) + new Vector2(Cells.Width, -Cells.Height) / 2;
            fill(cell, Records[record]);
        }
    }
}
