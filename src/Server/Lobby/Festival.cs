using Vellmarch.Server.Arena;
using Vellmarch.Server.Files;
using Vellmarch.Server.Stages;
using Vellmarch.Shared;
using Vellmarch.Shared.Tables;
using ConstID = Vellmarch.Shared.Tables.ConstDesignTable.ConstID;

namespace Vellmarch.Server.Lobby;

/// <summary>
/// A festival that repeats in some months of every year; a row of the table Server/Festivals.json. Its area, store and lottery are open
/// only then.
/// </summary>
/// <param name="activities">Other activities during the festival, such as sales.</param>
public sealed record Festival(
    string name, int[] months, int firstDay, int days, int area = -1, int store = -1, int lottery = -1,
        List<Festival.Activity>? activities = null)
{
    private const string PageOfFestival = "web/event/";
    private const int MonthsAhead = 12;

    /// <summary>The months in which it is held; a row without any ends it.</summary>
    public int[] months { get; } = months ?? [];

    /// <param name="firstDay">The day of the festival on which it begins, from 1 on.</param>
    public sealed record Activity(int firstDay, int days, ActivityDataObject what)
    {
        public ActivityDataObject what { get; } = what ?? new();
    }

    /// <summary>The time during which something is open.</summary>
    public readonly record struct Window(DateTime Begin, DateTime End)
    {
        public string BeginText => DateTimeTextConverter.ToText(Begin);

        public string EndText => DateTimeTextConverter.ToText(End);

        public bool Holds(DateTime now) => now >= Begin && now < End;
    }

    /// <summary>The current or next time of the festivals with an area, store or lottery; null when it belongs to none.</summary>
    public static Window? Of(Tables tables, Predicate<Festival> has, DateTime now) =>
        All(tables).FindAll(has).ConvertAll(festival => (Window?)festival.Next(now, tables.DayBegins)).MinBy(static time => time?.Begin);

    /// <summary>The activities of the current festivals.</summary>
    public static IEnumerable<ActivityDataObject> Activities(Tables tables, DateTime now)
    {
        foreach ((Window window, ActivityDataObject what) in All(tables).SelectMany(festival => festival.DaysOf(tables, now)))
        {
            if (!window.Holds(now))
                continue;
            ActivityDataObject running = Json.Copy(what);
            (running.startTime, running.duration) = (window.BeginText, (int)(window.End - window.Begin).TotalSeconds);
            yield return running;
        }
    }

    /// <summary>What the current or next festival of an area brings, and on which days.</summary>
    public static IEnumerable<(Window Time, ActivityDataObject What)> Plan(Tables tables, int area, DateTime now) =>
        All(tables).Where(festival => festival.area == area).SelectMany(festival => festival.DaysOf(tables, now));

    /// <summary>The tables of areas, banners, the arena and constants with the current dates of festivals, seasons and days.</summary>
    public static Dictionary<string, string> DateTables(Tables tables, DateTime now)
    {
        List<QuestGroupObject> areas = Json.Copy(tables.Areas);
        List<ActivityInfo> banners = Json.Copy(tables.Rows<ActivityInfo>());
        foreach (QuestGroupObject area in areas)
        {
            if (Of(tables, festival => festival.area == area.groupId, now) is not { } window)
                continue;
            area.time = new TimePeriod(window.BeginText, window.EndText);
            foreach (ActivityInfo banner in banners.Where(banner => banner.URL == PageOfFestival + StageRules.Key(area.groupId)))
                banner.period = area.time;
        }
        List<ConstDesignData> constants = Json.Copy(tables.Rows<ConstDesignData>(MasterData.ConstantsFile));
        foreach (ConstDesignData hour in constants.Where(static row => row.id == (int)ConstID.DailyCountResetTime))
            hour.value = tables.DayBegins;
        return new()
        {
            [MasterData.Areas] = Json.Write(areas), [MasterData.Banners] = Json.Write(banners),
            [MasterData.Arena] = Seasons.Write(tables, now), [MasterData.Constants] = Json.Write(constants),
        };
    }

    private static List<Festival> All(Tables tables) => tables.OwnRows<Festival>();

    private IEnumerable<(Window Time, ActivityDataObject What)> DaysOf(Tables tables, DateTime now)
    {
        DateTime begin = Next(now, tables.DayBegins).Begin;
        return (activities ?? []).Select(one =>
            (new Window(begin.AddDays(one.firstDay - 1), begin.AddDays(one.firstDay - 1 + one.days)), one.what));
    }

    private Window Next(DateTime now, int hour)
    {
        // Whoever ends a festival takes out its months. What belongs to it stays closed.
        if (months is [])
            return new Window(new DateTime(9999, 1, 1), new DateTime(9999, 1, 1));
        for (int ahead = -1; ahead <= MonthsAhead; ahead++)
        {
            DateTime month = new DateTime(now.Year, now.Month, 1).AddMonths(ahead);
            DateTime begin = month.AddDays(firstDay - 1).AddHours(hour), end = begin.AddDays(days);
            if (months.Contains(month.Month) && end > now)
                return new Window(begin, end);
        }
        throw new InvalidDataException("A festival has no month.");
    }
}
