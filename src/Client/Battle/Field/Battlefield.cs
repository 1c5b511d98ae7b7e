using Vellmarch.Battle;
using Vellmarch.Engine.World;
using Vellmarch.Shared;
using Vellmarch.Skin.Land;

namespace Vellmarch.Client.Battle.Field;

/// <summary>The ground of a stage: where its cells lie in the world.</summary>
public sealed class Battlefield(QuestObject quest)
{
    public MapPlan Plan { get; } = PlanOf(quest);

    /// <summary>The cells of the field; by default all that a unit can stand on.</summary>
    public Point[] Cells { get; init; } = new Board(quest).Cells;

    /// <summary>How far the bars at the upper edge of the window reach down, which would hide words over the units.</summary>
    public float Headroom { get; set; }

    public Vector3 Middle => new(Plan.Width / 2f - 0.5f, 1, Plan.Depth / 2f - 0.5f);

    /// <summary>The map of a stage, with all that stands on it.</summary>
    public static MapPlan PlanOf(QuestObject quest)
    {
        PropSlot[] tiles = quest.replace_tiles ?? [];
        return new MapPlan(
            Region.Of(quest.theme ?? ""), quest.width, quest.height, quest.map ?? [], quest.map_element ?? [],
            [.. (quest.map_decors ?? []).Concat(tiles).Select(static thing => new Decoration(
                (Thing)thing.id, thing.x, thing.y, StageBattle.RotationFromDir(thing.dir),
                thing.height > PropSlot.OnTheGround ? thing.height : null))],
            [.. tiles.Select(static tile => (tile.x, tile.y))]);
    }

    /// <summary>The place in the world at which a unit on a cell stands.</summary>
    public Vector3 PlaceOf(Point cell) => new(cell.X, Plan.Height(cell.X, cell.Y), cell.Y);

    /// <summary>The cell that a ray meets first.</summary>
    public Point? Find(Ray ray)
    {
        (float nearest, Point? found) = (float.PositiveInfinity, null);
        foreach (Point cell in Cells)
        {
            float distance = (PlaceOf(cell).Y - ray.Start.Y) / ray.Direction.Y;
            Vector3 hit = ray.At(distance);
            if (distance > 0 && distance < nearest && MathF.Abs(hit.X - cell.X) <= 0.5f && MathF.Abs(hit.Z - cell.Y) <= 0.5f)
                (nearest, found) = (distance, cell);
        }
        return found;
    }
}
