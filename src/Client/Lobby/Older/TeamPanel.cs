namespace Vellmarch.Client.Lobby.Older;

/// <summary>The selected team, or all units that can join it, for the older lobby.</summary>
public sealed class TeamPanel : OlderPanel
{
    private const int Everybody = 1;
    private const float Inside = 728;

    private ChoiceRow<Chip> tabs = null!;
    private Label count = null!;
    private RecordList<ShownUnit, UnitInfo> units = null!;

    public TeamPanel()
    {
        Parts.Add(new Follows(Topic.Account, ListUnits));
        Parts.Add(new Follows(Topic.Teams, FollowTeams));
    }

    public override string URL => "/olderteampanel/";

    public static void Open() => Open<TeamPanel>();

    protected override Panel BuildWindow() => new PaperPanel
    {
        Name = "units", Width = Inside + 64, Parts = { Frame.Fill() },
        Children =
        {
            Frame.AtTop(
                tabs = new ChoiceRow<Chip>(140, 36, "Unit_inTeam", "Library")
                {
                    Name = "tabs", Chosen = Choose, Position = new Vector2(-Inside / 2, 190),
                },
                count = new Label
                {
                    Name = "count", Style = Lettering.Strong, Pivot = Pivot.Right, Position = new Vector2(Inside / 2, 190),
                },
                CloseKey(Inside / 2 + 68, 196)),
            (units = new(new(Inside, 102), MakeLine, static (line, who) => line.Show(who))
            {
                Name = "lines", Width = Inside + 18, Ground = Palette.Cream, Position = new Vector2(9, 0),
                Parts = { Frame.Fill(above: 64, below: 22) },
            }),
        },
    };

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
        // Keeps the long list at its scroll position; only the keys change.
        if (tabs.Current == Everybody)
            units.Refresh();
        else
            ListUnits();
    }
}
