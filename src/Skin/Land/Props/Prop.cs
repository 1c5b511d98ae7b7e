using Vellmarch.Skin.Solids;

namespace Vellmarch.Skin.Land.Props;

public enum Prop
{
    Oak, Blossom, Autumn, Fir, SnowFir, Bush, Rock, Pillar, Arch, Crate, Barrel, Chest, Torch, Fence, Signpost, House,
}

/// <summary>Something that stands on the map. Cells are counted from the corner; whole numbers are corners of cells.</summary>
public readonly record struct PropSpot(Prop Prop, float X, float Z, float Turn = 0);

public static class PropMaker
{
    /// <summary>Makes a thing that stands on the origin.</summary>
    /// <param name="seed">Things with other seeds look a little different.</param>
    public static Solid Make(Prop prop, int seed) => prop switch
    {
        Prop.Oak => Plants.Oak(seed),
        Prop.Blossom => Plants.Blossom(seed),
        Prop.Autumn => Plants.Autumn(seed),
        Prop.Fir => Plants.Fir(seed),
        Prop.SnowFir => Plants.SnowFir(seed),
        Prop.Bush => Plants.Bush(seed),
        Prop.Rock => Stones.Rock(seed),
        Prop.Pillar => Stones.Pillar(seed),
        Prop.Arch => Stones.Arch(seed),
        Prop.Crate => Things.Crate(seed),
        Prop.Barrel => Things.Barrel(seed),
        Prop.Chest => Things.Chest(),
        Prop.Torch => Things.Torch(),
        Prop.Fence => Things.Fence(seed),
        Prop.Signpost => Things.Signpost(seed),
        _ => Buildings.House(seed),
    };
}
