namespace Vellmarch.Art.Sound.Signal;

/// <summary>A finished sound: what the left and the right ear get.</summary>
public sealed record Stereo(float[] Left, float[] Right)
{
    public int Length => Left.Length;

    public double Seconds => (double)Length / Audio.Rate;

    public double Peak => Math.Max(Left.Max(Math.Abs), Right.Max(Math.Abs));

    public void Clear()
    {
        Array.Clear(Left);
        Array.Clear(Right);
    }

    /// <summary>Adds somebody at a place between -1 on the left and 1 on the right.</summary>
    public void Place(float[] sound, double pan)
    {
        double angle = (pan + 1) * Math.PI / 4;
        Track.Mix(Left, sound, (float)(Math.Cos(angle) * Math.Sqrt(2)));
        Track.Mix(Right, sound, (float)(Math.Sin(angle) * Math.Sqrt(2)));
    }

    public void Scale(float gain)
    {
        for (int i = 0; i < Length; i++)
        {
            Left[i] *= gain;
            Right[i] *= gain;
        }
    }
}
