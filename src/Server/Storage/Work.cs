using System.Text.Json;
using Vellmarch.Shared;

namespace Vellmarch.Server.Storage;

/// <summary>
/// A command's access to the database. Records are plain objects: a command changes them, and all differences are stored at its end. A
/// record is identified by its kind and its owner, mostly an account.
/// </summary>
public sealed class Work
{
    private const string Store = "INSERT INTO records VALUES (@0, @1, @2) ON CONFLICT DO UPDATE SET json = excluded.json";
    private const string FindView = "SELECT text FROM views WHERE kind = @0 AND owner = @1 AND form = @2";
    private const string StoreView = "INSERT OR REPLACE INTO views VALUES (@0, @1, @2, @3)";

    private readonly Database database;
    private readonly Dictionary<(Type, string), Held> held = [];
    private bool isFinished;

    internal Work(Database database) => this.database = database;

    /// <summary>A record with its stored text; null for none.</summary>
    internal sealed class Held(object? value, string? stored)
    {
        public object? Value = value;
        public readonly string? Stored = stored;

        public View? View;
    }

    /// <summary>What was last written about a record for others.</summary>
    internal sealed record View(string Form, string Text)
    {
        public bool IsStored { get; set; }
    }

    internal IReadOnlyDictionary<(Type, string), Held> Touched => held;

    /// <summary>The kinds and owners of records that could not be read. They are set aside, and the work is done again.</summary>
    internal List<(string Kind, string Owner)> Unreadable { get; } = [];

    /// <summary>The owner's record of this type, or null.</summary>
    public T? Find<T>(string owner) where T : class
    {
        if (held.TryGetValue((typeof(T), owner), out Held? known))
            return (T?)known.Value;
        if (database.Remembered((typeof(T), owner)) is { } remembered)
            return (T?)(held[(typeof(T), owner)] = remembered).Value;
        List<object?[]> found = Ask("SELECT json FROM records WHERE kind = @0 AND owner = @1", StoredKinds.NameOf(typeof(T)), owner);
        string? stored = found.Count == 0 ? null : (string?)found[0][0];
        T? value = null;
        if (stored != null && !Json.TryRead(stored, out value))
        {
            Unreadable.Add((StoredKinds.NameOf(typeof(T)), owner));
            stored = null;
        }
        held[(typeof(T), owner)] = new Held(value, stored);
        if (value != null)
            database.Mend(this, owner, value);
        return value;
    }

    /// <summary>Whether there is such a record. This costs little, however large it is.</summary>
    public bool Has<T>(string owner) where T : class => held.TryGetValue((typeof(T), owner), out Held? known)
        ? known.Value != null
        : database.Remembered((typeof(T), owner)) != null
            || Ask("SELECT 1 FROM records WHERE kind = @0 AND owner = @1", StoredKinds.NameOf(typeof(T)), owner).Count > 0;

    /// <summary>The owner's record of this type, created if there is none yet.</summary>
    public T Get<T>(string owner) where T : class, new()
    {
        if (Find<T>(owner) is { } found)
            return found;
        T made = new();
        Put(owner, made);
        database.Mend(this, owner, made);
        return made;
    }

    /// <summary>
    /// A text that follows from a record alone, such as what other players see of an account. It is stored until the record changes, since
    /// many ask for it, and reading a large record takes long.
    /// </summary>
    /// <param name="form">Names everything else that the text depends on. Only the last one is kept.</param>
    /// <returns>Null when there is no such record.</returns>
    public string? ViewOf<T>(string owner, string form, Func<T, string> write) where T : class
    {
        if (!held.ContainsKey((typeof(T), owner)))
        {
            if (database.Remembered((typeof(T), owner)) is { } remembered)
            {
                if (remembered.View is { } view && view.Form == form)
                    return view.Text;
            }
            else if (Ask(FindView, StoredKinds.NameOf(typeof(T)), owner, form) is [[string kept]])
            {
                return kept;
            }
        }
        if (Find<T>(owner) is not { } value)
            return null;
        string text = write(value);
        held[(typeof(T), owner)].View = new View(form, text);
        return text;
    }

    /// <summary>Replaces the owner's record of this type.</summary>
    public void Put<T>(string owner, T value) where T : class
    {
        Find<T>(owner);
        held[(typeof(T), owner)].Value = value;
    }

    public void Remove<T>(string owner) where T : class
    {
        Find<T>(owner);
        held[(typeof(T), owner)].Value = null;
    }

    /// <summary>Removes the owner's records of all types.</summary>
    public void RemoveAll(string owner)
    {
        foreach ((Type, string Owner) key in held.Keys.Where(key => key.Item2 == owner).ToArray())
            held[key] = new Held(null, null);
        database.ForgetAll(owner);
        Run("DELETE FROM records WHERE owner = @0", owner);
    }

    /// <summary>
    /// The owners of records of this type, optionally with a condition on the keys, such as "json ->> 'level' > @0". Where all players have
    /// such a record, its condition needs an index in <see cref="SearchIndexes"/>.
    /// </summary>
    /// <param name="rest">Fixed text only: values belong into <paramref name="values"/>, which are named @0, @1 and so on.</param>
    public List<string> Owners<T>(string rest = "1 = 1", params ReadOnlySpan<object?> values)
    {
        Save(typeof(T));
        return Ask($"SELECT owner FROM records WHERE {KindOf<T>()} AND {rest}", values).ConvertAll(row => (string)row[0]!);
    }

    /// <summary>The records of a type that fulfil a condition, which is written as for <see cref="Owners"/>.</summary>
    public IEnumerable<T> All<T>(string condition, params ReadOnlySpan<object?> values) where T : class =>
        Owners<T>(condition, values).Select(Find<T>).OfType<T>();

    /// <summary>The number of records of a type that fulfil a condition, which is written as for <see cref="Owners"/>.</summary>
    public int Count<T>(string condition, params ReadOnlySpan<object?> values)
    {
        Save(typeof(T));
        return (int)(long)Ask($"SELECT count(*) FROM records WHERE {KindOf<T>()} AND {condition}", values)[0][0]!;
    }

    /// <summary>The kind as a part of the statement: SQLite uses no index of a single kind when it is a parameter.</summary>
    private static string KindOf<T>() => $"kind = '{StoredKinds.NameOf(typeof(T))}'";

    /// <summary>
    /// Stores all changes and returns the answer as JSON; nothing may change afterwards. If the answer is a stored record, such as the
    /// whole account, its text is reused.
    /// </summary>
    internal string Finish(object answer)
    {
        string? text = held.Values.Any(record => record.Value == answer) ? null : Json.Write(answer);
        Save();
        isFinished = true;
        return text ?? held.Values.First(record => record.Value == answer).Stored!;
    }

    /// <summary>Runs a statement on one of the few tables without records.</summary>
    internal int Run(string sql, params ReadOnlySpan<object?> values) => database.Run(sql, values);

    internal List<object?[]> Ask(string sql, params ReadOnlySpan<object?> values) => database.Ask(sql, values);

    /// <summary>Stores all records that have changed since they were read.</summary>
    /// <param name="only">The type of the records to store; null for all.</param>
    internal void Save(Type? only = null)
    {
        if (isFinished)
            return;
        foreach (((Type type, string owner) key, Held record) in held.ToArray())
        {
            if (only != null && key.type != only)
                continue;
            string? now = record.Value is null ? null : JsonSerializer.Serialize(record.Value, key.type, Json.Options);
            if (now == record.Stored)
            {
                if (record.View is { IsStored: false } view)
                {
                    Run(StoreView, StoredKinds.NameOf(key.type), key.owner, view.Form, view.Text);
                    view.IsStored = true;
                }
                continue;
            }
            if (now is null)
                Run("DELETE FROM records WHERE kind = @0 AND owner = @1", StoredKinds.NameOf(key.type), key.owner);
            else
                Run(Store, StoredKinds.NameOf(key.type), key.owner, now);
            held[key] = new Held(record.Value, now);
        }
    }
}
