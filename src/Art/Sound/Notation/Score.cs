namespace Vellmarch.Art.Sound.Notation;

/// <summary>A piece of music as notes.</summary>
public sealed class Score
{
    public required string Name { get; init; }
    public double Tempo { get; set; } = 100;
    public int Beats { get; set; } = 4;
    /// <summary>4 when a quarter counts as one, 8 when an eighth does.</summary>
    public int Unit { get; set; } = 4;
    public Key Key { get; set; } = Key.Read("C major");
    /// <summary>Where the second half of a beat falls: 0.5 is straight, 0.67 a full swing.</summary>
    public double Swing { get; set; } = 0.5;
    /// <summary>How much phrases of four bars hurry in their middle and linger at their ends, as a share of the tempo.</summary>
    public double Rubato { get; set; }
    public Dictionary<string, Section> Sections { get; } = [];
    public List<Pass> Passes { get; } = [];

    /// <summary>Beats as a foot taps them: in 6/8 there are two.</summary>
    public int Taps => Unit == 8 && Beats % 3 == 0 ? Beats / 3 : Beats;

    public double SecondsPerBar => Taps * 60 / Tempo;
}

/// <summary>A stretch of music in which all lines are as long as the line of chords.</summary>
public sealed class Section
{
    public int Bars { get; set; }
    public List<Change> Chords { get; } = [];
    public Dictionary<string, List<Event>> Lines { get; } = [];

    /// <summary>The chord at a place, counted in bars.</summary>
    public Chord ChordAt(double bar) => Chords.Last(change => change.Start <= bar + 1e-6).Chord;
}

/// <summary>A chord and the bar (with its fraction) from which it holds.</summary>
public readonly record struct Change(double Start, Chord Chord);

/// <summary>An entry of a line: notes, strings of a hand over the chord, or a stroke of a drum. Times are in bars.</summary>
public sealed record Event(double Start, double Length)
{
    public int[] Pitches { get; init; } = [];
    public int[] Strings { get; init; } = [];
    public char Stroke { get; init; } = ' ';
    public bool Accent { get; init; }
    public bool Short { get; init; }
    /// <summary>Whether the note begins with a short grace note from above.</summary>
    public bool Flick { get; init; }
}

/// <summary>One pass through a section: how loud, how high and by which instruments.</summary>
public sealed record Pass(Section Section, string Name, double From, double To, int Shift, bool Slows, Cast[] Players);

/// <summary>The instrument that plays a line, how many octaves higher, and how much louder than usual.</summary>
public readonly record struct Cast(string Line, string Instrument, int Octaves, double Decibels);
