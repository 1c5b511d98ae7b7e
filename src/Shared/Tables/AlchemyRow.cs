namespace Vellmarch.Shared.Tables;

/// <summary>A row of StaticData/Alchemy.txt: a possible result of the furnace for a number of points.</summary>
public sealed class AlchemyRow
{
    public int points { get; set; }
    public List<Product> products { get; set; } = [];

    /// <param name="share">The weight of the row: the higher, the more likely.</param>
    public sealed record Product(string type, int id, int amount, int share = 1);

    /// <summary>The best row that the points can pay for; null when they are too few for any.</summary>
    public static AlchemyRow? For(long points, IEnumerable<AlchemyRow> rows) =>
        rows.Where(row => row.points <= points).MaxBy(static row => row.points);

    /// <summary>The next better row, for which the points are too few; null after the last.</summary>
    public static AlchemyRow? After(long points, IEnumerable<AlchemyRow> rows) =>
        rows.Where(row => row.points > points).MinBy(static row => row.points);

    /// <summary>The points from which on nothing better comes.</summary>
    public static int Most(IEnumerable<AlchemyRow> rows) => rows.Select(static row => row.points).DefaultIfEmpty().Max();
}
