using System.Numerics;
using Vellmarch.Art.World.People;
using Vellmarch.Art.World.Rig;
using Vellmarch.Engine;
using Vellmarch.Engine.World;
using Vellmarch.Skin.Solids;

namespace Vellmarch.Art.World.Creatures;

/// <summary>A well that walks on the legs of a frog.</summary>
internal static class OldWell
{
    public static readonly Anatomy Bones = new((Bone.Hips, 0, 0.950f, 0), (Bone.Head, 0, 2.080f, 0), (Bone.Tail, 1.080f, 2.200f, 0.100f),
        (Bone.ThighR, 0.620f, 0.920f, -0.050f), (Bone.ShinR, 1.180f, 1.080f, 0.420f),
        (Bone.FootR, 1.020f, 0.170f, -0.020f));

    public static Figure Make()
    {
        Color stone = Color.Hex("B4AAC0"), moss = Color.Hex("86B24F"), frog = Color.Hex("6FAE62");
        Solid well = new Solid()
            .Add(Form.Tower(16, Cut.At(0.700f, 0.50f, 0.50f), Cut.At(0.760f, 0.720f, 0.720f), Cut.At(1.500f, 0.740f, 0.740f),
                Cut.At(1.500f, 0.660f, 0.660f), Cut.At(1.380f, 0.640f, 0.640f), Cut.At(1.360f, 0, 0)).Paint(stone.Darker(0.4f)));
        for (int row = 0; row < 4; row++)
        {
            const int Count = 13;
            for (int i = 0; i < Count; i++)
            {
                float wide = 0.335f + 0.02f * Noise.Chance(i, row, 1), high = 0.185f, around = 360f * (i + row % 2 * 0.5f) / Count;
                well.Add(Form.Box(wide, high, 0.150f, 0.035f).Rough(0.020f, i + row)
                    .Move(0, 0.800f + row * 0.198f, 0.760f + 0.02f * (row == 3 ? 1 : 0)).Turn(0, around, 0)
                    .PaintFaces(p => p.Y > 0.888f + row * 0.198f && Noise.Chance(i, row, 3) > 0.4f ? moss
                        : stone.Darker(0.24f * Noise.Chance(i, row, 2))).Smooth(25));
            }
        }
        well.Add(Form.Tower(14, Cut.At(1.400f, 0, 0), Cut.At(1.440f, 0.640f, 0.640f)).Paint(new Paint(Color.Hex("3E6E92"), Gloss: 1))
            .Outline(0))
            // Eyes that look over the rim.
            .AddPair(Form.Ball(0.215f, 0.220f, 0.200f, 8, 12).Move(0.285f, 1.600f, 0.420f).Paint(frog))
            .AddPair(Form.Ball(0.160f, 0.165f, 0.080f, 7, 12).Turn(0, 10, 0).Move(0.300f, 1.630f, 0.560f)
                .Paint(new Paint(Color.Hex("FFD95C"), Gloss: 1, Glow: 0.3f)).Outline(0.5f))
            .AddPair(Form.Box(0.190f, 0.050f, 0.040f, 0.015f).Turn(0, 10, 0).Move(0.312f, 1.625f, 0.632f).Paint(Hue.Ink).Outline(0))
            .AddPair(Form.Box(0.090f, 0.760f, 0.090f, 0.014f).Move(0.640f, 1.820f, 0).Paint(Hue.Wood))
            .Add(Form.Tower(8, Cut.At(-0.800f, 0.045f, 0.045f), Cut.At(1.120f, 0.045f, 0.045f)).Turn(0, 0, -90).Move(0, 2.130f, 0.100f)
                .Paint(Hue.DarkLeather))
            .Tie(Bone.Hips)
            .Add(Roof().Tie(Bone.Head)).Add(Bucket().Tie(Bone.Tail))
            .AddPair(FrogLeg(frog, Color.Hex("EBDD98")));
        return new Figure(well, Bones);
    }

    /// <summary>The little roof, tilted back like a hat.</summary>
    private static Solid Roof()
    {
        Solid roof = new();
        foreach (int side in (ReadOnlySpan<int>)[1, -1])
        {
            for (int row = 0; row < 4; row++)
            {
                for (int i = 0; i < 6; i++)
                {
                    float z = -0.75f + 0.30f * i + (row % 2 == 0 ? 0 : 0.08f), down = 0.10f + row * 0.225f;
                    roof.Add(Form.Box(0.290f, 0.050f, 0.285f, 0.018f).Turn(0, 0, -side * 33)
                        .Move(side * down * 0.86f, 2.700f - down * 0.56f + row * -0.012f, z)
                        .Paint(Color.Hex("C4594A").Darker(0.26f * Noise.Chance(i, row, side + 5))
                            .Lighter(0.12f * Noise.Chance(i, row, side + 8))));
                }
            }
        }
        return roof.Add(Form.Loft(6, Vector3.UnitX, Cut.Round(0, 2.735f, -0.93f, 0.055f), Cut.Round(0, 2.735f, 0.93f, 0.055f))
            .Paint(Hue.Wood))
            .Add(Form.Slab(new Vector2(0, 2.4f), 0.05f, 0.03f, new(-0.70f, 2.26f), new(0.70f, 2.26f), new(0.06f, 2.68f), new(-0.06f, 2.68f))
                .Move(0, 0, 0.72f).Paint(Hue.Wood))
            .Add(Form.Slab(new Vector2(0, 2.4f), 0.05f, 0.03f, new(-0.70f, 2.26f), new(0.70f, 2.26f), new(0.06f, 2.68f), new(-0.06f, 2.68f))
                .Move(0, 0, -0.72f).Paint(Hue.Wood))
            .Bend(p => p with { Z = p.Z * 0.86f }).Turn(-5, 0, 0).Move(0, 0, 0.18f);
    }

    private static Solid Bucket() => new Solid().Add(Form.Tower(5, Cut.At(-0.560f, 0.018f, 0.018f), Cut.At(0, 0.018f, 0.018f))
        .Paint(Color.Hex("E3C994")))
        .Add(Form.Tower(11, Cut.At(-0.990f, 0.10f, 0.10f), Cut.At(-0.980f, 0.145f, 0.145f), Cut.At(-0.680f, 0.190f, 0.190f),
            Cut.At(-0.680f, 0.150f, 0.150f), Cut.At(-0.760f, 0.14f, 0.14f), Cut.At(-0.762f, 0, 0)).Paint(Hue.Wood))
        .Add(Form.Ring(11, Cut.At(-0.905f, 0.14f, 0.14f), Cut.At(-0.900f, 0.172f, 0.172f), Cut.At(-0.860f, 0.178f, 0.178f),
            Cut.At(-0.855f, 0.14f, 0.14f)).Paint(Hue.DarkSteel))
        .Add(Form.Ring(11, Cut.At(-0.755f, 0.15f, 0.15f), Cut.At(-0.750f, 0.192f, 0.192f), Cut.At(-0.710f, 0.198f, 0.198f),
            Cut.At(-0.705f, 0.15f, 0.15f)).Paint(Hue.DarkSteel))
        .Add(Parts.Pipe(5, 8, _ => 0.016f, new(-0.180f, -0.690f, 0), new(-0.130f, -0.570f, 0), new(0, -0.540f, 0), new(0.130f, -0.570f, 0),
            new(0.180f, -0.690f, 0)).Paint(Hue.DarkSteel)).Move(Bones[Bone.Tail]);

    private static Solid FrogLeg(Color skin, Color belly)
    {
        Vector3 hip = Bones[Bone.ThighR], knee = Bones[Bone.ShinR], ankle = Bones[Bone.FootR];
        Paint Spotted(Vector3 p) => skin.Mix(belly, Curve.Between(0.05f, -0.25f, p.Z - 0.3f * p.Y + 0.1f) * 0.5f)
            .Darker(Noise.Chance((int)(p.X * 5), (int)(p.Y * 5), (int)(p.Z * 5)) > 0.8f ? 0.3f : 0);
        Solid leg = new Solid()
            .Add(Form.Limb(10, new Cut(hip, 0.270f, 0.270f), new Cut(Vector3.Lerp(hip, knee, 0.5f), 0.290f, 0.300f),
                new Cut(knee, 0.170f, 0.170f)).Paint(Spotted).Tie(Bone.ThighR))
            .Add(Form.Limb(10, new Cut(knee, 0.165f, 0.165f), new Cut(Vector3.Lerp(knee, ankle, 0.4f), 0.170f, 0.190f),
                new Cut(ankle, 0.095f, 0.095f)).Paint(Spotted).Tie(Ties.Along(Bones, 0.10f, Bone.ThighR, Bone.ShinR, Bone.FootR)))
            .Add(Form.Ball(0.200f, 0.090f, 0.250f, 6, 10).Move(ankle + new Vector3(0.020f, -0.080f, 0.130f)).Paint(skin).Tie(Bone.FootR));
        foreach (float turn in (ReadOnlySpan<float>)[-30, 2, 34])
        {
            (float sin, float cos) = MathF.SinCos(Angles.Radians(turn));
            Vector3 root = ankle + new Vector3(0.020f + sin * 0.12f, -0.090f, 0.180f), tip = root + new Vector3(sin, 0, cos) * 0.330f;
            leg.Add(Form.Limb(7, new Cut(root, 0.065f, 0.050f), new Cut(tip, 0.045f, 0.036f)).Paint(skin.Darker(0.08f)).Tie(Bone.FootR))
                .Add(Form.Ball(0.085f, 0.055f, 0.085f, 5, 8).Move(tip).Paint(belly).Tie(Bone.FootR));
        }
        return leg;
    }
}
