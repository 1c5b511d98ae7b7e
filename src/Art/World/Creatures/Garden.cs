using System.Numerics;
using Vellmarch.Art.World.Painting;
using Vellmarch.Art.World.People;
using Vellmarch.Art.World.Rig;
using Vellmarch.Engine;
using Vellmarch.Engine.World;
using Vellmarch.Skin.Solids;

namespace Vellmarch.Art.World.Creatures;

/// <summary>Pests of gardens and ponds.</summary>
internal static class Garden
{
    private static readonly Anatomy Soft = new((Bone.Hips, 0, 0, 0), (Bone.Chest, 0, 0.200f, 0), (Bone.Head, 0, 0.400f, 0),
        (Bone.Jaw, 0, 0.230f, -0.160f), (Bone.Tail, 0, 0.300f, -0.180f));

    private static readonly Func<Vector3, Bytes4> SoftTies = Ties.Along(Soft, 0.10f, Bone.Hips, Bone.Chest, Bone.Head);

    /// <summary>A large toad that demands a toll.</summary>
    public static Figure TollToad()
    {
        Color skin = Color.Hex("7FA65A"), belly = Color.Hex("F3E3A9"), wart = Color.Hex("5C7F4C");
        Solid body = Form.Tower(16, Cut.At(0.005f, 0.20f, 0.18f), Cut.At(0.030f, 0.310f, 0.285f), Cut.At(0.120f, 0.350f, 0.320f),
            Cut.At(0.220f, 0.325f, 0.300f), Cut.At(0.310f, 0.265f, 0.245f, 0.012f), Cut.At(0.390f, 0.170f, 0.160f, 0.030f),
            Cut.At(0.420f, 0, 0, 0.040f))
            .Paint(p => skin.Lighter(0.12f * Curve.Between(0.2f, 0.4f, p.Y))
                .Mix(belly, Curve.Between(0.02f, 0.10f, p.Z) * Curve.Between(0.26f, 0.18f, p.Y)));
        Solid toad = new Solid().Add(body.Smooth(Form.RoundCrease))
            // Eyes on top of the head.
            .AddPair(Form.Ball(0.085f, 0.085f, 0.080f, 7, 10).Move(0.135f, 0.395f, 0.120f).Paint(skin))
            .AddPair(Form.Ball(0.060f, 0.060f, 0.030f, 6, 10).Turn(0, 12, 0).Move(0.140f, 0.402f, 0.178f)
                .Paint(new Paint(Color.Hex("FFD75E"), Gloss: 1)).Outline(0.5f))
            .AddPair(Form.Box(0.074f, 0.020f, 0.016f, 0.006f).Turn(0, 12, 0).Move(0.146f, 0.402f, 0.206f).Paint(Hue.Ink).Outline(0))
            .AddPair(Form.Sheet(5, 2, 0.020f, (u, v) => new Vector3(0.140f + 0.080f * MathF.Sin((u - 0.5f) * 2.6f), 0.440f - 0.028f * v,
                0.130f + 0.084f * MathF.Cos((u - 0.5f) * 2.6f))).Paint(skin.Darker(0.12f)).Outline(0.4f))
            .Add(Parts.Pipe(5, 12, _ => 0.009f, new(0.215f, 0.262f, 0.190f), new(0.130f, 0.228f, 0.282f), new(0, 0.236f, 0.302f),
                new(-0.130f, 0.228f, 0.282f), new(-0.215f, 0.262f, 0.190f)).Paint(wart.Darker(0.4f)).Outline(0))
            .AddPair(Form.Ball(0.095f, 0.048f, 0.110f, 5, 9).Move(0.185f, 0.040f, 0.250f).Paint(skin.Darker(0.08f)))
            .AddPair(Form.Ball(0.130f, 0.110f, 0.170f, 6, 9).Move(0.285f, 0.105f, -0.040f).Paint(skin.Darker(0.05f)))
            .AddPair(Form.Ball(0.090f, 0.034f, 0.120f, 5, 9).Move(0.320f, 0.030f, 0.080f).Paint(skin.Darker(0.12f)));
        for (int i = 0; i < 12; i++)
        {
            (float sin, float cos) = MathF.SinCos(Angles.Radians(100 + 160 * Noise.Chance(i, 4)));
            float y = 0.160f + 0.170f * Noise.Chance(i, 5), far = Curve.Mix(0.345f, 0.235f, Curve.Between(0.15f, 0.33f, y));
            toad.Add(Form.Ball(0.020f + 0.014f * Noise.Chance(i, 6), 4, 6).Move(sin * far, y, cos * far * 0.92f).Paint(wart).Outline(0.5f));
        }
        Solid box = new Solid().Add(Form.Box(0.270f, 0.180f, 0.210f, 0.020f).Paint(Parts.Brass))
            .Add(Form.Box(0.284f, 0.026f, 0.224f, 0.008f).Move(0, 0.050f, 0).Paint(Parts.Brass.Darker(0.35f)))
            .Add(Form.Box(0.080f, 0.014f, 0.020f, 0.003f).Move(0, 0.092f, 0.020f).Paint(Hue.Ink).Outline(0))
            .Add(Form.Ball(0.024f, 0.030f, 0.014f, 5, 8).Move(0, -0.010f, 0.106f).Paint(Parts.Brass.Darker(0.35f)))
            .Add(Coin().Turn(0, 30, 0).Move(0.020f, 0.118f, 0.020f)).Add(Coin().Turn(90, 0, 0).Move(0.090f, 0.098f, -0.040f));
        toad.Tie(SoftTies).Add(box.Turn(-14, 0, 5).Move(0, 0.440f, -0.120f).Tie(Bone.Head)).Add(Form.Sheet(14, 1, 0.014f, (u, v) =>
        {
            (float sin, float cos) = MathF.SinCos(MathF.Tau * u);
            return new Vector3(sin * 0.300f, 0.262f + 0.150f * cos + 0.03f * v, -0.080f - 0.045f * v + 0.05f * cos);
        }).Paint(Hue.DarkLeather).Tie(SoftTies));
        return new Figure(toad, Soft);
    }

    /// <summary>Frogs that sing in turns.</summary>
    public static Solid Frogs()
    {
        return Frog(Color.Hex("7FBF58")).Move(0, 0, 0.12f)
            .Add(Frog(Color.Hex("5FA88A")).Scale(0.8f).Turn(0, -28, 0).Move(-0.30f, 0, -0.04f))
            .Add(Frog(Color.Hex("B4C24E")).Scale(0.9f).Turn(0, 26, 0).Move(0.30f, 0, -0.06f));

        static Solid Frog(Color skin) => new Solid()
            .Add(Form.Ball(0.150f, 0.120f, 0.160f, 8, 12).Turn(-16, 0, 0).Move(0, 0.130f, 0)
                .Paint(p => skin.Lighter(0.5f * Curve.Between(0.12f, 0.04f, p.Y))))
            .AddPair(Form.Ball(0.046f, 6, 9).Move(0.072f, 0.245f, 0.070f).Paint(skin))
            .AddPair(Form.Ball(0.034f, 0.034f, 0.016f, 6, 9).Move(0.076f, 0.250f, 0.106f).Paint(new Paint(Hue.Cream, Gloss: 1))
                .Outline(0.5f))
            .AddPair(Form.Ball(0.014f, 0.020f, 0.008f, 5, 7).Move(0.076f, 0.250f, 0.122f).Paint(Hue.Ink).Outline(0))
            .Add(Parts.Pipe(5, 8, _ => 0.006f, new(0.100f, 0.160f, 0.120f), new(0, 0.140f, 0.162f), new(-0.100f, 0.160f, 0.120f))
                .Paint(skin.Darker(0.5f)).Outline(0))
            .AddPair(Form.Ball(0.060f, 0.056f, 0.080f, 5, 8).Move(0.130f, 0.055f, -0.030f).Paint(skin.Darker(0.08f)))
            .AddPair(Form.Ball(0.044f, 0.018f, 0.060f, 5, 8).Move(0.080f, 0.018f, 0.130f).Paint(skin.Darker(0.12f)));
    }

    private static Solid Coin() => Form.Tower(10, Cut.At(-0.006f, 0.030f, 0.030f), Cut.At(0.006f, 0.030f, 0.030f)).Turn(90, 0, 0)
        .Paint(Hue.Gold).Outline(0.6f);

    /// <summary>A turnip that bites.</summary>
    public static Figure Snapturnip()
    {
        Color white = Color.Hex("FDF3E3"), violet = Color.Hex("A2559A"), leaf = Color.Hex("6DB150");
        Paint Skin(Vector3 p) =>
            new Paint(white.Mix(violet, Curve.Between(0.24f, 0.36f, p.Y + 0.014f * MathF.Sin(MathF.Atan2(p.X, p.Z) * 9))), Gloss: 0.25f);
        const float Lip = 0.235f;
        Solid low = new Solid()
            .Add(Form.Tower(16, Cut.At(0.050f, 0, 0), Cut.At(0.070f, 0.090f, 0.090f), Cut.At(0.120f, 0.200f, 0.195f),
                Cut.At(0.180f, 0.262f, 0.255f), Cut.At(Lip - 0.008f, 0.285f, 0.277f), Cut.At(Lip - 0.008f, 0.255f, 0.247f),
                Cut.At(0.170f, 0.20f, 0.19f)).Paint(Skin))
            .Add(Form.Tower(14, Cut.At(0.150f, 0.19f, 0.18f), Cut.At(0.200f, 0.250f, 0.242f)).Paint(Color.Hex("8E2F52")).Outline(0))
            .Add(Form.Ball(0.110f, 0.030f, 0.130f, 5, 10).Move(0, 0.205f, 0.090f).Paint(Hue.Rose).Outline(0.4f));
        Solid lid = new Solid()
            .Add(Skull.Face(Form.Tower(18, Cut.At(Lip, 0.20f, 0.19f), Cut.At(Lip, 0.286f, 0.278f), Cut.At(0.300f, 0.292f, 0.284f),
                Cut.At(0.380f, 0.262f, 0.255f), Cut.At(0.450f, 0.180f, 0.175f), Cut.At(0.490f, 0.080f, 0.078f), Cut.At(0.495f, 0, 0))
                .Paint(Skin), new Vector3(0, 0.345f, 0), 0.480f))
            .Add(Form.Tower(14, Cut.At(Lip + 0.010f, 0, 0), Cut.At(Lip + 0.002f, 0.272f, 0.264f)).Paint(Color.Hex("8E2F52")).Outline(0));
        for (int i = -4; i <= 4; i++)
        {
            // Teeth meet like those of a zip.
            (float sin, float cos) = MathF.SinCos(Angles.Radians(i * 17));
            (float sin2, float cos2) = MathF.SinCos(Angles.Radians(i * 17 + 8.5f));
            lid.Add(Form.Tower(4, Cut.At(-0.046f, 0, 0), Cut.At(0.010f, 0.026f, 0.014f)).Turn(0, i * 17, 0)
                .Move(sin * 0.276f, Lip, cos * 0.268f).Paint(Hue.Cream).Outline(0.6f));
            low.Add(Form.Tower(4, Cut.At(-0.010f, 0.024f, 0.014f), Cut.At(0.040f, 0, 0)).Turn(0, i * 17 + 8.5f, 0)
                .Move(sin2 * 0.268f, Lip - 0.010f, cos2 * 0.260f).Paint(Hue.Cream).Outline(0.6f));
        }
        for (int i = 0; i < 6; i++)
        {
            (float sin, float cos) = MathF.SinCos(MathF.Tau * i / 6 + 0.4f);
            float high = 0.260f + 0.060f * (i % 2);
            lid.Add(Parts.Tuft(new(sin * 0.020f, 0.480f, cos * 0.020f), new(sin * (0.170f - 0.05f * (i % 2)), 0.480f + high, cos * 0.150f),
                0.052f).Paint(p => leaf.Darker(0.25f * Curve.Between(0.62f, 0.50f, p.Y)).Lighter(0.12f * (i % 2))));
        }
        Solid turnip = new Solid().Add(low.Tie(SoftTies)).Add(lid.Tie(Bone.Jaw));
        foreach ((float around, float reach) in (ReadOnlySpan<(float, float)>)[(40, 0.21f), (-40, 0.21f), (130, 0.20f), (-130, 0.20f)])
        {
            (float sin, float cos) = MathF.SinCos(Angles.Radians(around));
            turnip.Add(Parts.Pipe(6, 5, t => 0.034f * (1 - 0.7f * t), new(sin * 0.090f, 0.100f, cos * 0.090f),
                new(sin * reach * 0.9f, 0.050f, cos * reach * 0.9f), new(sin * reach * 1.3f, 0.014f, cos * reach * 1.3f))
                .Paint(white.Darker(0.14f)).Tie(Bone.Hips));
        }
        return new Figure(turnip, Soft) { Face = FaceKind.Critter, Eyes = Hue.Moss };
    }

    /// <summary>A moth whose wings are lampshades.</summary>
    public static Figure Lampmoth()
    {
        Anatomy bones = new((Bone.Hips, 0, 0.520f, 0), (Bone.Head, 0, 0.690f, 0.040f), (Bone.Jaw, 0, 0.640f, 0.160f),
            (Bone.Tail, 0, 0.430f, -0.080f), (Bone.WingR, 0.080f, 0.640f, -0.050f), (Bone.WingTipR, 0.290f, 0.700f, -0.070f),
            (Bone.ThighR, 0.070f, 0.440f, 0.060f));
        Color fur = Color.Hex("F8E6C8"), dark = Color.Hex("8A6484");
        Solid moth = new Solid()
            .Add(Form.Tower(12, Cut.At(0.480f, 0.05f, 0.05f), Cut.At(0.510f, 0.120f, 0.115f), Cut.At(0.580f, 0.140f, 0.130f),
                Cut.At(0.650f, 0.100f, 0.095f)).Paint(fur).Tie(Bone.Hips))
            .Add(Form.Loft(12, Vector3.UnitX, Cut.Round(0, 0.520f, -0.010f, 0.090f), Cut.Round(0, 0.440f, -0.050f, 0.130f),
                Cut.Round(0, 0.340f, -0.100f, 0.120f), Cut.Round(0, 0.250f, -0.140f, 0.070f), Cut.Round(0, 0.200f, -0.160f, 0))
                .Smooth(Form.RoundCrease)
                .PaintFaces(p => (int)(p.Y * 26) % 2 == 0 ? new Paint(Color.Hex("FFE08A"), Glow: 1) : new Paint(Color.Hex("F7B84E"),
                    Glow: 0.7f)).Tie(Ties.Along(bones, 0.05f, Bone.Hips, Bone.Tail)))
            .Add(Skull.Face(Form.Ball(0.150f, 0.140f, 0.140f, 10, 14).Move(0, 0.770f, 0.060f).Paint(fur.Lighter(0.1f)),
                new Vector3(0, 0.775f, 0.060f), 0.310f).Tie(Bone.Head));
        for (int i = 0; i < 11; i++)
        {
            (float sin, float cos) = MathF.SinCos(MathF.Tau * i / 11);
            moth.Add(Parts.Tuft(new(sin * 0.070f, 0.665f, cos * 0.070f), new(sin * 0.180f, 0.590f + 0.010f * (i % 2), cos * 0.170f), 0.050f)
                .Paint(i % 2 == 0 ? fur : fur.Darker(0.12f)).Tie(Bone.Hips));
        }
        moth.AddPair(Parts.Pipe(6, 6, t => 0.012f, new(0.050f, 0.890f, 0.100f), new(0.100f, 1.010f, 0.130f), new(0.190f, 1.040f, 0.150f))
            .Paint(dark).Tie(Bone.Head)).AddPair(Form.Ball(0.030f, 5, 7).Move(0.196f, 1.040f, 0.152f).Paint(Parts.Warm).Tie(Bone.Head))
            .AddPair(Form.Limb(5, new Cut(bones[Bone.ThighR], 0.016f, 0.016f), new Cut(new(0.090f, 0.340f, 0.120f), 0.012f, 0.012f))
                .Paint(dark).Tie(Bone.ThighR))
            .AddPair(Shade(0.165f, 0.300f, 0.060f).Turn(0, 0, -66).Move(0.075f, 0.660f, -0.050f)
                .Tie(p => Ties.Between(Bone.WingR, Bone.WingTipR, Curve.Between(0.24f, 0.36f, p.X))))
            .AddPair(Shade(0.115f, 0.210f, 0.045f).Turn(0, 0, -118).Move(0.080f, 0.590f, -0.060f).Tie(Bone.WingR));
        return new Figure(moth, bones) { Face = FaceKind.Critter, Eyes = Hue.Amber };

        // Half a lampshade with pleats and a fringe, as a wing.
        Solid Shade(float wide, float long_, float narrow)
        {
            Color cloth = Color.Hex("F29A5C");
            Solid shade = new Solid().Add(Form.Sheet(12, 4, 0.014f, (u, v) =>
            {
                float side = (u - 0.5f) * 2, at = Curve.Mix(narrow, wide, v), pleat = 0.014f * MathF.Cos(u * 12 * MathF.PI) * v;
                return new Vector3(side * at, v * long_ - 0.20f * long_ * v * side * side, -0.045f + 0.07f * (1 - side * side) * v + pleat);
            }).PaintFaces(p => new Paint(p.Y > long_ * 0.74f ? dark : (int)((p.X / wide + 3) * 4) % 2 == 0 ? cloth : cloth.Lighter(0.35f),
                Glow: 0.25f)));
            for (int i = -4; i <= 4; i++)
                shade.Add(Form.Ball(0.014f, 0.022f, 0.014f, 4, 6).Move(i * wide * 0.235f, long_ * (1.05f - 0.20f * i * i / 16f),
                    0.02f * (1 - i * i / 16f)).Paint(Parts.Brass).Outline(0.6f));
            return shade;
        }
    }

    /// <summary>A creature of mud that heals others.</summary>
    public static Figure Mudmother()
    {
        Color mud = Color.Hex("8B6A5C"), wet = Color.Hex("65506A"), reed = Color.Hex("8CA653");
        Solid body = Form.Tower(18, Cut.At(0, 0.30f, 0.28f), Cut.At(0.020f, 0.400f, 0.370f), Cut.At(0.080f, 0.385f, 0.355f),
            Cut.At(0.180f, 0.320f, 0.300f), Cut.At(0.320f, 0.275f, 0.258f), Cut.At(0.450f, 0.240f, 0.226f), Cut.At(0.560f, 0.180f, 0.170f),
            Cut.At(0.630f, 0.090f, 0.085f), Cut.At(0.645f, 0, 0))
            .Bend(p => p.Y > 0.25f ? p : p * new Vector3(1 + 0.07f * MathF.Cos(MathF.Atan2(p.X, p.Z) * 5), 1,
                1 + 0.07f * MathF.Cos(MathF.Atan2(p.X, p.Z) * 5)))
            .Paint(p => new Paint(mud.Mix(wet, Curve.Between(0.20f, 0.02f, p.Y)).Lighter(0.14f * Curve.Between(0.3f, 0.6f, p.Y)),
                Gloss: 0.5f));
        Solid mother = new Solid().Add(Skull.Face(body, new Vector3(0, 0.430f, 0), 0.440f))
            .AddPair(Parts.Pipe(8, 6, t => 0.072f - 0.018f * t, new(0.215f, 0.350f, 0.050f), new(0.320f, 0.270f, 0.140f),
                new(0.300f, 0.265f, 0.270f)).Paint(new Paint(mud, Gloss: 0.5f)))
            // An apron.
            .Add(Form.Sheet(6, 4, 0.014f, (u, v) =>
            {
                (float sin, float cos) = MathF.SinCos((u - 0.5f) * 1.2f);
                float far = Curve.Mix(0.312f, 0.425f, v);
                return new Vector3(sin * far, Curve.Mix(0.270f, 0.060f, v), cos * far * 0.95f);
            }).PaintFaces(p => p.Y < 0.095f ? Hue.Azure : Hue.Cream));
        for (int i = 0; i < 17; i++)
        {
            float around = Angles.Radians(i * 137.5f), away = 0.030f + 0.085f * Noise.Chance(i, 8);
            Vector3 root = new(MathF.Sin(around) * away, 0.610f - away * 0.3f, MathF.Cos(around) * away - 0.020f),
                tip = new(MathF.Sin(around) * (away + 0.130f), 0.800f + 0.14f * Noise.Chance(i, 9),
                    MathF.Cos(around) * (away + 0.100f) - 0.050f);
            mother.Add(Parts.Tuft(root, tip, 0.017f).Paint(reed.Darker(0.25f * Noise.Chance(i, 10))).Outline(0.7f));
            if (i % 5 == 0)
                mother.Add(Form.Ball(0.020f, 0.046f, 0.020f, 5, 7).Move(tip - new Vector3(0, 0.020f, 0)).Paint(Color.Hex("7A4A38")));
        }
        Solid ladle = new Solid().Add(Form.Tower(6, Cut.At(-0.160f, 0.014f, 0.014f), Cut.At(0.260f, 0.012f, 0.012f)).Paint(Hue.Wood))
            .Add(Form.Ball(0.062f, 0.050f, 0.062f, 6, 9).Move(0, 0.285f, 0.030f).Paint(Hue.Wood))
            .Add(Form.Ball(0.046f, 0.016f, 0.046f, 4, 9).Move(0, 0.322f, 0.030f).Paint(new Paint(Color.Hex("7FD0C8"), Gloss: 1, Glow: 0.3f))
                .Outline(0));
        mother.Tie(SoftTies).Add(ladle.Turn(14, 0, -16).Move(0.300f, 0.300f, 0.310f).Tie(Bone.Chest));
        return new Figure(mother, Soft) { Face = FaceKind.Critter, Eyes = Hue.Teal };
    }
}
