using System.Text.Json;
using Vellmarch.Shared;

namespace Vellmarch.Server.Storage;

/// <summary>
/// What one command sees of the database. Records are plain objects: a command changes them, and whatever differs at its
/// end is stored. A record is found by its type and its owner, mostly an account, so a type that is stored keeps its name.
/// </summary>
public sealed class Work
{
    private const string Store = "INSERT INTO records VALUES (@0, @1, @2) ON CONFLICT DO UPDATE SET json = excluded.json";

    private readonly Database database;
    private readonly Dictionary<(Type, string), Held> held = [];
    private bool isFinished;

    internal Work(Database database) => this.database = database;

    /// <summary>A record with its text as it is stored; null stands for none.</summary>
    internal sealed class Held(object? value, string? stored)
    {
        public object? Value = value;
        public readonly string? Stored = stored;
    }

    internal IReadOnlyDictionary<(Type, string), Held> Touched => held;

    /// <summary>The owner's record of this type, or null.</summary>
    public T? Find<T>(string owner) where T : class
    {
        if (held.TryGetValue((typeof(T), owner), out Held? known))
            return (T?)known.Value;
        if (database.Remembered((typeof(T), owner)) is { } remembered)
            return (T?)(held[(typeof(T), owner)] = remembered).Value;
        List<object?[]> found = Ask("SELECT json FROM records WHERE kind = @0 AND owner = @1", typeof(T).Name, owner);
        string? stored = found.Count == 0 ? null : (string?)found[0][0];
        T? value = stored is null ? null : Json.Read<T>(stored);
        held[(typeof(T), owner)] = new Held(value, stored);
        return value;
    }

    /// <summary>The owner's record of this type, made now if there is none yet.</summary>
    public T Get<T>(string owner) where T : class, new()
    {
        if (Find<T>(owner) is { } found)
            return found;
        T made = new();
        Put(owner, made);
        return made;
    }

    /// <summary>Gives the owner this record in place of the former one.</summary>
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

    /// <summary>Who has a record of this type. A condition on its keys narrows it down, such as "json ->> 'level' > @1".</summary>
    /// <param name="rest">Fixed text only: values belong into <paramref name="values"/>, which are called @1, @2 and so on.</param>
    public List<string> Owners<T>(string rest = "1 = 1", params ReadOnlySpan<object?> values)
    {
        Save();
        return Ask($"SELECT owner FROM records WHERE kind = @0 AND {rest}", [typeof(T).Name, .. values]).ConvertAll(row => (string)row[0]!);
    }

    /// <summary>How many records of a type fulfil a condition, which is written as for <see cref="Owners"/>.</summary>
    public int Count<T>(string condition, params ReadOnlySpan<object?> values)
    {
        Save();
        return (int)(long)Ask($"SELECT count(*) FROM records WHERE kind = @0 AND {condition}", [typeof(T).Name, .. values])[0][0]!;
    }

    /// <summary>
    /// Stores everything and gives the answer as JSON; after that nothing may change any more. Where the answer is a stored
    /// record, such as the whole account, its text is at hand already.
    /// </summary>
    internal string Finish(object answer)
    {
        string? text = held.Values.Any(record => record.Value == answer) ? null : Json.Write(answer);
        Save();
        isFinished = true;
        return text ?? held.Values.First(record => record.Value == answer).Stored!;
    }

    /// <summary>Runs a statement for the few tables that are no records.</summary>
    internal int Run(string sql, params ReadOnlySpan<object?> values) => database.Run(sql, values);

    internal List<object?[]> Ask(string sql, params ReadOnlySpan<object?> values) => database.Ask(sql, values);

    /// <summary>Writes what differs from what was read.</summary>
    internal void Save()
    {
        if (isFinished)
            return;
        foreach (((Type type, string owner) key, Held record) in held.ToArray())
        {
            string? now = record.Value is null ? null : JsonSerializer.Serialize(record.Value, key.type, Json.Options);
            if (now == record.Stored)
                continue;
            if (now is null)
                Run("DELETE FROM records WHERE kind = @0 AND owner = @1", key.type.Name, key.owner);
            else
                Run(Store, key.type.Name, key.owner, now);
            held[key] = new Held(record.Value, now);
        }
    }
}
