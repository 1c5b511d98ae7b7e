using Vellmarch.Session.Data;
using Vellmarch.Shared.Tables;

namespace Vellmarch.Client.Lobby.Market;

/// <summary>Something on sale, whatever shop it comes from.</summary>
/// <param name="Goods">What one gets for one payment.</param>
/// <param name="Coin">The kind and the price of what is paid: a currency, or goods.</param>
public sealed record Offer(CommonlyObject Goods, CommonlyObject Coin)
{
    /// <summary>What it costs on other days; the price itself without a sale.</summary>
    public int UsualPrice { get; init; } = Coin.amount;

    /// <summary>How often it can still be bought; -1 for no limit.</summary>
    public int Left { get; init; } = -1;

    /// <summary>The caption of the time after which it can be bought again, such as a day; "" for never.</summary>
    public string Period { get; init; } = "";

    /// <summary>What a pack is called; "" for goods that have their own name.</summary>
    public string Name { get; init; } = "";

    /// <summary>The entry of the usual shops; null for what a stall sells.</summary>
    public ShopItem? Entry { get; init; }

    public bool ForKarma { get; init; }

    // The stall, and the place of the goods there.
    public int Store { get; init; } = -1;
    public int Slot { get; init; } = -1;

    public string Title => Name != "" ? Name : ClientData.instance.GetAnyName(Goods.type ?? "", Goods.id);

    public bool IsOnSale => UsualPrice > Coin.amount;

    public bool IsSoldOut => Left == 0;
}
