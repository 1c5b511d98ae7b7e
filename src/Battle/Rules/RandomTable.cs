
namespace Vellmarch.Battle.Rules;

/// <summary>
/// Numbers drawn in advance from a seed. The same seed and size give the same numbers on every machine, so a battle can be resumed from its
/// save, and all players of a shared battle get the same rolls.
/// </summary>
public sealed class RandomTable
{
    public const int UsualSize = 2000;

    private readonly float[] table;

    public RandomTable(int seed, int size)
    {
        if (size < 2)
        {
            Log.Error("Invalid random table size. Override with 2000");
            size = UsualSize;
        }
        table = new float[size];
        Regenerate(seed);
    }

    /// <summary>A table of known numbers, from 0 to below 1.</summary>
    public RandomTable(float[] numbers) => table = numbers;

    public int Seed { get; private set; }

    /// <summary>The index of the next draw.</summary>
    public int Index { get; private set; }

    public int Size => table.Length;

    public void Regenerate(int seed)
    {
        Seed = seed;
        Index = 0;

        // SplitMix64, written out here because saves and shared battles rely on its numbers.
        ulong state = (ulong)(uint)seed;
        for (int i = 0; i < table.Length; i++)
        {
            state += 0x9E3779B97F4A7C15;
            ulong mixed = state;
            mixed = (mixed ^ (mixed >> 30)) * 0xBF58476D1CE4E5B9;
            mixed = (mixed ^ (mixed >> 27)) * 0x94D049BB133111EB;
            mixed ^= mixed >> 31;
            table[i] = (mixed >> 40) * (1f / (1 << 24));
        }
    }

    /// <summary>The next number, from 0 to below 1. The last entry is never reached: the table starts again before it.</summary>
    public float GetNextRandomNum()
    {
        int index = Index;
        if (index + 1 >= table.Length)
        {
            Log.Warning("Exhausted random numbers. Build bigger table or re-initialize it.");
            index = 0;
        }
        Index = index + 1;
        return table[index];
    }

    /// <summary>The next number as an integer from <paramref name="min"/> to below <paramref name="max"/>.</summary>
    public int Range(int min, int max)
    {
        if (max < min)
            (min, max) = (max, min);
        return (int)(GetNextRandomNum() * (max - min) + min);
    }

    /// <summary>Continues from another entry, as a resumed battle does.</summary>
    public void OverrideIdx(int index)
    {
        if (index < 0 || index >= table.Length)
        {
            Log.Warning("Invalid rand idx");
            return;
        }
        Index = index;
    }
}
