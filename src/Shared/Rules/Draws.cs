using System.IO.Hashing;
using System.Text;

namespace Vellmarch.Shared.Rules;

/// <summary>
/// Chance that must come out the same again. Numbers in a row are poor seeds, since their first draws lie in a row too: words are not.
/// </summary>
public static class Draws
{
    /// <summary>The same numbers for the same words on every machine, and unrelated ones for any others.</summary>
    public static Random For(string what) => new(unchecked((int)Crc32.HashToUInt32(Encoding.UTF8.GetBytes(what))));

    /// <summary>Some of the first, others for other words.</summary>
    public static T[] Some<T>(IEnumerable<T> nearestFirst, int count, string what)
    {
        T[] near = [.. nearestFirst.Take(3 * count)];
        For(what).Shuffle(near);
        return near[..Math.Min(count, near.Length)];
    }
}
