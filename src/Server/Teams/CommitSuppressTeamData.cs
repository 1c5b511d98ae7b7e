using Vellmarch.Server.Players;
using Vellmarch.Shared.Account;
using TeamMap = System.Collections.Generic.Dictionary<string, System.Collections.Generic.List<int>?>;

namespace Vellmarch.Server.Teams;

public sealed class CommitSuppressTeamData(Requests.CommitSuppressTeamData asked) : TeamCommand
{
    protected override object Describe(UserDataObject account, string error) =>
        new Requests.CommitSuppressTeamData.Stored(error, account.suppressTeam, account.suppressSubTeam);

    protected override void Change(Player player, UserDataObject account)
    {
        (TeamMap teams, TeamMap supporters) = (account.suppressTeam ?? [], account.suppressSubTeam ?? []);
        account.suppressTeam = player.ReadTeams(asked.suppressTeam, "t", account.teamCap, account.suppressTeam);
        player.TakeSupporters(asked.suppressSubTeam, holdAreas: true);
        foreach (int busy in (account.suppressComplete ?? []).Values.SelectMany(static stages => stages.Skip(1))
            .Where(static team => team >= 0))
        {
            Refusal.Unless(
                IsSame(teams, account.suppressTeam, $"t{busy}") && IsSame(supporters, account.suppressSubTeam, $"s{busy}"),
                "error_TeamIsBusy");
        }
        account.suppressTeamCurrent = Number(asked.suppressTeamCurrent, account.teamCap);
    }

    private static bool IsSame(TeamMap before, TeamMap? now, string key) =>
        (now?.GetValueOrDefault(key) ?? []).SequenceEqual(before.GetValueOrDefault(key) ?? []);
}
