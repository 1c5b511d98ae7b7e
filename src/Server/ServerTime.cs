namespace Vellmarch.Server;

/// <summary>A moment in the forms that clients read: they know the clock of UTC+8 only.</summary>
public readonly record struct ServerTime(DateTimeOffset Moment)
{
    private static readonly TimeSpan Zone = TimeSpan.FromHours(8);

    public long Seconds => Moment.ToUnixTimeSeconds();

    /// <summary>Without a zone, as dates stand in tables and replies.</summary>
    public DateTime Date => DateTime.SpecifyKind(Moment.ToOffset(Zone).DateTime, DateTimeKind.Unspecified);
}
