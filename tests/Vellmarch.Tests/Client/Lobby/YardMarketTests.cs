using Vellmarch.Client.Lobby.Bells;
using Vellmarch.Client.Lobby.Market;
using Vellmarch.Client.Lobby.YardWindows;
using Vellmarch.Tests.Session;

namespace Vellmarch.Tests.Client.Lobby;

/// <summary>Amounts and prices that the panels of the yard calculate themselves.</summary>
public class YardMarketTests : DataTest
{
    [Theory]
    [InlineData("item", 1, 10, 1)]
    [InlineData("item", 2, 10, 0)]
    [InlineData("item", 3, 10, 100)]
    [InlineData("item", 3, 600, 1)]
    [InlineData("item", 3, 1001, 0)]
    [InlineData("skill", 4, 1, 9)]
    [InlineData("unit", 5, 1, 7)]
    [InlineData("unit", 6, 1, 2)]
    [InlineData("weapon", 7, 1, 2)]
    public void An_amount_ends_with_the_money_or_with_the_room(string type, int id, int price, int most)
    {
        LoadConstants("""[{"id":9,"value":3}]""");
        Account("""
            {"gold":1000,"items":[{"id":1,"num":998},{"id":2,"num":1200}],"skills":[{"id":4,"num":990}],
             "units":[{"id":6,"limit":4}],"unitCap":2,"weapons":[{"id":7}],"equipments":{"6":[{"id":7},{"id":7}]} }
            """);
        Assert.Equal(most, BuyItemPanel.MostOf(new Offer(Goods.Of(type, id, 1), Goods.Gold(price))));
    }

    [Theory]
    [InlineData(10, "300 3000")]
    [InlineData(1, "300")]
    [InlineData(-10, "3000")]
    public void Each_way_to_ring_has_its_own_price(int comboAmount, string prices)
    {
        Bell bell = new("Old Bell", Goods.Gem(300), []) { Lottery = new() { comboAmount = comboAmount } };
        Assert.Equal(prices, string.Join(' ', LotteryCard.Of(bell).Select(static card => card.Cost.Amount)));
    }
}
