namespace Vellmarch.Engine.Audio;

/// <summary>
/// Guesses the next sample from the last four. Writer and reader each run one; only the error of the guess is stored, and
/// both learn from it in the same way.
/// </summary>
public struct QoaPredictor
{
    private int h0, h1, h2, h3, w0, w1, w2, w3;

    public static QoaPredictor Fresh => new() { w2 = -(1 << 13), w3 = 1 << 14 };

    /// <summary>History and weights as the file keeps them, four numbers of 16 bits each.</summary>
    public (ulong History, ulong Weights) State
    {
        readonly get => (Pack(h0, h1, h2, h3), Pack(w0, w1, w2, w3));
        set
        {
            (h0, h1, h2, h3) = Unpack(value.History);
            (w0, w1, w2, w3) = Unpack(value.Weights);
        }
    }

    /// <summary>The weights' size. Weights that grow too large make a hiss, so the writer avoids them.</summary>
    public readonly long Strain => Math.Max(0, ((long)w0 * w0 + (long)w1 * w1 + (long)w2 * w2 + (long)w3 * w3 >> 18) - 0x8ff);

    public readonly int Guess() => h0 * w0 + h1 * w1 + h2 * w2 + h3 * w3 >> 13;

    public void Learn(int sample, int error)
    {
        int step = error >> 4;
        w0 += h0 < 0 ? -step : step;
        w1 += h1 < 0 ? -step : step;
        w2 += h2 < 0 ? -step : step;
        w3 += h3 < 0 ? -step : step;
        (h0, h1, h2, h3) = (h1, h2, h3, sample);
    }

    private static ulong Pack(int a, int b, int c, int d) =>
        (ulong)(ushort)a << 48 | (ulong)(ushort)b << 32 | (ulong)(ushort)c << 16 | (ushort)d;

    private static (int, int, int, int) Unpack(ulong packed) =>
        ((short)(packed >> 48), (short)(packed >> 32), (short)(packed >> 16), (short)packed);
}
