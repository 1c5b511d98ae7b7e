using Vellmarch.Art.Sound.Signal;

namespace Vellmarch.Art.Sound.Studio;

/// <summary>
/// A room. Past its first echoes a real one answers with dense noise that fades, sooner in the treble than in the bass.
/// So that is what it is made of: noise cannot ring.
/// </summary>
public sealed class Room
{
    public static readonly Room Parlour = new("parlour", 0.9, 0.45, 0.012);
    public static readonly Room Hall = new("hall", 1.7, 0.4, 0.022);
    public static readonly Room Valley = new("valley", 3.2, 0.3, 0.07);
    public static readonly Room Cupboard = new("cupboard", 0.28, 0.5, 0.004);

    private readonly Lazy<(Fourier Transform, Stereo Answer, int Block)> response;

    /// <param name="seconds">Until the middle range has fallen by 60 decibels.</param>
    /// <param name="treble">The share of that time that the treble gets.</param>
    /// <param name="delay">Seconds until the walls answer.</param>
    private Room(string name, double seconds, double treble, double delay)
    {
        Seconds = seconds;
        response = new(() => Prepare(Build(Chance.For(name), seconds, treble, delay)));
    }

    public double Seconds { get; }

    /// <summary>Gives what the room answers to a sound. In a loop the end is still answered at the beginning.</summary>
    public Stereo Answer(float[] sound, bool loops)
    {
        (Fourier transform, Stereo answer, int block) = response.Value;
        Track left = new(sound.Length, loops), right = new(sound.Length, loops);
        float[] real = new float[transform.Size], imaginary = new float[transform.Size];
        for (int start = 0; start < sound.Length; start += block)
        {
            Array.Clear(real);
            Array.Clear(imaginary);
            sound.AsSpan(start, Math.Min(block, sound.Length - start)).CopyTo(real);
            transform.Forward(real, imaginary);
            for (int i = 0; i < real.Length; i++)
            {
                float x = real[i], y = imaginary[i];
                real[i] = x * answer.Left[i] - y * answer.Right[i];
                imaginary[i] = x * answer.Right[i] + y * answer.Left[i];
            }
            transform.Backward(real, imaginary);

            // The left ear's answer was put into the real half, the right ear's into the imaginary one.
            left.Add((double)start / Audio.Rate, real);
            right.Add((double)start / Audio.Rate, imaginary);
        }
        return new Stereo(left.Samples, right.Samples);
    }

    private static (Fourier, Stereo, int) Prepare(Stereo echo)
    {
        int size = 1024;
        while (size < echo.Length * 2)
            size *= 2;
        float[] real = new float[size], imaginary = new float[size];
        echo.Left.CopyTo(real, 0);
        echo.Right.CopyTo(imaginary, 0);
        Fourier transform = new(size);
        transform.Forward(real, imaginary);
        return (transform, new Stereo(real, imaginary), size - echo.Length);
    }

    private static Stereo Build(Chance chance, double seconds, double treble, double delay)
    {
        Stereo echo = new(Ear(chance, seconds, treble, delay), Ear(chance, seconds, treble, delay));
        double power = echo.Left.Sum(x => (double)x * x) + echo.Right.Sum(x => (double)x * x);
        echo.Scale((float)(1 / Math.Sqrt(power / 2)));
        return echo;
    }

    private static float[] Ear(Chance chance, double seconds, double treble, double delay)
    {
        float[] ear = new float[Audio.Samples(delay + seconds * 1.15)];
        (double Low, double High, double Ring)[] bands =
            [(130, 420, 1.1), (420, 1800, 1), (1800, 5000, (1 + treble) / 2), (5000, 11000, treble)];
        foreach ((double low, double high, double ring) in bands)
        {
            Filter floor = new(low), ceiling = new(high);
            double fade = Math.Pow(0.001, 1 / (ring * seconds * Audio.Rate)), level = 1;
            for (int i = Audio.Samples(delay); i < ear.Length; i++, level *= fade)
            {
                double gather = Math.Min(1, (i - delay * Audio.Rate) / (0.03 * Audio.Rate));
                ear[i] += (float)(level * gather) * ceiling.Low(floor.High(chance.Noise()));
            }
        }

        // The nearest walls, each a little duller than the one before.
        for (int wall = 0; wall < 9; wall++)
        {
            int place = Audio.Samples(delay * 0.4 + (0.003 + 0.007 * wall) * chance.About(0.4));
            float strength = (float)(14 * Math.Pow(0.78, wall) * (chance.Noise() > 0 ? 1 : -1));
            int blur = 3 + 2 * wall;
            for (int i = 0; i < blur && place + i < ear.Length; i++)
                ear[place + i] += strength / blur;
        }
        return ear;
    }
}
