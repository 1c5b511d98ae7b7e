using Vellmarch.Engine.World;
using Vellmarch.Session.Storage;
using Vellmarch.Shared;
using Vellmarch.Shared.Tables.Battle;

namespace Vellmarch.Client.Battle.Field;

/// <summary>Shows the zones on the ground: their cells, and an effect in the middle.</summary>
public sealed class ZoneSigns : Component
{
    private const byte Good = 1, Bad = 2;
    private const float BetweenRings = 0.1f;

    private readonly Battlefield field;
    private readonly BattleTables tables;
    private readonly Dictionary<int, (bool Harms, IReadOnlyCollection<Point> Cells, SceneObject? Sign)> zones = [];
    private readonly CellOverlay area = new()
    {
        Styles =
        [
            new(Color.Hex("7BE08A").WithAlpha(0.55f), Sign: CellSign.Plus), new(Color.Hex("A457E8").WithAlpha(0.75f), Sign: CellSign.Hatch),
        ],
    };

    public ZoneSigns(Battlefield field, BattleTables tables)
    {
        (this.field, this.tables) = (field, tables);
        Children.Add(area);
        area.Resize(field.Plan.Width, field.Plan.Depth);
        foreach (Point cell in field.Cells)
            area.Heights[cell.X * area.Depth + cell.Y] = field.PlaceOf(cell).Y;
    }

    /// <summary>Shows a zone spreading in rings.</summary>
    public IEnumerator Spread(int id, int kind, Point middle, IReadOnlyList<Point> cells)
    {
        List<Point> laid = [];
        Lay(id, kind, middle, laid);
        foreach (IGrouping<int, Point> ring in cells.GroupBy(cell => cell.ManhattanDistance(middle)).OrderBy(static ring => ring.Key))
        {
            laid.AddRange(ring);
            Draw();
            yield return Wait.Seconds(BetweenRings);
        }
    }

    /// <param name="id">Identifies the zone until it ends.</param>
    /// <param name="kind">The row in the table of zones.</param>
    public void Lay(int id, int kind, Point middle, IReadOnlyCollection<Point> cells)
    {
        if (tables.GetPlaceZoneBuff(kind) is not { } row)
            return;
        bool harms = row.buffs?.Any(buff => tables.GetBuff(buff)?.effectType == Buff.EffectType.debuff) == true;
        zones[id] = (harms, cells, Place(row, middle));
        Draw();
    }

    public void Remove(int id)
    {
        if (!zones.Remove(id, out (bool Harms, IReadOnlyCollection<Point> Cells, SceneObject? Sign) zone))
            return;
        if (zone.Sign)
            zone.Sign.Destroy();
        Draw();
    }

    private void Draw()
    {
        area.Clear();
        foreach ((bool harms, IReadOnlyCollection<Point> cells, _) in zones.Values)
        {
            foreach (Point cell in cells)
                area[cell.X, cell.Y] = harms ? Bad : Good;
        }
    }

    private SceneObject? Place(PlaceZoneBuff zone, Point middle)
    {
        if (FileManager.LoadAsset<Model>($"BuffObj/Object/o{zone.objId}") is not { } model)
            return null;
        SceneObject sign = model.Build();
        sign.Parent = Object;
        sign.LocalPosition = field.PlaceOf(middle) + new System.Numerics.Vector3(0, 0.01f, 0);
        return sign;
    }
}
