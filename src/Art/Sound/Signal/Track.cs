using System.Numerics;

namespace Vellmarch.Art.Sound.Signal;

/// <summary>A stretch of sound of one channel. In a loop, whatever rings past the end goes on at the beginning.</summary>
public sealed class Track(int length, bool loops)
{
    public float[] Samples { get; } = new float[length];

    public void Add(double seconds, ReadOnlySpan<float> sound, float gain = 1)
    {
        int start = Audio.Samples(seconds);
        if (loops)
            start = (start % length + length) % length;
        else if (start < 0)
            start = 0;
        while (!sound.IsEmpty && start < length)
        {
            int fits = Math.Min(sound.Length, length - start);
            Mix(Samples.AsSpan(start, fits), sound[..fits], gain);
            if (!loops)
                return;
            sound = sound[fits..];
            start = 0;
        }
    }

    /// <summary>Adds one sound to another of the same length.</summary>
    public static void Mix(Span<float> target, ReadOnlySpan<float> sound, float gain)
    {
        int i = 0, lanes = Vector<float>.Count;
        for (; i + lanes <= target.Length; i += lanes)
        {
            Span<float> place = target.Slice(i, lanes);
            (new Vector<float>(place) + new Vector<float>(sound.Slice(i, lanes)) * gain).CopyTo(place);
        }
        for (; i < target.Length; i++)
            target[i] += sound[i] * gain;
    }
}
