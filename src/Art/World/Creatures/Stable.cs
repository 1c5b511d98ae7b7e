using System.Numerics;
using Vellmarch.Art.World.Painting;
using Vellmarch.Art.World.People;
using Vellmarch.Art.World.Rig;
using Vellmarch.Engine;
using Vellmarch.Engine.World;
using Vellmarch.Skin.Solids;

namespace Vellmarch.Art.World.Creatures;

/// <summary>Animals that carry a rider.</summary>
public enum Mount
{
    GreyPony, BlackRam, WhiteHorse, MarshHog, Bustard, ShaggyPony,
}

/// <summary>Makes mounts. Riders sit on the joint named Saddle.</summary>
public static partial class Stable
{
    public static readonly Anatomy HorseBones = new(
        (Bone.Hips, 0, 0.520f, -0.260f), (Bone.Spine, 0, 0.530f, -0.050f), (Bone.Chest, 0, 0.530f, 0.180f),
        (Bone.Neck, 0, 0.630f, 0.270f), (Bone.Head, 0, 0.900f, 0.370f), (Bone.Jaw, 0, 0.820f, 0.440f),
        (Bone.UpperArmR, 0.110f, 0.450f, 0.210f), (Bone.ForearmR, 0.112f, 0.260f, 0.205f), (Bone.HandR, 0.112f, 0.070f, 0.210f),
        (Bone.ThighR, 0.115f, 0.460f, -0.270f), (Bone.ShinR, 0.118f, 0.270f, -0.250f), (Bone.FootR, 0.118f, 0.070f, -0.280f),
        (Bone.Tail, 0, 0.600f, -0.410f), (Bone.TailEnd, 0, 0.420f, -0.520f), (Bone.Saddle, 0, 0.730f, -0.030f));

    private static readonly Func<Vector3, Bytes4> Trunk = Ties.Along(HorseBones, 0.08f, Bone.Hips, Bone.Spine, Bone.Chest, Bone.Neck,
        Bone.Head);

    public static Habit HabitOf(Mount mount) => mount == Mount.Bustard ? Habit.Bird : Habit.Horse;

    public static Figure Make(Mount mount) => mount switch
    {
        // A stout pony with post bags.
        Mount.GreyPony => Horse(Color.Hex("A9AEC4"), Color.Hex("ECEBF2"), 1.16f, Tack(Hue.Crimson).Add(PostBags())),
        Mount.BlackRam => Ram(),
        Mount.WhiteHorse => Horse(Color.Hex("FAF4EA"), Color.Hex("F4DFA6"), 0.96f, Tack(Hue.Navy).Add(Barding()), 1.14f),
        Mount.MarshHog => Hog(),
        Mount.Bustard => Bustard(),
        _ => Horse(Color.Hex("A8714B"), Color.Hex("F0D6A4"), 1.12f, Blanket(), 0.92f, shaggy: true),
    };

    /// <param name="stout">How broad it is for its height.</param>
    private static Figure Horse(Color coat, Color mane, float stout, Solid tack, float size = 1, bool shaggy = false)
    {
        Paint Coat(Vector3 p) => coat.Lighter(0.12f * Curve.Between(0.5f, 0.9f, p.Y)).Darker(0.15f * Curve.Between(0.46f, 0.36f, p.Y));
        Color pale = coat.Mix(Hue.Cream, 0.75f);
        Solid horse = new Solid()
            .Add(Form.Loft(13, Vector3.UnitX, new Cut(new(0, 0.530f, -0.440f), 0.07f, 0.08f),
                new Cut(new(0, 0.530f, -0.380f), 0.150f, 0.150f), new Cut(new(0, 0.525f, -0.230f), 0.172f * stout, 0.176f),
                new Cut(new(0, 0.520f, -0.020f), 0.168f * stout, 0.170f),
                new Cut(new(0, 0.530f, 0.180f), 0.168f * stout, 0.176f), new Cut(new(0, 0.600f, 0.300f), 0.128f, 0.140f),
                new Cut(new(0, 0.740f, 0.350f), 0.092f, 0.105f), new Cut(new(0, 0.880f, 0.370f), 0.085f, 0.10f)).Paint(Coat)
                .Tie(Trunk))
            .Add(Form.Loft(11, Vector3.UnitX, new Cut(new(0, 0.960f, 0.280f), 0.07f, 0.06f),
                new Cut(new(0, 0.940f, 0.330f), 0.130f, 0.125f), new Cut(new(0, 0.910f, 0.420f), 0.125f, 0.118f),
                new Cut(new(0, 0.840f, 0.530f), 0.092f, 0.085f),
                new Cut(new(0, 0.790f, 0.610f), 0.084f, 0.074f), new Cut(new(0, 0.770f, 0.645f), 0.05f, 0.045f))
                .Paint(p => p.Z > 0.53f ? pale : Coat(p)).Tie(Bone.Head))
            .Add(Eyes(new(0.108f, 0.935f, 0.462f))).AddPair(Form.Ball(0.010f, 0.014f, 0.010f, 4, 6).Move(0.052f, 0.800f, 0.632f)
                .Paint(Hue.Ink).Outline(0).Tie(Bone.Head))
            .AddPair(Form.Loft(6, Vector3.UnitX, new Cut(new(0.070f, 1.020f, 0.320f), 0.036f, 0.024f),
                new Cut(new(0.086f, 1.090f, 0.330f), 0.034f, 0.018f), new Cut(new(0.090f, 1.150f, 0.340f), 0, 0)).Paint(Coat)
                .Tie(Bone.Head))
            .AddPair(Parts.Leg(HorseBones, Bone.UpperArmR, 0.080f, 0.046f, coat, pale))
            .AddPair(Parts.Leg(HorseBones, Bone.ThighR, 0.104f, 0.048f, coat, pale));

        // Mane, forelock and tail are thick locks, like the hair of people.
        float hangs = shaggy ? 1.7f : 1;
        for (int i = 0; i < 7; i++)
        {
            Vector3 root = Vector3.Lerp(new(0, 1.040f, 0.280f), new(0, 0.700f, 0.190f), i / 6f);
            horse.Add(Parts.Tuft(root, root + new Vector3(i % 2 == 0 ? 0.17f : -0.17f, -0.130f * hangs, -0.040f), 0.088f)
                .Paint(mane.Darker(0.12f * (i % 2))).Tie(Trunk));
        }
        horse.Add(Parts.Tuft(new(0, 1.070f, 0.290f), new(0.030f, 0.930f - 0.03f * hangs, 0.560f), 0.080f * (shaggy ? 1.4f : 1)).Paint(mane)
            .Tie(Bone.Head))
            .Add(Form.Loft(8, Vector3.UnitX, Cut.Round(0, 0.600f, -0.400f, 0.040f), Cut.Round(0, 0.600f, -0.500f, 0.075f),
                Cut.Round(0, 0.460f, -0.570f, 0.095f), Cut.Round(0, 0.300f, -0.570f, 0.070f), Cut.Round(0, 0.180f, -0.540f, 0)).Paint(mane)
                .Tie(Ties.Along(HorseBones, 0.08f, Bone.Hips, Bone.Tail, Bone.TailEnd)));
        if (shaggy)
        {
            foreach (Bone hoof in (ReadOnlySpan<Bone>)[Bone.HandR, Bone.FootR])
            {
                for (int i = 0; i < 6; i++)
                {
                    (float sin, float cos) = MathF.SinCos(MathF.Tau * i / 6);
                    Vector3 root = HorseBones[hoof] + new Vector3(sin * 0.040f, 0.090f, cos * 0.040f);
                    horse.AddPair(Parts.Tuft(root, root + new Vector3(sin * 0.050f, -0.130f, cos * 0.050f), 0.034f).Paint(mane).Tie(hoof));
                }
            }
        }
        return new Figure(horse.Add(tack.Tie(Bone.Spine)), HorseBones.Sized(size)) { Face = FaceKind.Critter };
    }

    private static Solid Eyes(Vector3 right, float size = 1) => new Solid()
        .AddPair(Form.Ball(0.016f * size, 0.042f * size, 0.034f * size, 6, 9).Turn(0, -34, 0).Move(right)
            .Paint(new Paint(Hue.Ink, Gloss: 1)).Outline(0).Tie(Bone.Head))
        .AddPair(Form.Ball(0.008f * size, 0.013f * size, 0.011f * size, 4, 6).Turn(0, -34, 0)
            .Move(right + new Vector3(0.010f, 0.017f, 0.016f) * size).Paint(new Paint(Hue.Cream, Glow: 0.8f)).Outline(0).Tie(Bone.Head));

    private static Solid Cloth(Paint cloth, Paint trim, float hangs, float stout = 1) => Form.Sheet(9, 4, 0.024f, (u, v) =>
    {
        float around = Angles.Radians((u - 0.5f) * hangs);
        return new Vector3(MathF.Sin(around) * 0.200f * stout, 0.522f + MathF.Cos(around) * 0.194f, Curve.Mix(0.150f, -0.220f, v));
    }).PaintFaces(p => p.Y < 0.46f || p.Z > 0.06f || p.Z < -0.13f ? trim : cloth);

    private static Solid Tack(Color cloth) => Cloth(cloth, Hue.Gold, 236, 1.04f)
        .Add(Form.Loft(10, Vector3.UnitX, new Cut(new(0, 0.735f, -0.165f), 0.06f, 0.03f), new Cut(new(0, 0.745f, -0.140f), 0.120f, 0.050f),
            new Cut(new(0, 0.715f, -0.040f), 0.130f, 0.030f), new Cut(new(0, 0.735f, 0.070f), 0.090f, 0.040f),
            new Cut(new(0, 0.745f, 0.090f), 0.04f, 0.02f)).Paint(Hue.Leather));

    /// <summary>A blanket in place of a saddle.</summary>
    private static Solid Blanket() => Cloth(Hue.Teal, Hue.Cream, 250, 1.05f).Add(Cloth(Hue.Amber, Hue.Crimson, 120, 1.10f).Scale(1, 1, 0.6f)
        .Move(0, 0.012f, -0.010f));

    private static Solid PostBags()
    {
        Solid bags = new();
        foreach (int side in (ReadOnlySpan<int>)[1, -1])
        {
            bags.Add(Form.Box(0.100f, 0.190f, 0.210f, 0.030f).Move(side * 0.250f, 0.500f, -0.260f).Paint(Hue.Leather))
                .Add(Form.Box(0.110f, 0.080f, 0.220f, 0.020f).Move(side * 0.252f, 0.565f, -0.260f).Paint(Hue.DarkLeather))
                .Add(Form.Box(0.012f, 0.040f, 0.036f, 0.006f).Move(side * 0.310f, 0.530f, -0.260f).Paint(Hue.Gold));
            for (int i = 0; i < 3; i++)
                bags.Add(Form.Box(0.012f, 0.080f, 0.110f, 0.003f).Turn(10 * i - 6, 0, side * (6 * i - 8))
                    .Move(side * (0.225f + 0.022f * i), 0.625f, -0.260f + 0.030f * i).Paint(i == 1 ? Color.Hex("F3D9A0") : Hue.Cream)
                    .Outline(0.6f));
        }
        return bags;
    }

    /// <summary>A breast plate with a star, as the cavalry has it.</summary>
    private static Solid Barding() => new Solid().Add(Form.Sheet(8, 4, 0.022f, (u, v) =>
    {
        float around = Angles.Radians((u - 0.5f) * 170);
        return new Vector3(MathF.Sin(around) * 0.185f, Curve.Mix(0.640f, 0.400f, v), 0.165f + MathF.Cos(around) * 0.190f * (1 - 0.25f * v));
    }).PaintFaces(p => p.Y < 0.45f || p.Y > 0.60f ? Hue.Gold : new Paint(Color.Hex("FFFBF2"), Gloss: 0.6f)))
        .Add(Form.Ball(0.040f, 0.040f, 0.016f, 5, 8).Move(0, 0.525f, 0.358f).Paint(new Paint(Hue.Azure, Gloss: 1)));
}
