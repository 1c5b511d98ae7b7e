using Vellmarch.Art.Sound.Signal;

namespace Vellmarch.Art.Sound.Studio;

/// <summary>The last stop of every sound: a little warmth, the right loudness, no peak above the ceiling.</summary>
public static class Master
{
    private const double Ceiling = -1.5;
    private const int Step = 64;

    /// <summary>Rounds off what is loudest, as an amplifier with glowing valves does.</summary>
    public static void Warm(Stereo sound, double drive)
    {
        float scale = (float)(drive / Math.Max(sound.Peak, 1e-6));
        foreach (float[] channel in new[] { sound.Left, sound.Right })
            for (int i = 0; i < channel.Length; i++)
                channel[i] = MathF.Tanh(channel[i] * scale);
    }

    /// <summary>Raises the treble a little, so that breath, bow and fingertips are heard.</summary>
    public static void Brighten(Stereo sound, bool loops, float amount = 0.5f)
    {
        foreach (float[] channel in new[] { sound.Left, sound.Right })
        {
            Filter air = new(3200, 0.6);
            for (int i = loops ? Math.Max(0, channel.Length - 4000) : channel.Length; i < channel.Length; i++)
                air.High(channel[i]);
            for (int i = 0; i < channel.Length; i++)
                channel[i] += amount * air.High(channel[i]);
        }
    }

    /// <summary>
    /// Evens out the volume: over some seconds, loud stretches are taken back a little and soft ones brought forward. Music
    /// under a game must neither shout nor vanish.
    /// </summary>
    public static void Ride(Stereo sound, bool loops, double share = 0.4)
    {
        double[] power = Loudness.Steps(sound.Left, sound.Right, Loudness.Step);
        int steps = power.Length, reach = (int)(2 / Loudness.Step);
        int Around(int i) => loops ? (i % steps + steps) % steps : Math.Clamp(i, 0, steps - 1);
        double[] Smooth(double[] values) =>
            [.. Enumerable.Range(0, steps).Select(i => Enumerable.Range(i - reach, 2 * reach + 1).Average(n => values[Around(n)]))];
        double usual = Loudness.Of(power);
        double[] fader = Smooth([.. Smooth(power).Select(now => share * Math.Clamp(usual - Loudness.Level(now), -12, 12))]);

        int length = Audio.Samples(Loudness.Step);
        for (int start = 0, step = 0; start < sound.Length; start += length, step++)
        {
            float from = Audio.Gain(fader[step]), to = Audio.Gain(fader[Around(step + 1)]);
            for (int i = start; i < Math.Min(start + length, sound.Length); i++)
            {
                float now = from + (to - from) * (i - start) / length;
                sound.Left[i] *= now;
                sound.Right[i] *= now;
            }
        }
    }

    /// <summary>
    /// Turns the volume down around each peak, in a smooth valley that starts before it. The valley of a peak near the end
    /// of a loop reaches into the beginning.
    /// </summary>
    public static void Limit(Stereo sound, bool loops, double seconds = 0.05)
    {
        float ceiling = Audio.Gain(Ceiling);
        int steps = (sound.Length + Step - 1) / Step, reach = Math.Max(2, Audio.Samples(seconds) / Step);
        float[] needed = new float[steps];
        for (int i = 0; i < steps; i++)
        {
            float peak = 0;
            for (int n = i * Step; n < Math.Min(sound.Length, (i + 1) * Step); n++)
                peak = Math.Max(peak, Math.Max(Math.Abs(sound.Left[n]), Math.Abs(sound.Right[n])));
            needed[i] = Math.Min(1, ceiling / Math.Max(peak, 1e-6f));
        }
        if (needed.Min() >= 1)
            return;

        int Around(int i) => loops ? (i % steps + steps) % steps : Math.Clamp(i, 0, steps - 1);
        float[] deepest = [.. Enumerable.Range(0, steps)
            .Select(i => Enumerable.Range(i - reach, 2 * reach + 1).Min(n => needed[Around(n)]))];
        float[] gain = [.. Enumerable.Range(0, steps)
            .Select(i => Enumerable.Range(i - reach + 1, 2 * reach - 1).Average(n => deepest[Around(n)]))];
        for (int n = 0; n < sound.Length; n++)
        {
            float share = (float)(n % Step) / Step;
            float now = gain[n / Step] * (1 - share) + gain[Around(n / Step + 1)] * share;
            sound.Left[n] *= now;
            sound.Right[n] *= now;
        }
    }
}
