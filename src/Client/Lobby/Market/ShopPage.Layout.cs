using Vellmarch.Client.Lobby.Units;

namespace Vellmarch.Client.Lobby.Market;

public sealed partial class ShopPage
{
    private const float StoreWidth = 216, GoodsWidth = 236, Rim = 16;
    private const int Columns = 2;

    private RecordList<Store, StoreSlip> stores = null!;
    private Chooser<Offer, GoodsSlip> goods = null!;
    private PurchasePane pane = null!;

    protected override void Build()
    {
        Depth = 20;
        Children.Add(new LacquerPanel
        {
            Name = "stores", Width = StoreWidth + 46, Position = new Vector2(-489, 0), Parts = { SectionPage.Frame.Fill() },
            Children =
            {
                (stores = new(new(StoreWidth + 2, 92), MakeStore, FillStore)
                {
                    Width = StoreWidth + 22, Ground = Palette.Petrol, Position = new Vector2(5, 0), Empty = { Caption = "Shop_noStalls" },
                    Parts = { SectionPage.Frame.Fill(Rim, Rim) },
                }),
            },
        });
        Children.Add(goods = new(
            SectionPage.Frame, new(GoodsWidth + 4, 100, Columns),
            static press => new GoodsSlip(GoodsWidth) { Clicked = press }, static (slip, offer, isChosen) => slip.Show(offer, isChosen))
        {
            Name = "goods", Find = ShopOffers.Search, Changed = ShowChosen, Position = new Vector2(-80, 0),
            List = { Empty = { Caption = "Shop_nothing" } },
        });
        goods.Head.Offer(order: false, filter: false);
        Children.Add(SectionPage.Frame.Above(new BuyCapButton
        {
            Name = "room for weapons", type = BuyCapButton.CapType.Weapon, Position = new Vector2(-290, 54),
        }));
        Children.Add(pane = new PurchasePane { Bought = Buy, Position = new Vector2(410, 0), Parts = { SectionPage.Frame.Fill() } });
    }

    private StoreSlip MakeStore()
    {
        StoreSlip slip = new(StoreWidth);
        slip.Clicked = () => ChooseStore(stores.RecordOf(slip));
        return slip;
    }

    private void FillStore(StoreSlip slip, Store one) => slip.Show(one.Name, one.Coin, one.Left, one.View, one.ID == store?.ID);
}
