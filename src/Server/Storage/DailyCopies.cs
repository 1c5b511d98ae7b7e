using Vellmarch.Shared;
using Vellmarch.Shared.Wire;

namespace Vellmarch.Server.Storage;

/// <summary>Keeps a copy of the accounts for each of the last days on which the server ran, and one of the keys.</summary>
public sealed class DailyCopies : IDisposable
{
    /// <summary>The folder of the copies, beside the accounts.</summary>
    public const string Folder = "copies";

    /// <summary>The end of a copy's name until it is whole.</summary>
    private const string Unfinished = ".part";

    /// <summary>The copy of another server's keys.</summary>
    private const string FormerKeys = "keys-before.json";

    private const int MostCopies = 7;

    /// <summary>How many times as large as the new copy an old one must be to be kept: the accounts were probably lost since.</summary>
    private const int MostShrinking = 3;

    /// <summary>Copies begin when the server has been running for a moment, so that they do not slow down its start.</summary>
    private static readonly TimeSpan First = TimeSpan.FromSeconds(10), Pause = TimeSpan.FromHours(1);

    private readonly CancellationTokenSource stop = new();
    private readonly Database database;
    private readonly string copies, keys;
    private readonly ILogger log;
    private readonly Task keeping;

    /// <param name="database">The accounts.</param>
    /// <param name="folder">The folder in which accounts and keys are kept.</param>
    /// <param name="log">Receives problems.</param>
    public DailyCopies(Database database, string folder, ILogger log)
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

    /// <summary>Makes the copy of a day, and deletes the oldest ones.</summary>
    public void Copy(DateOnly day)
    {
        string path = Path.Combine(copies, $"accounts-{day:yyyy-MM-dd}.db");
        Directory.CreateDirectory(copies);
        CopyKeys();
        if (File.Exists(path))
            return;
        DeleteUnfinished();
        string unfinished = path + Unfinished;
        try
        {
            database.CopyTo(unfinished, stop.Token);
        }
        catch
        {
            // On a full disk it would take the last room from the accounts themselves.
            DeleteUnfinished();
            throw;
        }
        File.Move(unfinished, path);
        long size = new FileInfo(path).Length;
        // Those of later days were made while the clock was wrong, and go first.
        foreach (string old in Directory.GetFiles(copies, "accounts-*.db")
            .OrderBy(one => string.CompareOrdinal(one, path) <= 0).ThenBy(static one => one, StringComparer.Ordinal).SkipLast(MostCopies))
        {
            if (new FileInfo(old).Length < MostShrinking * size)
                File.Delete(old);
        }
    }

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
    private void DeleteUnfinished()
    {
        foreach (string cut in Directory.GetFiles(copies, $"*{Unfinished}*"))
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
                Copy(DateOnly.FromDateTime(DateTime.Now));
            }
            catch (OperationCanceledException)
            {
                return;
            }
            catch (Exception problem) when (problem is IOException or UnauthorizedAccessException or Microsoft.Data.Sqlite.SqliteException)
            {
                log.LogWarning("Today's copy of the accounts could not be made: {Reason}", problem.Message);
            }
        }
    }
}
