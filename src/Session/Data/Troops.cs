using Vellmarch.Shared;
using Vellmarch.Shared.Tables;

namespace Vellmarch.Session.Data;

/// <summary>What commanders do for their troops, and where those stand.</summary>
public static class Troops
{
    // The constants for a commander begin one after the first number and at the second.
    private const int BuffByRare = (int)ConstDesignTable.ConstID.CorpsBuffByRare1 - 1;
    private const int BuffByLevel = (int)ConstDesignTable.ConstID.CorpsBuffByLevel00;

    /// <summary>The strength that commanders give to troops of a cluster.</summary>
    public static int GetCorpsBuff(List<int>? leigonTeamList, int cluster)
    {
        int total = 0;
        foreach (int commander in leigonTeamList ?? [])
        {
            if (ClientData.GetUnitData(commander) is not { } kind || ClientData.instance.GetClassData(kind._class) is not { } ownClass)
                continue;
            int pairs = Math.Min(ownClass.supportCorpsClusters?.Length ?? 0, ownClass.supportCorpsValues?.Length ?? 0);
            for (int i = 0; i < pairs; i++)
            {
                if (ownClass.supportCorpsClusters.At(i) == cluster)
                    total += ownClass.supportCorpsValues.At(i);
            }
            total += ClientData.GetConstValue((ConstDesignTable.ConstID)(BuffByRare + kind.rare));
            if (ClientData.instance.GetUnit(commander) is { } owned)
                total += ClientData.GetConstValue((ConstDesignTable.ConstID)(BuffByLevel + Math.Clamp(owned.GetLv() / 10, 0, 10)));
        }
        return total;
    }

    /// <summary>Which of the troops stands at each place of a formation.</summary>
    public static Dictionary<int, int> GetCorpsPositionByFormation(List<int> srcCorpsData, int formationID) =>
        GetCorpsPositionByFormation(srcCorpsData, ClientData.GetLegionFormationData(formationID)?.formation);

    /// <summary>Each place takes the first troops of the cluster it likes best, or else the first that are left.</summary>
    /// <returns>By the number of the place, the position in the list.</returns>
    public static Dictionary<int, int> GetCorpsPositionByFormation(
        List<int> srcCorpsData, IEnumerable<LegionFormationDataObjectDetail>? formation)
    {
        Dictionary<int, int> places = [];
        List<int> free = [.. Enumerable.Range(0, srcCorpsData.Count)];
        foreach (LegionFormationDataObjectDetail place in formation ?? [])
        {
            if (free.Count == 0)
                break;
            int taken = free[0];
            foreach (int cluster in place.clusterSort ?? [])
            {
                int liked = free.FindIndex(position => GetTroopCluster(srcCorpsData[position]) == cluster);
                if (liked < 0)
                    continue;
                taken = free[liked];
                break;
            }
            free.Remove(taken);
            places[place.positionIndex] = taken;
        }
        return places;
    }

    /// <summary>The cluster of the player's troops of a kind.</summary>
    private static int? GetTroopCluster(int corpsID) =>
        ClientData.instance.userData?.GetCorpsData(corpsID) is { } troops
        && ClientData.GetCorpsData(troops.id, troops.level) is { } row
        && ClientData.GetUnitData(row.unitID) is { } soldier
            ? soldier.GetCluster()
            : null;
}
