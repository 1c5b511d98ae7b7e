using System.Numerics;
using Vellmarch.Engine;
using Vellmarch.Engine.World;
using Vellmarch.Skin.Solids;

namespace Vellmarch.Skin.Land.Props;

/// <summary>Trees and bushes. The seed makes each one a little different.</summary>
internal static class Trees
{
    private static readonly Color Bark = Color.Hex("8A5A44"), PaleBark = Color.Hex("E8DCCF"), GreyBark = Color.Hex("7C7192");

    public static Solid Make(TreeKind kind, int seed) => kind switch
    {
        TreeKind.Oak => Broadleaf(seed, Bark, Color.Hex("5C9A45"), Color.Hex("A9D256"), 1),
        TreeKind.Apple => Apple(seed),
        TreeKind.Autumn => Broadleaf(seed, PaleBark, Color.Hex("D9752F"), Color.Hex("FFC24A"), 0.88f),
        TreeKind.Willow => Willow(seed),
        TreeKind.Poplar => Poplar(seed),
        TreeKind.Fir => Conifer(seed, Color.Hex("2F7358"), Color.Hex("6FB06A"), default, 0),
        TreeKind.SnowFir => Conifer(seed, Color.Hex("35695F"), Color.Hex("5F9D7C"), Color.Hex("F6FAFF"), 0.75f),
        TreeKind.Ghost => Broadleaf(seed, GreyBark, Color.Hex("5A5F92"), Color.Hex("98A6C9"), 0.96f),
        TreeKind.Bent => Bent(seed),
        _ => Furniture.Candles(seed),
    };

    public static Solid Bush(int seed, Color leaf)
    {
        Color dark = leaf.Darker(0.35f), light = leaf.Lighter(0.12f);
        Solid bush = new Solid()
            .Add(Clump(0.24f, seed, dark, light).Move(0, 0.14f, 0))
            .Add(Clump(0.18f, seed + 1, dark, light).Move(0.19f, 0.10f, 0.08f))
            .Add(Clump(0.17f, seed + 2, dark, light).Move(-0.17f, 0.10f, 0.10f));
        for (int i = 0; i < 6; i++)
        {
            float around = 360f * i / 6 + 40 * Noise.Chance(seed, i);
            Vector3 place = Vector3.Transform(new Vector3(0, 0.20f + 0.08f * Noise.Chance(seed, i, 7), 0.21f),
                Angles.FromDegrees(0, around, 0));
            bush.Add(Form.Ball(0.024f, 4, 5).Move(place).Paint(Hue.Crimson));
        }
        return bush.Grounded(0.5f, 0.2f).Swaying(0.1f, 0.4f, 0.2f).Turn(0, 360 * Noise.Chance(seed, 8), 0);
    }

    /// <summary>A short trunk that forks, and a crown of round clumps.</summary>
    private static Solid Broadleaf(int seed, Color bark, Color dark, Color light, float size)
    {
        float lean = (Noise.Chance(seed, 1) - 0.5f) * 0.16f;
        Solid tree = Trunk(bark, lean);
        ReadOnlySpan<(float X, float Y, float Z, float Radius)> clumps =
            [(0, 0.98f, 0, 0.40f), (0.26f, 0.76f, 0.06f, 0.27f), (-0.25f, 0.80f, -0.08f, 0.29f), (-0.04f, 0.76f, 0.27f, 0.27f),
                (0.06f, 0.82f, -0.26f, 0.26f)];
        for (int i = 0; i < clumps.Length; i++)
        {
            (float x, float y, float z, float radius) = clumps[i];
            float grow = 0.88f + 0.26f * Noise.Chance(seed, i, 2);
            tree.Add(Clump(radius * grow, seed + i, dark, light).Move(x, y + 0.05f * Noise.Chance(seed, i, 3), z + lean));
        }
        return Grown(tree, seed, size * (1.08f + 0.2f * Noise.Chance(seed, 5)));
    }

    private static Solid Apple(int seed)
    {
        Solid tree = Broadleaf(seed, Bark, Color.Hex("6AA04A"), Color.Hex("BFDD6A"), 0.86f);
        for (int i = 0; i < 11; i++)
        {
            float around = 137.5f * i, up = 62 - 9 * i;
            Vector3 place = new Vector3(0, 1.02f, 0) + Vector3.Transform(new Vector3(0, 0, 0.50f), Angles.FromDegrees(-up, around, 0));
            tree.Add(Form.Ball(0.052f, 4, 6).Move(place).Paint(new Paint(Hue.Crimson, Gloss: 0.4f)));
        }
        return tree;
    }

    /// <summary>A crown from which curtains of leaves hang down.</summary>
    private static Solid Willow(int seed)
    {
        Color dark = Color.Hex("6C9C5E"), light = Color.Hex("C6D98A");
        Solid tree = Trunk(Color.Hex("7D6A58"), 0.04f).Add(Clump(0.40f, seed, dark, light).Move(0, 0.96f, 0.04f));
        const int Curtains = 11;
        for (int i = 0; i < Curtains; i++)
        {
            float around = 360f * i / Curtains + 16 * Noise.Chance(seed, i), drop = 0.46f + 0.22f * Noise.Chance(seed, i, 2);
            Solid curtain = Form.Loft(5, Vector3.UnitX, new Cut(new(0, 1.06f, 0.20f), 0.10f, 0.06f),
                new Cut(new(0, 1.00f, 0.36f), 0.13f, 0.06f),
                new Cut(new(0, 0.82f, 0.44f), 0.11f, 0.045f), new Cut(new(0, 1.00f - drop, 0.45f), 0.05f, 0.025f),
                new Cut(new(0, 0.94f - drop, 0.44f), 0, 0));
            tree.Add(curtain.Turn(0, around, 0).Paint(p => dark.Mix(light, Curve.Between(0.4f, 1.15f, p.Y))).Smooth(Form.RoundCrease)
                .Grained(Grain.Meadow, 1.3f));
        }
        return Grown(tree, seed, 1.06f + 0.16f * Noise.Chance(seed, 5));
    }

    /// <summary>A poplar, cut to a measure by the Office and numbered.</summary>
    private static Solid Poplar(int seed)
    {
        Color dark = Color.Hex("5F8F5C"), light = Color.Hex("A8C97A");
        Solid tree = new Solid()
            .Add(Form.Tower(6, Cut.At(-0.02f, 0.075f, 0.075f), Cut.At(0.40f, 0.060f, 0.060f)).Paint(PaleBark))
            .Add(Form.Tower(6, Cut.At(0.14f, 0.074f, 0.074f), Cut.At(0.20f, 0.073f, 0.073f)).Paint(Hue.Slate))
            .Add(Form.Tower(8, Cut.At(0.32f, 0.10f, 0.10f), Cut.At(0.38f, 0.22f, 0.22f), Cut.At(0.92f, 0.24f, 0.24f),
                Cut.At(1.30f, 0.13f, 0.13f), Cut.At(1.42f, 0, 0))
                .Paint(p => dark.Mix(light, Curve.Between(0.3f, 1.4f, p.Y))).Smooth(40).Grained(Grain.Meadow, 1.2f));
        return tree.Grounded(0.55f, 0.4f).Swaying(0.5f, 1.4f, 0.25f).Scale(0.96f + 0.06f * Noise.Chance(seed, 5));
    }

    /// <summary>A tree bent by the wind from the sea.</summary>
    private static Solid Bent(int seed)
    {
        Color dark = Color.Hex("7A6A62"), light = Color.Hex("D9A86A");
        Solid tree = new Solid()
            .Add(Form.Loft(7, Vector3.UnitX, new Cut(new(0, -0.05f, 0), 0.13f, 0.13f), new Cut(new(0, 0.10f, 0.01f), 0.090f, 0.090f),
                new Cut(new(-0.06f, 0.45f, 0.04f), 0.065f, 0.065f), new Cut(new(-0.24f, 0.78f, 0.08f), 0.045f, 0.045f)).Paint(GreyBark)
                .Grained(Grain.Wood, 1.6f));
        foreach ((float x, float y, float z, float radius) in (ReadOnlySpan<(float, float, float, float)>)
            [(-0.20f, 0.92f, 0.06f, 0.27f), (-0.44f, 0.90f, 0.10f, 0.23f), (-0.62f, 0.84f, 0.06f, 0.15f), (-0.30f, 0.86f, -0.14f, 0.19f)])
        {
            tree.Add(Clump(radius, seed + (int)(x * 50), dark, light).Scale(1.15f, 0.80f, 1).Move(x, y, z));
        }
        return tree.Grounded(0.55f, 0.5f).Swaying(0.4f, 1.1f, 0.6f).Turn(0, 20 * (Noise.Chance(seed, 4) - 0.5f), 0).Move(0.16f, 0, 0)
            .Scale(1.06f + 0.2f * Noise.Chance(seed, 5));
    }

    private static Solid Trunk(Color bark, float lean) => new Solid()
        .Add(Form.Tower(7, Cut.At(-0.05f, 0.150f, 0.150f), Cut.At(0.06f, 0.100f, 0.096f), Cut.At(0.32f, 0.070f, 0.068f, lean * 0.4f),
            Cut.At(0.66f, 0.052f, 0.052f, lean)).Paint(bark).Grained(Grain.Wood, 1.6f))
        .Add(Form.Loft(5, Vector3.UnitZ, Cut.Round(0, 0.40f, lean * 0.5f, 0.040f), Cut.Round(0.17f, 0.62f, 0.02f, 0.026f)).Paint(bark));

    private static Solid Grown(Solid tree, int seed, float size) =>
        tree.Grounded(0.55f, 0.5f).Swaying(0.5f, 1.3f, 0.5f).Turn(0, 360 * Noise.Chance(seed, 4), 0).Scale(size);

    /// <summary>A ball of leaves: bumpy, flat below, light on top, with leaves that break its outline.</summary>
    private static Solid Clump(float radius, int seed, Color dark, Color light)
    {
        const int Rows = 7, Columns = 9, Leaves = 14;
        Solid clump = new Solid().Add(Form.Ball(1, Rows, Columns).Bend(p =>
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
            float up = Angles.Degrees(MathF.Asin(y)), size = radius * (0.24f + 0.12f * Noise.Chance(seed, i, 9));
            clump.Add(Form.Tower(3, Cut.At(0, size, size * 0.45f), Cut.At(size * 0.95f, 0, 0, -size * 0.7f))
                .Turn(90 - up, 0, 0).Turn(0, around, 0).Move(Vector3.Transform(new Vector3(0, 0, radius * 0.90f),
                    Angles.FromDegrees(-up, around, 0)) * new Vector3(1, y < 0 ? 0.62f : 0.92f, 1)).Paint(Shade));
        }
        // All leaves take the light as one soft ball; single leaves only show at its outline.
        return clump.Edit((ref MeshVertex v) => v.Normal = Vector3.Normalize(v.Position + new Vector3(0, radius * 0.15f, 0)));

        Paint Shade(Vector3 p) => dark.Mix(light, Curve.Between(-0.5f, 0.85f, p.Y / radius));
    }

    /// <summary>Skirts of needles, each with a ragged hem; snow lies on the upper part of each.</summary>
    private static Solid Conifer(int seed, Color dark, Color light, Color snow, float cover)
    {
        Solid tree = new Solid().Add(Form.Tower(6, Cut.At(-0.05f, 0.090f, 0.090f), Cut.At(0.40f, 0.060f, 0.060f)).Paint(Bark)
            .Grained(Grain.Wood, 1.6f));
        const int Skirts = 4, Points = 12;
        for (int i = 0; i < Skirts; i++)
        {
            float t = i / (Skirts - 1f), low = 0.24f + 0.33f * i * (1 - 0.09f * i), radius = Curve.Mix(0.44f, 0.20f, t);
            float high = low + Curve.Mix(0.52f, 0.46f, t);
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
            .Scale(0.94f + 0.24f * Noise.Chance(seed, 5));
    }
}
