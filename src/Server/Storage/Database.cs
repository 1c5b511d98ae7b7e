using Microsoft.Data.Sqlite;

namespace Vellmarch.Server.Storage;

/// <summary>
/// The database file. Commands run one after the other, each as one transaction: after a crash, it was stored completely or not at all.
/// </summary>
public sealed class Database : IDisposable
{
    private const string Schema = """
        CREATE TABLE IF NOT EXISTS accounts (
            id TEXT PRIMARY KEY, publicId TEXT NOT NULL UNIQUE, salt BLOB NOT NULL, secret BLOB NOT NULL, made INTEGER NOT NULL);
        CREATE TABLE IF NOT EXISTS transferIds (digest BLOB PRIMARY KEY, account TEXT NOT NULL, made INTEGER NOT NULL);
        CREATE INDEX IF NOT EXISTS transferIdsOfAccount ON transferIds (account);
        CREATE TABLE IF NOT EXISTS sentIds (digest BLOB PRIMARY KEY, made INTEGER NOT NULL);
        CREATE TABLE IF NOT EXISTS usedIds (digest BLOB PRIMARY KEY, account TEXT NOT NULL, made INTEGER NOT NULL);
        CREATE TABLE IF NOT EXISTS replies (
            owner TEXT NOT NULL, token INTEGER NOT NULL, command TEXT NOT NULL, error TEXT, output TEXT NOT NULL, made INTEGER NOT NULL,
            PRIMARY KEY (owner, token));
        CREATE INDEX IF NOT EXISTS repliesByAge ON replies (made);
        CREATE TABLE IF NOT EXISTS records (kind TEXT NOT NULL, owner TEXT NOT NULL, json TEXT NOT NULL, PRIMARY KEY (kind, owner));
        """;

    private const int MostRemembered = 500;

    /// <summary>SQLite's error code for a file that is in use.</summary>
    private const int Busy = 5;

    private readonly SqliteConnection connection;
    private readonly Dictionary<string, SqliteCommand> prepared = [];
    private readonly Lock turn = new();

    /// <summary>
    /// Cached records of active players, so that they need not be read for each command. No other program writes to the file, and records
    /// that a refused command has touched are dropped.
    /// </summary>
    private readonly Dictionary<(Type, string), Work.Held> remembered = [];

    /// <exception cref="IOException">The file is in use by another server, or damaged.</exception>
    public Database(string path)
    {
        SqliteConnectionStringBuilder file = new() { DataSource = path, Pooling = false, DefaultTimeout = 2 };
        connection = new SqliteConnection(file.ToString());
        try
        {
            connection.Open();
            // Keeps the file locked, since no other program may change accounts while this server runs.
            Run("PRAGMA locking_mode = EXCLUSIVE");
            Run("PRAGMA journal_mode = WAL");
            Run("PRAGMA synchronous = NORMAL");
            using SqliteCommand schema = connection.CreateCommand();
            schema.CommandText = $"BEGIN; {Schema} COMMIT;";
            schema.ExecuteNonQuery();
        }
        catch (SqliteException problem)
        {
            connection.Dispose();
            string reason = problem.SqliteErrorCode == Busy ? "another server works with it" : problem.Message;
            throw new IOException($"'{path}' cannot be used: {reason}", problem);
        }
    }

    /// <summary>Runs a function as a transaction. Its changes are stored when it returns, and dropped when it throws.</summary>
    public T Do<T>(Func<Work, T> work)
    {
        lock (turn)
        {
            Work current = new(this);
            Run("BEGIN IMMEDIATE");
            try
            {
                T result = work(current);
                current.Save();
                Run("COMMIT");
                Remember(current);
                return result;
            }
            catch
            {
                foreach ((Type, string) key in current.Touched.Keys)
                    remembered.Remove(key);
                Run("ROLLBACK");
                throw;
            }
        }
    }

    public void Dispose()
    {
        lock (turn)
        {
            foreach (SqliteCommand command in prepared.Values)
                command.Dispose();
            prepared.Clear();
            connection.Dispose();
        }
    }

    internal Work.Held? Remembered((Type, string) key) => remembered.GetValueOrDefault(key);

    private void Remember(Work done)
    {
        if (remembered.Count > MostRemembered)
            remembered.Clear();
        foreach (((Type, string) key, Work.Held record) in done.Touched)
            remembered[key] = record;
    }

    /// <returns>The number of changed rows.</returns>
    internal int Run(string sql, params ReadOnlySpan<object?> values) => Prepare(sql, values).ExecuteNonQuery();

    /// <summary>The rows that a query finds, each as its columns.</summary>
    internal List<object?[]> Ask(string sql, params ReadOnlySpan<object?> values)
    {
        using SqliteDataReader reader = Prepare(sql, values).ExecuteReader();
        List<object?[]> rows = [];
        while (reader.Read())
        {
            object?[] row = new object?[reader.FieldCount];
            for (int i = 0; i < row.Length; i++)
                row[i] = reader.IsDBNull(i) ? null : reader.GetValue(i);
            rows.Add(row);
        }
        return rows;
    }

    /// <summary>Prepares a statement, once for each text. Its parameters are named @0, @1 and so on.</summary>
    private SqliteCommand Prepare(string sql, ReadOnlySpan<object?> values)
    {
        if (!prepared.TryGetValue(sql, out SqliteCommand? command))
        {
            command = connection.CreateCommand();
            command.CommandText = sql;
            for (int i = 0; i < values.Length; i++)
                command.Parameters.Add(new SqliteParameter { ParameterName = $"@{i}" });
            prepared[sql] = command;
        }
        for (int i = 0; i < values.Length; i++)
            command.Parameters[i].Value = values[i] ?? DBNull.Value;
        return command;
    }
}
