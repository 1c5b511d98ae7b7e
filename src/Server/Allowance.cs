using System.Diagnostics;

namespace Vellmarch.Server;

/// <summary>What may still be said: a store that is used up by much talk, and fills again with time.</summary>
/// <param name="most">The size of the full store, in letters.</param>
/// <param name="perSecond">The letters that come back in a second.</param>
public sealed class Allowance(double most, double perSecond)
{
    private double used;
    private long seen = Stopwatch.GetTimestamp();

    /// <returns>Whether so much was left.</returns>
    public bool Take(int letters)
    {
        long now = Stopwatch.GetTimestamp();
        used = Math.Max(0, used - Stopwatch.GetElapsedTime(seen, now).TotalSeconds * perSecond);
        seen = now;
        if (used + letters > most)
            return false;
        used += letters;
        return true;
    }
}
