using Vellmarch.Client.Lobby.Equipment;

namespace Vellmarch.Client.Lobby.Units;

public sealed partial class SelectListPage
{
    private const int Columns = 5, FacesPerRow = 5;
    private const float CellWidth = 146, CellHeight = 178, PaneWidth = 424, Inside = 372, RowHeight = 30, PaneFoot = 90, BesideArrow = 110,
        FigureHeight = 460;

    private const float HeadWidth = 600, WideHead = 1000;

    private readonly ChangeRow[] changes = new ChangeRow[Abilities.Basic.Length];
    private readonly GoodsIcon[] itemCards = new GoodsIcon[3];
    private MyUnitSprite figure = null!;
    private CompanyList units = null!;
    private RecordList<ShownUnit, GoodsFrame> leaving = null!;
    private Widget keys = null!, one = null!, many = null!, worth = null!, arrow = null!;
    private PortraitCard now = null!, then = null!;
    private WeaponChanges arms = null!;
    private Label hint = null!, count = null!, sum = null!;
    private EnamelButton act = null!, other = null!;

    protected override void Build()
    {
        base.Build();
        for (int i = 0; i < itemCards.Length; i++)
            itemCards[i] = new GoodsIcon { Name = $"item {i}", Width = 48, Height = 48, Position = new Vector2(472 + i * 58, 0) };
        Children.Add(new Widget { Name = "items", Size = Vector2.Zero, Parts = { Anchor.Upright(top: 102) }, Children = { itemCards } });
        for (int i = 0; i < changes.Length; i++)
            changes[i] = new ChangeRow
            {
                Width = Inside, Height = RowHeight, IsStriped = i % 2 == 0, Position = new Vector2(0, 36 - i * RowHeight),
            };
        Children.Add(units = new CompanyList(this, Frame, new(CellWidth, CellHeight, Columns), MakeCard, Fill)
        {
            Changed = ShowChoice, ClickedTwice = () => Press(purpose.Act), Position = new Vector2(-224, 0),
        });
        Children.Add(keys = new Widget
        {
            Name = "keys", Size = Vector2.Zero, Parts = { Anchor.Upright(top: 104) },
            Children =
            {
                new PaperButton
                {
                    Name = "locks", Caption = "Choose_locksDo", Icon = "Lock", Width = 150, Height = Measures.SmallButton,
                    Position = new Vector2(306, 0), Clicked = () => Interrupt(Purposes.Locks),
                },
                new PaperButton
                {
                    Name = "dismiss", Caption = "Unit_dismiss", Icon = "HomeExportOutline", Width = 220, Height = Measures.SmallButton,
                    Position = new Vector2(504, 0), Clicked = () => Interrupt(Purposes.Dismissal),
                },
            },
        });
        Children.Add(new PaperPanel
        {
            Name = "purpose", Touchable = true, Width = PaneWidth, Position = new Vector2(404, 0), Parts = { Frame.Fill() },
            Children =
            {
                (one = Frame.Spread(PaneFoot,
                [
                    now = new PortraitCard
                    {
                        Name = "now", Touchable = false, EmptyText = Label.TextOf("Choose_nobody") ?? "",
                        Position = new Vector2(-BesideArrow, 166),
                    },
                    arrow = new Sprite
                    {
                        SpriteName = "icon.ArrowRightThick", Color = Palette.Bronze, Width = 40, Height = 40,
                        Position = new Vector2(0, 166),
                    },
                    then = new PortraitCard
                    {
                        Name = "then", Touchable = false, EmptyText = Label.TextOf("Choose_who") ?? "",
                        Position = new Vector2(BesideArrow, 166),
                    },
                    hint = new Label
                    {
                        Name = "hint", Style = Lettering.Label, Width = Inside, Align = new Vector2(0.5f, 0.5f),
                        Position = new Vector2(0, 71),
                    },
                    arms = new WeaponChanges(Inside) { Name = "arms", Height = 270, Position = new Vector2(0, -63) }, .. changes,
                ])),
                (many = new Widget
                {
                    Name = "many", Size = Vector2.Zero, Parts = { Anchor.Upright() },
                    Children =
                    {
                        Frame.AtTop(
                            count = new Label
                            {
                                Name = "count", Style = Lettering.Heading, Pivot = Pivot.Left, Position = new Vector2(-Inside / 2, 244),
                            },
                            new Rule { Width = Inside, Position = new Vector2(0, 218) }),
                        (leaving = new(new(72, 74, FacesPerRow), MakeFace, static (face, who) => face.ShowGoods(Goods.Unit(who.Id)))
                        {
                            Name = "leaving", Width = Inside + 12, Ground = Palette.Cream, Position = new Vector2(6, 0),
                            Parts = { Frame.Fill(above: 84, below: 196) },
                            Empty = { Caption = "Choose_noneYet", Style = Lettering.Strong.In(Palette.Umber) },
                        }),
                        (worth = Frame.AtFoot(
                            new Well { Width = Inside, Height = 50, Position = new Vector2(0, -120) },
                            new Label
                            {
                                Caption = "Choose_brings", Style = Lettering.Strong, Pivot = Pivot.Left,
                                Position = new Vector2(14 - Inside / 2, -120),
                            },
                            new ConsumeIcon { type = "karma", Position = new Vector2(Inside / 2 - 104, -120) },
                            sum = new Label
                            {
                                Name = "sum", Style = Lettering.Number, Pivot = Pivot.Right, Position = new Vector2(Inside / 2 - 14, -120),
                            })),
                    },
                }),
                Frame.AtFoot(
                    figure = new MyUnitSprite { Name = "figure", Position = new Vector2(0, 12) },
                    other = new EnamelButton
                    {
                        Name = "other", Width = 130, Position = new Vector2(-121, Frame.FootLine), Clicked = () => Press(purpose.Other),
                    },
                    act = new EnamelButton { Name = "act", Clicked = () => Press(purpose.Act) }),
            },
        });
    }

    private static void ShowKey(EnamelButton key, PurposeKey? what)
    {
        key.SetShown(what is not null);
        if (what is not null)
            (key.Caption, key.Icon, key.Enamel) = (what.Caption, what.Icon, what.Enamel);
    }

    /// <summary>Creates a card. Some purposes ask before a unit is chosen.</summary>
    private UnitsCard MakeCard(Action press)
    {
        UnitsCard card = new();
        card.Clicked = () =>
        {
            if (!Pointer.IsSecondClick && card.Who is { } asked && !units.Chosen.Any(one => one.Id == asked.Id))
                purpose.AskFirst(asked, () => Press(asked.Id));
            else
                press();
        };
        return card;
    }

    /// <summary>Creates the face of a chosen unit. A press cancels that choice.</summary>
    private GoodsFrame MakeFace()
    {
        GoodsFrame face = new() { Width = 64, Height = 64, TakesBack = true };
        face.Clicked = () => units.Press(leaving.RecordOf(face));
        return face;
    }
}
