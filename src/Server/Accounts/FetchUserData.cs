using Vellmarch.Shared.Account;

namespace Vellmarch.Server.Accounts;

/// <summary>What the player may know about others.</summary>
public sealed class FetchUserData(Requests.FetchUserData asked) : PlayersQuery
{
    public override object Run(Call call) => Ids(asked).Select(call.Work.Find<UserDataObject>).Where(static account => account != null)
        .Select(account => AccountView.Other(account!, asked.ignoreArr, asked.filterSkill is not (null or 0)));
}
