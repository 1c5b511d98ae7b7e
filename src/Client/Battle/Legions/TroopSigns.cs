namespace Vellmarch.Client.Battle.Legions;

/// <summary>The four kinds of troops, by the cluster of their class, and their icons.</summary>
public static class TroopSigns
{
    public static readonly int[] Clusters = [10000, 10001, 10002, 10003];

    public static string Of(int cluster) => cluster switch
    {
        10000 => "Sword",
        10001 => "Spear",
        10002 => "HorseVariant",
        10003 => "BowArrow",
        _ => "AccountGroup",
    };
}
