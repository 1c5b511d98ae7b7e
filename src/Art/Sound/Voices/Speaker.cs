namespace Vellmarch.Art.Sound.Voices;

/// <summary>A voice without words, played by an instrument.</summary>
/// <param name="Set">The number of the voice, as "CV" in the table of units.</param>
/// <param name="Octave">Where the first note of a call lies.</param>
/// <param name="Pace">Seconds a note.</param>
public sealed record Speaker(int Set, string Instrument, int Octave, double Pace)
{
    /// <summary>Whether important calls are repeated, the second time louder.</summary>
    public bool SaysItTwice { get; init; }
}
