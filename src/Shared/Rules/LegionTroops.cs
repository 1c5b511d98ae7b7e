using Vellmarch.Shared.Account;
using Vellmarch.Shared.Tables;
using static Vellmarch.Shared.Tables.ConstDesignTable;

namespace Vellmarch.Shared.Rules;

/// <summary>Which troops of a legion take part, their places, and the bonuses of their commanders.</summary>
public static class LegionTroops
{
    private const int TopStep = 10;

    /// <summary>The bonus of a commander to all troops, by rarity and level.</summary>
    /// <param name="level">Null for a commander without a level of its own, such as those of a stage.</param>
    /// <param name="constant">Returns a constant of the game's design.</param>
    public static int StrengthFrom(UnitDataObject commander, int? level, Func<ConstID, int> constant) =>
        constant(ConstID.CorpsBuffByRare1 + commander.rare - 1)
        + (level is { } raised ? constant(ConstID.CorpsBuffByLevel00 + Math.Clamp(raised / 10, 0, TopStep)) : 0);

    /// <summary>The additional bonus of a commander's class to the troops of some clusters.</summary>
    public static IEnumerable<(int Cluster, int Strength)> StrengthByCluster(ClassObject commander) =>
        (commander.supportCorpsClusters ?? []).Zip(commander.supportCorpsValues ?? []);

    /// <summary>Fills each place of a formation with the first troops of its preferred cluster, or else the first that are left.</summary>
    /// <param name="clusters">The cluster of each of the troops.</param>
    /// <returns>The index of the troops at each place, by the number of the place.</returns>
    public static Dictionary<int, int> LineUp(IReadOnlyList<int?> clusters, IEnumerable<LegionFormationDataObjectDetail> formation)
    {
        Dictionary<int, int> places = [];
        List<int> free = [.. Enumerable.Range(0, clusters.Count)];
        foreach (LegionFormationDataObjectDetail place in formation.Take(clusters.Count))
        {
            int liked = (place.clusterSort ?? []).Select(cluster => free.FindIndex(position => clusters[position] == cluster))
                .FirstOrDefault(static found => found >= 0);
            places[place.positionIndex] = free[liked];
            free.RemoveAt(liked);
        }
        return places;
    }

    /// <summary>
    /// The troops that take part. A stage has fewer places than a legion has troops: each place takes the best ones for it that can still
    /// stand, and the others are reserves.
    /// </summary>
    /// <param name="legion">The troops, in their order.</param>
    /// <param name="rested">Whether fallen troops are restored for this battle.</param>
    /// <param name="places">The number of places in the stage.</param>
    /// <param name="clusterOf">The cluster of a kind of troops.</param>
    /// <param name="formation">The formation; null keeps the troops in their order.</param>
    /// <returns>The index in the legion, by the number of the place.</returns>
    public static Dictionary<int, int> Muster(
        CorpsOfLegionData legion, bool rested, int places, Func<int, int?> clusterOf, LegionFormationDataObject? formation)
    {
        List<int> corps = legion.corps ?? [];
        int[] ready = [.. Enumerable.Range(0, corps.Count).Where(i => rested || legion.corpsHP?.ElementAtOrDefault(i) > 0)];
        if (formation?.formation is not { } wishes)
            return ready.Take(places).Index().ToDictionary(static one => one.Index, static one => one.Item);
        return LineUp([.. ready.Select(i => clusterOf(corps[i]))], wishes.Where(place => place.positionIndex < places))
            .ToDictionary(static one => one.Key, one => ready[one.Value]);
    }
}
