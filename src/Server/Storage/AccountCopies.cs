using Microsoft.Data.Sqlite;
using Vellmarch.Server.Gateway;
using Vellmarch.Shared;
using Vellmarch.Shared.Wire;

namespace Vellmarch.Server.Storage;

/// <summary>
/// Keeps a copy of the accounts for each of the last days on which the server ran, one from before the last update, and one of the keys.
/// </summary>
public sealed class AccountCopies : IDisposable
{
    /// <summary>The folder of the copies, beside the accounts.</summary>
    public const string Folder = "copies";

    /// <summary>The copy with which a former version can go on.</summary>
    public const string BeforeUpdate = "before-update.db";

    /// <summary>The end of a copy's name until it is whole.</summary>
    private const string Unfinished = ".part";

    /// <summary>The copy of another server's keys.</summary>
    private const string FormerKeys = "keys-before.json";

    /// <summary>The copies of days, and those from before earlier updates.</summary>
    private const int MostCopies = 7, MostFormer = 2;

    /// <summary>How many times as large as the new copy an old one must be to be kept: others have taken the accounts' place.</summary>
    private const int MostShrinking = 3;

    /// <summary>Copies begin when the server has been running for a moment, so that they do not slow down its start.</summary>
    private static readonly TimeSpan First = TimeSpan.FromSeconds(10), Pause = TimeSpan.FromHours(1);

    private readonly CancellationTokenSource stop = new();
    private readonly Lock oneAtATime = new();
    private readonly Database database;
    private readonly string copies, keys;
    private readonly ILogger log;
    private readonly Task keeping;

    /// <param name="database">The accounts.</param>
    /// <param name="folder">The folder in which accounts and keys are kept.</param>
    /// <param name="log">Receives problems.</param>
    public AccountCopies(Database database, string folder, ILogger log)
    {
        (this.database, this.log) = (database, log);
        (copies, keys) = (Path.Combine(folder, Folder), Path.Combine(folder, ServerKeys.FileName));
        keeping = Keep();
    }

    public void Dispose()
    {
        stop.Cancel();
        keeping.Wait();
    }

    /// <summary>Puts the latest copy in the place of accounts that are gone.</summary>
    /// <returns>The copy; null if there is none.</returns>
    public static string? BringBack(string accounts, DateTimeOffset now)
    {
        if (Latest(Path.Combine(Path.GetDirectoryName(accounts)!, Folder), now) is not { } latest)
            return null;
        string unfinished = accounts + Unfinished;
        File.Copy(latest, unfinished, overwrite: true);
        LastWrites.PutAside(accounts);
        WholeFile.Replace(unfinished, accounts);
        return latest;
    }

    /// <summary>
    /// The copy in which somebody has played last, of whatever kind; null for none. The dates of files may be those of their last move, so
    /// they only decide between copies that are alike.
    /// </summary>
    /// <param name="now">What was played later was played while the clock was wrong, and doesn't count.</param>
    /// <param name="release">The latest release whose copies count, as its number in the database.</param>
    public static string? Latest(string folder, DateTimeOffset now, long release = long.MaxValue) => !Directory.Exists(folder) ? null
        : Directory.GetFiles(folder, "*.db").Where(copy => Ask(copy, Database.ReleaseOfFile) <= release)
            .OrderBy(copy => Ask(copy, Replies.LastBefore(now))).ThenBy(File.GetLastWriteTimeUtc).LastOrDefault();

    /// <summary>
    /// Keeps the accounts as a former version has left them. Its last daily copy may be older. What was kept before the last update gets a
    /// date, since it may be newer than accounts that were put back, and nobody must take it for the new copy if that cannot be made.
    /// </summary>
    /// <param name="folder">The folder of the copies.</param>
    internal static void KeepFormer(Database database, string folder, ILogger log)
    {
        string copy = Path.Combine(folder, BeforeUpdate);
        try
        {
            if (File.Exists(copy))
                File.Move(copy, Path.Combine(folder, $"before-update-{File.GetLastWriteTime(copy):yyyy-MM-dd-HHmmss}.db"), overwrite: true);
            Make(database, copy, CancellationToken.None);
            foreach (string old in Directory.GetFiles(folder, "before-update-*.db").Order(StringComparer.Ordinal).SkipLast(MostFormer))
                File.Delete(old);
        }
        catch (Exception problem) when (IsExpected(problem))
        {
            log.LogWarning("There is no copy of the accounts from before the update: {Reason}", Database.Reason(problem));
        }
    }

    /// <summary>Makes the copy of a day, and deletes the oldest ones. Two at a time would delete each other's unfinished files.</summary>
    public void Copy(DateOnly day)
    {
        using Lock.Scope turn = oneAtATime.EnterScope();
        string path = PathOf(copies, day);
        Directory.CreateDirectory(copies);
        CopyKeys();
        if (File.Exists(path))
            return;
        Make(database, path, stop.Token);
        long size = new FileInfo(path).Length;
        foreach (string old in OfDays(copies, day).SkipLast(MostCopies))
        {
            if (new FileInfo(old).Length < MostShrinking * size)
                File.Delete(old);
        }
    }

    private static DateOnly Today => DateOnly.FromDateTime(DateTime.Now);

    private static string PathOf(string folder, DateOnly day) => Path.Combine(folder, $"accounts-{day:yyyy-MM-dd}.db");

    /// <summary>The copies of days, the latest one last. Those of days that have not come were made while the clock was wrong.</summary>
    private static IEnumerable<string> OfDays(string folder, DateOnly today) => Directory.GetFiles(folder, "accounts-*.db")
        .OrderBy(one => string.CompareOrdinal(one, PathOf(folder, today)) <= 0).ThenBy(static one => one, StringComparer.Ordinal);

    /// <summary>Asks a copy for a number; below 0 if it is damaged.</summary>
    private static long Ask(string copy, string question)
    {
        try
        {
            // A connection that only reads would leave files beside the copy.
            using SqliteConnection file = new(
                new SqliteConnectionStringBuilder { DataSource = copy, Mode = SqliteOpenMode.ReadWrite, Pooling = false }.ToString());
            file.Open();
            using SqliteCommand ask = file.CreateCommand();
            ask.CommandText = question;
            return ask.ExecuteScalar() as long? ?? 0;
        }
        catch (SqliteException)
        {
            return -1;
        }
    }

    /// <summary>Makes a copy, which gets its name when it is whole.</summary>
    private static void Make(Database database, string path, CancellationToken stop)
    {
        string folder = Path.GetDirectoryName(path)!, unfinished = path + Unfinished;
        Directory.CreateDirectory(folder);
        DeleteUnfinished(folder);
        try
        {
            database.CopyTo(unfinished, stop);
        }
        catch
        {
            // On a full disk it would take the last room from the accounts themselves.
            DeleteUnfinished(folder);
            throw;
        }
        WholeFile.Replace(unfinished, path);
    }

    /// <summary>Whether a failure comes from the disk or the files, and the server can do without the copy.</summary>
    private static bool IsExpected(Exception problem) => problem is IOException or UnauthorizedAccessException or SqliteException;

    /// <summary>
    /// Copies the keys, without which nobody could come back to their account. Those of another server have come here with its copies, from
    /// a lost machine perhaps, and are kept.
    /// </summary>
    private void CopyKeys()
    {
        string copy = Path.Combine(copies, ServerKeys.FileName), former = Path.Combine(copies, FormerKeys);
        // Damaged ones must not take the place of good ones.
        if (ServerOf(keys) is not { } own)
            return;
        // The former ones are no news to an owner who has put them in their place.
        if (ServerOf(copy) is { } other && other != own && ServerOf(former) != own)
        {
            WholeFile.Replace(copy, former);
            log.LogWarning(
                "The copies came with other keys. If players who have an account begin anew, end the server, and copy '{Former}' to "
                + "'{Keys}'.", former, keys);
        }
        SecretFile.Write(copy, File.ReadAllText(keys));

        static string? ServerOf(string file) =>
            File.Exists(file) && Json.TryRead(File.ReadAllText(file), out WireKeys? held) ? held.ApplicationId : null;
    }

    /// <summary>Deletes copies that were cut off, with what SQLite has put beside them.</summary>
    private static void DeleteUnfinished(string folder)
    {
        foreach (string cut in Directory.GetFiles(folder, $"*{Unfinished}*"))
            File.Delete(cut);
    }

    private async Task Keep()
    {
        for (TimeSpan wait = First; ; wait = Pause)
        {
            await Task.Delay(wait, stop.Token).ConfigureAwait(ConfigureAwaitOptions.SuppressThrowing);
            if (stop.IsCancellationRequested)
                return;
            try
            {
                Copy(Today);
            }
            catch (OperationCanceledException)
            {
                return;
            }
            catch (Exception problem) when (IsExpected(problem))
            {
                log.LogWarning("Today's copy of the accounts could not be made: {Reason}", Database.Reason(problem));
            }
        }
    }
}
