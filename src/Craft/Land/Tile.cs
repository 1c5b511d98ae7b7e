using Vellmarch.Craft.Shapes;

namespace Vellmarch.Craft.Land;

/// <summary>Grey patterns that give surfaces their grain; see the sheet of grains.</summary>
public enum Grain : byte
{
    None, Meadow, Stone, Earth, Wood,
}

/// <summary>How the upper edge of a step looks.</summary>
public enum Edge
{
    Plain, Turf, Snow,
}

/// <summary>One kind of ground. A new kind is a new line in <see cref="Tiles"/>.</summary>
/// <param name="Light">Top colour in the lighter patches.</param>
/// <param name="Top">Top colour in the darker patches.</param>
/// <param name="Side">Color of the steps and cliffs below it.</param>
public sealed record Tile(char Code, Rgb Light, Rgb Top, Grain Grain, Rgb Side, Grain SideGrain, Edge Edge = Edge.Plain)
{
    /// <summary>How uneven the ground is; built floors are flat.</summary>
    public float Bumps { get; init; } = 1;

    public Liquid? Liquid { get; init; }

    /// <summary>Boards across a liquid instead of ground.</summary>
    public bool Bridge { get; init; }

    /// <summary>How densely blades and flowers grow, from 0 to 1.</summary>
    public float Growth { get; init; }
}

/// <param name="Shore">Color at the edge.</param>
/// <param name="Deep">Color away from it.</param>
/// <param name="Foam">Color of the moving lines.</param>
public sealed record Liquid(Rgb Shore, Rgb Deep, Rgb Foam, float Glow = 0);

public static class Tiles
{
    private static readonly Rgb Soil = Rgb.Hex("b27a52");
    private static readonly Rgb Rock = Rgb.Hex("a39cb3");

    public static readonly Liquid Water = new(Rgb.Hex("7fdcd6"), Rgb.Hex("3593cf"), Rgb.Hex("f2fffb"));
    public static readonly Liquid Lava = new(Rgb.Hex("ffb02e"), Rgb.Hex("f2542d"), Rgb.Hex("6a2a33"), Glow: 1);

    public static readonly Tile[] All =
    [
        new('g', Rgb.Hex("b6d85c"), Rgb.Hex("8cc152"), Grain.Meadow, Soil, Grain.Earth, Edge.Turf) { Growth = 0.7f },
        new('m', Rgb.Hex("9ccb55"), Rgb.Hex("6fae4f"), Grain.Meadow, Soil, Grain.Earth, Edge.Turf) { Growth = 1 },
        new('p', Rgb.Hex("efcf9a"), Rgb.Hex("dcb27c"), Grain.Earth, Soil, Grain.Earth),
        new('s', Rgb.Hex("d3cdd8"), Rgb.Hex("b9b1c4"), Grain.Stone, Rock, Grain.Stone) { Bumps = 0.1f },
        new('w', Rgb.Hex("9f97b0"), Rgb.Hex("8d85a1"), Grain.Stone, Rgb.Hex("8f87a4"), Grain.Stone) { Bumps = 0 },
        new('d', Rgb.Hex("fbe6ae"), Rgb.Hex("f0d08c"), Grain.Earth, Rgb.Hex("dcae72"), Grain.Earth),
        new('n', Rgb.Hex("fbfdff"), Rgb.Hex("e3ecfb"), Grain.None, Rgb.Hex("98a3c4"), Grain.Stone, Edge.Snow),
        new('~', default, default, Grain.None, Soil, Grain.Earth) { Liquid = Water },
        new('!', default, default, Grain.None, Rgb.Hex("6d5166"), Grain.Earth) { Liquid = Lava },
        new('b', default, default, Grain.None, Soil, Grain.Earth) { Liquid = Water, Bridge = true },
        new('c', Rgb.Hex("8a6a78"), Rgb.Hex("705365"), Grain.Earth, Rgb.Hex("6d5166"), Grain.Earth),
    ];

    public static Tile Of(char code) => Array.Find(All, tile => tile.Code == code)
        ?? throw new ArgumentException($"There is no tile with the code '{code}'.");
}
