using Vellmarch.Art.Sound.Signal;

namespace Vellmarch.Art.Sound.Studio;

/// <summary>Lets a sound that does not loop end where it can no longer be heard.</summary>
public static class Ending
{
    private const float Inaudible = 0.0006f;

    public static Stereo Trim(Stereo sound, double fade = 0.08)
    {
        int end = sound.Length;
        while (end > 1 && Math.Abs(sound.Left[end - 1]) < Inaudible && Math.Abs(sound.Right[end - 1]) < Inaudible)
            end--;
        int tail = Math.Min(end, Audio.Samples(fade));
        foreach (float[] channel in new[] { sound.Left, sound.Right })
            for (int i = 0; i < tail; i++)
                channel[end - 1 - i] *= (float)i / tail;
        return new Stereo(sound.Left[..end], sound.Right[..end]);
    }
}
