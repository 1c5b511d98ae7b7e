using Vellmarch.Server.Accounts;
using Vellmarch.Shared.Account;

namespace Vellmarch.Server.Avatars;

/// <summary>The figures of the requested players. Players without a figure or an account are omitted.</summary>
public sealed class FetchAvatarData(Requests.FetchAvatarData asked) : PlayersQuery
{
    public override object Run(Call call) => Ids(asked).Where(call.Work.Has<UserDataObject>).Select(call.Work.Find<AvatarObject>)
        .Where(static avatar => avatar is { name.Length: > 0 });
}
