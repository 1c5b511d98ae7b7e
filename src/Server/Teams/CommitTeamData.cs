using Vellmarch.Server.Players;
using Vellmarch.Shared.Account;

namespace Vellmarch.Server.Teams;

public sealed class CommitTeamData(Requests.CommitTeamData asked) : TeamCommand
{
    protected override object Describe(UserDataObject account, string error) =>
        new Requests.CommitTeamDataResult(error, account.team, account.subTeam);

    protected override void Change(Player player, UserDataObject account) =>
        player.Store(TeamStore.Quests, asked.team, asked.subTeam, asked.teamCurrent, asked.changed);
}
