using System.Numerics;
using Vellmarch.Engine;
using Vellmarch.Engine.World;
using Vellmarch.Skin.Solids;

namespace Vellmarch.Skin.Land;

/// <summary>Builds the solid ground of a map: tops with rounded edges, steps, and the cliffs around it.</summary>
public sealed class Ground
{
    private const int Parts = Lattice.Parts;
    private const float Abyss = -2.6f;

    /// <summary>Marks surfaces that show the thin lines of the grid.</summary>
    public const int Gridded = 8;

    private static readonly (int X, int Z)[] Corners = [(0, 0), (1, 0), (1, 1), (0, 1)];

    private readonly MapPlan plan;
    private readonly Lattice lattice;
    private readonly Solid solid = new(), fringe = new();

    private Ground(MapPlan plan)
    {
        this.plan = plan;
        lattice = new Lattice(plan);
    }

    public static Solid Make(MapPlan plan)
    {
        Ground ground = new(plan);
        for (int x = 0; x < plan.Width; x++)
        {
            for (int z = 0; z < plan.Depth; z++)
            {
                if (plan[x, z] is { } tile)
                    ground.AddCell(x, z, tile);
            }
        }
        // Level ground is never seen from below, so it needs no outline; that saves a third of the work.
        ground.solid.Smooth(48).Edit((ref MeshVertex v) => v.Hull = v.Normal.Y > 0.97f ? default : v.Hull);
        return new Solid().Add(ground.solid).Add(ground.fringe.Smooth(60).Outline(0));
    }

    private void AddCell(int x, int z, Tile tile)
    {
        float level = plan.Floor(x, z);
        if (tile.Liquid is null)
            AddTop(x, z, tile, level);
        for (int side = 0; side < 4; side++)
        {
            (int fromX, int fromZ) = Corners[side];
            (int toX, int toZ) = Corners[(side + 1) % 4];
            int outX = toZ - fromZ, outZ = fromX - toX;
            float below = plan.Floor(x + outX, z + outZ);
            if (tile.Liquid is not null)
            {
                // The bed begins below the surface, or it would show through at the falls.
                level = plan.Floor(x, z) - 0.15f;
            }
            if (below < level - 0.01f)
            {
                (int X, int Z) start = ((x + fromX) * Parts, (z + fromZ) * Parts), along = (toX - fromX, toZ - fromZ);
                AddWall(start, along, tile, level, MathF.Max(below - 0.12f, Abyss));
                if (tile.Edge != Edge.Plain)
                    AddFringe(start, along, tile, level);
            }
        }
    }

    private void AddTop(int x, int z, Tile tile, float level)
    {
        int first = solid.Vertices.Count;
        for (int i = 0; i <= Parts; i++)
        {
            for (int j = 0; j <= Parts; j++)
            {
                int gx = x * Parts + i, gz = z * Parts + j;
                Vector3 point = lattice.Top(gx, gz, level, inset: 1, drop: 0);
                bool rim = lattice.Inward(gx, gz, level) != Vector2.Zero;
                float open = lattice.Open((float)gx / Parts, (float)gz / Parts, level);
                Add(solid, point, TopColor(lattice.Border(gx, gz, tile), point, (x + z) % 2 == 0, rim), open, (int)tile.Grain + Gridded,
                    new Vector2(point.X, point.Z) / 2);
                if (i < Parts && j < Parts)
                {
                    int a = first + i * (Parts + 1) + j, b = a + Parts + 1;
                    solid.Triangles.AddRange([a, a + 1, b, b, a + 1, b + 1]);
                }
            }
        }
    }

    private static Color TopColor(Tile tile, Vector3 point, bool even, bool rim)
    {
        float patch = Curve.Between(0.30f, 0.70f, Noise.Rough(point.X * 0.55f, point.Z * 0.55f, 9));
        Color colour = tile.Top.Mix(tile.Light, patch).Times(even ? 1.015f : 0.985f);
        return rim ? colour.Lighter(0.22f) : colour;
    }

    /// <summary>A wall below one side of a cell. Its rows lie at fixed heights, so that walls side by side fit together.</summary>
    private void AddWall((int X, int Z) start, (int X, int Z) along, Tile tile, float level, float bottom)
    {
        const float RowHeight = 0.5f;
        List<float> rows = new() { level, level - 0.020f, level - 0.075f };
        for (float y = MathF.Ceiling((level - 0.12f) / RowHeight - 1) * RowHeight; y > bottom + 0.02f; y -= RowHeight)
            rows.Add(y);
        rows.Add(bottom);

        for (int row = 0; row < rows.Count; row++)
        {
            for (int k = 0; k <= Parts; k++)
            {
                int gx = start.X + along.X * k, gz = start.Z + along.Z * k;
                Vector3 point = row < 3
                    ? lattice.Top(gx, gz, level, inset: row switch { 0 => 1, 1 => 0.32f, _ => 0 }, drop: level - rows[row])
                    : CliffPoint(new Vector3((float)gx / Parts, rows[row], (float)gz / Parts), lattice.Soft(gx, gz));
                float distance = (along.X * gx + along.Z * gz) / (float)Parts;
                Color colour = row < 2 && tile.Liquid is null ? TopColor(tile, point, true, rim: true) : SideColor(tile, point, distance);
                float open = row < 2 ? 1 : Curve.Mix(0.60f, 0.95f, Curve.Smooth((rows[row] - bottom) / 0.4f));
                Add(solid, point, colour, open, (int)(row < 2 ? tile.Grain : tile.SideGrain), new Vector2(distance, -point.Y) / 2);
                if (row > 0 && k > 0)
                {
                    int d = solid.Vertices.Count - 1, c = d - 1, b = d - Parts - 1, a = b - 1;
                    solid.Triangles.AddRange([a, b, c, b, d, c]);
                }
            }
        }
    }

    /// <summary>The rock under the map narrows towards its foot.</summary>
    private Vector3 CliffPoint(Vector3 point, float soft)
    {
        Vector3 moved = Lattice.Moved(point, soft);
        float narrow = 0.16f * Curve.Between(0.1f, Abyss, point.Y) * (0.6f + 0.8f * Noise.Soft(point.X * 0.8f, point.Z * 0.8f + point.Y,
            3));
        Vector3 middle = new(plan.Width / 2f, moved.Y, plan.Depth / 2f);
        return Vector3.Lerp(moved, middle, narrow);
    }

    private static Color SideColor(Tile tile, Vector3 point, float distance)
    {
        float layer = Noise.Soft(distance * 0.35f, point.Y * 3.2f, 21), patch = Noise.Soft(distance * 2.2f, point.Y * 2.2f, 22);
        Color colour = tile.Side.Lighter(0.16f * layer).Darker(0.22f * patch);
        return colour.Darker(0.75f * Curve.Between(0.4f, -1.6f, point.Y));
    }

    /// <summary>Turf or snow that hangs over an edge in uneven tongues.</summary>
    private void AddFringe((int X, int Z) start, (int X, int Z) along, Tile tile, float level)
    {
        bool snow = tile.Edge == Edge.Snow;
        int first = fringe.Vertices.Count;
        const int Teeth = Parts * 2;
        for (int k = 0; k <= Teeth; k++)
        {
            // Every second point lies between two points of the lattice.
            int gx = start.X + along.X * (k / 2), gz = start.Z + along.Z * (k / 2);
            int nextX = start.X + along.X * ((k + 1) / 2), nextZ = start.Z + along.Z * ((k + 1) / 2);
            Vector3 upper = Between(0.30f, 0.012f), wall = Between(0, 0.075f);
            Vector2 inward = lattice.Inward(gx, gz, level) + lattice.Inward(nextX, nextZ, level);
            Vector3 outward = new(-inward.X, 0, -inward.Y);
            outward = outward == Vector3.Zero ? outward : Vector3.Normalize(outward);

            float chance = Noise.Chance((int)MathF.Round(wall.X * 16), (int)MathF.Round(wall.Z * 16), 4);
            float hang = snow ? 0.09f + 0.07f * chance : (k % 2 == 0 ? 0.05f : 0.09f) + 0.13f * chance;
            Color colour = TopColor(tile, upper, true, rim: true);
            Add(fringe, upper + outward * 0.004f, colour, 1, (int)tile.Grain, new Vector2(upper.X, upper.Z) / 2);
            Add(fringe, wall + outward * (snow ? 0.050f : 0.026f), colour.Darker(0.12f), 1, (int)tile.Grain,
                new Vector2(upper.X, upper.Z + 0.1f) / 2);
            Add(fringe, wall + outward * (snow ? 0.030f : 0.036f) + new Vector3(0, 0.075f - hang - 0.03f, 0),
                colour.Darker(snow ? 0.22f : 0.30f), 0.95f, (int)tile.Grain, new Vector2(upper.X, upper.Z + 0.2f) / 2);
            if (k > 0)
            {
                int a = first + (k - 1) * 3;
                fringe.Triangles.AddRange([a, a + 3, a + 1, a + 3, a + 4, a + 1, a + 1, a + 4, a + 2, a + 4, a + 5, a + 2]);
            }

            Vector3 Between(float inset, float drop) =>
                (lattice.Top(gx, gz, level, inset, drop) + lattice.Top(nextX, nextZ, level, inset, drop)) / 2;
        }
    }

    private static void Add(Solid solid, Vector3 place, Color colour, float open, int grain, Vector2 uv) =>
        solid.Vertices.Add(new MeshVertex
    {
        Position = place,
        Color = Bytes4.From(colour.R, colour.G, colour.B, open),
        Finish = new Bytes4(0, 0, 0, (byte)grain),
        Uv = uv,
    });
}
