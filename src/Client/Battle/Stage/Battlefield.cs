using System.Numerics;
using Vellmarch.Battle.Rules;
using Vellmarch.Engine.World;
using Vellmarch.Shared;
using Vellmarch.Shared.Tables;
using Vellmarch.Shared.Tables.Battle;
using Vellmarch.Skin.Land;

namespace Vellmarch.Client.Battle.Stage;

/// <summary>The cells of a stage: who can go where, and what a skill reaches.</summary>
public sealed class Battlefield(QuestObject quest)
{
    /// <summary>How much higher a neighbouring cell may be for somebody on foot.</summary>
    private const float Climb = MapPlan.Step + 0.01f;

    private static readonly Point[] Ways = [new(1, 0), new(0, 1), new(-1, 0), new(0, -1)];

    public MapPlan Plan { get; } = new(Region.Of(quest.theme ?? ""), quest.width, quest.height, quest.map ?? [], quest.map_element ?? []);

    public IEnumerable<Point> Cells =>
        Enumerable.Range(0, Plan.Width * Plan.Depth).Select(i => new Point(i / Plan.Depth, i % Plan.Depth)).Where(IsOpen);

    public bool IsOpen(Point cell) => Plan.IsFirm(cell.X, cell.Y) && Plan.ThingAt(cell.X, cell.Y) < Thing.Tree;

    /// <summary>Where somebody's feet are who stands on a cell.</summary>
    public Vector3 PlaceOf(Point cell) => new(cell.X, Plan.Height(cell.X, cell.Y), cell.Y);

    /// <summary>The cells that somebody takes up who stands on one; a big unit fills a square.</summary>
    public static IEnumerable<Point> Body(Unit unit, Point middle)
    {
        int side = unit.size / 2 * 2 + 1;
        return Enumerable.Range(0, side * side).Select(i => middle + new Point(i / side - side / 2, i % side - side / 2));
    }

    /// <summary>Whether a unit has room on a cell. Big ones also want the ground under them to be even enough.</summary>
    public bool Fits(Unit unit, Point cell, Func<Point, Unit?> unitAt) => Body(unit, cell).All(part =>
        IsOpen(part) && (unitAt(part) is not { } other || other == unit) && MathF.Abs(PlaceOf(part).Y - PlaceOf(cell).Y) < Climb);

    /// <summary>The cells that a unit can cross, each with the one before it on the way. Friends let each other pass.</summary>
    /// <param name="unit">Who walks.</param>
    /// <param name="from">Where the way begins.</param>
    /// <param name="steps">How many cells it can be long.</param>
    /// <param name="unitAt">Finds who stands on a cell.</param>
    public Dictionary<Point, Point> Reach(Unit unit, Point from, int steps, Func<Point, Unit?> unitAt)
    {
        Dictionary<Point, Point> before = new() { [from] = from };
        List<Point> edge = [from];
        bool flies = unit.GetMoveOptionFlag().HasFlag(GridSelectionFlag.IgnoreGeoLimit);
        for (int step = 0; step < steps && edge.Count > 0; step++)
        {
            List<Point> next = [];
            foreach (Point cell in edge)
            {
                foreach (Point neighbour in Ways.Select(way => cell + way))
                {
                    if (before.ContainsKey(neighbour) || !CanCross(unit, neighbour, unitAt) || (!flies && PlaceOf(neighbour).Y - PlaceOf(cell).Y > Climb))
                        continue;
                    before[neighbour] = cell;
                    next.Add(neighbour);
                }
            }
            edge = next;
        }
        return before;
    }

    public Dictionary<Point, Point> Reach(Unit unit, Func<Point, Unit?> unitAt) => Reach(unit, unit.gridPos, unit.MOV, unitAt);

    /// <summary>The way to a reachable cell, from the first step on.</summary>
    public static List<Point> WayTo(Point cell, Dictionary<Point, Point> reach)
    {
        List<Point> way = [];
        for (; reach.TryGetValue(cell, out Point before) && before != cell; cell = before)
            way.Insert(0, cell);
        return way;
    }

    private bool CanCross(Unit unit, Point cell, Func<Point, Unit?> unitAt) =>
        unit.size > 1 ? Fits(unit, cell, unitAt) : IsOpen(cell) && (unitAt(cell) is not { } other || unit.IsFriendly(other));

    /// <summary>The cells at which a skill can be aimed from a place.</summary>
    public IEnumerable<Point> Targets(Skill skill, Point from) => Cells.Where(cell => CanAim(skill, from, cell));

    /// <summary>Whether a cell is near enough, and in line if the skill goes straight ahead.</summary>
    public static bool CanAim(Skill skill, Point from, Point cell)
    {
        (Point range, Point way) = (skill.GetRange(), cell - from);
        int distance = cell.ManhattanDistance(from);
        return distance >= range.Min && distance <= range.Max && skill.Pattern switch
        {
            Skill.AttackPattern.LineAE or Skill.AttackPattern.LineVAE or Skill.AttackPattern.ExtendAE => way.X == 0 || way.Y == 0,
            Skill.AttackPattern.SlashAE => Math.Abs(way.X) == Math.Abs(way.Y),
            _ => true,
        };
    }

    /// <summary>The cells that a skill hits when it is aimed at one of them.</summary>
    public IEnumerable<Point> Hit(Skill skill, Point from, Point target)
    {
        int size = skill.GetEffectRange().Max;
        Point ahead = new(Math.Sign(target.X - from.X), Math.Sign(target.Y - from.Y)), aside = new(ahead.Y, ahead.X);
        return skill.Pattern switch
        {
            Skill.AttackPattern.Circle => [target],
            Skill.AttackPattern.LineAE => Enumerable.Range(1 - size, 2 * size - 1).SelectMany(row => Ray(from + aside * row, ahead)),
            Skill.AttackPattern.ExtendAE => Enumerable.Range(-size, 2 * size + 1).Select(i => target + aside * i).Where(IsOpen),
            Skill.AttackPattern.LineVAE => ((Point[])[ahead, ahead + aside, ahead - aside]).SelectMany(way => Ray(from, way)),
            Skill.AttackPattern.FlashAE => Targets(skill, from),
            Skill.AttackPattern.BombXAE => Cells.Where(cell => Math.Abs(cell.X - target.X) == Math.Abs(cell.Y - target.Y) && Math.Abs(cell.X - target.X) <= size),
            Skill.AttackPattern.BombCrossAE => Cells.Where(cell => (cell.X == target.X || cell.Y == target.Y) && cell.ManhattanDistance(target) <= size),
            Skill.AttackPattern.BombSquareAE => Cells.Where(cell => Math.Abs(cell.X - target.X) <= size && Math.Abs(cell.Y - target.Y) <= size),
            Skill.AttackPattern.SlashAE => ((Point[])[target, target + aside, target - aside]).Where(IsOpen),
            _ => Cells.Where(cell => cell.ManhattanDistance(target) <= size),
        };

        IEnumerable<Point> Ray(Point start, Point way)
        {
            Point range = skill.GetRange();
            return Enumerable.Range(range.Min, range.Max - range.Min + 1).Select(i => start + way * i).Where(IsOpen);
        }
    }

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
