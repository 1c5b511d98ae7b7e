using Vellmarch.Server.Players;
using Vellmarch.Shared.Account;

namespace Vellmarch.Server.Teams;

public sealed class CommitKnightGVETeamData(Requests.CommitKnightGVETeamData asked) : TeamCommand
{
    protected override object Describe(UserDataObject account, string error) =>
        new Requests.CommitKnightGVETeamDataResult(error, account.knightGVETeam, account.knightGVESubTeam);

    protected override void Change(Player player, UserDataObject account) =>
        player.Store(TeamStore.GuildDungeon, asked.knightGVETeam, asked.knightGVESubTeam, asked.knightGVETeamCurrent, asked.changed);
}

public sealed class CommitKnightGVGTeamData(Requests.CommitKnightGVGTeamData asked) : TeamCommand
{
    protected override object Describe(UserDataObject account, string error) =>
        new Requests.CommitKnightGVGTeamDataResult(error, account.knightGVGTeam, account.knightGVGSubTeam);

    protected override void Change(Player player, UserDataObject account) =>
        player.Store(TeamStore.GuildWar, asked.knightGVGTeam, asked.knightGVGSubTeam, asked.knightGVGTeamCurrent, asked.changed);
}
