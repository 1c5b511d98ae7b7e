using System.Security.Cryptography;
using System.Text;
using Vellmarch.Server.Storage;

namespace Vellmarch.Server.Accounts;

/// <summary>
/// Random texts that stand for an account. Its own client sends one along with every command; typed in on another device,
/// one moves the account there. An id does one of the two: whoever overhears a command cannot move its account. Only their digests
/// are kept.
/// </summary>
public static class TransferIds
{
    /// <summary>How long one may move an account.</summary>
    private const long MoveLimit = 24 * 60 * 60;

    /// <summary>How long one proves who sends a command.</summary>
    private const long Life = 30 * MoveLimit;

    /// <summary>No letters that are easily taken for others.</summary>
    private const string Letters = "ABCDEFGHJKMNPQRSTUVWXYZ23456789";
    private const int Length = 26;

    public static string Make(Work work, string account, long now)
    {
        string id = RandomNumberGenerator.GetString(Letters, Length);
        foreach (string table in (string[])["transferIds", "sentIds", "usedIds"])
            work.Run($"DELETE FROM {table} WHERE made < @0", now - Life);
        work.Run("INSERT INTO transferIds VALUES (@0, @1, @2)", Digest(id), account, now);
        return id;
    }

    public static bool Proves(Work work, string account, string id) =>
        work.Ask("SELECT 1 FROM transferIds WHERE digest = @0 AND account = @1", Digest(id), account).Count > 0;

    /// <summary>Notes that an id came with a command.</summary>
    public static void NoteSent(Work work, string id) =>
        work.Run("INSERT OR IGNORE INTO sentIds SELECT digest, made FROM transferIds WHERE digest = @0", Digest(id));

    /// <summary>The account that may be moved with this id, or null.</summary>
    public static string? Find(Work work, string id, long now) => work.Ask(
        "SELECT account FROM transferIds WHERE digest = @0 AND made > @1 AND digest NOT IN (SELECT digest FROM sentIds)",
        Digest(id), now - MoveLimit) is [[string account]] ? account : null;

    /// <summary>The account that this id has moved, for a device that did not hear so.</summary>
    public static string? FindMoved(Work work, string id) =>
        work.Ask("SELECT account FROM usedIds WHERE digest = @0", Digest(id)) is [[string account]] ? account : null;

    /// <summary>The account has moved: none of its ids is worth anything any more.</summary>
    public static void UseUp(Work work, string account, string id, long now)
    {
        work.Run("DELETE FROM transferIds WHERE account = @0", account);
        work.Run("INSERT OR REPLACE INTO usedIds VALUES (@0, @1, @2)", Digest(id), account, now);
    }

    private static byte[] Digest(string id) => SHA256.HashData(Encoding.UTF8.GetBytes(id.Trim().ToUpperInvariant()));
}
