namespace Vellmarch.Skin.Land;

/// <summary>What lies, grows or stands on a cell, by the numbers that stages use. Units walk over everything below 51.</summary>
public enum Thing
{
    None = 0,
    Road = 1,
    TallGrass = 2,
    Flowers = 3,
    Bench = 5,
    Stump = 6,
    Planks = 7,
    Reeds = 8,
    Crops = 9,

    // For decoration: they take little room or hang high up.
    Signpost = 10,
    Pebbles = 11,
    Rug = 12,
    WashingLine = 13,

    Tree = 51,
    Rock = 52,
    House = 53,
    Milelamp = 54,
    Cart = 55,
    Fence = 56,
    Wall = 57,
    Pillar = 58,

    // For decoration that blocks its cell.
    Barrel = 59,
    Crates = 60,
    Haystack = 61,
    Boat = 62,
    Pin = 63,
    Door = 64,
    Table = 65,
    Arch = 66,
    Bush = 67,
    Stall = 68,

    /// <summary>A milelamp that has gone out.</summary>
    DarkMilelamp = 69,

    /// <summary>Closes a cell with whatever the region has for that.</summary>
    Closed = 99,
}
