using Vellmarch.Art.Sound.Files;
using Vellmarch.Art.Sound.Instruments;
using Vellmarch.Art.Sound.Music;
using Vellmarch.Art.Sound.Notation;
using Vellmarch.Art.Sound.Signal;
using Vellmarch.Art.Sound.Studio;

namespace Vellmarch.Art.Sound.Ears;

/// <summary>Listens to a piece in place of somebody with ears: to the file as a player would unpack it.</summary>
public static class MusicCheck
{
    public static (string Summary, List<string> Faults) Examine(Piece piece)
    {
        Recording recording = Recording.Of(piece);
        Stereo sound = QoaReader.Unpack(QoaWriter.Pack(recording.Sound, piece.Loops));
        double loudness = Loudness.Of(sound), peak = Audio.Decibels(sound.Peak), lead = Balance.LeadOfTune(recording.Stems);
        double softest = Loudness.Softest(sound, 5), loudest = Loudness.Loudest(sound, 3);
        (double low, double high) = Spectrum.Tilt(sound);

        List<string> faults = [.. Harmony.Faults(piece.Score), .. Clashes.Find(piece.Score), .. OutOfReach(piece.Score)];
        void Demand(bool fine, string fault)
        {
            if (!fine)
                faults.Add(fault);
        }

        Demand(Math.Abs(loudness - piece.Loudness) < 1, $"should be as loud as {piece.Loudness:0.0}");
        Demand(peak < -0.8, "peaks too high");
        Demand(lead > 0, "the tune drowns");
        Demand(low < 9 && high is > -34 and < -4, "bass, middle and treble are out of balance");
        Demand(!piece.Loops || sound.Seconds is > 45 and < 125, "is too short or too long to go round for long");
        Demand(!piece.Loops || Seam(sound) < 1, "clicks where it begins again");
        Demand(piece.Loops || Math.Abs(sound.Left[^1]) < 0.001, "does not end in silence");

        string song = SongFinder.IsIn(piece.Score) ? "song" : "";
        string summary = $"{piece.Name,-16} {sound.Seconds,5:0.0} s  {loudness,5:0.0} LUFS ({softest:0} to {loudest:0})  "
            + $"peak {peak,5:0.0}  bass {low,3:0}  treble {high,3:0}  tune {lead,4:0.0}  {song}";
        return (summary, faults);
    }

    private static IEnumerable<string> OutOfReach(Score score) =>
        from part in Performer.Play(score).Parts
        from note in part.Notes
        where note.Pitch > 0 && !Orchestra.Get(part.Instrument).Has(note.Pitch)
        select $"{note.Start:0} s: the {part.Instrument} has no {Pitch.Name(note.Pitch)}{(int)note.Pitch / 12 - 1}";

    /// <summary>The jump from the last sample to the first, against the largest in the neighbourhood.</summary>
    private static double Seam(Stereo sound) => new[] { sound.Left, sound.Right }.Max(channel =>
    {
        float[] near = [.. channel[^2000..], .. channel[..2000]];
        double[] jumps = [.. near.Zip(near.Skip(1), (before, after) => (double)Math.Abs(after - before))];
        double seam = jumps[1999];
        jumps[1999] = 0;
        return seam / Math.Max(jumps.Max(), 0.002);
    });
}
