using System.Collections.Concurrent;
using Microsoft.Data.Sqlite;
using SQLitePCL;
using Vellmarch.Server.Players;
using Vellmarch.Shared;

namespace Vellmarch.Server.Storage;

/// <summary>
/// Records that cannot be read, because the disk has changed them or the code no longer fits. They lie in a table of their own, so that
/// only their owners are kept from playing, and come back when they can be read again.
/// </summary>
public sealed class DamagedRecords
{
    /// <summary>Asks whether there is a record that is no JSON any more.</summary>
    internal const string HasAny = "SELECT EXISTS (SELECT 1 FROM records WHERE NOT json_valid(json))";

    private readonly Database database;
    private readonly ILogger log;

    /// <summary>The players to whom these records belong.</summary>
    private readonly ConcurrentDictionary<string, bool> owners = new();

    internal DamagedRecords(Database database, ILogger log) => (this.database, this.log) = (database, log);

    /// <summary>Whether a record of this player cannot be read.</summary>
    public bool Harms(string owner) => owners.ContainsKey(owner);

    /// <summary>Whether a statement has failed because of a record that is no JSON any more.</summary>
    internal static bool IsCauseOf(SqliteException problem) =>
        problem.SqliteErrorCode == raw.SQLITE_ERROR && problem.Message.Contains("malformed JSON", StringComparison.Ordinal);

    /// <summary>Takes out what cannot be read any more, and brings back what can be read again.</summary>
    internal bool Begin()
    {
        if (database.Ask(HasAny) is [[1L]])
            TakeOut();
        else
            SearchIndexes.Make(database);
        BringBack();
        string[] former =
        [
            .. database.Ask("SELECT DISTINCT owner FROM damaged WHERE owner IN (SELECT id FROM accounts)")
                .Select(static row => (string)row[0]!).Where(owner => owners.TryAdd(owner, true)),
        ];
        if (former.Length > 0)
            log.LogWarning("Records of these players cannot be read. They cannot play until then: {Owners}", string.Join(", ", former));
        return true;
    }

    /// <summary>Takes out all records that are no JSON any more. Their indexes cannot follow, and are made anew.</summary>
    internal bool TakeOut()
    {
        SearchIndexes.Drop(database);
        foreach (object?[] row in database.Ask("SELECT kind, owner FROM records WHERE NOT json_valid(json)"))
            SetAside((string)row[0]!, (string)row[1]!);
        SearchIndexes.Make(database);
        return true;
    }

    /// <summary>Takes a single record out of use.</summary>
    internal bool SetAside(string kind, string owner)
    {
        database.Run("INSERT INTO damaged SELECT kind, owner, json FROM records WHERE kind = @0 AND owner = @1", kind, owner);
        database.Run("DELETE FROM records WHERE kind = @0 AND owner = @1", kind, owner);
        database.ForgetAll(owner);
        // All others, such as guilds and players whom the server controls, begin anew.
        if (database.Ask("SELECT 1 FROM accounts WHERE id = @0", owner).Count == 0)
            log.LogWarning("The {Kind} of '{Owner}' cannot be read, and begins anew.", kind, owner);
        else if (owners.TryAdd(owner, true))
            log.LogWarning("The {Kind} of {Owner} cannot be read. This player cannot play until it is restored.", kind, owner);
        return true;
    }

    /// <summary>
    /// Puts back records that fit the code again. Where another one has taken the place since, it stays, unless it is that of a player, who
    /// could not use it.
    /// </summary>
    private void BringBack()
    {
        foreach (object?[] row in database.Ask("SELECT rowid, kind, owner, json FROM damaged"))
        {
            if (row is not [long id, string kind, string owner, string json]
                || !StoredKinds.All.TryGetValue(kind, out Type? type) || !Json.Fits(json, type))
                continue;
            if (type == typeof(GiftBox))
                json = WithLaterGifts(owner, json);
            database.Run(
                "DELETE FROM records WHERE kind = @0 AND owner = @1 AND owner IN (SELECT id FROM accounts)", kind, owner);
            if (database.Run("INSERT OR IGNORE INTO records VALUES (@0, @1, @2)", kind, owner, json) > 0)
                database.Run("DELETE FROM damaged WHERE rowid = @0", id);
        }
    }

    /// <summary>The player's gifts, with those that others have sent since.</summary>
    private string WithLaterGifts(string owner, string json)
    {
        if (database.Ask("SELECT json FROM records WHERE kind = @0 AND owner = @1", StoredKinds.NameOf(typeof(GiftBox)), owner) is not
            [[string later]] || !Json.TryRead(later, out GiftBox? sent) || !Json.TryRead(json, out GiftBox? all))
            return json;
        all.gifts.AddRange(sent.gifts);
        return Json.Write(all);
    }
}
