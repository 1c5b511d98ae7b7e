namespace Vellmarch.Server;

/// <summary>A moment in the formats of clients, which only know the clock of UTC+8.</summary>
public readonly record struct ServerTime(DateTimeOffset Moment)
{
    public static readonly TimeSpan Zone = TimeSpan.FromHours(8);

    public static ServerTime At(long seconds) => new(DateTimeOffset.FromUnixTimeSeconds(seconds));

    public long Seconds => Moment.ToUnixTimeSeconds();

    /// <summary>The date without a time zone, as in tables and replies.</summary>
    public DateTime Date => DateTime.SpecifyKind(Moment.ToOffset(Zone).DateTime, DateTimeKind.Unspecified);

    /// <summary>
    /// Whether something is still going on that ends at a time and can last so many seconds. If its end is further away than that, it began
    /// while the server's clock was ahead, and is over.
    /// </summary>
    public bool IsBefore(long end, long longest) => end > Seconds && end - Seconds <= longest;

    /// <summary>The seconds at such a date.</summary>
    public static long SecondsOf(DateTime date) => new DateTimeOffset(date, Zone).ToUnixTimeSeconds();
}
