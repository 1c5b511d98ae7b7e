using Vellmarch.Shared.Account;
using Vellmarch.Shared.Tables;

namespace Vellmarch.Server.Titles;

/// <summary>Wears a title that was earned, or none with -1.</summary>
public sealed class SetTitle : Command
{
    private const int None = -1;

    public required int titleID;

    public override object Refused(string word, string text) => word;

    public override object Run(Call call)
    {
        Refusal.Unless(titleID == None || call.Own<TitleBook>().received.Contains(titleID), "error_TitleNotOwned");
        call.Player.Account.titleID = titleID;
        call.Player.DescribeAvatar();
        return "success";
    }
}

/// <summary>Takes the reward of a title whose conditions are met. From then on it can be worn.</summary>
public sealed class GetTitleReward : Command
{
    public required int titleID;

    public override object Refused(string word, string text) => word;

    public override object Run(Call call)
    {
        AchievementTitle? title = call.Tables.Rows<AchievementTitle>("Title.txt").Find(row => row.titleID == titleID);
        List<int> received = call.Own<TitleBook>().received;
        Refusal.Unless(title != null && !received.Contains(titleID), "error_RewardNotReady");
        AchievementTitleStatus status = new TitleJudge(call.Player, call.Tables).Judge(title, received: false);
        Refusal.Unless(status.status == AchievementTitleStatusType.DoneButNotReceived, "error_RewardNotReady");
        received.Add(titleID);
        foreach (GiftContent gift in title.giftList)
            call.Player.Give(gift.type!, gift.value, gift.amount);
        return "success";
    }
}
