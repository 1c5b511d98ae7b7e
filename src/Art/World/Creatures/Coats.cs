using System.Numerics;
using Vellmarch.Art.World.People;
using Vellmarch.Art.World.Rig;
using Vellmarch.Engine;
using Vellmarch.Engine.World;
using Vellmarch.Skin.Solids;

namespace Vellmarch.Art.World.Creatures;

/// <summary>Empty coats that move by themselves.</summary>
internal static class Coats
{
    private static readonly Anatomy Bones = new((Bone.Hips, 0, 0.400f, 0), (Bone.Chest, 0, 0.620f, 0), (Bone.Head, 0, 0.900f, 0),
        (Bone.UpperArmR, 0.165f, 0.700f, 0), (Bone.ForearmR, 0.270f, 0.540f, 0.010f),
        (Bone.HandR, 0.320f, 0.340f, 0.030f), (Bone.Tail, 0, 0.300f, 0), (Bone.Cape, 0, 0.700f, -0.140f),
        (Bone.CapeEnd, 0, 0.400f, -0.180f));

    private static readonly Func<Vector3, Bytes4> TrunkTies = Ties.Along(Bones, 0.08f, Bone.Hips, Bone.Chest);

    public static Figure LostCoat()
    {
        Color cloth = Color.Hex("6E6590"), lining = Color.Hex("3A3050");
        Solid coat = Coat(p => p.Y < 0.165f ? cloth.Darker(0.25f) : cloth, lining)
            .Add(Hat(cloth.Darker(0.3f), Hue.Crimson).Turn(-8, 0, 9).Move(0.010f, 0.985f, 0.010f).Tie(Bone.Head))
            // Glowing eyes inside the collar.
            .AddPair(Form.Ball(0.018f, 0.024f, 0.012f, 5, 8).Move(0.046f, 0.862f, 0.052f).Paint(new Paint(Color.Hex("DCD8FF"), Glow: 1))
                .Outline(0).Tie(Bone.Chest));
        for (int i = 0; i < 3; i++)
            coat.Add(Form.Ball(0.016f, 4, 6).Move(0.050f, 0.400f + i * 0.110f, 0.158f - 0.010f * i).Paint(Parts.Brass).Outline(0.6f)
                .Tie(TrunkTies));
        // A ticket from the cloakroom.
        coat.Add(Form.Box(0.060f, 0.040f, 0.006f, 0.002f).Turn(0, 0, 14).Move(0.110f, 0.610f, 0.140f).Paint(Hue.Cream).Tie(Bone.Chest))
            .Add(Form.Box(0.036f, 0.006f, 0.008f, 0.001f).Turn(0, 0, 14).Move(0.110f, 0.612f, 0.142f).Paint(Hue.Ink).Outline(0)
                .Tie(Bone.Chest));
        return new Figure(coat, Bones);
    }

    /// <summary>A huge empty coat with stars on it.</summary>
    public static Figure LongEvening()
    {
        Color night = Color.Hex("3B3568"), dusk = Color.Hex("8A5BA8"), glow = Color.Hex("F59A6C");
        Paint Sky(Vector3 p)
        {
            float down = Curve.Between(0.80f, 0.14f, p.Y);
            return new Paint(down < 0.6f ? night.Mix(dusk, down / 0.6f) : dusk.Mix(glow, (down - 0.6f) / 0.4f),
                Glow: 0.10f + 0.35f * down * down);
        }
        Solid coat = Coat(Sky, Color.Hex("221C44"));
        for (int i = 0; i < 44; i++)
        {
            // There are more stars near the shoulders.
            float around = Angles.Radians(360 * Noise.Chance(i, 31)), y = 0.30f + 0.50f * MathF.Sqrt(Noise.Chance(i, 32)),
                size = 0.004f + 0.006f * Noise.Chance(i, 33);
            float wide = Curve.Mix(0.262f, 0.142f, Curve.Between(0.25f, 0.78f, y));
            if (MathF.Cos(around) > 0.86f)
                continue;
            coat.Add(Form.Ball(size, 4, 5).Move(MathF.Sin(around) * wide, y, MathF.Cos(around) * wide * 0.84f)
                .Paint(new Paint(Color.Hex("FFF6CF"), Glow: 1)).Outline(0).Tie(TrunkTies));
        }
        ReadOnlySpan<(Vector3 Place, float Turn)> keys = [(new(-0.070f, 0.500f, 0.165f), 30), (new(0.060f, 0.300f, 0.205f), -50),
            (new(0.020f, 0.660f, 0.135f), 100)];
        foreach ((Vector3 place, float turn) in keys)
            coat.Add(Hushlings.Key(new Paint(Hue.Gold.Color, Gloss: 1, Glow: 0.7f)).Turn(0, 0, turn).Scale(0.55f).Move(place)
                .Tie(TrunkTies));
        ReadOnlySpan<(Vector3 Place, float Turn)> letters = [(new(0.045f, 0.560f, 0.165f), 16), (new(-0.060f, 0.380f, 0.195f), -22),
            (new(-0.030f, 0.230f, 0.220f), 8)];
        foreach ((Vector3 place, float turn) in letters)
            coat.Add(Letter().Turn(-8, 0, turn).Move(place).Tie(TrunkTies));
        coat.Add(Cake().Scale(0.75f).Move(0.030f, 0.415f, 0.200f).Tie(TrunkTies))
            .Add(Hat(night, dusk).Scale(1.05f).Turn(-6, 0, -7).Move(0, 1.000f, 0).Tie(Bone.Head))
            .Add(Form.Ball(0.030f, 0.030f, 0.010f, 6, 12).Turn(-14, 0, 0).Move(0.085f, 1.045f, 0.085f)
                .Paint(new Paint(Color.Hex("FFF3C4"), Glow: 1)).Tie(Bone.Head))
            .AddPair(Form.Ball(0.020f, 0.011f, 0.010f, 5, 8).Turn(0, 0, -10).Move(0.048f, 0.866f, 0.054f)
                .Paint(new Paint(Color.Hex("FFE3B0"), Glow: 1)).Outline(0).Tie(Bone.Chest));
        const float Size = 2.9f;
        return new Figure(coat.Outline(1 / Size), Bones.Sized(Size));
    }

    private static Solid Letter() => new Solid().Add(Form.Box(0.060f, 0.040f, 0.006f, 0.002f).Paint(new Paint(Hue.Cream, Glow: 0.4f)))
        .Add(Form.Ball(0.008f, 4, 6).Move(0, 0, 0.004f).Paint(Hue.Crimson).Outline(0)).Outline(0.5f);

    private static Solid Cake()
    {
        Solid cake = new Solid().Add(Form.Tower(10, Cut.At(0, 0.050f, 0.040f), Cut.At(0.034f, 0.050f, 0.040f)).Paint(Hue.Rose))
            .Add(Form.Tower(10, Cut.At(0.030f, 0.054f, 0.044f), Cut.At(0.042f, 0.052f, 0.042f), Cut.At(0.046f, 0.03f, 0.02f))
                .Paint(Hue.Cream));
        for (int i = -1; i <= 1; i++)
            cake.Add(Form.Tower(5, Cut.At(0.04f, 0.005f, 0.005f), Cut.At(0.066f, 0.005f, 0.005f)).Move(i * 0.024f, 0, 0.010f)
                .Paint(Hue.Azure)).Add(Form.Tower(5, Cut.At(0.066f, 0.004f, 0.004f), Cut.At(0.074f, 0.008f, 0.008f), Cut.At(0.090f, 0, 0))
                    .Move(i * 0.024f, 0, 0.010f).Paint(Hue.Flame).Outline(0));
        return cake.Outline(0.5f);
    }

    private static Solid Coat(Func<Vector3, Paint> paint, Paint lining)
    {
        // Open at the front: the two edges lie a little apart, and there is nothing between them but dark.
        Solid trunk = Form.Sheet(22, 9, 0.016f, (u, v) =>
        {
            float around = Angles.Radians(Curve.Mix(7, 353, u)), y = Curve.Mix(0.800f, 0.120f, v);
            float wide = Curve.Along([new(0.100f, 0, 0), new(0.170f, 0, 0), new(0.160f, 0, 0), new(0.185f, 0, 0), new(0.235f, 0, 0),
                new(0.290f, 0, 0)], v).X;
            float fold = 1 + 0.09f * v * MathF.Cos(around * 7), torn = v > 0.95f ? 0.03f * MathF.Cos(around * 11) : 0;
            return new Vector3(MathF.Sin(around) * wide * fold, y + torn, MathF.Cos(around) * wide * 0.80f * fold);
        }).PaintFaces(paint).Tie(p => Ties.Along(Bones, 0.08f, Bone.Hips, Bone.Chest)(p));
        Solid coat = new Solid().Add(trunk)
            .Add(Form.Tower(12, Cut.At(0.200f, 0.10f, 0.09f), Cut.At(0.300f, 0.165f, 0.130f), Cut.At(0.560f, 0.140f, 0.105f),
                Cut.At(0.800f, 0.085f, 0.060f)).Paint(lining).Outline(0).Tie(TrunkTies))
            // A collar that is turned up against a wind from long ago.
            .Add(Form.Sheet(12, 3, 0.014f, (u, v) =>
            {
                float around = Angles.Radians(Curve.Mix(30, 330, u)), wide = Curve.Mix(0.092f, 0.140f, 1 - v),
                    high = Curve.Mix(0.925f, 0.775f, v) - 0.035f * MathF.Max(0, MathF.Cos(around));
                return new Vector3(MathF.Sin(around) * wide, high, MathF.Cos(around) * wide * 0.9f);
            }).Paint(p => paint(p).Darker(0.15f)).Tie(Bone.Chest))
            .Add(Form.Ball(0.082f, 0.070f, 0.070f, 6, 10).Move(0, 0.850f, -0.006f).Paint(lining).Outline(0).Tie(Bone.Chest));
        // Sleeves that reach almost to the ground.
        Solid sleeve = Form.Tube(9, Vector3.UnitZ, new Cut(new(0.120f, 0.735f, 0), 0.050f, 0.055f),
            new Cut(new(0.200f, 0.670f, 0), 0.066f, 0.068f), new Cut(new(0.270f, 0.540f, 0.010f), 0.064f, 0.066f),
            new Cut(new(0.310f, 0.390f, 0.025f), 0.072f, 0.074f), new Cut(new(0.325f, 0.255f, 0.045f), 0.086f, 0.088f))
                .Smooth(Form.RoundCrease).Paint(paint);
        Solid cuff = Form.Ring(9, Cut.At(0.235f, 0.070f, 0.070f), Cut.At(0.225f + 0.012f, 0.095f, 0.098f), Cut.At(0.300f, 0.092f, 0.094f),
            Cut.At(0.304f, 0.070f, 0.070f)).Move(0.324f, 0, 0.042f).Paint(p => paint(p).Darker(0.2f));
        Solid dark = Form.Ball(0.072f, 0.020f, 0.074f, 4, 9).Move(0.326f, 0.250f, 0.044f).Paint(lining).Outline(0);
        return coat.AddPair(new Solid().Add(sleeve).Add(cuff).Add(dark)
            .Tie(Ties.Along(Bones, 0.05f, Bone.Chest, Bone.UpperArmR, Bone.ForearmR, Bone.HandR)));
    }

    private static Solid Hat(Color felt, Paint band) => new Solid()
        .Add(Form.Tower(16, Cut.At(-0.010f, 0.10f, 0.09f), Cut.At(-0.006f, 0.200f, 0.185f), Cut.At(0.008f, 0.198f, 0.183f),
            Cut.At(0.014f, 0.11f, 0.10f)).Bend(p => p + new Vector3(0, 0.9f * p.X * p.X, 0)).Paint(felt))
        .Add(Form.Tower(14, Cut.At(0.006f, 0.118f, 0.108f), Cut.At(0.090f, 0.104f, 0.096f), Cut.At(0.130f, 0.082f, 0.074f),
            Cut.At(0.118f, 0, 0)).Paint(felt))
        .Add(Form.Tower(14, Cut.At(0.010f, 0.10f, 0.09f), Cut.At(0.014f, 0.123f, 0.113f), Cut.At(0.036f, 0.119f, 0.109f),
            Cut.At(0.040f, 0.09f, 0.08f)).Paint(band));
}
