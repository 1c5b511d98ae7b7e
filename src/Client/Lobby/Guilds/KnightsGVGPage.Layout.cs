using Vellmarch.Client.Castles;

namespace Vellmarch.Client.Lobby.Guilds;

public sealed partial class KnightsGVGPage
{
    private const float Inside = ListAndSheet.TextWidth;

    private readonly WarTeamKey[] teams = [.. Enumerable.Range(0, 3).Select(static place => new WarTeamKey(place, Inside)
    {
        Position = new Vector2(0, 108 - place * 92),
    })];
    private LandModel banner = null!;
    private ValueRow when = null!;
    private EnamelButton results = null!, change = null!, start = null!;

    protected override void Build()
    {
        Depth = 12;
        Children.Add(new LacquerPanel
        {
            Name = "war", Width = ListAndSheet.ListWidth, Position = new Vector2(ListAndSheet.ListX, 0),
            Parts = { SectionPage.Frame.Fill() },
            Children =
            {
                (banner = new LandModel { Name = "land", Width = 640, Height = 340, Pitch = 30, Position = new Vector2(0, -4) }),
                SectionPage.AtTop(new Label
                {
                    Caption = "War_title", Style = Lettering.Heading.At(28).In(Palette.Gleam).Outlined(), Pivot = Pivot.Left,
                    Position = new Vector2(-340, 188),
                }),
                SectionPage.AtFoot(
                    when = new ValueRow
                    {
                        Name = "when", Icon = "ClockOutline", IsOnLacquer = true, Width = 280, Height = 34,
                        Position = new Vector2(-200, -182),
                    },
                    results = new TealButton
                    {
                        Name = "results", Caption = "War_results", Icon = "Podium", Width = 172, Height = 50,
                        Position = new Vector2(254, -180),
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
                    change = new TealButton
                    {
                        Name = "change teams", Caption = "War_change", Width = 170,
                        Position = new Vector2(85 - Inside / 2, SectionPage.Frame.FootLine),
                    },
                    start = new GoldButton
                    {
                        Name = "to the castles", Caption = "War_go", Icon = "Castle", Width = 236,
                        Position = new Vector2(Inside / 2 - 118, SectionPage.Frame.FootLine),
                    }),
            },
        });
    }
}
