namespace Vellmarch.Shared.Rules;

/// <summary>What refills of action points bring: never more than there is room for.</summary>
public static class Refill
{
    /// <summary>What a full tank costs.</summary>
    public const int Gems = 10;

    /// <param name="has">The points that there are, which can be more than a full tank.</param>
    /// <param name="points">What is poured in.</param>
    /// <param name="most">A full tank.</param>
    public static double Gain(double has, int points, int most) => Math.Clamp(most - has, 0, Math.Max(0, points));

    /// <summary>How many of a kind bring anything; the last one may run over.</summary>
    /// <param name="each">What one of them holds.</param>
    public static int MostUseful(double has, int each, int most) => (int)Math.Ceiling(Math.Max(0, most - has) / Math.Max(1, each));
}
