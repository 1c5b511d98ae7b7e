using Vellmarch.Server.Players;

namespace Vellmarch.Server.Accounts;

/// <summary>
/// The days on which somebody was here. They tell who has left the game: the server's clock may be a year ahead for a while, which must not
/// cost anybody an account, a chair or an office, and a server that was off for weeks has missed nobody.
/// </summary>
public sealed class Calendar
{
    /// <summary>The days after which somebody has probably left, and those after which others take the place.</summary>
    public const int Long = 14, VeryLong = 30;

    /// <summary>On how many days others must have been here before somebody counts as gone.</summary>
    private const int DaysMissed = 3;

    /// <summary>The last day, as a number, and how many there were.</summary>
    public int date, days;

    /// <summary>The last few days.</summary>
    public List<int> latest = [];

    public static Calendar Today(Call call)
    {
        Calendar calendar = call.Work.Get<Calendar>("all");
        int date = DateOnly.FromDateTime(call.Now.Date).DayNumber;
        // Earlier versions have noted only the last day. A server that was off until its update has missed nobody either.
        if (calendar is { latest.Count: 0, days: > 0 })
            calendar.latest.Add(calendar.date);
        if (calendar.date != date)
            (calendar.date, calendar.days) = (date, calendar.days + 1);
        if (!calendar.latest.Contains(date))
            calendar.latest.Add(date);
        calendar.latest.RemoveRange(0, Math.Max(0, calendar.latest.Count - DaysMissed));
        return calendar;
    }

    /// <summary>The day, as a number, since which somebody must have been here who has not been away for so long.</summary>
    public static int FirstDay(Call call, int length = Long) => Today(call).latest.Min() - length;

    /// <summary>The latest of the last few days, as a number. The server's clock may be behind it.</summary>
    public static int LastDay(Call call) => Today(call).latest.Max();

    /// <summary>Whether a player has been away for so many days.</summary>
    public static bool IsGone(Call call, Player player, int length = Long) =>
        new ServerTime(DateTimeOffset.FromUnixTimeSeconds(player.Account.lastAPUpdate)).Date
            <= DateOnly.FromDayNumber(FirstDay(call, length)).ToDateTime(TimeOnly.FromDateTime(call.Now.Date));
}
