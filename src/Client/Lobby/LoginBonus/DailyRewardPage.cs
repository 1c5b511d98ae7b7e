using Vellmarch.Client.Lobby.News;

namespace Vellmarch.Client.Lobby.LoginBonus;

/// <summary>The calendar of daily login rewards. The server has already given them; this page only shows them.</summary>
public sealed partial class DailyRewardPage : LobbyPanel
{
    /// <summary>The days of the calendar; after them the same present comes every day.</summary>
    private const int CalendarDays = 28;

    private const float StampAfter = 0.7f;

    private readonly List<RewardCard> rewardList = [];

    public override string URL => "/dailyrewardpage/";

    public override void OnOpen(string[] param)
    {
        base.OnOpen(param);
        if (Campaigns.IsGreeting)
            return;
        StartRoutine(nameof(OpenDailyReward), OpenDailyReward());
        ServerEvents.NoteCalendar();
    }

    public override void CatchUp() => StartRoutine(nameof(OpenDailyReward), OpenDailyReward());

    public override void OnClose()
    {
        bool wasOpen = isOK;
        base.OnClose();
        if (wasOpen)
            Campaigns.OpenNext();
    }

    /// <summary>Fills the calendar, and waits until the player closes it.</summary>
    public IEnumerator OpenDailyReward()
    {
        clearList();
        int counter = ClientData.instance.userData?.loginRewardCounter ?? 0;
        Greet(counter);
        using (Waiting.Cover())
            yield return ClientData.LoginCalendar.GetDailyRewardList();
        Fill(ClientData.LoginCalendar.loginRewards, counter);
        while (this.IsShown())
            yield return null;
    }

    private void clearList()
    {
        foreach (RewardCard card in rewardList)
            card.Destroy();
        rewardList.Clear();
        emptyLabel.Hide();
    }

    private void Fill(List<LoginRewardObject> days, int counter)
    {
        for (int day = 1; day <= Math.Min(days.Count, CalendarDays + 1); day++)
        {
            LoginRewardObject reward = days[day - 1];
            bool isBonus = day > CalendarDays;
            RewardCard card = GenCard(isBonus);
            // After the last day the extra present counts as today's.
            card.Setup(reward.Goods, DayText(day, counter), day, isBonus ? Math.Min(counter, day) : counter);
            rewardList.Add(card);
        }
        emptyLabel.SetShown(rewardList.Count == 0);
        rewardList.ArriveInTurn();
        if (rewardList.ElementAtOrDefault(Math.Min(counter, rewardList.Count) - 1) is not { } today)
            return;
        today.Stamp(StampAfter);
        Tween.After(today, "sound", StampAfter, static () => SystemSFX.Play("SFX/System/bell"));
    }

    private static string DayText(int day, int counter)
    {
        if (day <= CalendarDays)
            return Caption.Get("DadilyRewardTitle_s", $"{day}");
        int extra = counter - CalendarDays;
        return Caption.Get("DailyReward_bonus") + (extra < 2 ? "" : $" +{extra}");
    }
}
