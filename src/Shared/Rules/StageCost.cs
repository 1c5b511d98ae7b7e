using Vellmarch.Shared.Account;
using Vellmarch.Shared.Tables;

namespace Vellmarch.Shared.Rules;

/// <summary>The action points that a stage takes.</summary>
public static class StageCost
{
    /// <summary>The kind of activity that changes them.</summary>
    public const string Activity = "stageApMul";

    /// <summary>What it takes to hold a stage down that was cleared before.</summary>
    private const int OfHolding = 1;

    /// <param name="areas">All areas.</param>
    /// <param name="running">What is on at the moment.</param>
    public static int Of(
        int area, QuestObject stage, UserDataObject? account, IEnumerable<QuestGroupObject> areas, IEnumerable<ActivityDataObject> running)
    {
        if (account?.IsQuestPass(area, stage.id) == true && areas.Any(one => one.groupId == area && one.isSuppress))
            return OfHolding;
        ActivityDataObject? sale = running.FirstOrDefault(activity => activity.type == Activity && activity.Concerns(area, stage.id));
        return ShopPrices.During(sale, stage.cost);
    }
}
