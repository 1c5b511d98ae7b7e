using Vellmarch.Server.Players;
using Vellmarch.Shared.Account;
using Vellmarch.Shared.Rules;

namespace Vellmarch.Server.Teams;

public sealed class CommitSuppressTeamData(Requests.CommitSuppressTeamData asked) : TeamCommand
{
    protected override object Describe(UserDataObject account, string error) =>
        new Requests.CommitTeamDataResult(error, suppressTeam: account.suppressTeam, suppressSubTeam: account.suppressSubTeam);

    protected override void Change(Player player, UserDataObject account)
    {
        (int Team, int[] Members)[] busy = [.. account.HoldingTeams().Select(team => (team, MembersOf(team)))];
        player.Store(TeamStore.Suppression, asked.suppressTeam, asked.suppressSubTeam, asked.suppressTeamCurrent, asked.changed);
        Refusal.Unless(Array.TrueForAll(busy, one => MembersOf(one.Team).SequenceEqual(one.Members)), "error_TeamIsBusy");

        int[] MembersOf(int team) => [.. TeamStore.Suppression[account, team].Front, .. TeamStore.Suppression[account, team].Supporters];
    }
}
