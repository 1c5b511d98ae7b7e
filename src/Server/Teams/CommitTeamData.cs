using Vellmarch.Server.Players;
using Vellmarch.Shared.Account;

namespace Vellmarch.Server.Teams;

public sealed class CommitTeamData(Requests.CommitTeamData asked) : TeamCommand
{
    protected override object Describe(UserDataObject account, string error) =>
        new Requests.CommitTeamData.Stored(error, account.team, account.subTeam);

    protected override void Change(Player player, UserDataObject account)
    {
        account.team = player.ReadTeams(asked.team, "t", account.teamCap, account.team);
        player.TakeSupporters(asked.subTeam, holdAreas: false);
        account.teamCurrent = Number(asked.teamCurrent, account.teamCap);
    }
}
