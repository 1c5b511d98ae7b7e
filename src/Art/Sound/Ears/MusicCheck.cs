using Vellmarch.Art.Sound.Files;
using Vellmarch.Art.Sound.Instruments;
using Vellmarch.Art.Sound.Music;
using Vellmarch.Art.Sound.Notation;
using Vellmarch.Art.Sound.Signal;
using Vellmarch.Art.Sound.Studio;

namespace Vellmarch.Art.Sound.Ears;

/// <summary>Checks a piece by measuring the file as the game would unpack it.</summary>
public static class MusicCheck
{
    public static (string Summary, List<string> Faults) Examine(Piece piece)
    {
        Recording recording = Recording.Of(piece);
        Stereo sound = QoaFile.Unpack(QoaWriter.Pack(recording.Sound, piece.Loops));
        double lead = Balance.LeadOfTune(recording.Stems);
        (double low, double high) = Spectrum.Tilt(sound);
        List<string> faults = [.. Read(piece.Score), .. Listen(piece, sound)];
        if (lead <= 0)
            faults.Add("the tune drowns");
        if (low > 9 || high is < -34 or > -4)
            faults.Add("bass, middle and treble are out of balance");

        string summary = $"{piece.Name,-16} {sound.Seconds,5:0.0} s  "
            + $"{Loudness.Of(sound),5:0.0} LUFS ({Loudness.Softest(sound, 5):0} to {Loudness.Loudest(sound, 3):0})  "
            + $"peak {Audio.Decibels(sound.Peak),5:0.0}  bass {low,3:0}  treble {high,3:0}  tune {lead,4:0.0}";
        return (summary, faults);
    }

    /// <summary>Faults in the written score.</summary>
    public static IEnumerable<string> Read(Score score) => [.. Harmony.Faults(score), .. Clashes.Find(score), .. OutOfReach(score)];

    /// <summary>Faults in the finished sound.</summary>
    public static IEnumerable<string> Listen(Piece piece, Stereo sound)
    {
        if (Math.Abs(Loudness.Of(sound) - piece.Loudness) > 1)
            yield return $"loudness {Loudness.Of(sound):0.0} instead of {piece.Loudness:0.0}";
        if (Audio.Decibels(sound.Peak) > -0.8)
            yield return "peaks too high";
        if (piece.Loops && sound.Seconds is < 45 or > 125)
            yield return "is too short or too long to go round for long";
        if (piece.Loops && Seam(sound) > 1)
            yield return "clicks where it begins again";
        if (!piece.Loops && Math.Abs(sound.Left[^1]) > 0.001)
            yield return "does not end in silence";
    }

    /// <summary>The jump from the last sample to the first, against the largest in the neighbourhood.</summary>
    public static double Seam(Stereo sound) => new[] { sound.Left, sound.Right }.Max(channel =>
    {
        float[] near = [.. channel[^2000..], .. channel[..2000]];
        double[] jumps = [.. near.Zip(near.Skip(1), (before, after) => (double)Math.Abs(after - before))];
        double seam = jumps[1999];
        jumps[1999] = 0;
        return seam / Math.Max(jumps.Max(), 0.002);
    });

    private static IEnumerable<string> OutOfReach(Score score) =>
        from part in Performer.Play(score).Parts
        from note in part.Notes
        where note.Pitch > 0 && !Orchestra.Get(part.Instrument).Has(note.Pitch)
        select $"{note.Start:0} s: the {part.Instrument} has no {Pitch.Name(note.Pitch)}{(int)note.Pitch / 12 - 1}";
}
