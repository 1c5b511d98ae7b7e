namespace Vellmarch.Engine;

/// <summary>
/// Work that other threads do for the game: transfers, files being read. Code that moves the clock by hand waits for it
/// first, so that no limit in the game's time is passed by accident.
/// </summary>
public static class BackgroundWork
{
    private static int running;

    public static int Running => Volatile.Read(ref running);

    /// <summary>Runs work on another thread. The work has to store its result and handle its errors itself.</summary>
    public static void Run(Func<Task> work)
    {
        Interlocked.Increment(ref running);
        _ = Task.Run(async () =>
        {
            try
            {
                await work();
            }
            finally
            {
                Interlocked.Decrement(ref running);
            }
        });
    }

    /// <returns>Whether all work was done within that time.</returns>
    public static bool AwaitAll(TimeSpan limit) => SpinWait.SpinUntil(static () => Running == 0, limit);
}
