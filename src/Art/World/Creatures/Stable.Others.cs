using System.Numerics;
using Vellmarch.Art.World.Painting;
using Vellmarch.Art.World.People;
using Vellmarch.Art.World.Rig;
using Vellmarch.Engine;
using Vellmarch.Engine.World;
using Vellmarch.Skin.Solids;

namespace Vellmarch.Art.World.Creatures;

/// <summary>Mounts other than horses.</summary>
public static partial class Stable
{
    public static readonly Anatomy BirdBones = new((Bone.Hips, 0, 0.600f, -0.060f), (Bone.Spine, 0, 0.620f, 0),
        (Bone.Chest, 0, 0.640f, 0.120f), (Bone.Neck, 0, 0.740f, 0.260f), (Bone.Head, 0, 1.120f, 0.330f), (Bone.Jaw, 0, 1.150f, 0.440f),
        (Bone.WingR, 0.205f, 0.740f, 0.090f), (Bone.WingTipR, 0.250f, 0.640f, -0.180f), (Bone.ThighR, 0.120f, 0.480f, -0.060f),
        (Bone.ShinR, 0.130f, 0.300f, 0.060f), (Bone.FootR, 0.130f, 0.050f, -0.050f), (Bone.Tail, 0, 0.660f, -0.360f),
        (Bone.Saddle, 0, 0.860f, -0.050f));

    /// <summary>A ram with wool like smoke and glowing horns.</summary>
    private static Figure Ram()
    {
        Color wool = Color.Hex("453C58"), face = Color.Hex("332B45"), horn = HornHue.Painted;
        Solid ram = new Solid()
            .Add(Form.Loft(12, Vector3.UnitX, new Cut(new(0, 0.520f, -0.440f), 0.10f, 0.10f),
                new Cut(new(0, 0.520f, -0.360f), 0.190f, 0.185f), new Cut(new(0, 0.525f, -0.100f), 0.215f, 0.205f),
                new Cut(new(0, 0.540f, 0.180f), 0.210f, 0.205f),
                new Cut(new(0, 0.640f, 0.330f), 0.160f, 0.160f), new Cut(new(0, 0.800f, 0.380f), 0.10f, 0.10f)).Paint(wool).Tie(Trunk));
        for (int i = 0; i < 46; i++)
        {
            float z = Curve.Mix(-0.400f, 0.260f, Noise.Chance(i, 61)), around = Angles.Radians(i * 137.5f);
            if (MathF.Cos(around) < -0.55f || (MathF.Cos(around) > 0.72f && z is > -0.24f and < 0.16f))
                continue;
            ram.Add(Form.Ball(0.066f + 0.030f * Noise.Chance(i, 62), 4, 7)
                .Move(MathF.Sin(around) * 0.205f, 0.525f + MathF.Cos(around) * 0.195f + 0.25f * MathF.Max(0, z - 0.1f), z)
                .Paint(wool.Lighter(0.10f * Noise.Chance(i, 63))).Outline(0.7f).Tie(Trunk));
        }
        ram.Add(Form.Loft(11, Vector3.UnitX, new Cut(new(0, 0.960f, 0.290f), 0.08f, 0.07f),
            new Cut(new(0, 0.945f, 0.340f), 0.135f, 0.125f), new Cut(new(0, 0.900f, 0.440f), 0.128f, 0.118f),
            new Cut(new(0, 0.820f, 0.540f), 0.090f, 0.085f), new Cut(new(0, 0.770f, 0.610f), 0.070f, 0.060f),
            new Cut(new(0, 0.755f, 0.635f), 0.04f, 0.035f)).Paint(face).Tie(Bone.Head))
            .AddPair(Form.Ball(0.018f, 0.038f, 0.032f, 6, 9).Turn(0, -34, 0).Move(0.112f, 0.925f, 0.480f)
                .Paint(new Paint(Hue.Amber, Gloss: 1, Glow: 0.6f)).Outline(0.5f).Tie(Bone.Head))
            .AddPair(Form.Box(0.010f, 0.014f, 0.044f, 0.003f).Turn(0, -34, 0).Move(0.128f, 0.925f, 0.490f).Paint(Hue.Ink).Outline(0)
                .Tie(Bone.Head))
            .AddPair(Form.Ball(0.016f, 0.010f, 0.012f, 4, 6).Move(0.030f, 0.790f, 0.622f).Paint(Color.Hex("8A6C86")).Outline(0)
                .Tie(Bone.Head)).AddPair(Parts.Leg(HorseBones, Bone.UpperArmR, 0.072f, 0.042f, wool, face))
            .AddPair(Parts.Leg(HorseBones, Bone.ThighR, 0.092f, 0.044f, wool, face))
            .AddPair(Curl().PaintFaces(p => Glowing(p)).Smooth(Form.RoundCrease).Tie(Bone.Head))
            .Add(Form.Ball(0.120f, 0.070f, 0.100f, 5, 9).Move(0, 1.020f, 0.370f).Paint(wool.Lighter(0.08f)).Tie(Bone.Head))
            .Add(Form.Ball(0.060f, 0.090f, 0.060f, 5, 8).Move(0, 0.560f, -0.470f).Paint(wool).Tie(Bone.Tail));
        return new Figure(ram.Add(Tack(Hue.Crimson).Scale(1.10f, 1.03f, 1).Move(0, -0.005f, 0).Tie(Bone.Spine)),
            HorseBones) { Face = FaceKind.Critter };

        Paint Glowing(Vector3 p) => new(horn.Mix(Color.Hex("FFE07A"), Curve.Between(0.27f, 0.36f, p.X)),
            Glow: Curve.Between(0.26f, 0.36f, p.X));

        static Solid Curl()
        {
            const int Steps = 15;
            Cut[] cuts = new Cut[Steps + 1];
            for (int i = 0; i <= Steps; i++)
            {
                float t = (float)i / Steps, angle = Angles.Radians(80 - 420 * t), radius = 0.150f - 0.060f * t,
                    thick = Curve.Mix(0.066f, 0.010f, t);
                cuts[i] = new Cut(new Vector3(0.130f + 0.230f * t * t, 0.960f + radius * MathF.Sin(angle),
                    0.330f - radius * MathF.Cos(angle)), thick, thick);
            }
            return Form.Loft(8, Vector3.UnitX, cuts);
        }
    }

    /// <summary>A marsh hog with a straw hat.</summary>
    private static Figure Hog()
    {
        Color hide = Color.Hex("B98A76"), dark = Color.Hex("7D5A55"), weed = Color.Hex("8CC152");
        Paint Coat(Vector3 p) => hide.Lighter(0.12f * Curve.Between(0.5f, 0.7f, p.Y)).Mix(dark, 0.8f * Curve.Between(0.40f, 0.30f, p.Y));
        Solid hog = new Solid()
            .Add(Form.Loft(14, Vector3.UnitX, new Cut(new(0, 0.480f, -0.460f), 0.10f, 0.10f),
                new Cut(new(0, 0.480f, -0.390f), 0.205f, 0.200f), new Cut(new(0, 0.490f, -0.160f), 0.250f, 0.232f),
                new Cut(new(0, 0.500f, 0.120f), 0.245f, 0.228f), new Cut(new(0, 0.530f, 0.290f), 0.190f, 0.185f),
                new Cut(new(0, 0.560f, 0.340f), 0.10f, 0.10f)).Paint(Coat).Tie(Trunk))
            .Add(Form.Loft(13, Vector3.UnitX, new Cut(new(0, 0.640f, 0.250f), 0.10f, 0.09f),
                new Cut(new(0, 0.640f, 0.310f), 0.185f, 0.170f), new Cut(new(0, 0.620f, 0.430f), 0.175f, 0.160f),
                new Cut(new(0, 0.570f, 0.540f), 0.110f, 0.100f), new Cut(new(0, 0.545f, 0.640f), 0.086f, 0.076f),
                new Cut(new(0, 0.545f, 0.650f), 0.05f, 0.04f))
                .PaintFaces(p => p.Z > 0.632f ? Color.Hex("F0A99A") : Coat(p)).Tie(Bone.Neck))
                .AddPair(Form.Ball(0.013f, 0.020f, 0.010f, 5, 7).Move(0.032f, 0.548f, 0.650f).Paint(dark).Outline(0).Tie(Bone.Neck))
            .AddPair(Form.Ball(0.016f, 0.034f, 0.028f, 6, 9).Turn(0, -50, 0).Move(0.118f, 0.665f, 0.512f)
                .Paint(new Paint(Hue.Ink, Gloss: 1)).Outline(0).Tie(Bone.Neck)).AddPair(Form.Ball(0.008f, 4, 6).Move(0.122f, 0.680f, 0.530f)
                    .Paint(new Paint(Hue.Cream, Glow: 0.8f)).Outline(0).Tie(Bone.Neck))
            .AddPair(Form.Slab(new Vector2(0, 0.06f), 0.040f, 0.010f, new(-0.062f, 0), new(0.062f, 0), new(0.056f, 0.080f),
                new(0.012f, 0.150f), new(-0.050f, 0.080f)).Turn(-14, 20, -74).Move(0.150f, 0.740f, 0.340f).Paint(dark).Tie(Bone.Neck))
            .AddPair(Parts.Pipe(7, 5, t => 0.024f * (1 - t * t), new(0.080f, 0.500f, 0.560f), new(0.130f, 0.520f, 0.600f),
                new(0.135f, 0.600f, 0.610f)).Paint(Hue.Cream).Tie(Bone.Neck))
            .AddPair(Parts.Leg(HorseBones, Bone.UpperArmR, 0.092f, 0.060f, dark, dark))
            .AddPair(Parts.Leg(HorseBones, Bone.ThighR, 0.104f, 0.060f, dark, dark));
        // A straw hat with a flower.
        Solid hat = new Solid()
            .Add(Form.Tower(14, Cut.At(-0.010f, 0.08f, 0.08f), Cut.At(-0.008f, 0.170f, 0.160f), Cut.At(0.006f, 0.168f, 0.158f),
                Cut.At(0.012f, 0.09f, 0.09f)).Paint(Color.Hex("F3D48A")))
            .Add(Form.Tower(12, Cut.At(0.004f, 0.095f, 0.090f), Cut.At(0.070f, 0.084f, 0.080f), Cut.At(0.095f, 0.05f, 0.05f),
                Cut.At(0.098f, 0, 0)).Paint(Color.Hex("F3D48A")))
            .Add(Form.Ring(12, Cut.At(0.006f, 0.08f, 0.08f), Cut.At(0.010f, 0.101f, 0.096f), Cut.At(0.030f, 0.098f, 0.093f),
                Cut.At(0.034f, 0.07f, 0.07f)).Paint(Hue.Moss)).Add(Form.Ball(0.034f, 0.034f, 0.020f, 5, 8).Move(0.030f, 0.030f, 0.095f)
                    .Paint(Hue.Rose));
        hog.Add(hat.Turn(16, 0, -6).Move(0.010f, 0.800f, 0.350f).Tie(Bone.Neck));
        Solid panniers = Cloth(Hue.Moss, Hue.Amber, 190, 1.28f).Move(0, 0.010f, 0)
            .Add(Form.Ball(0.130f, 0.040f, 0.160f, 5, 10).Move(0, 0.725f, -0.040f).Paint(Hue.Leather));
        foreach (int side in (ReadOnlySpan<int>)[1, -1])
        {
            panniers.Add(Form.Tower(9, Cut.At(-0.110f, 0.060f, 0.080f), Cut.At(0.090f, 0.090f, 0.115f), Cut.At(0.100f, 0.096f, 0.120f),
                Cut.At(0.115f, 0.090f, 0.112f), Cut.At(0.110f, 0.06f, 0.08f)).Move(side * 0.320f, 0.490f, -0.170f)
                .PaintFaces(p => (int)(p.Y * 42) % 2 == 0 ? Hue.Wood : Hue.Wood.Darker(0.2f)));
            for (int i = 0; i < 4; i++)
                panniers.Add(Form.Ball(0.044f, 5, 7).Move(side * (0.300f + 0.03f * (i % 2)), 0.615f, -0.235f + 0.044f * i)
                    .Paint(i switch { 0 => Hue.Crimson, 1 => weed, 2 => Hue.Amber, _ => Hue.Cream }));
        }
        return new Figure(hog.Add(panniers.Tie(Bone.Spine)), HorseBones) { Face = FaceKind.Critter };
    }

    /// <summary>A large bustard with an offended look.</summary>
    private static Figure Bustard()
    {
        Color feather = Color.Hex("B98558"), pale = Color.Hex("F4E2C0"), leg = Color.Hex("E9A34A");
        Func<Vector3, Bytes4> neck = Ties.Along(BirdBones, 0.08f, Bone.Chest, Bone.Neck, Bone.Head);
        Solid bird = new Solid()
            .Add(Form.Loft(13, Vector3.UnitX, new Cut(new(0, 0.680f, -0.420f), 0.04f, 0.04f),
                new Cut(new(0, 0.640f, -0.320f), 0.130f, 0.120f), new Cut(new(0, 0.600f, -0.130f), 0.210f, 0.205f),
                new Cut(new(0, 0.610f, 0.070f), 0.225f, 0.220f), new Cut(new(0, 0.660f, 0.240f), 0.165f, 0.165f),
                new Cut(new(0, 0.740f, 0.320f), 0.08f, 0.08f)).Paint(p => feather.Mix(pale, Curve.Between(0.56f, 0.44f, p.Y)))
                .Tie(Ties.Along(BirdBones, 0.08f, Bone.Hips, Bone.Spine, Bone.Chest)))
            .Add(Form.Loft(9, Vector3.UnitX, new Cut(new(0, 0.680f, 0.240f), 0.110f, 0.110f),
                new Cut(new(0, 0.820f, 0.320f), 0.070f, 0.072f), new Cut(new(0, 0.980f, 0.335f), 0.056f, 0.060f),
                new Cut(new(0, 1.120f, 0.340f), 0.060f, 0.060f)).Paint(pale).Tie(neck))
            .Add(Form.Ball(0.135f, 0.120f, 0.130f, 9, 13).Move(0, 1.180f, 0.350f)
                .Paint(p => pale.Mix(feather, Curve.Between(1.17f, 1.23f, p.Y))).Tie(Bone.Head))
            .Add(Form.Loft(8, Vector3.UnitX, new Cut(new(0, 1.165f, 0.440f), 0.056f, 0.040f),
                new Cut(new(0, 1.165f, 0.540f), 0.040f, 0.030f), new Cut(new(0, 1.125f, 0.620f), 0, 0)).Paint(leg).Tie(Bone.Head))
            .Add(Form.Loft(8, Vector3.UnitX, new Cut(new(0, 1.125f, 0.430f), 0.044f, 0.016f),
                new Cut(new(0, 1.115f, 0.545f), 0.014f, 0.010f)).Paint(leg.Darker(0.2f)).Tie(Bone.Jaw))
            .AddPair(Form.Ball(0.020f, 0.040f, 0.038f, 6, 10).Turn(0, -42, 0).Move(0.092f, 1.200f, 0.428f).Paint(Hue.Cream).Outline(0.5f)
                .Tie(Bone.Head)).AddPair(Form.Ball(0.012f, 0.018f, 0.016f, 5, 7).Turn(0, -42, 0).Move(0.104f, 1.192f, 0.444f).Paint(Hue.Ink)
                    .Outline(0).Tie(Bone.Head))
            // Slanted brows for the offended look.
            .AddPair(Form.Box(0.022f, 0.022f, 0.092f, 0.008f).Turn(24, -42, 0).Move(0.100f, 1.236f, 0.436f).Paint(Hue.DarkLeather)
                .Outline(0.5f).Tie(Bone.Head));
        for (int i = 0; i < 3; i++)
            bird.Add(Parts.Tuft(new(0, 1.270f, 0.330f - 0.030f * i), new(0.020f * (i - 1), 1.370f - 0.030f * i, 0.180f - 0.050f * i),
                0.030f).Paint(Hue.DarkLeather).Tie(Bone.Head));
        for (int i = 0; i < 10; i++)
        {
            (float sin, float cos) = MathF.SinCos(MathF.Tau * i / 10);
            bird.Add(Parts.Tuft(new(sin * 0.070f, 0.840f + cos * 0.020f, 0.300f + cos * 0.060f),
                new(sin * 0.150f, 0.720f, 0.320f + cos * 0.130f), 0.046f).Paint(i % 2 == 0 ? pale : feather.Darker(0.1f)).Tie(Bone.Neck));
        }
        for (int i = 0; i < 5; i++)
            bird.Add(Parts.Tuft(new((i - 2) * 0.040f, 0.680f, -0.340f), new((i - 2) * 0.120f, 0.850f - 0.02f * MathF.Abs(i - 2), -0.600f),
                0.062f).Paint(i % 2 == 0 ? feather : pale).Tie(Bone.Tail));
        for (int i = 0; i < 4; i++)
        {
            Vector3 root = new(0.215f, 0.730f - 0.020f * i, 0.110f - 0.030f * i);
            bird.AddPair(Parts.Tuft(root, root + new Vector3(0.040f, -0.060f - 0.050f * i, -0.330f + 0.050f * i), 0.066f)
                .Paint(feather.Darker(0.10f + 0.10f * (i % 2)))
                .Tie(p => Ties.Between(Bone.WingR, Bone.WingTipR, Curve.Between(-0.05f, -0.25f, p.Z))));
        }
        Vector3 hip = BirdBones[Bone.ThighR], knee = BirdBones[Bone.ShinR], foot = BirdBones[Bone.FootR];
        Solid stilt = new Solid().Add(Form.Limb(8, new Cut(hip, 0.090f, 0.105f), new Cut(knee, 0.040f, 0.040f)).Paint(feather))
            .Add(Form.Limb(7, new Cut(knee, 0.030f, 0.030f), new Cut(foot, 0.024f, 0.024f)).Paint(leg));
        foreach (float turn in (ReadOnlySpan<float>)[-32, 0, 32, 180])
        {
            (float sin, float cos) = MathF.SinCos(Angles.Radians(turn));
            float far = turn > 90 ? 0.060f : 0.130f;
            stilt.Add(Form.Limb(6, new Cut(foot - new Vector3(0, 0.025f, 0), 0.024f, 0.024f),
                new Cut(foot + new Vector3(sin * far, -0.032f, cos * far), 0.014f, 0.014f)).Paint(leg));
        }
        bird.AddPair(stilt.Tie(Ties.Along(BirdBones, 0.03f, Bone.ThighR, Bone.ShinR, Bone.FootR)));
        return new Figure(bird.Add(Tack(Hue.Amber).Scale(1.12f, 1, 0.9f).Move(0, 0.120f, 0.020f).Tie(Bone.Spine)),
            BirdBones) { Face = FaceKind.Critter };
    }
}
