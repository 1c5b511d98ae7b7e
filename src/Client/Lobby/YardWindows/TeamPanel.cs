using Vellmarch.Client.Lobby.Home;

namespace Vellmarch.Client.Lobby.YardWindows;

/// <summary>
/// The selected team, or all units that can join it, in the yard. The list of the team leaves room for one of them, who greets the
/// player.
/// </summary>
public sealed class TeamPanel : YardPanel
{
    private const int Everybody = 1;
    private const float BarRoom = 18, TabLine = 258, HeadRoom = 56, Border = 24, TeamWidth = UnitInfo.LineWidth + BarRoom + 2 * Border;

    private ChoiceRow<Chip> tabs = null!;
    private Label count = null!;
    private Widget sheet = null!;
    private Portraits speaker = null!;
    private RecordList<ShownUnit, UnitInfo> team = null!, all = null!;
    private int greeter;

    public override string URL => "/olderteampanel/";

    public static void Open() => Open<TeamPanel>();

    protected override void Build()
    {
        base.Build();
        Parts.Add(new Follows(Topic.Account, () => all.InPlace(ListUnits)));
        Parts.Add(new Follows(Topic.Teams, FollowTeams));
        Head.Caption = "Yard_team";
        Children.Add(speaker = new Portraits
        {
            Name = "speaker", Width = 420, Height = 525, SpeechWidth = 270, SpeechPlace = new Vector2(-150, 190),
            Position = new Vector2(350, -60),
        });
        Children.Add(sheet = new LacquerPanel
        {
            Name = "units", Parts = { Frame.Fill() },
            Children =
            {
                Frame.AtTop(
                    tabs = new ChoiceRow<Chip>(150, 38, "Unit_inTeam", "Place_units") { Name = "tabs", Chosen = _ => ListUnits() },
                    count = new Label { Name = "count", Style = Lettering.Strong.In(Palette.Mist), Pivot = Pivot.Right }),
                (team = MakeList("team", columns: 1)), (all = MakeList("everybody", columns: 2)),
            },
        });
    }

    private RecordList<ShownUnit, UnitInfo> MakeList(string name, int columns)
    {
        RecordList<ShownUnit, UnitInfo> list = null!;
        return list = new(
            new(UnitInfo.LineWidth + 4, UnitInfo.LineHeight + 6, columns), MakeLine, static (line, who) => line.Show(who))
        {
            Name = name, Width = columns * (UnitInfo.LineWidth + 4) + BarRoom, Ground = Palette.Petrol,
            Position = new Vector2(BarRoom / 2, 0), Parts = { Frame.Fill(above: HeadRoom, below: 14) },
            Empty = { Caption = "Yard_teamEmpty" },
        };

        UnitInfo MakeLine()
        {
            UnitInfo line = new();
            line.Clicked = () => UnitDetailInfo.Open(list.RecordOf(line), [.. list.Records.Select(static who => who.Id)]);
            return line;
        }
    }

    private void ListUnits()
    {
        if (ClientData.instance.userData is not { } account)
            return;
        bool isAll = tabs.Current == Everybody;
        IReadOnlyList<int> members = TeamKind.Quests[account, UserDataObject.Selected].Front;
        RecordList<ShownUnit, UnitInfo> units = isAll ? all : team;
        units.Records = [.. (isAll ? (account.units ?? []).Select(static unit => unit.id) : members)
            .Select(ShownUnit.Own).OfType<ShownUnit>()];
        count.Text = Caption.Get("Unit_place", $"{units.Records.Count}", $"{(isAll ? account.unitCap : UserDataObject.TeamPlaces)}");
        ShowSheet(isAll);
        if (!members.Contains(greeter))
            Greet(members);
    }

    private void ShowSheet(bool isAll)
    {
        team.SetShown(!isAll);
        all.SetShown(isAll);
        speaker.SetShown(!isAll && team.Records.Count > 0);
        sheet.Width = isAll ? SheetWidth : TeamWidth;
        sheet.Position = new Vector2((sheet.Width - SheetWidth) / 2, 0);
        tabs.Position = new Vector2(Border - sheet.Width / 2, TabLine);
        count.Position = new Vector2(sheet.Width / 2 - Border - 8, TabLine);
    }

    /// <summary>Lets a member of the team greet the player, if one of them has something to say.</summary>
    private void Greet(IReadOnlyList<int> members)
    {
        string greeting = "";
        foreach (int member in members.OrderBy(static _ => Random.Shared.Next()))
        {
            (greeter, greeting) = (member, GreetingSpeaker.GetGreetingMsg(member));
            if (greeting != "")
                break;
        }
        speaker.SetupPortraits(greeter);
        speaker.SetupCharacterGossip(greeting);
    }

    private void FollowTeams()
    {
        // Keeps the long list at its scroll position; only the buttons change.
        if (tabs.Current == Everybody)
            all.Refresh();
        else
            ListUnits();
    }
}
