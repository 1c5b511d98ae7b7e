namespace Vellmarch.Client.Lobby.Older;

/// <summary>The selected team, or all units that can join it, for the older lobby.</summary>
public sealed class TeamPanel : OlderPanel
{
    private const int Everybody = 1;
    private const float BarRoom = 18, TabLine = 254;

    private ChoiceRow<Chip> tabs = null!;
    private Label count = null!;
    private RecordList<ShownUnit, UnitInfo> units = null!;

    public override string URL => "/olderteampanel/";

    public static void Open() => Open<TeamPanel>();

    protected override void Build()
    {
        base.Build();
        Parts.Add(new Follows(Topic.Account, ListUnits));
        Parts.Add(new Follows(Topic.Teams, FollowTeams));
        Head.Caption = "Older_team";
        Children.Add(new LacquerPanel
        {
            Name = "units", Width = SheetWidth, Parts = { Frame.Fill() },
            Children =
            {
                Frame.AtTop(
                    tabs = new ChoiceRow<Chip>(150, 38, "Unit_inTeam", "Library")
                    {
                        Name = "tabs", Chosen = Choose, Position = new Vector2(-UnitInfo.LineWidth, TabLine),
                    },
                    count = new Label
                    {
                        Name = "count", Style = Lettering.Strong.In(Palette.Mist), Pivot = Pivot.Right,
                        Position = new Vector2(UnitInfo.LineWidth - 8, TabLine),
                    }),
                (units = new(
                    new(UnitInfo.LineWidth + 4, UnitInfo.LineHeight + 6, PerLine: 2), MakeLine, static (line, who) => line.Show(who))
                {
                    Name = "lines", Width = 2 * (UnitInfo.LineWidth + 4) + BarRoom, Ground = Palette.Petrol,
                    Position = new Vector2(BarRoom / 2, 0), Parts = { Frame.Fill(above: 64, below: 18) },
                }),
            },
        });
    }

    private UnitInfo MakeLine()
    {
        UnitInfo line = new();
        line.Clicked = () =>
        {
            ButtonSFX.Open();
            UnitDetailInfo.Open(units.RecordOf(line), [.. units.Records.Select(static who => who.Id)]);
        };
        return line;
    }

    private void Choose(int tab)
    {
        ButtonSFX.Switch();
        ListUnits();
    }

    private void ListUnits()
    {
        if (ClientData.instance.userData is not { } account)
            return;
        bool isAll = tabs.Current == Everybody;
        IEnumerable<int> shown = isAll ? (account.units ?? []).Select(static unit => unit.id)
            : TeamKind.Quests[account, UserDataObject.Selected].Front;
        units.Records = [.. shown.Select(ShownUnit.Own).OfType<ShownUnit>()];
        count.Text = Caption.Get("Unit_place", $"{units.Records.Count}", $"{(isAll ? account.unitCap : UserDataObject.TeamPlaces)}");
    }

    private void FollowTeams()
    {
        // Keeps the long list at its scroll position; only the buttons change.
        if (tabs.Current == Everybody)
            units.Refresh();
        else
            ListUnits();
    }
}
