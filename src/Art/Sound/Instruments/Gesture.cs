using Vellmarch.Art.Sound.Signal;

namespace Vellmarch.Art.Sound.Instruments;

/// <summary>How a player shapes held notes. Times are in seconds, pitches in hundredths of a semitone.</summary>
public sealed record Manner
{
    public double Attack { get; init; } = 0.05;
    public double Release { get; init; } = 0.09;
    public double Glide { get; init; } = 0.02;
    /// <summary>How far the pressure falls between two notes of a phrase.</summary>
    public double Dip { get; init; } = 0.35;
    public double VibratoRate { get; init; } = 5.2;
    public double VibratoDepth { get; init; } = 10;
    /// <summary>Seconds until vibrato starts; short notes have none.</summary>
    public double VibratoDelay { get; init; } = 0.3;
    /// <summary>How far the pitch wanders by itself.</summary>
    public double Drift { get; init; } = 3;
    /// <summary>How much a long note grows and fades.</summary>
    public double Swell { get; init; } = 0.2;
    /// <summary>The share by which the pressure trembles, since no breath or bow is quite even.</summary>
    public double Tremor { get; init; } = 0.05;
    /// <summary>How far below its first note a phrase begins.</summary>
    public double Scoop { get; init; }
}

/// <summary>The course of breath, bow or bellows during a phrase: a pitch, a pressure and an edge for every sample.</summary>
public sealed class Gesture
{
    private const int Slowness = 64;

    private Gesture(int length) => (Hertz, Pressure, Edge) = (new float[length], new float[length], new float[length]);

    public float[] Hertz { get; }

    public float[] Pressure { get; }

    /// <summary>High for a moment wherever a note begins.</summary>
    public float[] Edge { get; }

    public int Length => Hertz.Length;

    public static Gesture Of(IReadOnlyList<Note> phrase, Manner manner, Chance chance)
    {
        double begin = phrase[0].Start, end = phrase[^1].End - begin;
        Gesture gesture = new(Audio.Samples(end + manner.Release * 2.5));
        double hertz = Audio.Hertz(phrase[0].Pitch - manner.Scoop / 100), pressure = 0, edge = 0;
        double drift = 0, driftGoal = chance.Slip(manner.Drift), vibrato = chance.Between(0, 1);
        double rate = manner.VibratoRate * chance.About(0.06), depth = manner.VibratoDepth * chance.About(0.2);
        double glide = Pull(manner.Glide), attack = Pull(manner.Attack), release = Pull(manner.Release), wander = Pull(0.6);
        double edgeFade = Math.Exp(-1 / (0.022 * Audio.Rate));
        int index = -1;
        double since = 0, length = 1, force = 0, pitch = hertz, next = 0, arch = 0, sway = 0, cents = 0, tremor = 0;
        for (int i = 0; i < gesture.Length; i++, since += 1.0 / Audio.Rate)
        {
            double now = (double)i / Audio.Rate;
            if (now >= next && index + 1 < phrase.Count)
            {
                Note note = phrase[++index];
                next = index + 1 < phrase.Count ? phrase[index + 1].Start - begin : double.PositiveInfinity;
                (since, length, force, pitch) = (0, note.Length, note.Force, Audio.Hertz(note.Pitch));
                edge += force * (index == 0 ? 1 : manner.Dip);
                driftGoal = chance.Slip(manner.Drift);
            }

            // Hands move slowly: a few hundred decisions a second are enough, and what follows smooths them.
            if (i % Slowness == 0)
            {
                double late = Math.Clamp((since - manner.VibratoDelay) / 0.45, 0, 1);
                vibrato += rate * Slowness / Audio.Rate;
                drift += (driftGoal - drift) * wander * Slowness;
                tremor += (4 * chance.Noise() - tremor) * 0.08;
                sway = drift + depth * late * Math.Sin(Math.Tau * vibrato) + manner.Drift * 0.6 * tremor;
                arch = 1 - manner.Swell + manner.Swell * Math.Sin(Math.PI * Math.Min(1, 0.15 + since / Math.Max(length, 0.5)));
                arch *= 1 + manner.Tremor * tremor;
            }
            cents += (sway - cents) * 0.03;
            hertz += (pitch - hertz) * glide;
            gesture.Hertz[i] = (float)(hertz * (1 + cents * 0.00057779));

            // A note blooms, then leans back; between two notes of a phrase the pressure dips for a moment.
            double goal = now > end ? 0 : force * arch * (index > 0 && since < 0.025 ? 1 - manner.Dip : 1);
            pressure += (goal - pressure) * (now > end ? release : attack);
            gesture.Pressure[i] = (float)pressure;
            gesture.Edge[i] = (float)edge;
            edge *= edgeFade;
        }
        FadeOut(gesture.Pressure);
        return gesture;
    }

    /// <summary>The share of its way that a value goes each sample, to have nearly arrived after some seconds.</summary>
    private static double Pull(double seconds) => 1 - Math.Exp(-2.5 / (seconds * Audio.Rate));

    private static void FadeOut(float[] pressure)
    {
        int fade = Math.Min(pressure.Length, Audio.Samples(0.03));
        for (int i = 0; i < fade; i++)
            pressure[^(i + 1)] *= (float)i / fade;
    }
}
