using Vellmarch.Art.World.People;

namespace Vellmarch.Art.World.Cast;

/// <summary>All units that can join the player, by the number of their model.</summary>
public static class Company
{
    public static readonly Look[] All =
    [
        .. Wayblades.All,
        .. Scrappers.All,
        .. Pikewards.All,
        .. Mileriders.All,
        .. Bowhands.All,
        .. Tinkers.All,
        .. Kitewings.All,
        .. Softfeet.All,
        .. Lampwrights.All,
        .. Menders.All,
        .. Roadsingers.All,
        .. Stonebacks.All,
        .. Promoted.All,
    ];

    /// <summary>The company, and all others who are built like people.</summary>
    public static readonly Look[] Everybody = [.. All, .. Neighbours.All, .. Volunteers.All];

    /// <summary>People who only appear in stories.</summary>
    public static readonly Look[] Talkers = Villagers.All;
}
