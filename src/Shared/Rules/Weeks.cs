namespace Vellmarch.Shared.Rules;

/// <summary>The weeks by which counts, wars and cellars begin anew, each on a Monday.</summary>
public static class Weeks
{
    private const int Days = 7;

    /// <param name="day">A day by the server's count, which begins in the early morning.</param>
    public static int NumberOf(DateTime day) => DateOnly.FromDateTime(day).DayNumber / Days;

    public static DateTime FirstDayOf(int week) => DateOnly.FromDayNumber(week * Days).ToDateTime(TimeOnly.MinValue);
}
