using Vellmarch.Server.Arena;
using Vellmarch.Server.Chat;
using Vellmarch.Server.Expeditions;
using Vellmarch.Server.Guilds;
using Vellmarch.Server.Legion;
using Vellmarch.Server.Lobby;
using Vellmarch.Server.People;
using Vellmarch.Server.Players;
using Vellmarch.Server.Raids;
using Vellmarch.Server.Stages;
using Vellmarch.Server.Themes;
using Vellmarch.Server.Titles;

namespace Vellmarch.Server.Accounts;

public sealed class GetUserData(Requests.GetUserData asked) : Command
{
    public override object Run(Call call)
    {
        Player player = call.Player;
        Newcomer.Visit(call);
        player.RecoverActionPoints();
        player.LookIn(GetDailyRewardList.Calendar(call), GetDailyRewardList.Campaigns(call));
        // Whoever has earned a place does not pay for it on the market.
        ThemeRoads.Open(call);
        Roads.Tell(call);
        LegionState.Today(call);
        PvPStanding.Measure(call, player);
        Neighbours.Live(call);
        Acquaintance.ThinkOf(call);
        GuildNeighbours.Meet(call);
        CastleWar.TellEnded(call);
        ChatRoom.TellOfPosts(call);
        Journeys.TellOfReturns(call);
        EndRaid.TellUnfinished(call);
        HomeLink.Show(call);
        player.DescribeAvatar();
        player.DescribeCompany();
        player.Account.DP = DungeonCommand.PlaysLeft(call);
        player.Account.SentTitleStatus = GetTitleList.Describe(call);
        call.Server.Sessions.CatchUp(call.Session, call.UID);
        return AccountView.Own(player.Account, asked.hasUserData == "false" ? [] : asked.ignoreArr);
    }
}
