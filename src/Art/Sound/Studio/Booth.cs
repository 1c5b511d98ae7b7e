using Vellmarch.Art.Sound.Instruments;
using Vellmarch.Art.Sound.Notation;
using Vellmarch.Art.Sound.Signal;

namespace Vellmarch.Art.Sound.Studio;

/// <summary>One instrument of a recording, heard alone.</summary>
/// <param name="Gain">What the desk adds to it, in decibels.</param>
/// <param name="Power">Its loudness over time, in steps of <see cref="Loudness.Step"/>.</param>
public sealed record Stem(string Role, string Instrument, double Gain, double[] Power);

/// <summary>Records the parts of a piece, one after the other. They share its buffers, which are large.</summary>
public sealed class Booth(int length, bool loops)
{
    private const double TuneLevel = -24;
    private readonly Track player = new(length, loops);

    /// <summary>The part recorded last, its players side by side.</summary>
    public Stereo Part { get; } = new(new float[length], new float[length]);

    /// <summary>
    /// Nobody mixes by ear, so each part is measured alone and brought to the level that its role asks for; how strongly it
    /// was played on average keeps soft passages soft.
    /// </summary>
    public Stem Record(string piece, Part part)
    {
        Chair chair = Orchestra.Get(part.Instrument);
        Part.Clear();
        for (int i = 0; i < chair.Players; i++)
        {
            double place = chair.Players == 1 ? 0 : (double)i / (chair.Players - 1) - 0.5;
            Array.Clear(player.Samples);
            chair.Instrument.Play(part.Notes, Chance.For(piece + part.Instrument + part.Role, i), player);
            Part.Place(player.Samples, Math.Clamp(chair.Pan + place * chair.Width, -1, 1));
        }

        double[] power = Loudness.Steps(Part.Left, Part.Right, Loudness.Step);
        double force = part.Notes.Sum(note => note.Force * note.Length) / part.Notes.Sum(note => note.Length);
        double wanted = TuneLevel + part.Level + 26 * Math.Log10(force / 0.6);
        return new Stem(part.Role, part.Instrument, wanted - Loudness.Of(power), power);
    }
}
