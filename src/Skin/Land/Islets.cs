using System.Numerics;
using Vellmarch.Engine;
using Vellmarch.Engine.World;
using Vellmarch.Skin.Land.Props;
using Vellmarch.Skin.Solids;

namespace Vellmarch.Skin.Land;

/// <summary>Small islands that float around the map, half lost in the haze. They give the empty sky its depth.</summary>
internal static class Islets
{
    private const int Count = 7;

    public static Solid Make(MapPlan plan)
    {
        Solid islets = new();
        Vector3 middle = new(plan.Width / 2f, 0.5f, plan.Depth / 2f);
        for (int i = 0; i < Count; i++)
        {
            float around = 360f * (i + 0.5f * Noise.Chance(i, 71)) / Count, far = middle.Length() + 2.2f + 4.5f * Noise.Chance(i, 72);
            Vector3 place = middle + Vector3.Transform(new Vector3(0, 0, far), Angles.FromDegrees(0, around, 0));
            islets.Add(Islet(plan.Region, i).Move(place with { Y = -0.5f - 1.1f * Noise.Chance(i, 73) }));
        }
        return islets;
    }

    private static Solid Islet(Region region, int seed)
    {
        Tile grass = region.Ground;
        float size = 0.8f + 0.9f * Noise.Chance(seed, 74);
        Solid rock = Form.Tower(11, Cut.At(-1.5f * size, 0, 0), Cut.At(-0.9f * size, 0.34f * size, 0.30f * size),
            Cut.At(-0.35f * size, 0.74f * size, 0.70f * size), Cut.At(-0.12f, 0.96f * size, 0.92f * size),
            Cut.At(0.02f, size, 0.96f * size), Cut.At(0.06f, 0.90f * size, 0.86f * size))
            .Bend(p =>
            {
                float chip = 0.80f + 0.40f * Noise.Soft(MathF.Atan2(p.X, p.Z) * 1.6f, p.Y * 2, seed);
                return new Vector3(p.X * chip, p.Y, p.Z * chip);
            })
            .PaintFaces(p => p.Y > -0.08f ? grass.Light : grass.Side.Darker(0.3f * Noise.Chance((int)(p.X * 9), (int)(p.Y * 9), seed)));
        Solid islet = new Solid().Add(rock.Smooth(30));
        for (int i = 0; i < 2; i++)
        {
            float angle = MathF.Tau * Noise.Chance(seed, i, 75), away = 0.5f * size * Noise.Chance(seed, i, 76);
            islet.Add(Trees.Make(region.Trees[0], seed + i).Scale(0.6f).Move(MathF.Sin(angle) * away, 0.05f, MathF.Cos(angle) * away));
        }
        return islet.Outline(0);
    }
}
