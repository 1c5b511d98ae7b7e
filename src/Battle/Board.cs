using Vellmarch.Battle.Rules;
using Vellmarch.Shared;
using Vellmarch.Shared.Tables;
using Vellmarch.Shared.Tables.Battle;

namespace Vellmarch.Battle;

/// <summary>The cells of a stage as plain numbers: who has room where. It never changes.</summary>
public sealed class Board
{
    /// <summary>How much higher the next number of a map is.</summary>
    public const float Step = 0.5f;

    /// <summary>How much higher a neighbouring cell may be for somebody on foot.</summary>
    private const float Climb = Step + 0.01f;

    /// <summary>The things from this number on close their cell.</summary>
    private const int FirstObstacle = 51;

    private static readonly Point[] Ways = [new(1, 0), new(0, 1), new(-1, 0), new(0, -1)];

    private readonly float[] heights;
    private readonly bool[] open, obstacle;

    public Board(QuestObject quest)
    {
        (Width, Depth) = (quest.width, quest.height);
        heights = new float[Width * Depth];
        open = new bool[Width * Depth];
        obstacle = new bool[Width * Depth];
        for (var i = 0; i < heights.Length; i++)
        {
            var number = quest.map.At(i);
            heights[i] = (Math.Max(number, 1) + 1) * Step;
            open[i] = number > 0 && quest.map_element.At(i) < FirstObstacle;
            obstacle[i] = number > 0 && !open[i];
        }

        foreach (var thing in quest.map_decors ?? [])
        {
            var cell = new Point(thing.x, thing.y);
            if (thing.block == 0 || !IsInside(cell) || quest.map.At(IndexOf(cell)) < 0)
                continue;
            open[IndexOf(cell)] = false;
            obstacle[IndexOf(cell)] = true;
        }

        Cells = [.. Enumerable.Range(0, heights.Length).Where(i => open[i]).Select(i => new Point(i / Depth, i % Depth))];
    }

    public int Width { get; }

    public int Depth { get; }

    /// <summary>All cells that somebody could stand on.</summary>
    public Point[] Cells { get; }

    public bool IsInside(Point cell) => (uint)cell.X < (uint)Width && (uint)cell.Y < (uint)Depth;

    public int IndexOf(Point cell) => cell.X * Depth + cell.Y;

    public bool IsOpen(Point cell) => IsInside(cell) && open[IndexOf(cell)];

    /// <summary>Something stands there that cannot be crossed; a gap is no obstacle.</summary>
    public bool IsObstacle(Point cell) => IsInside(cell) && obstacle[IndexOf(cell)];

    /// <summary>The height on which somebody stands; the lowest number outside of the map.</summary>
    public float HeightOf(Point cell) => IsInside(cell) ? heights[IndexOf(cell)] : float.MinValue;

    /// <summary>The cells that somebody takes up who stands on one; a big unit fills a square.</summary>
    public static IEnumerable<Point> Body(Unit unit, Point middle)
    {
        if (unit.size < 2)
            return [middle];
        var side = unit.size / 2 * 2 + 1;
        return Enumerable.Range(0, side * side).Select(i => middle + new Point(i / side - side / 2, i % side - side / 2));
    }

    /// <summary>Who stands where, by <see cref="IndexOf"/>.</summary>
    public Unit?[] Place(List<Unit> units)
    {
        var standing = new Unit?[heights.Length];
        foreach (var unit in units)
        {
            if (unit.isProp || unit.HP < 1)
                continue;
            foreach (var part in Body(unit, unit.gridPos))
            {
                if (IsInside(part))
                    standing[IndexOf(part)] ??= unit;
            }
        }

        return standing;
    }

    /// <summary>Whether a unit has room on a cell. Big ones also want the ground under them to be even enough.</summary>
    public bool Fits(Unit unit, Point cell, Unit?[] standing)
    {
        if (unit.size < 2)
            return IsOpen(cell) && (standing[IndexOf(cell)] is not { } there || there == unit);
        foreach (var part in Body(unit, cell))
        {
            if (!IsOpen(part) || (standing[IndexOf(part)] is { } other && other != unit) || MathF.Abs(HeightOf(part) - HeightOf(cell)) >= Climb)
                return false;
        }

        return true;
    }

    /// <summary>The cells that a unit can cross, nearest first, each with the one before it on the way. Friends let each other pass.</summary>
    public Ways4 Reach(Unit unit, Point from, int steps, Unit?[]? standing)
    {
        var before = new int[heights.Length];
        Array.Fill(before, -1);
        var cells = new List<Point> { from };
        before[IndexOf(from)] = IndexOf(from);
        var flies = unit.GetMoveOptionFlag().HasFlag(GridSelectionFlag.IgnoreGeoLimit);
        for (int step = 0, next = 0; step < steps && next < cells.Count; step++)
        {
            for (var end = cells.Count; next < end; next++)
            {
                var cell = cells[next];
                foreach (var way in Ways)
                {
                    var neighbour = cell + way;
                    if (!IsOpen(neighbour) || before[IndexOf(neighbour)] >= 0 || !CanCross(unit, neighbour, standing)
                        || (!flies && HeightOf(neighbour) - HeightOf(cell) > Climb))
                        continue;
                    before[IndexOf(neighbour)] = IndexOf(cell);
                    cells.Add(neighbour);
                }
            }
        }

        return new Ways4(this, cells, before);
    }

    private bool CanCross(Unit unit, Point cell, Unit?[]? standing)
    {
        if (standing is null)
            return true;
        return unit.size > 1 ? Fits(unit, cell, standing) : standing[IndexOf(cell)] is not { } other || unit.IsFriendly(other);
    }

    /// <summary>Where somebody can get to, and how.</summary>
    public sealed class Ways4(Board board, List<Point> cells, int[] before)
    {
        public List<Point> Cells { get; } = cells;

        public bool Contains(Point cell) => board.IsInside(cell) && before[board.IndexOf(cell)] >= 0;

        /// <summary>The way to a reachable cell, from the first step on.</summary>
        public List<Point> To(Point cell)
        {
            List<Point> way = [];
            for (var at = board.IndexOf(cell); before[at] >= 0 && before[at] != at; at = before[at])
                way.Add(new Point(at / board.Depth, at % board.Depth));
            way.Reverse();
            return way;
        }
    }
}
