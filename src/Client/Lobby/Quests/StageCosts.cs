using Vellmarch.Shared.Rules;

namespace Vellmarch.Client.Lobby.Quests;

/// <summary>The cost and the special rules of a stage.</summary>
public static class StageCosts
{
    /// <summary>The action points that the stage costs now.</summary>
    public static int Of(QuestObject quest, int area) =>
        StageCost.Of(area, quest, ClientData.instance.userData, QuestGroupObject.GetQuestGroups(), ClientData.Shops.activityData ?? []);

    /// <summary>
    /// The special rules of a battle: whether it can be retried after a defeat, what is limited, who leads it, and how much guild buildings
    /// count.
    /// </summary>
    public static IEnumerable<string> SignsOf(QuestObject quest)
    {
        if ((quest.miscFlag & QuestObject.MiscFlag.NoRetry) != 0)
            yield return Caption.Get("Quests_noRetry");
        if (quest.timeLimitSec >= 0)
            yield return Caption.Get("Quests_onTheClock");
        if (quest.playerAction > 0)
            yield return Caption.Get("Quests_fewActions");
        if (quest.isAutoPlay)
            yield return Caption.Get("Quests_playsItself");
        if (quest.knightGuildBuildingRatio <= 0)
            yield return Caption.Get("KnightBuildingEffectInfo_disable");
        else if (quest.knightGuildBuildingRatio != 100)
            yield return Caption.Get("KnightBuildingEffectInfo_change", $"{Math.Round(quest.knightGuildBuildingRatio)}");
    }
}
