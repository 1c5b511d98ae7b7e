namespace Vellmarch.Tests.Battle;

/// <summary>
/// A small stage as text, x to the right and y downward. A dot is plain ground, 2 to 9 stand higher, a number sign is an obstacle and an
/// underscore a gap. Letters stand on plain ground.
/// </summary>
internal sealed class DrawnMap
{
    private const int Obstacle = 51;

    private readonly string[] rows;

    public DrawnMap(string text)
    {
        rows = text.Split((char[]?)null, StringSplitOptions.RemoveEmptyEntries);
        Quest = new QuestObject { id = 1, width = rows[0].Length, height = rows.Length, MaxTurn = 99 };
        Quest.map = [.. Cells.Select(At).Select(static sign => sign == '_' ? 0 : char.IsAsciiDigit(sign) ? sign - '0' : 1)];
        Quest.map_element = [.. Cells.Select(cell => At(cell) == '#' ? Obstacle : 0)];
    }

    public QuestObject Quest { get; }

    /// <summary>The letters on the map with their cells, by column and row.</summary>
    public IEnumerable<(char Letter, Point Cell)> Letters =>
        Cells.Where(cell => char.IsAsciiLetter(At(cell))).Select(cell => (At(cell), cell));

    /// <summary>All cells in the order in which quests store them.</summary>
    private IEnumerable<Point> Cells =>
        Enumerable.Range(0, Quest.width * Quest.height).Select(i => new Point(i / Quest.height, i % Quest.height));

    public Point Find(char letter) => Letters.First(one => one.Letter == letter).Cell;

    /// <summary>The map as text, with other signs on some cells.</summary>
    public string With(Func<Point, char?> sign) =>
        string.Join(' ', rows.Select((row, y) => string.Concat(row.Select((usual, x) => sign(new Point(x, y)) ?? usual))));

    private char At(Point cell) => rows[cell.Y][cell.X];
}
