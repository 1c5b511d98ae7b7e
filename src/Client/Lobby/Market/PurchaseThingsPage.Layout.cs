using Vellmarch.Client.Lobby.Units;
using Vellmarch.Client.Web;

namespace Vellmarch.Client.Lobby.Market;

public sealed partial class PurchaseThingsPage
{
    private const float GoodsWidth = 246;
    private const int Columns = 3;

    private Chooser<Offer, GoodsSlip> goods = null!;
    private PurchasePane pane = null!;

    /// <summary>The player's standing, which some goods cost and the upper bar does not show.</summary>
    private CoinCounter standing = null!;

    protected override void Build()
    {
        Depth = 20;
        Parts.Add(new Follows(Topic.Activities, Follow));
        Children.Add(goods = new(
            SectionPage.Frame, new(GoodsWidth + 4, 100, Columns),
            static press => new GoodsSlip(GoodsWidth) { Clicked = press }, static (slip, offer, isChosen) => slip.Show(offer, isChosen))
        {
            Name = "counter", Find = ShopOffers.Search, Changed = ShowChosen, Position = new Vector2(-219, 0),
            IsSame = static (one, other) => one.IsSame(other), List = { Empty = { Caption = "Shop_nothing" } },
        });
        goods.Head.Offer(order: false, filter: false);
        Children.Add(SectionPage.Frame.Above(new BuyCapButton
        {
            Name = "room", type = BuyCapButton.CapType.Unit, Position = MarketPage.FirstCounter,
        }, standing = new CoinCounter
        {
            Name = "standing", Coin = Goods.Standing(0).Word, Width = 130, Touchable = true,
            Position = MarketPage.FirstCounter + new Vector2(160, 0),
            Parts =
            {
                new Follows(Topic.Goods, ShowStanding), new Explains(static () => new GoodsDetails(Goods.Standing(0).Name, "", "")),
            },
        }));
        Children.Add(SectionPage.Frame.Above(new OpenWebButton
        {
            Key = "PurchaseInfoURL", Name = "what things cost", Icon = "Help", Diameter = 42, Position = new Vector2(600, 60),
        }));
        Children.Add(pane = new PurchasePane { Bought = Buy, Position = new Vector2(410, 0), Parts = { SectionPage.Frame.Fill() } });
        // Nothing is chosen until the list has come.
        pane.Hide();
    }
}
