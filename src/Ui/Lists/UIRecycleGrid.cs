namespace Vellmarch.Ui.Lists;

/// <summary>
/// Shows any number of records with a few items of one size. While the list is scrolled, items that leave it at one end come back
/// at the other with another record; none is made or thrown away. The grid takes the room of all records.
/// </summary>
public sealed class UIRecycleGrid : Panel
{
    private readonly ScrollView view;
    private readonly List<UIRecycleScrollViewItem> items = [];
    private int first;

    public UIRecycleGrid(ScrollView view, RecordCells cells)
    {
        (this.view, Cells) = (view, cells);
        (Name, Clips, Pivot, Width, Height) = ("records", true, Pivot.TopLeft, 0, 0);
        view.Axis = cells.GrowsAcross ? ScrollAxis.Horizontal : ScrollAxis.Vertical;
        view.Children.Add(this);
        view.Scrolled += Recycle;
        view.Walked = BringNext;
    }

    /// <summary>Makes an item show a record; false when there is no record of that number.</summary>
    public delegate bool OnDragItemChangeIndex(int idx, UIRecycleScrollViewItem item);

    public RecordCells Cells { get; set; }

    public OnDragItemChangeIndex? onDragChangeItem { get; init; }

    /// <summary>The number of records.</summary>
    public int AllItemCount
    {
        get;
        set
        {
            field = value;
            Size = Cells.SizeOf(value);
        }
    }

    /// <summary>The number of items that fill the view wherever it stands.</summary>
    public int ItemsNeeded => Math.Min(Cells.ItemsFor(Cells.GrowsAcross ? view.Width : view.Height), AllItemCount);

    public int ItemCount => items.Count;

    private int FirstShown => Cells.FirstShown(Scrolled, items.Count, AllItemCount);

    private float Scrolled => Cells.GrowsAcross ? view.ClipBox.Left : -view.ClipBox.Top;

    public void AddChild(Widget item)
    {
        items.Add(item.Object.GetOrAdd<UIRecycleScrollViewItem>());
        Children.Add(item);
    }

    /// <summary>The items that show a record now, in the order of the records.</summary>
    public IEnumerable<UIRecycleScrollViewItem> GetChildList() =>
        items.Where(static item => item.Index >= 0).OrderBy(static item => item.Index);

    /// <summary>The item that shows a record now; null while none does.</summary>
    [FixedName]
    public UIRecycleScrollViewItem? GetChild(int index) => items.Find(item => item.Index == index);

    /// <summary>Fills all items anew, after records, items or their number have changed.</summary>
    public void Reposition() => Show(FirstShown, all: true);

    /// <summary>The line after or before an item may not be there yet. The list moves just so far that it comes.</summary>
    private void BringNext(Widget from, Vector2 way)
    {
        int by = MathF.Sign(Cells.GrowsAcross ? way.X : -way.Y);
        if (by == 0 || items.Find(item => from.Object.IsWithin(item.Object)) is not { Index: >= 0 } at)
            return;
        float on = Cells.WayToLine(at.Index, by, Scrolled, items.Count, AllItemCount);
        view.MoveRelative(Cells.GrowsAcross ? new Vector2(-on, 0) : new Vector2(0, on));
    }

    private void Recycle()
    {
        if (FirstShown is var next && next != first)
            Show(next, all: false);
    }

    /// <summary>Shows records from the given one on. Each keeps its item, so that a step of the list changes only one line.</summary>
    private void Show(int start, bool all)
    {
        first = start;
        for (int record = start; record < start + items.Count; record++)
        {
            UIRecycleScrollViewItem item = items[record % items.Count];
            if (item.Index != record || all)
                Fill(item, record);
        }
    }

    private void Fill(UIRecycleScrollViewItem item, int record)
    {
        bool exists = record < AllItemCount && onDragChangeItem?.Invoke(record, item) == true;
        item.Index = exists ? record : -1;
        item.Object.SetShown(exists);
        item.Object.LocalPosition = new(Cells.MiddleOf(record), item.Object.LocalPosition.Z);
    }
}

/// <summary>Stores which record an item of a long list shows.</summary>
public sealed class UIRecycleScrollViewItem : Component
{
    /// <summary>The number of the record; -1 for none.</summary>
    public int Index { get; internal set; } = -1;
}
