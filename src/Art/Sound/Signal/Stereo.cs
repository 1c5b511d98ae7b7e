namespace Vellmarch.Art.Sound.Signal;

/// <summary>A finished sound: what the left and the right ear get.</summary>
public sealed record Stereo(float[] Left, float[] Right)
{
    public int Length => Left.Length;

    /// <summary>Both ears get the same: such a sound is stored once.</summary>
    public bool IsMono => ReferenceEquals(Left, Right);

    public double Seconds => (double)Length / Audio.Rate;

    public double Peak => Math.Max(Left.Max(Math.Abs), Right.Max(Math.Abs));

    public void Clear()
    {
        Array.Clear(Left);
        Array.Clear(Right);
    }

    /// <summary>Adds a sound at a place between -1 on the left and 1 on the right.</summary>
    public void Place(float[] sound, double pan)
    {
        double angle = (pan + 1) * Math.PI / 4;
        Track.Mix(Left, sound, (float)(Math.Cos(angle) * Math.Sqrt(2)));
        Track.Mix(Right, sound, (float)(Math.Sin(angle) * Math.Sqrt(2)));
    }

    /// <summary>Every second sample, after the highest tones are gone: enough for what is far away or soft.</summary>
    public Stereo Halve(bool loops)
    {
        float[] left = Halve(Left, loops);
        return new Stereo(left, IsMono ? left : Halve(Right, loops));
    }

    /// <summary>A copy of the sound with both ears alike.</summary>
    public Stereo ToMono()
    {
        float[] both = [.. Left.Zip(Right, (left, right) => (left + right) / 2)];
        return new Stereo(both, both);
    }

    public void Scale(float gain)
    {
        for (int i = 0; i < Length; i++)
        {
            Left[i] *= gain;
            Right[i] *= gain;
        }
    }

    private static float[] Halve(float[] ear, bool loops)
    {
        float[] half = new float[ear.Length / 2];
        Filter first = new(Audio.Rate * 0.21, 0.54), second = new(Audio.Rate * 0.21, 1.3);
        for (int i = loops ? -1000 : 0; i < half.Length * 2; i++)
        {
            float sample = second.Low(first.Low(ear[i < 0 ? i + ear.Length : i]));
            if (i >= 0 && i % 2 == 0)
                half[i / 2] = sample;
        }
        return half;
    }
}
