using static Vellmarch.Skin.Numbers;

namespace Vellmarch.Client.Lobby.Market;

/// <summary>An entry of a shop: picture, name, price, and how many are left.</summary>
public sealed class GoodsSlip : Slip
{
    private const float Icon = 68, Border = 12, Gap = 12;

    private readonly GoodsFrame picture = new() { Name = "picture", Width = Icon, Height = Icon, Touchable = false };
    private readonly Label name = new()
    {
        Name = "name", Style = Lettering.Strong, Height = 40, Wraps = true, MaxLines = 2, Align = new Vector2(0, 0.5f), Pivot = Pivot.Left,
    };
    private readonly Label stock = new() { Name = "stock", Style = Lettering.Small, Pivot = Pivot.Right };
    private readonly PriceTag price = new() { Name = "price", Height = 24, Pivot = Pivot.Left, Style = Lettering.Number.At(18) };
    private readonly Ribbon sale = new() { Name = "sale", Caption = "Shop_sale", Height = 20 };

    public GoodsSlip(float width)
    {
        (Width, Height, DisabledColor) = (width, 92, new Color(0.88f, 0.85f, 0.79f));
        Children.Add([picture, name, price, stock, sale]);
        float left = -width / 2 + Border, text = left + Icon + 10;
        picture.Position = new Vector2(left + Icon / 2, 1);
        (name.Position, name.Width) = (new Vector2(text, 19), width / 2 - Border - text);
        price.Position = new Vector2(text, -22);
        stock.Position = new Vector2(width / 2 - Border, -22);
        sale.Position = new Vector2(left + Icon / 2, 35);
    }

    public void Show(Offer offer, bool isChosen)
    {
        Goods goods = offer.Goods;
        Name = $"{goods.Word} {goods.Id}";
        IsChosen = isChosen;
        picture.ShowGoods(goods.Word, goods.Id, goods.Amount > 1 ? "x" + Written(goods.Amount) : "");
        name.Text = offer.Title;
        name.Color = offer.IsSoldOut ? Palette.Umber : Palette.Ink;
        // Beside what is left there is room for one price.
        price.Show(offer.Coin, offer.Left > 0 ? offer.Coin.Amount : offer.UsualPrice);
        price.SetShown(!offer.IsSoldOut);
        stock.Text = offer.IsSoldOut ? PurchasePane.StockOf(offer)
            : offer.Left > 0 ? Caption.Get("Shop_left", Written(offer.Left))
            : "";
        stock.Color = offer.IsSoldOut ? Palette.Brick : Palette.Umber;
        picture.SetAlpha(offer.IsSoldOut ? 0.5f : 1);
        sale.SetShown(offer.IsOnSale && !offer.IsSoldOut);
        Arrange();
    }

    /// <summary>Keeps the numbers of price and stock apart where letters are large.</summary>
    protected override void Arrange()
    {
        float taken = price.IsShown() ? price.Width + Gap : 0;
        stock.Width = Math.Max(1, stock.Position.X - price.Position.X - taken);
    }
}
