using Vellmarch.Art.Sound.Signal;

namespace Vellmarch.Art.Sound.Instruments;

/// <summary>An instrument's place among the others.</summary>
public sealed record Chair(Instrument Instrument)
{
    /// <summary>From -1 on the left to 1 on the right.</summary>
    public double Pan { get; init; }
    /// <summary>From 0 close by to 1 at the back wall.</summary>
    public double Distance { get; init; }
    /// <summary>How loud it accompanies, in decibels against the tune.</summary>
    public required double Level { get; init; }
    /// <summary>Number of players of the same line. They sit side by side and play with small differences.</summary>
    public int Players { get; init; } = 1;
    /// <summary>Distance between the outermost players of the line.</summary>
    public double Width { get; init; }
    /// <summary>The notes that the instrument has.</summary>
    public (string Lowest, string Highest) Range { get; init; } = ("C0", "C9");
    /// <summary>When it plays chords: the lowest note for string 1, and where the others lie.</summary>
    public (string Bass, string Middle) Hand { get; init; } = ("E2", "C4");

    public bool Has(double pitch) => pitch >= Pitch.Of(Range.Lowest) && pitch <= Pitch.Of(Range.Highest);
}
