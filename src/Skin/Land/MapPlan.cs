using System.Numerics;

namespace Vellmarch.Skin.Land;

/// <summary>
/// The grid of a battle map as stages write it: a height and a thing for each cell. x runs down the rows, z along them; the
/// numbers of a row follow each other.
/// </summary>
public sealed class MapPlan
{
    public const float Step = 0.5f;

    /// <summary>How far a liquid lies below the banks of its height.</summary>
    private const float LiquidDepth = 0.22f;

    /// <summary>How far a dry ditch lies below them.</summary>
    private const float DitchDepth = 0.62f;

    private static readonly (int X, int Z)[] Neighbours = [(1, 0), (0, 1), (-1, 0), (0, -1)];

    private readonly int[] heights;
    private readonly Thing[] things;
    private readonly Tile?[] tiles;
    private readonly float[] floors;
    private readonly IReadOnlyCollection<(int X, int Z)> bare;

    /// <param name="heights">0 is a gap, 1 the ground, each further number a step up; below 0 there is no cell.</param>
    /// <param name="things">Numbers of <see cref="Thing"/>. Where a list is too short, there is nothing.</param>
    /// <param name="decorations">What else stands on the map.</param>
    /// <param name="bare">Cells without ground of their own, since a decoration takes its place.</param>
    public MapPlan(
        Region region, int width, int depth, IReadOnlyList<int> heights, IReadOnlyList<int> things,
        IReadOnlyList<Decoration>? decorations = null,
        IReadOnlyCollection<(int X, int Z)>? bare = null)
    {
        (Region, Width, Depth, Decorations, this.bare) = (region, width, depth, decorations ?? [], bare ?? []);
        this.heights = [.. Enumerable.Range(0, width * depth).Select(i => i < heights.Count ? heights[i] : 0)];
        this.things = [.. Enumerable.Range(0, width * depth).Select(i => i < things.Count ? (Thing)things[i] : Thing.None)];
        tiles = [.. Enumerable.Range(0, width * depth).Select(i => TileOf(i / depth, i % depth))];
        floors = [.. tiles.Select((tile, i) => tile is null ? float.NegativeInfinity
            : tile != region.Gap ? Height(i / depth, i % depth)
            : 2 * Step - (tile.Liquid is null ? DitchDepth : LiquidDepth))];
    }

    public Region Region { get; }

    public int Width { get; }

    public int Depth { get; }

    /// <summary>What stands on the map beyond the things of its grid.</summary>
    public IReadOnlyList<Decoration> Decorations { get; }

    /// <summary>What stands on a cell; nothing outside of the map.</summary>
    public Thing ThingAt(int x, int z) => IsInside(x, z) ? things[x * Depth + z] : Thing.None;

    /// <summary>Whether a cell has ground to stand on, or planks.</summary>
    public bool IsFirm(int x, int z) => IsInside(x, z) && heights[x * Depth + z] > 0;

    /// <summary>Whether planks lead over a gap there.</summary>
    public bool IsBridge(int x, int z) => IsFirm(x, z) && ThingAt(x, z) == Thing.Planks
        && Array.Exists(Neighbours, way => IsGap(x + way.X, z + way.Z));

    /// <summary>The ground of a cell; null where one looks down into the sky.</summary>
    public Tile? this[int x, int z] => IsInside(x, z) ? tiles[x * Depth + z] : null;

    /// <summary>Height on which a unit stands.</summary>
    public float Height(int x, int z) => IsInside(x, z) ? (Math.Max(heights[x * Depth + z], 1) + 1) * Step : float.NegativeInfinity;

    /// <summary>Height of the surface that one sees; far below where there is none.</summary>
    public float Floor(int x, int z) => IsInside(x, z) ? floors[x * Depth + z] : float.NegativeInfinity;

    /// <summary>The middle of a cell, where a unit's feet are, in the space of the land.</summary>
    public Vector3 Middle(int x, int z) => new(x + 0.5f, Height(x, z), z + 0.5f);

    private Tile? TileOf(int x, int z)
    {
        if (heights[x * Depth + z] < 0 || bare.Contains((x, z)))
            return null;
        if (heights[x * Depth + z] == 0 || IsBridge(x, z))
            return Region.Gap;
        return ThingAt(x, z) switch { Thing.Road => Region.Road, Thing.Crops => Region.Field, _ => Region.Ground };
    }

    private bool IsInside(int x, int z) => x >= 0 && z >= 0 && x < Width && z < Depth;

    private bool IsGap(int x, int z) => IsInside(x, z) && heights[x * Depth + z] == 0;
}
