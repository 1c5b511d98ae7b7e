using Vellmarch.Server.Lobby;
using Vellmarch.Server.Players;

namespace Vellmarch.Server.Accounts;

/// <summary>The player's whole account, or as much of it as the client asks for.</summary>
public sealed class GetUserData : Query
{
    /// <summary>Parts that may be missing; the client keeps what it has of them.</summary>
    public List<string> ignoreArr = [];

    /// <summary>"false" from a client that has nothing yet.</summary>
    public string hasUserData = "true";

    public override object Run(Call call)
    {
        Player player = call.Player;
        player.RecoverActionPoints();
        player.LookIn(GetDailyRewardList.Calendar(call), GetDailyRewardList.Campaigns(call));
        player.DescribeAvatar();
        return AccountView.Own(player.Account, hasUserData == "false" ? [] : ignoreArr);
    }
}
