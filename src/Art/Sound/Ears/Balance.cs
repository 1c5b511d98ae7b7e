using Vellmarch.Art.Sound.Studio;

namespace Vellmarch.Art.Sound.Ears;

/// <summary>Compares the loudness of the players of a recording.</summary>
public static class Balance
{
    /// <summary>How much louder the tune is than all other players together: the median over all moments in which it sounds.</summary>
    public static double LeadOfTune(IReadOnlyList<Stem> stems)
    {
        double[] tune = Together(stems, isTune: true), others = Together(stems, isTune: false);
        double audible = tune.Average() * 0.1;
        double[] leads = [.. tune.Zip(others)
            .Where(both => both.First > audible)
            .Select(both => 10 * Math.Log10(both.First / (both.Second + 1e-9)))
            .Order()];
        return leads[leads.Length / 2];
    }

    private static double[] Together(IReadOnlyList<Stem> stems, bool isTune)
    {
        double[] sum = new double[stems[0].Power.Length];
        foreach (Stem stem in stems.Where(stem => stem.Role == "tune" == isTune))
            for (int i = 0; i < sum.Length; i++)
                sum[i] += stem.Power[i] * Math.Pow(10, stem.Gain / 10);
        return sum;
    }
}
