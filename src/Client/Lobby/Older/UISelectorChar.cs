using Vellmarch.Client.Lobby.Units;

namespace Vellmarch.Client.Lobby.Older;

/// <summary>The list of the player's units, for the older lobby.</summary>
public sealed class UISelectorChar : OlderPanel
{
    private const int Columns = 9;

    private CompanyList units = null!;

    public override string URL => "/unitselector/";

    public static void Open() => Open<UISelectorChar>();

    protected override void Build()
    {
        base.Build();
        Head.Caption = "Place_units";
        Children.Add(units = new CompanyList(
            this, Frame, new(134, 174, Columns), static press => new UnitsCard { Shows = UnitSigns.Lock, Clicked = press },
            (card, who, _) => card.Show(who, new(units.Duty(who))))
        {
            Pressed = ShowUnitInfo,
        });
        Parts.Add(new Follows(Topic.Account | Topic.Teams, () => units.List.InPlace(units.Reload)));
    }

    private void ShowUnitInfo(ShownUnit who) => UIStatusView.Open(who, units.Ids);
}
