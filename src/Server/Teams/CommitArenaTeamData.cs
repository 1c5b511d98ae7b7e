using Vellmarch.Server.Players;
using Vellmarch.Shared.Account;

namespace Vellmarch.Server.Teams;

public sealed class CommitArenaTeamData(Requests.CommitArenaTeamData asked) : TeamCommand
{
    protected override object Describe(UserDataObject account, string error) =>
        new Requests.CommitArenaTeamData.Stored(error, account.arenaPVPTeam, account.arenaPVPSubTeam, account.arenaPVPDefendTeam,
            account.arenaPVPDefendSubTeam);

    protected override void Change(Player player, UserDataObject account)
    {
        switch (asked.updateType)
        {
            case "arenaPVPTeam":
                account.arenaPVPTeam = player.ReadTeams(asked.pvpTeam, "t", account.teamCap, account.arenaPVPTeam);
                account.arenaPVPSubTeam = player.ReadSupporters(asked.pvpSubTeam, account.arenaPVPTeam, "t");
                account.arenaPVPTeamCurrent = Number(asked.pvpTeamCurrent, account.teamCap);
                break;
            case "arenaPVPDefendTeam":
                account.arenaPVPDefendTeam = player.ReadTeams(asked.pvpDefendTeam, "t", account.teamCap, account.arenaPVPDefendTeam);
                account.arenaPVPDefendSubTeam = player.ReadSupporters(asked.pvpDefendSubTeam, account.arenaPVPDefendTeam, "t");
                account.arenaPVPDefendTeamCurrent = Number(asked.pvpDefendTeamCurrent, account.teamCap);
                break;
            default:
                throw new Refusal(Refusal.BadRequest);
        }
    }
}
