namespace Vellmarch.Shared.Tables;

/// <summary>Rows of a JSON array, found by a number. Of two rows with the same number the later counts.</summary>
public abstract class DesignTable<TTable, TRow>
    where TTable : DesignTable<TTable, TRow>, new()
    where TRow : class
{
    private Dictionary<int, TRow> datas = [];

    /// <summary>All rows in the order of the file.</summary>
    public IReadOnlyCollection<TRow> Rows => datas.Values;

    public IReadOnlyCollection<int> Keys => datas.Keys;

    /// <exception cref="System.Text.Json.JsonException">The text is no array of such rows.</exception>
    public static TTable ParseDesignData(string json)
    {
        TTable table = new();
        table.DoParseDesignData(json);
        return table;
    }

    public void DoParseDesignData(string json)
    {
        datas = [];
        foreach (TRow row in Json.Read<TRow[]>(json) ?? [])
            datas[KeyOf(row)] = row;
    }

    /// <summary>The rows as JSON, one a line.</summary>
    public override string ToString() => string.Join('\n', Rows.Select(row => Json.Write(row)));

    protected TRow? Find(int key) => datas.GetValueOrDefault(key);

    protected abstract int KeyOf(TRow row);
}
