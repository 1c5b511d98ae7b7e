using Vellmarch.Server.Accounts;
using Vellmarch.Server.Arena;
using Vellmarch.Server.Friends;
using Vellmarch.Server.Raids;
using Vellmarch.Server.Settings;
using Vellmarch.Shared.Account;

namespace Vellmarch.Server.Storage;

/// <summary>
/// The indexes for searches among the records of all players. Without one, a search reads every record of its kind while everybody waits.
/// </summary>
internal static class SearchIndexes
{
    private const string Existing = "SELECT name, sql FROM sqlite_schema WHERE type = 'index' AND name LIKE 'sought%'";

    /// <summary>The values by which records are searched, by their kinds.</summary>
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

    /// <summary>Makes the indexes that are missing. Those of an earlier version, which has searched by other values, go.</summary>
    public static void Make(Database database)
    {
        List<string> missing =
            [.. Sought.Index().Select(static one => Index(one.Index, StoredKinds.NameOf(one.Item.Kind), one.Item.Values))];
        foreach (object?[] index in database.Ask(Existing))
        {
            if (!missing.Remove((string)index[1]!))
                database.Run($"DROP INDEX {index[0]}");
        }
        missing.ForEach(index => database.Run(index));

        static string Index(int number, string kind, string values) =>
            $"CREATE INDEX sought{kind}{number} ON records (kind, {values}) WHERE kind = '{kind}'";
    }

    public static void Drop(Database database)
    {
        foreach (object?[] index in database.Ask(Existing))
            database.Run($"DROP INDEX {index[0]}");
    }
}
