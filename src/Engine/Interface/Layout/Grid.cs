using System.Numerics;

namespace Vellmarch.Engine.Interface;

/// <summary>
/// Lays out its children in cells of one size, row by row. The first one stands at the grid's own
/// position, the others to the right and below; with another pivot the whole block is moved to lie around that point.
/// </summary>
public class Grid : Container
{
    public float CellWidth { get; set; } = 200;

    public float CellHeight { get; set; } = 200;

    /// <summary>Cells side by side before the next line begins; 0 for a single line.</summary>
    public int PerLine { get; set; }

    public Grid() => Pivot = Pivot.TopLeft;

    protected override void Place(List<SceneObject> children)
    {
        int perLine = PerLine > 0 ? PerLine : Math.Max(children.Count, 1), last = children.Count - 1;
        int columns = Math.Min(perLine, Math.Max(children.Count, 1)) - 1, rows = Math.Max(last, 0) / perLine;
        Vector2 share = Pivot.Share(), start = new(-CellWidth * columns * share.X, CellHeight * rows * (1 - share.Y));
        for (int i = 0; i < children.Count; i++)
        {
            Vector2 place = start + new Vector2(CellWidth * (i % perLine), -CellHeight * (i / perLine));
            children[i].LocalPosition = new Vector3(place, children[i].LocalPosition.Z);
        }
        Content = children.Count == 0
            ? default
            : new Box(start.X - CellWidth / 2, start.Y - CellHeight * (rows + 0.5f), CellWidth * (columns + 1), CellHeight * (rows + 1));
    }
}
