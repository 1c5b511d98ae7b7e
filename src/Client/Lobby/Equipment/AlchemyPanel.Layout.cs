namespace Vellmarch.Client.Lobby.Equipment;

public sealed partial class AlchemyPanel
{
    private const float SmallCell = 60;
    private const int PerRow = 7;

    private ChoiceRow<Tab> tabs = null!;
    private Chooser<Thing, ThingCell> candidates = null!;
    private Furnace furnace = null!;
    private RecordList<Thing, ThingCard> selected = null!;
    private Label summaryAlchemyPointLabel = null!, places = null!, hint = null!;
    private EnamelButton light = null!, clear = null!;

    protected override void Build()
    {
        base.Build();
        Children.Add(candidates = new(Frame, ThingCell.InList, static press => new ThingCell { Clicked = press }, FillCell)
        {
            NameOf = static thing => thing.Title, Pressed = Press, Position = new Vector2(ListAndSheet.ListX, 0),
        });
        candidates.Head.Offer(order: true, filter: false);
        candidates.Head.Order.Clicked = ChooseOrder;
        Children.Add(Frame.Above(tabs = new ChoiceRow<Tab>(134, 44, "Bag_skills", "Bag_items", "Bag_weapons")
        {
            Name = "tabs", Pivot = Pivot.Right, Position = new Vector2(102, 21), Current = Skills, Chosen = _ => List(),
        }));
        Children.Add(new LacquerPanel
        {
            Name = "furnace", Width = ListAndSheet.SheetWidth, Position = new Vector2(ListAndSheet.SheetX, 0), Parts = { Frame.Fill() },
            Children =
            {
                AtTop(
                    furnace = new Furnace
                    {
                        Name = "stove", Touchable = true, Position = new Vector2(-84, 104),
                        Parts = { new Explains(WhatComes) },
                    },
                    new Label
                    {
                        Name = "head", Caption = "Furnace_heat", Style = Lettering.Subheading.In(Palette.Mist),
                        Position = new Vector2(134, 128),
                    },
                    summaryAlchemyPointLabel = new Label
                    {
                        Name = "heat", Style = Lettering.PageTitle.At(46), Width = 150, Align = new Vector2(0.5f, 0.5f),
                        Position = new Vector2(134, 84),
                    },
                    places = new Label { Name = "places", Style = Lettering.Label.In(Palette.Mist), Position = new Vector2(134, 42) },
                    hint = new Label
                    {
                        Name = "hint", Style = Lettering.Label.In(Palette.Gleam), Width = 176, Align = new Vector2(0.5f, 0.5f),
                        Position = new Vector2(134, 18),
                    }),
                new Well
                {
                    Name = "tray", IsDark = true, Width = PerRow * SmallCell + 20,
                    Parts = { Anchor.Upright(SheetTop + 242, SheetFoot + 76) },
                },
                (selected = new(new(SmallCell, SmallCell, PerRow), MakeSmall, static (card, thing) => card.Show(thing))
                {
                    Name = "materials", Width = PerRow * SmallCell + 18, Ground = Palette.Night, Position = new Vector2(3, 0),
                    Empty = { Caption = "Furnace_empty" },
                    Parts = { Anchor.Upright(SheetTop + 246, SheetFoot + 80) },
                }),
                AtFoot(
                    clear = new TealButton
                    {
                        Name = "clear", Caption = "Furnace_clear", Icon = "TrayRemove", Width = 172, Height = 54,
                        Position = new Vector2(-128, Frame.FootLine), Clicked = Clear,
                    },
                    light = new GoldButton
                    {
                        Name = "light", Caption = "Furnace_light", Icon = "Fire", Width = 240, Height = 54,
                        Position = new Vector2(94, Frame.FootLine), Clicked = AskToLight,
                    }),
            },
        });
    }

    private void FillCell(ThingCell cell, Thing thing, bool isChosen)
    {
        cell.Show(thing, isPicked: PlaceOf(thing) >= 0);
        cell.Card.Heat = HeatOf(thing);
    }

    private ThingCard MakeSmall()
    {
        ThingCard card = new() { Width = SmallCell - 8, Height = SmallCell - 8, TakesBack = true };
        card.Clicked = () => Press(selected.RecordOf(card));
        return card;
    }
}
