using System.Globalization;
using Vellmarch.Server.Files;
using Vellmarch.Shared;
using Vellmarch.Shared.Tables;
using ConstID = Vellmarch.Shared.Tables.ConstDesignTable.ConstID;

namespace Vellmarch.Server.Lobby;

/// <summary>
/// A festival that comes back in some months of every year; a row of the table Server/Festivals.json. The area, the store and the lottery
/// that it names are open only then.
/// </summary>
public sealed record Festival(int[] months, int firstDay, int days, int area = -1, int store = -1, int lottery = -1)
{
    private const string DateFormat = "yyyy-MM-dd HH:mm:ss";
    private const int MonthsAhead = 12;

    /// <summary>From when to when something is open.</summary>
    public readonly record struct Window(DateTime Begin, DateTime End)
    {
        public string BeginText => Begin.ToString(DateFormat, CultureInfo.InvariantCulture);

        public string EndText => End.ToString(DateFormat, CultureInfo.InvariantCulture);

        public bool Holds(DateTime now) => now >= Begin && now < End;
    }

    /// <summary>When the festival with an area, store or lottery is on or will be on next; null when no festival has it.</summary>
    public static Window? Of(Tables tables, Predicate<Festival> has, DateTime now) =>
        All(tables).Find(has)?.Next(now, tables.Constant(ConstID.DailyCountResetTime));

    /// <summary>The table of areas as clients should have it now: festivals with their dates.</summary>
    public static string DateAreas(Tables tables, DateTime now)
    {
        List<QuestGroupObject> areas = Json.Copy(tables.Areas);
        foreach (QuestGroupObject area in areas)
        {
            if (Of(tables, festival => festival.area == area.groupId, now) is { } window)
                area.time = new TimePeriod(window.BeginText, window.EndText);
        }
        return Json.Write(areas);
    }

    private static List<Festival> All(Tables tables) => tables.OwnRows<Festival>("Festivals.json");

    private Window Next(DateTime now, int hour)
    {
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
