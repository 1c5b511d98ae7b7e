using Vellmarch.Shared.Account;
using Vellmarch.Shared.Tables;

namespace Vellmarch.Shared.Rules;

/// <summary>The action points that a stage costs.</summary>
public static class StageCost
{
    /// <summary>The kind of activity that changes the costs.</summary>
    public const string Activity = "stageApMul";

    /// <summary>The gems for fighting on after a defeat.</summary>
    public const int OfRetry = 1;

    /// <summary>The cost of sending a team to hold a stage that was cleared before.</summary>
    private const int OfHolding = 1;

    /// <param name="areas">All areas.</param>
    /// <param name="running">The current activities.</param>
    public static int Of(
        int area, QuestObject stage, UserDataObject? account, IEnumerable<QuestGroupObject> areas, IEnumerable<ActivityDataObject> running)
    {
        if (account?.IsQuestPass(area, stage.id) == true && areas.Any(one => one.groupId == area && one.isSuppress))
            return OfHolding;
        ActivityDataObject? sale = running.FirstOrDefault(activity => activity.type == Activity && activity.Concerns(area, stage.id));
        return stage.cost < 1 ? 0 : ShopPrices.During(sale, stage.cost);
    }
}
