using System.Numerics;
using Vellmarch.Art.World.Rig;
using Vellmarch.Engine;
using Vellmarch.Engine.World;
using Vellmarch.Skin.Solids;

namespace Vellmarch.Art.World.People;

/// <summary>Makes clothes that fit a body. An outfit is a chain of these calls; later pieces lie over earlier ones.</summary>
/// <param name="skin">Shows wherever nothing else is.</param>
public sealed partial class Tailor(Body body, Color skin)
{
    private readonly Solid clothes = new();
    private Func<Vector3, bool>? pressed;

    /// <summary>How far the widest sleeve stands off the wrist, as gloves have to go over it.</summary>
    private float wrist;

    /// <summary>The skirt's width at a height, for whatever hangs before it.</summary>
    private Func<float, Cut>? skirt;

    public Color Skin => skin;

    public Solid Finish() => clothes;

    /// <param name="sleeves">How far the sleeves reach: 1 to the elbow, 2 to the wrist.</param>
    public Tailor Shirt(Paint paint, Paint sleevePaint, float sleeves = 2, float loose = 0)
    {
        clothes.Add(body.Trunk(paint));
        return Sleeve(sleevePaint, sleeves, 0.006f, loose);
    }

    private Tailor Sleeve(Paint paint, float to, float off, float loose)
    {
        wrist = to > 1.4f ? MathF.Max(wrist, off + loose * 0.7f) : wrist;
        return Pair(body.Arm(paint, 0, to, off, loose));
    }

    public Tailor BareArms(Paint skin) => Pair(body.Arm(skin));

    public Tailor Trousers(Paint paint, float to = 2, float loose = 0)
    {
        const float Off = 0.004f;
        clothes.Add(Form.Ring(9, body.Girth(0.300f, Off), body.Girth(0.322f, Off), body.Girth(0.368f, Off), body.Girth(0.425f, Off))
            .Paint(paint).Tie(body.TrunkSkin));
        return Pair(body.Leg(paint, 0, to, Off, loose));
    }

    /// <param name="from">How high the shaft reaches: 1 is the knee, 2 the ankle.</param>
    public Tailor Boots(Paint paint, Paint cuff, float from = 1.25f)
    {
        clothes.AddPair(body.Foot(paint));
        clothes.AddPair(body.Leg(paint, from, 1.95f, 0.010f));
        return Pair(body.Leg(cuff, from - 0.06f, from + 0.12f, 0.018f));
    }

    public Tailor Gloves(Paint paint, Paint cuff, float from = 1.4f)
    {
        clothes.AddPair(body.Hand(paint));
        float over = MathF.Max(wrist, 0.006f) + 0.004f;
        clothes.AddPair(body.Arm(paint, from, 2, over));
        return Pair(body.Arm(cuff, from - 0.04f, from + 0.16f, over + 0.005f));
    }

    public Tailor BareHands(Paint skin) => Pair(body.Hand(skin));

    public Tailor BareFeet() => Pair(body.Foot(skin));

    public Tailor BareLegs() => Pair(body.Leg(skin));

    /// <summary>Wide sleeves that begin below the shoulder.</summary>
    public Tailor Sleeves(Paint paint) => Pair(body.Arm(paint, 0.95f, 1.75f, 0.006f, 0.036f));

    /// <summary>A long ribbon that floats behind the back from arm to arm.</summary>
    public Tailor Shawl(Paint paint)
    {
        Vector3[] path = [new(0.330f, 0.300f, 0.020f), new(0.285f, 0.480f, -0.050f), new(0.235f, 0.650f, -0.190f), new(0, 0.740f, -0.270f),
            new(-0.235f, 0.650f, -0.190f), new(-0.285f, 0.480f, -0.050f), new(-0.330f, 0.340f, 0.020f)];
        const int Steps = 18;
        Cut[] cuts = new Cut[Steps + 1];
        for (int i = 0; i <= Steps; i++)
        {
            float t = (float)i / Steps;
            cuts[i] = new Cut(Curve.Along(path, t), 0.008f, 0.030f + 0.022f * MathF.Pow(MathF.Abs(2 * t - 1), 3));
        }
        clothes.Add(Form.Loft(4, new Vector3(0, 0.3f, 1), cuts).Paint(paint)
            .Tie(p => Ties.Between(Bone.Chest, p.X > 0 ? Bone.UpperArmR : Bone.UpperArmL,
                0.7f * Curve.Between(0.12f, 0.28f, MathF.Abs(p.X)))));
        return this;
    }

    /// <summary>A layer over the trunk between two heights: vests, breastplates, belts.</summary>
    public Tailor Layer(Paint paint, float low, float high, float off)
    {
        int steps = 1 + (int)((high - low) * 14);
        Cut[] cuts = new Cut[steps + 3];
        cuts[0] = body.Girth(low, 0);
        cuts[^1] = body.Girth(high, 0);
        for (int i = 0; i <= steps; i++)
            cuts[i + 1] = body.Girth(Curve.Mix(low, high, (float)i / steps), off);
        clothes.Add(Form.Ring(10, cuts).Paint(paint).Tie(body.TrunkSkin));
        return this;
    }

    public Tailor Belt(Paint paint, Paint buckle)
    {
        Layer(paint, 0.405f, 0.440f, 0.014f);
        Cut girth = body.Girth(0.42f, 0.016f);
        clothes.Add(Form.Box(0.044f, 0.038f, 0.014f, 0.005f).Move(0, 0.423f, girth.Deep).Paint(buckle).Tie(Bone.Spine));
        return this;
    }

    /// <summary>A skirt or the lower part of a robe, with folds and a coloured hem.</summary>
    /// <param name="hem">Height of its lower edge.</param>
    /// <param name="flare">How far the hem stands out from the hips.</param>
    public Tailor Skirt(Paint paint, Paint trim, float hem, float flare, int folds = 7, float foldDepth = 0.10f)
    {
        const int Sides = 16;
        const float Top = 0.435f;
        float band = hem + (Top - hem) * 0.16f;
        Cut waist = body.Girth(Top, 0.008f);
        ReadOnlySpan<float> heights = [hem + 0.012f, hem, band, Curve.Mix(hem, Top, 0.55f), Top];
        Cut[] cuts = new Cut[heights.Length];
        for (int i = 0; i < cuts.Length; i++)
            cuts[i] = Level(heights[i]);
        cuts[0] = cuts[0] with { Wide = cuts[0].Wide - 0.02f, Deep = cuts[0].Deep - 0.02f };
        skirt = y => Level(Math.Clamp(y, hem, Top));
        clothes.Add(Form.Tower(Sides, cuts)
            .PaintFaces(p => p.Y < band ? trim : paint)
            .Bend(p =>
            {
                float down = Curve.Between(Top, hem, p.Y);
                float wave = 1 + foldDepth * down * MathF.Cos(MathF.Atan2(p.X, p.Z) * folds);
                return new Vector3(p.X * wave, p.Y, p.Z * wave);
            })
            .Tie(SkirtSkin(hem)));
        return this;

        Cut Level(float y)
        {
            float away = MathF.Pow((Top - y) / (Top - hem), 0.7f);
            return Cut.At(y, Curve.Mix(waist.Wide, body.Build.Hips + flare, away), Curve.Mix(waist.Deep, 0.08f + flare, away));
        }
    }

    /// <summary>Cloth that hangs from the hips follows the leg on its side, the lower the more.</summary>
    private Func<Vector3, Bytes4> SkirtSkin(float hem) => p =>
        Ties.Between(Bone.Hips, p.X > 0 ? Bone.ThighR : Bone.ThighL,
            0.62f * Curve.Between(0.40f, hem, p.Y) * Curve.Between(0, 0.05f, MathF.Abs(p.X)));

    /// <summary>A long coat, open in front.</summary>
    public Tailor Coat(Paint paint, Paint trim, float hem, float flare) => Coat(p => p.Y < Curve.Mix(hem, 0.44f, 0.13f) ? trim : paint,
        hem, flare);

    private Tailor Coat(Func<Vector3, Paint> paint, float hem, float flare)
    {
        const float Top = 0.44f;
        Cut waist = body.Girth(Top, 0.012f);
        Solid coat = Form.Sheet(14, 6, 0.014f, (u, v) =>
        {
            float around = Angles.Radians(Curve.Mix(28, 332, u)), grow = flare * MathF.Pow(MathF.Max(v, 0), 0.8f);
            float fold = 1 + 0.05f * v * MathF.Cos(around * 6);
            return new Vector3(MathF.Sin(around) * (Curve.Mix(waist.Wide, body.Build.Hips + 0.01f, v) + grow) * fold,
                Curve.Mix(Top, hem, v),
                MathF.Cos(around) * (waist.Deep + 0.02f * v + grow) * fold);
        });
        clothes.Add(coat.PaintFaces(paint).Tie(SkirtSkin(hem)));
        return this;
    }

    /// <summary>A panel of cloth that hangs from the belt in front.</summary>
    public Tailor Apron(Paint paint, Paint trim, float hem, float wide)
    {
        const float Top = 0.43f;
        float ahead = body.Girth(Top, 0.014f).Deep;
        Solid panel = Form.Sheet(skirt is null ? 2 : 4, 5, 0.012f, (u, v) =>
        {
            float x = (0.5f - u) * wide * (1 + 0.35f * v), y = Curve.Mix(Top, hem, v) - 0.020f * v * (1 - MathF.Abs(2 * u - 1));
            float z = ahead + 0.030f * MathF.Sqrt(MathF.Max(v, 0));
            if (skirt?.Invoke(y) is { } under)
                z = MathF.Max(z, 0.014f + under.Deep * (1 + 0.12f * v) * MathF.Sqrt(MathF.Max(0, 1 - x * x / (under.Wide * under.Wide))));
            return new Vector3(x, y, z);
        });
        clothes.Add(panel.PaintFaces(p => p.Y < Curve.Mix(hem, Top, 0.13f) ? trim : paint).Tie(Bone.Hips));
        return this;
    }

    /// <summary>A cape from the shoulders; it swings on joints of its own.</summary>
    public Tailor Cape(Paint paint, Paint trim, float hem = 0.16f, float wide = 1)
    {
        const float Top = 0.615f;
        float shoulder = body.Build.Shoulders + 0.020f;
        Solid cape = Form.Sheet(10, 7, 0.014f, (u, v) =>
        {
            float around = Angles.Radians((u - 0.5f) * Curve.Mix(205, 150, v)), drop = MathF.Pow(MathF.Max(v, 0), 0.8f);
            float reach = Curve.Mix(shoulder, shoulder + 0.075f * wide, drop), back = Curve.Mix(0.062f, 0.135f, drop);
            float fold = 1 + 0.07f * v * MathF.Cos(u * MathF.Tau * 3);
            return new Vector3(-MathF.Sin(around) * reach, Curve.Mix(Top, hem, v) - 0.03f * MathF.Abs(MathF.Sin(around)) * (1 - v),
                -MathF.Cos(around) * back * fold - 0.01f);
        });
        clothes.Add(cape.PaintFaces(p => p.Y < Curve.Mix(hem, Top, 0.11f) ? trim : paint)
            .Tie(Ties.Along(body.Anatomy, 0.07f, Bone.Chest, Bone.Cape, Bone.CapeEnd)));
        return this;
    }

    public Tailor Collar(Paint paint, float flare = 0.02f, float high = 0.055f)
    {
        clothes.Add(Form.Ring(12,
            Cut.At(0.604f, 0.058f, 0.052f), Cut.At(0.598f, 0.070f, 0.062f), Cut.At(0.604f + high, 0.066f + flare, 0.058f + flare),
            Cut.At(0.600f + high, 0.050f + flare, 0.044f + flare), Cut.At(0.620f, 0.040f, 0.038f))
            .Paint(paint).Tie(Bone.Chest));
        return this;
    }

    public Tailor Scarf(Paint paint)
    {
        clothes.Add(Form.Ring(10, Cut.At(0.590f, 0.060f, 0.056f), Cut.At(0.602f, 0.088f, 0.080f), Cut.At(0.630f, 0.092f, 0.086f),
            Cut.At(0.656f, 0.070f, 0.066f), Cut.At(0.660f, 0.04f, 0.04f))
            .Paint(paint).Tie(Bone.Chest));
        foreach (int side in (ReadOnlySpan<int>)[1, -1])
        {
            clothes.Add(Form.Loft(5, Vector3.UnitX,
                new Cut(new(side * 0.020f, 0.630f, -0.070f), 0.020f, 0.010f),
                new Cut(new(side * 0.034f, 0.570f, -0.125f), 0.032f, 0.009f),
                new Cut(new(side * 0.048f, 0.450f, -0.155f), 0.036f, 0.008f),
                new Cut(new(side * 0.052f, side > 0 ? 0.330f : 0.370f, -0.165f), 0.030f, 0.007f))
                .Paint(paint.Darker(0.15f)).Tie(Ties.Along(body.Anatomy, 0.06f, Bone.Chest, Bone.Cape, Bone.CapeEnd)));
        }
        return this;
    }

    /// <summary>A plate over the right shoulder, or over both.</summary>
    public Tailor Pauldrons(Paint paint, Paint rim, float size = 1, bool both = true)
    {
        Vector3 place = body.Anatomy[Bone.UpperArmR] + new Vector3(0.014f, 0.018f, 0);
        Solid plate = new Solid()
            .Add(Form.Ball(0.066f * size, 0.050f * size, 0.064f * size, 5, 8).Paint(paint))
            .Add(Form.Ring(8, Cut.At(-0.020f * size, 0.060f * size, 0.058f * size), Cut.At(-0.014f * size, 0.074f * size, 0.071f * size),
                Cut.At(0.002f, 0.066f * size, 0.064f * size)).Paint(rim));
        plate.Turn(0, 0, -24).Move(place).Tie(_ => Ties.Between(Bone.Chest, Bone.UpperArmR, 0.55f));
        return both ? Pair(plate) : Add(plate);
    }

    /// <summary>Thick fur around the shoulders.</summary>
    public Tailor Fur(Paint paint)
    {
        const int Tufts = 13;
        for (int i = 0; i < Tufts; i++)
        {
            (float sin, float cos) = MathF.SinCos(MathF.Tau * i / Tufts);
            float reach = body.Build.Shoulders;
            Vector3 root = new(sin * reach * 0.6f, 0.610f, cos * 0.055f),
                tip = new(sin * (reach + 0.062f), 0.556f + i % 2 * 0.014f, cos * 0.128f - 0.004f);
            clothes.Add(Form.Loft(5, Vector3.Cross(Vector3.UnitY, tip - root), new Cut(root, 0.030f, 0.024f),
                new Cut(Vector3.Lerp(root, tip, 0.5f) + new Vector3(0, 0.022f, 0), 0.044f, 0.034f), new Cut(tip, 0, 0))
                .Paint(p => paint.Lighter(0.3f * Curve.Between(0.04f, 0.12f, MathF.Abs(p.Z) + MathF.Abs(p.X) * 0.5f))).Tie(Bone.Chest));
        }
        return this;
    }

    public Tailor Add(Solid piece)
    {
        clothes.Add(piece);
        return this;
    }

    private Tailor Pair(Solid right)
    {
        clothes.AddPair(right);
        return this;
    }
}
