using Vellmarch.Art.Sound.Signal;

namespace Vellmarch.Art.Sound.Instruments;

/// <summary>
/// A bowed string or a throat: a buzzing source inside a body whose resonances stay where they are. Vibrato moves the
/// tone through them, which is what makes it sound alive.
/// </summary>
public sealed class Bowed : Sustained
{
    /// <summary>How fast the harmonics of the source weaken when it is played softly and loudly.</summary>
    public double SoftSlope { get; init; } = 1.3;
    public double LoudSlope { get; init; } = 0.8;
    public required Mode[] Body { get; init; }
    /// <summary>How much of the source is heard beside the body.</summary>
    public double Direct { get; init; } = 0.3;
    /// <summary>How loud the noise of the bow or the breath is.</summary>
    public double Noise { get; init; } = 0.03;
    public double NoiseHertz { get; init; } = 3500;
    public double Top { get; init; } = 6500;
    public Manner Player { get; init; } = new();

    protected override Manner Manner => Player;

    protected override float[] Sound(Gesture gesture, Chance chance)
    {
        int harmonics = Math.Clamp((int)(11000 / gesture.Hertz.Max()), 4, 90);
        Cycle soft = new(harmonics, n => Math.Pow(n, -SoftSlope), chance);
        Cycle loud = new(harmonics, n => Math.Pow(n, -LoudSlope), chance);
        Filter hair = new(NoiseHertz, 0.7);
        float[] sound = new float[gesture.Length];
        double phase = chance.Between(0, 1);
        for (int i = 0; i < sound.Length; i++)
        {
            float pressure = gesture.Pressure[i];
            phase += gesture.Hertz[i] / Audio.Rate;
            phase -= Math.Floor(phase);
            float bright = Math.Clamp(pressure * 1.1f + gesture.Edge[i] * 0.15f, 0, 1);
            float source = soft.At(phase) * (1 - bright) + loud.At(phase) * bright;
            source += hair.Band(chance.Noise()) * (float)Noise * (1 + 2 * gesture.Edge[i]);
            sound[i] = source * pressure;
        }
        return sound;
    }

    protected override void Resonate(Span<float> sound, Chance chance)
    {
        Filter[] body = [.. Body.Select(mode => new Filter(mode.Hertz * chance.About(0.03), mode.Hertz / mode.Width))];
        Filter top = new(Top, 0.6);

        // The body is still moving from the end of a loop when it begins again.
        for (int i = -Math.Min(sound.Length, Audio.Rate / 5); i < sound.Length; i++)
        {
            float source = sound[i < 0 ? i + sound.Length : i], tone = source * (float)Direct;
            for (int mode = 0; mode < body.Length; mode++)
                tone += body[mode].Band(source) * (float)Body[mode].Gain;
            tone = top.Low(tone);
            if (i >= 0)
                sound[i] = tone;
        }
    }
}
