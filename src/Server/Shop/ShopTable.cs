using Vellmarch.Shared.Tables;

namespace Vellmarch.Server.Shop;

/// <summary>All that is on sale; the table Server/Shop.json.</summary>
public sealed class ShopTable
{
    public List<ShopItem> goods = [];

    /// <summary>Sold for goodwill.</summary>
    public List<ShopItem> karmaGoods = [];

    public List<Store> stores = [];

    public Capacity unitPlaces = new(10, 10);
    public Capacity friendPlaces = new(5, 5);

    /// <summary>A shop of its own with a name and a time.</summary>
    public sealed class Store
    {
        public ActivityStoreZone zone = new();
        public List<Slot> slots = [];
    }

    /// <summary>One thing on sale there. Its limit counts for a period: "day", "month", or for ever.</summary>
    public sealed class Slot
    {
        public ActivityStoreContent content = new();
        public string period = "";
    }

    public static ShopTable Of(Call call) => call.Tables.Own<ShopTable>("Shop.json");
}

/// <summary>How often the player has bought what is limited.</summary>
public sealed class Purchases
{
    public Dictionary<string, int> counts = [];
}
