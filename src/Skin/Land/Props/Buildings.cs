using System.Numerics;
using Vellmarch.Engine;
using Vellmarch.Engine.World;
using Vellmarch.Skin.Solids;

namespace Vellmarch.Skin.Land.Props;

/// <summary>Houses, small as toys: each takes one cell, or two side by side along x.</summary>
internal static class Buildings
{
    private const float Deep = 0.80f, Wall = 0.62f, Ridge = 1.16f;

    private static readonly Color Foundation = Color.Hex("AAA1B5");

    /// <summary>A house that stands on the origin, its door towards +z.</summary>
    /// <param name="cells">How many cells it is wide.</param>
    public static Solid House(HouseStyle style, int seed, int cells)
    {
        float wide = cells - 0.20f;
        Color roof = style.Roofs[seed % style.Roofs.Length];
        Solid house = new Solid().Add(Form.Box(wide, Wall, Deep, 0.02f).Move(0, 0.08f + Wall / 2, 0).Paint(style.Wall))
            .Add(Form.Box(wide + 0.08f, 0.12f, Deep + 0.08f, 0.03f).Move(0, 0.04f, 0).Paint(style.Stilts ? style.Beam : Foundation)
                .Grained(Grain.Stone));
        AddBeams(house, style, wide);
        house.Add(style.Roof == RoofKind.Flat ? FlatRoof(wide, roof) : PitchedRoof(style, wide, roof));

        float door = cells == 1 ? -0.17f : -0.45f;
        house.Add(Door(style, seed).Move(door, 0.08f, Deep / 2));
        for (float x = door + 0.38f; x < wide / 2 - 0.1f; x += 0.42f)
            house.Add(Window(style, seed + (int)(x * 9)).Move(x, 0.44f, Deep / 2));
        for (float x = -wide / 2 + 0.26f; x < wide / 2 - 0.1f; x += 0.46f)
            house.Add(Window(style, seed + 3).Turn(0, 180, 0).Move(x, 0.44f, -Deep / 2));
        house.Add(Window(style, seed + 1).Turn(0, 90, 0).Move(wide / 2, 0.44f, 0))
            .Add(Window(style, seed + 2).Turn(0, -90, 0).Move(-wide / 2, 0.44f, 0));
        if (style.Stilts)
            house = Raised(house, style, wide);
        return house.Grounded(0.6f, 0.25f);
    }

    private static void AddBeams(Solid house, HouseStyle style, float wide)
    {
        if (style.Ruled)
        {
            foreach (float y in (ReadOnlySpan<float>)[0.22f, Wall])
                house.Add(Form.Box(wide + 0.012f, 0.022f, Deep + 0.012f, 0.004f).Move(0, y, 0).Paint(style.Beam).Outline(0));
            return;
        }
        foreach ((int x, int z) in (ReadOnlySpan<(int, int)>)[(1, 1), (1, -1), (-1, 1), (-1, -1)])
            house.Add(Form.Box(0.075f, Wall + 0.02f, 0.075f, 0.012f).Move(x * wide / 2, 0.09f + Wall / 2, z * Deep / 2).Paint(style.Beam)
                .Grained(Grain.Wood, 1.4f));
        foreach (int x in (ReadOnlySpan<int>)[1, -1])
            house.Add(Form.Box(0.045f, 0.07f, Deep + 0.04f, 0.01f).Move(x * wide / 2, Wall + 0.06f, 0).Paint(style.Beam));
    }

    /// <summary>The house on poles, with a little landing in front.</summary>
    private static Solid Raised(Solid house, HouseStyle style, float wide)
    {
        const float Up = 0.20f;
        Solid raised = new Solid().Add(house.Move(0, Up, 0))
            .Add(Form.Box(wide + 0.06f, 0.05f, 0.94f, 0.012f).Move(0, Up - 0.01f, 0.02f).Paint(style.Beam.Lighter(0.2f))
                .Grained(Grain.Wood));
        foreach ((float x, float z) in (ReadOnlySpan<(float, float)>)[(1, 1), (1, -1), (-1, 1), (-1, -1)])
            raised.Add(Form.Tower(6, Cut.At(-0.15f, 0.045f, 0.045f), Cut.At(Up, 0.040f, 0.040f)).Move(x * (wide / 2 - 0.06f), 0, z * 0.38f)
                .Paint(style.Beam));
        return raised.Scale(1, 0.94f, 1);
    }

    private static Solid FlatRoof(float wide, Color color)
    {
        Solid roof = new Solid()
            .Add(Form.Box(wide + 0.14f, 0.09f, Deep + 0.14f, 0.02f).Move(0, Wall + 0.12f, 0).Paint(color))
            .Add(Form.Box(wide - 0.06f, 0.05f, Deep - 0.06f, 0.015f).Move(0, Wall + 0.17f, 0).Paint(color.Lighter(0.25f)));
        // A measuring pole that says where the roof is.
        for (int i = 0; i < 5; i++)
            roof.Add(Form.Tower(5, Cut.At(0, 0.020f, 0.020f), Cut.At(0.10f, 0.020f, 0.020f))
                .Move(wide / 2 - 0.12f, Wall + 0.17f + i * 0.10f, -0.26f).Paint(i % 2 == 0 ? Hue.Crimson : Hue.Cream));
        return roof;
    }

    private static Solid PitchedRoof(HouseStyle style, float wide, Color color)
    {
        float over = style.Roof == RoofKind.Thatch ? 0.20f : 0.16f;
        Solid roof = new Solid().Add(Gable(wide - 0.02f).Paint(style.Wall));
        foreach (int side in (ReadOnlySpan<int>)[0, 180])
            roof.Add((style.Roof == RoofKind.Thatch ? Thatch(wide + over, color) : Tiled(wide + over, color, style.Roof == RoofKind.Snow))
                .Turn(0, side, 0));
        roof.Add(Form.Loft(6, Vector3.UnitY, Cut.Round(-(wide + over + 0.02f) / 2, Ridge + 0.02f, 0, 0.045f),
            Cut.Round((wide + over + 0.02f) / 2, Ridge + 0.02f, 0, 0.045f))
            .Paint(style.Roof == RoofKind.Snow ? Color.Hex("F6FAFF") : color.Darker(0.25f)));
        return roof
            .Add(Form.Box(0.15f, 0.44f, 0.15f, 0.015f).Move(wide / 2 - 0.24f, Ridge - 0.04f, -0.16f).Paint(Color.Hex("C08A77"))
                .Grained(Grain.Stone, 1.4f))
            .Add(Form.Box(0.19f, 0.055f, 0.19f, 0.015f).Move(wide / 2 - 0.24f, Ridge + 0.19f, -0.16f)
                .Paint(style.Roof == RoofKind.Snow ? Color.Hex("F6FAFF") : Color.Hex("9A93A8")));
    }

    /// <summary>The triangle under the roof; the ridge runs along x.</summary>
    private static Solid Gable(float wide)
    {
        const float Low = Wall + 0.06f, High = Ridge - 0.05f;
        return Form.Wrap(
            [
                [new(-wide / 2, Low, Deep / 2), new(-wide / 2, High, 0), new(-wide / 2, Low, -Deep / 2)],
                [new(wide / 2, Low, Deep / 2), new(wide / 2, High, 0), new(wide / 2, Low, -Deep / 2)],
            ], closed: true);
    }

    /// <summary>One slope of the roof in overlapping rows, falling towards +z. Each row is laid in pieces of a few tiles.</summary>
    private static Solid Tiled(float wide, Color color, bool snow)
    {
        const int Rows = 4, Tiles = 3;
        (float run, float rise, float pitch, float length) = Slope(0.15f, Rows);
        int pieces = (int)MathF.Round(wide * 6 / Tiles);
        float part = wide / pieces;
        Solid side = new();
        for (int row = 0; row < Rows; row++)
        {
            float t = (row + 0.5f) / Rows;
            for (int piece = 0; piece < pieces; piece++)
            {
                Vector2[] hem = new Vector2[Tiles * 2 + 3];
                hem[0] = new(part / 2, length * 0.62f);
                hem[1] = new(-part / 2, length * 0.62f);
                // Every second point hangs lower, so that the row ends in round tiles.
                for (int i = 0; i <= Tiles * 2; i++)
                    hem[i + 2] = new(-part / 2 + part * i / (Tiles * 2), -length * (i % 2 == 0 ? 0.50f : 0.66f));
                Color tone = color.Mix(color.Lighter(0.22f), 1 - t).Darker(0.16f * Noise.Chance(row, piece, 31));
                side.Add(Form.Slab(new Vector2(0, length * 0.2f), 0.052f, 0.050f, hem).Turn(pitch - 90 - 5, 0, 0)
                    .Move((piece + 0.5f) * part - wide / 2, Ridge - rise * t + 0.015f, run * t)
                    .Paint(snow && row < Rows - 1 ? Color.Hex(row == 0 ? "FFFFFF" : "EEF4FF") : tone));
            }
        }
        return side;
    }

    /// <summary>One slope of straw: thick, soft, and cut straight at the eaves.</summary>
    private static Solid Thatch(float wide, Color color)
    {
        (float run, float rise, float pitch, float length) = Slope(0.17f, 1);
        return Form.Box(wide, length + 0.04f, 0.13f, 0.04f).Bend(p => p with { Z = p.Z + 0.018f * MathF.Sin(p.X * 23) })
            .Turn(pitch - 90, 0, 0).Move(0, Ridge - rise / 2 + 0.03f, run / 2)
            .Paint(p => color.Lighter(0.3f * Curve.Between(0.7f, 1.2f, p.Y))).Grained(Grain.Wood, 2);
    }

    private static (float Run, float Rise, float Pitch, float Length) Slope(float over, int rows)
    {
        float run = Deep / 2 + over, rise = (Ridge - Wall - 0.08f) * run / (Deep / 2);
        return (run, rise, Angles.Degrees(MathF.Atan2(rise, run)), MathF.Sqrt(run * run + rise * rise) / rows);
    }

    private static Solid Door(HouseStyle style, int seed)
    {
        Color color = style.Ruled ? Hue.Slate : new[] { Hue.Teal, Hue.Wood, Hue.Azure.Darker(0.2f), Hue.Moss }[seed % 4];
        return new Solid()
            .Add(Form.Box(0.27f, 0.46f, 0.05f, 0.015f).Move(0, 0.22f, 0).Paint(style.Beam.Darker(0.1f)))
            .Add(Form.Box(0.20f, 0.40f, 0.07f, 0.015f).Move(0, 0.20f, 0).Paint(color).Grained(Grain.Wood, 1.5f))
            .Add(Form.Ball(0.018f, 4, 6).Move(0.065f, 0.20f, 0.040f).Paint(Hue.Gold))
            .Add(Form.Box(0.34f, 0.055f, 0.15f, 0.015f).Move(0, -0.02f, 0.06f).Paint(Foundation));
    }

    private static Solid Window(HouseStyle style, int seed)
    {
        Solid window = new Solid()
            .Add(Form.Box(0.22f, 0.22f, 0.04f, 0.012f).Paint(style.Beam))
            .Add(Form.Box(0.155f, 0.155f, 0.055f, 0.01f).Paint(style.Window))
            .Add(Form.Box(0.020f, 0.16f, 0.066f, 0.005f).Paint(style.Beam));
        if (style.Ruled)
            return window.Outline(0);
        window.Add(Form.Box(0.25f, 0.065f, 0.08f, 0.012f).Move(0, -0.13f, 0.035f).Paint(Hue.Wood));
        for (int i = 0; i < 3; i++)
        {
            window.Add(Form.Ball(0.036f, 4, 6).Move(-0.08f + i * 0.08f, -0.085f, 0.045f)
                .Paint(Noise.Chance(seed, i) > 0.5f ? Hue.Rose : Hue.Moss.Lighter(0.2f)));
        }
        return window.Outline(0);
    }
}
