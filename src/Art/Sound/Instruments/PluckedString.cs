using Vellmarch.Art.Sound.Signal;

namespace Vellmarch.Art.Sound.Instruments;

/// <summary>A resonance of an instrument's body.</summary>
public readonly record struct Mode(double Hertz, double Width, double Gain);

/// <summary>
/// A string taken aside and let go. Where the finger takes it decides which harmonics it has, how soft the finger is how
/// many of them, and the body which of them are heard.
/// </summary>
public sealed class PluckedString : Struck
{
    /// <summary>The place of the finger, as a share of the string.</summary>
    public double Finger { get; init; } = 0.17;
    /// <summary>Harmonics above this frequency are lost in the flesh of the finger; a gentle one loses more.</summary>
    public double Edge { get; init; } = 3000;
    /// <summary>Seconds that the C in the middle rings.</summary>
    public double Ring { get; init; } = 3.5;
    /// <summary>How much sooner high harmonics are gone.</summary>
    public double Loss { get; init; } = 1.8;
    public double Stiffness { get; init; } = 0.00006;
    /// <summary>Hundredths of a semitone between the two strings of a course; 0 for a single string.</summary>
    public double Course { get; init; }
    public double Release { get; init; } = 0.5;
    /// <summary>How much of the finger and of the wood itself is heard.</summary>
    public double Touch { get; init; } = 0.05;
    public required Mode[] Body { get; init; }

    protected override double Longest => 6;

    protected override double Damper => Release;

    protected override void Strike(Note note, Span<float> sound, Chance chance)
    {
        double strength = Math.Pow(note.Force, 1.4);
        double hertz = Audio.Hertz(note.Pitch + chance.Slip(0.015));
        double finger = Finger * chance.About(0.12), edge = Edge * (0.25 + note.Force) * chance.About(0.1);
        if (Course > 0)
        {
            Sound(sound, hertz * (1 + Course * 0.00029), strength * 0.6, finger, edge, chance);
            Sound(sound, hertz * (1 - Course * 0.00029), strength * 0.5, finger * 1.07, edge, chance);
        }
        else
        {
            Sound(sound, hertz, strength, finger, edge, chance);
        }
        Knock(sound, strength * Touch, chance);
        SoftenStart(sound);
    }

    private void Sound(Span<float> sound, double hertz, double strength, double finger, double edge, Chance chance)
    {
        double ring = Ring * Math.Pow(261.6 / hertz, 0.45);
        for (int n = 1; n <= 60; n++)
        {
            double partial = hertz * n * Math.Sqrt(1 + Stiffness * n * n);
            if (partial > 14000)
                break;
            double amplitude = strength * Math.Sin(Math.PI * n * finger) / n * Response(partial)
                / (1 + Math.Pow(partial / edge, 2)) * chance.About(0.15);
            double fade = ring / (1 + Loss * (Math.Pow(partial / 1000, 1.4) - Math.Pow(hertz / 1000, 1.4)));

            // A string swings towards the body and across it. The first is loud and short, the second soft and long,
            // and the two are never quite in tune with each other.
            Sines.Add(sound, partial, amplitude * 0.72, fade * 0.45);
            Sines.Add(sound, partial * (1 + 0.0003 * chance.Noise()), amplitude * 0.36, fade);
        }
    }

    private double Response(double hertz)
    {
        double response = 0.35;
        foreach (Mode mode in Body)
            response += mode.Gain / (1 + Math.Pow((hertz - mode.Hertz) / mode.Width, 2));
        return response * hertz * hertz / (hertz * hertz + 4900);
    }

    private void Knock(Span<float> sound, double strength, Chance chance)
    {
        foreach (Mode mode in Body)
            Sines.Add(sound, mode.Hertz * chance.About(0.03), strength * mode.Gain * 0.6, 0.11);
        Filter skin = new(1500 * chance.About(0.2), 0.8);
        int length = Math.Min(sound.Length, Audio.Samples(0.012));
        for (int i = 0; i < length; i++)
            sound[i] += (float)(strength * 1.2 * Math.Pow(1 - (double)i / length, 2)) * skin.Band(chance.Noise());
    }

    /// <summary>A finger lets go within about a millisecond, not at once.</summary>
    private static void SoftenStart(Span<float> sound)
    {
        int length = Math.Min(sound.Length, Audio.Samples(0.0012));
        for (int i = 0; i < length; i++)
            sound[i] *= (float)i / length;
    }
}
