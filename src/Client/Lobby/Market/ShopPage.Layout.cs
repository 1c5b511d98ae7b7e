using Vellmarch.Client.Lobby.Units;

namespace Vellmarch.Client.Lobby.Market;

public sealed partial class ShopPage
{
    private const float StoreWidth = 216, GoodsWidth = 236, Rim = 16, WordsHeight = 76;
    private const int Columns = 2;

    private LacquerPanel stalls = null!;
    private PaperPanel nothing = null!;
    private RecordList<Store, StoreSlip> stores = null!;
    private Chooser<Offer, GoodsSlip> goods = null!;
    private PurchasePane pane = null!;

    protected override void Build()
    {
        Depth = 20;
        Children.Add(stalls = new LacquerPanel
        {
            Name = "stores", Width = StoreWidth + 46, Position = new Vector2(-489, 0), Parts = { SectionPage.Frame.Fill() },
            Children =
            {
                (stores = new(new(StoreWidth + 2, 92), MakeStore, FillStore)
                {
                    Width = StoreWidth + 22, Ground = Palette.Petrol, Position = new Vector2(5, 0),
                    Parts = { SectionPage.Frame.Fill(Rim, Rim) },
                }),
            },
        });
        Children.Add(goods = new(
            SectionPage.Frame, new(GoodsWidth + 4, 100, Columns),
            static press => new GoodsSlip(GoodsWidth) { Clicked = press }, static (slip, offer, isChosen) => slip.Show(offer, isChosen))
        {
            Name = "goods", Find = ShopOffers.Search, Changed = ShowChosen, Position = new Vector2(-80, 0),
            IsSame = static (one, other) => one.IsSame(other), List = { Empty = { Caption = "Shop_nothing" } },
        });
        goods.Head.Offer(order: false, filter: false);
        Children.Add(SectionPage.Frame.Above(new BuyCapButton
        {
            Name = "room for weapons", type = BuyCapButton.CapType.Weapon, Position = MarketPage.FirstCounter,
        }));
        Children.Add(pane = new PurchasePane { Bought = Buy, Position = new Vector2(410, 0), Parts = { SectionPage.Frame.Fill() } });
        Children.Add(nothing = new PaperPanel
        {
            Name = "no stalls", Width = ListAndSheet.WholeWidth, Parts = { SectionPage.Frame.Fill() },
            Children =
            {
                new PlaceView
                {
                    Name = "place", Address = "UI/BG/kettlefold_street", Width = ListAndSheet.WholeWidth - 2 * Rim,
                    Parts = { SectionPage.Frame.Fill(Rim, WordsHeight) },
                },
                SectionPage.AtFoot(new Label
                {
                    Name = "words", Caption = $"Shop_none_{shopType}", Style = Lettering.Strong.In(Palette.Umber),
                    Align = new Vector2(0.5f, 0.5f), Position = new Vector2(0, WordsHeight / 2 - SectionPage.SheetHeight / 2),
                }),
            },
        });
        nothing.Hide();
        // Nothing is chosen until the list has come.
        pane.Hide();
    }

    /// <summary>Shows the stalls, or that there are none.</summary>
    private void ShowStalls(bool isAny)
    {
        stalls.SetShown(isAny);
        goods.SetShown(isAny);
        pane.SetShown(isAny && goods.Current is not null);
        nothing.SetShown(!isAny);
    }

    private StoreSlip MakeStore()
    {
        StoreSlip slip = new(StoreWidth);
        slip.Clicked = () => ChooseStore(stores.RecordOf(slip));
        return slip;
    }

    private void FillStore(StoreSlip slip, Store one) => slip.Show(one.Name, one.Coin, one.Left, one.View, one.ID == store?.ID);
}
