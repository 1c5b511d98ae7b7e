using Vellmarch.Art.Sound.Instruments;
using Vellmarch.Art.Sound.Music;
using Vellmarch.Art.Sound.Notation;
using Vellmarch.Art.Sound.Signal;

namespace Vellmarch.Art.Sound.Studio;

/// <summary>A piece as it was played, with what the checks need to know of each player.</summary>
public sealed record Recording(Stereo Sound, IReadOnlyList<Stem> Stems)
{
    private const double Tail = 4;

    public static Recording Of(Piece piece)
    {
        (List<Part> parts, double seconds) = Performer.Play(piece.Score);
        int length = Audio.Samples(seconds + (piece.Loops ? 0 : Tail));
        Desk desk = new(length, piece.Loops, piece.Room);
        Booth booth = new(length, piece.Loops);
        List<Stem> stems = [];
        foreach (Part part in parts.Where(part => part.Notes.Count > 0))
        {
            Stem stem = booth.Record(piece.Name, part);
            desk.Add(booth.Part, Orchestra.Get(part.Instrument).Distance, stem.Gain);
            stems.Add(stem);
        }

        Stereo sound = desk.Finish();
        Master.Brighten(sound, piece.Loops);
        Master.Ride(sound, piece.Loops);
        Master.Warm(sound, 0.75);
        sound.Scale(Audio.Gain(piece.Loudness - Loudness.Of(sound)));
        Master.Limit(sound, piece.Loops);
        return new Recording(piece.Loops ? sound : Ending.Trim(sound), stems);
    }
}
