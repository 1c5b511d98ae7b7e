using System.Globalization;
using Vellmarch.Server.Expeditions;
using Vellmarch.Server.Stages;
using Vellmarch.Shared;
using Vellmarch.Shared.Account;
using Vellmarch.Shared.Tables;

namespace Vellmarch.Server.Players;

public sealed partial class Player
{
    /// <summary>The length of year and month in a written day.</summary>
    private const int MonthLength = 7;

    private const string DayFormat = "yyyy-MM-dd";

    /// <summary>Players who return after so many days get presents of their own for a while.</summary>
    private const int DaysAway = 30, DaysOfWelcome = 14;

    /// <summary>Today's date. Days begin in the early morning, so that a long evening is one day.</summary>
    public DateTime Today => now.Date.AddHours(-tables.DayBegins).Date;

    public string TodayText => Written(Today);

    /// <summary>The month of today, for what begins anew with it.</summary>
    public string Month => MonthOf(Today);

    public static string MonthOf(DateTime day) => Written(day)[..MonthLength];

    private static string Written(DateTime day) => day.ToString(DayFormat, CultureInfo.InvariantCulture);

    private static DateTime? ReadDay(string text) =>
        DateTime.TryParseExact(text, DayFormat, CultureInfo.InvariantCulture, DateTimeStyles.None, out DateTime day) ? day : null;

    /// <summary>The last day before the player stayed away, or before the server's clock went wrong; null for none.</summary>
    public DateTime? FormerVisit => ReadDay(work.Find<LastVisit>(UID)?.former ?? "");

    /// <summary>Updates the account for a new day or month, and gives a present for the first login of a day.</summary>
    /// <param name="calendar">One present per day; the last one repeats after the calendar's end.</param>
    /// <param name="campaigns">Additional presents during some days.</param>
    public void LookIn(List<LoginRewardObject> calendar, List<LoginExtraReward> campaigns)
    {
        ForgetOldPlays();
        ForgetOldLoans();
        LastVisit visit = work.Get<LastVisit>(UID);
        string today = TodayText, before = visit.day;
        // Only a server whose clock was wrong for a while has noted a day after tomorrow.
        if (before == today || before == Written(Today.AddDays(1)))
            return;
        string lastDay = new[] { before, visit.former }
            .Where(day => string.CompareOrdinal(day, today) <= 0).Max(StringComparer.Ordinal) ?? "";
        if (before != Written(Today.AddDays(-1)))
            visit.former = before;
        visit.day = today;
        // Somebody who came back earlier may still wait to be received.
        work.Get<Journeys>(UID).away.ForEach(static journey => journey.wasTold = false);
        BeginMonth(visit, before, today);
        if (WelcomeEnd - now.Date > TimeSpan.FromDays(DaysOfWelcome))
            Account.regressionStateEndDate = "";
        if (lastDay == today || (lastDay == "" && before != ""))
            return;
        if (ReadDay(lastDay) is { } last && (Today - last).TotalDays >= DaysAway)
        {
            Account.regressionStateEndDate = DateTimeTextConverter.ToText(now.Date.AddDays(DaysOfWelcome));
            foreach (LoginExtraReward campaign in campaigns.Where(static one => one.rule == LoginExtraReward.Regression))
                visit.campaigns.Remove(campaign.campaignID!);
        }
        Account.loginExtraRewardList = [.. campaigns.Select(campaign => NextDay(visit, campaign)).OfType<LoginExtraReward>()];
        if (calendar.Count == 0)
            return;
        Account.loginRewardCounter++;
        LoginRewardObject present = calendar[Math.Min(Account.loginRewardCounter, calendar.Count) - 1];
        GivePresent(() => Give(present.Goods));
        Announce("dailyRewardCheck");
    }

    /// <summary>Gives a present for a visit. One of no known kind, which the check of the world names, keeps nobody from playing.</summary>
    private static void GivePresent(Action give)
    {
        try
        {
            give();
        }
        catch (Exception problem) when (problem is InvalidDataException or Refusal)
        {
        }
    }

    /// <summary>Lets the areas begin anew that are held for a month. A chest that was earned but not opened is sent.</summary>
    private void BeginMonth(LastVisit visit, string before, string today)
    {
        if (before == "" || before[..MonthLength] == today[..MonthLength])
            return;
        LastVisit.Month ended = new(before[..MonthLength], Account.suppressComplete ?? [], Account.suppressRewards ?? []);
        foreach (QuestGroupObject area in tables.Areas.Where(area => area.isSuppress && Watch.IsHeld(Account, area.groupId)))
        {
            Watch.SendChest(this, tables, area);
            Watch.Release(Account, area.groupId);
            ended.chests.Add(area.groupId);
        }
        LastVisit.Month? again = visit.left?.name == today[..MonthLength] ? visit.left : null;
        (Account.suppressComplete, Account.suppressRewards, visit.left) = (again?.places ?? [], again?.chests ?? [], ended);
    }

    /// <summary>Until when the account counts as that of a returning player, to whom some campaigns are limited.</summary>
    private DateTime WelcomeEnd =>
        DateTimeTextConverter.TryParse(Account.regressionStateEndDate, out DateTime end) ? end : DateTime.MinValue;

    /// <summary>Gives the present for the next day of a campaign.</summary>
    /// <returns>The campaign with the player's progress; null when it is not running, or over for this player.</returns>
    private LoginExtraReward? NextDay(LastVisit visit, LoginExtraReward campaign)
    {
        int day = visit.campaigns.GetValueOrDefault(campaign.campaignID!) + 1;
        if (!campaign.time!.IsInTime(now.Date) || !campaign.content!.Exists(present => present.day >= day)
            || (campaign.rule == LoginExtraReward.Regression && WelcomeEnd < Today))
            return null;
        visit.campaigns[campaign.campaignID!] = day;
        foreach (LoginExtraRewardObj present in campaign.content!.Where(present => present.day == day))
            GivePresent(() => Give(present.Goods));
        LoginExtraReward own = Json.Copy(campaign);
        (own.today, own.message) = (day, tables.Caption(campaign.message!));
        return own;
    }
}
