using Vellmarch.Shared.Account;
using Vellmarch.Shared.Tables;

namespace Vellmarch.Server.Titles;

public sealed class SetTitle(Requests.SetTitle asked) : Command
{
    public override object Run(Call call)
    {
        Refusal.Unless(
            asked.titleID == AchievementTitle.None || call.Own<TitleBook>().received.Contains(asked.titleID), "error_TitleNotOwned");
        call.Player.Account.titleID = asked.titleID;
        call.Player.DescribeAvatar();
        return "success";
    }
}

public sealed class GetTitleReward(Requests.GetTitleReward asked) : Command
{
    public override object Run(Call call)
    {
        AchievementTitle? title = call.Tables.Find<AchievementTitle>(asked.titleID);
        List<int> received = call.Own<TitleBook>().received;
        Refusal.Unless(title != null && !received.Contains(asked.titleID), "error_RewardNotReady");
        AchievementTitleStatus status =
            new TitleJudge(call.Player, call.Own<TitleBook>(), call.Own<SoldWeapons>(), call.Own<Victories>(), call.Tables).Judge(title);
        Refusal.Unless(status.status == AchievementTitleStatusType.DoneButNotReceived, "error_RewardNotReady");
        received.Add(asked.titleID);
        foreach (GiftContent gift in title.giftList)
            call.Player.Give(gift.Goods);
        return "success";
    }
}
