using Vellmarch.Shared.Account;

namespace Vellmarch.Server.Accounts;

/// <summary>What the player may know about others.</summary>
public sealed class FetchUserData : PlayersQuery
{
    public List<string> ignoreArr = [];
    public int filterSkill;

    public override object Run(Call call) => Ids.Select(call.Work.Find<UserDataObject>).Where(static account => account != null)
        .Select(account => AccountView.Other(account!, ignoreArr, filterSkill != 0));
}
