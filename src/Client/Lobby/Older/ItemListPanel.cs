namespace Vellmarch.Client.Lobby.Older;

/// <summary>A window with a list of goods to choose from, for the older lobby.</summary>
public abstract class ItemListPanel : LobbyPanel
{
    /// <summary>The layer of the window: the contents of opened boxes are shown in front of it.</summary>
    private const int BehindReveals = -30;

    protected const float Inside = 2 * (ItemInfo.RowWidth + 6) + 20, Head = 254;

    private RecordList<ItemEntry, ItemInfo> list = null!;

    protected Label PanelLabel { get; private set; } = null!;

    protected abstract IEnumerable<ItemEntry> Entries { get; }

    protected abstract void Choose(ItemEntry entry);

    protected override Panel BuildWindow()
    {
        Depth = BehindReveals;
        Parts.Add(new Follows(Topic.Account | Topic.Goods, List));
        return new PaperPanel
        {
            Name = "window", Width = Inside + 60, Height = 600,
            Children =
            {
                (PanelLabel = new Label
                {
                    Name = "title", Style = Lettering.Heading, Width = 460, Pivot = Pivot.Left, Align = new Vector2(0, 0.5f),
                    Position = new Vector2(-Inside / 2, Head),
                }),
                new RoundButton
                {
                    Name = "close", Icon = "CloseThick", Enamel = Enamel.Paper, Position = new Vector2(Inside / 2 - 16, Head),
                    Clicked = Cancel,
                },
                (list = new(new(ItemInfo.RowWidth + 6, ItemInfo.RowHeight + 6, PerLine: 2), MakeRow, static (row, entry) => row.Show(entry))
                {
                    Name = "entries", Width = Inside, Height = 492, Ground = Palette.Cream, Position = new Vector2(0, -30),
                    Empty = { Caption = "Bag_empty", Style = Lettering.Strong.In(Palette.Umber) },
                }),
            },
        };
    }

    protected void List() => list.Records = [.. Entries];

    private ItemInfo MakeRow()
    {
        ItemInfo row = new();
        row.Clicked = () => Choose(list.RecordOf(row));
        return row;
    }
}
