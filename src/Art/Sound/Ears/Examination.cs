using System.Collections.Concurrent;
using Vellmarch.Art.Sound.Effects;
using Vellmarch.Art.Sound.Music;
using Vellmarch.Art.Sound.Voices;

namespace Vellmarch.Art.Sound.Ears;

/// <summary>Examines sounds and prints the results: a line for each, and below it its faults.</summary>
public static class Examination
{
    /// <param name="names">The sounds to examine; all of them if there are none.</param>
    /// <returns>Whether nothing was wrong.</returns>
    public static bool Run(string[] names)
    {
        bool Wanted(string name) => names.Length == 0 || names.Contains(name);
        Func<(string Summary, List<string> Faults)>[] tests =
        [
            .. MusicBook.Pieces.Where(piece => Wanted(piece.Name)).Select(Test),
            .. EffectBook.Effects.Concat(VoiceBook.Calls).Where(effect => Wanted(effect.Name)).Select(Test),
        ];
        (string Summary, List<string> Faults)[] reports = new (string, List<string>)[tests.Length];
        Parallel.ForEach(
            Partitioner.Create(Enumerable.Range(0, tests.Length), EnumerablePartitionerOptions.NoBuffering),
            i => reports[i] = tests[i]());
        foreach ((string summary, List<string> faults) in reports)
        {
            Console.WriteLine(summary);
            faults.ForEach(fault => Console.WriteLine($"    ! {fault}"));
        }
        return reports.All(report => report.Faults.Count == 0);
    }

    private static Func<(string, List<string>)> Test(Piece piece) => () => MusicCheck.Examine(piece);

    private static Func<(string, List<string>)> Test(Effect effect) => () => EffectCheck.Examine(effect);
}
