using System.Numerics;

namespace Vellmarch.Art.Sound.Signal;

/// <summary>Sines that fade away. The sounds of plucked and struck instruments are sums of them.</summary>
public static class Sines
{
    private const double Inaudible = 6e-5;

    /// <param name="ring">Seconds until the sine has fallen by 60 decibels.</param>
    public static void Add(Span<float> sound, double hertz, double amplitude, double ring, double phase = 0)
    {
        if (hertz > 0.46 * Audio.Rate || Math.Abs(amplitude) < Inaudible)
            return;
        double seconds = ring * Math.Log10(Math.Abs(amplitude) / Inaudible) / 3;
        int length = Math.Min(sound.Length, Audio.Samples(seconds));
        Turn(sound[..length], hertz / Audio.Rate, amplitude, Math.Pow(0.001, 1 / (ring * Audio.Rate)), phase);
    }

    /// <summary>Adds a sine whose pitch falls within some seconds, as that of a loose skin does.</summary>
    public static void AddFalling(Span<float> sound, double from, double to, double fall, double amplitude, double ring)
    {
        double phase = 0, bend = from - to, level = amplitude;
        double unbend = Math.Pow(0.001, 1 / (fall * Audio.Rate)), fade = Math.Pow(0.001, 1 / (ring * Audio.Rate));
        for (int i = 0; i < sound.Length && Math.Abs(level) > Inaudible; i++)
        {
            sound[i] += (float)(level * Math.Sin(phase));
            phase += Math.Tau * (to + bend) / Audio.Rate;
            bend *= unbend;
            level *= fade;
        }
    }

    /// <summary>
    /// Adds a sine of the given turns a sample. Each lane of the vector carries one of several neighbouring samples, so a
    /// whole stretch is made by one complex rotation.
    /// </summary>
    internal static void Turn(Span<float> sound, double turns, double amplitude, double fade, double phase)
    {
        int lanes = Vector<float>.Count;
        Span<float> real = stackalloc float[lanes], imaginary = stackalloc float[lanes];
        double step = Math.Tau * turns, level = amplitude;
        for (int lane = 0; lane < lanes; lane++, level *= fade)
        {
            real[lane] = (float)(level * Math.Cos(phase + step * lane));
            imaginary[lane] = (float)(level * Math.Sin(phase + step * lane));
        }

        double stride = Math.Pow(fade, lanes);
        Vector<float> x = new(real), y = new(imaginary);
        Vector<float> cosine = new((float)(stride * Math.Cos(step * lanes)));
        Vector<float> sine = new((float)(stride * Math.Sin(step * lanes)));
        int i = 0;
        for (; i + lanes <= sound.Length; i += lanes)
        {
            Span<float> place = sound.Slice(i, lanes);
            (new Vector<float>(place) + y).CopyTo(place);
            (x, y) = (x * cosine - y * sine, x * sine + y * cosine);
        }
        for (int lane = 0; i < sound.Length; i++, lane++)
            sound[i] += y[lane];
    }
}
