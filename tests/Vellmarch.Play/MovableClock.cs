namespace Vellmarch.Tests.Play;

/// <summary>A clock that begins at any time, and can be moved.</summary>
public sealed class MovableClock(DateTime begin) : TimeProvider
{
    private readonly TimeSpan ahead = new DateTimeOffset(begin, TimeSpan.Zero) - System.GetUtcNow();

    public TimeSpan More { get; set; }

    public override DateTimeOffset GetUtcNow() => System.GetUtcNow() + ahead + More;
}
