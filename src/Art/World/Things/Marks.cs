using System.Numerics;
using Vellmarch.Art.World.Creatures;
using Vellmarch.Art.World.Weapons;
using Vellmarch.Engine;
using Vellmarch.Engine.World;
using Vellmarch.Skin.Solids;

namespace Vellmarch.Art.World.Things;

/// <summary>Things that lie in the middle of a zone and show its effect. Each has the number by which zones name it.</summary>
public static class Marks
{
    public static IReadOnlyDictionary<int, Func<Solid>> All { get; } = new Dictionary<int, Func<Solid>>
    {
        [1] = SourPuddle, [2] = WarmStones, [3] = ThickMud, [4] = Lamplight, [5] = Nettles, [6] = Quiet,
    };

    private static Solid SourPuddle()
    {
        Color acid = Color.Hex("B7D63E");
        Solid puddle = Pool(0.40f, 5, 1).Paint(new Paint(acid, Gloss: 1, Glow: 0.35f)).Outline(0.6f)
            .Add(Pool(0.30f, 4, 2).Move(0, 0.012f, 0).Paint(new Paint(acid.Lighter(0.35f), Gloss: 1, Glow: 0.4f)).Outline(0));
        ReadOnlySpan<(float X, float Z, float Size)> bubbles = [(0.12f, 0.06f, 0.062f), (-0.14f, -0.08f, 0.048f), (0.02f, -0.18f, 0.034f),
            (-0.08f, 0.16f, 0.030f), (0.22f, -0.12f, 0.026f)];
        foreach ((float x, float z, float size) in bubbles)
            puddle.Add(Form.Ball(size, 6, 9).Move(x, size * 0.6f, z).Paint(new Paint(acid.Lighter(0.5f), Gloss: 1, Glow: 0.5f))
                .Outline(0.6f));
        // Half a lemon, as a sign of acid.
        return puddle.Add(Form.Ball(0.075f, 0.060f, 0.060f, 6, 10).Turn(20, 40, 20).Move(-0.20f, 0.045f, 0.04f).Paint(Color.Hex("F7DB3E")));
    }

    private static Solid WarmStones()
    {
        Solid stones = Pool(0.24f, 5, 3).Paint(new Paint(Color.Hex("FF9A3C"), Glow: 0.9f)).Outline(0);
        for (int i = 0; i < 9; i++)
        {
            (float sin, float cos) = MathF.SinCos(MathF.Tau * i / 9);
            float size = 0.070f + 0.030f * Noise.Chance(i, 3);
            stones.Add(Form.Ball(size, size * 0.75f, size, 4, 7).Rough(0.03f, i).Move(sin * 0.30f, size * 0.5f, cos * 0.30f)
                .Paint(p => new Paint(Color.Hex("8C7F95").Mix(Color.Hex("FFB454"), Curve.Between(0.07f, 0.01f, p.Y)),
                    Glow: Curve.Between(0.06f, 0, p.Y))).Smooth(30));
        }
        return stones.Add(Smith.Flame(1.5f).Move(0, 0.02f, 0)).Add(Smith.Flame(1).Move(0.10f, 0.01f, 0.06f))
            .Add(Smith.Flame(0.9f).Move(-0.09f, 0.01f, -0.04f));
    }

    private static Solid ThickMud()
    {
        Color mud = Color.Hex("7C5A4A");
        Solid pool = Pool(0.42f, 6, 4).Paint(new Paint(mud, Gloss: 0.7f))
            .Add(Pool(0.30f, 5, 5).Move(0, 0.014f, 0).Paint(new Paint(mud.Darker(0.25f), Gloss: 0.9f)).Outline(0));
        // A boot that got stuck in the mud.
        return pool.Add(new Solid()
            .Add(Form.Tower(9, Cut.At(-0.04f, 0.060f, 0.062f), Cut.At(0.10f, 0.056f, 0.058f), Cut.At(0.19f, 0.066f, 0.068f),
                Cut.At(0.19f, 0.050f, 0.052f), Cut.At(0.14f, 0.044f, 0.046f)).Paint(Hue.Leather))
            .Add(Form.Ring(9, Cut.At(0.16f, 0.05f, 0.05f), Cut.At(0.162f, 0.070f, 0.072f), Cut.At(0.196f, 0.072f, 0.074f),
                Cut.At(0.198f, 0.05f, 0.05f)).Paint(Hue.DarkLeather)).Turn(8, 30, -16).Move(0.06f, 0.02f, 0.02f));
    }

    private static Solid Lamplight()
    {
        Solid light = Form.Tower(18, Cut.At(0.004f, 0.40f, 0.40f), Cut.At(0.010f, 0.38f, 0.38f))
            .Paint(new Paint(Color.Hex("FFE3A0"), Glow: 0.55f)).Outline(0);
        light.Add(Form.Tower(9, Cut.At(0, 0.130f, 0.130f), Cut.At(0.03f, 0.105f, 0.105f), Cut.At(0.16f, 0.096f, 0.096f),
            Cut.At(0.165f, 0.05f, 0.05f)).PaintFaces(p => p.Y > 0.15f ? Color.Hex("E9C58E") : Hue.Wood));
        return light.Add(Parts.Lantern(Parts.Brass, Color.Hex("FFB545"), 0.78f).Move(0, 0.160f, 0));
    }

    private static Solid Nettles()
    {
        Solid nettles = new();
        Color leaf = Color.Hex("5E9E4A");
        for (int i = 0; i < 11; i++)
        {
            float around = i * 137.5f, away = 0.05f + 0.24f * MathF.Sqrt(i / 11f), high = 0.34f + 0.16f * Noise.Chance(i, 6);
            Solid stalk = Form.Tower(5, Cut.At(0, 0.012f, 0.012f), Cut.At(high, 0.008f, 0.008f)).Paint(leaf.Darker(0.2f));
            for (int row = 0; row < 4; row++)
            {
                for (int side = 0; side < 2; side++)
                {
                    float size = 1.1f - 0.18f * row;
                    stalk.Add(Form.Slab(new Vector2(0, 0.05f), 0.014f, 0.004f, new(0, 0), new(0.030f, 0.022f), new(0.026f, 0.036f),
                        new(0.036f, 0.050f), new(0.022f, 0.072f), new(0, 0.125f), new(-0.022f, 0.072f),
                        new(-0.036f, 0.050f), new(-0.026f, 0.036f), new(-0.030f, 0.022f)).Scale(size).Turn(66, side * 180 + row * 90, 0)
                        .Move(0, high * (0.34f + 0.20f * row), 0).Paint(leaf.Lighter(0.08f * row)));
                }
            }
            (float sin, float cos) = MathF.SinCos(Angles.Radians(around));
            nettles.Add(stalk.Outline(0.7f).Turn(10 * cos, 0, -10 * sin).Move(sin * away, 0, cos * away));
        }
        return nettles;
    }

    private static Solid Quiet()
    {
        Color mist = Color.Hex("B9B4DA");
        Solid quiet = new();
        for (int i = 0; i < 10; i++)
        {
            (float sin, float cos) = MathF.SinCos(MathF.Tau * i / 10);
            float size = 0.085f + 0.045f * Noise.Chance(i, 8);
            quiet.Add(Form.Ball(size * 1.4f, size * 0.7f, size * 1.3f, 5, 8).Move(sin * 0.27f, size * 0.4f, cos * 0.27f)
                .Paint(new Paint(mist.Lighter(0.25f * Noise.Chance(i, 9)), Glow: 0.25f)).Outline(0.5f));
        }
        // A bell without a clapper, as a sign of silence.
        return quiet.Add(new Solid()
            .Add(Form.Tower(12, Cut.At(0, 0.10f, 0.10f), Cut.At(0.004f, 0.135f, 0.135f), Cut.At(0.035f, 0.118f, 0.118f),
                Cut.At(0.12f, 0.080f, 0.080f), Cut.At(0.185f, 0.062f, 0.062f), Cut.At(0.21f, 0.03f, 0.03f), Cut.At(0.213f, 0, 0))
                .Paint(new Paint(Color.Hex("8E86B8"), Gloss: 1)))
            .Add(Form.Ball(0.026f, 5, 8).Move(0, 0.225f, 0).Paint(Color.Hex("8E86B8"))).Turn(0, 20, -24).Move(-0.01f, 0.055f, 0));
    }

    /// <summary>A flat, uneven pool.</summary>
    private static Solid Pool(float size, int waves, int seed)
    {
        float turn = Noise.Chance(seed, 1) * MathF.Tau;
        return Form.Tower(20, Cut.At(-0.01f, size, size * 0.92f), Cut.At(0.012f, size * 0.96f, size * 0.88f),
            Cut.At(0.020f, size * 0.86f, size * 0.78f), Cut.At(0.021f, 0, 0))
            .Bend(p => p * new Vector3(1 + 0.10f * MathF.Cos(MathF.Atan2(p.X, p.Z) * waves + turn), 1,
                1 + 0.10f * MathF.Cos(MathF.Atan2(p.X, p.Z) * waves + turn))).Smooth(60);
    }
}
