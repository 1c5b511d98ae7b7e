using Vellmarch.Shared.Account;
using Vellmarch.Shared.Tables;
using Vellmarch.Shared.Tables.Battle;

namespace Vellmarch.Shared.Rules;

/// <summary>The talents that a unit has learned, and those it can learn next.</summary>
/// <param name="nodes">The table of the kind.</param>
public sealed class DevotionTree(IReadOnlyList<TalentNode> nodes, Talent? talent)
{
    public const string NotReady = "error_TalentNotReady", NotEnoughPoints = "error_TalentPoints";

    /// <summary>The devotion from which a unit can use its natural skill.</summary>
    public const int PointsForNature = 100;

    /// <summary>The points from a thread. Tangled ones bring up to three, to any branch.</summary>
    public const int PointsOfThread = 2, MostOfTangledThread = 3;

    private static readonly DevotionTalentType[] Branches =
        [DevotionTalentType.tpPower, DevotionTalentType.tpMage, DevotionTalentType.tpDefence];

    /// <summary>The learned talents, in order.</summary>
    public IEnumerable<TalentNode> Learned => (talent?.talent ?? [])
        .Select(info => nodes.FirstOrDefault(node => node.abilityType == info.abilityType && node.id == info.id)).OfType<TalentNode>();

    /// <summary>The bonus of the learned talents to a value.</summary>
    public int AddedTo(Property property) => Learned.Where(node => node.abilityType == property).Sum(static node => node.abilityAdd);

    public bool IsLearned(TalentNode node) =>
        talent?.talent?.Exists(info => info.id == node.id && info.abilityType == node.abilityType) == true;

    /// <summary>A talent with all that must be learned before it.</summary>
    public List<TalentNode> WayTo(TalentNode talent)
    {
        List<TalentNode> way = [];
        for (TalentNode? node = talent; node != null && !IsLearned(node) && !way.Contains(node); node = Before(node))
            way.Insert(0, node);
        return way;
    }

    /// <summary>
    /// Why some talents cannot be learned together, as the name of a refusal; "" when they can. Each needs the one before it, excludes the
    /// others that follow that one, and costs points of its own branch.
    /// </summary>
    public string WhyNot(IReadOnlyCollection<TalentNode> chosen)
    {
        foreach (TalentNode node in chosen.Where(static node => !node.IsRoot))
        {
            if (Before(node) is not { } before || !IsTaken(before)
                || nodes.Any(other => other != node && before.IsBefore(other) && IsTaken(other)))
                return NotReady;
        }
        return Array.Exists(Branches, branch => PriceOf(chosen, branch) > (talent?.PointsFor(branch) ?? 0)) ? NotEnoughPoints : "";

        bool IsTaken(TalentNode node) => chosen.Contains(node) || IsLearned(node);
    }

    /// <summary>How many threads a unit can take before one has no effect at all.</summary>
    /// <param name="most">The highest possible devotion.</param>
    public static int RoomForThreads(DevotionTalentType branch, Talent? talent, int most)
    {
        int each = branch == DevotionTalentType.tpRandom ? MostOfTangledThread : PointsOfThread;
        return Math.Max(0, (most - (talent?.devotionPoint ?? 0) + each - 1) / each);
    }

    /// <summary>
    /// How many threads of a branch are of use: as many as its talents still cost, or as the other branches leave over. All share one
    /// limit, so more would close the others.
    /// </summary>
    /// <param name="most">The highest possible devotion.</param>
    public int UsefulThreads(DevotionTalentType branch, int most)
    {
        int room = RoomForThreads(branch, talent, most);
        if (branch == DevotionTalentType.tpRandom)
            return room;
        int left = most - (talent?.devotionPoint ?? 0) - Branches.Where(other => other != branch).Sum(Missing);
        return Math.Min(room, (Math.Max(Missing(branch), left) + PointsOfThread - 1) / PointsOfThread);
    }

    /// <summary>The points that a branch still needs for all of its talents that can be learned together.</summary>
    private int Missing(DevotionTalentType branch)
    {
        int price = nodes.Where(node => node.IsRoot && node.devotionTalentType == branch).Sum(PriceFrom);
        return Math.Max(0, price - (talent?.PointsFor(branch) ?? 0));

        int PriceFrom(TalentNode node)
        {
            TalentNode[] next = [.. nodes.Where(node.IsBefore)];
            TalentNode[] taken = Array.FindAll(next, IsLearned);
            return (IsLearned(node) ? 0 : node.talentCost) + (taken.Length > 0 ? taken : next).Select(PriceFrom).DefaultIfEmpty().Max();
        }
    }

    public static int PriceOf(IEnumerable<TalentNode> chosen, DevotionTalentType branch) =>
        chosen.Where(node => node.devotionTalentType == branch).Sum(static node => node.talentCost);

    private TalentNode? Before(TalentNode node) => nodes.FirstOrDefault(other => other.IsBefore(node));
}
