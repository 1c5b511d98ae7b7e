using Vellmarch.Client.Lobby.Units;

namespace Vellmarch.Client.Lobby.Older;

/// <summary>The list of the player's units, for the older lobby.</summary>
public sealed class UISelectorChar : OlderPanel
{
    private const int Columns = 9;

    private CompanyList units = null!;
    private ChoiceRow<Chip> views = null!;

    public override string URL => "/unitselector/";

    public static void Open() => Open<UISelectorChar>();

    protected override void Build()
    {
        base.Build();
        Head.Caption = "Place_units";
        Children.Add(new Widget
        {
            Name = "views", Size = Vector2.Zero, Parts = { Anchor.Upright(top: 104) },
            Children =
            {
                (views = new ChoiceRow<Chip>(110, 38, UnitFacts.Views)
                {
                    Pivot = Pivot.Right, Position = new Vector2(SheetWidth / 2, 0), Chosen = _ => units.List.Refresh(),
                }),
            },
        });
        Children.Add(units = new CompanyList(this, Frame, new(134, 174, Columns), MakeCard, Fill) { Pressed = ShowUnitInfo });
        Parts.Add(new Follows(Topic.Account | Topic.Teams, () => units.List.InPlace(units.Reload)));
    }

    private static UnitsCard MakeCard(Action press)
    {
        UnitsCard card = new() { Shows = UnitSigns.Lock, Clicked = press };
        card.Children.Add(new UnitFacts(card));
        return card;
    }

    private void Fill(UnitsCard card, ShownUnit who, bool isChosen)
    {
        card.Show(who, new(units.Duty(who)));
        card.Object.GetBelow<UnitFacts>(hiddenToo: true)!.Show(who, (TeamView)views.Current);
    }

    private void ShowUnitInfo(ShownUnit who) => UIStatusView.Open(who, units.Ids);
}
