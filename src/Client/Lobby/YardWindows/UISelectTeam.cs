using Vellmarch.Client.Lobby.Units;
using Vellmarch.Client.Stories.Lessons;

namespace Vellmarch.Client.Lobby.YardWindows;

/// <summary>
/// The player's teams, in the yard. A press on a place opens the choice of its unit, or puts the unit there that was given.
/// </summary>
public sealed class UISelectTeam : YardPanel
{
    private const float RowHeight = 238, BarRoom = 18;

    private ShownUnit? joins;
    private TeamRow row = null!;
    private SecondTabSwitcher tabs = null!;
    private RecordList<int, TeamSlip> teams = null!;

    public override string URL => "/teamselector/";

    public static void Open() => Open(null);

    /// <param name="joins">The unit to put into a team; null to choose a unit for each place.</param>
    public static void Open(ShownUnit? joins) => Open<UISelectTeam>(panel =>
    {
        panel.joins = joins;
        panel.Head.Note = joins is null ? Caption.Get("Team_hint") : Caption.Get("Team_where", joins.Name);
    });

    public override void OnOpen(string[] param)
    {
        tabs.Count = row.TeamCount;
        tabs.Show(ClientData.instance.userData is { } account ? TeamKind.Quests.Read(account).Current : 0);
        teams.ScrollTo(0);
        base.OnOpen(param);
        // The lesson says to choose a place, and then somebody for it.
        if (joins is null)
            Teacher.Explain("OpenTeams", this);
    }

    protected override void Build()
    {
        base.Build();
        Parts.Add(new Follows(Topic.Account | Topic.Teams, () => teams.InPlace(ListTeams)));
        Head.Caption = "Teams";
        row = new TeamRow { Name = "places", Pressed = Press };
        PropertyKey property = null!;
        property = new PropertyKey { Position = new Vector2(465, -44), Changed = () => row.Tell(property.TextFor) };
        property.Follow("HP");
        row.Tell(property.TextFor);
        Children.Add(new PaperPanel
        {
            Name = "team", Touchable = true, Width = SheetWidth, Height = RowHeight, Parts = { Anchor.Upright(top: Frame.Top) },
            Children =
            {
                row, (tabs = new SecondTabSwitcher { Name = "team tabs", Strips = { row }, Position = new Vector2(468, 30) }), property,
            },
        });
        SheetFrame below = Frame.Below(RowHeight + 14);
        Children.Add(new LacquerPanel
        {
            Name = "all teams", Width = SheetWidth, Parts = { below.Fill() },
            Children =
            {
                (teams = new(
                    new(TeamSlip.SlipWidth + 4, TeamSlip.SlipHeight + 6, PerLine: 2), MakeSlip, static (slip, team) => slip.Show(team))
                {
                    Name = "teams", Width = 2 * (TeamSlip.SlipWidth + 4) + BarRoom, Ground = Palette.Petrol,
                    Position = new Vector2(BarRoom / 2, 0), Parts = { below.Fill(above: 18, below: 18) },
                }),
            },
        });
    }

    private TeamSlip MakeSlip()
    {
        TeamSlip slip = new();
        slip.Clicked = () => tabs.SetTeamIdx(teams.RecordOf(slip));
        return slip;
    }

    private void ListTeams() => teams.Records = [.. Enumerable.Range(0, ClientData.instance.userData?.teamCap ?? 0)];

    private void Press(int place)
    {
        ButtonSFX.Ok();
        if (joins is not null)
            Companions.Put(TeamKind.Quests, joins, place);
        else
            SelectListPage.Open(Purposes.Place(TeamKind.Quests, place));
    }
}
