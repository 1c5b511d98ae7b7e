using System.Numerics;
using Vellmarch.Art.World.Painting;
using Vellmarch.Art.World.People;
using Vellmarch.Art.World.Rig;
using Vellmarch.Engine;
using Vellmarch.Engine.World;
using Vellmarch.Skin.Solids;

namespace Vellmarch.Art.World.Creatures;

/// <summary>A whole hill, sitting up, with an orchard on it and three chimneys behind the ear.</summary>
internal static class Shoulder
{
    private static readonly Anatomy Bones = new((Bone.Hips, 0, 0, 0), (Bone.Spine, 0, 0.400f, 0), (Bone.Chest, 0, 0.800f, 0),
        (Bone.Neck, 0, 1.350f, 0.060f), (Bone.Head, 0, 1.420f, 0.100f), (Bone.Jaw, 0, 1.500f, 0.300f),
        (Bone.UpperArmR, 0.900f, 1.120f, 0), (Bone.ForearmR, 1.320f, 0.700f, 0.260f), (Bone.HandR, 1.160f, 0.260f, 0.760f));

    private static readonly Color Earth = Color.Hex("9B7B70"), Grass = Color.Hex("84B653"), Rock = Color.Hex("B7AEC0");

    public static Figure Make()
    {
        Func<Vector3, Bytes4> trunk = Ties.Along(Bones, 0.18f, Bone.Hips, Bone.Spine, Bone.Chest, Bone.Neck);
        Solid hill = new Solid()
            .Add(Turf(Form.Tower(20, Cut.At(-0.300f, 1.30f, 1.22f), Cut.At(0.050f, 1.220f, 1.100f), Cut.At(0.300f, 1.100f, 0.930f),
                Cut.At(0.550f, 1.060f, 0.840f), Cut.At(0.850f, 1.040f, 0.760f), Cut.At(1.150f, 0.940f, 0.660f),
                Cut.At(1.350f, 0.660f, 0.500f),
                Cut.At(1.500f, 0.360f, 0.320f)), 0.95f, 1).Tie(trunk))
            .Add(Skull.Face(Form.Ball(0.620f, 0.560f, 0.560f, 12, 18).Move(0, 1.900f, 0.180f)
                .Paint(p => Rock.Lighter(0.12f * Curve.Between(1.6f, 2.2f, p.Y))), new Vector3(0, 1.850f, 0.180f), 1.120f).Tie(Bone.Head))
            .Add(Turf(Form.Tower(18, Cut.At(2.060f, 0.56f, 0.50f), Cut.At(2.080f, 0.650f, 0.590f), Cut.At(2.220f, 0.620f, 0.570f),
                Cut.At(2.400f, 0.430f, 0.400f), Cut.At(2.480f, 0.180f, 0.160f), Cut.At(2.490f, 0, 0)).Move(0, 0, 0.120f)
                .Bend(p => p with { Y = p.Y + 0.18f * MathF.Max(0, -p.Z + 0.1f) * -1.6f }), 0, 2).Tie(Bone.Head));
        // Hair of long grass.
        for (int i = 0; i < 16; i++)
        {
            float around = Angles.Radians(Curve.Mix(62, 298, i / 15f));
            Vector3 root = new(MathF.Sin(around) * 0.600f, 2.060f - 0.14f * MathF.Max(0, -MathF.Cos(around)),
                MathF.Cos(around) * 0.540f + 0.140f);
            hill.Add(Parts.Tuft(root, root + new Vector3(MathF.Sin(around) * 0.10f, -0.380f - 0.10f * (i % 3), MathF.Cos(around) * 0.08f),
                0.120f).Paint(Grass.Darker(0.10f + 0.12f * (i % 2))).Tie(Bone.Head));
        }
        ReadOnlySpan<(Vector3 Place, float Size)> trees = [(new(0.230f, 2.400f, 0), 1.6f), (new(-0.300f, 2.340f, 0.080f), 1.4f),
            (new(-0.020f, 2.400f, 0.260f), 1.2f), (new(-0.060f, 2.400f, -0.220f), 1.5f)];
        for (int i = 0; i < trees.Length; i++)
            hill.Add(AppleTree(i).Scale(trees[i].Size).Move(trees[i].Place).Tie(Bone.Head));
        ReadOnlySpan<(Vector3 Place, float Size)> more = [(new(0.700f, 1.300f, -0.150f), 1.7f), (new(-0.800f, 1.290f, -0.080f), 1.8f),
            (new(-0.520f, 1.340f, -0.330f), 1.3f), (new(0.460f, 1.340f, -0.380f), 1.4f)];
        for (int i = 0; i < more.Length; i++)
            hill.Add(AppleTree(i + 7).Scale(more[i].Size).Move(more[i].Place).Tie(Bone.Chest));
        for (int i = 0; i < 3; i++)
        {
            // Chimneys behind the ear.
            Vector3 place = new(0.690f, 2.020f + 0.05f * i, 0.160f - 0.190f * i);
            hill.Add(new Solid()
                .Add(Form.Tower(8, Cut.At(-0.050f, 0.050f, 0.050f), Cut.At(0.150f, 0.044f, 0.044f), Cut.At(0.152f, 0.060f, 0.060f),
                    Cut.At(0.185f, 0.060f, 0.060f), Cut.At(0.185f, 0.036f, 0.036f), Cut.At(0.150f, 0.03f, 0.03f))
                    .Paint(Color.Hex("C4594A")))
                .Add(Form.Ball(0.050f + 0.012f * i, 5, 8).Move(0.020f, 0.270f, 0).Paint(new Paint(Hue.Cream, Glow: 0.2f)))
                .Add(Form.Ball(0.070f, 5, 8).Move(0.070f, 0.380f + 0.02f * i, -0.020f).Paint(new Paint(Hue.Cream, Glow: 0.2f))).Scale(1.35f)
                .Turn(0, 0, -20).Move(place).Tie(Bone.Head));
        }
        hill.AddPair(Arm()).AddPair(Form.Ball(0.130f, 0.180f, 0.120f, 6, 9).Rough(0.03f, 4).Move(0.610f, 1.830f, 0.180f)
            .Paint(Rock.Darker(0.08f)).Tie(Bone.Head));
        for (int i = 0; i < 15; i++)
        {
            // The ground that broke when it sat up.
            (float sin, float cos) = MathF.SinCos(MathF.Tau * i / 15);
            float size = 0.130f + 0.130f * Noise.Chance(i, 41);
            hill.Add(Form.Ball(size, size * 0.8f, size, 4, 7).Rough(0.06f, i).Move(sin * 1.140f, size * 0.3f, cos * 1.040f)
                .PaintFaces(p => p.Y > size * 0.75f ? Grass : i % 3 == 0 ? Rock : Earth.Darker(0.15f)).Smooth(25).Tie(Bone.Root));
        }
        return new Figure(hill, Bones) { Face = FaceKind.Sleepy, Eyes = Hue.Amber };
    }

    private static Solid Turf(Solid solid, float from, int seed) => solid.Rough(0.11f, seed).PaintFaces(p =>
        p.Y + 0.16f * Noise.Chance((int)(p.X * 9), (int)(p.Z * 9), seed) > from
        ? Grass.Darker(0.20f * Noise.Chance((int)(p.X * 7), (int)(p.Z * 7), 3))
        : Earth.Darker(0.22f * Noise.Chance((int)(p.X * 6), (int)(p.Y * 9), 5))).Smooth(28);

    private static Solid Arm()
    {
        Vector3 shoulder = Bones[Bone.UpperArmR], elbow = Bones[Bone.ForearmR], wrist = Bones[Bone.HandR];
        Solid arm = new Solid()
            .Add(Turf(Form.Ball(0.420f, 0.350f, 0.400f, 7, 11).Move(shoulder + new Vector3(-0.020f, 0.020f, 0)), 1.12f, 11)
                .Tie(Bone.UpperArmR))
            .Add(Turf(Form.Loft(10, Vector3.UnitZ, new Cut(shoulder, 0.240f, 0.240f),
                new Cut(Vector3.Lerp(shoulder, elbow, 0.6f), 0.290f, 0.290f),
                new Cut(elbow + new Vector3(0.050f, -0.050f, 0), 0.230f, 0.230f)), 1.05f, 12).Tie(Bone.UpperArmR))
            .Add(Turf(Form.Loft(10, Vector3.UnitX, new Cut(elbow, 0.240f, 0.240f),
                new Cut(Vector3.Lerp(elbow, wrist, 0.5f), 0.270f, 0.260f), new Cut(wrist, 0.200f, 0.200f)), 0.68f, 13).Tie(Bone.ForearmR));
        ReadOnlySpan<Vector3> stones = [new(0, 0, 0.060f), new(0.170f, -0.060f, 0.190f), new(0.020f, -0.070f, 0.250f),
            new(-0.140f, -0.060f, 0.180f), new(-0.190f, 0.010f, 0.020f)];
        for (int i = 0; i < stones.Length; i++)
        {
            float size = i == 0 ? 0.280f : 0.130f;
            arm.Add(Form.Ball(size, size * 0.82f, size, 5, 8).Rough(0.05f, i + 20).Move(wrist + stones[i])
                .PaintFaces(p => Rock.Darker(0.20f * Noise.Chance((int)(p.X * 9), (int)(p.Z * 9), 6))).Smooth(25).Tie(Bone.HandR));
        }
        return arm;
    }

    private static Solid AppleTree(int seed)
    {
        Solid tree = new Solid().Add(Form.Tower(6, Cut.At(-0.050f, 0.034f, 0.034f), Cut.At(0.140f, 0.022f, 0.022f)).Paint(Hue.DarkLeather))
            .Add(Form.Ball(0.140f, 0.125f, 0.140f, 5, 8).Rough(0.03f, seed).Move(0, 0.230f, 0)
                .PaintFaces(p => Color.Hex("5E9B48").Lighter(0.25f * Curve.Between(0.2f, 0.34f, p.Y))
                    .Darker(0.15f * Noise.Chance((int)(p.X * 40), (int)(p.Z * 40), seed))).Smooth(25));
        for (int i = 0; i < 5; i++)
        {
            (float sin, float cos) = MathF.SinCos(i * 1.26f + seed);
            tree.Add(Form.Ball(0.024f, 4, 6).Move(sin * 0.125f, 0.200f + 0.035f * (i % 3), cos * 0.125f)
                .Paint(new Paint(Hue.Crimson, Gloss: 0.6f)).Outline(0.6f));
        }
        return tree;
    }
}
