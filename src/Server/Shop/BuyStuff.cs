using Vellmarch.Server.Lobby;
using Vellmarch.Server.Players;
using Vellmarch.Shared.Tables;

namespace Vellmarch.Server.Shop;

public sealed class BuyStuff(Requests.BuyStuff asked) : Command
{
    public override object Run(Call call)
    {
        Buy(call, asked.itemType, asked.itemID, asked.itemCount, asked.currency, asked.buyKPItem, asked.agreed);
        return call.Player.Document;
    }

    internal static void Buy(Call call, ShopItemType type, int id, int count, string currency, bool forKarma, int agreed = -1)
    {
        Refusal.Unless(count > 0);
        ShopTable shop = ShopTable.Of(call);
        ShopItem? goods = (forKarma ? shop.karmaGoods : shop.goods).Find(entry => entry.type == type && entry.id == id
            && (currency == "" || entry.currency.ToString().Equals(currency, StringComparison.OrdinalIgnoreCase)));
        Refusal.Unless(goods != null, "error_ItemNotFound");
        ActivityDataObject? sale = GetActivityNow.Find(call, ShopPrices.SaleOf(forKarma));
        Goods price = goods.Price with { Amount = ShopPrices.During(sale, goods.price) };
        Price.Agree(price, count, agreed);

        Player player = call.Player;
        Goods bought = goods.Goods with { Amount = count };
        player.NeedUseFor(bought);
        Refusal.Unless(type != ShopItemType.Unit || player.HasRoomFor(bought), "error_BuyingTooMuch");
        player.Take(Price.Times(price, count));
        player.Give(bought);
    }
}

public sealed class BuyStuffs(Requests.BuyStuffs asked) : Command
{
    public override object Run(Call call)
    {
        Refusal.Unless(asked.items.Count > 0);
        foreach (Requests.BuyStuffs.Entry entry in asked.items)
            BuyStuff.Buy(call, entry.itemType, entry.itemID, entry.itemCount, entry.currency, entry.buyKPItem);
        return call.Player.Document;
    }
}
