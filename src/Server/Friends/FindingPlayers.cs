using Vellmarch.Server.Accounts;
using Vellmarch.Server.People;
using Vellmarch.Shared.Account;

namespace Vellmarch.Server.Friends;

public sealed class SuggestFriends : Command
{
    private const int Most = 10;

    public override object Run(Call call)
    {
        List<string> people = Neighbours.All(call.Tables).ConvertAll(static person => person.uid);
        List<string?> known =
            [.. call.Player.Account.friends ?? [], .. call.Own<Invitations>().waiting.Select(static invitation => invitation.owner)];
        return call.Work
            .Owners<AvatarObject>(
                $"owner <> @1 ORDER BY {Newcomer.IsOwner}, random() LIMIT @2", call.UID, Most + known.Count + people.Count)
            .Except(people).Concat(Neighbours.Strangers(call).Select(static person => person.uid)).Except(known).Take(Most);
    }
}

public sealed class FetchUserUID(Requests.FetchUserUID asked) : Command
{
    private const int Most = 20;

    private const string Named =
        $"lower(json ->> '{nameof(AvatarObject.name)}') = lower(@1) ORDER BY {Newcomer.IsOwner} LIMIT @2";

    public override object Run(Call call)
    {
        string wanted = asked.f0.Trim();
        // Players whom the server controls have no separate public id.
        string? uid = AccountBook.FindByPublicId(call.Work, wanted)
            ?? Neighbours.All(call.Tables).Find(person => person.uid.Equals(wanted, StringComparison.OrdinalIgnoreCase))?.uid;
        List<string> found = uid is null ? call.Work.Owners<AvatarObject>(Named, wanted, Most) : [uid];
        return found.FindAll(call.Work.Has<UserDataObject>);
    }
}

public sealed class GetUserProfileData(Requests.GetUserProfileData asked) : Command
{
    public override object Run(Call call) =>
        (call.FindPlayer(asked.otherPlayerUID) ?? throw new Refusal("error_NoSuchPlayer")).DescribeAvatar();
}
