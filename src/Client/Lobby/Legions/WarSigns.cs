using Vellmarch.Client.Battle.Legions;

namespace Vellmarch.Client.Lobby.Legions;

/// <summary>The icons of troops in the war.</summary>
public static class WarSigns
{
    /// <summary>The four kinds of troops.</summary>
    public static int[] Clusters => TroopSigns.Clusters;

    public static string OfTroops(int cluster) => TroopSigns.Of(cluster);
}
