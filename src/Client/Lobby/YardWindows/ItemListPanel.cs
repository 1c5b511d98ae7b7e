namespace Vellmarch.Client.Lobby.YardWindows;

/// <summary>A window with a list of goods to choose from, in the yard.</summary>
public abstract class ItemListPanel : YardWindow
{
    protected const float Inside = 2 * (ItemInfo.RowWidth + 6);

    private RecordList<ItemEntry, ItemInfo> list = null!;

    /// <summary>What there is to choose from; null until it has come.</summary>
    protected abstract IEnumerable<ItemEntry>? Entries { get; }

    /// <summary>The caption of the title; null where the panel sets its text.</summary>
    protected virtual string? TitleCaption => null;

    protected abstract void Choose(ItemEntry entry);

    public override void OnOpen(string[] param)
    {
        list.ScrollTo(0);
        base.OnOpen(param);
    }

    protected override Panel BuildWindow()
    {
        Parts.Add(new Follows(Topic.Account | Topic.Goods | Topic.Activities, () => list.InPlace(List)));
        return MakeWindow("window", TitleCaption, Inside, 602, list = new(
            new(ItemInfo.RowWidth + 6, ItemInfo.RowHeight + 6, PerLine: 2), MakeRow, static (row, entry) => row.Show(entry))
        {
            Name = "entries", Width = Inside + BarRoom, Ground = Palette.Petrol, Position = new Vector2(BarRoom / 2, 0), Parts = { Fill() },
        });
    }

    protected void List()
    {
        IEnumerable<ItemEntry>? entries = Entries;
        list.Records = [.. entries ?? []];
        list.Empty.Text = entries is null ? "" : Caption.Get("Bag_empty");
    }

    private ItemInfo MakeRow()
    {
        ItemInfo row = new();
        row.Clicked = () => Choose(list.RecordOf(row));
        return row;
    }
}
