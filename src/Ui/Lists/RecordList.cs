namespace Vellmarch.Ui.Lists;

/// <summary>Shows any number of records with just as many cells as fit into the list; see <see cref="UIRecycleGrid"/>.</summary>
/// <example><code>
/// new RecordList&lt;UnitObject, PortraitCard&gt;(new(136, 176, PerLine: 5), () =&gt; new PortraitCard(), Fill)
/// {
///     Width = 700, Height = 520, Records = units,
/// }
/// </code></example>
public class RecordList<TRecord, TCell> : ScrollList where TCell : Widget
{
    private readonly UIRecycleGrid grid;
    private readonly Func<TCell> make;

    /// <param name="cells">The size of a cell with the room around it, and how many stand side by side.</param>
    /// <param name="make">Makes a cell. What it does when it is pressed is best set here, with the record from
    /// <see cref="RecordOf"/>.</param>
    /// <param name="fill">Makes a cell show a record. Cells are used again, so everything has to be set.</param>
    public RecordList(RecordCells cells, Func<TCell> make, Action<TCell, TRecord> fill)
    {
        this.make = make;
        grid = new UIRecycleGrid(View, cells)
        {
            onDragChangeItem = (record, item) =>
            {
                fill(CellOf(item), Records[record]);
                return true;
            },
        };
    }

    /// <summary>The listed records. Setting them shows the list from its start.</summary>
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

    /// <summary>The size of the cells, for lists that show few records larger. It applies to records that are set afterwards.</summary>
    public RecordCells Cells { get => grid.Cells; set => grid.Cells = value; }

    /// <summary>The cells that show a record now, in the order of the records.</summary>
    public IEnumerable<(TCell Cell, TRecord Record)> Shown => grid.GetChildList().Select(item => (CellOf(item), Records[item.Index]));

    /// <summary>The record that a cell shows.</summary>
    public TRecord RecordOf(TCell cell) => Records[cell.Object.Get<UIRecycleScrollViewItem>()!.Index];

    /// <summary>Fills all cells anew where they are, after records or their number have changed.</summary>
    public void Refresh()
    {
        grid.AllItemCount = Records.Count;
        Empty.SetShown(Records.Count == 0);
        MakeCells();
        grid.Reposition();
    }

    /// <summary>Whether the same things are being listed again, as they are now.</summary>
    public bool IsInPlace { get; private set; }

    /// <summary>Lists records anew without scrolling, such as after a change of the account.</summary>
    public void InPlace(Action list)
    {
        Action scroll = KeepPlace();
        IsInPlace = true;
        try
        {
            list();
        }
        finally
        {
            IsInPlace = false;
        }
        scroll();
    }

    /// <summary>Remembers where the player reads, and returns what scrolls there again.</summary>
    public Action KeepPlace()
    {
        Vector2 before = View.Position;
        return () =>
        {
            View.MoveRelative(before - View.Position);
            // The list may have become shorter.
            View.UpdatePosition();
        };
    }

    /// <summary>Scrolls so far that a record stands in the middle, or as near to it as the list allows.</summary>
    public void ScrollTo(int record)
    {
        Vector2 spare = Vector2.Max(grid.Size - View.Size, Vector2.One);
        Vector2 wanted = grid.Cells.MiddleOf(record) * new Vector2(1, -1) - View.Size / 2;
        View.SetDragAmount(wanted.X / spare.X, wanted.Y / spare.Y, updateScrollBars: true);
    }

    protected override void Arrange()
    {
        base.Arrange();
        // The first call comes while the list is still being made.
        if (grid != null && MakeCells())
            grid.Reposition();
    }

    private static TCell CellOf(UIRecycleScrollViewItem item) => item.Object.Get<TCell>()!;

    /// <summary>Makes the cells that are still missing to fill the view.</summary>
    private bool MakeCells()
    {
        int before = grid.ItemCount;
        while (grid.ItemCount < grid.ItemsNeeded)
            grid.AddChild(make());
        return grid.ItemCount > before;
    }
}
