using Vellmarch.Art.Sound.Effects;
using Vellmarch.Art.Sound.Signal;
using Vellmarch.Art.Sound.Studio;

namespace Vellmarch.Art.Sound.Ears;

/// <summary>Examines the takes of an effect: clean ends, the loudness of its family, and takes that differ.</summary>
public static class EffectCheck
{
    private const double Longest = 3;

    public static (string Summary, List<string> Faults) Examine(Effect effect)
    {
        Stereo[] takes = [.. Enumerable.Range(0, effect.Takes).Select(effect.Record)];
        (double low, double high) = Spectrum.Tilt(takes[0]);
        List<string> faults = [.. takes.SelectMany(take => Listen(effect, take)).Distinct()];
        if (takes.Length > 1 && takes[0].Left.Take(2000).SequenceEqual(takes[1].Left.Take(2000)))
            faults.Add("its takes are all the same");
        string summary = $"{effect.Name,-16} {takes.Length} x {takes[0].Seconds,4:0.00} s  "
            + $"{Loudness.Loudest(takes[0], 0.2),5:0.0} LUFS  "
            + $"peak {Audio.Decibels(takes[0].Peak),5:0.0}  bass {low,3:0}  treble {high,3:0}  {effect.Family.Name}";
        return (summary, faults);
    }

    /// <summary>Faults in the finished sound.</summary>
    public static IEnumerable<string> Listen(Effect effect, Stereo take)
    {
        if (Math.Abs(Loudness.Loudest(take, 0.2) - effect.Family.Loudness) > 1)
            yield return $"loudness {Loudness.Loudest(take, 0.2):0.0} instead of {effect.Family.Loudness:0.0}";
        if (Audio.Decibels(take.Peak) > -1)
            yield return "too high a peak";
        if (take.Seconds > Longest)
            yield return $"lasts {take.Seconds:0.0} s";
        if (Math.Abs(take.Left[0]) > 0.02 || Math.Abs(take.Left[^1]) > 0.001)
            yield return "does not begin and end in silence";
        if (Math.Abs(take.Left.Average()) > 0.003)
            yield return "does not swing around zero";
    }
}
