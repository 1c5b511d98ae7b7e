using Vellmarch.Shared.Tables;

namespace Vellmarch.Shared.Rules;

/// <summary>
/// What a supporter gives to the unit in front: a share of its own values, which is higher for units with something in common.
/// </summary>
/// <param name="Rate">The share that the supporter's class gives to anybody.</param>
/// <param name="Closeness">How much the two have in common; 1 for nothing.</param>
public readonly record struct SupportBond(float Rate, float Closeness)
{
    /// <param name="front">The class of the unit in front.</param>
    /// <param name="behind">The class of the supporter.</param>
    /// <param name="hasSameElement">Whether both have the same element.</param>
    /// <param name="commonRaces">The number of races to which both belong.</param>
    public static SupportBond Between(ClassObject front, ClassObject behind, bool hasSameElement, int commonRaces) => new(
        behind.supportPropertyRate, (hasSameElement ? 1.5f : 1) + (front.cluster == behind.cluster ? 0.5f : 0) + 0.5f * commonRaces);

    /// <summary>The bonus from one of the supporter's values.</summary>
    public int ShareOf(int value) => (int)(Closeness * (Rate * value));
}
