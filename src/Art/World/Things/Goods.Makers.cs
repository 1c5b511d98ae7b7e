using System.Numerics;
using Vellmarch.Art.World.Creatures;
using Vellmarch.Engine;
using Vellmarch.Engine.World;
using Vellmarch.Skin;
using Vellmarch.Skin.Solids;

namespace Vellmarch.Art.World.Things;

/// <summary>Models of items, with large and simple forms.</summary>
public static partial class Goods
{
    private static Solid Drop(Color oil) => Form.Tower(16, Cut.At(-0.200f, 0, 0), Cut.At(-0.185f, 0.080f, 0.080f),
        Cut.At(-0.120f, 0.160f, 0.160f), Cut.At(-0.030f, 0.172f, 0.172f), Cut.At(0.080f, 0.110f, 0.110f), Cut.At(0.180f, 0.040f, 0.040f),
        Cut.At(0.250f, 0, 0)).Smooth(Form.RoundCrease)
        .Paint(p => new Paint(oil.Lighter(0.35f * Curve.Between(0, -0.18f, p.Y)), Gloss: 1, Glow: 0.2f))
        .Add(Form.Ball(0.034f, 0.052f, 0.014f, 5, 8).Turn(0, 0, 20).Move(-0.080f, -0.020f, 0.150f).Paint(new Paint(Hue.Cream, Glow: 1))
            .Outline(0));

    private static Solid OilCan() => new Solid()
        .Add(Form.Tower(14, Cut.At(-0.200f, 0.13f, 0.13f), Cut.At(-0.190f, 0.175f, 0.175f), Cut.At(-0.010f, 0.165f, 0.165f),
            Cut.At(0.070f, 0.060f, 0.060f), Cut.At(0.090f, 0.050f, 0.050f)).Paint(new Paint(Hue.Teal, Gloss: 0.7f)))
        .Add(Form.Ring(14, Cut.At(-0.120f, 0.15f, 0.15f), Cut.At(-0.118f, 0.178f, 0.178f), Cut.At(-0.070f, 0.176f, 0.176f),
            Cut.At(-0.068f, 0.15f, 0.15f)).Paint(Hue.Cream))
        .Add(Rod(new(0, 0.080f, 0), new(0.190f, 0.250f, 0), 0.016f, new Paint(Brass, Gloss: 0.9f)))
        .Add(Parts.Pipe(7, 8, _ => 0.017f, new(-0.160f, 0, 0), new(-0.270f, 0.020f, 0), new(-0.270f, -0.130f, 0), new(-0.170f, -0.140f, 0))
            .Paint(new Paint(Brass, Gloss: 0.9f))).Add(Drop(Color.Hex("F3B53A")).Scale(0.16f).Move(0.215f, 0.180f, 0));

    private static Solid Barrel()
    {
        Solid barrel = Form.Tower(14, Cut.At(-0.220f, 0.13f, 0.13f), Cut.At(-0.215f, 0.155f, 0.155f), Cut.At(0, 0.200f, 0.200f),
            Cut.At(0.215f, 0.155f, 0.155f), Cut.At(0.215f, 0.130f, 0.130f), Cut.At(0.195f, 0.125f, 0.125f))
            .PaintFaces(p => Hue.Wood.Darker((int)(MathF.Atan2(p.X, p.Z) * 4.5f + 20) % 2 == 0 ? 0.14f : 0));
        return barrel.AddRange([-0.160f, -0.050f, 0.050f, 0.160f], y =>
        {
            float wide = 0.202f - 1.0f * y * y;
            return Form.Ring(14, Cut.At(y - 0.018f, 0.14f, 0.14f), Cut.At(y - 0.016f, wide + 0.008f, wide + 0.008f),
                Cut.At(y + 0.016f, wide + 0.008f, wide + 0.008f), Cut.At(y + 0.018f, 0.14f, 0.14f)).Paint(Hue.DarkSteel);
        }).Add(Drop(Color.Hex("F3B53A")).Scale(0.34f).Move(0, 0, 0.190f));
    }

    private static Solid Inkwell(Color ink) => new Solid()
        .Add(Form.Tower(8, Cut.At(-0.180f, 0.14f, 0.14f), Cut.At(-0.170f, 0.180f, 0.180f), Cut.At(0.020f, 0.170f, 0.170f),
            Cut.At(0.070f, 0.085f, 0.085f), Cut.At(0.110f, 0.080f, 0.080f)).Paint(new Paint(ink, Gloss: 1, Glow: 0.1f)))
        .Add(Form.Ring(12, Cut.At(0.100f, 0.06f, 0.06f), Cut.At(0.102f, 0.104f, 0.104f), Cut.At(0.136f, 0.104f, 0.104f),
            Cut.At(0.138f, 0.06f, 0.06f)).Paint(Hue.Cream)).Add(Form.Box(0.130f, 0.090f, 0.010f, 0.006f).Move(0, -0.080f, 0.168f)
                .Paint(Paper))
        .Add(Quill().Turn(0, 0, -24).Move(0.060f, 0.120f, 0));

    private static Solid Quill() => Form.Slab(new Vector2(0, 0.16f), 0.030f, 0.005f, new(-0.008f, -0.06f), new(0.008f, -0.06f),
        new(0.030f, 0.050f), new(0.046f, 0.160f), new(0.020f, 0.290f), new(-0.020f, 0.250f), new(-0.036f, 0.130f), new(-0.022f, 0.040f))
        .Paint(Hue.Cream);

    private static Solid Lunch() => new Solid().Add(Form.Ball(0.200f, 0.160f, 0.180f, 7, 12).Move(0, -0.050f, 0)
        .PaintFaces(p => ((int)(p.X * 16 + 40) + (int)(p.Y * 16 + 40)) % 2 == 0 ? Hue.Crimson : Hue.Cream))
        .AddPairOf(side => Parts.Tuft(new(0, 0.080f, 0), new(side * 0.150f, 0.190f, 0.030f), 0.070f).Paint(Hue.Crimson))
        .Add(Form.Ball(0.045f, 5, 8).Move(0, 0.100f, 0.020f).Paint(Hue.Crimson.Lighter(0.15f)));

    private static Solid AddPairOf(this Solid solid, Func<int, Solid> make) => solid.Add(make(1)).Add(make(-1));

    private static Solid Bell(Paint metal) => new Solid()
        .Add(Form.Tower(16, Cut.At(-0.140f, 0.13f, 0.13f), Cut.At(-0.150f + 0.004f, 0.180f, 0.180f), Cut.At(-0.110f, 0.166f, 0.166f),
            Cut.At(0.010f, 0.110f, 0.110f), Cut.At(0.120f, 0.086f, 0.086f), Cut.At(0.160f, 0.040f, 0.040f), Cut.At(0.162f, 0, 0))
            .Paint(metal))
        .Add(Ring(0.040f, 0.013f, metal).Move(0, 0.195f, 0)).Add(Form.Ball(0.046f, 6, 9).Move(0, -0.165f, 0).Paint(metal.Darker(0.3f)));

    private static Solid Socks()
    {
        Solid One(Paint wool, Paint stripe) => new Solid()
            .Add(Form.Limb(10, new Cut(new(0, 0.190f, 0), 0.066f, 0.066f), new Cut(new(0, -0.060f, 0), 0.062f, 0.062f)))
            .Add(Form.Limb(10, new Cut(new(0, -0.090f, 0), 0.066f, 0.066f), new Cut(new(0.130f, -0.130f, 0), 0.058f, 0.056f)))
            .PaintFaces(p => p.X > 0.120f || p.Y > 0.150f ? stripe : p.Y is > 0.02f and < 0.07f ? stripe : wool);
        return One(Hue.Azure, Hue.Cream).Move(-0.080f, 0, 0.030f)
            .Add(One(Hue.Amber, Hue.Crimson).Turn(0, 0, 14).Move(0.060f, 0.020f, -0.080f));
    }

    private static Solid Biscuits()
    {
        Solid pile = new();
        for (int i = 0; i < 4; i++)
        {
            Solid biscuit = Form.Tower(16, Cut.At(-0.024f, 0.150f, 0.150f), Cut.At(-0.014f, 0.168f, 0.168f),
                Cut.At(0.014f, 0.168f, 0.168f), Cut.At(0.024f, 0.150f, 0.150f), Cut.At(0.025f, 0, 0))
                .Paint(Color.Hex("D9A35C").Lighter(0.08f * i));
            for (int k = 0; k < 5; k++)
                biscuit.Add(Form.Ball(0.012f, 0.006f, 0.012f, 4, 6).Move(0.08f * MathF.Sin(k * 1.26f), 0.026f, 0.08f * MathF.Cos(k * 1.26f))
                    .Paint(Hue.DarkLeather).Outline(0));
            pile.Add(biscuit.Turn(i == 3 ? 34 : 0, i * 30, 0).Move(0.020f * (i % 2) - 0.01f, -0.120f + 0.052f * i + (i == 3 ? 0.05f : 0),
                i == 3 ? 0.09f : 0));
        }
        return pile.Turn(16, 0, 0);
    }

    private static Solid Match() => new Solid().Add(Rod(new(-0.130f, -0.190f, 0), new(0.070f, 0.070f, 0), 0.022f, Color.Hex("EBCB95"), 4))
        .Add(Form.Ball(0.044f, 0.056f, 0.044f, 6, 9).Turn(0, 0, -38).Move(0.085f, 0.090f, 0).Paint(Hue.Crimson))
        .Add(Weapons.Smith.Flame(2.1f).Move(0.090f, 0.070f, 0));

    private static Solid Key(Paint metal) => new Solid().Add(Ring(0.090f, 0.024f, metal).Move(0, 0.130f, 0))
        .Add(Rod(new(0, 0.030f, 0), new(0, -0.200f, 0), 0.024f, metal))
        .Add(Form.Box(0.090f, 0.036f, 0.034f, 0.008f).Move(0.050f, -0.190f, 0).Paint(metal))
        .Add(Form.Box(0.066f, 0.032f, 0.034f, 0.008f).Move(0.040f, -0.120f, 0).Paint(metal))
        .Add(Form.Ball(0.034f, 5, 8).Move(0, 0.030f, 0).Paint(metal)).Turn(0, 20, -36);

    private static Solid Button(Paint metal)
    {
        Solid button = Form.Tower(20, Cut.At(-0.020f, 0.170f, 0.170f), Cut.At(0.010f, 0.190f, 0.190f), Cut.At(0.030f, 0.176f, 0.176f),
            Cut.At(0.020f, 0.140f, 0.140f), Cut.At(0.018f, 0, 0)).Paint(metal);
        for (int i = 0; i < 4; i++)
            button.Add(Form.Ball(0.022f, 0.008f, 0.022f, 4, 8).Move(0.046f * (i % 2 * 2 - 1), 0.022f, 0.046f * (i / 2 * 2 - 1))
                .Paint(Hue.Ink).Outline(0));
        return button.Add(Rod(new(-0.046f, 0.030f, -0.046f), new(0.046f, 0.030f, 0.046f), 0.009f, Hue.Teal, 5)).Turn(66, 0, 0)
            .Turn(0, 24, 0);
    }

    private static Solid Tangle()
    {
        Solid ball = Form.Ball(0.110f, 6, 9).Paint(Hue.Rose);
        ReadOnlySpan<Color> threads = [Hue.Crimson, Hue.Azure, Hue.Leather, Hue.Amber, Hue.Moss, Hue.Violet];
        for (int i = 0; i < 12; i++)
            ball.Add(Ring(0.125f + 0.016f * Noise.Chance(i, 4), 0.013f, threads[i % threads.Length]).Turn(i * 47, i * 71, 0));
        return ball.Add(Parts.Pipe(5, 8, _ => 0.010f, new(0.100f, -0.080f, 0.050f), new(0.190f, -0.150f, 0.060f),
            new(0.120f, -0.200f, 0.080f), new(0.240f, -0.215f, 0.080f)).Paint(Hue.Azure));
    }

    private static Solid Spool(Color thread)
    {
        Solid spool = Form.Tower(14, Cut.At(-0.130f, 0.110f, 0.110f), Cut.At(0.130f, 0.110f, 0.110f)).Paint(thread);
        for (int i = 0; i < 7; i++)
            spool.Add(Form.Ring(14, Cut.At(-0.114f + i * 0.036f, 0.10f, 0.10f), Cut.At(-0.100f + i * 0.036f, 0.124f, 0.124f),
                Cut.At(-0.086f + i * 0.036f, 0.10f, 0.10f)).Paint(i % 2 == 0 ? thread.Lighter(0.15f) : thread).Outline(0.3f));
        return spool.AddRange([-0.150f, 0.150f],
            y => Form.Tower(16, Cut.At(y - 0.022f, 0.130f, 0.130f), Cut.At(y - 0.014f, 0.154f, 0.154f), Cut.At(y + 0.014f, 0.154f, 0.154f),
                Cut.At(y + 0.022f, 0.130f, 0.130f), Cut.At(y + 0.023f, 0, 0)).Paint(Hue.Wood)).Turn(18, 0, -18);
    }

    private static Solid SeamRipper() => new Solid().Add(Rod(new(0, -0.220f, 0), new(0, -0.020f, 0), 0.040f, Hue.Teal))
        .Add(Rod(new(0, 0, 0), new(0, 0.120f, 0), 0.017f, Hue.Steel))
        .Add(Rod(new(0, 0.120f, 0), new(-0.040f, 0.240f, 0), 0.015f, Hue.Steel))
        .Add(Rod(new(0, 0.120f, 0), new(0.060f, 0.190f, 0), 0.015f, Hue.Steel))
        .Add(Form.Ball(0.028f, 5, 8).Move(0.066f, 0.196f, 0).Paint(Hue.Crimson)).Turn(0, 0, -34);

    /// <summary>Folded, with a ribbon around it.</summary>
    private static Solid Cloth(Color cloth, Color ribbon) =>
        new Solid().Add(Form.Box(0.360f, 0.060f, 0.270f, 0.026f).Move(0, -0.070f, 0).Paint(cloth))
        .Add(Form.Box(0.350f, 0.060f, 0.262f, 0.026f).Move(0.004f, -0.010f, 0).Paint(cloth.Lighter(0.3f)))
        .Add(Form.Box(0.340f, 0.060f, 0.256f, 0.026f).Move(-0.004f, 0.050f, 0).Paint(cloth))
        .Add(Form.Box(0.050f, 0.194f, 0.276f, 0.012f).Move(0.050f, -0.010f, 0).Paint(ribbon)).Turn(26, -28, 0);

    private static Solid Postcard(Color sky, Color land, Color light) => new Solid()
        .Add(Form.Box(0.440f, 0.310f, 0.014f, 0.006f).Paint(Paper)).Add(Form.Box(0.400f, 0.270f, 0.018f, 0.004f).Paint(sky).Outline(0))
        .Add(Form.Slab(new Vector2(0, -0.09f), 0.024f, 0.020f, new(-0.200f, -0.135f), new(0.200f, -0.135f), new(0.200f, -0.030f),
            new(0.080f, 0.020f), new(-0.060f, -0.040f), new(-0.200f, 0)).Paint(land).Outline(0))
        .Add(Form.Ball(0.032f, 0.032f, 0.010f, 5, 10).Move(0.110f, 0.075f, 0.010f).Paint(new Paint(light, Glow: 0.6f)).Outline(0))
        .Add(Form.Box(0.052f, 0.050f, 0.016f, 0.004f).Move(-0.060f, -0.030f, 0.012f).Paint(light).Outline(0.3f))
        .Add(Form.Tower(4, Cut.At(0, 0.046f, 0.012f), Cut.At(0.040f, 0, 0)).Move(-0.060f, -0.006f, 0.012f).Paint(Hue.Crimson).Outline(0.3f))
        .Turn(0, 16, 9);

    private static Solid Wallpaper(Color ground, Color print) => new Solid()
        .Add(Form.Tower(14, Cut.At(-0.230f, 0.075f, 0.075f), Cut.At(0.230f, 0.075f, 0.075f))
            .PaintFaces(p => (int)(p.Y * 13 + MathF.Atan2(p.X, p.Z) * 2 + 30) % 2 == 0 ? print : ground))
        .Add(Form.Sheet(5, 9, 0.010f, (u, v) => new Vector3(0.070f + 0.230f * u, Curve.Mix(0.230f, -0.230f, v), 0.040f - 0.05f * u * u))
            .PaintFaces(p => ((int)(p.X * 15 + 30) + (int)(p.Y * 19 + 30)) % 2 == 0 ? print : ground)).Turn(0, 0, 12);

    private static Solid Filings()
    {
        Solid heap = Form.Tower(14, Cut.At(-0.110f, 0.210f, 0.200f), Cut.At(-0.060f, 0.150f, 0.140f), Cut.At(0.040f, 0.050f, 0.050f),
            Cut.At(0.060f, 0, 0)).Rough(0.04f, 5).Paint(new Paint(Brass.Darker(0.1f), Gloss: 0.8f)).Smooth(20);
        for (int i = 0; i < 16; i++)
            heap.Add(Parts.Pipe(5, 5, t => 0.010f * (1 - t * 0.5f), new(0, 0, 0), new(0.040f, 0.030f, 0), new(0.020f, 0.060f, 0.010f))
                .Turn(i * 40, i * 75, 0).Move(0.19f * MathF.Sin(i * 2.4f) * (0.4f + 0.6f * Noise.Chance(i, 1)),
                    -0.070f + 0.07f * Noise.Chance(i, 2), 0.19f * MathF.Cos(i * 2.4f) * (0.4f + 0.6f * Noise.Chance(i, 1)))
                .Paint(new Paint(Brass.Lighter(0.2f), Gloss: 1)));
        return heap.Turn(20, 0, 0);
    }

    private static Solid Ingot()
    {
        Solid One(float x, float y, float z, float turn) => Form.Tower(4, Cut.At(-0.045f, 0.150f, 0.075f), Cut.At(0.045f, 0.120f, 0.052f))
            .Turn(0, 45, 0).Scale(1, 1, 0.62f).Turn(0, turn, 0).Move(x, y, z).Paint(new Paint(Brass, Gloss: 1));
        return One(-0.090f, -0.070f, 0, 70).Add(One(0.090f, -0.070f, 0, 70)).Add(One(0, 0.025f, 0, 70)).Turn(18, 0, 0);
    }

    private static Solid Star(Paint metal)
    {
        Vector2[] points = new Vector2[10];
        for (int i = 0; i < 10; i++)
        {
            (float sin, float cos) = MathF.SinCos(-MathF.Tau * i / 10);
            points[i] = new Vector2(sin, cos) * (i % 2 == 0 ? 0.230f : 0.110f);
        }
        return Form.Slab(Vector2.Zero, 0.130f, 0.030f, points).Paint(metal).Turn(0, 18, 8);
    }

    private static Solid Beeswax() => new Solid()
        .Add(Form.Tower(6, Cut.At(-0.060f, 0.180f, 0.180f), Cut.At(0.030f, 0.172f, 0.172f), Cut.At(0.040f, 0.150f, 0.150f),
            Cut.At(0.041f, 0, 0)).Paint(new Paint(Color.Hex("F2B43C"), Gloss: 0.5f)))
        .AddRange([0, 60, 120, 180, 240, 300], turn => Form.Tower(6, Cut.At(0, 0.034f, 0.034f), Cut.At(0.006f, 0.030f, 0.030f))
            .Move(0.085f * MathF.Sin(Angles.Radians(turn + 30)), 0.040f, 0.085f * MathF.Cos(Angles.Radians(turn + 30)))
            .Paint(Color.Hex("D98F24")).Outline(0)).Turn(40, 10, 0);

    private static Solid Vinegar() => Bottle(new Paint(Color.Hex("CFE6D8"), Gloss: 1), new Paint(Color.Hex("D9C05A"), Gloss: 1), 0)
        .Add(Form.Box(0.150f, 0.100f, 0.012f, 0.006f).Move(0, -0.090f, 0.132f).Paint(Paper))
        .Add(Form.Ball(0.030f, 0.022f, 0.010f, 5, 8).Move(0, -0.090f, 0.140f).Paint(Hue.Moss).Outline(0)).Turn(0, 0, -8);

    /// <param name="clarity">0 is a splinter, 2 is cut like a jewel.</param>
    private static Solid Gem(Color color, int clarity)
    {
        Paint glass = new(color, Gloss: 1, Glow: 0.06f + 0.12f * clarity);
        Solid Facets(Solid solid, int seed) =>
            solid.PaintFaces(p => glass.Lighter(0.45f * Noise.Chance((int)(p.X * 60), (int)(p.Y * 60), seed))).Smooth(5);
        return clarity switch
        {
            0 => Facets(Form.Tower(5, Cut.At(-0.120f, 0, 0), Cut.At(-0.060f, 0.090f, 0.070f), Cut.At(0.070f, 0.070f, 0.060f),
                Cut.At(0.130f, 0, 0, 0.020f)), 1).Turn(0, 20, 24)
                .Add(Facets(Form.Tower(4, Cut.At(-0.06f, 0, 0), Cut.At(0, 0.040f, 0.034f), Cut.At(0.070f, 0, 0)), 2)
                    .Move(0.130f, -0.070f, 0.020f)),
            1 => Facets(Form.Tower(6, Cut.At(-0.170f, 0, 0), Cut.At(-0.080f, 0.110f, 0.110f), Cut.At(0.080f, 0.110f, 0.110f),
                Cut.At(0.170f, 0, 0)), 3).Turn(0, 12, 10),
            _ => Facets(Form.Tower(8, Cut.At(-0.190f, 0, 0), Cut.At(0.020f, 0.200f, 0.200f), Cut.At(0.060f, 0.200f, 0.200f),
                Cut.At(0.130f, 0.120f, 0.120f), Cut.At(0.131f, 0, 0)), 4).Turn(14, 10, 0)
                .Add(Star(new Paint(Hue.Cream, Glow: 1)).Scale(0.22f).Move(0.130f, 0.130f, 0.130f).Outline(0)),
        };
    }

    private static Solid Page(int recipe, int page)
    {
        Color ink = Palette.OfElement(recipe + 3);
        Solid sheet = Sheet(0.330f, 0.430f, Paper).Add((recipe switch
        {
            0 => Drop(Color.Hex("4A97E0")).Scale(0.30f), 1 => Stairs(), 2 => Form.Box(0.070f, 0.110f, 0.012f, 0.004f).Paint(Hue.Crimson)
                .Add(Form.Ball(0.010f, 4, 6).Move(0.022f, 0, 0.008f).Paint(Hue.Gold)), _ => Tune(),
        }).Scale(1.5f).Move(0, 0.095f, 0.024f));
        // As many strokes as the page has in its number, so large that they count on small icons too.
        for (int i = 0; i <= page; i++)
            sheet.Add(Form.Box(0.036f, 0.120f, 0.010f, 0.004f).Move((i - page / 2f) * 0.075f, -0.115f, 0.014f).Paint(ink).Outline(0.5f));
        return sheet.Turn(0, -14, -6);

        static Solid Stairs() => new Solid().AddRange([0, 1, 2], i => Form.Box(0.040f, 0.030f + 0.030f * i, 0.012f, 0.002f)
            .Move(-0.045f + 0.042f * i, -0.03f + 0.015f * i, 0).Paint(Hue.Leather));

        static Solid Tune() => new Solid().Add(Form.Ball(0.024f, 0.018f, 0.010f, 5, 8).Move(-0.020f, -0.030f, 0).Paint(Hue.Violet))
            .Add(Form.Box(0.010f, 0.090f, 0.010f, 0.002f).Move(0, 0.010f, 0).Paint(Hue.Violet))
            .Add(Form.Box(0.046f, 0.014f, 0.010f, 0.002f).Turn(0, 0, -24).Move(0.020f, 0.045f, 0).Paint(Hue.Violet));
    }

    private static Solid DrumSkin() => new Solid()
        .Add(Form.Tower(20, Cut.At(-0.010f, 0.200f, 0.200f), Cut.At(0.010f, 0.200f, 0.200f), Cut.At(0.012f, 0, 0)).Paint(Hue.Cream))
        .Add(Ring(0.205f, 0.024f, Hue.Wood).Turn(90, 0, 0))
        .AddRange([0, 60, 120, 180, 240, 300], turn => Form.Box(0.040f, 0.070f, 0.024f, 0.006f).Move(0, 0, 0.215f).Turn(0, turn, 0)
            .Paint(new Paint(Brass, Gloss: 0.9f))).Turn(52, 10, 0);

    private static Solid Bugle() => new Solid()
        .Add(Parts.Pipe(9, 14, _ => 0.020f, new(-0.230f, 0.060f, 0), new(0, 0.080f, 0), new(0.100f, 0.060f, 0), new(0.080f, -0.080f, 0),
            new(-0.110f, -0.080f, 0), new(-0.110f, 0.020f, 0.040f), new(0.100f, 0.020f, 0.040f)).Paint(new Paint(Brass, Gloss: 1)))
        .Add(Form.Loft(14, Vector3.UnitY, new Cut(new(0.090f, 0.020f, 0.040f), 0.024f, 0.024f),
            new(new(0.190f, 0.020f, 0.040f), 0.056f, 0.056f), new(new(0.240f, 0.020f, 0.040f), 0.110f, 0.110f),
            new(new(0.240f, 0.020f, 0.040f), 0.080f, 0.080f), new(new(0.200f, 0.020f, 0.040f), 0.030f, 0.030f))
            .Paint(new Paint(Brass, Gloss: 1)))
        .Add(Form.Box(0.110f, 0.090f, 0.060f, 0.012f).Move(-0.090f, -0.170f, 0.030f).Paint(Hue.Crimson))
        .Add(Form.Box(0.070f, 0.020f, 0.064f, 0.004f).Move(-0.090f, -0.170f, 0.030f).Paint(Hue.Cream).Outline(0))
        .Add(Form.Box(0.020f, 0.060f, 0.064f, 0.004f).Move(-0.090f, -0.170f, 0.030f).Paint(Hue.Cream).Outline(0));

    private static Solid Ladder() => new Solid()
        .AddPairOf(side => Rod(new(side * 0.080f, -0.300f, 0), new(side * 0.066f, 0.300f, 0), 0.020f, Hue.Wood, 5))
        .AddRange([-0.240f, -0.160f, -0.080f, 0, 0.080f, 0.160f, 0.240f],
            y => Rod(new(-0.074f, y, 0), new(0.074f, y, 0), 0.015f, Hue.Wood.Lighter(0.15f), 6)).Turn(0, 24, -32);

    private static Solid RoofTile() =>
        Form.Sheet(9, 5, 0.040f, (u, v) => new Vector3(MathF.Sin((u - 0.5f) * 2.4f) * 0.190f, Curve.Mix(0.220f, -0.200f, v),
            MathF.Cos((u - 0.5f) * 2.4f) * 0.110f - 0.04f)).PaintFaces(p => Color.Hex("C8543F").Darker(p.Y < -0.150f ? 0.2f : 0))
        .Add(Form.Ball(0.060f, 0.030f, 0.020f, 5, 8).Move(-0.100f, -0.120f, 0.060f).Paint(Hue.Moss)).Turn(0, -20, 12);

    private static Solid Timber()
    {
        Solid One(float x, float y) => Rod(new(x, y, -0.200f), new(x, y, 0.200f), 0.078f, Hue.Wood, 10)
            .Add(Form.Ball(0.060f, 0.060f, 0.010f, 4, 12).Move(x, y, 0.256f).Paint(Color.Hex("EBCB95")))
            .Add(Form.Ball(0.026f, 0.026f, 0.008f, 4, 10).Move(x, y, 0.264f).Paint(Hue.Wood).Outline(0));
        return One(-0.085f, -0.070f).Add(One(0.085f, -0.070f)).Add(One(0, 0.076f)).Turn(0, 40, 0).Turn(22, 0, 0);
    }

    private static Solid Scale() => Form.Slab(new Vector2(0, 0.02f), 0.090f, 0.018f, new(0, -0.220f), new(0.130f, -0.110f),
        new(0.170f, 0.040f), new(0.110f, 0.170f), new(0, 0.210f), new(-0.110f, 0.170f), new(-0.170f, 0.040f), new(-0.130f, -0.110f))
        .Paint(p => new Paint(Color.Hex("DDE7F7").Mix(Color.Hex("B7A5E6"), Curve.Between(0.1f, -0.2f, p.Y)), Gloss: 1, Glow: 0.15f))
        .AddRange([-0.08f, 0, 0.08f], x => Rod(new(x, 0.130f - MathF.Abs(x) * 0.4f, 0.044f - MathF.Abs(x) * 0.28f),
            new(x * 0.7f, -0.120f + MathF.Abs(x) * 0.5f, 0.034f - MathF.Abs(x) * 0.2f), 0.007f, Color.Hex("9FA6D0"), 4).Outline(0))
        .Turn(0, 16, 12);

    private static Solid Cheese()
    {
        Paint rind = Color.Hex("E8A33C"), inside = Color.Hex("FBDD7A");
        Solid wheel = Form.Tower(18, Cut.At(-0.080f, 0.190f, 0.190f), Cut.At(-0.064f, 0.206f, 0.206f), Cut.At(0.064f, 0.206f, 0.206f),
            Cut.At(0.080f, 0.190f, 0.190f), Cut.At(0.081f, 0, 0)).Paint(rind);
        // A wedge that was cut out lies beside it.
        Solid wedge = Form.Slab(new Vector2(0.04f, 0.075f), 0.124f, 0.120f, new(0, 0), new(0.150f, 0.055f), new(0.090f, 0.135f))
            .Turn(90, 0, 0).Paint(inside);
        return wheel.Add(wedge.Move(0.090f, 0.150f, 0.060f)).AddRange([0.2f, 0.9f, 1.7f], turn => Form.Ball(0.026f, 0.020f, 0.012f, 5, 8)
            .Move(0, 0.01f, 0.204f).Turn(0, Angles.Degrees(turn) - 50, 0).Paint(rind.Darker(0.3f)).Outline(0)).Turn(34, 0, 0);
    }

    private static Solid HillCrumb() => new Solid()
        .Add(Form.Tower(9, Cut.At(-0.170f, 0, 0), Cut.At(-0.120f, 0.110f, 0.100f), Cut.At(0, 0.190f, 0.170f),
            Cut.At(0.060f, 0.200f, 0.180f), Cut.At(0.100f, 0.150f, 0.140f), Cut.At(0.110f, 0, 0)).Rough(0.03f, 9)
            .PaintFaces(p => p.Y > 0.045f ? Color.Hex("8FC150") : Color.Hex("9B7B70")
                .Darker(0.2f * Noise.Chance((int)(p.X * 40), (int)(p.Y * 40), 2))).Smooth(25))
        .Add(Form.Tower(5, Cut.At(0.080f, 0.014f, 0.014f), Cut.At(0.170f, 0.010f, 0.010f)).Paint(Hue.DarkLeather))
        .Add(Form.Ball(0.070f, 5, 8).Rough(0.02f, 3).Move(0, 0.215f, 0).Paint(Color.Hex("5E9B48")))
        .Add(Form.Box(0.040f, 0.036f, 0.040f, 0.004f).Move(0.090f, 0.120f, 0.060f).Paint(Hue.Cream))
        .Add(Form.Tower(4, Cut.At(0, 0.036f, 0.036f), Cut.At(0.034f, 0, 0)).Turn(0, 45, 0).Move(0.090f, 0.136f, 0.060f).Paint(Hue.Crimson))
        .Turn(10, 0, 0);

    private static Solid Photograph() => new Solid().Add(Form.Box(0.340f, 0.420f, 0.014f, 0.006f).Paint(Paper))
        .Add(Form.Box(0.290f, 0.300f, 0.018f, 0.004f).Move(0, 0.035f, 0).Paint(Color.Hex("D9BE93")).Outline(0))
        .AddRange([-0.080f, 0, 0.080f], x => Form.Ball(0.036f, 0.040f, 0.010f, 5, 9).Move(x, 0.050f - MathF.Abs(x) * 0.2f, 0.012f)
            .Paint(Color.Hex("8A6A50")).Outline(0))
        .AddRange([-0.080f, 0, 0.080f], x => Form.Slab(new Vector2(0, -0.03f), 0.012f, 0.008f, new(-0.040f, -0.080f), new(0.040f, -0.080f),
            new(0.026f, 0.010f), new(-0.026f, 0.010f)).Move(x, -0.010f - MathF.Abs(x) * 0.2f, 0.012f).Paint(Color.Hex("A98463")).Outline(0))
        .Turn(0, 12, -9);

    private static Solid Note(int number)
    {
        ReadOnlySpan<Color> colors = [Hue.Crimson, Hue.Amber, Hue.Leather, Hue.Violet, Hue.Moss, Hue.Azure, Hue.Rose];
        Color color = colors[number];
        Solid sign = number switch
        {
            0 => new Solid().AddPairOf(side => Form.Ball(0.046f, 0.046f, 0.020f, 6, 9).Move(side * 0.036f, 0.020f, 0))
                .Add(Form.Slab(new Vector2(0, -0.03f), 0.040f, 0.020f, new(0, -0.110f), new(0.080f, 0), new(-0.080f, 0))),
            1 => Form.Limb(8, new Cut(new(-0.070f, -0.060f, 0), 0.030f, 0.020f), new Cut(new(0.040f, -0.050f, 0), 0.040f, 0.022f))
                .Add(Form.Limb(8, new Cut(new(0.040f, -0.040f, 0), 0.030f, 0.020f), new Cut(new(0.020f, 0.070f, 0), 0.026f, 0.020f))),
            2 => Form.Slab(new Vector2(0, 0), 0.050f, 0.016f, new(0, -0.100f), new(0.080f, -0.020f), new(0.080f, 0.080f),
                new(-0.080f, 0.080f), new(-0.080f, -0.020f)),
            3 => Star(color).Scale(0.42f),
            4 => Form.Ball(0.050f, 0.080f, 0.020f, 6, 10).Turn(0, 0, -14)
                .AddRange([-0.04f, -0.012f, 0.018f, 0.046f], x => Form.Ball(0.014f, 5, 7)
                    .Move(x + 0.022f, 0.100f - MathF.Abs(x) * 0.3f, 0)),
            5 => Form.Ball(0.100f, 0.056f, 0.016f, 6, 14).Add(Form.Ball(0.034f, 0.034f, 0.010f, 5, 10).Move(0, 0, 0.014f)),
            _ => Form.Slab(new Vector2(0, 0), 0.040f, 0.016f, new(-0.030f, -0.110f), new(0.060f, 0.020f), new(0.010f, 0.020f),
                new(0.040f, 0.110f), new(-0.060f, -0.010f), new(-0.005f, -0.010f)),
        };
        Solid note = Sheet(0.330f, 0.420f, Paper).Add(sign.Paint(color).Outline(0.5f).Move(0, 0.050f, 0.022f))
            .Add(Form.Box(0.200f, 0.012f, 0.006f, 0.002f).Move(0, -0.120f, 0.014f).Paint(Hue.Slate).Outline(0));
        if (number == 5)
            note.Add(Form.Ball(0.026f, 0.026f, 0.010f, 5, 10).Move(0, 0.050f, 0.044f).Paint(Hue.Ink).Outline(0));
        return note.Add(Form.Box(0.334f, 0.036f, 0.020f, 0.006f).Move(0, 0.185f, 0.004f).Paint(color)).Turn(0, 12, 6);
    }

    private static Solid LostProperty() => new Solid().Add(Form.Box(0.420f, 0.230f, 0.300f, 0.014f).Move(0, -0.070f, 0)
        .Paint(Color.Hex("C99A62"))).Add(Form.Box(0.380f, 0.020f, 0.260f, 0.004f).Move(0, 0.044f, 0).Paint(Hue.DarkLeather).Outline(0))
        .Add(Form.Box(0.210f, 0.090f, 0.012f, 0.006f).Move(0, -0.080f, 0.152f).Paint(Paper))
        .Add(Form.Ball(0.020f, 0.026f, 0.010f, 5, 7).Move(0, -0.080f, 0.160f).Paint(Hue.Crimson).Outline(0))
        .Add(Rod(new(0.110f, 0.020f, -0.040f), new(0.160f, 0.230f, -0.060f), 0.020f, Hue.Violet))
        .Add(Form.Ball(0.070f, 6, 9).Move(-0.110f, 0.080f, 0.020f).Paint(Hue.Amber))
        .Add(Socks().Scale(0.5f).Turn(0, 0, 160).Move(0.020f, 0.110f, 0.060f)).Turn(16, -22, 0);

    private static Solid Parcel() => new Solid().Add(Form.Box(0.380f, 0.250f, 0.280f, 0.016f).Paint(Color.Hex("D9B483")))
        .Add(Form.Box(0.040f, 0.256f, 0.286f, 0.006f).Move(-0.030f, 0, 0).Paint(Hue.Crimson))
        .Add(Form.Box(0.386f, 0.256f, 0.040f, 0.006f).Paint(Hue.Crimson))
        .AddPairOf(side => Ring(0.050f, 0.016f, Hue.Crimson).Scale(1.2f, 0.7f, 1).Turn(0, 0, side * 24)
            .Move(-0.030f + side * 0.056f, 0.155f, 0)).Add(Form.Ball(0.026f, 5, 8).Move(-0.030f, 0.145f, 0).Paint(Hue.Crimson))
            .Turn(20, 30, 0);

    private static Solid Letter(Paint wax) => new Solid().Add(Form.Box(0.430f, 0.290f, 0.016f, 0.006f).Paint(Paper))
        .Add(Form.Slab(new Vector2(0, 0.05f), 0.030f, 0.012f, new(-0.210f, 0.140f), new(0, -0.030f), new(0.210f, 0.140f)).Move(0, 0, 0.010f)
            .Paint(Paper.Darker(0.08f)))
        .Add(Seal(wax).Scale(1.2f).Move(0, -0.020f, 0.024f)).Turn(0, 14, -8);

    /// <summary>A large letter, of which the sheet with its few lines is half out of the envelope.</summary>
    public static Solid OpenLetter()
    {
        Solid sheet = new Solid().Add(Form.Box(0.370f, 0.360f, 0.008f, 0.004f).Paint(Color.Hex("FFFDF4")));
        // Stories mirror whoever stands at the left, so the lines look the same from both sides.
        foreach ((int row, float length) in ((int, float)[])[(0, 0.130f), (2, 0.270f), (3, 0.290f), (4, 0.220f)])
            sheet.Add(Form.Box(length, 0.009f, 0.004f, 0.001f).Move(0, 0.135f - row * 0.034f, 0.005f).Paint(Hue.Ink).Outline(0));
        return sheet.Move(0, 0.200f, -0.016f).Turn(0, 14, -8).Add(Letter(Hue.Crimson)).Scale(1.05f);
    }
}
