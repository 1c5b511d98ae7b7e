using System.Numerics;
using Vellmarch.Art.World.Painting;
using Vellmarch.Art.World.People;
using Vellmarch.Art.World.Rig;
using Vellmarch.Engine;
using Vellmarch.Engine.World;
using Vellmarch.Skin.Solids;

namespace Vellmarch.Art.World.Creatures;

internal static class Beasts
{
    public static Figure Wolf()
    {
        Color fur = Color.Hex("66709c"), pale = Color.Hex("e9e4ee"), dark = Color.Hex("434a70");
        var bones = new Anatomy(
            (Bone.Hips, 0, 0.370f, -0.170f), (Bone.Spine, 0, 0.385f, -0.020f), (Bone.Chest, 0, 0.390f, 0.130f),
            (Bone.Neck, 0, 0.460f, 0.190f), (Bone.Head, 0, 0.560f, 0.240f), (Bone.Jaw, 0, 0.510f, 0.360f),
            (Bone.UpperArmR, 0.090f, 0.320f, 0.150f), (Bone.ForearmR, 0.092f, 0.190f, 0.140f), (Bone.HandR, 0.092f, 0.050f, 0.150f),
            (Bone.ThighR, 0.090f, 0.330f, -0.180f), (Bone.ShinR, 0.094f, 0.200f, -0.150f), (Bone.FootR, 0.094f, 0.050f, -0.200f),
            (Bone.Tail, 0, 0.430f, -0.270f), (Bone.TailEnd, 0, 0.500f, -0.420f), (Bone.Saddle, 0, 0.480f, 0));
        Func<Vector3, Bytes4> trunk = Ties.Along(bones, 0.06f, Bone.Hips, Bone.Spine, Bone.Chest, Bone.Neck);
        Paint Coat(Vector3 p) => fur.Mix(pale, Curve.Between(0.33f, 0.25f, p.Y)).Mix(dark, Curve.Between(0.44f, 0.52f, p.Y) * 0.8f);

        Solid head = Form.Ball(0.200f, 0.180f, 0.170f, 10, 16).Move(0, 0.640f, 0.260f)
            .Paint(p => fur.Mix(pale, Curve.Between(0.62f, 0.54f, p.Y)).Mix(dark, 0.7f * Curve.Between(0.72f, 0.82f, p.Y)));
        Solid wolf = new Solid().Add(Skull.Face(head, new Vector3(0, 0.645f, 0.260f), 0.40f).Tie(Bone.Head))
            .Add(Form.Loft(10, Vector3.UnitX, new Cut(new(0, 0.370f, -0.300f), 0.05f, 0.06f), new Cut(new(0, 0.370f, -0.250f), 0.110f, 0.115f),
                new Cut(new(0, 0.370f, -0.120f), 0.122f, 0.126f), new Cut(new(0, 0.375f, 0.020f), 0.120f, 0.130f),
                new Cut(new(0, 0.385f, 0.150f), 0.145f, 0.160f), new Cut(new(0, 0.440f, 0.235f), 0.120f, 0.130f),
                new Cut(new(0, 0.500f, 0.270f), 0.08f, 0.08f)).Paint(Coat).Tie(trunk))
            .Add(Form.Loft(8, Vector3.UnitX, new Cut(new(0, 0.575f, 0.340f), 0.100f, 0.070f), new Cut(new(0, 0.575f, 0.420f), 0.082f, 0.056f),
                new Cut(new(0, 0.580f, 0.500f), 0.056f, 0.040f), new Cut(new(0, 0.582f, 0.520f), 0.03f, 0.02f)).Paint(pale).Tie(Bone.Head))
            .Add(Form.Ball(0.036f, 0.026f, 0.026f, 5, 8).Move(0, 0.612f, 0.510f).Paint(new Paint(Hue.Ink, Gloss: 1)).Tie(Bone.Head))
            .Add(Form.Loft(7, Vector3.UnitX, new Cut(new(0, 0.535f, 0.350f), 0.064f, 0.026f), new Cut(new(0, 0.532f, 0.470f), 0.040f, 0.020f))
                .Paint(pale.Darker(0.2f)).Tie(Bone.Jaw))
            .AddPair(Form.Slab(new Vector2(0, 0.06f), 0.050f, 0.010f, new(-0.070f, 0), new(0.070f, 0), new(0.050f, 0.085f), new(0.012f, 0.185f),
                new(-0.050f, 0.085f)).Turn(-6, 12, -16).Move(0.110f, 0.765f, 0.240f).Paint(p => p.Y > 0.86f ? dark : fur).Tie(Bone.Head))
            .AddPair(Tuft(new(0.150f, 0.600f, 0.230f), new(0.265f, 0.560f, 0.210f), 0.066f).Paint(pale).Tie(Bone.Head))
            .AddPair(Tuft(new(0.130f, 0.555f, 0.250f), new(0.220f, 0.480f, 0.240f), 0.056f).Paint(pale).Tie(Bone.Head))
            .Add(Tuft(new(0, 0.480f, 0.220f), new(0, 0.330f, 0.350f), 0.110f).Paint(pale).Tie(Bone.Chest))
            .AddPair(Leg(bones, Bone.UpperArmR, 0.062f, 0.036f, fur, pale))
            .AddPair(Leg(bones, Bone.ThighR, 0.078f, 0.036f, fur, pale))
            .Add(Form.Loft(8, Vector3.UnitX, Cut.Round(0, 0.420f, -0.260f, 0.040f), Cut.Round(0, 0.480f, -0.340f, 0.085f),
                Cut.Round(0, 0.560f, -0.430f, 0.090f), Cut.Round(0, 0.650f, -0.490f, 0.050f), Cut.Round(0, 0.710f, -0.500f, 0))
                .Paint(p => p.Y > 0.60f ? pale : fur).Tie(Ties.Along(bones, 0.06f, Bone.Hips, Bone.Tail, Bone.TailEnd)));
        return new Figure(wolf, bones) { Face = FaceKind.Critter, Eyes = Hue.Amber };
    }

    /// <summary>A sturdy pony with a saddle, high enough to look down on those who walk.</summary>
    public static Figure Horse(Color coat, Color mane, Color cloth)
    {
        var bones = new Anatomy(
            (Bone.Hips, 0, 0.520f, -0.260f), (Bone.Spine, 0, 0.530f, -0.050f), (Bone.Chest, 0, 0.530f, 0.180f),
            (Bone.Neck, 0, 0.630f, 0.270f), (Bone.Head, 0, 0.900f, 0.370f), (Bone.Jaw, 0, 0.820f, 0.440f),
            (Bone.UpperArmR, 0.110f, 0.450f, 0.210f), (Bone.ForearmR, 0.112f, 0.260f, 0.205f), (Bone.HandR, 0.112f, 0.070f, 0.210f),
            (Bone.ThighR, 0.115f, 0.460f, -0.270f), (Bone.ShinR, 0.118f, 0.270f, -0.250f), (Bone.FootR, 0.118f, 0.070f, -0.280f),
            (Bone.Tail, 0, 0.600f, -0.410f), (Bone.TailEnd, 0, 0.420f, -0.520f), (Bone.Saddle, 0, 0.730f, -0.030f));
        Func<Vector3, Bytes4> trunk = Ties.Along(bones, 0.08f, Bone.Hips, Bone.Spine, Bone.Chest, Bone.Neck, Bone.Head);
        Paint Coat(Vector3 p) => coat.Lighter(0.12f * Curve.Between(0.5f, 0.9f, p.Y)).Darker(0.15f * Curve.Between(0.46f, 0.36f, p.Y));
        Color pale = coat.Mix(Hue.Cream, 0.75f);

        var horse = new Solid()
            .Add(Form.Loft(11, Vector3.UnitX, new Cut(new(0, 0.530f, -0.440f), 0.07f, 0.08f), new Cut(new(0, 0.530f, -0.380f), 0.150f, 0.150f),
                new Cut(new(0, 0.525f, -0.230f), 0.172f, 0.176f), new Cut(new(0, 0.520f, -0.020f), 0.168f, 0.170f),
                new Cut(new(0, 0.530f, 0.180f), 0.168f, 0.176f), new Cut(new(0, 0.600f, 0.300f), 0.128f, 0.140f),
                new Cut(new(0, 0.740f, 0.350f), 0.092f, 0.105f), new Cut(new(0, 0.880f, 0.370f), 0.085f, 0.10f)).Paint(Coat).Tie(trunk))
            .Add(Form.Loft(10, Vector3.UnitX, new Cut(new(0, 0.960f, 0.280f), 0.07f, 0.06f), new Cut(new(0, 0.940f, 0.330f), 0.130f, 0.125f),
                new Cut(new(0, 0.910f, 0.420f), 0.125f, 0.118f), new Cut(new(0, 0.840f, 0.530f), 0.092f, 0.085f),
                new Cut(new(0, 0.790f, 0.610f), 0.084f, 0.074f), new Cut(new(0, 0.770f, 0.645f), 0.05f, 0.045f))
                    .Paint(p => p.Z > 0.53f ? pale : Coat(p)).Tie(Bone.Head))
            .AddPair(Form.Ball(0.016f, 0.042f, 0.034f, 6, 9).Turn(0, -34, 0).Move(0.108f, 0.935f, 0.462f).Paint(new Paint(Hue.Ink, Gloss: 1))
                .Outline(0).Tie(Bone.Head))
            .AddPair(Form.Ball(0.008f, 0.013f, 0.011f, 4, 6).Turn(0, -34, 0).Move(0.118f, 0.952f, 0.478f)
                .Paint(new Paint(Hue.Cream, Glow: 0.8f)).Outline(0).Tie(Bone.Head))
            .AddPair(Form.Ball(0.010f, 0.014f, 0.010f, 4, 6).Move(0.052f, 0.800f, 0.632f).Paint(Hue.Ink).Outline(0).Tie(Bone.Head))
            .AddPair(Form.Loft(6, Vector3.UnitX, new Cut(new(0.070f, 1.020f, 0.320f), 0.036f, 0.024f),
                new Cut(new(0.086f, 1.090f, 0.330f), 0.034f, 0.018f), new Cut(new(0.090f, 1.150f, 0.340f), 0, 0)).Paint(Coat).Tie(Bone.Head))
            .AddPair(Leg(bones, Bone.UpperArmR, 0.080f, 0.046f, coat, pale))
            .AddPair(Leg(bones, Bone.ThighR, 0.104f, 0.048f, coat, pale));

        // Mane, forelock and tail are thick locks, like the hair of people.
        for (int i = 0; i < 6; i++)
        {
            Vector3 root = Vector3.Lerp(new(0, 1.030f, 0.290f), new(0, 0.700f, 0.180f), i / 5f);
            horse.Add(Tuft(root, root + new Vector3(i % 2 == 0 ? 0.10f : -0.10f, -0.110f, -0.090f), 0.076f).Paint(mane.Darker(0.12f * (i % 2)))
                .Tie(trunk));
        }
        horse.Add(Tuft(new(0, 1.050f, 0.300f), new(0.030f, 0.940f, 0.480f), 0.062f).Paint(mane).Tie(Bone.Head));
        horse.Add(Form.Loft(8, Vector3.UnitX, Cut.Round(0, 0.600f, -0.400f, 0.040f), Cut.Round(0, 0.600f, -0.500f, 0.075f),
            Cut.Round(0, 0.460f, -0.570f, 0.095f), Cut.Round(0, 0.300f, -0.570f, 0.070f), Cut.Round(0, 0.180f, -0.540f, 0))
            .Paint(mane).Tie(Ties.Along(bones, 0.08f, Bone.Hips, Bone.Tail, Bone.TailEnd)));
        return new Figure(horse.Add(Tack(cloth).Tie(Bone.Spine)), bones) { Face = FaceKind.Critter };
    }

    /// <summary>Saddle cloth, saddle and strap.</summary>
    private static Solid Tack(Color cloth) => new Solid()
        .Add(Form.Sheet(9, 4, 0.024f, (u, v) =>
        {
            float around = Angles.Radians((u - 0.5f) * 236);
            return new Vector3(MathF.Sin(around) * 0.192f, 0.522f + MathF.Cos(around) * 0.194f, Curve.Mix(0.150f, -0.220f, v));
        }).PaintFaces(p => p.Y < 0.46f || p.Z > 0.06f || p.Z < -0.13f ? Hue.Gold : cloth))
        .Add(Form.Loft(10, Vector3.UnitX, new Cut(new(0, 0.735f, -0.165f), 0.06f, 0.03f), new Cut(new(0, 0.745f, -0.140f), 0.120f, 0.050f),
            new Cut(new(0, 0.715f, -0.040f), 0.130f, 0.030f), new Cut(new(0, 0.735f, 0.070f), 0.090f, 0.040f),
        new Cut(new(0, 0.745f, 0.090f), 0.04f, 0.02f)).Paint(Hue.Leather));

    private static Solid Leg(Anatomy bones, Bone upper, float thick, float thin, Color coat, Color sock)
    {
        Bone lower = upper + 1, end = upper + 2;
        Vector3 top = bones[upper], knee = bones[lower], paw = bones[end];
        var leg = new Solid()
            .Add(Form.Limb(7, new Cut(top, thick, thick * 1.1f), new Cut(Vector3.Lerp(top, knee, 0.6f), thick * 0.8f, thick * 0.85f),
                new Cut(knee, thin * 1.1f, thin * 1.1f), new Cut(paw, thin, thin))
                .PaintFaces(p => p.Y < Curve.Mix(paw.Y, knee.Y, 0.45f) ? sock : coat))
            .Add(Form.Ball(thin * 1.25f, paw.Y * 0.72f, thin * 1.5f, 5, 8).Move(paw with { Y = paw.Y * 0.68f, Z = paw.Z + thin * 0.4f })
                .Paint(sock.Darker(0.3f)));
        return leg.Tie(Ties.Along(bones, 0.03f, upper, lower, end));
    }

    /// <summary>A pointed tuft of hair.</summary>
    private static Solid Tuft(Vector3 root, Vector3 tip, float width) => Form.Loft(6, Vector3.Cross(Vector3.UnitY, tip - root) is { } side
        && side.LengthSquared() > 1e-5f ? side : Vector3.UnitX,
        new Cut(root, width * 0.6f, width * 0.5f), new Cut(Vector3.Lerp(root, tip, 0.4f), width, width * 0.6f), new Cut(tip, 0, 0));
}
