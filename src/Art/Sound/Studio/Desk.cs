using Vellmarch.Art.Sound.Signal;

namespace Vellmarch.Art.Sound.Studio;

/// <summary>Brings the parts of a piece together in one room.</summary>
public sealed class Desk(int length, bool loops, Room room)
{
    private readonly Stereo sum = new(new float[length], new float[length]);
    private readonly float[] send = new float[length];

    /// <param name="distance">From 0 close by to 1 at the back wall: how much the room answers.</param>
    public void Add(Stereo part, double distance, double decibels)
    {
        float gain = Audio.Gain(decibels), share = gain * Audio.Gain(-20 + 12 * distance) / 2;
        Track.Mix(sum.Left, part.Left, gain);
        Track.Mix(sum.Right, part.Right, gain);
        Track.Mix(send, part.Left, share);
        Track.Mix(send, part.Right, share);
    }

    public Stereo Finish()
    {
        Stereo answer = room.Answer(send, loops);
        Track.Mix(sum.Left, answer.Left, 1);
        Track.Mix(sum.Right, answer.Right, 1);
        return sum;
    }
}
