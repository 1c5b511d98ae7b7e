using System.Numerics;

namespace Vellmarch.Engine.Interface;

/// <summary>
/// Stacks its children by the room that each one takes: the first at the upper left of the table's position, every row as
/// high as its highest entry, every column as wide as its widest.
/// </summary>
public class Table : Container
{
    private readonly List<Vector2> sizes = [];

    /// <summary>Entries side by side in a row; 0 for a single row.</summary>
    public int Columns { get; set; } = 1;

    /// <summary>The room between columns and between rows.</summary>
    public Vector2 Gap { get; set; }

    public Table() => Pivot = Pivot.TopLeft;

    protected override bool HasOtherSizes()
    {
        int place = 0;
        foreach (SceneObject child in GetChildList())
        {
            if (place >= sizes.Count || Vector2.DistanceSquared(sizes[place++], RoomOf(child).Size) > 0.01f)
                return true;
        }
        return false;
    }

    protected override void Place(List<SceneObject> children)
    {
        sizes.Clear();
        int columns = Columns > 0 ? Columns : Math.Max(children.Count, 1), rows = (children.Count + columns - 1) / columns;
        Box[] rooms = [.. children.Select(RoomOf)];
        float[] widths = new float[columns], heights = new float[rows];
        for (int i = 0; i < rooms.Length; i++)
        {
            sizes.Add(rooms[i].Size);
            widths[i % columns] = Math.Max(widths[i % columns], rooms[i].Width);
            heights[i / columns] = Math.Max(heights[i / columns], rooms[i].Height);
        }
        Vector2 whole = new(widths.Sum() + Gap.X * (columns - 1), heights.Sum() + Gap.Y * Math.Max(rows - 1, 0));
        Content = children.Count == 0 ? default : Pivot.BoxOf(whole.X, whole.Y);

        float y = Content.Top;
        for (int row = 0; row < rows; row++)
        {
            float x = Content.Left;
            for (int i = row * columns; i < Math.Min((row + 1) * columns, rooms.Length); i++)
            {
                SceneObject child = children[i];
                child.LocalPosition += new Vector3(x - rooms[i].Left, y - rooms[i].Top, 0);
                x += widths[i % columns] + Gap.X;
            }
            y -= heights[row] + Gap.Y;
        }
    }

    /// <summary>The room that a child takes, in the table's space.</summary>
    private Box RoomOf(SceneObject child) =>
        Bounds.Of(child, Object) ?? new Box(child.LocalPosition.X, child.LocalPosition.Y, 0, 0);
}
