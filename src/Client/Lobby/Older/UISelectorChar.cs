using Vellmarch.Client.Lobby.Units;

namespace Vellmarch.Client.Lobby.Older;

/// <summary>The list of the player's units, for the older lobby.</summary>
public sealed class UISelectorChar : OlderPanel
{
    private const int Columns = 7;

    private CompanyList units = null!;

    public UISelectorChar() => Parts.Add(new Follows(Topic.Account | Topic.Teams, units.Reload));

    public override string URL => "/unitselector/";

    public static void Open() => Open<UISelectorChar>();

    protected override Panel BuildWindow()
    {
        units = new CompanyList(
            this, CloseUpPage.Frame, new(136, 176, Columns), static press => new UnitsCard { Shows = UnitSigns.Lock, Clicked = press },
            (card, who, _) => card.Show(who, new(units.Duty(who))))
        {
            Pressed = ShowUnitInfo,
        };
        units.Children.Add(CloseUpPage.Frame.AtTop(CloseKey(units.Width / 2 + 36, 256)));
        return units;
    }

    private void ShowUnitInfo(ShownUnit who)
    {
        ButtonSFX.Open();
        UIStatusView.Open(who, units.Ids);
    }
}
