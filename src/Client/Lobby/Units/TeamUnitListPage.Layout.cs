namespace Vellmarch.Client.Lobby.Units;

public sealed partial class TeamUnitListPage
{
    private const int MostLarge = 8;
    private const float Gap = 12;

    /// <summary>The cards of a usual company, and the larger ones of a company that just sets out.</summary>
    private static readonly RecordCells usual = new(136, 176, PerLine: 5), large = new(170, 221, PerLine: 4);

    private CompanyList units = null!;
    private UnitSheet sheet = null!;
    private JoinKey join = null!;

    protected override void Build()
    {
        base.Build();
        Head.TitleRoom = 220;
        Children.Add(units = new CompanyList(
            this, Frame, usual, static press => new UnitsCard { Shows = UnitSigns.Lock, Clicked = press }, Fill)
        {
            Position = new Vector2(-252, 0), Changed = ShowChoice, ClickedTwice = ShowDetails,
        });
        Children.Add(new Widget
        {
            Name = "keys", Size = Vector2.Zero, Parts = { Anchor.Upright(top: 110) },
            Children =
            {
                new BuyCapButton { Name = "room for units", type = BuyCapButton.CapType.Unit, Position = new Vector2(-236, 0) },
                Key<TealButton>("teams", "Teams", "AccountGroup", 210, 116, OpenTeams),
                Key<PaperButton>("locks", "Choose_locksDo", "Lock", 150, 306, static () => Open(Purposes.Locks)),
                Key<PaperButton>("dismiss", "Unit_dismiss", "HomeExportOutline", 220, 504, static () => Open(Purposes.Dismissal)),
            },
        });
        Children.Add(sheet = new UnitSheet(Frame) { Position = new Vector2(384, 0), Parts = { Frame.Fill() } });
        sheet.Children.Add(AtFoot(
            new GoldButton
            {
                Name = "details", Caption = "Unit_details", Width = 230, Height = 56, Position = new Vector2(-98, -184),
                Clicked = ShowDetails,
            },
            join = new JoinKey { Enamel = Enamel.Teal, Width = 180, Height = 56, Position = new Vector2(118, -184) }));
    }

    private void Fill(UnitsCard card, ShownUnit who, bool isChosen)
    {
        (card.Width, card.Height) = (units.List.Cells.Width - Gap, units.List.Cells.Height - Gap);
        card.Show(who, new(units.Duty(who), isChosen));
    }

    private static T Key<T>(string name, string caption, string icon, float width, float x, Action clicked) where T : EnamelButton, new() =>
        new()
        {
            Name = name, Caption = caption, Icon = icon, Width = width, Height = Measures.SmallButton, Position = new Vector2(x, 0),
            Clicked = clicked,
        };
}
