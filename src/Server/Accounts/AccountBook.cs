using System.Security.Cryptography;
using System.Text;
using Vellmarch.Server.Storage;

namespace Vellmarch.Server.Accounts;

/// <summary>Accounts and the secrets that open them. Only digests of the secrets are kept.</summary>
public static class AccountBook
{
    /// <summary>Clients make their secrets from 256 random bits; anything much shorter could be guessed.</summary>
    private const int ShortestSecret = 32;

    /// <summary>The former secrets of an account that are kept: its last devices hear that it has moved.</summary>
    private const int MostFormer = 10;

    /// <summary>What ids consist of, after a letter that all have.</summary>
    internal const string IdLetters = "abcdefghjkmnpqrstuvwxyz23456789";

    /// <returns>The new account's id.</returns>
    public static string Add(Work work, string secret, long now)
    {
        string id = "U" + RandomNumberGenerator.GetString(IdLetters, 15);
        (byte[] salt, byte[] digest) = Seal(secret);
        work.Run("INSERT INTO accounts VALUES (@0, @1, @2, @3, @4)", id, NewPublicId(work), salt, digest, now);
        return id;
    }

    /// <summary>Deletes an account's secrets, ids and answers. Its records are deleted separately.</summary>
    public static void Delete(Work work, string id)
    {
        work.Run("DELETE FROM accounts WHERE id = @0", id);
        work.Run("DELETE FROM formerSecrets WHERE account = @0", id);
        work.Run("DELETE FROM replies WHERE owner = @0", id);
        TransferIds.UseUp(work, id);
    }

    public static bool IsEmpty(Work work) => work.Ask("SELECT 1 FROM accounts LIMIT 1").Count == 0;

    public static bool Opens(Work work, string id, string secret) =>
        work.Ask("SELECT salt, secret FROM accounts WHERE id = @0", id).Exists(seal => IsSealOf(secret, seal));

    /// <summary>Whether the secret opened the account before it moved to another device.</summary>
    public static bool OpenedBefore(Work work, string id, string secret) =>
        work.Ask("SELECT salt, secret FROM formerSecrets WHERE account = @0", id).Exists(seal => IsSealOf(secret, seal));

    /// <summary>Replaces the account's secret; the former one no longer works.</summary>
    public static void ChangeSecret(Work work, string id, string secret)
    {
        work.Run("INSERT OR IGNORE INTO formerSecrets SELECT id, salt, secret FROM accounts WHERE id = @0", id);
        work.Run(
            "DELETE FROM formerSecrets WHERE account = @0 AND rowid NOT IN "
            + "(SELECT rowid FROM formerSecrets WHERE account = @0 ORDER BY rowid DESC LIMIT @1)", id, MostFormer);
        (byte[] salt, byte[] digest) = Seal(secret);
        work.Run("UPDATE accounts SET salt = @1, secret = @2 WHERE id = @0", id, salt, digest);
    }

    /// <summary>The id that players give to their friends.</summary>
    public static string PublicId(Work work, string id) => (string)work.Ask("SELECT publicId FROM accounts WHERE id = @0", id)[0][0]!;

    public static string? FindByPublicId(Work work, string publicId) =>
        work.Ask("SELECT id FROM accounts WHERE publicId = @0", publicId) is [[string id]] ? id : null;

    private static string NewPublicId(Work work)
    {
        while (true)
        {
            string id = RandomNumberGenerator.GetInt32(100_000_000, 1_000_000_000).ToString();
            if (work.Ask("SELECT 1 FROM accounts WHERE publicId = @0", id).Count == 0)
                return id;
        }
    }

    private static (byte[] Salt, byte[] Digest) Seal(string secret)
    {
        Refusal.Unless(secret.Length >= ShortestSecret);
        byte[] salt = RandomNumberGenerator.GetBytes(16);
        return (salt, Digest(secret, salt));
    }

    private static bool IsSealOf(string secret, object?[] seal) =>
        seal is [byte[] salt, byte[] digest] && CryptographicOperations.FixedTimeEquals(Digest(secret, salt), digest);

    private static byte[] Digest(string secret, byte[] salt) => SHA256.HashData([.. salt, .. Encoding.UTF8.GetBytes(secret)]);
}
