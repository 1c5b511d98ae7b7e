using Vellmarch.Art.Sound.Instruments;
using Vellmarch.Art.Sound.Signal;

namespace Vellmarch.Art.Sound.Music;

/// <summary>A few bars in which somebody from the orchestra shows what they can do, softly and loudly. For whoever works on an instrument.</summary>
public static class Audition
{
    public static Piece Of(string instrument)
    {
        Chair chair = Orchestra.Get(instrument);
        string line = chair.Instrument switch
        {
            Shaker => "s b s b s b s b | s! b s b s . . .",
            Drum => "o . x o o . x . | o! x x o o . . .",
            _ => Melody(chair),
        };
        string chords = string.Join(" | ", line.Split('|').Select(_ => "D"));
        return new Piece(instrument, "Audition", $"""
            tempo 96
            metre 4/4
            key D major

            [scale]
            chords | {chords} |
            tune   | {line} |

            -> scale p : tune={instrument}
            -> scale f : tune={instrument}
            """) { Loops = false, Room = Studio.Room.Parlour };
    }

    /// <summary>Begins at the lowest D from which an octave can be played.</summary>
    private static string Melody(Chair chair)
    {
        int octave = 1;
        while (!chair.Has(Pitch.Of($"D{octave}")))
            octave++;
        return $"D{octave} - - - E - F# - | G A B C# D - - - | D' . A' . F#' . D' . | D - - - - - . .";
    }
}
