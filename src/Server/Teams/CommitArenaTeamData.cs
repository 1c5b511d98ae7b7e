using Vellmarch.Server.Players;
using Vellmarch.Shared.Account;

namespace Vellmarch.Server.Teams;

public sealed class CommitArenaTeamData(Requests.CommitArenaTeamData asked) : TeamCommand
{
    protected override object Describe(UserDataObject account, string error) =>
        new Requests.CommitArenaTeamDataResult(error, account.arenaPVPTeam, account.arenaPVPSubTeam, account.arenaPVPDefendTeam,
            account.arenaPVPDefendSubTeam);

    protected override void Change(Player player, UserDataObject account)
    {
        switch (asked.updateType)
        {
            case "arenaPVPTeam":
                player.Store(TeamStore.Arena, asked.pvpTeam, asked.pvpSubTeam, asked.pvpTeamCurrent, asked.changed);
                break;
            case "arenaPVPDefendTeam":
                player.Store(
                    TeamStore.ArenaDefence, asked.pvpDefendTeam, asked.pvpDefendSubTeam, asked.pvpDefendTeamCurrent, asked.changed);
                break;
            default:
                throw new Refusal(Refusal.BadRequest);
        }
    }
}
