namespace Vellmarch.Shared.Tables;

/// <summary>The rows of a table in the order of its file, found by their ids. Of two rows with one id the first counts.</summary>
public sealed class RowList<TRow> : List<TRow>
    where TRow : class
{
    private readonly Dictionary<int, TRow> byId = [];

    /// <param name="rows">The rows.</param>
    /// <param name="idOf">Returns the id of a row; null for tables whose rows have none.</param>
    public RowList(IEnumerable<TRow> rows, Func<TRow, int>? idOf)
        : base(rows)
    {
        if (idOf is null)
            return;
        foreach (TRow row in this)
            byId.TryAdd(idOf(row), row);
    }

    public TRow? Find(int id) => byId.GetValueOrDefault(id);
}
