using Vellmarch.Shared.Rules;
using Vellmarch.Shared.Tables;

namespace Vellmarch.Session;

/// <summary>The shops' goods and the current activities, as last sent by the server.</summary>
public sealed class ShopLists
{
    /// <summary>The activity that changes what stages cost.</summary>
    public const string StageCostActivity = StageCost.Activity;

    public ShopItem[]? shopContent { get; set; }

    /// <summary>The goods that are sold for karma.</summary>
    public ShopItem[]? kpShopContent { get; set; }

    public ActivityStoreZone[]? activityZone { get; set; }

    /// <summary>The goods of the activity shop that was opened last.</summary>
    public List<ActivityStoreContent>? activityContent { get; set; }

    /// <summary>The goods of each activity shop.</summary>
    public Dictionary<int, List<ActivityStoreContent>> activityStoreList { get; } = [];

    /// <summary>The current activities; null until the server has sent them.</summary>
    public List<ActivityDataObject>? activityData { get; set; }

    public ShopItem? GetShopContent(ShopItemType type, int id) => Find(shopContent, type, id);

    public ShopItem? GetKPShopContent(ShopItemType type, int id) => Find(kpShopContent, type, id);

    /// <summary>Goods of the open activity shop, by their number in it.</summary>
    [FixedName]
    public ActivityStoreContent? GetShopTradeContent(ShopItemType type, int shopID) =>
        activityContent?.Find(goods => goods.shopType == type && goods.shopID == shopID);

    [FixedName]
    public ActivityStoreContent? GetShopTradeContentByID(ShopItemType type, int id) =>
        activityContent?.Find(goods => goods.shopType == type && goods.id == id);

    /// <summary>Goods of any activity shop, with the shop they belong to.</summary>
    public ActivityStoreContent? GetShopTradeContentByMultiShops(ShopItemType type, int id)
    {
        foreach ((int shop, List<ActivityStoreContent> all) in activityStoreList)
        {
            if (all.Find(goods => goods.shopType == type && goods.id == id) is not { } found)
                continue;
            found.activityShopID = shop;
            return found;
        }
        return null;
    }

    public ActivityDataObject? GetActivityDataObject(Predicate<ActivityDataObject> pred) => activityData?.Find(pred);

    public bool HasActivity(string type) => GetActivityDataObject(activity => activity.type == type) is not null;

    /// <summary>Whether an activity changes the price of a tab's stages.</summary>
    public bool HasActivity(string type, QuestCategory category) =>
        type == StageCostActivity && HasStageActivity(stage => GetCategory(stage.region) == category);

    /// <summary>Whether an activity changes the price of an area's stages.</summary>
    public bool HasActivity(string type, int sectionID) =>
        type == StageCostActivity && HasStageActivity(stage => stage.region == sectionID);

    private bool HasStageActivity(Predicate<ActivityDataObject.SatgeObject> concerns) => GetActivityDataObject(activity =>
        activity.type == StageCostActivity && (activity.stage is not { Count: > 0 } stages || stages.Exists(concerns))) is not null;

    private static QuestCategory GetCategory(int area) =>
        QuestGroupObject.GetQuestArea(area)?.GetCategory() ?? QuestCategory.none;

    private static ShopItem? Find(ShopItem[]? shop, ShopItemType type, int id) =>
        shop is null ? null : Array.Find(shop, goods => goods.type == type && goods.id == id);
}
