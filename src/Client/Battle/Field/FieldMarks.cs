using Vellmarch.Engine.World;
using Vellmarch.Shared;

namespace Vellmarch.Client.Battle.Field;

/// <summary>How a cell is marked.</summary>
public enum CellMark : byte
{
    None,

    /// <summary>The selected unit can walk there.</summary>
    Way,

    /// <summary>The selected skill can be aimed there.</summary>
    Reach,

    /// <summary>Holds a unit that can be attacked.</summary>
    Target,

    /// <summary>Holds a unit that can be helped.</summary>
    Help,

    /// <summary>The attack would hit this cell.</summary>
    Hit,

    /// <summary>The help would reach this cell.</summary>
    HelpHit,

    /// <summary>A unit that the player only inspects could walk there.</summary>
    Stride,

    /// <summary>A unit that the player only inspects could attack there.</summary>
    Danger,
}

/// <summary>The marks on the ground: marked cells, the cell under the pointer, and the path to it.</summary>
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
        foreach (Point cell in field.Cells)
            marks.Heights[cell.X * marks.Depth + cell.Y] = field.PlaceOf(cell).Y;
    }

    public void Mark(IEnumerable<Point> cells, CellMark mark)
    {
        foreach (Point cell in cells)
            marks[cell.X, cell.Y] = (byte)mark;
    }

    /// <summary>The places that the player has to see: the marked cells, and the way over them.</summary>
    public IEnumerable<Vector3> GetPlaces() => field.Cells.Where(cell => marks[cell.X, cell.Y] != (byte)CellMark.None).Select(field.PlaceOf)
        .Concat(way.Points);

    /// <summary>Removes all marks except the cursor.</summary>
    public void Clear()
    {
        marks.Clear();
        way.Points = [];
    }

    /// <summary>Frames the cell under the pointer, or more strongly the one that the keys have chosen; null for none.</summary>
    public void PointAt(Point? cell, bool byKeys)
    {
        (cursor.Shape, cursor.ShinesThrough) = (byKeys ? MarkShape.Choice : MarkShape.Frame, byKeys);
        cursor.SetShown(cell is not null);
        if (cell is { } place)
            cursor.Object.Position = field.PlaceOf(place);
    }

    /// <summary>Draws a unit's path over the cells.</summary>
    public void ShowWay(IReadOnlyList<Point> cells) => way.Points = [.. cells.Select(field.PlaceOf)];
}
