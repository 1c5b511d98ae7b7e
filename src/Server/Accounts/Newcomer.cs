using Vellmarch.Server.Friends;

namespace Vellmarch.Server.Accounts;

/// <summary>
/// Marks the account of a player who has not won any battle yet. One client can make many of them, so those that nobody comes back to are
/// deleted, and they take no places from others.
/// </summary>
public sealed class Newcomer
{
    /// <summary>For how long a newcomer may stay away, in seconds.</summary>
    private const long LongestAbsence = 30 * 24 * 60 * 60;

    /// <summary>How many are deleted when a new one comes.</summary>
    private const int Few = 3;

    /// <summary>The time of the last visit, in seconds.</summary>
    public long seen;

    /// <summary>The key of the account's <see cref="GetFreeAcountID.MadeAccount"/>.</summary>
    public string madeFor = "";

    /// <summary>Notes that a player is here, if they are a newcomer.</summary>
    public static void Visit(Call call)
    {
        if (call.Work.Find<Newcomer>(call.UID) is { } newcomer)
            newcomer.seen = call.Now.Seconds;
    }

    /// <summary>Deletes some of those who have stayed away for too long.</summary>
    public static void DeleteForgotten(Call call)
    {
        foreach (string uid in call.Work.Owners<Newcomer>(
            "json ->> 'seen' < @1 ORDER BY json ->> 'seen' LIMIT @2", call.Now.Seconds - LongestAbsence, Few))
            Delete(call, uid);
    }

    private static void Delete(Call call, string uid)
    {
        if (call.FindPlayer(uid) is { } player)
        {
            // A guild counts on its members.
            if (player.Account.guildID is { Length: > 0 })
            {
                call.Work.Remove<Newcomer>(uid);
                return;
            }
            foreach (string friend in player.Account.friends?.ToArray() ?? [])
                Friendship.End(call, player, friend);
        }
        call.Work.Remove<GetFreeAcountID.MadeAccount>(call.Work.Find<Newcomer>(uid)!.madeFor);
        call.Work.RemoveAll(uid);
        AccountBook.Delete(call.Work, uid);
    }
}
