using System.Numerics;
using Vellmarch.Art.World.Rig;
using Vellmarch.Engine;
using Vellmarch.Engine.World;
using Vellmarch.Skin.Solids;

namespace Vellmarch.Art.World.People;

/// <summary>Cairnfolk: living stone, and what grows on it.</summary>
public sealed partial class Tailor
{
    /// <param name="hewn">Built of blocks instead of grown.</param>
    public Tailor StoneBody(Color stone, Color moss, bool hewn = false)
    {
        Anatomy bones = body.Anatomy;
        int seed = 0;
        Add(Rock(0.25f, 0.16f, 0.19f).Move(0, 0.545f, -0.010f).Tie(Bone.Chest));
        Add(Rock(0.19f, 0.11f, 0.155f).Move(0, 0.385f, 0).Tie(Bone.Hips));
        Pair(Rock(0.105f, 0.095f, 0.105f).Move(bones[Bone.UpperArmR] + new Vector3(0.020f, 0.030f, 0)).Tie(Bone.UpperArmR));
        Pair(Rock(0.075f, 0.070f, 0.075f).Move(Vector3.Lerp(bones[Bone.UpperArmR], bones[Bone.ForearmR], 0.75f)).Tie(Bone.UpperArmR));
        Pair(Rock(0.098f, 0.105f, 0.098f).Turn(0, 0, 48).Move(Vector3.Lerp(bones[Bone.ForearmR], bones[Bone.HandR], 0.55f))
            .Tie(Bone.ForearmR));
        Pair(Rock(0.085f, 0.078f, 0.090f).Turn(0, 0, 48).Move(bones[Bone.GripR]).Tie(Bone.HandR));
        Pair(Rock(0.085f, 0.095f, 0.090f).Move(Vector3.Lerp(bones[Bone.ThighR], bones[Bone.ShinR], 0.55f) + new Vector3(0.028f, 0, 0))
            .Tie(Bone.ThighR));
        return Pair(Rock(0.095f, 0.080f, 0.125f).Move(bones[Bone.FootR] + new Vector3(0.030f, 0.010f, 0.020f))
            .Bend(p => p with { Y = MathF.Max(p.Y, 0) }).Tie(Bone.FootR));

        // Corners shifted by chance; moss where rain would stay.
        Solid Rock(float wide, float high, float deep)
        {
            int salt = ++seed;
            Solid rock = hewn ? Form.Box(wide * 1.9f, high * 1.9f, deep * 1.9f, MathF.Min(wide, high) * 0.34f)
                : Form.Ball(wide, high, deep, 6, 9);
            return rock.Bend(p =>
                p * (0.91f + 0.18f * Noise.Chance((int)MathF.Round(p.X * 70), (int)MathF.Round(p.Y * 70 + p.Z * 50), salt)))
                .PaintFaces(p => p.Y > high * 0.56f ? moss
                    : stone.Darker(0.20f * Noise.Chance((int)(p.X * 90), (int)(p.Y * 90 + p.Z * 70), salt))).Smooth(hewn ? 24 : 34);
        }
    }

    /// <summary>Flowers where hair would be.</summary>
    public Tailor FlowerCrown(Color petals, Color leaf, int seed)
    {
        Cover(0.30f);
        const int Count = 24;
        for (int i = 0; i < Count; i++)
        {
            float up = 30 + 56 * MathF.Sqrt(i / (Count - 1f)), around = i * 137.5f + seed;
            clothes.Add(Blossom(i % 4 == 3 ? leaf : petals, i % 4 == 3 ? leaf.Lighter(0.2f) : Hue.Amber,
                0.052f + 0.018f * Noise.Chance(i, seed)).Turn(90 - up, 0, 0).Turn(0, around, 0).Move(Skull.At(around, up, 0.10f))
                .Tie(Bone.Head));
        }
        return this;
    }

    public Tailor ShoulderFlowers(Color petals, Color leaf)
    {
        for (int i = 0; i < 7; i++)
        {
            Vector3 place = body.Anatomy[Bone.UpperArmR] + new Vector3(0.05f * (Noise.Chance(i, 1) - 0.3f), 0.115f,
                0.14f * (Noise.Chance(i, 2) - 0.5f));
            Pair(Blossom(i % 3 == 0 ? leaf : petals, Hue.Cream, 0.040f).Move(place).Tie(Bone.UpperArmR));
        }
        return this;
    }

    /// <summary>Five petals that open upwards.</summary>
    private static Solid Blossom(Paint petals, Paint middle, float size)
    {
        Solid blossom = new();
        for (int i = 0; i < 5; i++)
            blossom.Add(Form.Ball(size * 0.42f, size * 0.16f, size * 0.55f, 4, 6).Move(0, 0, size * 0.55f).Turn(-24, i * 72, 0)
                .Paint(petals));
        return blossom.Add(Form.Ball(size * 0.26f, 4, 6).Move(0, size * 0.10f, 0).Paint(middle)).Outline(0.6f);
    }

    public Tailor LinenSash(Paint linen)
    {
        Cut[] cuts = new Cut[12];
        Vector3[] path = [new(-0.20f, 0.640f, 0.02f), new(-0.15f, 0.640f, 0.13f), new(0, 0.545f, 0.200f), new(0.16f, 0.430f, 0.135f),
            new(0.195f, 0.385f, 0), new(0.13f, 0.420f, -0.145f), new(0, 0.540f, -0.205f), new(-0.15f, 0.640f, -0.12f),
            new(-0.20f, 0.640f, 0.02f)];
        for (int i = 0; i < cuts.Length; i++)
            cuts[i] = new Cut(Curve.Along(path, i / 11f), 0.012f, 0.044f);
        return Add(Form.Tube(5, Vector3.UnitZ, cuts).Paint(linen).Tie(Ties.Along(body.Anatomy, 0.05f, Bone.Hips, Bone.Spine, Bone.Chest)));
    }

    /// <summary>A hollow in the chest that sounds like a drum.</summary>
    public Tailor ChestDrum() => Add(new Solid()
        .Add(Form.Loft(12, Vector3.UnitX, new Cut(new(0, 0, 0), 0.118f, 0.112f), new Cut(new(0, 0, 0.028f), 0.108f, 0.102f))
            .Paint(Hue.Wood))
        .Add(Form.Loft(12, Vector3.UnitX, new Cut(new(0, 0, 0.020f), 0.092f, 0.086f), new Cut(new(0, 0, 0.036f), 0.088f, 0.082f))
            .Paint(Hue.Cream)).Move(0, 0.535f, 0.160f).Tie(Bone.Chest));

    /// <summary>A small bridge with railings in place of the back.</summary>
    public Tailor Bridge(Color stone)
    {
        Solid bridge = new();
        const int Blocks = 7;
        for (int i = 0; i < Blocks; i++)
        {
            float t = (i - (Blocks - 1) / 2f) / Blocks, arc = 0.150f * (1 - 4 * t * t);
            bridge.Add(Form.Box(0.082f, 0.085f, 0.22f, 0.014f).Turn(0, 0, -t * 58).Move(t * 0.62f, arc, 0)
                .Paint(stone.Lighter(0.12f).Darker(0.18f * (i % 2))));
            foreach (int side in (ReadOnlySpan<int>)[1, -1])
                bridge.Add(Form.Box(0.030f, 0.085f, 0.028f, 0.006f).Turn(0, 0, -t * 40).Move(t * 0.64f, arc + 0.075f, side * 0.088f)
                    .Paint(Hue.Leather));
        }
        foreach (int side in (ReadOnlySpan<int>)[1, -1])
            bridge.Add(Form.Loft(5, Vector3.UnitZ, Cut.Round(-0.28f, 0.115f, side * 0.088f, 0.012f),
                Cut.Round(-0.14f, 0.230f, side * 0.088f, 0.012f), Cut.Round(0, 0.265f, side * 0.088f, 0.012f),
                Cut.Round(0.14f, 0.230f, side * 0.088f, 0.012f), Cut.Round(0.28f, 0.115f, side * 0.088f, 0.012f)).Paint(Hue.Leather));
        return Add(bridge.Move(0, 0.620f, -0.180f).Tie(Bone.Chest));
    }

    public Tailor SignpostPin()
    {
        Solid sign = new Solid().Add(Form.Box(0.030f, 0.34f, 0.030f, 0.006f).Paint(Hue.Leather))
            .Add(Form.Slab(Vector2.Zero, 0.028f, 0.024f, new(-0.085f, -0.030f), new(0.075f, -0.030f), new(0.125f, 0), new(0.075f, 0.030f),
                new(-0.085f, 0.030f)).Move(0.02f, 0.12f, 0.020f).Paint(Hue.Wood));
        return Add(sign.Turn(0, 0, -32).Move(-0.12f, 0.60f, 0.165f).Tie(Bone.Chest));
    }
}
