using System.Numerics;

namespace Vellmarch.Engine.World;

/// <summary>
/// A sky full of heaped clouds that repeats without a seam. Red tells how far a place lies inside a cloud (0.5 is its edge),
/// so that edges stay sharp at any size; alpha tells how much light falls there.
/// </summary>
internal static class CloudSheet
{
    private const int Size = 1024, Clouds = 15;

    /// <summary>The distance from an edge, in parts of the sheet, at which red is full.</summary>
    private const float Reach = 0.04f;

    private readonly record struct Puff(Vector2 Middle, float Radius);

    public static Canvas Paint()
    {
        Puff[] puffs = [.. Enumerable.Range(0, Clouds).SelectMany(Heap)];
        return new Canvas(Size, Size).Cover((x, y) => At(puffs, new Vector2(x, y)));
    }

    /// <summary>Large puffs in the middle, small ones at both ends, all standing on one line.</summary>
    private static IEnumerable<Puff> Heap(int cloud)
    {
        // Steps of an irrational share spread the clouds evenly.
        Vector2 place = new((cloud * 0.618034f + 0.12f * Noise.Chance(cloud, 1)) % 1, (cloud + 0.7f * Noise.Chance(cloud, 2)) / Clouds);
        float size = 0.022f + 0.034f * Noise.Chance(cloud, 3);
        int side = 2 + (int)(3 * Noise.Chance(cloud, 4));
        for (int i = -side; i <= side; i++)
        {
            float part = i / (side + 1f), radius = size * (1 - 0.75f * part * part) * (0.75f + 0.5f * Noise.Chance(cloud, i + 20));
            yield return new Puff(place + new Vector2(i * size * 0.95f, -radius * 0.72f), radius);
        }
    }

    private static Vector4 At(Puff[] puffs, Vector2 place)
    {
        (float depth, float light) = (-Reach, 0.3f);
        foreach (Puff puff in puffs)
        {
            Vector2 off = place - puff.Middle;
            off -= new Vector2(MathF.Round(off.X), MathF.Round(off.Y));
            // Below their middle puffs are flat.
            Vector2 shaped = off.Y > 0 ? off with { Y = off.Y * 1.9f } : off;
            float inside = puff.Radius - shaped.Length();
            if (inside <= depth)
                continue;
            depth = inside;
            // Puffs are balls, so their shade has a round border.
            Vector2 side = off / puff.Radius;
            light = -0.30f * side.X - 0.72f * side.Y + 0.62f * MathF.Sqrt(MathF.Max(0, 1 - side.LengthSquared()));
        }
        return new Vector4(0.5f + Math.Clamp(depth / Reach, -1, 1) / 2, 0, 0, Math.Clamp(light, 0, 1));
    }
}
