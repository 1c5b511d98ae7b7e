using Vellmarch.Client.Lobby.Units;

namespace Vellmarch.Client.Lobby.Older;

/// <summary>
/// The player's teams, for the older lobby. A press on a place opens the choice of its unit, or puts the unit there that was given.
/// </summary>
public sealed class UISelectTeam : OlderPanel
{
    private const float Inside = 1180;

    private ShownUnit? joins;
    private Label hint = null!;
    private SecondTabSwitcher teams = null!;

    public override string URL => "/teamselector/";

    public static void Open() => Open(null);

    /// <param name="joins">The unit to put into a team; null to choose a unit for each place.</param>
    public static void Open(ShownUnit? joins) => Open<UISelectTeam>(panel =>
    {
        panel.joins = joins;
        panel.hint.Text = joins is null ? Caption.Get("Team_hint") : Caption.Get("Team_where", joins.Name);
    });

    public override void OnOpen(string[] param)
    {
        teams.Show(ClientData.instance.userData is { } account ? TeamKind.Quests.Read(account).Current : 0);
        base.OnOpen(param);
    }

    protected override Panel BuildWindow()
    {
        TeamRow row = new() { Name = "places", Pressed = Press, Position = new Vector2(0, -28) };
        return new PaperPanel
        {
            Name = "team", Width = Inside + 52, Height = 300,
            Children =
            {
                (hint = new Label
                {
                    Name = "hint", Style = Lettering.Heading, Pivot = Pivot.Left, Position = new Vector2(-Inside / 2, 112),
                }),
                CloseKey(Inside / 2 - 14, 108),
                row,
                (teams = new SecondTabSwitcher { Name = "team tabs", Strips = { row }, Position = new Vector2(468, -28) }),
            },
        };
    }

    private void Press(int place)
    {
        ButtonSFX.Ok();
        if (joins is not null)
            Companions.Put(TeamKind.Quests, joins, place);
        else
            SelectListPage.Open(Purposes.Place(TeamKind.Quests, place));
    }
}
