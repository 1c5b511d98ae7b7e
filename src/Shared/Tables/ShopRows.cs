namespace Vellmarch.Shared.Tables;

/// <summary>The numbers that shops use for kinds of goods.</summary>
public enum ShopItemType
{
    Item = 0,
    Skill = 1,
    Unit = 2,
    Gold = 3,
    Gem = 4,
    Pack = 8,
    Weapon = 9,
    Invalid = 10,
}

/// <summary>The numbers that everything else uses for kinds of goods.</summary>
public enum ObjectType
{
    Item = 0,
    Skill = 1,
    Unit = 2,
    Gold = 3,
    Gem = 4,
    Weapon = 9,
    MAX = 10,
}

public enum GameCurrency
{
    Gold = 0,
    Gem = 1,
    Karma = 2,
    RespectPoint = 3,
}

/// <summary>An item of a shop, sold for a currency.</summary>
public sealed class ShopItem
{
    public int id { get; set; }
    public ShopItemType type { get; set; }
    public GameCurrency currency { get; set; }
    public int price { get; set; }

    // When set, the price is paid in goods of this kind and id.
    public int priceType { get; set; } = -1;
    public int priceID { get; set; } = -1;
}

/// <summary>A shop that is open for a limited time.</summary>
public sealed class ActivityStoreZone
{
    public int id { get; set; }
    public int type { get; set; }
    public string? name { get; set; }
    public string? beginTime { get; set; }
    public string? endTime { get; set; }
    public string? url { get; set; }
}

/// <summary>An item of such a shop.</summary>
public sealed class ActivityStoreContent
{
    public int shopID { get; set; }
    public ShopItemType shopType { get; set; }

    /// <summary>A goods word.</summary>
    public string iconType { get; set; } = "";

    public int iconID { get; set; }
    public string? info { get; set; }
    public int rare { get; set; }
    public int id { get; set; }
    public int num { get; set; }
    public int price { get; set; }

    /// <summary>The id of the goods to pay with, if <see cref="currency"/> is "item" or "skill".</summary>
    public int currencyID { get; set; }

    public string? currency { get; set; }

    /// <summary>How many more can be bought; -1 for no limit.</summary>
    public int limit { get; set; }

    public string? name { get; set; }

    /// <summary>Its place in the reply.</summary>
    public int sortIndex { get; set; }

    /// <summary>"day" or "month" when the limit is reset that often; "" when it never is.</summary>
    public string period { get; set; } = "";

    /// <summary>The id of its shop, for lists with several shops.</summary>
    public int activityShopID { get; set; }
}

/// <summary>An activity for all players, such as stages at half the cost.</summary>
public sealed class ActivityDataObject
{
    /// <summary>The value with which everything stays as it is.</summary>
    public const int Unchanged = 1000;

    public string? type { get; set; }

    /// <summary>For factors in thousandths.</summary>
    public int value { get; set; } = Unchanged;

    public string? startTime { get; set; }
    public int duration { get; set; }

    /// <summary>The stages it applies to; all, without any.</summary>
    public List<SatgeObject>? stage { get; set; }

    public List<int>? lottery { get; set; }

    /// <summary>An amount or a price, as the activity changes it.</summary>
    public int Scale(int amount) => (int)((long)amount * value / Unchanged);

    public bool Concerns(int area, int questID) => stage is not { Count: > 0 } stages
        || stages.Exists(entry => entry.region == area && (entry.ids is not { Count: > 0 } ids || ids.Contains(questID)));

    public bool ConcernsLottery(int id) => lottery is not { Count: > 0 } ids || ids.Contains(id);

    public sealed class SatgeObject
    {
        public int region { get; set; }
        public List<int>? ids { get; set; }
    }
}
