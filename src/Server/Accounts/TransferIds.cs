using System.Security.Cryptography;
using System.Text;
using Vellmarch.Server.Storage;

namespace Vellmarch.Server.Accounts;

/// <summary>
/// Random ids that stand for an account. One is sent with every command; another, typed in on a new device, moves the account there. No id
/// does both, so an intercepted command cannot move its account. Only digests are kept.
/// </summary>
public static class TransferIds
{
    /// <summary>
    /// How long an id is good. Whoever has a device forget an account has no other way back to it, and may be away for some weeks.
    /// </summary>
    private const int LifeInDays = 30;

    /// <summary>
    /// The latest ids of an account that are kept. Devices ask for one whenever the game starts, and send it: these go first, so that one
    /// that was written down outlives them all.
    /// </summary>
    private const int MostOfOne = 200;

    /// <summary>The letters of what players copy by hand: none that are easily confused.</summary>
    public const string Letters = "ABCDEFGHJKMNPQRSTUVWXYZ23456789";

    public const int Length = 26;

    public static string Make(Call call)
    {
        (Work work, string account) = (call.Work, call.UID);
        string id = RandomNumberGenerator.GetString(Letters, Length);
        // The server's clock may be wrong for a moment, in which nobody must lose the way back to an account.
        foreach (string table in (string[])["transferIds", "sentIds"])
            work.Run($"DELETE FROM {table} WHERE made < @0", DaysOfPlay.SecondsOf(DaysOfPlay.FirstDay(call, LifeInDays)));
        // Nor may an id be too old as soon as a clock is right again that was behind.
        long made = Math.Max(call.Now.Seconds, DaysOfPlay.SecondsOf(DaysOfPlay.LastDay(call)));
        work.Run("INSERT INTO transferIds VALUES (@0, @1, @2)", Digest(id), account, made);
        foreach (object?[] old in work.Ask(
            "SELECT digest FROM transferIds WHERE account = @0 "
            + "ORDER BY digest IN (SELECT digest FROM sentIds), made DESC, rowid DESC LIMIT -1 OFFSET @1", account, MostOfOne))
        {
            work.Run("DELETE FROM transferIds WHERE digest = @0", old[0]);
            work.Run("DELETE FROM sentIds WHERE digest = @0", old[0]);
        }
        return id;
    }

    public static bool Proves(Work work, string account, string id) =>
        work.Ask("SELECT 1 FROM transferIds WHERE digest = @0 AND account = @1", Digest(id), account).Count > 0;

    /// <summary>Records that an id was sent with a command.</summary>
    public static void NoteSent(Work work, string id) =>
        work.Run("INSERT OR IGNORE INTO sentIds SELECT digest, made FROM transferIds WHERE digest = @0", Digest(id));

    /// <summary>
    /// The account that can be moved with this id, or null. Whoever runs the server may have made one for a misspelled account.
    /// </summary>
    public static string? Find(Work work, string id, long now) => work.Ask(
        "SELECT account FROM transferIds WHERE digest = @0 AND made > @1 AND digest NOT IN (SELECT digest FROM sentIds) "
        + "AND account IN (SELECT id FROM accounts)",
        Digest(id), now - LifeInDays * 24 * 60 * 60L) is [[string account]] ? account : null;

    /// <summary>Invalidates all ids of an account.</summary>
    public static void UseUp(Work work, string account) => work.Run("DELETE FROM transferIds WHERE account = @0", account);

    private static byte[] Digest(string id) => SHA256.HashData(Encoding.UTF8.GetBytes(id.Trim().ToUpperInvariant()));
}
