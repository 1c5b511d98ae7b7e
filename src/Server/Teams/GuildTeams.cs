using Vellmarch.Server.Players;
using Vellmarch.Shared.Account;

namespace Vellmarch.Server.Teams;

public sealed class CommitKnightGVETeamData(Requests.CommitKnightGVETeamData asked) : GuildTeamCommand
{
    protected override object Describe(UserDataObject account, string error) =>
        new Requests.CommitKnightGVETeamData.Stored(error, account.knightGVETeam, account.knightGVESubTeam);

    protected override void Change(Player player, UserDataObject account)
    {
        account.knightGVETeam = player.ReadTeams(asked.knightGVETeam, "kt", Count, account.knightGVETeam);
        account.knightGVESubTeam = player.ReadSupporters(asked.knightGVESubTeam, account.knightGVETeam, "kt");
        account.knightGVETeamCurrent = Number(asked.knightGVETeamCurrent, Count);
    }
}

public sealed class CommitKnightGVGTeamData(Requests.CommitKnightGVGTeamData asked) : GuildTeamCommand
{
    protected override object Describe(UserDataObject account, string error) =>
        new Requests.CommitKnightGVGTeamData.Stored(error, account.knightGVGTeam, account.knightGVGSubTeam);

    protected override void Change(Player player, UserDataObject account)
    {
        account.knightGVGTeam = player.ReadTeams(asked.knightGVGTeam, "gt", Count, account.knightGVGTeam);
        account.knightGVGSubTeam = player.ReadSupporters(asked.knightGVGSubTeam, account.knightGVGTeam, "gt");
        account.knightGVGTeamCurrent = Number(asked.knightGVGTeamCurrent, Count);
    }
}

/// <summary>Stores the teams of a guild mode. Members have three in each.</summary>
public abstract class GuildTeamCommand : TeamCommand
{
    protected const int Count = 3;
}
