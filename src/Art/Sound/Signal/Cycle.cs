namespace Vellmarch.Art.Sound.Signal;

/// <summary>One period of a tone, made from its harmonics and read at any speed.</summary>
public sealed class Cycle
{
    private const int Size = 4096;
    private readonly float[] wave = new float[Size + 1];

    /// <param name="strength">The amplitude of harmonic 1, 2, 3 and so on.</param>
    public Cycle(int harmonics, Func<int, double> strength, Chance chance)
    {
        for (int n = 1; n <= harmonics; n++)
            Sines.Turn(wave.AsSpan(0, Size), (double)n / Size, strength(n), 1, Math.Tau * chance.Between(0, 0.35));
        wave[Size] = wave[0];
    }

    /// <param name="phase">Where in the period, from 0 to 1.</param>
    public float At(double phase)
    {
        double place = phase * Size;
        int index = (int)place;
        return wave[index] + (float)(place - index) * (wave[index + 1] - wave[index]);
    }
}
