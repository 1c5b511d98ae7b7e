using Vellmarch.Shared.Rules;

namespace Vellmarch.Server;

/// <summary>
/// Tells since when the server has been there without a break. While its machine sleeps, as a laptop does with its lid closed, it is gone
/// for all players, as if it had ended.
/// </summary>
public sealed class Uptime : IDisposable
{
    /// <summary>The time after which games give up looking for it.</summary>
    private static readonly TimeSpan LongestBreak = TimeSpan.FromSeconds(RaidTimes.Search);

    private static readonly TimeSpan Pause = LongestBreak / 5;

    private readonly Lock turn = new();
    private readonly TimeProvider clock;
    private readonly Timer timer;
    private DateTimeOffset began, seen;

    public Uptime(TimeProvider clock)
    {
        this.clock = clock;
        began = seen = clock.GetUtcNow();
        timer = new Timer(_ => Note(), null, Pause, Pause);
    }

    /// <summary>Notes that the server is there. Each question does so, too: after a sleep, one may come before the timer.</summary>
    /// <returns>Since when it has been there without a break.</returns>
    public ServerTime Note()
    {
        lock (turn)
        {
            DateTimeOffset now = clock.GetUtcNow();
            // The clock may have been ahead until now: each raid would seem to have begun before.
            began = now - seen > LongestBreak || now < began ? now : began;
            seen = now;
            return new ServerTime(began);
        }
    }

    public void Dispose() => timer.Dispose();
}
