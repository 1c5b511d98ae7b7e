using Vellmarch.Art.Sound.Signal;

namespace Vellmarch.Art.Sound.Instruments;

/// <summary>One way to hit a drum.</summary>
/// <param name="Skin">How much of the round skin sounds.</param>
/// <param name="Slap">How much noise the hand or stick makes.</param>
public readonly record struct Hit(double Skin, double Ring, double Slap, double SlapHertz, double SlapSeconds, double Height = 1);

/// <summary>A skin over a frame. Its tones do not line up as a string's do, and its pitch falls as it calms.</summary>
public sealed class Drum : Struck
{
    private static readonly Overtone[] Tones =
    [
        new(1, 1, 1), new(1.59, 0.55, 0.7), new(2.14, 0.35, 0.55), new(2.3, 0.2, 0.5), new(2.65, 0.22, 0.4), new(2.92, 0.16, 0.35),
    ];

    public double Hertz { get; init; } = 110;
    /// <summary>How much higher the skin sounds in the first moment.</summary>
    public double Bend { get; init; } = 0.12;
    /// <summary>The strokes by the letter that stands for them in a score.</summary>
    public required Dictionary<char, Hit> Hits { get; init; }

    protected override double Longest => 2;

    protected override void Strike(Note note, Span<float> sound, Chance chance)
    {
        Hit hit = Hits[note.Stroke];
        double strength = Math.Pow(note.Force, 1.4), hertz = Hertz * hit.Height * chance.About(0.015);
        foreach (Overtone tone in Tones)
        {
            double brightness = tone.Ratio > 1 ? 0.5 + 0.7 * note.Force : 1, bend = 1 + Bend * note.Force;
            double loudness = strength * hit.Skin * tone.Strength * chance.About(0.25) * brightness;
            Sines.AddFalling(sound, hertz * tone.Ratio * bend, hertz * tone.Ratio, 0.12, loudness, hit.Ring * tone.Ring);
        }

        Filter hand = new(hit.SlapHertz * chance.About(0.12), 0.9);
        double level = strength * hit.Slap, fade = Math.Pow(0.001, 1 / (hit.SlapSeconds * Audio.Rate));
        for (int i = 0; i < sound.Length && level > 1e-5; i++, level *= fade)
            sound[i] += (float)(level * Math.Min(1, i / 30.0)) * hand.Band(chance.Noise());
    }
}
