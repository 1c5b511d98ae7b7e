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
        string coin = entry.priceType < 0 ? entry.currency.ToString().ToLowerInvariant() : WordOf((ShopItemType)entry.priceType);
        int id = entry.type == ShopItemType.Unit && ClientData.instance.userData is { } account
            ? account.NowKnownAs(entry.id, ClientData.Tables.World)
            : entry.id;
        return new Offer(
            new CommonlyObject(WordOf(entry.type), id, 1),
            new CommonlyObject(coin, entry.priceID, ShopPrices.During(sale, entry.price)))
        {
            UsualPrice = Math.Max(1, entry.price), Entry = entry, ForKarma = forKarma,
        };
    }

    /// <summary>The offer of a stall's entry.</summary>
    public static Offer Of(ActivityStoreContent entry, int store) =>
        new(
            entry.shopType == ShopItemType.Pack
                ? new CommonlyObject(IconOf(entry), entry.iconID, Math.Max(1, entry.num))
                : new CommonlyObject(WordOf(entry.shopType), entry.id, Math.Max(1, entry.num)),
            new CommonlyObject((entry.currency ?? "gold").ToLowerInvariant(), entry.currencyID, entry.price))
        {
            Left = entry.limit, Period = entry.period, Store = store, Slot = entry.shopID,
            Name = entry.shopType == ShopItemType.Pack ? Caption.Get(entry.name) : "",
            Info = Caption.Get(entry.info), Stars = entry.shopType == ShopItemType.Pack ? entry.rare : 0,
        };

    /// <summary>Finds offers by their names, and by the companions for whom their goods are made.</summary>
    public static IReadOnlyList<Offer> Search(IReadOnlyList<Offer> offers, string input)
    {
        HashSet<Offer> found = [.. SearchUtility.SearchGoods(offers, static offer => (offer.Goods.type ?? "", offer.Goods.id), input)];
        return [.. offers.Where(offer => found.Contains(offer) || offer.Title.Contains(input, StringComparison.OrdinalIgnoreCase))];
    }

    /// <summary>How often the player can buy it now, limited by money, stock and room. 0 when it cannot be bought.</summary>
    public static int MostOf(Offer offer)
    {
        long most = Math.Min(offer.Coin.amount > 0 ? Purse.AmountOf(offer.Coin) / offer.Coin.amount : int.MaxValue, RoomFor(offer));
        return (int)Math.Clamp(offer.Left >= 0 ? Math.Min(most, offer.Left) : most, 0, Room.MostOfAKind);
    }

    /// <summary>How often it can be bought until the player has no room for more.</summary>
    public static long RoomFor(Offer offer)
    {
        (string type, int id, int each) = (offer.Goods.type ?? "", offer.Goods.id, Math.Max(1, offer.Goods.amount));
        if (offer.Name != "")
            return int.MaxValue;
        long room = type switch
        {
            "gold" => Limit(ConstID.Gold_Limit, MostGold) - Purse.AmountOf(offer.Goods),
            "gem" => Limit(ConstID.Gem_Limit, MostGems) - Purse.AmountOf(offer.Goods),
            "item" when id == ClientData.GetConstValue(ConstID.CorpsCostItemID) => int.MaxValue,
            _ => Goods.Of(type, id, each).Wanted,
        };
        return Math.Max(0, room / each);
    }

    private static int Limit(ConstID id, int usual) => ClientData.GetConstValue(id) is > 0 and int limit ? limit : usual;

    private static string IconOf(ActivityStoreContent pack) =>
        pack.iconType?.ToLowerInvariant() is "skill" or "unit" or "weapon" or "gem" or "gold"
        ? pack.iconType.ToLowerInvariant() : "item";

    private static string WordOf(ShopItemType type) => type.ToString().ToLowerInvariant();
}
