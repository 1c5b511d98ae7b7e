using Vellmarch.Session.Data;
using Vellmarch.Shared.Rules;
using Vellmarch.Shared.Tables;

namespace Vellmarch.Client.Lobby.Quests;

/// <summary>What players should know of a stage before they go there.</summary>
public static class StageCosts
{
    /// <summary>The action points that a stage takes now.</summary>
    public static int Of(QuestObject quest, int area) =>
        StageCost.Of(area, quest, ClientData.instance.userData, QuestGroupObject.GetQuestGroups(), ClientData.Shops.activityData ?? []);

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
}
