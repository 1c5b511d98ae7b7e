namespace Vellmarch.Shared.Tables;

/// <summary>The times at which something is open: between two dates, on some days of the week, at some hours.</summary>
public sealed class TimePeriod
{
    private const int HoursOfDay = 24, DaysOfWeek = 7;

    public TimePeriod()
    {
    }

    public TimePeriod(string begin, string end)
    {
        dateBegin = begin;
        dateEnd = end;
        weekdays = [];
        hourEnd = HoursOfDay;
    }

    // If either date is an empty text, it is always open.
    public string? dateBegin { get; set; }
    public string? dateEnd { get; set; }

    /// <summary>The days of the week, 0 for Sunday; every day without any.</summary>
    public int[]? weekdays { get; set; }

    public int hourBegin { get; set; }

    /// <summary>The hour at which it ends.</summary>
    public int hourEnd { get; set; }

    public bool IsValid() =>
        dateBegin is not null && dateEnd is not null && hourBegin is >= 0 and <= HoursOfDay && hourEnd is >= 0 and <= HoursOfDay;

    /// <summary>The beginning; the earliest possible date for an invalid text.</summary>
    public DateTime GetBeginTime() => DateTimeTextConverter.TryParse(dateBegin, out DateTime date) ? date : DateTime.MinValue;

    /// <summary>The end; the earliest possible date for an invalid text, so that a misspelt end closes it.</summary>
    public DateTime GetEndTime() => DateTimeTextConverter.TryParse(dateEnd, out DateTime date) ? date : DateTime.MinValue;

    /// <summary>
    /// The next closing time while it is open: at the end of its hours, before a day on which it is closed, or at its end date.
    /// </summary>
    public DateTime GetClosingTime(DateTime now)
    {
        DateTime end = GetEndTime(), next = DateTime.MaxValue;
        if (hourBegin != 0 || hourEnd != HoursOfDay)
        {
            next = now.Date.AddHours(hourEnd);
        }
        else if (weekdays is { Length: > 0 and < DaysOfWeek })
        {
            next = now.Date.AddDays(1);
            while (weekdays.Holds((int)next.DayOfWeek))
                next = next.AddDays(1);
        }
        return next < end ? next : end;
    }

    public bool IsInTime(DateTime now)
    {
        if (!IsValid())
            return false;
        if (dateBegin == "" || dateEnd == "")
            return true;
        if (weekdays is { Length: > 0 } && !weekdays.Holds((int)now.DayOfWeek))
            return false;
        return now.Hour >= hourBegin && now.Hour < hourEnd && now >= GetBeginTime() && now <= GetEndTime();
    }
}
