using Vellmarch.Server.Accounts;
using Vellmarch.Server.Players;
using Vellmarch.Shared.Account;

namespace Vellmarch.Server.Friends;

/// <summary>Some players who could become friends.</summary>
public sealed class SuggestFriends : Query
{
    private const int Most = 10;

    public override object Run(Call call)
    {
        List<string> friends = call.Player.Account.friends ?? [];
        return call.Work.Owners<AvatarObject>("owner <> @1 ORDER BY random() LIMIT @2", call.UID, Most + friends.Count)
            .Where(uid => !friends.Contains(uid)).Take(Most);
    }
}

/// <summary>Finds a player by the id that players tell each other.</summary>
public sealed class FetchUserUID(Requests.FetchUserUID asked) : Query
{
    public override object Run(Call call)
    {
        string wanted = asked.f0.Trim();
        // Those whom the server plays go by one id only.
        string? uid = AccountBook.FindByPublicId(call.Work, wanted)
            ?? call.Tables.OwnRows<Person>("People.json").Find(person => person.uid.Equals(wanted, StringComparison.OrdinalIgnoreCase))?.uid;
        return uid is null || call.FindPlayer(uid) is null ? Array.Empty<string>() : new[] { uid };
    }
}

/// <summary>What anybody may see of a player.</summary>
public sealed class GetUserProfileData(Requests.GetUserProfileData asked) : Query
{
    public override object Refused(string word, string text) => word;

    public override object Run(Call call) =>
        (call.FindPlayer(asked.otherPlayerUID) ?? throw new Refusal("error_NoSuchPlayer")).DescribeAvatar();
}
