using Vellmarch.Server.Players;
using Vellmarch.Shared.Account;
using TeamMap = System.Collections.Generic.Dictionary<string, System.Collections.Generic.List<int>?>;

namespace Vellmarch.Server.Teams;

/// <summary>Takes over the teams that attack in the arena, or those that defend there.</summary>
public sealed class CommitArenaTeamData : TeamCommand
{
    public required string updateType;
    public string pvpTeam = "";
    public string pvpSubTeam = "";
    public int pvpTeamCurrent;
    public string pvpDefendTeam = "";
    public string pvpDefendSubTeam = "";
    public int pvpDefendTeamCurrent;

    public sealed record Stored(
        string error, TeamMap? arenaPVPTeam, TeamMap? arenaPVPSubTeam, TeamMap? arenaPVPDefendTeam, TeamMap? arenaPVPDefendSubTeam);

    protected override object Describe(UserDataObject account, string error) =>
        new Stored(error, account.arenaPVPTeam, account.arenaPVPSubTeam, account.arenaPVPDefendTeam, account.arenaPVPDefendSubTeam);

    protected override void Change(Player player, UserDataObject account)
    {
        switch (updateType)
        {
            case "arenaPVPTeam":
                account.arenaPVPTeam = player.ReadTeams(pvpTeam, "t", account.teamCap, account.arenaPVPTeam);
                account.arenaPVPSubTeam = player.ReadSupporters(pvpSubTeam, account.arenaPVPTeam, "t");
                account.arenaPVPTeamCurrent = Number(pvpTeamCurrent, account.teamCap);
                break;
            case "arenaPVPDefendTeam":
                account.arenaPVPDefendTeam = player.ReadTeams(pvpDefendTeam, "t", account.teamCap, account.arenaPVPDefendTeam);
                account.arenaPVPDefendSubTeam = player.ReadSupporters(pvpDefendSubTeam, account.arenaPVPDefendTeam, "t");
                account.arenaPVPDefendTeamCurrent = Number(pvpDefendTeamCurrent, account.teamCap);
                break;
            default:
                throw new Refusal(Refusal.BadRequest);
        }
    }
}
