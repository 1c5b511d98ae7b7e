using static Vellmarch.Skin.Numbers;

namespace Vellmarch.Client.Lobby.Market;

/// <summary>Prices in words.</summary>
public static class PriceWords
{
    /// <summary>The amount and the name, such as "300 Gold" or "Bell Token x5", since the names of things have no plural.</summary>
    public static string Of(Goods price) => price.Amount > 1 && price.Kind is GoodsKind.Item or GoodsKind.Skill
        ? Caption.Get("Shop_many", price.Name, Written(price.Amount)) : $"{Written(price.Amount)} {price.Name}";
}
