using System.Numerics;
using Vellmarch.Art.World.Painting;
using Vellmarch.Art.World.People;
using Vellmarch.Art.World.Rig;
using Vellmarch.Engine;
using Vellmarch.Engine.World;
using Vellmarch.Skin.Solids;

namespace Vellmarch.Art.World.Creatures;

/// <summary>Beings that are one soft body.</summary>
internal static class Blobs
{
    private static readonly Anatomy Soft = new((Bone.Hips, 0, 0, 0), (Bone.Chest, 0, 0.20f, 0), (Bone.Head, 0, 0.40f, 0));

    private static readonly Func<Vector3, Bytes4> SoftSkin = Ties.Along(Soft, 0.10f, Bone.Hips, Bone.Chest, Bone.Head);

    /// <summary>A drop of jelly with a sprout on its head.</summary>
    public static Figure Slime()
    {
        Color deep = Color.Hex("2fa39a"), pale = Color.Hex("a5f0c4");
        Solid body = Form.Tower(16,
                Cut.At(0, 0.22f, 0.21f), Cut.At(0.030f, 0.300f, 0.285f), Cut.At(0.100f, 0.330f, 0.310f), Cut.At(0.200f, 0.312f, 0.292f),
                    Cut.At(0.300f, 0.250f, 0.236f),
                Cut.At(0.380f, 0.165f, 0.158f), Cut.At(0.440f, 0.090f, 0.086f, -0.010f), Cut.At(0.490f, 0.040f, 0.038f, -0.026f),
                    Cut.At(0.520f, 0, 0, -0.046f))
            .Paint(p => new Paint(deep.Mix(pale, Curve.Between(0.02f, 0.42f, p.Y)), Gloss: 1, Glow: 0.12f));
        Solid slime = new Solid().Add(Skull.Face(body, new Vector3(0, 0.205f, 0), 0.50f)).Tie(SoftSkin);
        foreach (int side in (ReadOnlySpan<int>)[1, -1])
            slime.Add(Leaf(0.15f).Turn(-30, 0, 0).Turn(0, side * 68, 0).Move(0, 0.500f, -0.040f).Paint(Color.Hex("9ad14f")).Tie(Bone.Head));
        return new Figure(slime, Soft) { Face = FaceKind.Critter, Eyes = Hue.Teal.Lighter(0.4f) };
    }

    public static Figure Mushroom()
    {
        Color cap = Color.Hex("e2553f"), stalk = Color.Hex("fdeccd");
        Solid stem = Form.Tower(14, Cut.At(0.040f, 0.12f, 0.12f), Cut.At(0.070f, 0.190f, 0.180f), Cut.At(0.160f, 0.214f, 0.200f),
            Cut.At(0.270f, 0.190f, 0.180f), Cut.At(0.380f, 0.150f, 0.146f))
            .Paint(p => stalk.Darker(0.20f * Curve.Between(0.30f, 0.38f, p.Y)));
        var body = new Solid()
            .Add(Skull.Face(stem, new Vector3(0, 0.200f, 0), 0.34f))
            .Add(Form.Tower(18, Cut.At(0.350f, 0.16f, 0.16f), Cut.At(0.315f, 0.300f, 0.296f), Cut.At(0.335f, 0.350f, 0.345f),
                Cut.At(0.400f, 0.350f, 0.345f), Cut.At(0.500f, 0.285f, 0.280f), Cut.At(0.580f, 0.170f, 0.168f), Cut.At(0.612f, 0, 0))
                .PaintFaces(p => p.Y < 0.325f ? stalk.Darker(0.25f) : cap.Lighter(0.25f * Curve.Between(0.4f, 0.6f, p.Y))));
        for (int i = 0; i < 8; i++)
        {
            float around = 45 * i + 12, up = i % 2 == 0 ? 0.455f : 0.548f, away = i % 2 == 0 ? 0.318f : 0.215f;
            body.Add(Form.Ball(0.052f, 0.052f, 0.020f, 4, 8).Turn(i % 2 == 0 ? -28 : -52, 0, 0).Move(0, up, away).Turn(0, around, 0)
                .Paint(Hue.Cream));
        }
        body.Tie(SoftSkin).AddPair(Form.Ball(0.070f, 0.050f, 0.090f, 5, 8).Move(0.090f, 0.045f, 0.030f).Paint(Color.Hex("b8794f")).Tie(Bone.Hips));
        return new Figure(body, Soft) { Face = FaceKind.Critter, Eyes = Hue.Amber };
    }

    /// <summary>A lost light in a torn hood; it floats.</summary>
    public static Figure Spirit()
    {
        Color cloth = Color.Hex("7d74c9"), hem = Color.Hex("cfe9ff");
        var shroud = new Solid().Add(Form.Tower(16, Cut.At(0.300f, 0.08f, 0.08f), Cut.At(0.200f, 0.230f, 0.220f), Cut.At(0.330f, 0.200f, 0.190f),
            Cut.At(0.480f, 0.200f, 0.188f), Cut.At(0.620f, 0.245f, 0.230f),
                Cut.At(0.780f, 0.240f, 0.228f), Cut.At(0.900f, 0.170f, 0.165f), Cut.At(0.970f, 0.085f, 0.085f, -0.045f),
                    Cut.At(0.985f, 0, 0, -0.130f))
            .Bend(p => p.Y > 0.25f ? p : p with { Y = p.Y + 0.10f * MathF.Cos(MathF.Atan2(p.X, p.Z) * 5) })
            .Paint(p => new Paint(cloth.Mix(hem, Curve.Between(0.50f, 0.12f, p.Y)), Glow: 0.5f * Curve.Between(0.50f, 0.12f, p.Y))));
        // Deep in the hood there is only night, and two lights.
        shroud.Add(Form.Ball(0.178f, 0.160f, 0.170f, 8, 14).Move(0, 0.715f, 0.084f).Paint(Hue.Ink.Mix(cloth, 0.10f)).Outline(0));
        const int Points = 15;
        var rim = new Cut[Points + 1];
        for (int i = 0; i <= Points; i++)
        {
            (float sin, float cos) = MathF.SinCos(MathF.Tau * i / Points);
            rim[i] = new Cut(new Vector3(sin * 0.146f, 0.722f + cos * 0.138f, 0.212f - 0.030f * MathF.Abs(sin) - 0.022f * cos), 0.026f, 0.024f);
        }
        shroud.Add(Form.Loft(6, Vector3.UnitZ, rim).Paint(cloth.Lighter(0.18f)));
        foreach (int side in (ReadOnlySpan<int>)[1, -1])
        {
            shroud.Add(Form.Ball(0.028f, 0.040f, 0.014f, 5, 8).Turn(0, side * 16, side * 10).Move(side * 0.062f, 0.715f, 0.246f)
                .Paint(new Paint(Color.Hex("aef4ff"), Glow: 1)).Outline(0));
            shroud.Add(Form.Loft(6, Vector3.UnitZ, Cut.Round(side * 0.17f, 0.540f, 0.050f, 0.056f),
                Cut.Round(side * 0.25f, 0.490f, 0.130f, 0.052f), Cut.Round(side * 0.26f, 0.480f, 0.225f, 0.032f)).Paint(cloth.Lighter(0.1f)));
        }
        // The lantern it carries.
        shroud.Add(Form.Ball(0.062f, 5, 8).Move(0.26f, 0.370f, 0.250f).Paint(new Paint(Color.Hex("ffd97a"), Glow: 1)));
        shroud.Add(Form.Tower(6, Cut.At(0.300f, 0.05f, 0.05f), Cut.At(0.312f, 0.066f, 0.066f), Cut.At(0.325f, 0.04f, 0.04f))
            .Move(0.26f, 0, 0.250f).Paint(Hue.Gold));
        shroud.Add(Form.Tower(6, Cut.At(0.415f, 0.05f, 0.05f), Cut.At(0.428f, 0.060f, 0.060f), Cut.At(0.470f, 0.010f, 0.010f))
            .Move(0.26f, 0, 0.250f).Paint(Hue.Gold));
        return new Figure(shroud.Tie(SoftSkin), Soft) { Face = FaceKind.Critter, Eyes = Color.Hex("aef4ff") };
    }

    private static Solid Leaf(float length) => Form.Slab(new Vector2(0, length * 0.5f), 0.022f, 0.005f,
        new(0, 0), new(length * 0.26f, length * 0.30f), new(length * 0.22f, length * 0.68f), new(0, length),
            new(-length * 0.22f, length * 0.68f), new(-length * 0.26f, length * 0.30f));
}
