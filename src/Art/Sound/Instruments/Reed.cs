using Vellmarch.Art.Sound.Signal;

namespace Vellmarch.Art.Sound.Instruments;

/// <summary>Two brass tongues in one stream of air, tuned a hair apart: the sound of concertina and harmonium.</summary>
public sealed class Reed : Sustained
{
    /// <summary>Hundredths of a semitone between the two tongues.</summary>
    public double Tremble { get; init; } = 6;
    /// <summary>How loud the second tongue is.</summary>
    public double Second { get; init; } = 0.22;
    public double Brightness { get; init; } = 2900;
    /// <summary>The sound of the button.</summary>
    public double Button { get; init; } = 0.02;
    public Manner Player { get; init; } = new();

    protected override Manner Manner => Player;

    protected override float[] Sound(Gesture gesture, Chance chance)
    {
        // A reed chops the air: its harmonics stay strong, and the even ones are a little weaker.
        int harmonics = Math.Clamp((int)(12000 / gesture.Hertz.Max()), 4, 60);
        Cycle tongue = new(harmonics, n => Math.Pow(n, -0.7) * (n % 2 == 0 ? 0.75 : 1), chance);
        Filter box = new(850, 1.5), click = new(2600, 2), wood = new(Brightness, 0.6);
        float[] sound = new float[gesture.Length];
        double first = chance.Between(0, 1), second = chance.Between(0, 1), apart = Tremble * 0.00029;
        for (int i = 0; i < sound.Length; i++)
        {
            float pressure = gesture.Pressure[i];
            double step = gesture.Hertz[i] / Audio.Rate;
            first += step * (1 + apart);
            second += step * (1 - apart);
            first -= Math.Floor(first);
            second -= Math.Floor(second);
            if (i % 64 == 0)
                wood.Tune(Brightness * (0.4 + 0.9 * pressure), 0.6);
            float tone = wood.Low(tongue.At(first) + (float)Second * tongue.At(second)), edge = gesture.Edge[i];
            sound[i] = pressure * (tone + 0.5f * box.Band(tone)) + edge * edge * (float)Button * click.Band(chance.Noise());
        }
        return sound;
    }
}
