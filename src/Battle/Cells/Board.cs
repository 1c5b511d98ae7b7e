using Vellmarch.Shared;
using Vellmarch.Shared.Tables;

namespace Vellmarch.Battle;

/// <summary>The cells of a stage as plain numbers: how high they are, and whether a unit could stand there. It never changes.</summary>
public sealed class Board
{
    /// <summary>How much higher the next number of a map is.</summary>
    public const float Step = 0.5f;

    /// <summary>Map objects from this number on block their cell.</summary>
    private const int FirstObstacle = 51;

    private readonly float[] heights;
    private readonly bool[] open, obstacle;

    public Board(QuestObject quest)
    {
        (Width, Depth) = (quest.width, quest.height);
        heights = new float[Width * Depth];
        open = new bool[Width * Depth];
        obstacle = new bool[Width * Depth];
        for (int i = 0; i < heights.Length; i++)
        {
            int number = quest.map.At(i);
            heights[i] = (Math.Max(number, 1) + 1) * Step;
            open[i] = number > 0 && quest.map_element.At(i) < FirstObstacle;
            obstacle[i] = number > 0 && !open[i];
        }
        foreach (PropSlot thing in quest.map_decors ?? [])
        {
            Point cell = new(thing.x, thing.y);
            if (thing.block == 0 || !IsInside(cell) || quest.map.At(IndexOf(cell)) < 0)
                continue;
            open[IndexOf(cell)] = false;
            obstacle[IndexOf(cell)] = true;
        }
        Cells = [.. Enumerable.Range(0, heights.Length).Where(i => open[i]).Select(i => new Point(i / Depth, i % Depth))];
    }

    public int Width { get; }

    public int Depth { get; }

    /// <summary>All cells that a unit could stand on.</summary>
    public Point[] Cells { get; }

    public bool IsInside(Point cell) => (uint)cell.X < (uint)Width && (uint)cell.Y < (uint)Depth;

    public int IndexOf(Point cell) => cell.X * Depth + cell.Y;

    public bool IsOpen(Point cell) => IsInside(cell) && open[IndexOf(cell)];

    /// <summary>Whether the cell holds an obstacle that cannot be crossed; a gap is no obstacle.</summary>
    public bool IsObstacle(Point cell) => IsInside(cell) && obstacle[IndexOf(cell)];

    /// <summary>The height on which a unit stands; the lowest number outside of the map.</summary>
    public float HeightOf(Point cell) => IsInside(cell) ? heights[IndexOf(cell)] : float.MinValue;
}
