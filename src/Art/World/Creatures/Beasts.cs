using System.Numerics;
using Vellmarch.Art.World.Painting;
using Vellmarch.Art.World.People;
using Vellmarch.Art.World.Rig;
using Vellmarch.Engine;
using Vellmarch.Engine.World;
using Vellmarch.Skin.Solids;

namespace Vellmarch.Art.World.Creatures;

/// <summary>Animals of hedges, ditches and kilns.</summary>
internal static class Beasts
{
    /// <summary>A wide, low boar with duckweed on its head.</summary>
    public static Figure DitchBoar()
    {
        Anatomy bones = new((Bone.Hips, 0, 0.330f, -0.160f), (Bone.Spine, 0, 0.350f, 0), (Bone.Chest, 0, 0.360f, 0.120f),
            (Bone.Neck, 0, 0.370f, 0.220f), (Bone.Head, 0, 0.370f, 0.280f), (Bone.Jaw, 0, 0.290f, 0.320f),
            (Bone.UpperArmR, 0.150f, 0.240f, 0.150f), (Bone.ForearmR, 0.152f, 0.140f, 0.155f), (Bone.HandR, 0.152f, 0.045f, 0.150f),
            (Bone.ThighR, 0.150f, 0.240f, -0.190f), (Bone.ShinR, 0.152f, 0.140f, -0.180f),
            (Bone.FootR, 0.152f, 0.045f, -0.200f), (Bone.Tail, 0, 0.420f, -0.360f), (Bone.TailEnd, 0, 0.400f, -0.440f),
            (Bone.Saddle, 0, 0.560f, 0));
        Color hide = Color.Hex("9A6D5A"), mud = Color.Hex("5E4640"), weed = Color.Hex("8CC152");
        Paint Coat(Vector3 p) => hide.Lighter(0.15f * Curve.Between(0.35f, 0.55f, p.Y))
            .Mix(mud, Curve.Between(0.31f, 0.25f, p.Y + 0.02f * MathF.Sin(p.X * 40 + p.Z * 30)));
        Solid boar = new Solid()
            .Add(Form.Loft(14, Vector3.UnitX, new Cut(new(0, 0.340f, -0.400f), 0.08f, 0.08f),
                new Cut(new(0, 0.340f, -0.340f), 0.200f, 0.180f), new Cut(new(0, 0.345f, -0.180f), 0.268f, 0.225f),
                new Cut(new(0, 0.360f, 0.020f), 0.288f, 0.245f),
                new Cut(new(0, 0.375f, 0.180f), 0.262f, 0.232f), new Cut(new(0, 0.380f, 0.300f), 0.200f, 0.180f),
                new Cut(new(0, 0.380f, 0.340f), 0.10f, 0.10f)).Paint(Coat)
                .Tie(Ties.Along(bones, 0.08f, Bone.Hips, Bone.Spine, Bone.Chest, Bone.Neck)))
            .Add(Skull.Face(Form.Ball(0.215f, 0.190f, 0.175f, 10, 16).Move(0, 0.385f, 0.330f).Paint(Coat), new Vector3(0, 0.405f, 0.330f),
                0.400f).Tie(Bone.Head))
            .Add(Form.Loft(12, Vector3.UnitX, new Cut(new(0, 0.320f, 0.400f), 0.130f, 0.095f),
                new Cut(new(0, 0.312f, 0.500f), 0.096f, 0.076f), new Cut(new(0, 0.312f, 0.565f), 0.092f, 0.072f),
                new Cut(new(0, 0.312f, 0.575f), 0.05f, 0.04f)).PaintFaces(p => p.Z > 0.55f ? Color.Hex("E39A8E") : Coat(p)).Tie(Bone.Head))
            .AddPair(Form.Ball(0.014f, 0.020f, 0.010f, 5, 7).Move(0.034f, 0.314f, 0.574f).Paint(mud).Outline(0).Tie(Bone.Head))
            .AddPair(Parts.Pipe(7, 5, t => 0.027f * (1 - t * t), new(0.095f, 0.270f, 0.480f), new(0.155f, 0.290f, 0.530f),
                new(0.165f, 0.385f, 0.545f)).Paint(Hue.Cream).Tie(Bone.Head))
            .AddPair(Form.Slab(new Vector2(0, 0.06f), 0.040f, 0.010f, new(-0.058f, 0), new(0.058f, 0), new(0.050f, 0.075f),
                new(0.010f, 0.140f), new(-0.046f, 0.075f)).Turn(-14, 20, -42).Move(0.160f, 0.520f, 0.300f).Paint(hide.Darker(0.15f))
                .Tie(Bone.Head))
            .AddPair(Parts.Leg(bones, Bone.UpperArmR, 0.086f, 0.056f, mud, mud))
            .AddPair(Parts.Leg(bones, Bone.ThighR, 0.094f, 0.056f, mud, mud))
            .Add(Parts.Pipe(6, 8, t => 0.016f * (1 - 0.6f * t), new(0, 0.420f, -0.380f), new(0.045f, 0.440f, -0.430f),
                new(0, 0.480f, -0.460f), new(-0.040f, 0.440f, -0.470f), new(0, 0.400f, -0.480f)).Paint(hide).Tie(Bone.Tail));
        // Duckweed on the head.
        for (int i = 0; i < 26; i++)
        {
            float back = i / 25f, aside = (Noise.Chance(i, 1) - 0.5f) * (0.34f - 0.14f * back), z = 0.360f - 0.560f * back,
                y = 0.570f - 1.6f * aside * aside + 0.040f * MathF.Sin(back * 3) - 0.02f * back;
            boar.Add(Form.Ball(0.034f + 0.020f * Noise.Chance(i, 2), 0.016f, 0.036f, 4, 7).Turn(0, i * 40, -aside * 80).Move(aside, y, z)
                .Paint(weed.Darker(0.22f * Noise.Chance(i, 3))).Outline(0.6f)
                .Tie(z > 0.20f ? Bone.Head : z > 0.05f ? Bone.Chest : Bone.Spine));
        }
        foreach (float aside in (ReadOnlySpan<float>)[0.130f, -0.145f, 0.060f])
            boar.Add(Parts.Tuft(new(aside, 0.545f, 0.400f), new(aside * 1.3f, 0.440f, 0.500f), 0.024f).Paint(weed.Darker(0.15f))
                .Tie(Bone.Head));
        return new Figure(boar, bones) { Face = FaceKind.Critter, Eyes = Hue.Amber };
    }

    /// <summary>A tortoise of brambles that grows towards trouble.</summary>
    public static Figure Thornback()
    {
        Anatomy bones = new((Bone.Hips, 0, 0.230f, -0.140f), (Bone.Spine, 0, 0.240f, 0), (Bone.Chest, 0, 0.240f, 0.130f),
            (Bone.Neck, 0, 0.230f, 0.240f), (Bone.Head, 0, 0.250f, 0.330f),
            (Bone.UpperArmR, 0.220f, 0.180f, 0.180f), (Bone.ForearmR, 0.240f, 0.110f, 0.190f), (Bone.HandR, 0.250f, 0.045f, 0.190f),
            (Bone.ThighR, 0.220f, 0.180f, -0.200f), (Bone.ShinR, 0.240f, 0.110f, -0.210f), (Bone.FootR, 0.250f, 0.045f, -0.215f),
            (Bone.Tail, 0, 0.200f, -0.360f), (Bone.Saddle, 0, 0.560f, 0));
        Color skin = Color.Hex("A9C26A"), bush = Color.Hex("4E7F52"), thorn = Color.Hex("F0D9B0");
        Solid body = new Solid()
            .Add(Form.Tower(14, Cut.At(0.110f, 0.20f, 0.22f), Cut.At(0.130f, 0.300f, 0.340f), Cut.At(0.200f, 0.325f, 0.370f),
                Cut.At(0.300f, 0.305f, 0.345f), Cut.At(0.400f, 0.245f, 0.275f), Cut.At(0.480f, 0.150f, 0.165f), Cut.At(0.520f, 0, 0))
                .Rough(0.045f, 3)
                .PaintFaces(p => bush.Darker(0.30f * Noise.Chance((int)(p.X * 60), (int)(p.Z * 60), 5))
                    .Lighter(0.20f * Curve.Between(0.3f, 0.5f, p.Y))).Smooth(25).Tie(Bone.Spine))
            .Add(Form.Tower(14, Cut.At(0.110f, 0.20f, 0.22f), Cut.At(0.108f, 0.310f, 0.350f), Cut.At(0.150f, 0.335f, 0.380f),
                Cut.At(0.175f, 0.30f, 0.34f)).Paint(Color.Hex("7A5A48")).Tie(Bone.Spine))
            .Add(Skull.Face(Form.Ball(0.150f, 0.136f, 0.140f, 10, 14).Move(0, 0.270f, 0.440f)
                .Paint(p => skin.Lighter(0.25f * Curve.Between(0.27f, 0.16f, p.Y))), new Vector3(0, 0.268f, 0.440f), 0.290f).Tie(Bone.Head))
            .Add(Form.Limb(8, new Cut(new(0, 0.210f, 0.240f), 0.090f, 0.080f), new Cut(new(0, 0.235f, 0.380f), 0.080f, 0.074f))
                .Paint(skin.Darker(0.1f)).Tie(Bone.Neck))
            .AddPair(Parts.Leg(bones, Bone.UpperArmR, 0.074f, 0.062f, skin, skin, skin.Darker(0.1f)))
            .AddPair(Parts.Leg(bones, Bone.ThighR, 0.078f, 0.062f, skin, skin, skin.Darker(0.1f)))
            // The large thorn on the nose.
            .Add(Parts.Pipe(8, 6, t => 0.052f * (1 - t), new(0, 0.370f, 0.470f), new(0, 0.470f, 0.640f), new(0, 0.530f, 0.960f))
                .Paint(p => thorn.Mix(Hue.Crimson, 0.75f * Curve.Between(0.78f, 0.92f, p.Z))).Tie(Bone.Head));
        for (int i = 0; i < 30; i++)
        {
            float up = 8 + 74 * MathF.Sqrt(Noise.Chance(i, 11)), around = i * 137.5f;
            (float sinUp, float cosUp) = MathF.SinCos(Angles.Radians(up));
            (float sin, float cos) = MathF.SinCos(Angles.Radians(around));
            Vector3 away = new(sin * cosUp, sinUp, cos * cosUp), root = new Vector3(0, 0.190f, 0) + away * new Vector3(0.300f, 0.310f,
                0.340f);
            body.Add(Form.Loft(5, Vector3.Cross(away, new Vector3(0.3f, 1, 0.2f)), new Cut(root, 0.020f, 0.020f),
                new Cut(root + away * (0.100f + 0.060f * Noise.Chance(i, 12)), 0, 0)).Paint(thorn).Outline(0.7f).Tie(Bone.Spine));
        }
        for (int i = 0; i < 7; i++)
        {
            // Even brambles flower.
            float around = i * 101 + 20;
            (float sin, float cos) = MathF.SinCos(Angles.Radians(around));
            float y = 0.300f + 0.040f * (i % 3);
            body.Add(Form.Ball(0.030f, 5, 7).Move(sin * 0.285f, y, cos * 0.320f).Paint(i % 3 == 0 ? Hue.Rose : Color.Hex("5A3A78"))
                .Outline(0.6f).Tie(Bone.Spine));
        }
        return new Figure(body, bones) { Face = FaceKind.Critter, Eyes = Hue.Moss };
    }

    /// <summary>A wolf that was clipped out of a hedge.</summary>
    public static Figure Hedgewolf()
    {
        Anatomy bones = new((Bone.Hips, 0, 0.440f, -0.200f), (Bone.Spine, 0, 0.450f, -0.020f), (Bone.Chest, 0, 0.460f, 0.160f),
            (Bone.Neck, 0, 0.540f, 0.230f), (Bone.Head, 0, 0.680f, 0.300f), (Bone.Jaw, 0, 0.630f, 0.380f),
            (Bone.UpperArmR, 0.085f, 0.380f, 0.180f), (Bone.ForearmR, 0.086f, 0.220f, 0.170f), (Bone.HandR, 0.086f, 0.050f, 0.180f),
            (Bone.ThighR, 0.085f, 0.390f, -0.210f), (Bone.ShinR, 0.088f, 0.230f, -0.170f), (Bone.FootR, 0.088f, 0.050f, -0.220f),
            (Bone.Tail, 0, 0.500f, -0.310f), (Bone.TailEnd, 0, 0.600f, -0.460f), (Bone.Saddle, 0, 0.580f, 0));
        Paint wood = Color.Hex("7A5643");
        Solid wolf = new Solid()
            .Add(Leaves(Form.Loft(10, Vector3.UnitX, new Cut(new(0, 0.440f, -0.330f), 0.06f, 0.06f),
                new Cut(new(0, 0.440f, -0.280f), 0.115f, 0.120f), new Cut(new(0, 0.455f, -0.130f), 0.105f, 0.105f),
                new Cut(new(0, 0.450f, 0.020f), 0.115f, 0.125f),
                new Cut(new(0, 0.460f, 0.170f), 0.145f, 0.165f), new Cut(new(0, 0.540f, 0.260f), 0.115f, 0.130f),
                new Cut(new(0, 0.620f, 0.300f), 0.08f, 0.08f)), 1)
                .Tie(Ties.Along(bones, 0.06f, Bone.Hips, Bone.Spine, Bone.Chest, Bone.Neck)))
            .Add(Leaves(Form.Ball(0.165f, 0.145f, 0.160f, 8, 12).Move(0, 0.720f, 0.330f), 2).Tie(Bone.Head))
            .Add(Leaves(Form.Loft(8, Vector3.UnitX, new Cut(new(0, 0.690f, 0.420f), 0.090f, 0.064f),
                new Cut(new(0, 0.680f, 0.560f), 0.058f, 0.042f), new Cut(new(0, 0.678f, 0.640f), 0.034f, 0.028f)), 3).Tie(Bone.Head))
            .Add(Leaves(Form.Loft(8, Vector3.UnitX, new Cut(new(0, 0.630f, 0.400f), 0.064f, 0.026f),
                new Cut(new(0, 0.620f, 0.570f), 0.036f, 0.020f)), 4).Tie(Bone.Jaw))
            .Add(Form.Ball(0.034f, 5, 8).Move(0, 0.695f, 0.650f).Paint(new Paint(Hue.Crimson, Gloss: 1)).Tie(Bone.Head))
            .AddPair(Leaves(Form.Loft(5, Vector3.UnitX, new Cut(new(0.090f, 0.820f, 0.300f), 0.050f, 0.030f),
                new Cut(new(0.120f, 0.920f, 0.280f), 0.040f, 0.022f), new Cut(new(0.140f, 1.020f, 0.270f), 0, 0)), 5).Tie(Bone.Head))
            .AddPair(Parts.Leg(bones, Bone.UpperArmR, 0.062f, 0.028f, Leaf, wood, wood))
            .AddPair(Parts.Leg(bones, Bone.ThighR, 0.082f, 0.028f, Leaf, wood, wood))
            .Add(Leaves(Form.Loft(8, Vector3.UnitX, Cut.Round(0, 0.490f, -0.300f, 0.040f), Cut.Round(0, 0.560f, -0.380f, 0.086f),
                Cut.Round(0, 0.650f, -0.460f, 0.092f), Cut.Round(0, 0.750f, -0.510f, 0.050f), Cut.Round(0, 0.820f, -0.520f, 0)), 6)
                .Tie(Ties.Along(bones, 0.06f, Bone.Hips, Bone.Tail, Bone.TailEnd)));
        // The eyes are two small lanterns.
        wolf.AddPair(new Solid().Add(Form.Tower(6, Cut.At(-0.040f, 0.026f, 0.026f), Cut.At(0.030f, 0.032f, 0.032f))
            .Paint(new Paint(Color.Hex("FFD25E"), Glow: 1)))
            .Add(Form.Tower(6, Cut.At(0.026f, 0.02f, 0.02f), Cut.At(0.032f, 0.042f, 0.042f), Cut.At(0.056f, 0, 0)).Paint(Hue.DarkSteel))
            .Add(Form.Tower(6, Cut.At(-0.050f, 0.02f, 0.02f), Cut.At(-0.046f, 0.034f, 0.034f), Cut.At(-0.036f, 0.034f, 0.034f))
                .Paint(Hue.DarkSteel))
            .Turn(0, 24, -8).Move(0.078f, 0.745f, 0.470f).Outline(0.7f).Tie(Bone.Head));
        for (int i = 0; i < 9; i++)
        {
            float z = 0.20f - 0.07f * i;
            wolf.Add(Form.Ball(0.022f, 4, 6).Move(0.100f * (i % 2 == 0 ? 1 : -1), 0.500f + 0.03f * MathF.Sin(i * 2), z)
                .Paint(i % 3 == 0 ? Hue.Cream : Hue.Rose).Outline(0.6f).Tie(Ties.Along(bones, 0.06f, Bone.Hips, Bone.Spine, Bone.Chest)));
        }
        return new Figure(wolf, bones);

        static Solid Leaves(Solid solid, int seed) => solid.Rough(0.034f, seed)
            .PaintFaces(p => Leaf.Darker(0.34f * Noise.Chance((int)(p.X * 70), (int)(p.Y * 70 + p.Z * 50), seed))
                .Lighter(0.16f * Noise.Chance((int)(p.Z * 60), (int)(p.X * 60), seed))).Smooth(18);
    }

    private static Color Leaf => Color.Hex("62A350");

    /// <summary>A beetle of fired clay with a fire inside.</summary>
    public static Figure KilnBeetle()
    {
        Anatomy bones = new((Bone.Hips, 0, 0.240f, -0.140f), (Bone.Spine, 0, 0.250f, 0), (Bone.Chest, 0, 0.250f, 0.120f),
            (Bone.Neck, 0, 0.240f, 0.220f), (Bone.Head, 0, 0.240f, 0.280f),
            (Bone.UpperArmR, 0.200f, 0.200f, 0.200f), (Bone.ForearmR, 0.340f, 0.210f, 0.260f), (Bone.HandR, 0.390f, 0.030f, 0.300f),
            (Bone.ThighR, 0.200f, 0.200f, -0.140f), (Bone.ShinR, 0.350f, 0.210f, -0.220f), (Bone.FootR, 0.400f, 0.030f, -0.270f),
            (Bone.Tail, 0, 0.240f, -0.360f), (Bone.Saddle, 0, 0.560f, 0));
        Color clay = Color.Hex("C4694A"), burnt = Color.Hex("7C4240");
        Paint fire = new(Color.Hex("FFB03C"), Glow: 1);
        // The fire inside; plates of clay lie over it and leave cracks.
        Solid beetle = new Solid()
            .Add(Form.Tower(14, Cut.At(0.120f, 0.20f, 0.22f), Cut.At(0.170f, 0.275f, 0.330f), Cut.At(0.270f, 0.290f, 0.340f),
                Cut.At(0.380f, 0.230f, 0.270f), Cut.At(0.460f, 0.110f, 0.130f), Cut.At(0.480f, 0, 0)).Move(0, 0, -0.060f).Paint(fire)
                .Outline(0.5f).Tie(Bone.Spine));
        for (int row = 0; row < 4; row++)
        {
            int count = row == 3 ? 1 : 8 - row * 2;
            for (int i = 0; i < count; i++)
            {
                float from = 360f * i / count + row * 22, to = from + 360f / count, low = row * 25 - 2;
                beetle.Add(Plate(from + (row == 3 ? 0 : 3.2f), to - (row == 3 ? 0 : 3.2f), low + 2, MathF.Min(low + 23, 90))
                    .Paint(p => clay.Mix(burnt, 0.6f * Curve.Between(0.22f, 0.14f, p.Y)).Lighter(0.14f * Noise.Chance(row, i, 9)))
                    .Tie(Bone.Spine));
            }
        }
        beetle.Add(Skull.Face(Form.Ball(0.175f, 0.140f, 0.130f, 10, 14).Move(0, 0.235f, 0.330f).Paint(burnt.Lighter(0.12f)),
            new Vector3(0, 0.240f, 0.330f), 0.330f).Tie(Bone.Head))
            .Add(Parts.Pipe(7, 6, t => 0.046f * (1 - 0.75f * t), new(0, 0.320f, 0.400f), new(0, 0.410f, 0.520f), new(0, 0.560f, 0.560f))
                .Paint(clay).Tie(Bone.Head))
            .AddPair(Parts.Pipe(6, 4, t => 0.028f * (1 - 0.7f * t), new(0, 0.510f, 0.555f), new(0.050f, 0.580f, 0.570f),
                new(0.075f, 0.650f, 0.540f)).Paint(clay.Lighter(0.1f)).Tie(Bone.Head))
            .AddPair(Stilt(Bone.UpperArmR)).AddPair(Stilt(Bone.ThighR))
            .AddPair(new Solid()
                .Add(Form.Limb(6, new Cut(new(0.220f, 0.200f, 0.030f), 0.030f, 0.030f),
                    new Cut(new(0.380f, 0.220f, 0.030f), 0.026f, 0.026f)))
                .Add(Form.Limb(6, new Cut(new(0.380f, 0.220f, 0.030f), 0.026f, 0.026f),
                    new Cut(new(0.430f, 0.030f, 0.030f), 0.018f, 0.018f)))
                .Paint(burnt).Tie(Bone.Hips))
            // A small chimney, to let off steam.
            .Add(Form.Tower(8, Cut.At(0.400f, 0.040f, 0.040f), Cut.At(0.500f, 0.036f, 0.036f), Cut.At(0.504f, 0.048f, 0.048f),
                Cut.At(0.530f, 0.048f, 0.048f), Cut.At(0.530f, 0.028f, 0.028f), Cut.At(0.500f, 0.026f, 0.026f)).Turn(-20, 0, 0)
                .Move(0, -0.050f, 0.010f).Paint(burnt).Tie(Bone.Spine));
        return new Figure(beetle, bones) { Face = FaceKind.Critter, Eyes = Color.Hex("FFB03C") };

        Solid Stilt(Bone upper) => new Solid()
            .Add(Form.Limb(6, new Cut(bones[upper], 0.034f, 0.034f), new Cut(bones[upper + 1], 0.028f, 0.028f)))
            .Add(Form.Limb(6, new Cut(bones[upper + 1], 0.028f, 0.028f), new Cut(bones[upper + 2], 0.018f, 0.018f)))
            .Paint(burnt).Tie(Ties.Along(bones, 0.02f, upper, upper + 1, upper + 2));

        static Solid Plate(float from, float to, float low, float high) => Form.Sheet(3, 2, 0.030f, (u, v) =>
        {
            (float sinUp, float cosUp) = MathF.SinCos(Angles.Radians(Curve.Mix(high, low, v)));
            (float sin, float cos) = MathF.SinCos(Angles.Radians(Curve.Mix(from, to, u)));
            return new Vector3(sin * cosUp * 0.312f, 0.190f + sinUp * 0.315f, cos * cosUp * 0.366f - 0.060f);
        });
    }
}
