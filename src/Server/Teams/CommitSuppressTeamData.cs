using Vellmarch.Server.Players;
using Vellmarch.Shared.Account;
using TeamMap = System.Collections.Generic.Dictionary<string, System.Collections.Generic.List<int>?>;

namespace Vellmarch.Server.Teams;

/// <summary>Takes over the teams that hold areas down. A team that holds a stage stays as it is until it is released.</summary>
public sealed class CommitSuppressTeamData(Requests.CommitSuppressTeamData asked) : TeamCommand
{
    protected override object Describe(UserDataObject account, string error) =>
        new Requests.CommitSuppressTeamData.Stored(error, account.suppressTeam, account.suppressSubTeam);

    protected override void Change(Player player, UserDataObject account)
    {
        TeamMap changed = player.ReadTeams(asked.suppressTeam, "t", account.teamCap, account.suppressTeam);
        IEnumerable<int> holders = (account.suppressComplete ?? []).Values.SelectMany(static stages => stages.Skip(1));
        foreach (string busy in holders.Where(static team => team >= 0).Select(static team => $"t{team}"))
        {
            List<int> before = account.suppressTeam?.GetValueOrDefault(busy) ?? [], now = changed.GetValueOrDefault(busy) ?? [];
            Refusal.Unless(now.SequenceEqual(before), "error_TeamIsBusy");
        }
        account.suppressTeam = changed;
        account.suppressSubTeam = player.SupportersOf(changed, "t", static unit => unit.suppressDefender);
        account.suppressTeamCurrent = Number(asked.suppressTeamCurrent, account.teamCap);
    }
}
