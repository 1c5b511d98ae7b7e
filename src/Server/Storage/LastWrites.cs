using System.Buffers.Binary;
using System.Security.Cryptography;
using System.Text;
using Vellmarch.Shared;

namespace Vellmarch.Server.Storage;

/// <summary>
/// Tells to which file the last writes belong that SQLite keeps beside the accounts, in "accounts.db-wal". They stay there when the machine
/// is switched off during a game. SQLite would add them to whatever has taken the file's place since, such as yesterday's copy, and ruin
/// it.
/// </summary>
/// <param name="accounts">The database file.</param>
internal sealed class LastWrites(string accounts, ILogger log)
{
    /// <summary>Marks a copy of the file: what is written later belongs to the original alone.</summary>
    public const string BelongToNone = "PRAGMA application_id = 0";

    /// <summary>Where a database file has its "application_id", a number that SQLite leaves to its users.</summary>
    private const int PlaceOfNumber = 68;

    private const string Ending = "-wal", Former = ".former";

    private readonly string writes = accounts + Ending, mark = accounts + "-number";

    private bool AreThere => new FileInfo(writes) is { Exists: true, Length: > 0 };

    /// <summary>Puts the last writes aside, since another file takes the place of theirs.</summary>
    public static void PutAside(string accounts)
    {
        if (File.Exists(accounts + Ending))
            WholeFile.Replace(accounts + Ending, accounts + Ending + Former);
    }

    /// <summary>Puts aside what belongs to another file. Without a mark, as earlier versions leave it, nobody knows.</summary>
    public void Check()
    {
        if (!AreThere || !File.Exists(mark) || File.ReadAllText(mark) is not { Length: > 0 } number || number == $"{ReadNumber()}")
            return;
        PutAside(accounts);
        log.LogWarning(
            "Another file has taken the place of '{Accounts}' since the last game, which was not ended. It is used as it is.", accounts);
    }

    /// <summary>Gives the file a new number, and notes it for the writes of this run.</summary>
    public void Begin(Database database)
    {
        int number = RandomNumberGenerator.GetInt32(1, int.MaxValue);
        // Should the machine stop in between, the mark says nothing rather than something wrong.
        Note("");
        database.Run($"PRAGMA application_id = {number}");
        // A number that has not reached the file would have the writes put aside that carry it. SQLite has to say so: the file must not be
        // read here, since the system takes all locks from a program that closes it once, and another server could begin with it.
        if (database.Ask("PRAGMA wal_checkpoint(TRUNCATE)") is [[0L, ..]])
            Note($"{number}");
    }

    /// <summary>Takes the mark away once all writes are in the file. A copy of the folder must not bring it back to later ones.</summary>
    public void End()
    {
        try
        {
            if (!AreThere && File.Exists(mark))
                File.Delete(mark);
        }
        catch (Exception problem) when (problem is IOException or UnauthorizedAccessException)
        {
            log.LogWarning("'{Mark}' could not be deleted: {Reason}", mark, problem.Message);
        }
    }

    private void Note(string number) => WholeFile.Insist(() =>
    {
        using FileStream file = File.Create(mark);
        file.Write(Encoding.ASCII.GetBytes(number));
        file.Flush(flushToDisk: true);
    });

    private int? ReadNumber()
    {
        if (new FileInfo(accounts) is not { Exists: true, Length: > PlaceOfNumber + sizeof(int) })
            return null;
        using FileStream file = new(accounts, FileMode.Open, FileAccess.Read, FileShare.ReadWrite | FileShare.Delete);
        file.Position = PlaceOfNumber;
        byte[] number = new byte[sizeof(int)];
        file.ReadExactly(number);
        return BinaryPrimitives.ReadInt32BigEndian(number);
    }
}
