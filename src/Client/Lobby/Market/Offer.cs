namespace Vellmarch.Client.Lobby.Market;

/// <summary>Goods on sale in any shop.</summary>
/// <param name="Goods">The goods for one payment.</param>
/// <param name="Coin">The price: an amount of a currency or of goods.</param>
public sealed record Offer(Goods Goods, Goods Coin)
{
    /// <summary>The price without a sale.</summary>
    public int UsualPrice { get; init; } = Coin.Amount;

    /// <summary>How often it can still be bought; -1 for no limit.</summary>
    public int Left { get; init; } = -1;

    /// <summary>The caption of the period after which it can be bought again, such as a day; "" for never.</summary>
    public string Period { get; init; } = "";

    /// <summary>The name of a pack; "" for goods that have their own name.</summary>
    public string Name { get; init; } = "";

    /// <summary>What a stall tells about it; "" for nothing.</summary>
    public string Info { get; init; } = "";

    /// <summary>The stars of a pack, or those of its goods.</summary>
    public int Stars { get => field > 0 ? field : Goods.Stars; init; }

    /// <summary>The entry of the usual shops; null for goods of a stall.</summary>
    public ShopItem? Entry { get; init; }

    public bool ForKarma { get; init; }

    // The number of the stall, and the position of the goods there.
    public int Store { get; init; } = -1;
    public int Slot { get; init; } = -1;

    public string Title => Name != "" ? Name : Goods.Name;

    public bool IsOnSale => UsualPrice > Coin.Amount;

    public bool IsSoldOut => Left == 0;

    /// <summary>Whether both are the same goods on the same counter, perhaps at other prices.</summary>
    public bool IsSame(Offer other) =>
        (Store, Slot, Entry?.type, Entry?.id) == (other.Store, other.Slot, other.Entry?.type, other.Entry?.id);
}
