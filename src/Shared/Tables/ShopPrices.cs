namespace Vellmarch.Shared.Tables;

/// <summary>What something in a shop costs. Client and server both ask here.</summary>
public static class ShopPrices
{
    private const int Unchanged = 1000;

    /// <summary>A price while a sale is on; nothing is free.</summary>
    public static int During(ActivityDataObject? sale, int price) => Math.Max(1, (int)((long)price * (sale?.value ?? Unchanged) / Unchanged));

    /// <summary>The kind of activity that changes the prices of the usual shop, or of that for goodwill.</summary>
    public static string SaleOf(bool forKarma) => forKarma ? "kpShopMul" : "shopMul";
}
