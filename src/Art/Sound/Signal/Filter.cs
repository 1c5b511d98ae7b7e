namespace Vellmarch.Art.Sound.Signal;

/// <summary>A filter that can be retuned while it runs. One pass gives what lies below, at and above its frequency.</summary>
public struct Filter
{
    /// <summary>Added to a fading filter, since processors are slow with numbers that are almost zero.</summary>
    internal const double Crumb = 1e-15;

    private double first, second, damping, a1, a2, a3;

    public Filter(double hertz, double sharpness = 0.7) => Tune(hertz, sharpness);

    public void Tune(double hertz, double sharpness)
    {
        double g = Math.Tan(Math.PI * Math.Clamp(hertz, 5, Audio.Rate * 0.47) / Audio.Rate);
        damping = 1 / sharpness;
        a1 = 1 / (1 + g * (g + damping));
        a2 = g * a1;
        a3 = g * a2;
    }

    public float Low(float input)
    {
        Step(input, out _, out double low);
        return (float)low;
    }

    /// <summary>The neighbourhood of the frequency; the frequency itself passes unchanged.</summary>
    public float Band(float input)
    {
        Step(input, out double band, out _);
        return (float)(band * damping);
    }

    public float High(float input)
    {
        Step(input, out double band, out double low);
        return (float)(input - damping * band - low);
    }

    private void Step(float input, out double band, out double low)
    {
        double rest = input - second;
        band = a1 * first + a2 * rest;
        low = second + a2 * first + a3 * rest;
        first = 2 * band - first + Crumb;
        second = 2 * low - second;
    }
}
