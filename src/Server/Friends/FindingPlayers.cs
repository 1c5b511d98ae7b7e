using Vellmarch.Server.Accounts;
using Vellmarch.Server.People;
using Vellmarch.Shared.Account;

namespace Vellmarch.Server.Friends;

public sealed class SuggestFriends : Command
{
    /// <summary>The most who are suggested, and the most of them whom the player has asked already.</summary>
    private const int Most = 10, MostAsked = 50;

    /// <summary>The number of days on which a player has come, by which all accounts are searched.</summary>
    internal const string DaysKey = $"json ->> '{nameof(UserDataObject.loginRewardCounter)}'";

    /// <summary>
    /// Those who were here lately. Whoever has come on a single day follows, as most of them never do again, and where many only try the
    /// game nobody would answer.
    /// </summary>
    private const string Latest = $"""
        owner <> @0 AND json ->> '{nameof(UserDataObject.lastAPUpdate)}' > @1
        ORDER BY {Newcomer.IsOwner}, {DaysKey} < 2, random() LIMIT @2
        """;

    /// <summary>Players who still come, and then neighbours, who agree at once.</summary>
    public override object Run(Call call)
    {
        string[] people = [.. Neighbours.Former(call)];
        List<string?> known =
            [.. call.Player.Account.friends ?? [], .. call.Own<Invitations>().waiting.Select(static invitation => invitation.owner)];
        return call.Work.Owners<UserDataObject>(
            Latest, call.UID, DaysOfPlay.SecondsOf(DaysOfPlay.FirstDay(call)), MostAsked + known.Count + people.Length)
            .Except(people).Except(known).Where(uid => !HasAsked(call, uid))
            .Concat(Neighbours.Strangers(call).Select(static person => person.uid).Except(known)).Take(Most);
    }

    private static bool HasAsked(Call call, string? uid) =>
        call.Work.Find<Invitations>(uid!)?.waiting.Exists(invitation => invitation.owner == call.UID) == true;
}

public sealed class FetchUserUID(Requests.FetchUserUID asked) : Command
{
    private const int Most = 20;

    private const string Named = $"""
        lower(json ->> '{nameof(AvatarObject.name)}') IN (SELECT lower(value) FROM json_each(@0)) ORDER BY {Newcomer.IsOwner} LIMIT @1
        """;

    public override object Run(Call call)
    {
        string wanted = asked.f0.Trim();
        // Players whom the server controls have no separate public id.
        string? uid = AccountBook.FindByPublicId(call.Work, PlayerText.CodeIn(wanted))
            ?? Neighbours.All(call.Tables).Find(person => person.uid.Equals(wanted, StringComparison.OrdinalIgnoreCase))?.uid;
        List<string> found = uid is null ? call.Work.Owners<AvatarObject>(Named, PlayerText.Spellings(wanted), Most) : [uid];
        return found.FindAll(call.Work.Has<UserDataObject>);
    }
}

public sealed class GetUserProfileData(Requests.GetUserProfileData asked) : Command
{
    public override object Run(Call call) =>
        (call.FindPlayer(asked.otherPlayerUID) ?? throw new Refusal("error_NoSuchPlayer")).DescribeAvatar();
}
