using Vellmarch.Server.Players;

namespace Vellmarch.Server.Accounts;

/// <summary>
/// The days on which somebody was here. They tell who has left the game: the server's clock may be a year ahead for a while, which must not
/// cost anybody an account, a chair or an office, and a server that was off for weeks has missed nobody.
/// </summary>
public sealed class DaysOfPlay
{
    /// <summary>The days after which somebody has probably left, and those after which others take the place.</summary>
    public const int Long = 14, VeryLong = 30;

    /// <summary>On how many days others must have been here before somebody counts as gone.</summary>
    private const int DaysMissed = 3;

    /// <summary>The last day, as a number, and how many there were.</summary>
    public int date, days;

    /// <summary>The last few days.</summary>
    public List<int> latest = [];

    public static DaysOfPlay Today(Call call)
    {
        DaysOfPlay known = call.Work.Get<DaysOfPlay>("all");
        int date = DateOnly.FromDateTime(call.Now.Date).DayNumber;
        // Earlier versions have noted only the last day. A server that was off until its update has missed nobody either.
        if (known is { latest.Count: 0, days: > 0 })
            known.latest.Add(known.date);
        if (known.date != date)
            (known.date, known.days) = (date, known.days + 1);
        if (!known.latest.Contains(date))
            known.latest.Add(date);
        known.latest.RemoveRange(0, Math.Max(0, known.latest.Count - DaysMissed));
        return known;
    }

    /// <summary>The day, as a number, since which somebody must have been here who has not been away for so long.</summary>
    public static int FirstDay(Call call, int length = Long) => Today(call).latest.Min() - length;

    /// <summary>The latest of the last few days, as a number. The server's clock may be behind it.</summary>
    public static int LastDay(Call call) => Today(call).latest.Max();

    /// <summary>The middle one of the last few days, as a number: a clock that was wrong on one of them makes no difference.</summary>
    public static int MiddleDay(Call call)
    {
        List<int> latest = Today(call).latest;
        return latest.Order().ElementAt(latest.Count / 2);
    }

    /// <summary>The beginning of a day, given as a number, as it is stored.</summary>
    public static long SecondsOf(int day) => ServerTime.SecondsOf(DateOnly.FromDayNumber(day).ToDateTime(TimeOnly.MinValue));

    /// <summary>
    /// Whether a player has been away for so many days. The clock may have been a year behind at their last visit, but not at the one
    /// before.
    /// </summary>
    public static bool IsGone(Call call, Player player, int length = Long)
    {
        DateTime since = DateOnly.FromDayNumber(FirstDay(call, length)).ToDateTime(TimeOnly.FromDateTime(call.Now.Date));
        return ServerTime.At(player.Account.lastAPUpdate).Date <= since
            && !(player.FormerVisit is { } former && former > since && former <= call.Now.Date);
    }
}
