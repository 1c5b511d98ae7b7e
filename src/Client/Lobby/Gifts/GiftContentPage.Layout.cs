namespace Vellmarch.Client.Lobby.Gifts;

public sealed partial class GiftContentPage
{
    private const int Columns = 2;
    private const float Gap = 8, FootHeight = 84, Border = 16, TakeAllWidth = 284, OthersWidth = 392;

    /// <summary>The types of goods in each filter.</summary>
    private static readonly GoodsKind[][] Sorts =
        [[GoodsKind.Unit], [GoodsKind.Weapon], [GoodsKind.Item], [GoodsKind.Skill], [GoodsKind.Gold, GoodsKind.Gem, GoodsKind.Karma]];

    private Chooser<GiftsListsObject, GiftsCard> list = null!;
    private ChoiceRow<SignChip> kinds = null!;
    private Label GiftCapLabel = null!, title = null!, message = null!, sender = null!;
    private PaperPanel pane = null!, nothing = null!;
    private PlaceView place = null!;
    private Label nothingWords = null!;
    private ParcelView parcel = null!;
    private EnamelButton takeAll = null!, allButUnit = null!, letAllGo = null!, take = null!, dismiss = null!;

    protected override void Build()
    {
        base.Build();
        Children.Add(list = new(
            Frame, new(GiftsCard.CardWidth + Gap, GiftsCard.CardHeight + Gap, Columns), static press => new GiftsCard { Clicked = press },
            static (card, gift, isChosen) => card.Show(gift, isChosen))
        {
            NameOf = static gift => gift.What.Title, Changed = ShowChosen, Position = new Vector2(ListAndSheet.ListX, 0),
            IsSame = static (one, other) => one.giftID == other.giftID,
        });
        list.List.Empty.Caption = "Gift_none";
        list.Head.Offer(order: true, filter: false);
        list.Head.Order.Clicked = () => ChangeOrder(order + 1);
        list.Head.Search.Changed += _ => ShowKeys();
        list.Head.Kinds = kinds = Kinds.Row(
        [
            Kinds.Make(Everything, "icon.Gift", "Gift_all"), Kinds.Make(1, "icon.AccountGroup", "Gift_units"),
            Kinds.Make(2, "icon.Sword", "Gift_weapons"),
            Kinds.Make(3, "icon.Basket", "Gift_items"), Kinds.Make(4, "icon.BookOpenVariant", "Gift_skills"),
            Kinds.Make(5, "icon.Cash", "Gift_purse"),
        ]);
        kinds.Chosen = _ => openList();
        float end = list.Head.Width / 2;
        list.AddFoot(
            FootHeight,
            allButUnit = new TealButton
            {
                Name = "all but units", Caption = "Gift_allButUnits", Icon = "Basket", Width = OthersWidth, Height = 56,
                Position = new Vector2(OthersWidth / 2 - end, 0),
                Clicked = ReceiveThings,
            },
            letAllGo = new PaperButton
            {
                Name = "let all go", Caption = "Gift_letAllGo", Icon = "Flower", Width = OthersWidth, Height = 56,
                Position = new Vector2(OthersWidth / 2 - end, 0),
                Clicked = () => box.LetUnneededGo(list.List.Records),
            },
            takeAll = new GoldButton
            {
                Name = "take all", Icon = "HandOkay", Width = TakeAllWidth, Height = 56, Position = new Vector2(end - TakeAllWidth / 2, 0),
                Clicked = ReceiveAllGift,
            });
        Children.Add(GiftCapLabel = new Label
        {
            Name = "count", Style = Lettering.Strong.In(Palette.Paper).Outlined(), Pivot = Pivot.Right, Position = new Vector2(102, 0),
            Parts = { Anchor.Upright(top: 130) },
        });
        Children.Add(nothing = new PaperPanel
        {
            Name = "nothing", Width = ListAndSheet.SheetWidth, Position = new Vector2(ListAndSheet.SheetX, 0), Parts = { Frame.Fill() },
            Children =
            {
                (place = new PlaceView { Name = "place", Address = "UI/BG/teapot_room", Parts = { Frame.Fill(Border, FootHeight) } }),
                AtFoot(nothingWords = new Label
                {
                    Style = Lettering.Strong.In(Palette.Umber), Align = new Vector2(0.5f, 0.5f), Position = new Vector2(0, Frame.FootLine),
                }),
            },
        });
        Children.Add(pane = new PaperPanel
        {
            Name = "parcel", Width = ListAndSheet.SheetWidth, Position = new Vector2(ListAndSheet.SheetX, 0), Parts = { Frame.Fill() },
            Children =
            {
                Frame.Spread(
                    FootHeight,
                    title = new Label
                    {
                        Name = "what", Style = Lettering.Heading, Width = ListAndSheet.TextWidth, Align = new Vector2(0.5f, 0.5f),
                        Position = new Vector2(0, 192),
                    },
                    parcel = new ParcelView { Name = "parcel", Position = new Vector2(0, 58) },
                    message = new Label
                    {
                        Name = "message", Style = Lettering.Body, ReadsMarks = false, Width = ListAndSheet.TextWidth - 20, Height = 50,
                        Wraps = true, MaxLines = 2, Align = new Vector2(0.5f, 0.5f), Position = new Vector2(0, -86),
                    },
                    sender = new Label
                    {
                        Name = "sender", Style = Lettering.Subheading.At(22).In(Palette.Rust), ReadsMarks = false,
                        Width = ListAndSheet.TextWidth, Align = new Vector2(0.5f, 0.5f), Position = new Vector2(0, -126),
                    }),
                AtFoot(
                    dismiss = new PaperButton
                    {
                        Name = "dismiss", Icon = "Flower", Width = 116, Height = 56, Position = new Vector2(-150, Frame.FootLine),
                        Clicked = Dismiss,
                    },
                    take = new GoldButton
                    {
                        Name = "take", Caption = "Gift_take", Icon = "GiftOpen", Width = 288, Height = 56, Clicked = ReceiveGift,
                    }),
            },
        });
        // Nothing is chosen until the list has come.
        pane.Hide();
    }
}
