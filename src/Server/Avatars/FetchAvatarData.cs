using Vellmarch.Server.Accounts;
using Vellmarch.Shared.Account;

namespace Vellmarch.Server.Avatars;

/// <summary>The figures of the players asked for. Who has none is left out.</summary>
public sealed class FetchAvatarData : PlayersQuery
{
    public override object Run(Call call) => Ids.Select(call.Work.Find<AvatarObject>).Where(static avatar => avatar != null);
}
