namespace Vellmarch.Client.Lobby.Units;

public sealed partial class EditTeamPage
{
    private const int Columns = 10;
    private const float CellWidth = 118, CellHeight = 118, RowHeight = 238;

    private TeamRow row = null!;
    private SecondTabSwitcher teams = null!;
    private ChoiceRow<Chip> kinds = null!;
    private EnamelButton takeOut = null!;
    private CompanyList units = null!;
    private TeamGreeting greeting = null!;

    protected override void Build()
    {
        base.Build();
        Head.Caption = "Teams";
        Children.Add(new Widget
        {
            Name = "kinds", Size = Vector2.Zero, Parts = { Anchor.Upright(top: 104) },
            Children =
            {
                (kinds = new ChoiceRow<Chip>(150, 40, [.. TeamKind.All.Select(static kind => $"Teams_{kind.Word}")])
                {
                    Chosen = place => Show(TeamKind.All[place]), Position = new Vector2(308, 0),
                }),
            },
        });
        Children.Add(greeting = new TeamGreeting { Position = new Vector2(-234, 0), Parts = { Anchor.Upright(top: 98) } });
        Children.Add(new PaperPanel
        {
            Name = "team", Touchable = true, Width = 1232, Height = RowHeight, Parts = { Anchor.Upright(top: Frame.Top) },
            Children =
            {
                (row = new TeamRow { Name = "places", Pressed = ChoosePlace, Position = new Vector2(0, 0) }),
                (teams = new SecondTabSwitcher
                {
                    Name = "team tabs", Strips = { row }, Position = new Vector2(468, 46),
                    Chosen = _ => ShowTeam(),
                }),
                new ChoiceRow<Chip>(74, 30, UnitFacts.Views)
                {
                    Name = "views", Chosen = view => row.View = (TeamView)view, Position = new Vector2(348, -6),
                },
                (takeOut = new PaperButton
                {
                    Name = "take out", Caption = "Choose_nobody", Width = 200, Height = 52, Position = new Vector2(468, -62),
                    Clicked = TakeOut,
                }),
            },
        });
        Children.Add(units = new CompanyList(
            this, Frame.Below(RowHeight + 14), new(CellWidth, CellHeight, Columns), MakeCard,
            (card, who, _) => card.Show(who, new(units.Duty(who))))
        {
            Pressed = Press,
        });
    }

    private UnitsCard MakeCard(Action press)
    {
        UnitsCard card = new() { Width = 106, Height = 110, Clicked = press };
        row.TakesFrom(card);
        return card;
    }
}
