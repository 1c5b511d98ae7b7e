using Vellmarch.Session.Data;
using Vellmarch.Shared.Account;

namespace Vellmarch.Client.Ui.Overlays;

/// <summary>One of the things that came out of a box, and what it means for the player.</summary>
/// <param name="Limit">For units: the limit breaks that this one brings them to.</param>
/// <param name="IsNew">A unit that the library did not know yet.</param>
/// <param name="IsFull">There is nothing left to break, so the unit waits among the gifts.</param>
public sealed record RewardEntry(CommonlyObject Goods, int Limit = 0, bool IsNew = false, bool IsFull = false)
{
    private const int MostLimitBreaks = 6;

    /// <param name="oldUnits">The player's units before they came.</param>
    /// <param name="oldLibrary">The library before they came.</param>
    public static List<RewardEntry> Of(IEnumerable<GiftContent> rewards, List<UnitObject> oldUnits, List<UnitLibraryObj> oldLibrary)
    {
        Dictionary<int, int> limits = [];
        return [.. rewards.Where(static reward => reward.type is "item" or "skill" or "unit" or "gold" or "gem" or "weapon").Select(Make)];

        RewardEntry Make(GiftContent reward)
        {
            CommonlyObject goods = new(reward.type!, reward.value, reward.amount);
            if (reward.type != "unit")
                return new RewardEntry(goods);
            int limit = limits.TryGetValue(reward.value, out int former) ? former + 1 : oldUnits.Find(unit => unit.id == reward.value)?.limit + 1 ?? 0;
            limits[reward.value] = limit;
            return new RewardEntry(goods, Math.Min(limit, MostLimitBreaks), !oldLibrary.Exists(entry => entry.id == reward.value), limit > MostLimitBreaks);
        }
    }
}
