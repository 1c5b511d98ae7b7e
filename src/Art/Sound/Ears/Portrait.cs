using SkiaSharp;
using Vellmarch.Art.Sound.Signal;

namespace Vellmarch.Art.Sound.Ears;

/// <summary>
/// Draws a sound as a picture: the wave on top, below it the strength of all frequencies over time. A grey
/// line marks every C, the thicker one the C in the middle.
/// </summary>
public static class Portrait
{
    private const int Width = 1400;
    private const int WaveHeight = 90;
    private const int Height = 560;
    private const double Lowest = 24, Highest = 136;

    public static void Draw(Stereo sound, string path, double from, double seconds)
    {
        int first = Audio.Samples(from), length = seconds > 0 ? Audio.Samples(seconds) : sound.Length - first;
        int size = length > 10 * Audio.Rate ? 8192 : 4096;
        using SKBitmap picture = new(Width, WaveHeight + Height);
        picture.Erase(SKColors.Black);
        Parallel.For(0, Width, () => new Spectrum(size), (x, _, spectrum) =>
        {
            int place = first + (int)((long)length * x / Width);
            DrawWave(picture, sound, x, place, Math.Max(1, length / Width));
            spectrum.Look(sound, place);
            DrawSpectrum(picture, spectrum, x);
            return spectrum;
        }, _ => { });
        using FileStream file = File.Create(path);
        picture.Encode(file, SKEncodedImageFormat.Png, 100);
    }

    private static void DrawWave(SKBitmap picture, Stereo sound, int x, int start, int length)
    {
        float peak = 0;
        for (int i = start; i < Math.Min(start + length, sound.Length); i++)
            peak = Math.Max(peak, Math.Max(Math.Abs(sound.Left[i]), Math.Abs(sound.Right[i])));
        int half = (int)(peak * WaveHeight / 2);
        for (int y = -half; y <= half; y++)
            picture.SetPixel(x, WaveHeight / 2 + y, new SKColor(90, 200, 190));
    }

    private static void DrawSpectrum(SKBitmap picture, Spectrum spectrum, int x)
    {
        double step = (Highest - Lowest) / Height, scale = (double)spectrum.Size / Audio.Rate;
        for (int y = 0; y < Height; y++)
        {
            double pitch = Highest - step * y;
            int first = (int)(Audio.Hertz(pitch) * scale), last = (int)(Audio.Hertz(pitch + step) * scale);
            float power = 0;
            for (int i = first; i <= last; i++)
                power = Math.Max(power, spectrum.Power(Math.Min(i, spectrum.Size / 2)));

            double level = Math.Clamp((10 * Math.Log10(power + 1e-12) - 20 * Math.Log10(spectrum.Size) + 95) / 85, 0, 1);
            bool line = Math.Abs(pitch - 12 * Math.Round(pitch / 12)) < (Math.Abs(pitch - 60) < 1 ? 1.6 * step : step / 2);
            int least = line ? 90 : 0, red = Glow(level, 0.3), green = Glow(level, 0.55), blue = (int)(170 * Math.Sin(Math.PI * level));
            SKColor color = new((byte)Math.Max(least, red), (byte)Math.Max(least, green), (byte)Math.Max(least, blue));
            picture.SetPixel(x, WaveHeight + y, color);
        }
    }

    /// <summary>Brightness of a colour channel from its threshold on: weak tones are blue, then red, the strongest yellow.</summary>
    private static int Glow(double level, double wakes) => (int)(255 * Math.Clamp((level - wakes) * 2.4, 0, 1));
}
