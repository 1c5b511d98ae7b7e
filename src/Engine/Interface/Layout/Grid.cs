using System.Numerics;

namespace Vellmarch.Engine.Interface;

/// <summary>
/// Lays out its children in cells of one size, row by row or column by column. The first one stands at the grid's own
/// position, the others to the right and below; with another pivot the whole block is moved to lie around that point.
/// </summary>
public class Grid : Container
{
    public float CellWidth { get; set; } = 200;

    public float CellHeight { get; set; } = 200;

    /// <summary>Cells side by side before the next line begins; 0 for a single line.</summary>
    public int PerLine { get; set; }

    /// <summary>Fills column after column instead of row after row.</summary>
    public bool ByColumns { get; set; }

    /// <summary>Lets children glide to their places.</summary>
    public bool IsSmooth { get; set; }

    public Grid() => Pivot = Pivot.TopLeft;

    protected override void Place(List<SceneObject> children)
    {
        int perLine = PerLine > 0 ? PerLine : Math.Max(children.Count, 1), last = children.Count - 1;
        int across = Math.Min(perLine, Math.Max(children.Count, 1)) - 1, lines = Math.Max(last, 0) / perLine;
        (int columns, int rows) = ByColumns ? (lines, across) : (across, lines);
        Vector2 share = Pivot.Share(), start = new(-CellWidth * columns * share.X, CellHeight * rows * (1 - share.Y));
        for (int i = 0; i < children.Count; i++)
        {
            (int column, int row) = ByColumns ? (i / perLine, i % perLine) : (i % perLine, i / perLine);
            Vector2 place = start + new Vector2(CellWidth * column, -CellHeight * row);
            if (IsSmooth && children[i].ActiveInScene)
                Spring.Begin(children[i], place, strength: 15);
            else
                children[i].LocalPosition = new Vector3(place, children[i].LocalPosition.Z);
        }
        Content = children.Count == 0
            ? default
            : new Box(start.X - CellWidth / 2, start.Y - CellHeight * (rows + 0.5f), CellWidth * (columns + 1), CellHeight * (rows + 1));
    }
}
