using System.Numerics;
using Vellmarch.Art.World.Rig;
using Vellmarch.Engine;
using Vellmarch.Engine.World;
using Vellmarch.Skin.Solids;

namespace Vellmarch.Art.World.People;

/// <summary>Details of clothes by which players recognise one person from afar.</summary>
public sealed partial class Tailor
{
    /// <summary>Rows of slates on both shoulders.</summary>
    public Tailor Slates(Color slate)
    {
        for (int row = 0; row < 3; row++)
        {
            for (int i = 0; i < 4 - row; i++)
            {
                float ahead = (i - (3 - row) / 2f) * 0.048f;
                Vector3 place = body.Anatomy[Bone.UpperArmR] + new Vector3(0.062f - row * 0.030f, 0.010f + row * 0.026f, ahead);
                Pair(Form.Slab(new Vector2(0, -0.02f), 0.016f, 0.012f, new(-0.026f, 0.026f), new(-0.026f, -0.030f), new(0, -0.044f),
                    new(0.026f, -0.030f), new(0.026f, 0.026f))
                    .Turn(0, 90, 0).Turn(0, 0, 52 - row * 14).Move(place)
                    .Paint(slate.Darker(0.2f * Noise.Chance(i, row)).Lighter(0.10f * row))
                    .Tie(_ => Ties.Between(Bone.Chest, Bone.UpperArmR, 0.5f)));
            }
        }
        return this;
    }

    /// <summary>A hood that lies on the shoulders.</summary>
    public Tailor HoodDown(Paint paint, Paint lining)
    {
        Add(Form.Ring(12, Cut.At(0.590f, 0.072f, 0.066f), Cut.At(0.598f, 0.104f, 0.092f), Cut.At(0.640f, 0.110f, 0.098f),
            Cut.At(0.660f, 0.088f, 0.080f), Cut.At(0.645f, 0.05f, 0.05f)).PaintFaces(p => p.Y > 0.648f ? lining : paint).Tie(Bone.Chest));
        return Add(Form.Loft(7, Vector3.UnitX, new Cut(new(0, 0.645f, -0.085f), 0.075f, 0.030f),
            new Cut(new(0, 0.605f, -0.135f), 0.082f, 0.034f), new Cut(new(0, 0.530f, -0.140f), 0.050f, 0.026f),
            new Cut(new(0, 0.455f, -0.125f), 0, 0)).Paint(paint.Darker(0.08f)).Tie(Bone.Chest));
    }

    /// <summary>Long feathers on both shoulders.</summary>
    public Tailor Feathers(Paint one, Paint other)
    {
        for (int i = 0; i < 5; i++)
        {
            Vector3 place = body.Anatomy[Bone.UpperArmR] + new Vector3(-0.012f, 0.040f, 0.040f - i * 0.024f);
            Pair(Feather(0.155f - 0.008f * MathF.Abs(i - 2), i % 2 == 0 ? one : other).Turn(0, 90 + (i - 2) * 16, 0).Turn(0, 0, -96 - i * 5)
                .Move(place).Tie(_ => Ties.Between(Bone.Chest, Bone.UpperArmR, 0.5f)));
        }
        return this;
    }

    /// <summary>Legs in stripes.</summary>
    public Tailor StripedLegs(Paint one, Paint other)
    {
        Trousers(one);
        for (float at = 0.25f; at < 1.9f; at += 0.36f)
            Pair(body.Leg(other, at, at + 0.18f, 0.008f));
        return this;
    }

    public Tailor StripedScarf(Paint one, Paint other)
    {
        LongScarf(one, 0.34f);
        foreach (float along in (ReadOnlySpan<float>)[0.25f, 0.55f])
        {
            Vector3 place = Vector3.Lerp(new(-0.080f, 0.618f, -0.150f), new(-0.34f, 0.41f, -0.185f), along);
            clothes.Add(Form.Box(0.034f, 0.100f, 0.026f, 0.005f).Turn(0, 0, -38).Move(place).Paint(other).Outline(0.3f)
                .Tie(Ties.Along(body.Anatomy, 0.06f, Bone.Chest, Bone.Cape, Bone.CapeEnd)));
        }
        return Add(Form.Ring(10, Cut.At(0.612f, 0.08f, 0.07f), Cut.At(0.614f, 0.103f, 0.095f), Cut.At(0.630f, 0.103f, 0.095f),
            Cut.At(0.632f, 0.08f, 0.07f)).Paint(other).Outline(0.3f).Tie(Bone.Chest));
    }

    /// <summary>A scarf stitched with flames.</summary>
    public Tailor FlameScarf()
    {
        LongScarf(Hue.Crimson, 0.38f);
        for (int i = 0; i < 9; i++)
            Add(Form.Tower(4, Cut.At(0, 0.022f, 0.012f), Cut.At(0.052f, 0, 0)).Move(0, 0.612f, 0.090f).Turn(0, i * 40, 0)
                .Paint(i % 2 == 0 ? Hue.Amber : Hue.Amber.Lighter(0.4f)).Outline(0.4f).Tie(Bone.Chest));
        return this;
    }

    /// <summary>A strap across the chest with tools in it.</summary>
    public Tailor Bandolier(Paint leather)
    {
        Cut[] cuts = new Cut[9];
        Vector3[] path = [new(-0.075f, 0.610f, 0.020f), new(-0.040f, 0.560f, Ahead(0.56f, 0.020f, 0.04f)),
            new(0.030f, 0.490f, Ahead(0.49f, 0.020f, 0.03f)), new(0.088f, 0.430f, 0.030f)];
        for (int i = 0; i < cuts.Length; i++)
            cuts[i] = new Cut(Curve.Along(path, i / 8f), 0.018f, 0.007f);
        Add(Form.Loft(4, Vector3.UnitY, cuts).Paint(leather).Tie(body.TrunkSkin));
        for (int i = 0; i < 4; i++)
        {
            Vector3 place = Curve.Along(path, 0.22f + i * 0.19f) + new Vector3(0, 0, 0.010f);
            Add(Form.Tower(5, Cut.At(-0.020f, 0.008f, 0.008f), Cut.At(0.018f, 0.008f, 0.008f), Cut.At(0.030f, 0.004f, 0.004f))
                .Turn(0, 0, 40).Move(place).Paint(i % 2 == 0 ? Brass : Hue.Steel).Outline(0.5f).Tie(body.TrunkSkin));
        }
        return this;
    }

    /// <summary>A necklace of arrowheads.</summary>
    public Tailor Arrowheads()
    {
        for (int i = -3; i <= 3; i++)
        {
            float aside = i * 0.024f, y = 0.570f + 0.0022f * i * i;
            Add(Form.Tower(4, Cut.At(-0.030f, 0, 0), Cut.At(0, 0.012f, 0.006f)).Move(aside, y, Ahead(y, 0.022f, aside)).Paint(Hue.Steel)
                .Outline(0.4f).Tie(Bone.Chest));
        }
        return this;
    }

    public Tailor Beads(Color clay)
    {
        for (int i = -4; i <= 4; i++)
        {
            float aside = i * 0.021f, y = 0.545f + 0.0030f * i * i;
            Add(Form.Ball(0.013f, 4, 6).Move(aside, y, Ahead(y, 0.020f, aside)).Paint(i % 2 == 0 ? clay : clay.Lighter(0.35f)).Outline(0.5f)
                .Tie(Bone.Chest));
        }
        return this;
    }

    /// <summary>Wax that ran down the front and the sleeves.</summary>
    public Tailor WaxDrips()
    {
        for (int i = 0; i < 9; i++)
        {
            float aside = (i - 4) * 0.020f, high = 0.52f - 0.05f * Noise.Chance(i, 3), low = high - 0.06f - 0.12f * Noise.Chance(i, 4);
            Add(Form.Loft(5, Vector3.UnitX, new Cut(new(aside, high, Ahead(high, 0.014f, aside)), 0.006f, 0.006f),
                new Cut(new(aside, low + 0.014f, Ahead(MathF.Max(low, 0.42f), 0.024f, aside) + MathF.Max(0, 0.42f - low) * 0.35f), 0.009f,
                    0.008f), new Cut(new(aside, low, Ahead(MathF.Max(low, 0.42f), 0.020f, aside) + MathF.Max(0, 0.42f - low) * 0.35f), 0,
                        0))
                .Paint(new Paint(Hue.Cream, Gloss: 0.5f)).Outline(0.4f).Tie(body.TrunkSkin));
        }
        return Pair(Form.Ball(0.014f, 0.034f, 0.014f, 4, 6).Move(body.ArmPoint(1.4f) + new Vector3(0.02f, 0.020f, 0.024f)).Paint(Hue.Cream)
            .Outline(0.4f).Tie(Bone.ForearmR));
    }

    /// <summary>An enormous white napkin, tied behind the neck.</summary>
    public Tailor BigNapkin(Paint linen)
    {
        Add(Form.Sheet(8, 6, 0.014f, (u, v) =>
        {
            float x = (0.5f - u) * Curve.Mix(0.17f, 0.02f, MathF.Max(v, 0)) * 1.5f, y = 0.628f - v * 0.205f;
            return new Vector3(x, y, Ahead(MathF.Min(y, 0.600f), 0.034f, x) - 0.9f * MathF.Max(0, y - 0.600f));
        }).Paint(linen).Tie(body.TrunkSkin));
        foreach (int side in (ReadOnlySpan<int>)[1, -1])
            Add(Form.Loft(5, Vector3.UnitY, new Cut(new(0, 0.650f, -0.075f), 0.016f, 0.012f),
                new Cut(new(side * 0.075f, 0.690f, -0.130f), 0.040f, 0.012f), new Cut(new(side * 0.125f, 0.655f, -0.150f), 0.014f, 0.008f))
                .Paint(linen).Tie(Bone.Chest));
        return Add(Form.Ring(10, Cut.At(0.612f, 0.050f, 0.048f), Cut.At(0.618f, 0.082f, 0.074f), Cut.At(0.644f, 0.080f, 0.072f),
            Cut.At(0.650f, 0.05f, 0.05f)).Paint(linen).Tie(Bone.Chest));
    }

    /// <summary>Notes sewn on a skirt.</summary>
    public Tailor Notes(Color ink)
    {
        for (int i = 0; i < 9; i++)
        {
            float around = Angles.Radians(i * 40), y = 0.215f + 0.035f * (i % 3);
            Vector3 place = new(MathF.Sin(around) * 0.158f, y, MathF.Cos(around) * 0.150f);
            Add(new Solid().Add(Form.Ball(0.014f, 0.011f, 0.006f, 4, 6).Paint(ink))
                .Add(Form.Box(0.006f, 0.044f, 0.006f, 0.002f).Move(0.012f, 0.022f, 0).Paint(ink))
                .Add(Form.Box(0.018f, 0.010f, 0.006f, 0.002f).Move(0.020f, 0.042f, 0).Paint(ink))
                .Outline(0).Turn(0, i * 40, 0).Move(place).Tie(SkirtSkin(0.085f)));
        }
        return this;
    }

    /// <summary>Ribbons that float like a written tune.</summary>
    public Tailor Ribbons(Paint one, Paint other)
    {
        for (int i = 0; i < 4; i++)
        {
            int side = i % 2 == 0 ? 1 : -1;
            Cut[] cuts = new Cut[12];
            for (int k = 0; k < cuts.Length; k++)
            {
                float t = k / 11f;
                cuts[k] = new Cut(new Vector3(side * (0.14f + 0.34f * t), 0.98f - 0.16f * (i / 2) - 0.10f * t
                    + 0.045f * MathF.Sin(t * 9 + i * 2), -0.14f - 0.14f * t), 0.006f, 0.020f * (1 - 0.5f * t));
            }
            Add(Form.Loft(4, Vector3.UnitZ, cuts).Paint(i / 2 == 0 ? one : other).Outline(0.5f)
                .Tie(p => Ties.Between(Bone.Head, side > 0 ? Bone.HairR : Bone.HairL, Curve.Between(0.16f, 0.36f, MathF.Abs(p.X)))));
        }
        return this;
    }

    /// <summary>A cape that always blows to the being's left.</summary>
    public Tailor WindCape(Paint paint, Paint trim)
    {
        Solid cape = Form.Sheet(9, 7, 0.014f, (u, v) =>
        {
            float x = Curve.Mix(0.10f, -0.11f, u), fly = MathF.Pow(MathF.Max(v, 0), 0.9f);
            return new Vector3(x - 0.36f * fly, 0.615f - 0.30f * fly - 0.10f * fly * (1 - u) + 0.018f * MathF.Sin(v * 9 + u * 3),
                -0.085f - 0.09f * fly - 0.03f * MathF.Sin(u * 8) * v);
        });
        return Add(cape.PaintFaces(p => p.X < -0.36f || p.Y < 0.285f ? trim : paint)
            .Tie(Ties.Along(body.Anatomy, 0.07f, Bone.Chest, Bone.Cape, Bone.CapeEnd)));
    }

    /// <summary>Spoons sewn into the lining of a cape.</summary>
    public Tailor Spoons()
    {
        for (int i = 0; i < 6; i++)
        {
            float aside = (i % 2 == 0 ? 1 : -1) * (0.105f + 0.020f * (i / 2));
            AtBelt(aside > 0 ? 62 + i * 9 : -62 - i * 9, new Solid().Add(Form.Box(0.008f, 0.070f, 0.006f, 0.002f).Move(0, -0.035f, 0)
                .Paint(Hue.Steel)).Add(Form.Ball(0.015f, 0.022f, 0.007f, 4, 6).Move(0, -0.085f, 0.002f)
                    .Paint(i % 3 == 0 ? Hue.Gold : Hue.Steel)));
        }
        return this;
    }

    /// <summary>A white lock in dark hair.</summary>
    public Tailor Streak(Color color) =>
        Add(new Hair(color).Lock(0.036f, 0.030f, Bone.Head, Skull.At(-24, 68, 0.13f), Skull.At(-30, 42, 0.22f), Skull.At(-42, 10, 0.18f))
            .Finish());
}
