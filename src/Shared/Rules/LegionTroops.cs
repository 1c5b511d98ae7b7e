using Vellmarch.Shared.Account;
using Vellmarch.Shared.Tables;
using static Vellmarch.Shared.Tables.ConstDesignTable;

namespace Vellmarch.Shared.Rules;

/// <summary>Which troops of a legion go out, where they stand, and what their commanders do for them.</summary>
public static class LegionTroops
{
    private const int TopStep = 10;

    /// <summary>The strength that a commander gives to all troops, by rarity and level.</summary>
    /// <param name="level">Null for somebody whom nobody has raised, such as the commanders of a stage.</param>
    /// <param name="constant">Finds a number of the game's design.</param>
    public static int StrengthFrom(UnitDataObject commander, int? level, Func<ConstID, int> constant) =>
        constant(ConstID.CorpsBuffByRare1 + commander.rare - 1)
        + (level is { } raised ? constant(ConstID.CorpsBuffByLevel00 + Math.Clamp(raised / 10, 0, TopStep)) : 0);

    /// <summary>What a commander of a class gives besides to troops of some clusters.</summary>
    public static IEnumerable<(int Cluster, int Strength)> StrengthByCluster(ClassObject commander) =>
        (commander.supportCorpsClusters ?? []).Zip(commander.supportCorpsValues ?? []);

    /// <summary>Each place of a formation takes the first troops of the cluster it likes best, or else the first that are left.</summary>
    /// <param name="clusters">The cluster of each of the troops.</param>
    /// <returns>By the number of the place, which of the troops stand there.</returns>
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
    /// Who goes out. A stage has fewer places than a legion has troops: the fallen stay behind, and the next ones step in for them.
    /// </summary>
    /// <param name="legion">The troops, in the order in which they go.</param>
    /// <param name="rested">Everybody stands up again for this battle.</param>
    /// <param name="places">How many the stage has room for.</param>
    /// <param name="clusterOf">The cluster of a kind of troops.</param>
    /// <param name="formation">Null leaves them in their order.</param>
    /// <returns>By the number of the place, the position in the legion.</returns>
    public static Dictionary<int, int> Muster(
        CorpsOfLegionData legion, bool rested, int places, Func<int, int?> clusterOf, LegionFormationDataObject? formation)
    {
        List<int> corps = legion.corps ?? [];
        int[] ready = [.. Enumerable.Range(0, corps.Count).Where(i => rested || legion.corpsHP?.ElementAtOrDefault(i) > 0).Take(places)];
        if (formation?.formation is not { } wishes)
            return ready.Index().ToDictionary(static one => one.Index, static one => one.Item);
        return LineUp([.. ready.Select(i => clusterOf(corps[i]))], wishes).ToDictionary(static one => one.Key, one => ready[one.Value]);
    }
}
