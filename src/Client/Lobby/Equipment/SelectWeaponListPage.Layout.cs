using Vellmarch.Client.Lobby.Units;

namespace Vellmarch.Client.Lobby.Equipment;

public sealed partial class SelectWeaponListPage
{
    private const float SmallCell = 67, KeyWidth = 132;

    private Chooser<Thing, ThingCell> weapons = null!;
    private ListRules rules = null!;
    private RecordList<Thing, ThingCard> counter = null!;
    private Label countLabel = null!, proceeds = null!, locked = null!;
    private TickRow rareToo = null!;
    private EnamelButton details = null!, sell = null!, @lock = null!, unlock = null!, all = null!, none = null!;

    protected override void Build()
    {
        base.Build();
        Children.Add(weapons = new(
            Frame, ThingCell.InList,
            static press => new ThingCell { Clicked = press }, static (cell, thing, isChosen) => cell.Show(thing, isPicked: isChosen))
        {
            TakesMany = true, NameOf = static thing => thing.Title, Changed = Recount, Position = new Vector2(ListAndSheet.ListX, 0),
        });
        weapons.List.Empty.Caption = "Sell_noneFits";
        rules = new ListRules(this, weapons.Head, areSkills: false, List);
        Children.Add(new Widget
        {
            Name = "list keys", Size = Vector2.Zero, Parts = { Anchor.Upright(top: 110) },
            Children =
            {
                new BuyCapButton { Name = "room for weapons", type = BuyCapButton.CapType.Weapon, Position = new Vector2(-290, 0) },
                (all = new TealButton
                {
                    Name = "all", Caption = "Sell_all", Icon = "CheckAll", Width = 150, Height = Measures.SmallButton,
                    Position = new Vector2(-122, 0), Clicked = PickAll,
                }),
                (none = new TealButton
                {
                    Name = "none", Caption = "Sell_none", Icon = "Close", Width = 150, Height = Measures.SmallButton,
                    Position = new Vector2(38, 0), Clicked = PickNone,
                }),
            },
        });
        Children.Add(new PaperPanel
        {
            Name = "counter", Width = ListAndSheet.SheetWidth, Position = new Vector2(ListAndSheet.SheetX, 0), Parts = { Frame.Fill() },
            Children =
            {
                AtTop(countLabel = new Label
                {
                    Name = "count", Style = Lettering.Heading, Pivot = Pivot.Left, Position = new Vector2(-ListAndSheet.TextWidth / 2, 186),
                }, details = new TealButton
                {
                    Name = "details", Caption = "Weapon_work", Icon = "Anvil", Width = 170, Height = Measures.SmallButton,
                    Position = new Vector2(ListAndSheet.TextWidth / 2 - 85, 186), Clicked = ShowDetails,
                }),
                new Well { Name = "tray", Width = ListAndSheet.TextWidth + 8, Parts = { Anchor.Upright(SheetTop + 66, SheetFoot + 190) } },
                (counter = new(new(SmallCell, SmallCell, 6), MakeSmall, static (card, thing) => card.Show(thing))
                {
                    Name = "picked", Width = 6 * SmallCell + 18, Ground = Palette.Sand, Position = new Vector2(2, 0),
                    Empty = { Caption = "Sell_nothing", Color = Palette.Umber },
                    Parts = { Anchor.Upright(SheetTop + 72, SheetFoot + 196) },
                }),
                AtFoot(
                    new Label
                    {
                        Name = "gain", Caption = "Sell_gain", Style = Lettering.Strong.In(Palette.Umber), Pivot = Pivot.Left,
                        Position = new Vector2(-ListAndSheet.TextWidth / 2, -56),
                    },
                    new Sprite
                    {
                        SpriteName = "coin.gold", Width = 34, Height = 34, Position = new Vector2(ListAndSheet.TextWidth / 2 - 17, -56),
                    },
                    proceeds = new Label
                    {
                        Name = "proceeds", Style = Lettering.Heading, Pivot = Pivot.Right,
                        Position = new Vector2(ListAndSheet.TextWidth / 2 - 42, -56),
                    },
                    locked = new Label
                    {
                        Name = "locked", Style = Lettering.Strong.In(Palette.Umber), Width = ListAndSheet.TextWidth,
                        Align = new Vector2(0, 0.5f), Position = new Vector2(0, -110),
                    },
                    rareToo = new TickRow
                    {
                        Name = "rare too", Width = ListAndSheet.TextWidth, Position = new Vector2(0, -110), Changed = _ => Recount(),
                    },
                    @lock = Key<TealButton>("lock", "Sell_lock", "Lock", -142, () => SetLock(true)), unlock = Key<TealButton>(
                        "unlock", "Sell_unlock", "LockOpenVariant", 0, () => SetLock(false)),
                    sell = Key<CoralButton>("sell", "Sell_do", "HandCoin", 142, AskToSell)),
            },
        });
    }

    private static T Key<T>(string name, string caption, string icon, float x, Action clicked) where T : EnamelButton, new() =>
        new()
        {
            Name = name, Caption = caption, Icon = icon, Width = KeyWidth, Height = 56, Position = new Vector2(x, Frame.FootLine),
            Clicked = clicked,
        };

    private ThingCard MakeSmall()
    {
        ThingCard card = new() { Width = SmallCell - 7, Height = SmallCell - 7, TakesBack = true };
        card.Clicked = () => weapons.Press(counter.RecordOf(card));
        return card;
    }
}
