using Vellmarch.Art.Sound.Signal;

namespace Vellmarch.Art.Sound.Studio;

/// <summary>
/// How loud something seems, in decibels below full scale: the ear is dull in the bass and keen in the treble, and quiet
/// stretches do not count. The weighting and the gates are those that broadcasters agreed on.
/// </summary>
public static class Loudness
{
    public const double Step = 0.1;
    private const double Silence = -70;

    public static double Of(Stereo sound) => Of(Steps(sound.Left, sound.Right, Step));

    /// <param name="power">The loudness over time as <see cref="Steps"/> gives it for steps of a tenth of a second.</param>
    public static double Of(double[] power)
    {
        double[] heard = [.. Windows(power, 4, padded: false).Where(window => Level(window) > Silence)];
        if (heard.Length == 0)
            return -120;
        double gate = Level(heard.Average()) - 10;
        return Level(heard.Where(window => Level(window) > gate).Average());
    }

    /// <summary>The softest stretch of the given length, counted in steps of that length.</summary>
    public static double Softest(Stereo sound, double seconds) =>
        Level(Steps(sound.Left, sound.Right, seconds).SkipLast(1).DefaultIfEmpty().Min());

    /// <summary>The loudest stretch of the given length.</summary>
    public static double Loudest(Stereo sound, double seconds = 0.4)
    {
        double[] steps = Steps(sound.Left, sound.Right, 0.02);
        int window = Math.Max(1, (int)Math.Round(seconds / 0.02));
        return Level(Windows(steps, window, padded: true).Max());
    }

    /// <summary>The weighted power of a sound in short steps, for comparing parts of a piece over time.</summary>
    public static double[] Steps(float[] left, float[] right, double seconds)
    {
        int step = Audio.Samples(seconds);
        double[] power = new double[(left.Length + step - 1) / step];
        AddPower(left, step, power);
        if (ReferenceEquals(left, right))
            for (int i = 0; i < power.Length; i++)
                power[i] *= 2;
        else
            AddPower(right, step, power);
        return power;
    }

    public static double Level(double power) => power <= 0 ? -120 : -0.691 + 10 * Math.Log10(power);

    private static void AddPower(float[] channel, int step, double[] power)
    {
        Weighting ear = new();
        for (int i = 0; i < channel.Length; i++)
        {
            double heard = ear.Hear(channel[i]);
            power[i / step] += heard * heard / step;
        }
    }

    private static IEnumerable<double> Windows(double[] steps, int window, bool padded)
    {
        if (steps.Length <= window)
            return [steps.Sum() / (padded ? window : steps.Length)];
        return Enumerable.Range(0, steps.Length - window + 1).Select(start => steps.AsSpan(start, window).ToArray().Average());
    }

    /// <summary>The head lifts the treble, and deep bass is hardly heard.</summary>
    private struct Weighting()
    {
        private Biquad head = Biquad.Shelf(1681.97, 3.99984, 0.70718), floor = Biquad.HighPass(38.135, 0.50033);

        public double Hear(double input) => floor.Next(head.Next(input));
    }

    private struct Biquad(double b0, double b1, double b2, double a1, double a2)
    {
        private double first, second;

        public static Biquad Shelf(double hertz, double decibels, double sharpness)
        {
            double k = Math.Tan(Math.PI * hertz / Audio.Rate), high = Math.Pow(10, decibels / 20), middle = Math.Pow(high, 0.49967);
            double scale = 1 + k / sharpness + k * k;
            return new Biquad(
                (high + middle * k / sharpness + k * k) / scale, 2 * (k * k - high) / scale,
                (high - middle * k / sharpness + k * k) / scale, 2 * (k * k - 1) / scale, (1 - k / sharpness + k * k) / scale);
        }

        public static Biquad HighPass(double hertz, double sharpness)
        {
            double k = Math.Tan(Math.PI * hertz / Audio.Rate), scale = 1 + k / sharpness + k * k;
            return new Biquad(1, -2, 1, 2 * (k * k - 1) / scale, (1 - k / sharpness + k * k) / scale);
        }

        public double Next(double input)
        {
            double output = b0 * input + first;
            first = b1 * input - a1 * output + second + Filter.Crumb;
            second = b2 * input - a2 * output;
            return output;
        }
    }
}
