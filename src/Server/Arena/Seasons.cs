using Vellmarch.Server.Files;
using Vellmarch.Shared;
using Vellmarch.Shared.Tables;

namespace Vellmarch.Server.Arena;

/// <summary>The seasons of the arena. The table Arena.txt describes the first one; the others follow it without a break.</summary>
public static class Seasons
{
    public const string Table = "Arena.txt";

    /// <summary>The current season.</summary>
    /// <exception cref="Refusal">The first season has not begun.</exception>
    public static ArenaData Current(Call call) => At(call.Tables, call.Now.Date) ?? throw new Refusal("error_ArenaClosed");

    /// <summary>The season at a time; null before the first.</summary>
    public static ArenaData? At(Tables tables, DateTime now) => Find(tables, now, ahead: 0);

    /// <summary>The part of a season that has passed.</summary>
    public static double Passed(ArenaData season, DateTime now) =>
        DateTimeTextConverter.TryParse(season.activityBeginTime, out DateTime begin)
        && DateTimeTextConverter.TryParse(season.activityEndTime, out DateTime end) ? (now - begin) / (end - begin) : 0;

    /// <summary>The table for clients: the current season, and the next one for those that keep running.</summary>
    public static string Write(Tables tables, DateTime now) =>
        Json.Write(new[] { Find(tables, now, ahead: 0), Find(tables, now, ahead: 1) }.OfType<ArenaData>());

    private static ArenaData? Find(Tables tables, DateTime now, int ahead)
    {
        if (tables.Rows<ArenaData>(Table).FirstOrDefault() is not { } first
            || !DateTimeTextConverter.TryParse(first.activityBeginTime, out DateTime begin)
            || !DateTimeTextConverter.TryParse(first.activityEndTime, out DateTime end) || end <= begin)
            return null;
        // As the day, a season begins at its hour of the place where the server runs, not in the middle of an evening there.
        TimeSpan later = TimeSpan.FromHours(tables.DayBegins - tables.DayBeginsHere);
        (begin, end) = (begin + later, end + later);
        if (now < begin)
            return null;
        int number = (int)((now - begin) / (end - begin)) + ahead;
        ArenaData season = Json.Copy(first);
        season.id += number;
        season.activityBeginTime = DateTimeTextConverter.ToText(begin + number * (end - begin));
        season.activityEndTime = DateTimeTextConverter.ToText(end + number * (end - begin));
        // Opponents and rounds are new with the day.
        season.ARENA_LIST_UPDATE_TIME = $"{tables.DayBegins:00}:00";
        return season;
    }
}
