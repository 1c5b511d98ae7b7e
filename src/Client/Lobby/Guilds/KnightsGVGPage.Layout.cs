using Vellmarch.Client.Castles;
using Vellmarch.Client.Lobby.Home;
using Vellmarch.Shared.Rules;

namespace Vellmarch.Client.Lobby.Guilds;

public sealed partial class KnightsGVGPage
{
    private const float Inside = ListAndSheet.TextWidth;

    private readonly WarTeamKey[] teams = [.. Enumerable.Range(0, 3).Select(static place => new WarTeamKey(place, Inside)
    {
        Position = new Vector2(0, 108 - place * 92),
    })];
    private LandModel land = null!;
    private ActivityCard banner = null!;
    private EnamelButton start = null!;

    protected override void Build()
    {
        Depth = 12;
        Parts.Add(new Follows(Topic.Account, ShowTeams));
        Parts.Add(new Follows(Topic.Teams, ShowRests));
        for (int i = 0; i < teams.Length; i++)
        {
            int team = i;
            teams[i].Clicked = () => EditTeam(team);
        }
        Children.Add(new LacquerPanel
        {
            Name = "war", Width = ListAndSheet.ListWidth, Position = new Vector2(ListAndSheet.ListX, 0),
            Parts = { SectionPage.Frame.Fill() },
            Children =
            {
                (land = new LandModel { Name = "land", Width = 640, Height = 300, Pitch = 30, Position = new Vector2(0, 10) }),
                (banner = new ActivityCard { Name = "banner", Width = 640, Height = 300, Position = new Vector2(0, 10) }),
                SectionPage.AtTop(new Label
                {
                    Caption = "War_title", Style = Lettering.Heading.At(28).In(Palette.Gleam).Outlined(), Pivot = Pivot.Left,
                    Position = new Vector2(-340, 188),
                }),
                SectionPage.AtFoot(
                    new Label
                    {
                        Name = "what it brings", Style = Lettering.Label.In(Palette.Mist), Width = 470, Height = 60, Wraps = true,
                        Pivot = Pivot.Left, Align = new Vector2(0, 0.5f), Position = new Vector2(-340, -180),
                        Text = Caption.Get(
                            "War_brings", $"{CastlePay.Victory}", $"{CastlePay.Defeat}", $"{CastlePay.PaidWars}",
                            $"{CastlePay.PaidVictories}", $"{CastlePay.PointsForMore}", $"{CastlePay.MostMore}"),
                    },
                    new TealButton
                    {
                        Name = "results", Caption = "War_results", Icon = "Podium", Width = 172, Height = 50,
                        Position = new Vector2(254, -180), Clicked = OpenResults,
                    }),
            },
        });
        Children.Add(new PaperPanel
        {
            Name = "teams", Width = ListAndSheet.SheetWidth, Position = new Vector2(ListAndSheet.SheetX, 0),
            Parts = { SectionPage.Frame.Fill() },
            Children =
            {
                SectionPage.Frame.Spread(
                    90,
                    [
                        new Label
                        {
                            Caption = "War_teams", Style = Lettering.Heading, Pivot = Pivot.Left,
                            Position = new Vector2(-Inside / 2, 184),
                        },
                        .. teams,
                    ]),
                SectionPage.AtFoot(
                    new TealButton
                    {
                        Name = "change teams", Caption = "War_change", Width = 170,
                        Position = new Vector2(85 - Inside / 2, SectionPage.Frame.FootLine), Clicked = () => EditTeam(-1),
                    },
                    start = new GoldButton
                    {
                        Name = "to the castles", Caption = "War_go", Icon = "Castle", Width = 236,
                        Position = new Vector2(Inside / 2 - 118, SectionPage.Frame.FootLine), Clicked = StartGVG,
                    }),
            },
        });
    }
}
