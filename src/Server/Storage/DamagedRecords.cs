using System.Collections.Concurrent;
using Microsoft.Data.Sqlite;
using SQLitePCL;
using Vellmarch.Server.Accounts;
using Vellmarch.Server.Arena;
using Vellmarch.Server.Friends;
using Vellmarch.Server.Raids;
using Vellmarch.Server.Settings;
using Vellmarch.Shared;
using Vellmarch.Shared.Account;

namespace Vellmarch.Server.Storage;

/// <summary>
/// Records that cannot be read, because the disk has changed them or the code no longer fits. They lie in a table of their own, so that
/// only their owners are kept from playing, and come back when they can be read again.
/// </summary>
public sealed class DamagedRecords
{
    /// <summary>Asks whether there is a record that is no JSON any more.</summary>
    internal const string HasAny = "SELECT EXISTS (SELECT 1 FROM records WHERE NOT json_valid(json))";

    /// <summary>
    /// The values by which the records of all players are searched, by their kinds. Without an index, a search reads every record of its
    /// kind while everybody waits.
    /// </summary>
    private static readonly (Type Kind, string Values)[] Sought =
    [
        (typeof(PvPStanding), $"{PvPStanding.SeasonKey}, {PvPStanding.ScoreKey}"),
        (typeof(PvPStanding), PvPStanding.LevelKey),
        (typeof(RaidScore), $"{RaidScore.MonthKey}, {RaidScore.PointsKey}"),
        (typeof(InviteCode), $"json ->> '{nameof(InviteCode.code)}'"),
        (typeof(AvatarObject), $"lower(json ->> '{nameof(AvatarObject.name)}')"),
        (typeof(Newcomer), $"json ->> '{nameof(Newcomer.seen)}'"),
        (typeof(UserDataObject), $"json ->> '{nameof(UserDataObject.lastAPUpdate)}', {SuggestFriends.DaysKey}"),
    ];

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
            MakeIndexes();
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
        foreach (object?[] index in database.Ask("SELECT name FROM sqlite_schema WHERE type = 'index' AND name LIKE 'sought%'"))
            database.Run($"DROP INDEX {index[0]}");
        foreach (object?[] row in database.Ask("SELECT kind, owner FROM records WHERE NOT json_valid(json)"))
            SetAside((string)row[0]!, (string)row[1]!);
        MakeIndexes();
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
            database.Run(
                "DELETE FROM records WHERE kind = @0 AND owner = @1 AND owner IN (SELECT id FROM accounts)", kind, owner);
            if (database.Run("INSERT OR IGNORE INTO records VALUES (@0, @1, @2)", kind, owner, json) > 0)
                database.Run("DELETE FROM damaged WHERE rowid = @0", id);
        }
    }

    /// <summary>Makes the indexes that are missing. Those of an earlier version, which has searched by other values, go.</summary>
    private void MakeIndexes()
    {
        List<string> missing =
            [.. Sought.Index().Select(static one => Index(one.Index, StoredKinds.NameOf(one.Item.Kind), one.Item.Values))];
        foreach (object?[] index in database.Ask("SELECT name, sql FROM sqlite_schema WHERE type = 'index' AND name LIKE 'sought%'"))
        {
            if (!missing.Remove((string)index[1]!))
                database.Run($"DROP INDEX {index[0]}");
        }
        missing.ForEach(index => database.Run(index));

        static string Index(int number, string kind, string values) =>
            $"CREATE INDEX sought{kind}{number} ON records (kind, {values}) WHERE kind = '{kind}'";
    }
}
