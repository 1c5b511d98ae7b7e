using Vellmarch.Battle.Rules;
using Vellmarch.Shared;
using Vellmarch.Shared.Tables.Battle;

namespace Vellmarch.Battle;

/// <summary>
/// Finds a path over the cells of a battle. The search is greedy, so a path around obstacles may be longer than necessary, but it is always
/// the same one.
/// </summary>
public sealed class GridAStar
{
    /// <summary>How much higher the next cell may be, including what stands on it.</summary>
    private const float Climb = 0.51f;

    /// <summary>The extra cost of passing a unit.</summary>
    private const float Crowd = 1.4142135f + 1;

    private static readonly Point[] Neighbours = [new(0, -1), new(-1, 0), new(1, 0), new(0, 1)];

    private readonly Board board;
    private readonly LitCells field;
    private readonly State[] states;
    private readonly int[] cameFrom;
    private readonly float[] costs;
    private readonly float[] totals;
    private readonly BinaryHeap<int> open;

    /// <param name="field">Knows which unit stands on which cell.</param>
    public GridAStar(Board board, LitCells field)
    {
        (this.board, this.field) = (board, field);
        int size = board.Width * board.Depth;
        (states, cameFrom, costs, totals) = (new State[size], new int[size], new float[size], new float[size]);
        open = new BinaryHeap<int>(Comparer<int>.Create((one, other) => totals[one].CompareTo(totals[other])));
    }

    private enum State : byte
    {
        New,
        Open,
        Closed,
    }

    /// <summary>The cells from one to another, both included; null when there is no way.</summary>
    /// <param name="side">
    /// The side to move: units of other sides block the way, except on the last cell. For <see cref="Faction.Invalid"/> all others do.
    /// </param>
    /// <param name="ego">The unit that walks, in the manner of its class; it prefers ways around other units.</param>
    /// <param name="moveType">The manner of moving when no unit is given.</param>
    public List<Point>? Search(Point start, Point end, Faction side, Unit? ego, Unit.Type moveType = Unit.Type.None)
    {
        if (start == end)
            return [end];
        if (ego is not null)
            moveType = (Unit.Type)(ego.ClassRow?.type ?? 0);

        Array.Clear(states);
        open.Clear();
        Reach(start, board.IndexOf(start), 0);
        while (open.Count > 0)
        {
            int current = open.RemoveRoot();
            Point cell = new(current / board.Depth, current % board.Depth);
            if (cell == end)
                return ReconstructPath(board.IndexOf(start), current);
            states[current] = State.Closed;
            foreach (Point way in Neighbours)
            {
                Point neighbour = cell + way;
                if (!IsPassable(cell, neighbour, moveType) || states[board.IndexOf(neighbour)] == State.Closed)
                    continue;
                Unit? there = field.GetUnit(neighbour);
                if (there is not null && there != ego && neighbour != end && moveType is not (Unit.Type.Lancer or Unit.Type.Knight)
                    && there.GetFaction() != side)
                    continue;
                Reach(neighbour, current, costs[current] + 1 + (ego is not null && there is not null ? Crowd : 0));
            }
        }
        return null;

        // A cell that turns out to be nearer keeps its place in the queue.
        void Reach(Point cell, int from, float cost)
        {
            int index = board.IndexOf(cell);
            if (states[index] == State.Open && cost >= costs[index])
                return;
            (cameFrom[index], costs[index], totals[index]) = (from, cost, cost + cell.SquareDistance(end));
            if (states[index] == State.Open)
                return;
            states[index] = State.Open;
            open.Insert(index);
        }
    }

    /// <summary>Whether the ground allows the step. Flying units only need to stay on the map.</summary>
    private bool IsPassable(Point from, Point to, Unit.Type moveType)
    {
        if (moveType == Unit.Type.Lancer)
            return board.IsInside(to);
        return board.IsOpen(to) && HeightOf(to) - HeightOf(from) <= Climb;
    }

    private float HeightOf(Point cell) => board.HeightOf(cell) + (field.GetProp(cell)?.Height ?? 0);

    private List<Point> ReconstructPath(int start, int end)
    {
        List<Point> way = [];
        for (int at = end; ; at = cameFrom[at])
        {
            way.Add(new Point(at / board.Depth, at % board.Depth));
            if (at == start)
                break;
        }
        way.Reverse();
        return way;
    }
}
