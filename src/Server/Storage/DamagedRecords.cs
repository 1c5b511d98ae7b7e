using System.Collections.Concurrent;
using Microsoft.Data.Sqlite;
using SQLitePCL;
using Vellmarch.Server.Guilds;
using Vellmarch.Server.Legion;
using Vellmarch.Server.Players;
using Vellmarch.Shared;
using Vellmarch.Shared.Account;

namespace Vellmarch.Server.Storage;

/// <summary>
/// Records that cannot be read, because the disk has changed them or the code no longer fits. They lie in a table of their own, so that
/// only those are kept from playing to whom they belong, and come back when they can be read again.
/// </summary>
public sealed class DamagedRecords
{
    /// <summary>Asks whether there is a record that is no JSON any more.</summary>
    internal const string HasAny = "SELECT EXISTS (SELECT 1 FROM records WHERE NOT json_valid(json))";

    /// <summary>
    /// What players have built together: the records of a guild, and those of a war. Of all others that belong to no player, such as the
    /// neighbours', new ones are made.
    /// </summary>
    private static readonly string[] Common =
    [
        .. ((Type[])[typeof(KnightsGuildObject), typeof(GuildHall), typeof(GuildDungeon), typeof(War)]).Select(StoredKinds.NameOf),
    ];

    private static readonly string IsCommon = $"kind IN ('{string.Join("', '", Common)}')";

    private readonly Database database;
    private readonly ILogger log;

    /// <summary>The players, guilds and wars to which these records belong.</summary>
    private readonly ConcurrentDictionary<string, bool> owners = new();

    internal DamagedRecords(Database database, ILogger log) => (this.database, this.log) = (database, log);

    /// <summary>Whether a record of this player, guild or war cannot be read.</summary>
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
        // Earlier versions have begun guilds and wars anew.
        string[] former =
        [
            .. database.Ask(
                $"""
                SELECT DISTINCT owner FROM damaged WHERE owner IN (SELECT id FROM accounts)
                OR {IsCommon} AND owner NOT IN (SELECT owner FROM records WHERE {IsCommon})
                """).Select(static row => (string)row[0]!).Where(owner => owners.TryAdd(owner, true)),
        ];
        if (former.Length > 0)
            log.LogWarning(
                "Records of these players, guilds or wars cannot be read, and wait to be restored: {Owners}", string.Join(", ", former));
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

    /// <summary>Takes a record out of use. A guild without a part of its records is of no use, so all of them go, and come back.</summary>
    internal bool SetAside(string kind, string owner)
    {
        bool isCommon = Common.Contains(kind);
        foreach (string one in isCommon ? Common : [kind])
        {
            database.Run("INSERT INTO damaged SELECT kind, owner, json FROM records WHERE kind = @0 AND owner = @1", one, owner);
            database.Run("DELETE FROM records WHERE kind = @0 AND owner = @1", one, owner);
        }
        database.ForgetAll(owner);
        if (!isCommon && database.Ask("SELECT 1 FROM accounts WHERE id = @0", owner).Count == 0)
            log.LogWarning("The {Kind} of '{Owner}' cannot be read, and begins anew.", kind, owner);
        else if (owners.TryAdd(owner, true))
            log.LogWarning(
                "The {Kind} of '{Owner}' cannot be read. {Closed} until it is restored.", kind, owner,
                !isCommon ? "This player cannot play"
                    : kind == StoredKinds.NameOf(typeof(War)) ? "Another war is fought" : "This guild is closed");
        return true;
    }

    /// <summary>
    /// Puts back records that fit the code again. Where another one has taken the place since, it stays, unless it is that of a player, who
    /// could not use it.
    /// </summary>
    private void BringBack()
    {
        List<object?[]> all = database.Ask("SELECT rowid, kind, owner, json FROM damaged");
        ILookup<string, object?[]> lost = all.Where(static row => !CanBeRead(row)).ToLookup(static row => (string)row[2]!);
        foreach (object?[] row in all)
        {
            if (row is not [long id, string kind, string owner, string json] || lost[owner].Contains(row)
                || (Common.Contains(kind) && lost.Contains(owner)))
                continue;
            if (kind == StoredKinds.NameOf(typeof(GiftBox)))
                json = WithLaterGifts(owner, json);
            database.Run(
                "DELETE FROM records WHERE kind = @0 AND owner = @1 AND owner IN (SELECT id FROM accounts)", kind, owner);
            if (database.Run("INSERT OR IGNORE INTO records VALUES (@0, @1, @2)", kind, owner, json) > 0)
                database.Run("DELETE FROM damaged WHERE rowid = @0", id);
        }

        static bool CanBeRead(object?[] row) =>
            row is [_, string kind, _, string json] && StoredKinds.All.TryGetValue(kind, out Type? type) && Json.Fits(json, type);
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
