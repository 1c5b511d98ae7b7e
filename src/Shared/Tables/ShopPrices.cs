namespace Vellmarch.Shared.Tables;

/// <summary>The prices in shops. Client and server both use them.</summary>
public static class ShopPrices
{
    /// <summary>A price during a sale; it is at least 1.</summary>
    public static int During(ActivityDataObject? sale, int price) => Math.Max(1, sale?.Scale(price) ?? price);

    /// <summary>The kind of activity that changes the prices of the normal shop, or of the one for karma.</summary>
    public static string SaleOf(bool forKarma) => forKarma ? "kpShopMul" : "shopMul";

    /// <summary>
    /// The kind of activity that changes the prices of stalls: they join the sale of the shop where the same coin counts. Items that only a
    /// stall takes, such as those of a festival, are never worth more; null for these.
    /// </summary>
    public static string? SaleIn(GoodsKind coin) => coin is GoodsKind.Item or GoodsKind.Skill ? null : SaleOf(coin == GoodsKind.Karma);
}
