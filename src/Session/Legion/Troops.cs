using Vellmarch.Shared.Rules;
using Vellmarch.Shared.Tables;

namespace Vellmarch.Session;

/// <summary>Commanders' bonuses for troops, and the places of troops in a formation.</summary>
public static class Troops
{
    /// <summary>The strength bonus of the commanders to troops of a cluster.</summary>
    public static int GetCorpsBuff(List<int>? leigonTeamList, int cluster)
    {
        int total = 0;
        foreach (int commander in (leigonTeamList ?? []).Where(static one => one >= 0))
        {
            if (ClientData.GetUnitData(commander) is not { } kind || ClientData.instance.GetClassData(kind._class) is not { } ownClass)
                continue;
            total += LegionTroops.StrengthFrom(kind, ClientData.instance.GetUnit(commander)?.GetLv(), ClientData.GetConstValue)
                + LegionTroops.StrengthByCluster(ownClass).Where(part => part.Cluster == cluster).Sum(static part => part.Strength);
        }
        return total;
    }

    /// <summary>Assigns troops to the places of a formation.</summary>
    public static Dictionary<int, int> GetCorpsPositionByFormation(List<int> srcCorpsData, int formationID) =>
        GetCorpsPositionByFormation(srcCorpsData, ClientData.GetLegionFormationData(formationID)?.formation);

    /// <returns>Positions in the list, by number of the place.</returns>
    public static Dictionary<int, int> GetCorpsPositionByFormation(
        List<int> srcCorpsData, IEnumerable<LegionFormationDataObjectDetail>? formation) =>
        LegionTroops.LineUp(srcCorpsData.ConvertAll(GetTroopCluster), formation ?? []);

    /// <summary>The cluster of one kind of the player's troops.</summary>
    public static int? GetTroopCluster(int corpsID) =>
        ClientData.instance.userData?.GetCorpsData(corpsID)?.Row is { } row
        && ClientData.GetUnitData(row.unitID) is { } soldier
            ? soldier.GetCluster()
            : null;
}
