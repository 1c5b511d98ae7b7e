namespace Vellmarch.Shared.Tables;

/// <summary>When something is on: between two dates, on some days of the week, at some hours.</summary>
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

    // When either date is an empty text, it is always on.
    public string? dateBegin { get; set; }
    public string? dateEnd { get; set; }

    /// <summary>0 is Sunday; without any, every day.</summary>
    public int[]? weekdays { get; set; }

    public int hourBegin { get; set; }

    /// <summary>The first hour at which it is over.</summary>
    public int hourEnd { get; set; }

    public bool IsValid() =>
        dateBegin is not null && dateEnd is not null && hourBegin is >= 0 and <= HoursOfDay && hourEnd is >= 0 and <= HoursOfDay;

    /// <summary>The first moment; the earliest date there is for a text that is none.</summary>
    public DateTime GetBeginTime() => DateTimeTextConverter.TryParse(dateBegin, out DateTime date) ? date : DateTime.MinValue;

    /// <summary>The last moment; the earliest date there is for a text that is none, so a misspelt end ends it.</summary>
    public DateTime GetEndTime() => DateTimeTextConverter.TryParse(dateEnd, out DateTime date) ? date : DateTime.MinValue;

    /// <summary>When it closes next, for somebody who comes while it is on: in the evening, before a day on which it is not, or for good.</summary>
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
