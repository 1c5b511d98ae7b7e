namespace Vellmarch.Client.Lobby.Units;

public sealed partial class UnitLibraryPage
{
    private const int Columns = 8;
    private const float CellWidth = 147, CellHeight = 180;

    private Chooser<UnitDataObject, LibraryCard> people = null!;
    private ListOrder order = null!;

    protected override void Build()
    {
        base.Build();
        Head.Caption = "Library";
        Children.Add(people = new(
            Frame, new(CellWidth, CellHeight, Columns),
            static press => new LibraryCard { Clicked = press }, static (card, row, _) => card.Show(row, IsMet(row)))
        {
            Name = "book", Pressed = Open, List = { Empty = { Caption = "Units_none" } },
            // Units that the player has not met cannot be found by name.
            NameOf = static row => IsMet(row) ? Caption.GetUnitName(row.id) : "",
        });
        people.Head.Offer(order: true, filter: false);
        order = new ListOrder(this, people.Head.Order, "library", "ID", Reload);
    }
}
