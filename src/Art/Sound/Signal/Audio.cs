namespace Vellmarch.Art.Sound.Signal;

/// <summary>The measures that all sounds share. Pitches are counted in semitones; 60 is the C in the middle.</summary>
public static class Audio
{
    public const int Rate = 44100;

    public static int Samples(double seconds) => (int)Math.Round(seconds * Rate);

    public static double Hertz(double pitch) => 440 * Math.Pow(2, (pitch - 69) / 12);

    public static float Gain(double decibels) => (float)Math.Pow(10, decibels / 20);

    public static double Decibels(double gain) => 20 * Math.Log10(Math.Max(gain, 1e-7));

    public static double Lerp(double from, double to, double share) => from + (to - from) * share;
}
