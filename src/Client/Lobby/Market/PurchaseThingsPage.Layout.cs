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
    private Widget standing = null!;

    private CoinCounter points = null!;

    protected override void Build()
    {
        Depth = 20;
        Parts.Add(new Follows(Topic.Activities, Follow));
        Children.Add(goods = new(
            SectionPage.Frame, new(GoodsWidth + 4, 100, Columns),
            static press => new GoodsSlip(GoodsWidth) { Clicked = press }, static (slip, offer, isChosen) => slip.Show(offer, isChosen))
        {
            Name = "counter", Find = ShopOffers.Search, Changed = ShowChosen, Position = new Vector2(-219, 0),
            List = { Empty = { Caption = "Shop_nothing" } },
        });
        goods.Head.Offer(order: false, filter: false);
        Children.Add(SectionPage.Frame.Above(new BuyCapButton
        {
            Name = "room", type = BuyCapButton.CapType.Unit, Position = new Vector2(-290, 54),
        }, standing = new Widget
        {
            Name = "standing", Size = Vector2.Zero, Position = new Vector2(-204, 54), Parts = { new Follows(Topic.Goods, ShowStanding) },
            Children =
            {
                new Label { Caption = Purse.Standing, Style = Lettering.Label.In(Palette.Mist), Width = 74, Pivot = Pivot.Left },
                (points = new CoinCounter { Name = "points", Coin = Purse.Standing, Width = 130, Position = new Vector2(153, 0) }),
            },
        }));
        Children.Add(SectionPage.Frame.Above(new OpenWebButton
        {
            Key = "PurchaseInfoURL", Name = "what things cost", Icon = "Help", Diameter = 42, Position = new Vector2(600, 60),
        }));
        Children.Add(pane = new PurchasePane { Bought = Buy, Position = new Vector2(410, 0), Parts = { SectionPage.Frame.Fill() } });
    }
}
