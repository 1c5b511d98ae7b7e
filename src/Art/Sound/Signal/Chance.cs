namespace Vellmarch.Art.Sound.Signal;

/// <summary>Random numbers that are the same every time, so that two renderings of a sound are equal.</summary>
public sealed class Chance(int seed)
{
    private ulong state = (ulong)(uint)seed * 0x9E3779B97F4A7C15 + 0x632BE59BD9B4E019;

    /// <summary>Random numbers for a named thing alone, so that changing one sound leaves the others as they were.</summary>
    public static Chance For(string name, int index = 0) =>
        new(name.Aggregate(17 + index * 7919, (hash, letter) => hash * 31 + letter));

    /// <summary>White noise from -1 to 1.</summary>
    public float Noise()
    {
        state ^= state << 13;
        state ^= state >> 7;
        state ^= state << 17;
        return (int)(state >> 32) * (1f / int.MaxValue);
    }

    public double Between(double low, double high) => low + (high - low) * (0.5 + 0.5 * Noise());

    /// <summary>A factor close to one: 0.1 gives 0.9 to 1.1.</summary>
    public double About(double spread) => 1 + spread * Noise();

    /// <summary>A deviation that is mostly small, as those of a practised hand are.</summary>
    public double Slip(double spread) => spread * 0.6 * (Noise() + Noise() + Noise());
}
