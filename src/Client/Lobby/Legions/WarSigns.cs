namespace Vellmarch.Client.Lobby.Legions;

/// <summary>The icons of troops, buildings and traps in the war.</summary>
public static class WarSigns
{
    /// <summary>The four kinds of troops.</summary>
    public static readonly int[] Clusters = [10000, 10001, 10002, 10003];

    public static string OfTroops(int cluster) => cluster switch
    {
        10000 => "Sword",
        10001 => "Spear",
        10002 => "HorseVariant",
        10003 => "BowArrow",
        _ => "AccountGroup",
    };

    public static string OfBuilding(int id) => id == 1 ? "Bugle" : "HorseVariant";

    public static string OfTrap(int id) => id == 1 ? "DotsHexagon" : "Gate";
}
