namespace Vellmarch.Client.Lobby.Legions;

/// <summary>A counter for the player's amount of an item, like those for coins. It updates with the account.</summary>
public sealed class StockCounter : CoinCounter
{
    private readonly Sprite picture;

    public StockCounter(int item)
    {
        (Coin, Touchable) = ("", true);
        Children.Add(picture = new Sprite { Name = "picture", Width = 36, Height = 36 });
        picture.ShowGoods(Goods.Item(item));
        Parts.Add(new Follows(Topic.Goods, () => Amount = ClientData.instance.GetItemNum(item)));
        Parts.Add(new Explains(() => GoodsDetails.Of(Goods.Item(item))));
        Arrange();
    }

    protected override void Arrange()
    {
        base.Arrange();
        picture?.Position = new Vector2(Box.Left + 12, Box.Center.Y);
    }
}
