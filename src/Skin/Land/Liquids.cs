using System.Numerics;
using Vellmarch.Engine;
using Vellmarch.Engine.World;
using Vellmarch.Skin.Solids;

namespace Vellmarch.Skin.Land;

/// <summary>
/// Builds the surfaces of water and lava, and the falls where they reach the edge of the map. Each vertex knows
/// how far it is from the shore (the last part of its colour) and how much it glows.
/// </summary>
public sealed class Liquids
{
    private const int Parts = Lattice.Parts;
    private const float ShoreWidth = 1.1f;
    private const float FallDepth = 2.4f;

    private readonly MapPlan plan;
    private readonly Solid solid = new();

    private Liquids(MapPlan plan) => this.plan = plan;

    public static Solid Make(MapPlan plan)
    {
        Liquids liquids = new(plan);
        for (int x = 0; x < plan.Width; x++)
        {
            for (int z = 0; z < plan.Depth; z++)
            {
                if (plan[x, z]?.Liquid is { } liquid)
                {
                    liquids.AddSurface(x, z, liquid);
                    liquids.AddFalls(x, z, liquid);
                }
            }
        }
        return liquids.solid.Smooth(80);
    }

    private void AddSurface(int x, int z, Liquid liquid)
    {
        int first = solid.Vertices.Count;
        for (int i = 0; i <= Parts; i++)
        {
            for (int j = 0; j <= Parts; j++)
            {
                Vector3 place = new(x + (float)i / Parts, plan.Floor(x, z), z + (float)j / Parts);
                Add(place, liquid, Shore(place.X, place.Z), new Vector2(place.X, place.Z));
                if (i < Parts && j < Parts)
                {
                    int a = first + i * (Parts + 1) + j, b = a + Parts + 1;
                    solid.Triangles.AddRange([a, a + 1, b, b, a + 1, b + 1]);
                }
            }
        }
    }

    /// <summary>Where the cell ends at the edge of the world, its liquid pours down.</summary>
    private void AddFalls(int x, int z, Liquid liquid)
    {
        ReadOnlySpan<(int X, int Z, int FromX, int FromZ)> sides = [(0, -1, 0, 0), (1, 0, 1, 0), (0, 1, 1, 1), (-1, 0, 0, 1)];
        foreach ((int outX, int outZ, int fromX, int fromZ) in sides)
        {
            if (plan[x + outX, z + outZ] != null)
                continue;
            Vector3 outward = new(outX, 0, outZ);
            Vector3 along = new(-outZ, 0, outX);
            Vector3 start = new(x + fromX, plan.Floor(x, z), z + fromZ);
            const int Rows = 7;
            for (int row = 0; row <= Rows; row++)
            {
                float t = (float)row / Rows, down = FallDepth * t * t;
                for (int k = 0; k <= Parts; k++)
                {
                    float across = (float)k / Parts;
                    Vector3 place = start + along * across + outward * (0.20f * MathF.Sqrt(t)) - new Vector3(0, down, 0);
                    Add(place, liquid, Shore(start.X + along.X * across, start.Z + along.Z * across),
                        new Vector2(x + z + across, down + 0.4f * t));
                    if (row > 0 && k > 0)
                    {
                        int d = solid.Vertices.Count - 1, c = d - 1, b = d - Parts - 1, a = b - 1;
                        solid.Triangles.AddRange([a, b, c, b, d, c]);
                    }
                }
            }
        }
    }

    /// <summary>0 at a bank, 1 in open water. The edge of the world is no bank.</summary>
    private float Shore(float x, float z)
    {
        float nearest = ShoreWidth;
        int cellX = (int)MathF.Floor(x), cellZ = (int)MathF.Floor(z);
        for (int i = cellX - 2; i <= cellX + 2; i++)
        {
            for (int j = cellZ - 2; j <= cellZ + 2; j++)
            {
                if (plan[i, j] is { Liquid: null })
                {
                    float dx = MathF.Max(MathF.Max(i - x, x - i - 1), 0), dz = MathF.Max(MathF.Max(j - z, z - j - 1), 0);
                    nearest = MathF.Min(nearest, MathF.Sqrt(dx * dx + dz * dz));
                }
            }
        }
        return nearest / ShoreWidth;
    }

    private void Add(Vector3 place, Liquid liquid, float shore, Vector2 uv)
    {
        Color colour = liquid.Shore.Mix(liquid.Deep, Curve.Smooth(shore));
        solid.Vertices.Add(new MeshVertex
        {
            Position = place,
            Color = Bytes4.From(colour.R, colour.G, colour.B, shore),
            Finish = Bytes4.From(0, liquid.Glow, 0, 0),
            Uv = uv,
        });
    }
}
