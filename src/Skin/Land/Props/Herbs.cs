using System.Numerics;
using Vellmarch.Engine;
using Vellmarch.Engine.World;
using Vellmarch.Skin.Solids;

namespace Vellmarch.Skin.Land.Props;

/// <summary>Everything small that grows and that units walk through.</summary>
internal static class Herbs
{
    /// <summary>A few blades of grass. There are hundreds, so each is only a triangle seen from both sides.</summary>
    public static Solid Tuft(int seed, Color color, float size = 1)
    {
        Solid tuft = new();
        const int Blades = 5;
        for (int i = 0; i < Blades; i++)
        {
            float around = 360f * i / Blades + 70 * Noise.Chance(seed, i), high = (0.11f + 0.11f * Noise.Chance(seed, i, 2)) * size;
            Vector3 tip = Vector3.Transform(new Vector3(0, high, 0.075f), Angles.FromDegrees(0, around, 0)),
                foot = tip * new Vector3(0.4f, 0, 0.4f);
            Vector3 side = Vector3.Normalize(new Vector3(tip.Z, 0, -tip.X)) * 0.017f;
            tuft.Vertices.AddRange([new MeshVertex { Position = foot - side }, new MeshVertex { Position = foot + side },
                new MeshVertex { Position = tip }]);
            int first = i * 3;
            tuft.Triangles.AddRange([first, first + 1, first + 2, first, first + 2, first + 1]);
        }
        return tuft.Paint(p => color.Mix(color.Lighter(0.42f), Curve.Between(0, 0.16f * size, p.Y))).Outline(0)
            .Edit((ref MeshVertex v) => v.Normal = Vector3.UnitY).Swaying(0, 0.2f * size, 0.35f);
    }

    public static Solid Flower(int seed)
    {
        Color petals = new[] { Hue.Cream, Hue.Amber, Hue.Rose, Hue.Azure }[seed % 4].Lighter(0.2f);
        return Tuft(seed, Color.Hex("7FB851"))
            .Add(Form.Tower(3, Cut.At(0, 0.009f, 0.009f), Cut.At(0.15f, 0, 0)).Paint(Color.Hex("6BA24C")))
            .Add(Form.Tower(5, Cut.At(0.150f, 0, 0), Cut.At(0.160f, 0.046f, 0.046f), Cut.At(0.168f, 0, 0)).Paint(petals))
            .Add(Form.Tower(4, Cut.At(0.160f, 0.020f, 0.020f), Cut.At(0.182f, 0, 0)).Paint(Hue.Amber))
            .Outline(0).Swaying(0, 0.2f, 0.35f);
    }

    /// <summary>Grass that reaches to the knees, all over the cell.</summary>
    public static Solid Meadow(int seed, Color color) => Spread(seed, 16, (i, _) => Tuft(seed * 31 + i, color, 1.7f));

    public static Solid FlowerBed(int seed) => Spread(seed, 11, (i, _) => Flower(seed * 7 + i));

    /// <summary>Stems with dark heads, at the edges of the cell.</summary>
    public static Solid Reeds(int seed, Color color) => Spread(seed, 9, (i, place) =>
    {
        Solid reed = Tuft(seed * 13 + i, color, 2.6f);
        if (i % 2 == 0)
        {
            reed.Add(Form.Tower(4, Cut.At(0, 0.010f, 0.010f), Cut.At(0.46f, 0.008f, 0.008f)).Paint(color.Darker(0.2f)).Outline(0))
                .Add(Form.Tower(5, Cut.At(0.36f, 0.010f, 0.010f), Cut.At(0.38f, 0.024f, 0.024f), Cut.At(0.50f, 0.022f, 0.022f),
                    Cut.At(0.53f, 0, 0)).Paint(Hue.DarkLeather).Outline(0));
        }
        return reed.Swaying(0, 0.5f, 0.5f).Move(place * 0.12f);
    });

    /// <summary>Two rows of turnips.</summary>
    public static Solid Crops(int seed)
    {
        Solid rows = new();
        foreach (float z in (ReadOnlySpan<float>)[-0.25f, 0.25f])
        {
            rows.Add(Form.Loft(6, Vector3.UnitY, new Cut(new(-0.46f, 0, z), 0.045f, 0.12f), new Cut(new(0.46f, 0, z), 0.045f, 0.12f))
                .Paint(Color.Hex("8A5A40")).Grained(Grain.Earth));
            for (int i = 0; i < 4; i++)
            {
                Vector3 place = new(-0.36f + 0.24f * i, 0.05f, z + 0.03f * (Noise.Chance(seed, i) - 0.5f));
                rows.Add(Form.Ball(0.055f, 0.045f, 0.055f, 4, 7).Move(place)
                    .Paint(p => p.Y > 0.065f ? Hue.Rose.Mix(Hue.Violet, 0.3f) : Hue.Cream));
                rows.Add(Tuft(seed * 5 + i, Color.Hex("6FAE4F"), 0.9f).Move(place + new Vector3(0, 0.03f, 0)));
            }
        }
        return rows.Outline(0.6f).Grounded(0.7f, 0.1f);
    }

    /// <summary>Plants over a cell, evenly enough to look sown by the wind.</summary>
    private static Solid Spread(int seed, int count, Func<int, Vector3, Solid> plant)
    {
        Solid bed = new();
        for (int i = 0; i < count; i++)
        {
            float far = 0.44f * MathF.Sqrt((i + 0.5f) / count), around = i * 2.4f + seed;
            Vector3 place = new(far * MathF.Sin(around), 0, far * MathF.Cos(around));
            bed.Add(plant(i, place).Move(place));
        }
        return bed;
    }
}
