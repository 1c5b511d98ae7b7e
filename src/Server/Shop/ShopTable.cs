using Vellmarch.Shared.Tables;

namespace Vellmarch.Server.Shop;

/// <summary>All goods for sale; the table Server/Shop.json.</summary>
public sealed class ShopTable
{
    public List<ShopItem> goods = [];

    /// <summary>The goods that are sold for karma.</summary>
    public List<ShopItem> karmaGoods = [];

    public List<Store> stores = [];

    public Capacity unitPlaces = new(10, 10);
    public Capacity friendPlaces = new(5, 5);

    /// <summary>A separate shop with a name and opening time.</summary>
    public sealed class Store
    {
        public ActivityStoreZone zone = new();
        public List<Slot> slots = [];
    }

    /// <summary>Goods for sale in a shop. Their limit counts for a period: "day", "month", or for ever.</summary>
    public sealed class Slot
    {
        public ActivityStoreContent content = new();
        public string period = "";
    }

    public static ShopTable Of(Call call) => call.Tables.Own<ShopTable>();
}

/// <summary>The player's purchases of limited goods.</summary>
public sealed class Purchases
{
    public Dictionary<string, int> counts = [];
}
