using Vellmarch.Shared.Tables;
using static Vellmarch.Shared.Tables.ConstDesignTable;

namespace Vellmarch.Shared.Rules;

/// <summary>Where the troops of a legion stand, and what their commanders do for them.</summary>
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
}
