using Vellmarch.Server.Players;
using Vellmarch.Shared.Account;
using TeamMap = System.Collections.Generic.Dictionary<string, System.Collections.Generic.List<int>?>;

namespace Vellmarch.Server.Teams;

/// <summary>Takes over the teams for the guild dungeon.</summary>
public sealed class CommitKnightGVETeamData : GuildTeamCommand
{
    public required string knightGVETeam;
    public string knightGVESubTeam = "";
    public required int knightGVETeamCurrent;

    public sealed record Stored(string error, TeamMap? knightGVETeam, TeamMap? knightGVESubTeam);

    protected override object Describe(UserDataObject account, string error) =>
        new Stored(error, account.knightGVETeam, account.knightGVESubTeam);

    protected override void Change(Player player, UserDataObject account)
    {
        account.knightGVETeam = player.ReadTeams(knightGVETeam, "kt", Count, account.knightGVETeam);
        account.knightGVESubTeam = player.ReadSupporters(knightGVESubTeam, account.knightGVETeam, "kt");
        account.knightGVETeamCurrent = Number(knightGVETeamCurrent, Count);
    }
}

/// <summary>Takes over the teams for fights between guilds.</summary>
public sealed class CommitKnightGVGTeamData : GuildTeamCommand
{
    public required string knightGVGTeam;
    public string knightGVGSubTeam = "";
    public required int knightGVGTeamCurrent;

    public sealed record Stored(string error, TeamMap? knightGVGTeam, TeamMap? knightGVGSubTeam);

    protected override object Describe(UserDataObject account, string error) =>
        new Stored(error, account.knightGVGTeam, account.knightGVGSubTeam);

    protected override void Change(Player player, UserDataObject account)
    {
        account.knightGVGTeam = player.ReadTeams(knightGVGTeam, "gt", Count, account.knightGVGTeam);
        account.knightGVGSubTeam = player.ReadSupporters(knightGVGSubTeam, account.knightGVGTeam, "gt");
        account.knightGVGTeamCurrent = Number(knightGVGTeamCurrent, Count);
    }
}

/// <summary>Members of a guild have three teams in each of its modes.</summary>
public abstract class GuildTeamCommand : TeamCommand
{
    protected const int Count = 3;
}
