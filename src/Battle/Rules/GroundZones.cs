using Vellmarch.Shared;
using Vellmarch.Shared.Tables.Battle;

namespace Vellmarch.Battle.Rules;

/// <summary>Zones on the ground of a battle. A cell may lie in several; whoever stands there has the buffs of them all.</summary>
public sealed class GroundZones
{
    private readonly List<GridBuff> zones = [];

    /// <summary>The zones that lie now, the oldest first.</summary>
    public IReadOnlyList<GridBuff> All => zones;

    /// <summary>Lays a zone. An older one with the same middle gives way to it altogether.</summary>
    public void Lay(PlaceZoneBuff zone, Point middle, IEnumerable<Point> cells, int turns)
    {
        zones.RemoveAll(older => older.Middle == middle);
        zones.Add(new GridBuff(zone, middle, [.. cells]) { buffTurn = turns });
    }

    /// <summary>A turn passes for all zones.</summary>
    public void Tick()
    {
        foreach (var zone in zones)
            zone.buffTurn--;
        zones.RemoveAll(static zone => zone.buffTurn < 1);
    }

    /// <summary>The buffs that the zones on a cell give.</summary>
    public IEnumerable<int> GetBuffs(Point cell) =>
        zones.Where(zone => zone.Cells.Contains(cell)).SelectMany(static zone => zone.Row.buffs ?? []);

    /// <summary>One zone where it lies.</summary>
    public sealed class GridBuff(PlaceZoneBuff row, Point middle, HashSet<Point> cells)
    {
        public PlaceZoneBuff Row { get; } = row;

        public Point Middle { get; } = middle;

        public IReadOnlySet<Point> Cells { get; } = cells;

        /// <summary>Turns left.</summary>
        public int buffTurn { get; set; }
    }
}
