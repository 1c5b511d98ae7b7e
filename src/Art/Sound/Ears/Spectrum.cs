using Vellmarch.Art.Sound.Signal;

namespace Vellmarch.Art.Sound.Ears;

/// <summary>How strong the frequencies in a sound are.</summary>
public sealed class Spectrum(int size)
{
    private readonly Fourier transform = new(size);
    private readonly float[] real = new float[size], imaginary = new float[size];

    public int Size => size;

    /// <summary>How strong bass (below 200 hertz) and treble (above 3000) are against the middle, in decibels.</summary>
    public static (double Low, double High) Tilt(Stereo sound)
    {
        Spectrum spectrum = new(4096);
        double low = 1e-12, middle = 1e-12, high = 1e-12;
        for (int place = 0; place < sound.Length; place += spectrum.Size * 4)
        {
            spectrum.Look(sound, place);
            for (int i = 1; i < spectrum.Size / 2; i++)
            {
                double hertz = (double)i * Audio.Rate / spectrum.Size, power = spectrum.Power(i);
                low += hertz < 200 ? power : 0;
                middle += hertz is >= 200 and < 3000 ? power : 0;
                high += hertz >= 3000 ? power : 0;
            }
        }
        return (10 * Math.Log10(low / middle), 10 * Math.Log10(high / middle));
    }

    /// <summary>Takes the sound around a place. It is faded at both ends, or else the cuts would be seen.</summary>
    public void Look(Stereo sound, int middle)
    {
        for (int i = 0; i < size; i++)
        {
            int place = middle + i - size / 2;
            double window = 0.5 - 0.5 * Math.Cos(Math.Tau * i / size);
            real[i] = place >= 0 && place < sound.Length ? (float)((sound.Left[place] + sound.Right[place]) * window) : 0;
        }
        Array.Clear(imaginary);
        transform.Forward(real, imaginary);
    }

    public float Power(int index) => real[index] * real[index] + imaginary[index] * imaginary[index];
}
