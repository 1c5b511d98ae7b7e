using Vellmarch.Shared.Rules;
using Vellmarch.Shared.Tables;

namespace Vellmarch.Session.Data;

/// <summary>What commanders do for their troops, and where those stand.</summary>
public static class Troops
{
    /// <summary>The strength that commanders give to troops of a cluster.</summary>
    public static int GetCorpsBuff(List<int>? leigonTeamList, int cluster)
    {
        int total = 0;
        foreach (int commander in leigonTeamList ?? [])
        {
            if (ClientData.GetUnitData(commander) is not { } kind || ClientData.instance.GetClassData(kind._class) is not { } ownClass)
                continue;
            total += LegionTroops.StrengthFrom(kind, ClientData.instance.GetUnit(commander)?.GetLv(), ClientData.GetConstValue)
                + LegionTroops.StrengthByCluster(ownClass).Where(part => part.Cluster == cluster).Sum(static part => part.Strength);
        }
        return total;
    }

    /// <summary>Which of the troops stands at each place of a formation.</summary>
    public static Dictionary<int, int> GetCorpsPositionByFormation(List<int> srcCorpsData, int formationID) =>
        GetCorpsPositionByFormation(srcCorpsData, ClientData.GetLegionFormationData(formationID)?.formation);

    /// <returns>By the number of the place, the position in the list.</returns>
    public static Dictionary<int, int> GetCorpsPositionByFormation(
        List<int> srcCorpsData, IEnumerable<LegionFormationDataObjectDetail>? formation) =>
        LegionTroops.LineUp(srcCorpsData.ConvertAll(GetTroopCluster), formation ?? []);

    /// <summary>The cluster of the player's troops of a kind.</summary>
    private static int? GetTroopCluster(int corpsID) =>
        ClientData.instance.userData?.GetCorpsData(corpsID) is { } troops
        && ClientData.GetCorpsData(troops.id, troops.level) is { } row
        && ClientData.GetUnitData(row.unitID) is { } soldier
            ? soldier.GetCluster()
            : null;
}
