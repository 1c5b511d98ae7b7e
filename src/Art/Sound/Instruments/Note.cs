namespace Vellmarch.Art.Sound.Instruments;

/// <summary>One note as a player reads it. Times are in seconds, <paramref name="Force"/> runs from 0 to 1.</summary>
/// <param name="Voice">Which of several notes sounding together this is, counted from the lowest.</param>
/// <param name="Stroke">How a drum is hit: a letter that its player knows.</param>
public readonly record struct Note(
    double Start, double Length, double Pitch, double Force, int Voice = 0, char Stroke = ' ')
{
    public double End => Start + Length;
}
