using Vellmarch.Client.Lobby.Units;

namespace Vellmarch.Client.Lobby.YardWindows;

/// <summary>The list of the player's units, or of all that the player has ever met, in the yard.</summary>
public sealed class UISelectorChar : YardPanel
{
    private const int Columns = 9;

    private static readonly RecordCells Cells = new(134, 174, Columns);

    private CompanyList units = null!;
    private Chooser<ShownUnit, UnitsCard> library = null!;
    private PropertyKey property = null!;

    public override string URL => "/unitselector/";

    /// <summary>Opens the list of the player's units.</summary>
    public static void Open() => Open<UISelectorChar>(static page => page.Show(isCharLibrary: false));

    /// <summary>Opens the list of all units that the player has met, as they are at their first level.</summary>
    public static void OpenCharLibrary() => Open<UISelectorChar>(static page => page.Show(isCharLibrary: true));

    protected override void Build()
    {
        base.Build();
        Children.Add(new Widget
        {
            Name = "property", Size = Vector2.Zero, Parts = { Anchor.Upright(top: 104) },
            Children =
            {
                (property = new PropertyKey
                {
                    Pivot = Pivot.Right, Position = new Vector2(SheetWidth / 2, 0), Changed = () =>
                    {
                        units.List.Refresh();
                        library.List.Refresh();
                    },
                }),
            },
        });
        Children.Add(units = new CompanyList(this, Frame, Cells, MakeCard, (card, who, _) => Fill(card, who, units.Duty(who)))
        {
            Pressed = who => UIStatusView.Open(who, units.Ids), Sorting = property.Follow,
        });
        Children.Add(library = new(Frame, Cells, MakeCard, (card, who, _) => Fill(card, who, ""))
        {
            Name = "library", NameOf = static who => who.Name,
            Pressed = who => UIStatusView.Open(who, [.. library.Records.Select(static one => one.Id)]),
        });
        library.Head.Offer(order: false, filter: false);
        Parts.Add(new Follows(Topic.Account | Topic.Teams, () => units.List.InPlace(units.Reload)));
    }

    private void Show(bool isCharLibrary)
    {
        Head.Caption = isCharLibrary ? "Library" : "Place_units";
        units.SetShown(!isCharLibrary);
        library.SetShown(isCharLibrary);
        if (isCharLibrary)
            library.Records =
            [
                .. (ClientData.instance.userData?.unitsLibrary ?? [])
                    .Select(static entry => ShownUnit.AtFirst(entry.id)).OfType<ShownUnit>(),
            ];
    }

    private static UnitsCard MakeCard(Action press) => new() { Shows = UnitSigns.Lock, Clicked = press };

    private void Fill(UnitsCard card, ShownUnit who, string duty) => card.Show(who, new(duty, Fact: property.TextFor(who)));
}
