using Vellmarch.Server.Players;
using Vellmarch.Shared.Account;
using TeamMap = System.Collections.Generic.Dictionary<string, System.Collections.Generic.List<int>?>;

namespace Vellmarch.Server.Teams;

/// <summary>Takes over the teams for quests.</summary>
public sealed class CommitTeamData : TeamCommand
{
    public required string team;
    public required int teamCurrent;

    public sealed record Stored(string error, TeamMap? team, TeamMap? subTeam);

    protected override object Describe(UserDataObject account, string error) => new Stored(error, account.team, account.subTeam);

    protected override void Change(Player player, UserDataObject account)
    {
        account.team = player.ReadTeams(team, "t", account.teamCap, account.team);
        account.subTeam = player.SupportersOf(account.team, "t", static unit => unit.defender);
        account.teamCurrent = Number(teamCurrent, account.teamCap);
    }
}
