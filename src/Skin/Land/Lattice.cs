using System.Numerics;
using Vellmarch.Engine;
using Vellmarch.Engine.World;

namespace Vellmarch.Skin.Land;

/// <summary>
/// The fine grid behind the ground: each cell's side is cut into parts, and neighbours share the points between
/// them. Everything that moves a point depends on its place alone, so no cracks can open.
/// </summary>
internal sealed class Lattice(MapPlan plan)
{
    public const int Parts = 4;

    /// <summary>How far a top edge is rounded off.</summary>
    private const float Rim = 0.060f;

    private const float Bump = 0.045f;
    private const float Wander = 0.085f;

    /// <summary>The cells that touch a point of the lattice, with the direction from the cell to the point.</summary>
    private static IEnumerable<(int X, int Z, Vector2 From)> Touching(int gx, int gz)
    {
        int x = (int)MathF.Floor((float)gx / Parts), z = (int)MathF.Floor((float)gz / Parts);
        bool onX = gx % Parts == 0, onZ = gz % Parts == 0;
        for (int i = onX ? -1 : 0; i <= 0; i++)
        {
            for (int j = onZ ? -1 : 0; j <= 0; j++)
                yield return (x + i, z + j, new Vector2(onX ? -1 - 2 * i : 0, onZ ? -1 - 2 * j : 0));
        }
    }

    /// <summary>Points away from lower ground, towards the firm side of an edge.</summary>
    public Vector2 Inward(int gx, int gz, float level)
    {
        Vector2 sum = default;
        int lower = 0;
        foreach ((int x, int z, Vector2 from) in Touching(gx, gz))
        {
            if (plan.Floor(x, z) < level - 0.01f)
            {
                sum += from;
                lower++;
            }
        }
        Vector2 inward = new(MathF.Sign(sum.X), MathF.Sign(sum.Y));
        return lower == 3 ? inward * 1.7f : inward;
    }

    /// <summary>A point of the upper surface.</summary>
    /// <param name="inset">How far the point has come in from the edge: 1 on the flat, 0 on the wall.</param>
    public Vector3 Top(int gx, int gz, float level, float inset, float drop)
    {
        Vector2 inward = Inward(gx, gz, level) * Rim * inset;
        float x = (float)gx / Parts, z = (float)gz / Parts, soft = Soft(gx, gz);
        float bump = (Noise.Rough(x * 1.4f, z * 1.4f, 5) - 0.5f) * 2 * Bump * soft;
        return Moved(new Vector3(x + inward.X, level + bump - drop, z + inward.Y), soft);
    }

    /// <summary>How uneven the ground may be at a point: as flat as the flattest cell that it touches.</summary>
    public float Soft(int gx, int gz)
    {
        float soft = 1;
        foreach ((int x, int z, _) in Touching(gx, gz))
            soft = plan[x, z] is { } tile ? MathF.Min(soft, tile.Bumps) : soft;
        return soft;
    }

    /// <summary>
    /// The ground whose colour a point shows. Where a cell differs from its neighbours, its border already belongs to the ground
    /// around, so that roads get soft edges and round corners.
    /// </summary>
    public Tile Border(int gx, int gz, Tile tile)
    {
        if (tile == plan.Region.Ground || tile.Bumps < 1)
            return tile;
        foreach ((int x, int z, _) in Touching(gx, gz))
        {
            if (plan[x, z] == plan.Region.Ground)
                return plan.Region.Ground;
        }
        return tile;
    }

    /// <summary>Shakes a point out of the straight rows that the grid would leave in soft ground.</summary>
    public static Vector3 Moved(Vector3 point, float soft) => point + soft * Wander * new Vector3(
        Noise.Soft(point.X * 2.3f, point.Z * 2.3f + point.Y * 1.7f, 1) - 0.5f, 0,
        Noise.Soft(point.X * 2.3f, point.Z * 2.3f + point.Y * 1.7f, 2) - 0.5f);

    /// <summary>How much sky a point of the ground sees: less at the foot of higher ground.</summary>
    public float Open(float x, float z, float level)
    {
        float open = 1;
        int cellX = (int)MathF.Floor(x), cellZ = (int)MathF.Floor(z);
        for (int i = cellX - 1; i <= cellX + 1; i++)
        {
            for (int j = cellZ - 1; j <= cellZ + 1; j++)
            {
                if (plan.Floor(i, j) > level + 0.2f)
                {
                    float dx = MathF.Max(MathF.Max(i - x, x - i - 1), 0), dz = MathF.Max(MathF.Max(j - z, z - j - 1), 0);
                    open = MathF.Min(open, Curve.Mix(0.45f, 1, Curve.Smooth(MathF.Sqrt(dx * dx + dz * dz) / 0.5f)));
                }
            }
        }
        return open;
    }
}
