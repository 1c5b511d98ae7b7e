using Vellmarch.Art.Sound.Signal;

namespace Vellmarch.Art.Sound.Instruments;

/// <summary>A flute or whistle. With little tone and much glide it sounds like a kettle.</summary>
public sealed class Flute : Sustained
{
    /// <summary>The strength of the second, third and following harmonics under full breath.</summary>
    public double[] Harmonics { get; init; } = [0.5, 0.3, 0.1, 0.06, 0.02];
    public double Breath { get; init; } = 0.12;
    /// <summary>The consonant at the start of a note.</summary>
    public double Chiff { get; init; } = 0.35;
    public Manner Player { get; init; } = new();

    protected override Manner Manner => Player;

    protected override float[] Sound(Gesture gesture, Chance chance)
    {
        float[] sound = new float[gesture.Length];
        Filter column = new(800, 4), mouth = new(3200, 0.8);
        double phase = 0;
        for (int i = 0; i < sound.Length; i++)
        {
            double pressure = gesture.Pressure[i], edge = gesture.Edge[i], hertz = gesture.Hertz[i];
            if (i % 64 == 0)
                column.Tune(hertz * 2, 3);
            phase += hertz / Audio.Rate;
            phase -= Math.Floor(phase);
            (double sine, double cosine) = Math.SinCos(Math.Tau * phase);

            // Low notes are rich, high ones nearly pure; more breath wakes more harmonics, and the lip wakes the octave first.
            double warmth = Math.Min(1.3, 520 / hertz) * (0.35 + 0.9 * pressure), wave = sine, below = 0, harmonic = sine;
            foreach (double strength in Harmonics)
            {
                (below, harmonic) = (harmonic, 2 * cosine * harmonic - below);
                wave += harmonic * strength * warmth;
                warmth *= 0.4 + 0.6 * pressure + 0.5 * edge;
            }

            float air = chance.Noise();
            double hiss = column.Band(air) * 1.6 + mouth.Band(air) * 0.3;
            double blow = Breath * pressure * (0.7 + 0.5 * sine) + Chiff * edge * edge;
            sound[i] = (float)(wave * Math.Pow(pressure, 1.2) + hiss * blow);
        }
        return sound;
    }
}
