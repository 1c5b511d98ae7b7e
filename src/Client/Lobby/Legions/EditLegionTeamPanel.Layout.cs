using Vellmarch.Client.Lobby.Units;

namespace Vellmarch.Client.Lobby.Legions;

public sealed partial class EditLegionTeamPanel
{
    private const float PeopleWidth = 716, TroopsWidth = 380, TabWidth = 172, MemberStep = 108, Inside = 330, PeopleInside = 644;

    private static readonly SheetFrame Frame = LegionPanel.Frame.Below(44);

    private readonly UnitsCard[] memberUnitsCards = new UnitsCard[Members];

    private ChoiceRow<Tab> legions = null!;
    private CommanderPlace leader = null!, adviser = null!;
    private CorpsBuffStatusPanel corpsBuffStatusPanel = null!;
    private ValueRow corpsCountLabel = null!, corpsCostLabel = null!;
    private Label powerLabel = null!, formationName = null!;
    private FormationField field = null!;
    private ReserveLabel reserves = null!;
    private GoldButton place = null!;
    private Ribbon away = null!;

    private void Build()
    {
        Size = Vector2.Zero;
        Parts.Add(new Follows(Topic.Account | Topic.Teams, Setup));
        DraggingUnitCard dragged = new() { Dropped = static (_, from, to) => Drop(from, to) };
        for (int i = 0; i < Members; i++)
            memberUnitsCards[i] = new UnitsCard
            {
                Width = 100, Height = 132, Position = new Vector2((i - (Members - 1) / 2f) * MemberStep, -76),
            };
        leader = new CommanderPlace
        {
            Name = "leader", Caption = "Legion_leader", NobodyYet = "Legion_noCommander", Position = new Vector2(-168, 170),
        };
        adviser = new CommanderPlace { Name = "adviser", Caption = "Legion_adviser", Position = new Vector2(176, 170) };
        foreach ((int at, UnitsCard card) in ((UnitsCard[])[leader.Card, adviser.Card, .. memberUnitsCards]).Index())
        {
            card.Clicked = () => ChooseFor(at);
            dragged.TakesFrom(card, () => IsHome ? card.Who : null, at);
            DraggingUnitCard.PutsTo(card, at);
        }
        Children.Add(Frame.Above(legions = new ChoiceRow<Tab>(
            TabWidth, 44, [.. Enumerable.Range(0, UserDataObject.Legions).Select(static i => $"Legion_TeamName_{i}")])
        {
            Name = "tabs", Position = new Vector2(LegionPanel.SheetLeft + 16, 22), Chosen = static team =>
                TeamCommits.Select(TeamKind.Legion, team),
        }));
        Children.Add(new PaperPanel
        {
            Name = "people", Width = PeopleWidth, Position = new Vector2(LegionPanel.SheetLeft + PeopleWidth / 2, 0), Touchable = true,
            Parts = { Frame.Fill() },
            Children =
            {
                Frame.Spread(
                    0,
                    leader, adviser,
                    new Rule { Width = PeopleInside, Position = new Vector2(0, 62) },
                    Title("Legion_members", 24),
                    away = new Ribbon { Name = "at war", Caption = "Legion_staysAsIs", Height = 30, Position = new Vector2(150, 24) },
                    new Widget { Name = "members", Size = Vector2.Zero, Children = { memberUnitsCards } },
                    Title("Legion_buffs", -174),
                    corpsBuffStatusPanel = new CorpsBuffStatusPanel
                    {
                        Name = "buffs", Width = PeopleInside, Position = new Vector2(0, -222),
                    }),
            },
        });
        Children.Add(new LacquerPanel
        {
            Name = "troops of the legion", Width = TroopsWidth, Position = new Vector2(LegionPanel.SheetRight - TroopsWidth / 2, 0),
            Touchable = true,
            Parts = { Frame.Fill() },
            Children =
            {
                Frame.AtTop(
                    new IconLabel
                    {
                        Icon = "Heart", Caption = "Legion_power", Style = Lettering.Subheading.In(Palette.Mist), IconColor = Palette.Coral,
                        Pivot = Pivot.Left, Position = new Vector2(-Inside / 2, 250),
                    },
                    powerLabel = new Label
                    {
                        Name = "power", Style = Lettering.PageTitle.At(32), Pivot = Pivot.Right, Position = new Vector2(Inside / 2, 250),
                    },
                    corpsCountLabel = Row("count", "AccountGroup", "Legion_troops", 212),
                    corpsCostLabel = Row("cost", "Bugle", "Legion_costOfMarch", 180),
                    new Rule { IsBright = true, Width = Inside, Position = new Vector2(0, 154) },
                    field = new FormationField { Name = "field", Width = Inside + 14, Height = 250, Position = new Vector2(0, 26) },
                    formationName = new Label
                    {
                        Name = "formation", Style = Lettering.Button.In(Palette.Gleam), Position = new Vector2(0, -114),
                    },
                    reserves = new ReserveLabel
                    {
                        Style = Lettering.Label.In(Palette.Mist), IconColor = Palette.Brass, Position = new Vector2(0, -140),
                    }),
                Frame.AtFoot(place = new GoldButton
                {
                    Name = "place troops", Caption = "Legion_place", Icon = "ViewGrid", Width = Inside,
                    Position = new Vector2(0, Frame.FootLine),
                    Clicked = () => Placing?.Invoke(legions.Current),
                }),
            },
        });
        Children.Add(dragged);
    }

    private static Label Title(string caption, float y) => new()
    {
        Caption = caption, Style = Lettering.Subheading, Pivot = Pivot.Left, Position = new Vector2(-PeopleInside / 2, y),
    };

    private static ValueRow Row(string name, string icon, string caption, float y) => new()
    {
        Name = name, Icon = icon, Caption = caption, IsOnLacquer = true, Width = Inside, Height = 30, Position = new Vector2(0, y),
    };
}
