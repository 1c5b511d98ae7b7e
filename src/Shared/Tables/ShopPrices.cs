namespace Vellmarch.Shared.Tables;

/// <summary>The prices in shops. Client and server both use them.</summary>
public static class ShopPrices
{
    /// <summary>A price during a sale; it is at least 1.</summary>
    public static int During(ActivityDataObject? sale, int price) => Math.Max(1, sale?.Scale(price) ?? price);

    /// <summary>The kind of activity that changes the prices of the normal shop, or of the one for karma. Stalls have none.</summary>
    public static string SaleOf(bool forKarma) => forKarma ? "kpShopMul" : "shopMul";
}
