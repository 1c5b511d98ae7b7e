namespace Vellmarch.Art.Sound.Notation;

/// <summary>
/// Turns places in a section into seconds: with swing in the beat, rubato in the phrase, and sometimes slower at the end.
/// </summary>
public sealed class Pulse(Score score, Pass pass)
{
    /// <summary>When a place is reached, counted in bars and seconds from the beginning of the section.</summary>
    public double At(double bar)
    {
        double beat = bar * score.Taps, whole = Math.Floor(beat + 1e-6), part = Math.Max(0, beat - whole);
        double swung = part < 0.5 ? part * 2 * score.Swing : score.Swing + (part - 0.5) * 2 * (1 - score.Swing);
        double place = (whole + swung) / score.Taps;
        place += score.Rubato * Math.Sin(Math.Tau * place / 4) * 4 / Math.Tau;
        if (pass.Slows)
            place += 0.13 * Math.Pow(Math.Max(0, place - pass.Section.Bars + 2), 2);
        return place * score.SecondsPerBar;
    }

    /// <summary>How strongly a place is felt: the first beat more than the others, what lies between beats less.</summary>
    public double Weight(double bar) => bar % 1 < 0.01 ? 0.04 : IsBeat(bar) ? 0 : -0.04;

    public bool IsBeat(double bar) => Math.Abs(bar * score.Taps - Math.Round(bar * score.Taps)) < 0.01;
}
