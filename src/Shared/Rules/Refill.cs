namespace Vellmarch.Shared.Rules;

/// <summary>Refills of action points, limited by the free room.</summary>
public static class Refill
{
    /// <summary>Seconds until one action point comes back by itself.</summary>
    public const int SecondsForPoint = 300;

    /// <summary>The points that each new level of the player's own figure brings, beyond a full tank if necessary.</summary>
    public const int ForLevel = 8;

    /// <summary>The price of a full refill.</summary>
    public const int Gems = 10;

    /// <param name="has">The current points, which can be more than a full tank.</param>
    /// <param name="points">The points to add.</param>
    /// <param name="most">The size of a full tank.</param>
    public static double Gain(double has, int points, int most) => Math.Clamp(most - has, 0, Math.Max(0, points));

    /// <summary>How many items of a kind have an effect; the last one may bring more than there is room for.</summary>
    /// <param name="each">The points from one item.</param>
    public static int MostUseful(double has, int each, int most) => (int)Math.Ceiling(Math.Max(0, most - has) / Math.Max(1, each));
}
