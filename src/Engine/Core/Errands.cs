namespace Vellmarch.Engine;

/// <summary>
/// What other threads do for the game: transfers, files being read. Whoever moves the clock by hand lets them come back
/// first, so that no limit in the game's time is passed by accident.
/// </summary>
public static class Errands
{
    private static int running;

    public static int Running => Volatile.Read(ref running);

    /// <summary>Runs something on another thread. It has to keep its own result, and its own errors.</summary>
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

    /// <returns>Whether all came back within that time.</returns>
    public static bool AwaitAll(TimeSpan limit) => SpinWait.SpinUntil(static () => Running == 0, limit);
}
