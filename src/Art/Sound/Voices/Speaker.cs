namespace Vellmarch.Art.Sound.Voices;

/// <summary>Somebody who talks without words, through an instrument of the band.</summary>
/// <param name="Set">The number of the voice, as "CV" in the table of units.</param>
/// <param name="Octave">Where the first note of a call lies.</param>
/// <param name="Pace">Seconds a note.</param>
public sealed record Speaker(int Set, string Instrument, int Octave, double Pace)
{
    /// <summary>Hillhorns say important things twice, the second time louder.</summary>
    public bool SaysItTwice { get; init; }
}
