using Vellmarch.Server.Accounts;
using Vellmarch.Server.Storage;
using Vellmarch.Shared.Account;

namespace Vellmarch.Server.Gateway;

/// <summary>The outcome of a command: a text, or the word of a refusal.</summary>
/// <param name="IsAccount">Whether the text is the player's whole account.</param>
public sealed record Outcome(string Output, string? Error = null, bool IsAccount = false);

/// <summary>
/// The outcomes of the last commands. A client that waits too long repeats the request, sometimes after a restart of the server; it then
/// gets the first outcome, and nothing is done twice. The README explains the whole rule. A player's newer command with the same number
/// replaces the older one, since no client repeats a request after it has counted through all numbers.
/// </summary>
public static class Replies
{
    /// <summary>A machine may sleep for weeks in the middle of an order, and repeats it when it wakes.</summary>
    private const int LifeInDays = 90;

    /// <summary>Enough, since clients only repeat their last requests.</summary>
    private const int MostOfOne = 16;

    /// <summary>
    /// Stands for the player's account, which is large and stored already. Whoever repeats the request gets it as it is by then.
    /// </summary>
    private const string WholeAccount = "(account)";

    /// <summary>Asks a database when the last order before a moment was answered, in seconds.</summary>
    public static string LastBefore(DateTimeOffset moment) => $"SELECT max(made) FROM replies WHERE made <= {moment.ToUnixTimeSeconds()}";

    public static Outcome? Find(Work work, string owner, int token, string command) =>
        work.Ask("SELECT output, error FROM replies WHERE owner = @0 AND token = @1 AND command = @2", owner, token, command) is [var row]
            ? new Outcome(
                row[0] is WholeAccount && work.Find<UserDataObject>(owner) is { } account ? work.Finish(account) : (string)row[0]!,
                (string?)row[1])
            : null;

    public static void Keep(Work work, string owner, int token, string command, Outcome outcome, long now)
    {
        work.Run(
            "INSERT OR REPLACE INTO replies VALUES (@0, @1, @2, @3, @4, @5)", owner, token, command, outcome.Error,
            outcome.IsAccount ? WholeAccount : outcome.Output, now);
        work.Run(
            "DELETE FROM replies WHERE owner = @0 AND rowid NOT IN (SELECT rowid FROM replies WHERE owner = @0 ORDER BY rowid DESC LIMIT @1)",
            owner, MostOfOne);
    }

    /// <summary>Drops the outcomes that nobody will ask for any more.</summary>
    public static void DropOld(Call call) =>
        call.Work.Run("DELETE FROM replies WHERE made < @0", DaysOfPlay.SecondsOf(DaysOfPlay.FirstDay(call, LifeInDays)));
}
