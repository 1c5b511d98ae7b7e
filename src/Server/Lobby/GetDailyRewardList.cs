using Vellmarch.Shared.Account;

namespace Vellmarch.Server.Lobby;

public sealed class GetDailyRewardList : Command
{
    public override object Run(Call call) => Calendar(call);

    public static List<LoginRewardObject> Calendar(Call call) => call.Tables.OwnRows<LoginRewardObject>();

    /// <summary>Additional presents, from the table Server/LoginCampaigns.json.</summary>
    public static List<LoginExtraReward> Campaigns(Call call) => call.Tables.OwnRows<LoginExtraReward>();
}
