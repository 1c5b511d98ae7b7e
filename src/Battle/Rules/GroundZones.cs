using Vellmarch.Shared;
using Vellmarch.Shared.Tables.Battle;

namespace Vellmarch.Battle.Rules;

/// <summary>Zones on the ground of a battle. A cell may lie in several; a unit there has the buffs of all of them.</summary>
public sealed class GroundZones
{
    private readonly List<GridBuff> zones = [];

    /// <summary>Called when a zone ends or is replaced.</summary>
    public event Action<GridBuff>? Ended;

    /// <summary>The current zones, the oldest first.</summary>
    public IReadOnlyList<GridBuff> All => zones;

    /// <summary>Adds a zone. It replaces an older one with the same middle.</summary>
    public void Lay(GridBuff zone)
    {
        RemoveAll(older => older.Middle == zone.Middle);
        zones.Add(zone);
    }

    /// <summary>Counts one turn for all zones.</summary>
    public void Tick()
    {
        foreach (GridBuff zone in zones)
            zone.buffTurn--;
        RemoveAll(static zone => zone.buffTurn < 1);
    }

    /// <summary>The buffs that the zones on a cell give.</summary>
    public IEnumerable<int> GetBuffs(Point cell)
    {
        foreach (GridBuff zone in zones)
        {
            if (!zone.Cells.Contains(cell))
                continue;
            foreach (int buff in zone.Row.buffs ?? [])
                yield return buff;
        }
    }

    private void RemoveAll(Predicate<GridBuff> which)
    {
        for (int i = zones.Count - 1; i >= 0; i--)
        {
            if (!which(zones[i]))
                continue;
            GridBuff zone = zones[i];
            zones.RemoveAt(i);
            Ended?.Invoke(zone);
        }
    }

    /// <summary>One zone on the map.</summary>
    public sealed class GridBuff(PlaceZoneBuff row, Point middle, IReadOnlyCollection<Point> cells)
    {
        public PlaceZoneBuff Row { get; } = row;

        public Point Middle { get; } = middle;

        /// <summary>Its cells, in the order of the map.</summary>
        public IReadOnlyCollection<Point> Cells { get; } = cells;

        /// <summary>The id of the zone throughout the battle.</summary>
        public int unitPlaceId { get; init; }

        /// <summary>Turns left.</summary>
        public int buffTurn { get; set; }
    }
}
