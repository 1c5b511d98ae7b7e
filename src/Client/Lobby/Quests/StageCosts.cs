using Vellmarch.Session.Data;
using Vellmarch.Shared.Tables;

namespace Vellmarch.Client.Lobby.Quests;

/// <summary>What players should know of a stage before they go there.</summary>
public static class StageCosts
{
    /// <summary>The action points that a stage takes now: events change it, and to hold one down that was cleared before costs but one.</summary>
    public static int Of(QuestObject quest, int area)
    {
        if (QuestGroupObject.GetQuestArea(area)?.isSuppress == true && IsCleared(area, quest.id))
            return 1;
        ActivityDataObject? sale = ClientData.Shops.GetActivityDataObject(activity => activity.type == ShopLists.StageCostActivity && activity.Concerns(area, quest.id));
        return ShopPrices.During(sale, quest.cost);
    }

    /// <summary>What is different about a fight: whether a lost one can be tried again, and what guild buildings count there.</summary>
    public static IEnumerable<string> SignsOf(QuestObject quest)
    {
        if ((quest.miscFlag & QuestObject.MiscFlag.NoRetry) != 0)
            yield return Caption.Get("Quests_noRetry");
        if (quest.knightGuildBuildingRatio <= 0)
            yield return Caption.Get("KnightBuildingEffectInfo_disable");
        else if (quest.knightGuildBuildingRatio != 100)
            yield return Caption.Get("KnightBuildingEffectInfo_change", $"{Math.Round(quest.knightGuildBuildingRatio)}");
    }

    private static bool IsCleared(int area, int stage) =>
        (ClientData.instance.userData?.questComplete?.GetValueOrDefault($"{area}") ?? []).ElementAtOrDefault(stage) != 0;
}
