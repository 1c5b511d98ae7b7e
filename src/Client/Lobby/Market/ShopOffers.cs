using Vellmarch.Shared.Rules;
using ConstID = Vellmarch.Shared.Tables.ConstDesignTable.ConstID;

namespace Vellmarch.Client.Lobby.Market;

/// <summary>Reads the offers of the shops, and how many the player can buy.</summary>
public static class ShopOffers
{
    private const int MostGold = 2_000_000_000, MostGems = 1_000_000_000;

    /// <summary>The offer of an entry of the usual shop or the karma shop, at today's price.</summary>
    public static Offer Of(ShopItem entry, bool forKarma)
    {
        ActivityDataObject? sale = ClientData.Shops.GetActivityDataObject(activity => activity.type == ShopPrices.SaleOf(forKarma));
        Goods goods = entry.Goods;
        if (goods.Kind == GoodsKind.Unit && ClientData.instance.userData is { } account)
            goods = goods with { Id = account.NowKnownAs(goods.Id, ClientData.Tables.World) };
        return new Offer(goods, entry.Price with { Amount = ShopPrices.During(sale, entry.price) })
        {
            UsualPrice = Math.Max(1, entry.price), Entry = entry, ForKarma = forKarma,
        };
    }

    /// <summary>The offer of a stall's entry. A pack has a picture of its own.</summary>
    public static Offer Of(ActivityStoreContent entry, int store) =>
        new(
            entry.shopType == ShopItemType.Pack ? Goods.Of(IconOf(entry), entry.iconID, Math.Max(1, entry.num)) : entry.Goods,
            entry.Price)
        {
            Left = entry.limit, Period = entry.period, Store = store, Slot = entry.shopID,
            Name = entry.shopType == ShopItemType.Pack ? Caption.Get(entry.name) : "",
            Info = Caption.Get(entry.info), Stars = entry.shopType == ShopItemType.Pack ? entry.rare : 0,
        };

    /// <summary>Finds offers by their names, and by the companions for whom their goods are made.</summary>
    public static IReadOnlyList<Offer> Search(IReadOnlyList<Offer> offers, string input)
    {
        HashSet<Offer> found = [.. SearchUtility.SearchGoods(offers, static offer => (offer.Goods.Word, offer.Goods.Id), input)];
        return [.. offers.Where(offer => found.Contains(offer) || offer.Title.Contains(input, StringComparison.OrdinalIgnoreCase))];
    }

    /// <summary>How often the player can buy it now, limited by money, stock and room. 0 when it cannot be bought.</summary>
    public static int MostOf(Offer offer)
    {
        long most = Math.Min(offer.Coin.Amount > 0 ? offer.Coin.Held / offer.Coin.Amount : int.MaxValue, RoomFor(offer));
        return (int)Math.Clamp(offer.Left >= 0 ? Math.Min(most, offer.Left) : most, 0, RoomForGoods.MostOfAKind);
    }

    /// <summary>How often it can be bought until the player has no room for more.</summary>
    public static long RoomFor(Offer offer)
    {
        Goods goods = offer.Goods;
        if (offer.Name != "")
            return int.MaxValue;
        long room = goods.Kind switch
        {
            GoodsKind.Gold => Limit(ConstID.Gold_Limit, MostGold) - goods.Held,
            GoodsKind.Gem => Limit(ConstID.Gem_Limit, MostGems) - goods.Held,
            GoodsKind.Item when goods.Id == ClientData.GetConstValue(ConstID.CorpsCostItemID) => int.MaxValue,
            _ => goods.Wanted,
        };
        return Math.Max(0, room / goods.Amount);
    }

    private static int Limit(ConstID id, int usual) => ClientData.GetConstValue(id) is > 0 and int limit ? limit : usual;

    private static string IconOf(ActivityStoreContent pack) =>
        pack.iconType?.ToLowerInvariant() is "skill" or "unit" or "weapon" or "gem" or "gold"
        ? pack.iconType.ToLowerInvariant() : "item";
}
