using Microsoft.Data.Sqlite;
using SQLitePCL;
using Vellmarch.Shared;
using Vellmarch.Shared.Wire;

namespace Vellmarch.Server.Storage;

/// <summary>
/// The database file. Commands run one after the other, each as one transaction: after a crash, it was stored completely or not at all.
/// </summary>
public sealed class Database : IDisposable
{
    private const string Schema = """
        CREATE TABLE IF NOT EXISTS accounts (
            id TEXT PRIMARY KEY, publicId TEXT NOT NULL UNIQUE, salt BLOB NOT NULL, secret BLOB NOT NULL, made INTEGER NOT NULL);
        CREATE TABLE IF NOT EXISTS formerSecrets (
            account TEXT NOT NULL, salt BLOB NOT NULL, secret BLOB NOT NULL, PRIMARY KEY (account, secret));
        CREATE TABLE IF NOT EXISTS transferIds (digest BLOB PRIMARY KEY, account TEXT NOT NULL, made INTEGER NOT NULL);
        CREATE INDEX IF NOT EXISTS transferIdsOfAccount ON transferIds (account);
        CREATE TABLE IF NOT EXISTS sentIds (digest BLOB PRIMARY KEY, made INTEGER NOT NULL);
        CREATE TABLE IF NOT EXISTS replies (
            owner TEXT NOT NULL, token INTEGER NOT NULL, command TEXT NOT NULL, error TEXT, output TEXT NOT NULL, made INTEGER NOT NULL,
            PRIMARY KEY (owner, token));
        CREATE INDEX IF NOT EXISTS repliesByAge ON replies (made);
        CREATE TABLE IF NOT EXISTS records (kind TEXT NOT NULL, owner TEXT NOT NULL, json TEXT NOT NULL, PRIMARY KEY (kind, owner));
        CREATE TABLE IF NOT EXISTS views (
            kind TEXT NOT NULL, owner TEXT NOT NULL, form TEXT NOT NULL, text TEXT NOT NULL, PRIMARY KEY (kind, owner));
        CREATE TRIGGER IF NOT EXISTS viewsOfChanged AFTER UPDATE ON records
            BEGIN DELETE FROM views WHERE kind = old.kind AND owner = old.owner; END;
        CREATE TRIGGER IF NOT EXISTS viewsOfGone AFTER DELETE ON records
            BEGIN DELETE FROM views WHERE kind = old.kind AND owner = old.owner; END;
        CREATE TABLE IF NOT EXISTS damaged (kind TEXT NOT NULL, owner TEXT NOT NULL, json TEXT NOT NULL);
        CREATE INDEX IF NOT EXISTS transferIdsByAge ON transferIds (made);
        CREATE INDEX IF NOT EXISTS sentIdsByAge ON sentIds (made);
        CREATE INDEX IF NOT EXISTS recordsOfOwner ON records (owner);
        DROP TABLE IF EXISTS usedIds;
        """;

    /// <summary>Asks for the release that has used a file last, as a number.</summary>
    internal const string ReleaseOfFile = "PRAGMA user_version";

    /// <summary>
    /// How many records are remembered before those are forgotten that nobody has used since, and how many letters they have. In memory, a
    /// record takes some ten times that.
    /// </summary>
    private const int MostRemembered = 2500, MostLetters = 4 << 20;

    /// <summary>The number of pages that are copied while others wait, and the milliseconds in which these have their turn.</summary>
    private const int PagesAtOnce = 500, RestOfCopy = 5;

    /// <summary>The first two parts of this release's version as one number, which the file keeps.</summary>
    private static readonly int ThisRelease =
        Release.Version.Split('.').Take(2).Aggregate(0, static (number, part) => 1000 * number + int.Parse(part));

    private readonly SqliteConnection connection;
    private readonly LastWrites lastWrites;
    private readonly Dictionary<string, SqliteCommand> prepared = [];

    /// <summary>Whoever comes first has the next turn. A plain lock may leave somebody waiting while others go again and again.</summary>
    private readonly SemaphoreSlim turn = new(1);

    /// <summary>Long works in several parts wait for each other first, so that at most one of them is ahead of a short one.</summary>
    private readonly SemaphoreSlim turnOfParts = new(1);

    /// <summary>
    /// Cached records of active players, so that they need not be read for each command. No other program writes to the file, and records
    /// that a refused command has touched are dropped. Those that were used lately are in the first list.
    /// </summary>
    private Dictionary<(Type, string), Work.Held> remembered = [], longRemembered = [];

    /// <summary>The letters of the records in the first list.</summary>
    private int letters;

    /// <param name="path">The file.</param>
    /// <param name="mend">Mends a record that was read from the file, or that is new, by its owner.</param>
    /// <param name="log">Receives the owners of records that cannot be read.</param>
    /// <exception cref="IOException">The file is in use by another server, belongs to a newer game, or is damaged.</exception>
    public Database(string path, Action<Work, string, object> mend, ILogger log)
    {
        Mend = mend;
        SqliteConnectionStringBuilder file = new() { DataSource = path, Pooling = false, DefaultTimeout = 2 };
        connection = new SqliteConnection(file.ToString());
        lastWrites = new LastWrites(path, log);
        string copies = Path.Combine(Path.GetDirectoryName(path)!, AccountCopies.Folder);
        try
        {
            lastWrites.Check();
            connection.Open();
            // Keeps the file locked, since no other program may change accounts while this server runs.
            Run("PRAGMA locking_mode = EXCLUSIVE");
            Run("PRAGMA journal_mode = WAL");
            Run("PRAGMA synchronous = NORMAL");
            // Records lose whatever a game does not know when it stores them.
            long release = (long)Ask(ReleaseOfFile)[0][0]!;
            if (release > ThisRelease)
            {
                string advice = AccountCopies.Latest(copies, DateTimeOffset.UtcNow, ThisRelease) is { } copy
                    ? $", or put the latest copy in its place that this one can use:\n'{copy}'" : "";
                throw new IOException(
                    $"'{path}' belongs to a newer version of the game.\nThis one would lose some of it. Start the newer one{advice}.");
            }
            lastWrites.Begin(this);
            using SqliteCommand schema = connection.CreateCommand();
            schema.CommandText = $"BEGIN; {Schema} COMMIT;";
            schema.ExecuteNonQuery();
            Damage = new DamagedRecords(this, log);
            if (release < ThisRelease && Ask("SELECT 1 FROM accounts LIMIT 1").Count > 0)
                AccountCopies.KeepFormer(this, copies, log);
            Run($"{ReleaseOfFile} = {ThisRelease}");
            InTransaction(Damage.Begin);
        }
        catch (SqliteException problem)
        {
            connection.Dispose();
            string help = problem.SqliteErrorCode is raw.SQLITE_CORRUPT or raw.SQLITE_NOTADB
                ? $". Put a copy from '{copies}' in its place." : "";
            throw new IOException($"'{path}' cannot be used: {Reason(problem)}{help}", problem);
        }
        catch (IOException)
        {
            connection.Dispose();
            throw;
        }
    }

    internal Action<Work, string, object> Mend { get; }

    public DamagedRecords Damage { get; }

    /// <summary>The cause of a failure, for whoever runs the server.</summary>
    public static string Reason(Exception problem) => (problem as SqliteException)?.SqliteErrorCode switch
    {
        raw.SQLITE_BUSY => "another server works with it",
        raw.SQLITE_FULL => "there is no room left on the disk",
        raw.SQLITE_READONLY or raw.SQLITE_IOERR or raw.SQLITE_CANTOPEN or raw.SQLITE_PERM => $"it cannot be written ({problem.Message})",
        raw.SQLITE_CORRUPT or raw.SQLITE_NOTADB => "the file is damaged",
        _ => problem.Message,
    };

    /// <summary>
    /// Copies the whole file, in small steps between which commands run. Nobody waits until the copy is on the disk. Damage that shows
    /// there is dealt with at once, while there are copies from before.
    /// </summary>
    public void CopyTo(string path, CancellationToken stop)
    {
        using SqliteConnection copy = new(new SqliteConnectionStringBuilder { DataSource = path, Pooling = false }.ToString());
        copy.Open();
        using (SqliteCommand command = copy.CreateCommand())
        {
            command.CommandText = "PRAGMA synchronous = OFF";
            command.ExecuteNonQuery();
        }
        sqlite3_backup backup = Alone(() => raw.sqlite3_backup_init(copy.Handle, "main", connection.Handle, "main"));
        int state = raw.SQLITE_OK;
        while (state == raw.SQLITE_OK && !stop.IsCancellationRequested)
        {
            state = Alone(() => raw.sqlite3_backup_step(backup, PagesAtOnce));
            Thread.Sleep(RestOfCopy);
        }
        Alone(() => raw.sqlite3_backup_finish(backup));
        stop.ThrowIfCancellationRequested();
        SqliteException.ThrowExceptionForRC(state, copy.Handle);
        using (SqliteCommand look = copy.CreateCommand())
        {
            look.CommandText = DamagedRecords.HasAny;
            if (look.ExecuteScalar() is 1L)
                Alone(() => InTransaction(Damage.TakeOut));
            look.CommandText = LastWrites.BelongToNone;
            look.ExecuteNonQuery();
        }
        copy.Close();
        WholeFile.Flush(path);
    }

    /// <summary>Runs a function as a transaction. Its changes are stored when it returns, and dropped when it throws.</summary>
    public T Do<T>(Func<Work, T> work) => Alone(() => Transact(work));

    /// <summary>The same for requests. While they wait, they hold no thread, which others need to be served.</summary>
    public async Task<T> DoInTurn<T>(Func<Work, T> work)
    {
        await turn.WaitAsync();
        try
        {
            return Transact(work);
        }
        finally
        {
            turn.Release();
        }
    }

    /// <summary>The same for one part of a long work.</summary>
    public async Task<T> DoPart<T>(Func<Work, T> work)
    {
        await turnOfParts.WaitAsync();
        try
        {
            return await DoInTurn(work);
        }
        finally
        {
            turnOfParts.Release();
        }
    }

    public void Dispose() => Alone(() =>
    {
        foreach (SqliteCommand command in prepared.Values)
            command.Dispose();
        prepared.Clear();
        connection.Dispose();
        lastWrites.End();
        return true;
    });

    private T Alone<T>(Func<T> act)
    {
        turn.Wait();
        try
        {
            return act();
        }
        finally
        {
            turn.Release();
        }
    }

    private T Transact<T>(Func<Work, T> work)
    {
        try
        {
            return Try(work);
        }
        catch (SqliteException problem) when (DamagedRecords.IsCauseOf(problem))
        {
            // Whoever meets somebody else's damaged record does not notice.
            InTransaction(Damage.TakeOut);
            return Try(work);
        }
    }

    private T Try<T>(Func<Work, T> work)
    {
        Work current = new(this);
        try
        {
            T result = InTransaction(() =>
            {
                T result = work(current);
                current.Save();
                // It has missed something, and may have begun that anew.
                return current.Unreadable.Count == 0 ? result : throw new InvalidDataException();
            });
            Remember(current);
            return result;
        }
        catch
        {
            foreach ((Type, string) key in current.Touched.Keys)
                Forget(key);
            if (current.Unreadable.Count == 0)
                throw;
        }
        foreach ((string kind, string owner) in current.Unreadable)
            InTransaction(() => Damage.SetAside(kind, owner));
        return Transact(work);
    }

    private T InTransaction<T>(Func<T> act)
    {
        Run("BEGIN IMMEDIATE");
        try
        {
            T result = act();
            Run("COMMIT");
            return result;
        }
        catch
        {
            // SQLite ends the transaction itself when the disk fails.
            if (raw.sqlite3_get_autocommit(connection.Handle) == 0)
                Run("ROLLBACK");
            throw;
        }
    }

    internal Work.Held? Remembered((Type, string) key) => remembered.GetValueOrDefault(key) ?? longRemembered.GetValueOrDefault(key);

    private void Remember(Work done)
    {
        if (remembered.Count > MostRemembered || letters > MostLetters)
            (longRemembered, remembered, letters) = (remembered, [], 0);
        foreach (((Type, string) key, Work.Held record) in done.Touched)
        {
            // Anybody can ask for records that don't exist, by names of any length.
            if (record.Value is null)
            {
                Forget(key);
                continue;
            }
            letters += LengthOf(record) - LengthOf(remembered.GetValueOrDefault(key));
            remembered[key] = record;
        }
    }

    private void Forget((Type, string) key)
    {
        if (remembered.Remove(key, out Work.Held? former))
            letters -= LengthOf(former);
        longRemembered.Remove(key);
    }

    /// <summary>Drops all records of an owner, which are no longer in the file.</summary>
    internal void ForgetAll(string owner)
    {
        foreach ((Type, string Owner) key in remembered.Keys.Concat(longRemembered.Keys).Where(key => key.Item2 == owner).ToArray())
            Forget(key);
    }

    private static int LengthOf(Work.Held? record) => record?.Stored?.Length ?? 0;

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
