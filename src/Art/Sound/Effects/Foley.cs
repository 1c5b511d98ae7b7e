using Vellmarch.Art.Sound.Instruments;
using Vellmarch.Art.Sound.Signal;

namespace Vellmarch.Art.Sound.Effects;

/// <summary>
/// Builds a sound effect from knocks, scrapes, air and drops. Times are in seconds from the start of the effect, strengths
/// run from 0 to 1. Random differences keep its takes from being equal.
/// </summary>
public sealed class Foley(Chance chance)
{
    private const double Longest = 6;

    public Track Track { get; } = new(Audio.Samples(Longest), loops: false);

    /// <summary>An empty sound of the length of an effect.</summary>
    public static Stereo Silence() => new(new float[Audio.Samples(Longest)], new float[Audio.Samples(Longest)]);

    /// <summary>A factor near one, to vary a pitch or a length from take to take.</summary>
    public double Vary(double spread = 0.06) => chance.About(spread);

    public void Tone(double at, double hertz, double strength, double ring) => Sines.Add(From(at), hertz, strength, ring);

    /// <summary>A soft, heavy thump, whose pitch falls while it sounds.</summary>
    public void Thump(double at, double hertz, double strength, double ring = 0.15) =>
        Sines.AddFalling(From(at), hertz * 1.9, hertz, 0.06, strength, ring);

    /// <summary>A tone that slides from one pitch to the other.</summary>
    public void Slide(double at, double from, double to, double seconds, double strength)
    {
        Span<float> sound = From(at);
        int length = Math.Min(sound.Length, Audio.Samples(seconds));
        double phase = 0;
        for (int i = 0; i < length; i++)
        {
            double share = (double)i / length;
            phase += Math.Tau * from * Math.Pow(to / from, share) / Audio.Rate;
            sound[i] += (float)(strength * Math.Sin(Math.PI * Math.Pow(share, 0.6)) * Math.Sin(phase));
        }
    }

    public void Knock(double at, Overtone[] material, double hertz, double strength)
    {
        double pitch = hertz * chance.About(0.03);
        foreach (Overtone tone in material)
            Sines.Add(From(at), pitch * tone.Ratio * chance.About(0.01), strength * tone.Strength * chance.About(0.2), tone.Ring);
        Air(at, 0.0005, 0.008, hertz * 2, hertz * 2, strength * 0.7);
    }

    /// <summary>Moving air, cloth, breath, spray: noise around a frequency that may wander.</summary>
    /// <param name="rise">Seconds until the sound is strongest.</param>
    /// <param name="fade">Seconds from there until the sound is gone.</param>
    /// <param name="focus">1 is broad; from 4 up it whistles.</param>
    public void Air(double at, double rise, double fade, double from, double to, double strength, double focus = 0.8)
    {
        Span<float> sound = From(at);
        int length = Math.Min(sound.Length, Audio.Samples(rise + fade));
        Filter mouth = new(from, focus);
        for (int i = 0; i < length; i++)
        {
            double time = (double)i / Audio.Rate, share = (double)i / length;
            if (i % 32 == 0)
                mouth.Tune(from * Math.Pow(to / from, share), focus);
            double level = time < rise ? Math.Pow(time / rise, 1.6) : Math.Pow(1 - (time - rise) / fade, 2.2);
            sound[i] += (float)(strength * level * 1.6) * mouth.Band(chance.Noise());
        }
    }

    /// <summary>Many tiny knocks: gravel, snow, embers, seeds. They thin out towards the end.</summary>
    public void Grains(double at, double seconds, int count, double low, double high, double strength, double ring = 0.004)
    {
        for (int i = 0; i < count; i++)
        {
            Span<float> sound = From(at + seconds * Math.Pow(chance.Between(0, 1), 1.4));
            double hertz = low * Math.Pow(high / low, chance.Between(0, 1));
            Sines.Add(sound, hertz, strength * chance.Between(0.2, 1), ring * chance.About(0.5));
        }
    }

    /// <summary>Bubbles are short tones that rise as they near the surface.</summary>
    public void Bubbles(double at, double seconds, int count, double hertz, double strength)
    {
        for (int i = 0; i < count; i++)
        {
            double pitch = hertz * chance.Between(0.6, 1.8), length = chance.Between(0.025, 0.07);
            Slide(at + seconds * chance.Between(0, 1), pitch, pitch * 1.6, length, strength * chance.Between(0.4, 1));
        }
    }

    /// <summary>An animal's call: a buzz whose pitch glides through some places, shaped by a mouth.</summary>
    /// <param name="hertz">The pitches, spread evenly over the time.</param>
    /// <param name="rattle">How often a second the throat shuts; 0 holds it open.</param>
    public void Call(double at, double seconds, double[] hertz, Mode[] mouth, double strength, double rattle = 0)
    {
        Span<float> sound = From(at);
        int length = Math.Min(sound.Length, Audio.Samples(seconds));
        Cycle buzz = new(Math.Clamp((int)(9000 / hertz.Max()), 4, 40), n => Math.Pow(n, -1.1), chance);
        Filter[] resonances = [.. mouth.Select(mode => new Filter(mode.Hertz * chance.About(0.04), mode.Hertz / mode.Width))];
        double phase = chance.Between(0, 1), off = chance.About(0.03);
        for (int i = 0; i < length; i++)
        {
            double share = (double)i / length, place = share * (hertz.Length - 1);
            int from = (int)place;
            phase += off * hertz[from] * Math.Pow(hertz[Math.Min(from + 1, hertz.Length - 1)] / hertz[from], place - from) / Audio.Rate;
            phase -= Math.Floor(phase);
            double open = rattle > 0 ? Math.Pow(Math.Sin(Math.PI * rattle * i / Audio.Rate), 2) : 1;
            double breath = open * Math.Pow(Math.Sin(Math.PI * Math.Pow(share, 0.6)), 0.7);
            float source = (buzz.At(phase) + 0.06f * chance.Noise()) * (float)breath;
            float tone = 0.08f * source;
            for (int mode = 0; mode < mouth.Length; mode++)
                tone += resonances[mode].Band(source) * (float)mouth[mode].Gain;
            sound[i] += (float)strength * tone;
        }
    }

    /// <summary>Creaking wood, which sticks and slips faster and faster.</summary>
    public void Creak(double at, double seconds, double hertz, double strength)
    {
        for (double time = 0; time < seconds; time += chance.Between(0.7, 1.3) * Audio.Lerp(0.028, 0.011, time / seconds))
        {
            double share = time / seconds, pressure = Math.Sin(Math.PI * (0.1 + 0.85 * share)) * chance.Between(0.4, 1);
            Knock(at + time, Material.Wood, hertz * (1 + 0.35 * share), strength * pressure);
        }
    }

    /// <summary>Damps everything that still rings.</summary>
    public void Hush(double at, double seconds)
    {
        Span<float> sound = From(at);
        for (int i = 0; i < sound.Length; i++)
            sound[i] *= (float)Math.Pow(0.001, i / (seconds * Audio.Rate));
    }

    /// <summary>A few notes by an instrument of the orchestra: "D5 G - ." as in a score, every mark lasting one step.</summary>
    public void Play(double at, string instrument, string notes, double step, double force = 0.6, double strength = 0.3)
    {
        int letter = -1;
        List<Note> part = [];
        double time = at;
        foreach (string mark in notes.Split(' '))
        {
            string[] names = mark is "-" or "." ? [] : mark.Split('+');
            if (mark == "-")
                part[^1] = part[^1] with { Length = part[^1].Length + step };
            for (int i = 0; i < names.Length; i++)
                part.Add(new Note(time, step, Pitch.Read(names[i], ref letter, i > 0), force * Vary(0.05), i));
            time += step;
        }
        Track take = new(Track.Samples.Length, loops: false);
        Orchestra.Get(instrument).Instrument.Play(part, chance, take);
        float peak = Math.Max(take.Samples.Max(Math.Abs), 1e-6f);
        Track.Mix(Track.Samples, take.Samples, (float)strength / peak);
    }

    private Span<float> From(double at) => Track.Samples.AsSpan(Math.Min(Track.Samples.Length, Math.Max(0, Audio.Samples(at))));
}
