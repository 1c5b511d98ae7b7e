namespace Vellmarch.Skin.Land;

/// <summary>The grid of a battle map: a kind of ground and a height for each cell. x runs down the rows, z along them.</summary>
public sealed class MapPlan
{
    public const float Step = 0.5f;

    /// <summary>How far a liquid lies below the banks of its height.</summary>
    public const float LiquidDepth = 0.22f;

    private readonly Tile[,] tiles;
    private readonly int[,] steps;

    /// <param name="tiles">Rows of tile codes.</param>
    /// <param name="steps">Rows of heights, counted in steps; 0 is a gap.</param>
    public MapPlan(string[] tiles, string[] steps)
    {
        Width = tiles.Length;
        Depth = tiles[0].Length;
        this.tiles = new Tile[Width, Depth];
        this.steps = new int[Width, Depth];
        for (int x = 0; x < Width; x++)
        {
            for (int z = 0; z < Depth; z++)
            {
                this.tiles[x, z] = Tiles.Of(tiles[x][z]);
                this.steps[x, z] = steps[x][z] - '0';
            }
        }
    }

    public int Width { get; }

    public int Depth { get; }

    public Tile this[int x, int z] => tiles[x, z];

    public bool Has(int x, int z) => x >= 0 && z >= 0 && x < Width && z < Depth && steps[x, z] > 0;

    /// <summary>Whether there is ground or a bridge.</summary>
    public bool CanStand(int x, int z) => Has(x, z) && (tiles[x, z].Liquid is null || tiles[x, z].Bridge);

    /// <summary>Height on which a unit stands; far below the map where there is no ground.</summary>
    public float Height(int x, int z) => Has(x, z) ? steps[x, z] * Step : float.NegativeInfinity;

    /// <summary>Height of the solid ground, which under a liquid lies lower.</summary>
    public float Floor(int x, int z) => Has(x, z) && tiles[x, z].Liquid is not null ? Height(x, z) - LiquidDepth : Height(x, z);

    /// <summary>The middle of a cell, where a unit's feet are.</summary>
    public System.Numerics.Vector3 Middle(int x, int z) => new(x + 0.5f, Height(x, z), z + 0.5f);
}
