using System.Globalization;

namespace Vellmarch.Shared;

/// <summary>Writes dates as players read them. The names of months and days are captions, and so are the forms of dates.</summary>
/// <param name="say">Finds a caption by its key.</param>
public sealed class DateWords(Func<string, string> say)
{
    /// <summary>The captions that are forms, such as "d MMMM yyyy".</summary>
    public static readonly string[] Forms = ["Date_day", "Date_moment", "Date_lastYear", "ArenaEndTimeFormat", "ThemesPeriodFormat"];

    /// <summary>The captions with a date in the middle, such as "Until {0:d MMMM}".</summary>
    public static readonly string[] Texts = ["LegionWar_Report_DateTimeFormat", "WelcomeBack_until"];

    private readonly DateTimeFormatInfo names = Names(say);

    /// <param name="form">The key of the date's form.</param>
    public string Write(DateTime moment, string form) => Try(() => moment.ToString(say(form), names), moment);

    /// <param name="text">The key of a text with a place for the date.</param>
    public string Fill(string text, DateTime moment) => Try(() => string.Format(names, say(text), moment), moment);

    /// <summary>Whether a form, or a text with a date in it, can be read.</summary>
    public bool CanRead(string key)
    {
        try
        {
            _ = Texts.Contains(key) ? string.Format(names, say(key), default(DateTime)) : default(DateTime).ToString(say(key), names);
            return true;
        }
        catch (FormatException)
        {
            return false;
        }
    }

    /// <summary>A form with a mistake in it must not cost players the rest of a page.</summary>
    private static string Try(Func<string> write, DateTime moment)
    {
        try
        {
            return write();
        }
        catch (FormatException)
        {
            return moment.ToString("yyyy-MM-dd HH:mm", CultureInfo.InvariantCulture);
        }
    }

    private static DateTimeFormatInfo Names(Func<string, string> say)
    {
        DateTimeFormatInfo names = (DateTimeFormatInfo)DateTimeFormatInfo.InvariantInfo.Clone();
        // The last of the thirteen months is for other calendars.
        if (Split("Date_months", 12) is { } months)
            names.MonthNames = names.MonthGenitiveNames = [.. months, ""];
        if (Split("Date_monthsShort", 12) is { } shortMonths)
            names.AbbreviatedMonthNames = names.AbbreviatedMonthGenitiveNames = [.. shortMonths, ""];
        names.DayNames = Split("Date_days", 7) ?? names.DayNames;
        names.AbbreviatedDayNames = Split("Date_daysShort", 7) ?? names.AbbreviatedDayNames;
        return names;

        string[]? Split(string key, int count) =>
            say(key).Split(',', StringSplitOptions.TrimEntries) is { } words && words.Length == count ? words : null;
    }
}
