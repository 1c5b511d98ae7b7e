namespace Vellmarch.Server.Accounts;

/// <summary>Fetches the accounts of other players, as far as the player may see them.</summary>
public sealed class FetchUserData(Requests.FetchUserData asked) : PlayersQuery
{
    public override object Run(Call call) => call.FindPlayers(Ids(asked)).Select(other =>
    {
        other.DescribeCompany();
        return AccountView.Other(other.Account, asked.ignoreArr, asked.filterSkill is not (null or 0));
    });
}
