using Vellmarch.Art.Sound.Notation;

namespace Vellmarch.Art.Sound.Ears;

/// <summary>Finds the Lying-Down Song where it hides: its first steps, in any key, mode and rhythm.</summary>
public static class SongFinder
{
    /// <summary>Down a fifth, up a step, up a third, down a step; each as the smallest and largest number of semitones.</summary>
    private static readonly (int Least, int Most)[] Steps = [(-7, -7), (1, 2), (3, 4), (-2, -1)];

    public static bool IsIn(Score score) => score.Passes.Any(pass => pass.Players.Any(player => IsIn(Tune(score, player.Line))));

    /// <summary>
    /// A line of all sections one after the other, since the song begins with an upbeat. A repeated note counts once.
    /// </summary>
    private static int[] Tune(Score score, string line)
    {
        int[] pitches = [.. score.Passes.SelectMany(pass => pass.Section.Lines.GetValueOrDefault(line, []))
            .Where(note => note.Pitches.Length > 0).Select(note => note.Pitches[^1])];
        return [.. pitches.Where((pitch, i) => i == 0 || pitch != pitches[i - 1])];
    }

    private static bool IsIn(int[] tune) => Enumerable.Range(0, Math.Max(0, tune.Length - Steps.Length))
        .Any(start => Steps.Select((step, i) => (step, Moved: tune[start + i + 1] - tune[start + i]))
            .All(both => both.Moved >= both.step.Least && both.Moved <= both.step.Most));
}
