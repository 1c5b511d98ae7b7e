using System.Numerics;
using Vellmarch.Engine;
using Vellmarch.Engine.World;
using Vellmarch.Skin.Solids;

namespace Vellmarch.Skin.Land.Props;

/// <summary>Trees, bushes, grass and flowers. The seed makes each one a little different.</summary>
internal static class Plants
{
    private static readonly Color Bark = Color.Hex("8a5a44");
    private static readonly Color PaleBark = Color.Hex("e8dccf");

    public static Solid Oak(int seed) => Broadleaf(seed, Bark, Color.Hex("5c9a45"), Color.Hex("a9d256"), 1);

    public static Solid Blossom(int seed) => Broadleaf(seed, Color.Hex("7a4f52"), Color.Hex("e0789c"), Color.Hex("ffc9d2"), 0.92f);

    public static Solid Autumn(int seed) => Broadleaf(seed, PaleBark, Color.Hex("d9752f"), Color.Hex("ffc24a"), 0.88f);

    /// <summary>A short trunk that forks, and a crown of round clumps.</summary>
    private static Solid Broadleaf(int seed, Color bark, Color dark, Color light, float size)
    {
        float lean = (Noise.Chance(seed, 1) - 0.5f) * 0.16f;
        var tree = new Solid()
            .Add(Form.Tower(7, Cut.At(-0.05f, 0.150f, 0.150f), Cut.At(0.06f, 0.100f, 0.096f), Cut.At(0.32f, 0.070f, 0.068f, lean * 0.4f),
                Cut.At(0.66f, 0.052f, 0.052f, lean)).Paint(bark).Grained(Grain.Wood, 1.6f))
            .Add(Form.Loft(5, Vector3.UnitZ, Cut.Round(0, 0.40f, lean * 0.5f, 0.040f), Cut.Round(0.17f, 0.62f, 0.02f, 0.026f)).Paint(bark));
        ReadOnlySpan<(float X, float Y, float Z, float Radius)> clumps =
            [(0, 0.98f, 0, 0.40f), (0.26f, 0.76f, 0.06f, 0.27f), (-0.25f, 0.80f, -0.08f, 0.29f), (-0.04f, 0.76f, 0.27f, 0.27f),
                (0.06f, 0.82f, -0.26f, 0.26f)];
        for (int i = 0; i < clumps.Length; i++)
        {
            (float x, float y, float z, float radius) = clumps[i];
            float grow = 0.88f + 0.26f * Noise.Chance(seed, i, 2);
            tree.Add(Clump(radius * grow, seed + i, dark, light).Move(x, y + 0.05f * Noise.Chance(seed, i, 3), z + lean));
        }
        return tree.Grounded(0.55f, 0.5f).Swaying(0.5f, 1.3f, 0.5f).Turn(0, 360 * Noise.Chance(seed, 4), 0)
            .Scale(size * (1.22f + 0.25f * Noise.Chance(seed, 5)));
    }

    /// <summary>A ball of leaves: bumpy, flat below, light on top, with leaves that break its outline.</summary>
    private static Solid Clump(float radius, int seed, Color dark, Color light)
    {
        const int Rows = 7, Columns = 9, Leaves = 14;
        var clump = new Solid().Add(Form.Ball(1, Rows, Columns).Bend(p =>
            {
                int row = (int)MathF.Round((p.Y + 1) * 8), column = (int)MathF.Round(MathF.Atan2(p.X, p.Z) * Columns / MathF.Tau + Columns);
                float bump = MathF.Abs(p.Y) > 0.99f ? 1 : 0.90f + 0.18f * Noise.Chance(row, column % Columns, seed);
                return new Vector3(p.X * bump, p.Y < 0 ? p.Y * 0.62f : p.Y * 0.92f, p.Z * bump) * radius;
            })
            .Paint(Shade).Smooth(85).Grained(Grain.Meadow, 1.3f));
        for (int i = 0; i < Leaves; i++)
        {
            // Leaves spread evenly over the ball, like seeds in a sunflower.
            float y = 1 - 1.7f * (i + 0.5f) / Leaves, around = i * 137.5f + 40 * Noise.Chance(seed, i);
            float up = MathF.Asin(y) * 180 / MathF.PI, size = radius * (0.24f + 0.12f * Noise.Chance(seed, i, 9));
            clump.Add(Form.Tower(3, Cut.At(0, size, size * 0.45f), Cut.At(size * 0.95f, 0, 0, -size * 0.7f))
                .Turn(90 - up, 0, 0).Turn(0, around, 0).Move(Vector3.Transform(new Vector3(0, 0, radius * 0.90f),
                    Angles.FromDegrees(-up, around, 0)) * new Vector3(1, y < 0 ? 0.62f : 0.92f, 1)).Paint(Shade));
        }
        // All leaves take the light as one soft ball; single leaves only show at its outline.
        return clump.Edit((ref MeshVertex v) => v.Normal = Vector3.Normalize(v.Position + new Vector3(0, radius * 0.15f, 0)));

        Paint Shade(Vector3 p) => dark.Mix(light, Curve.Between(-0.5f, 0.85f, p.Y / radius));
    }

    public static Solid Fir(int seed) => Conifer(seed, Color.Hex("2f7358"), Color.Hex("6fb06a"), default, 0);

    public static Solid SnowFir(int seed) => Conifer(seed, Color.Hex("35695f"), Color.Hex("5f9d7c"), Color.Hex("f6faff"), 0.75f);

    /// <summary>Skirts of needles, each with a ragged hem; snow lies on the upper part of each.</summary>
    private static Solid Conifer(int seed, Color dark, Color light, Color snow, float cover)
    {
        var tree = new Solid().Add(Form.Tower(6, Cut.At(-0.05f, 0.090f, 0.090f), Cut.At(0.40f, 0.060f, 0.060f)).Paint(Bark).Grained(Grain.Wood, 1.6f));
        const int Skirts = 4, Points = 12;
        for (int i = 0; i < Skirts; i++)
        {
            float t = i / (Skirts - 1f), low = 0.24f + 0.33f * i * (1 - 0.09f * i), radius = Curve.Mix(0.44f, 0.20f, t), high = low
                + Curve.Mix(0.52f, 0.46f, t);
            Solid skirt = Form.Tower(Points, Cut.At(low + 0.07f, radius * 0.45f, radius * 0.45f), Cut.At(low, radius, radius),
                Cut.At(Curve.Mix(low, high, 0.48f), radius * 0.56f, radius * 0.56f), Cut.At(high, 0, 0))
                .Bend(p =>
                {
                    int point = (int)MathF.Round(MathF.Atan2(p.X, p.Z) * Points / MathF.Tau + Points);
                    bool hem = MathF.Abs(p.Y - low) < 0.01f;
                    float ragged = hem ? (point % 2 == 0 ? 1.10f : 0.86f) : 1;
                    return new Vector3(p.X * ragged, p.Y - (hem && point % 2 == 0 ? 0.045f : 0), p.Z * ragged);
                })
                .Paint(p => dark.Mix(light, Curve.Between(low - 0.1f, high, p.Y) * 0.8f + 0.15f * t)
                    .Mix(snow, cover * Curve.Between(low + 0.02f, low + 0.2f, p.Y)));
            tree.Add(skirt.Turn(0, 11 * i, 0).Smooth(70).Grained(Grain.Meadow, 1.2f));
        }
        return tree.Grounded(0.5f, 0.5f).Swaying(0.4f, 1.7f, 0.45f).Turn(0, 360 * Noise.Chance(seed, 4), 0)
            .Scale(1.04f + 0.30f * Noise.Chance(seed, 5));
    }

    public static Solid Bush(int seed)
    {
        Color dark = Color.Hex("4f8f4a"), light = Color.Hex("a4cf59");
        var bush = new Solid()
            .Add(Clump(0.24f, seed, dark, light).Move(0, 0.14f, 0))
            .Add(Clump(0.18f, seed + 1, dark, light).Move(0.19f, 0.10f, 0.08f))
            .Add(Clump(0.17f, seed + 2, dark, light).Move(-0.17f, 0.10f, 0.10f));
        for (int i = 0; i < 6; i++)
        {
            float around = 360f * i / 6 + 40 * Noise.Chance(seed, i);
            Vector3 place = Vector3.Transform(new Vector3(0, 0.20f + 0.08f * Noise.Chance(seed, i, 7), 0.21f), Angles.FromDegrees(0, around, 0));
            bush.Add(Form.Ball(0.024f, 4, 5).Move(place).Paint(Hue.Crimson));
        }
        return bush.Grounded(0.5f, 0.2f).Swaying(0.1f, 0.4f, 0.2f).Turn(0, 360 * Noise.Chance(seed, 8), 0);
    }

    /// <summary>A few blades of grass. There are hundreds, so each is only a triangle seen from both sides.</summary>
    public static Solid Tuft(int seed, Color colour)
    {
        var tuft = new Solid();
        const int Blades = 5;
        for (int i = 0; i < Blades; i++)
        {
            float around = 360f * i / Blades + 70 * Noise.Chance(seed, i), high = 0.11f + 0.11f * Noise.Chance(seed, i, 2);
            Vector3 tip = Vector3.Transform(new Vector3(0, high, 0.075f), Angles.FromDegrees(0, around, 0)), foot = tip * new Vector3(0.4f, 0, 0.4f);
            Vector3 side = Vector3.Normalize(new Vector3(tip.Z, 0, -tip.X)) * 0.017f;
            tuft.Vertices.AddRange([new MeshVertex { Position = foot - side }, new MeshVertex { Position = foot + side }, new MeshVertex { Position = tip }]);
            int first = i * 3;
            tuft.Triangles.AddRange([first, first + 1, first + 2, first, first + 2, first + 1]);
        }
        return tuft.Paint(p => colour.Mix(colour.Lighter(0.42f), Curve.Between(0, 0.16f, p.Y))).Outline(0)
            .Edit((ref MeshVertex v) => v.Normal = Vector3.UnitY).Swaying(0, 0.2f, 0.35f);
    }

    public static Solid Flower(int seed)
    {
        Color petals = new[] { Hue.Cream, Hue.Amber, Hue.Rose, Hue.Azure }[seed % 4].Lighter(0.2f);
        return Tuft(seed, Color.Hex("7fb851"))
            .Add(Form.Tower(3, Cut.At(0, 0.009f, 0.009f), Cut.At(0.15f, 0, 0)).Paint(Color.Hex("6ba24c")))
            .Add(Form.Tower(5, Cut.At(0.150f, 0, 0), Cut.At(0.160f, 0.046f, 0.046f), Cut.At(0.168f, 0, 0)).Paint(petals))
            .Add(Form.Tower(4, Cut.At(0.160f, 0.020f, 0.020f), Cut.At(0.182f, 0, 0)).Paint(Hue.Amber))
            .Outline(0).Swaying(0, 0.2f, 0.35f);
    }
}
