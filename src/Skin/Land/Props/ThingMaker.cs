using Vellmarch.Skin.Solids;

namespace Vellmarch.Skin.Land.Props;

/// <summary>Data on the place of a thing on a map, which decide how it looks.</summary>
/// <param name="Seed">Things with other seeds look a little different.</param>
public readonly record struct Site(Region Region, int Seed)
{
    /// <summary>Whether there is more of the same towards +x, +z, -x and -z; fences and walls go on there.</summary>
    public bool[] GoesOn { get; init; } = [false, true, false, true];

    /// <summary>Where one could fall, in the same order; planks get a rope there.</summary>
    public bool[] Falls { get; init; } = [false, false, false, false];

    /// <summary>How many cells a house takes along x.</summary>
    public int Cells { get; init; } = 1;
}

public static class ThingMaker
{
    /// <summary>Makes a thing that stands on the origin, in the middle of its cell; null if there is nothing to see.</summary>
    public static Solid? Make(Thing thing, in Site site) => thing switch
    {
        Thing.TallGrass => Herbs.Meadow(site.Seed, site.Region.Herb),
        Thing.Flowers => Herbs.FlowerBed(site.Seed),
        Thing.Bench => Furniture.Bench(site.Seed),
        Thing.Stump => Furniture.Stump(site.Seed),
        Thing.Planks => Furniture.Planks(site.Seed, alongZ: !site.Falls[0] || !site.Falls[2], site.Falls),
        Thing.Reeds => Herbs.Reeds(site.Seed, site.Region.Herb),
        Thing.Crops => Herbs.Crops(site.Seed),
        Thing.Signpost => Furniture.Signpost(site.Seed),
        Thing.Pebbles => Stones.Pebble(site.Region, site.Seed).Scale(1.6f),
        Thing.Rug => Furniture.Rug(),
        Thing.WashingLine => Furniture.WashingLine(site.Seed),
        Thing.Tree => Trees.Make(site.Region.Trees[site.Seed % site.Region.Trees.Length], site.Seed),
        Thing.Rock => Stones.Rock(site.Region, site.Seed),
        Thing.House => Buildings.House(site.Region.Houses, site.Seed, site.Cells),
        Thing.Milelamp or Thing.DarkMilelamp => Furniture.Milelamp(isLit: thing == Thing.Milelamp),
        Thing.Cart => Furniture.Cart(site.Seed),
        Thing.Fence => Furniture.Fence(site.Seed, site.GoesOn),
        Thing.Wall => Stones.Wall(site.Region, site.Seed, site.GoesOn),
        Thing.Pillar => Stones.Pillar(site.Region, site.Seed),
        Thing.Barrel => Furniture.Barrel(site.Seed),
        Thing.Crates => Furniture.Crates(site.Seed),
        Thing.Haystack => Furniture.Haystack(site.Seed),
        Thing.Boat => Furniture.Boat(site.Seed),
        Thing.Pin => Furniture.Pin(),
        Thing.Door => Furniture.Door(site.Seed),
        Thing.Table => Furniture.Table(site.Seed),
        Thing.Arch => Stones.Arch(site.Region, site.Seed),
        Thing.Bush => Trees.Bush(site.Seed, site.Region.Herb),
        Thing.Stall => Furniture.Stall(site.Seed),
        Thing.Closed => Make(site.Region.Closed, site),
        _ => null,
    };
}
