using System.Security.Cryptography;

namespace Vellmarch.Server;

public static class Chance
{
    /// <summary>A random number from 0 to below a limit.</summary>
    public static int Below(int limit) => RandomNumberGenerator.GetInt32(limit);

    /// <summary>Picks one of several entries at random, in proportion to their shares.</summary>
    public static T Pick<T>(IReadOnlyCollection<T> all, Func<T, int> share)
    {
        int roll = RandomNumberGenerator.GetInt32(all.Sum(share));
        return all.First(one => (roll -= share(one)) < 0);
    }

    public static T Pick<T>(IReadOnlyCollection<T> all) => Pick(all, static _ => 1);
}
