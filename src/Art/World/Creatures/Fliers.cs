using System.Numerics;
using Vellmarch.Art.World.Painting;
using Vellmarch.Art.World.People;
using Vellmarch.Art.World.Rig;
using Vellmarch.Engine;
using Vellmarch.Engine.World;
using Vellmarch.Skin.Solids;

namespace Vellmarch.Art.World.Creatures;

internal static class Fliers
{
    private static readonly Anatomy Body = new(
        (Bone.Hips, 0, 0.500f, 0), (Bone.Head, 0, 0.620f, 0), (Bone.Jaw, 0, 0.560f, 0.120f), (Bone.Tail, 0, 0.400f, -0.130f),
        (Bone.TailEnd, 0, 0.300f, -0.320f),
        (Bone.WingR, 0.120f, 0.600f, -0.090f), (Bone.WingTipR, 0.360f, 0.680f, -0.110f), (Bone.ThighR, 0.090f, 0.380f, 0.020f));

    public static Figure Bat()
    {
        Color fur = Color.Hex("77518f"), skin = Color.Hex("d98aa6");
        Solid ball = Form.Ball(0.225f, 0.210f, 0.205f, 10, 16).Move(0, 0.560f, 0)
            .Paint(p => fur.Lighter(0.25f * Curve.Between(0.02f, 0.2f, p.Z) * Curve.Between(0.62f, 0.42f, p.Y)));
        Solid bat = new Solid().Add(Skull.Face(ball, new Vector3(0, 0.575f, 0), 0.40f).Tie(Bone.Hips));
        bat.AddPair(Ear(0.250f, fur, skin).Turn(-8, 14, -24).Move(0.115f, 0.700f, 0.010f).Tie(Bone.Hips));
        bat.AddPair(Form.Tower(5, Cut.At(-0.055f, 0, 0), Cut.At(0, 0.016f, 0.012f)).Move(0.040f, 0.492f, 0.196f).Paint(Hue.Cream).Tie(Bone.Hips));
        bat.AddPair(Form.Ball(0.036f, 0.046f, 0.040f, 4, 7).Move(0.080f, 0.350f, 0.030f).Paint(fur.Darker(0.3f)).Tie(Bone.ThighR));
        bat.AddPair(Membrane(Body[Bone.WingR], 0.50f, fur.Darker(0.15f), skin));
        return new Figure(bat, Body) { Face = FaceKind.Critter, Eyes = Hue.Amber };
    }

    /// <summary>A young dragon, still round with milk.</summary>
    public static Figure Whelp()
    {
        Color scales = Color.Hex("e0583f"), belly = Color.Hex("ffe3a8"), horn = Color.Hex("fff0d8");
        Paint Scale(Vector3 p) => scales.Lighter(0.18f * Curve.Between(0.5f, 0.9f, p.Y));
        Solid head = Form.Ball(0.200f, 0.180f, 0.180f, 10, 16).Move(0, 0.790f, 0.010f).Paint(Scale);
        Solid whelp = new Solid()
            .Add(Form.Tower(12, Cut.At(0.290f, 0.04f, 0.05f), Cut.At(0.315f, 0.120f, 0.120f), Cut.At(0.390f, 0.175f, 0.165f),
                Cut.At(0.480f, 0.160f, 0.150f), Cut.At(0.580f, 0.100f, 0.100f), Cut.At(0.640f, 0.07f, 0.07f)).Paint(Scale).Tie(Bone.Hips))
            .Add(Form.Ball(0.125f, 0.150f, 0.080f, 7, 10).Move(0, 0.430f, 0.098f).Paint(belly).Tie(Bone.Hips))
            .Add(Skull.Face(head, new Vector3(0, 0.795f, 0.010f), 0.40f).Tie(Bone.Head))
            .Add(Form.Ball(0.115f, 0.072f, 0.100f, 6, 10).Move(0, 0.700f, 0.160f).Paint(p => p.Y < 0.69f ? belly : Scale(p)).Tie(Bone.Head))
            .AddPair(Form.Ball(0.012f, 4, 5).Move(0.036f, 0.730f, 0.246f).Paint(Hue.Ink).Tie(Bone.Head))
            .AddPair(Form.Loft(6, Vector3.UnitX, Cut.Round(0.100f, 0.930f, -0.030f, 0.042f), Cut.Round(0.135f, 1.010f, -0.090f, 0.028f),
                Cut.Round(0.130f, 1.050f, -0.170f, 0)).Paint(horn).Tie(Bone.Head))
            .AddPair(Form.Slab(new Vector2(0.05f, 0), 0.026f, 0.005f, new(0, -0.035f), new(0.10f, -0.045f), new(0.085f, 0), new(0.13f, 0.045f),
                new(0.04f, 0.050f), new(0, 0.035f)).Turn(0, 34, 0).Move(0.180f, 0.790f, -0.020f).Paint(belly).Tie(Bone.Head))
            .AddPair(Form.Loft(6, Vector3.UnitZ, Cut.Round(0.130f, 0.520f, 0.060f, 0.040f), Cut.Round(0.185f, 0.460f, 0.120f, 0.034f),
                Cut.Round(0.165f, 0.440f, 0.175f, 0.022f)).Paint(Scale).Tie(Bone.Hips))
            .AddPair(Form.Ball(0.066f, 0.080f, 0.078f, 5, 8).Move(0.110f, 0.330f, 0.030f).Paint(Scale).Tie(Bone.ThighR))
            .AddPair(Form.Ball(0.052f, 0.036f, 0.076f, 5, 8).Move(0.116f, 0.262f, 0.070f).Paint(scales.Darker(0.15f)).Tie(Bone.ThighR))
            .AddPair(Membrane(Body[Bone.WingR], 0.40f, scales.Darker(0.12f), Hue.Amber));

        Vector3[] tail = [new(0, 0.380f, -0.100f), new(0, 0.300f, -0.210f), new(0, 0.280f, -0.330f), new(0, 0.350f, -0.440f)];
        var cuts = new Cut[6];
        for (int i = 0; i < cuts.Length; i++)
        {
            float radius = Curve.Mix(0.095f, 0.024f, i / 5f);
            cuts[i] = new Cut(Curve.Along(tail, i / 5f), radius, radius);
        }
        Func<Vector3, Bytes4> follow = Ties.Along(Body, 0.06f, Bone.Hips, Bone.Tail, Bone.TailEnd);
        whelp.Add(Form.Loft(8, Vector3.UnitX, cuts).Paint(Scale).Tie(follow));
        whelp.Add(Form.Slab(new Vector2(0, 0.05f), 0.030f, 0.006f, new(0, 0), new(0.066f, 0.040f), new(0.030f, 0.060f), new(0, 0.130f),
            new(-0.030f, 0.060f), new(-0.066f, 0.040f)).Turn(-36, 0, 0).Move(0, 0.345f, -0.435f).Paint(Hue.Amber).Tie(Bone.TailEnd));
        for (int i = 0; i < 5; i++)
        {
            whelp.Add(Form.Tower(4, Cut.At(0, 0.016f, 0.034f), Cut.At(0.070f, 0, 0, -0.035f)).Turn(-52 + i * 4, 0, 0)
                .Move(0, 0.860f - i * 0.118f, -0.165f + (i is 1 or 2 ? 0.050f : 0)).Paint(Hue.Amber).Tie(i < 1 ? Bone.Head : Bone.Hips));
        }
        return new Figure(whelp, Body) { Face = FaceKind.Critter, Eyes = Hue.Amber };
    }

    private static Solid Ear(float length, Color fur, Color inside) => new Solid()
        .Add(Form.Slab(new Vector2(0, length * 0.35f), 0.050f, 0.010f, new(-0.075f, 0), new(0.075f, 0), new(0.070f, length * 0.45f),
            new(0.010f, length), new(-0.070f, length * 0.45f)).Paint(fur))
        .Add(Form.Slab(new Vector2(0, length * 0.35f), 0.030f, 0.010f, new(-0.045f, 0.02f), new(0.045f, 0.02f), new(0.042f, length * 0.42f),
            new(0.008f, length * 0.82f), new(-0.042f, length * 0.42f)).Move(0, 0, 0.016f).Paint(inside).Outline(0));

    /// <summary>A right wing of skin between fingers; its outer half follows the wing tip.</summary>
    private static Solid Membrane(Vector3 root, float span, Color bone, Color skin)
    {
        Solid sail = Form.Slab(new Vector2(span * 0.5f, -0.02f), 0.020f, 0.008f,
                new(0, -0.10f), new(span * 0.24f, -span * 0.16f), new(span * 0.40f, -span * 0.40f), new(span * 0.56f, -span * 0.14f),
                    new(span * 0.78f, -span * 0.26f), new(span * 0.84f, 0),
                new(span * 1.12f, span * 0.04f), new(span * 0.80f, span * 0.42f), new(span * 0.46f, span * 0.32f), new(0, 0.05f))
            .Paint(skin);
        var wing = new Solid().Add(sail).Add(Form.Loft(5, Vector3.UnitZ, Cut.Round(0, 0, 0, 0.026f),
            Cut.Round(span * 0.46f, span * 0.33f, 0, 0.022f), Cut.Round(span * 0.80f, span * 0.43f, 0, 0.016f),
            Cut.Round(span * 1.14f, span * 0.04f, 0, 0.006f)).Paint(bone))
            .Add(Form.Loft(5, Vector3.UnitZ, Cut.Round(span * 0.78f, span * 0.42f, 0, 0.016f), Cut.Round(span * 0.79f, -span * 0.26f, 0, 0.006f))
                .Paint(bone))
            .Add(Form.Loft(5, Vector3.UnitZ, Cut.Round(span * 0.74f, span * 0.42f, 0, 0.016f), Cut.Round(span * 0.41f, -span * 0.40f, 0, 0.006f))
                .Paint(bone));
        float elbow = span * 0.48f;
        return wing.Turn(0, 14, 0).Move(root).Tie(p => Ties.Between(Bone.WingR, Bone.WingTipR,
            Curve.Between(root.X + elbow * 0.8f, root.X + elbow * 1.3f, p.X)));
    }
}
