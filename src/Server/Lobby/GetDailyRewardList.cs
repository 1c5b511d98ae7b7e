using Vellmarch.Shared.Account;

namespace Vellmarch.Server.Lobby;

/// <summary>The calendar of login presents, from the table Server/DailyRewards.json.</summary>
public sealed class GetDailyRewardList : Query
{
    public override object Run(Call call) => Calendar(call);

    public static List<LoginRewardObject> Calendar(Call call) => call.Tables.OwnRows<LoginRewardObject>("DailyRewards.json");

    /// <summary>Additional presents, from the table Server/LoginCampaigns.json.</summary>
    public static List<LoginExtraReward> Campaigns(Call call) => call.Tables.OwnRows<LoginExtraReward>("LoginCampaigns.json");
}
