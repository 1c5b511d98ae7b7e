namespace Vellmarch.Shared.Tables;

/// <summary>Goods as the shops number them.</summary>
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

/// <summary>Goods as everything else numbers them.</summary>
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

/// <summary>Something that a shop sells for a currency.</summary>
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

/// <summary>A shop that is open for a while.</summary>
public sealed class ActivityStoreZone
{
    public int id { get; set; }
    public int type { get; set; }
    public string? name { get; set; }
    public string? beginTime { get; set; }
    public string? endTime { get; set; }
    public string? url { get; set; }
}

/// <summary>Something that such a shop sells.</summary>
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

    /// <summary>The goods that are paid, where <see cref="currency"/> is "item" or "skill".</summary>
    public int currencyID { get; set; }

    public string? currency { get; set; }

    /// <summary>How often it can still be bought; -1 for no limit.</summary>
    public int limit { get; set; }

    public string? name { get; set; }

    /// <summary>Its place in the reply.</summary>
    public int sortIndex { get; set; }

    /// <summary>"day" or "month" when the limit counts anew then; "" for one that is for good.</summary>
    public string period { get; set; } = "";

    /// <summary>The shop it was found in, where several are listed together.</summary>
    public int activityShopID { get; set; }
}

/// <summary>Something that is on for everybody, such as stages at half the cost.</summary>
public sealed class ActivityDataObject
{
    public string? type { get; set; }

    /// <summary>For factors in thousandths.</summary>
    public int value { get; set; }

    public string? startTime { get; set; }
    public int duration { get; set; }

    /// <summary>The stages it is about; none for all.</summary>
    public List<SatgeObject>? stage { get; set; }

    public List<int>? lottery { get; set; }

    public bool Concerns(int area, int questID) => stage is not { Count: > 0 } stages
        || stages.Exists(entry => entry.region == area && (entry.ids is not { Count: > 0 } ids || ids.Contains(questID)));

    public bool ConcernsLottery(int id) => lottery is not { Count: > 0 } ids || ids.Contains(id);

    public sealed class SatgeObject
    {
        public int region { get; set; }
        public List<int>? ids { get; set; }
    }
}
