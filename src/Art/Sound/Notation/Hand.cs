namespace Vellmarch.Art.Sound.Notation;

/// <summary>
/// Chooses the notes of chords on strings or keys. String 1 has the bass of the chord; those from 2 up have the chord close together, in
/// whichever position is nearest to the last one.
/// </summary>
public sealed class Hand(int bassFloor, int middle)
{
    private const int Upper = 6;
    private Chord? chord;
    private int[] strings = [];

    public int[] Take(Chord next)
    {
        if (next.Name == chord?.Name && next.Root == chord.Root)
            return strings;
        int bass = bassFloor + ((next.Bass - bassFloor) % 12 + 12) % 12;
        int[] ladder = [.. Enumerable.Range(middle - 14, 48).Where(pitch => pitch > bass && next.Notes.Contains(pitch % 12))];
        int[] upper = Enumerable.Range(0, ladder.Length - Upper + 1)
            .Select(start => ladder[start..(start + Upper)])
            .MinBy(Effort)!;
        chord = next;
        return strings = [bass, .. upper];
    }

    private double Effort(int[] upper) =>
        (strings.Length == 0 ? 0 : upper.Zip(strings.Skip(1), (now, before) => Math.Abs(now - before)).Take(3).Sum())
        + 0.8 * Math.Abs(upper[1] - middle);
}
