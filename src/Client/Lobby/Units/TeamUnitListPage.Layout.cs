namespace Vellmarch.Client.Lobby.Units;

public sealed partial class TeamUnitListPage
{
    private const int Columns = 5;
    private const float CellWidth = 136, CellHeight = 176;

    private CompanyList units = null!;
    private UnitSheet sheet = null!;
    private JoinKey join = null!;

    protected override void Build()
    {
        base.Build();
        Children.Add(units = new CompanyList(
            this, Frame, new(CellWidth, CellHeight, Columns), static press => new UnitsCard { Shows = UnitSigns.Lock, Clicked = press },
            (card, who, isChosen) => card.Show(who, new(units.Duty(who), isChosen)))
        {
            Position = new Vector2(-252, 0), Changed = ShowChoice,
        });
        Children.Add(new Widget
        {
            Name = "keys", Size = Vector2.Zero, Parts = { Anchor.Upright(top: 110) },
            Children =
            {
                new BuyCapButton { Name = "room for units", type = BuyCapButton.CapType.Unit, Position = new Vector2(-262, 0) },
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

    private static T Key<T>(string name, string caption, string icon, float width, float x, Action clicked) where T : EnamelButton, new() =>
        new()
        {
            Name = name, Caption = caption, Icon = icon, Width = width, Height = Measures.SmallButton, Position = new Vector2(x, 0),
            Clicked = clicked,
        };
}
