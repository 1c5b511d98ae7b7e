using Vellmarch.Engine;
using Vellmarch.Engine.World;
using Vellmarch.Shared;

namespace Vellmarch.Client.Battle.Field;

/// <summary>How a cell is marked.</summary>
public enum CellMark : byte
{
    None,

    /// <summary>The chosen unit can walk there.</summary>
    Way,

    /// <summary>The aimed skill can be aimed there.</summary>
    Reach,

    /// <summary>A unit stands there that can be struck.</summary>
    Target,

    /// <summary>A unit stands there that can be helped.</summary>
    Help,

    /// <summary>Would be hit.</summary>
    Hit,

    /// <summary>Would be helped.</summary>
    HelpHit,

    /// <summary>A unit that is only looked at could walk there.</summary>
    Stride,

    /// <summary>A unit that is only looked at could strike there.</summary>
    Danger,
}

/// <summary>What is drawn on the ground for the player: marked cells, the cell that is pointed at, and the way to it.</summary>
public sealed class FieldMarks : Component
{
    private readonly Battlefield field;
    private readonly GroundMark cursor = new() { Name = "cursor", Shape = MarkShape.Frame, Size = 1, Color = Color.Hex("FFF3D2") };
    private readonly PathArrow way = new() { Name = "way" };
    private readonly CellOverlay marks = new()
    {
        Styles =
        [
            new(Color.Hex("3C9CFF").WithAlpha(0.8f)),
            new(Color.Hex("FFB52E").WithAlpha(0.7f)),
            new(Color.Hex("FF5A4D").WithAlpha(0.9f), Running: true, CellSign.Cross),
            new(Color.Hex("3FCF8E").WithAlpha(0.9f), Running: true, CellSign.Plus),
            new(Color.Hex("E8281E"), Sign: CellSign.Cross),
            new(Color.Hex("1FA866"), Sign: CellSign.Plus),
            new(Color.Hex("FF9A8C").WithAlpha(0.75f)),
            new(Color.Hex("D9415A").WithAlpha(0.6f), Sign: CellSign.Hatch),
        ],
    };

    public FieldMarks(Battlefield field)
    {
        this.field = field;
        Children.Add(marks);
        Children.Add(way);
        Children.Add(cursor);
        cursor.Hide();
        marks.Resize(field.Plan.Width, field.Plan.Depth);
        foreach (var cell in field.Cells)
            marks.Heights[cell.X * marks.Depth + cell.Y] = field.PlaceOf(cell).Y;
    }

    public void Mark(IEnumerable<Point> cells, CellMark mark)
    {
        foreach (var cell in cells)
            marks[cell.X, cell.Y] = (byte)mark;
    }

    /// <summary>Everything but the cursor.</summary>
    public void Clear()
    {
        marks.Clear();
        way.Points = [];
    }

    /// <summary>Frames the cell that is pointed at; null for none.</summary>
    public void PointAt(Point? cell)
    {
        cursor.SetShown(cell is not null);
        if (cell is { } place)
            cursor.Object.Position = field.PlaceOf(place);
    }

    /// <summary>Draws the way over the cells, from where a unit stands to where it would.</summary>
    public void ShowWay(IReadOnlyList<Point> cells) => way.Points = [.. cells.Select(field.PlaceOf)];
}
