using System.Numerics;
using Vellmarch.Engine;
using Vellmarch.Skin;
using Vellmarch.Skin.Solids;

namespace Vellmarch.Art.World.Things;

/// <summary>Models of items, by their numbers in the game's tables.</summary>
public static partial class Goods
{
    private static readonly Color Paper = Color.Hex("FFF3DA"), Brass = Color.Hex("E9AE4A");

    /// <summary>Red, blue, green, yellow, violet.</summary>
    private static readonly Color[] Glasses = [Color.Hex("E8484F"), Color.Hex("4A8FE8"), Color.Hex("4DBB6A"), Color.Hex("F3C43C"),
        Color.Hex("9B62DA")];

    public static IReadOnlyDictionary<int, Func<Solid>> All { get; } = List()
        .ToDictionary(static entry => entry.Id, static entry => entry.Make);

    private static IEnumerable<(int Id, Func<Solid> Make)> List()
    {
        yield return (0, () => Drop(Color.Hex("F3B53A")));
        yield return (1, OilCan);
        yield return (2, Barrel);
        for (int i = 0; i < 6; i++)
        {
            Color ink = Palette.OfElement(i + 1);
            yield return (3 + i, () => Inkwell(ink));
        }
        yield return (9, Lunch);
        yield return (10, () => Bell(new Paint(Brass, Gloss: 0.9f)));
        yield return (11, Socks);
        yield return (12, Biscuits);
        yield return (13, () => Sheet(0.34f, 0.46f, Paper).Add(Lines(4, 0.22f)).Add(Seal(Hue.Teal).Move(0.09f, -0.15f, 0.012f)));
        yield return (14, () => Book(0.05f, Hue.Moss));
        yield return (15, () => Book(0.11f, Hue.Azure));
        yield return (16, () => Book(0.21f, Hue.Crimson));
        yield return (17, () => Inkwell(Hue.Slate));
        yield return (18, Match);
        yield return (19, () => Key(new Paint(Color.Hex("A9A3B8"), Gloss: 0.4f)));
        yield return (20, () => Key(new Paint(Color.Hex("DCE4F4"), Gloss: 1)));
        yield return (21, () => Key(new Paint(Color.Hex("F7C243"), Gloss: 1, Glow: 0.1f)));
        yield return (22, () => Button(new Paint(Brass, Gloss: 0.9f)));
        yield return (23, Tangle);
        yield return (24, () => Spool(Hue.Crimson));
        yield return (25, () => Spool(Hue.Azure));
        yield return (26, () => Spool(Hue.Leather));
        yield return (27, SeamRipper);
        yield return (28, () => Cloth(Hue.Cream, Hue.Azure));
        yield return (29, () => Postcard(Color.Hex("9FD6F0"), Color.Hex("8FC150"), Hue.Crimson));
        yield return (30, () => Postcard(Color.Hex("3E4A86"), Color.Hex("6E7BAE"), Color.Hex("FFC765")));
        yield return (31, () => Postcard(Color.Hex("F7B08A"), Color.Hex("D99A4C"), Hue.Cream));
        yield return (32, () => Wallpaper(Color.Hex("F4E3EE"), Color.Hex("A2559A")));
        yield return (33, () => Wallpaper(Color.Hex("2E6E74"), Color.Hex("FFC765")));
        yield return (34, () => Wallpaper(Color.Hex("F8D9B4"), Color.Hex("7FB56B")));
        yield return (90, () => Wallpaper(Color.Hex("C9D6B0"), Color.Hex("4F7A5C")));
        yield return (91, () => Wallpaper(Color.Hex("F0B27A"), Color.Hex("6B3F69")));
        yield return (92, () => Wallpaper(Color.Hex("DDE8F2"), Color.Hex("5E86B0")));
        yield return (93, () => Wallpaper(Color.Hex("E9D8A6"), Color.Hex("8A5A34")));
        yield return (94, () => Wallpaper(Color.Hex("BFE0DE"), Color.Hex("24566B")));
        yield return (95, () => Wallpaper(Color.Hex("2B2550"), Color.Hex("F4A340")));
        yield return (96, () => Wallpaper(Color.Hex("F3EEE3"), Color.Hex("B5533C")));
        yield return (35, Filings);
        yield return (36, () => Ingot().Turn(0, 20, 0));
        yield return (37, () => Star(new Paint(Color.Hex("F7C243"), Gloss: 1, Glow: 0.15f)));
        yield return (38, Beeswax);
        yield return (39, Vinegar);
        for (int i = 0; i < 15; i++)
        {
            (int color, int clarity) = Math.DivRem(i, 3);
            yield return (40 + i, () => Gem(Glasses[color], clarity));
        }
        for (int i = 0; i < 12; i++)
        {
            (int recipe, int page) = Math.DivRem(i, 3);
            yield return (55 + i, () => Page(recipe, page));
        }
        yield return (67, DrumSkin);
        yield return (68, Bugle);
        yield return (69, Ladder);
        yield return (70, Chest.Make);
        yield return (71, RoofTile);
        yield return (72, Timber);
        yield return (73, Scale);
        yield return (74, Cheese);
        yield return (75, HillCrumb);
        yield return (76, () => Photograph());
        yield return (77, () => Cloth(Color.Hex("A9A6BE"), Color.Hex("6E6A8A")));
        yield return (78, () => Cloth(Color.Hex("C98A2B"), Color.Hex("2F6F73")));
        yield return (79, () => Cloth(Color.Hex("2B2560"), Color.Hex("F7E27A")));
        // A ladder, and a match that still glows.
        yield return (80, static () => Ladder().Turn(0, 0, -24));
        yield return (81, static () => Match().Turn(0, 0, 40));
        for (int i = 0; i < 7; i++)
        {
            int number = i;
            yield return (251 + i, () => Note(number));
        }
        yield return (1000, LostProperty);
        yield return (1001, Parcel);
        yield return (1002, () => Letter(Hue.Crimson));
    }

    // ---- Parts of several items

    private static Solid Rod(Vector3 from, Vector3 to, float thick, Paint paint, int sides = 8) =>
        Form.Limb(sides, new Cut(from, thick, thick), new Cut(to, thick, thick)).Paint(paint);

    private static Solid Ring(float radius, float thick, Paint paint)
    {
        const int Sides = 18;
        Cut[] cuts = new Cut[Sides + 1];
        for (int i = 0; i <= Sides; i++)
        {
            (float sin, float cos) = MathF.SinCos(MathF.Tau * i / Sides);
            cuts[i] = new Cut(new Vector3(sin, cos, 0) * radius, thick, thick);
        }
        return Form.Tube(7, Vector3.UnitZ, cuts).Smooth(Form.RoundCrease).Paint(paint);
    }

    /// <summary>A sheet of paper with a bent corner.</summary>
    private static Solid Sheet(float wide, float high, Paint paint) => Form.Sheet(5, 6, 0.014f, (u, v) =>
        new Vector3((u - 0.5f) * wide, (0.5f - v) * high, 0.05f * MathF.Pow(MathF.Max(0, u + v - 1.2f), 2) * 3 - 0.03f * u * u))
            .PaintFaces(p => p.X > wide * 0.3f && p.Y < -high * 0.33f ? paint.Darker(0.12f) : paint);

    private static Solid Lines(int count, float wide)
    {
        Solid lines = new();
        for (int i = 0; i < count; i++)
            lines.Add(Form.Box(wide * (i == count - 1 ? 0.6f : 1), 0.012f, 0.006f, 0.002f)
                .Move(i == count - 1 ? -wide * 0.2f : 0, 0.14f - 0.062f * i, 0.014f).Paint(Hue.Slate).Outline(0));
        return lines;
    }

    private static Solid Seal(Paint wax) => Form.Tower(11, Cut.At(-0.008f, 0.050f, 0.050f), Cut.At(0.010f, 0.052f, 0.052f),
        Cut.At(0.016f, 0.036f, 0.036f)).Turn(90, 0, 0).Paint(wax).Outline(0.7f)
        .Add(Form.Ball(0.018f, 0.018f, 0.010f, 5, 7).Move(0, 0, 0.016f).Paint(wax.Lighter(0.3f)).Outline(0));

    private static Solid Book(float thick, Color cover) => new Solid().Add(Form.Box(0.330f, 0.430f, thick, 0.012f).Paint(cover))
        .Add(Form.Box(0.322f, 0.404f, thick * 0.72f, 0.004f).Move(0.014f, 0, 0).Paint(Paper))
        .Add(Form.Box(0.190f, 0.120f, 0.012f, 0.010f).Move(0.010f, 0.080f, thick / 2 + 0.002f).Paint(Hue.Gold))
        .Add(Form.Ball(0.030f, 0.040f, 0.010f, 5, 8).Move(0.010f, 0.080f, thick / 2 + 0.010f).Paint(Hue.Flame).Outline(0))
        .AddRange([-0.140f, 0.140f], y => Form.Box(0.336f, 0.020f, thick + 0.006f, 0.006f).Move(0, y, 0).Paint(cover.Darker(0.25f))
            .Outline(0)).Turn(6, 32, 0);

    private static Solid AddRange(this Solid solid, ReadOnlySpan<float> places, Func<float, Solid> make)
    {
        foreach (float place in places)
            solid.Add(make(place));
        return solid;
    }

    private static Solid Bottle(Paint glass, Paint inside, float fill) => new Solid()
        .Add(Form.Tower(14, Cut.At(-0.200f, 0.08f, 0.08f), Cut.At(-0.190f, 0.130f, 0.130f), Cut.At(-0.020f, 0.136f, 0.136f),
            Cut.At(0.060f, 0.090f, 0.090f), Cut.At(0.110f, 0.042f, 0.042f), Cut.At(0.180f, 0.040f, 0.040f))
            .Paint(p => p.Y < fill ? inside : glass))
        .Add(Form.Ring(12, Cut.At(0.170f, 0.03f, 0.03f), Cut.At(0.172f, 0.052f, 0.052f), Cut.At(0.200f, 0.052f, 0.052f),
            Cut.At(0.202f, 0.03f, 0.03f)).Paint(glass))
        .Add(Form.Tower(9, Cut.At(0.170f, 0.034f, 0.034f), Cut.At(0.250f, 0.038f, 0.038f), Cut.At(0.252f, 0, 0)).Paint(Hue.Wood));
}
