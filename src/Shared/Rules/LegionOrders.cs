using Vellmarch.Shared.Account;
using Vellmarch.Shared.Tables;

namespace Vellmarch.Shared.Rules;

/// <summary>When a legion can set out, and when troops can be hired, trained and unlocked.</summary>
public static class LegionOrders
{
    /// <summary>The march points for a drill or a mission.</summary>
    public const int PointsOfMarch = 20;

    /// <summary>The most troops in a legion. Those without a place in the stage are reserves.</summary>
    public const int MostTroops = 10;

    /// <summary>Whether a legion has troops and a leader.</summary>
    /// <param name="team">The units of the legion, the leader first.</param>
    public static bool CanSetOut(CorpsOfLegionData? legion, IReadOnlyList<int>? team) =>
        legion?.corps is { Count: > 0 } && team is [>= 0, ..];

    /// <summary>The row of some troops. Where the tables no longer have their level, they count as of the highest below it.</summary>
    public static CorpsDataObject? RowOf(WorldTables world, int id, int level) =>
        world.Rows<CorpsDataObject>().Where(row => row.id == id && row.level <= level).MaxBy(static row => row.level);

    /// <summary>Whether the player has the troops that a new kind asks for.</summary>
    public static bool IsReady(CorpsDataObject row, IReadOnlyCollection<CorpsData> owned) =>
        Conditions(row).All(condition => owned.Any(troops => troops.id == condition.Troops && troops.level >= condition.Level));

    /// <summary>The kinds of troops that a new kind asks for, and their levels.</summary>
    public static IEnumerable<(int Troops, int Level)> Conditions(CorpsDataObject row) =>
        (row.unlockID ?? []).Select((id, i) => (id, Math.Max(1, row.unlockLevel?.ElementAtOrDefault(i) ?? 1)));

    /// <summary>The prices of the next levels of some troops, the first one first. They end before the highest level.</summary>
    /// <param name="rowAt">Returns the row of these troops at a level; null beyond the highest.</param>
    public static IEnumerable<CorpsUpgradeCost?> PricesOfTraining(int level, Func<int, CorpsDataObject?> rowAt)
    {
        for (; rowAt(level) is { } row && rowAt(level + 1) is not null; level++)
            yield return row.upgrade;
    }
}
