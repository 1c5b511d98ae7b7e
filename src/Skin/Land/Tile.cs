using Vellmarch.Engine;

namespace Vellmarch.Skin.Land;

/// <summary>Grey patterns that give surfaces their grain; see <see cref="Engine.World.GrainSheet"/>.</summary>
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
/// <param name="Side">Colour of the steps and cliffs below it.</param>
public sealed record Tile(char Code, Color Light, Color Top, Grain Grain, Color Side, Grain SideGrain, Edge Edge = Edge.Plain)
{
    /// <summary>How uneven the ground is; built floors are flat.</summary>
    public float Bumps { get; init; } = 1;

    public Liquid? Liquid { get; init; }

    /// <summary>Boards across a liquid instead of ground.</summary>
    public bool Bridge { get; init; }

    /// <summary>How densely blades and flowers grow, from 0 to 1.</summary>
    public float Growth { get; init; }
}

/// <param name="Shore">Colour at the edge.</param>
/// <param name="Deep">Colour away from it.</param>
/// <param name="Foam">Colour of the moving lines.</param>
public sealed record Liquid(Color Shore, Color Deep, Color Foam, float Glow = 0);

public static class Tiles
{
    private static readonly Color Soil = Color.Hex("b27a52");
    private static readonly Color Rock = Color.Hex("a39cb3");

    public static readonly Liquid Water = new(Color.Hex("7fdcd6"), Color.Hex("3593cf"), Color.Hex("f2fffb"));
    public static readonly Liquid Lava = new(Color.Hex("ffb02e"), Color.Hex("f2542d"), Color.Hex("6a2a33"), Glow: 1);

    public static readonly Tile[] All =
    [
        new('g', Color.Hex("b6d85c"), Color.Hex("8cc152"), Grain.Meadow, Soil, Grain.Earth, Edge.Turf) { Growth = 0.7f },
        new('m', Color.Hex("9ccb55"), Color.Hex("6fae4f"), Grain.Meadow, Soil, Grain.Earth, Edge.Turf) { Growth = 1 },
        new('p', Color.Hex("efcf9a"), Color.Hex("dcb27c"), Grain.Earth, Soil, Grain.Earth),
        new('s', Color.Hex("d3cdd8"), Color.Hex("b9b1c4"), Grain.Stone, Rock, Grain.Stone) { Bumps = 0.1f },
        new('w', Color.Hex("9f97b0"), Color.Hex("8d85a1"), Grain.Stone, Color.Hex("8f87a4"), Grain.Stone) { Bumps = 0 },
        new('d', Color.Hex("fbe6ae"), Color.Hex("f0d08c"), Grain.Earth, Color.Hex("dcae72"), Grain.Earth),
        new('n', Color.Hex("fbfdff"), Color.Hex("e3ecfb"), Grain.None, Color.Hex("98a3c4"), Grain.Stone, Edge.Snow),
        new('~', default, default, Grain.None, Soil, Grain.Earth) { Liquid = Water },
        new('!', default, default, Grain.None, Color.Hex("6d5166"), Grain.Earth) { Liquid = Lava },
        new('b', default, default, Grain.None, Soil, Grain.Earth) { Liquid = Water, Bridge = true },
        new('c', Color.Hex("8a6a78"), Color.Hex("705365"), Grain.Earth, Color.Hex("6d5166"), Grain.Earth),
    ];

    public static Tile Of(char code) => Array.Find(All, tile => tile.Code == code)
        ?? throw new ArgumentException($"There is no tile with the code '{code}'.");
}
