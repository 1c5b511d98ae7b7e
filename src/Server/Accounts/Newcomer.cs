using Vellmarch.Server.Chat;
using Vellmarch.Server.Friends;
using Vellmarch.Server.Players;
using Vellmarch.Shared.Rules;

namespace Vellmarch.Server.Accounts;

/// <summary>
/// Marks the account of a player who has not won any battle yet. One client can make many of them, so those that nobody comes back to are
/// deleted, and they take no places from others.
/// </summary>
public sealed class Newcomer
{
    /// <summary>For how long a newcomer may stay away, in days on which somebody was here.</summary>
    private const int LongestAbsence = 30;

    /// <summary>
    /// How many are deleted when a new one comes, and how many of their friends can be told then: everybody waits meanwhile.
    /// </summary>
    private const int Few = 3, FewFriends = 50;

    /// <summary>
    /// Whether a record is that of a newcomer, in searches. They come after all others, since anybody can make many accounts.
    /// </summary>
    internal const string IsOwner =
        "EXISTS (SELECT 1 FROM records AS newcomer WHERE newcomer.kind = 'Newcomer' AND newcomer.owner = records.owner)";

    /// <summary>The number of the day of the last visit.</summary>
    public int seen;

    /// <summary>The key of the account's <see cref="GetFreeAcountID.MadeAccount"/>.</summary>
    public string madeFor = "";

    /// <summary>The number of the <see cref="Household"/> in which the account was made.</summary>
    public int household;

    /// <summary>Notes that a player is here, if they are a newcomer.</summary>
    public static void Visit(Call call)
    {
        int today = DaysOfPlay.Today(call).days;
        if (call.Work.Find<Newcomer>(call.UID) is { } newcomer)
            newcomer.seen = today;
    }

    /// <summary>Marks a new account.</summary>
    /// <param name="secret">The secret for which it was made.</param>
    public static void Enter(Call call, string uid, string secret) => call.Work.Put(uid, new Newcomer
    {
        seen = DaysOfPlay.Today(call).days, madeFor = GetFreeAcountID.MadeAccount.KeyOf(secret),
        household = Draws.For(call.Session.Source).Next(),
    });

    /// <summary>
    /// Takes the mark from a player who has won a battle. Their household stays known: a victory with each of many accounts makes them no
    /// different people.
    /// </summary>
    public static void Unmark(Call call, string uid)
    {
        if (call.Work.Find<Newcomer>(uid) is { household: not 0 } newcomer)
            call.Work.Get<Household>(uid).number = newcomer.household;
        call.Work.Remove<Newcomer>(uid);
    }

    /// <summary>Deletes some of those who have stayed away for too long.</summary>
    public static void DeleteForgotten(Call call)
    {
        int friends = FewFriends;
        foreach (string uid in call.Work.Owners<Newcomer>(
            $"json ->> '{nameof(seen)}' < @0 ORDER BY json ->> '{nameof(seen)}' LIMIT @1",
            DaysOfPlay.Today(call).days - LongestAbsence, Few))
            Delete(call, uid, ref friends);
    }

    /// <param name="friends">How many friends can still be told. Who has more goes another time.</param>
    private static void Delete(Call call, string uid, ref int friends)
    {
        Newcomer newcomer = call.Work.Find<Newcomer>(uid)!;
        Player? player = call.FindPlayer(uid);
        // Whoever has a damaged record is kept from coming, and may get it back.
        if (call.Server.Database.Damage.Harms(uid))
        {
            newcomer.seen = DaysOfPlay.Today(call).days;
            return;
        }
        if (player != null)
        {
            // A guild counts on its members.
            if (player.Account.guildID is { Length: > 0 })
            {
                Unmark(call, uid);
                return;
            }
            foreach (string friend in (player.Account.friends ?? []).Take(friends).ToArray())
            {
                Friendship.End(call, player, friend);
                friends--;
            }
            if (player.Account.friends is { Count: > 0 })
                return;
        }
        // Letters outlast a friendship until they are read, and now nobody can read or answer them any more.
        foreach (string talk in call.Work.Owners<ChatRoom>("instr(owner, @0) > 0", uid))
            call.Work.Remove<ChatRoom>(talk);
        // The device may have another account by now.
        if (call.Work.Find<GetFreeAcountID.MadeAccount>(newcomer.madeFor)?.id == uid)
            call.Work.Remove<GetFreeAcountID.MadeAccount>(newcomer.madeFor);
        call.Work.RemoveAll(uid);
        AccountBook.Delete(call.Work, uid);
    }
}
