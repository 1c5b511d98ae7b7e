using Vellmarch.Art.Sound.Signal;

namespace Vellmarch.Art.Sound.Instruments;

/// <summary>A tone inside the sound of metal, wood or clay: its frequency and ring as multiples of the lowest one's.</summary>
public readonly record struct Overtone(double Ratio, double Strength, double Ring);

/// <summary>A solid thing that is struck and rings: a bell, a tongue of steel, a cup.</summary>
public sealed class Chime : Struck
{
    public required Overtone[] Tones { get; init; }
    /// <summary>Seconds that the C above the middle rings.</summary>
    public double Ring { get; init; } = 2.5;
    /// <summary>How loud the hammer or pin is.</summary>
    public double Click { get; init; } = 0.05;
    public double ClickHertz { get; init; } = 4000;
    /// <summary>Two neighbouring tones that beat: no casting is perfectly round. In cycles a second.</summary>
    public double Beat { get; init; } = 0.7;

    protected override double Longest => 8;

    protected override void Strike(Note note, Span<float> sound, Chance chance)
    {
        double hertz = Audio.Hertz(note.Pitch + chance.Slip(0.02)), strength = Math.Pow(note.Force, 1.4);
        double ring = Ring * Math.Pow(523 / hertz, 0.5);
        for (int i = 0; i < Tones.Length; i++)
        {
            Overtone tone = Tones[i];
            double loudness = strength * tone.Strength * Math.Pow(note.Force / 0.6, i * 0.25) * chance.About(0.12);
            Sines.Add(sound, hertz * tone.Ratio, loudness * 0.7, ring * tone.Ring);
            Sines.Add(sound, hertz * tone.Ratio + Beat * chance.About(0.4), loudness * 0.3, ring * tone.Ring * 1.1);
        }

        Filter tip = new(ClickHertz * chance.About(0.15), 1.2);
        int length = Math.Min(sound.Length, Audio.Samples(0.008));
        for (int i = 0; i < length; i++)
            sound[i] += (float)(strength * Click * 3 * Math.Pow(1 - (double)i / length, 3)) * tip.Band(chance.Noise());
    }
}
