using System.Collections;

namespace Vellmarch.Shared.Tables;

/// <summary>The rows of a table in the order of its file, found by their ids. Of two rows with one id the first counts.</summary>
public sealed class RowList<TRow> : IReadOnlyList<TRow>
    where TRow : class
{
    private readonly TRow[] rows;
    private readonly Dictionary<int, TRow> byId = [];

    public RowList(IEnumerable<TRow> rows, Func<TRow, int> idOf)
    {
        this.rows = [.. rows];
        foreach (TRow row in this.rows)
            byId.TryAdd(idOf(row), row);
    }

    public int Count => rows.Length;

    public TRow this[int index] => rows[index];

    public TRow? Find(int id) => byId.GetValueOrDefault(id);

    public TRow? Find(Predicate<TRow> match) => Array.Find(rows, match);

    public IEnumerator<TRow> GetEnumerator() => ((IEnumerable<TRow>)rows).GetEnumerator();

    IEnumerator IEnumerable.GetEnumerator() => GetEnumerator();
}
