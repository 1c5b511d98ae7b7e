using System.Globalization;
using Vellmarch.Shared;
using Vellmarch.Shared.Account;
using Vellmarch.Shared.Tables;
using ConstID = Vellmarch.Shared.Tables.ConstDesignTable.ConstID;

namespace Vellmarch.Server.Players;

/// <summary>The day on which a player last looked in.</summary>
public sealed class LastVisit
{
    public string day = "";

    /// <summary>The day that the player has reached in each campaign.</summary>
    public Dictionary<string, int> campaigns = [];
}

public sealed partial class Player
{
    /// <summary>Of a day as it is written.</summary>
    private const int MonthLength = 7;

    /// <summary>Days begin in the small hours, so that a long evening is one day.</summary>
    public DateTime Today => now.Date.AddHours(-tables.Constant(ConstID.DailyCountResetTime)).Date;

    public string TodayText => Today.ToString("yyyy-MM-dd", CultureInfo.InvariantCulture);

    /// <summary>Does what a new day or month brings, with a present for the first visit of a day.</summary>
    /// <param name="calendar">One present a day; the last one is for every day after the calendar's end.</param>
    /// <param name="campaigns">More presents for some days.</param>
    public void LookIn(List<LoginRewardObject> calendar, List<LoginExtraReward> campaigns)
    {
        ForgetOldPlays();
        LastVisit visit = work.Get<LastVisit>(UID);
        string today = TodayText;
        if (visit.day == today)
            return;
        if (visit.day.Length == today.Length && visit.day[..MonthLength] != today[..MonthLength])
        {
            Account.suppressComplete?.Clear();
            Account.suppressRewards?.Clear();
        }
        visit.day = today;
        Account.loginExtraRewardList = [.. campaigns.Select(campaign => NextDay(visit, campaign)).OfType<LoginExtraReward>()];
        if (calendar.Count == 0)
            return;
        Account.loginRewardCounter++;
        LoginRewardObject present = calendar[Math.Min(Account.loginRewardCounter, calendar.Count) - 1];
        Give(WordOf(present.type), present.id, present.amount);
        Announce("dailyRewardCheck");
    }

    /// <summary>Gives the present of a campaign's next day.</summary>
    /// <returns>The campaign as the player has it now; null when it is not on, or over for this player.</returns>
    private LoginExtraReward? NextDay(LastVisit visit, LoginExtraReward campaign)
    {
        int day = visit.campaigns.GetValueOrDefault(campaign.campaignID!) + 1;
        if (!campaign.time!.IsInTime(now.Date) || day > campaign.content!.Max(static present => present.day))
            return null;
        visit.campaigns[campaign.campaignID!] = day;
        foreach (LoginExtraRewardObj present in campaign.content!.Where(present => present.day == day))
            Give(present.type!, present.id, present.amount);
        LoginExtraReward own = Json.Copy(campaign);
        (own.today, own.message) = (day, tables.Caption(campaign.message!));
        return own;
    }

    public static string WordOf(ObjectType type) => type switch
    {
        ObjectType.Item => Item,
        ObjectType.Skill => Skill,
        ObjectType.Unit => UnitWord,
        ObjectType.Gold => Gold,
        ObjectType.Gem => Gem,
        ObjectType.Weapon => Weapon,
        _ => throw new InvalidDataException($"There are no goods of the kind {type}."),
    };
}
