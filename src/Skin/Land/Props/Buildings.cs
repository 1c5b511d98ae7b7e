using System.Numerics;
using Vellmarch.Engine;
using Vellmarch.Engine.World;
using Vellmarch.Skin.Solids;

namespace Vellmarch.Skin.Land.Props;

/// <summary>Houses, small as toys: they take two by two cells.</summary>
internal static class Buildings
{
    private static readonly Color Plaster = Color.Hex("fbecd2");
    private static readonly Color Beam = Color.Hex("8a573f");

    public static Solid House(int seed)
    {
        Color roof = new[] { Hue.Crimson, Hue.Teal, Hue.Azure, Hue.Amber.Darker(0.15f) }[seed % 4];
        const float Wide = 1.36f, Deep = 1.16f, Wall = 0.82f, Ridge = 1.62f;
        var house = new Solid()
            .Add(Form.Box(Wide + 0.10f, 0.16f, Deep + 0.10f, 0.03f).Move(0, 0.06f, 0).Paint(Color.Hex("aaa1b5")).Grained(Grain.Stone))
            .Add(Form.Box(Wide, Wall, Deep, 0.02f).Move(0, 0.10f + Wall / 2, 0).Paint(Plaster))
            .Add(Gable(Deep, Wall + 0.08f, Ridge - 0.06f, Wide - 0.02f).Paint(Plaster));

        foreach (int x in (ReadOnlySpan<int>)[1, -1])
        {
            foreach (int z in (ReadOnlySpan<int>)[1, -1])
            {
                house.Add(Form.Box(0.10f, Wall + 0.04f, 0.10f, 0.015f).Move(x * Wide / 2, 0.12f + Wall / 2, z * Deep / 2).Paint(Beam)
                    .Grained(Grain.Wood, 1.4f));
            }
            house.Add(Form.Box(0.06f, 0.09f, Deep + 0.05f, 0.012f).Move(x * Wide / 2, Wall + 0.08f, 0).Paint(Beam));
            house.Add(RoofSide(Wide + 0.30f, Deep, Wall, Ridge, roof).Turn(0, x > 0 ? 0 : 180, 0));
        }
        return house
            .Add(Form.Loft(6, Vector3.UnitY, Cut.Round(-(Wide + 0.34f) / 2, Ridge + 0.02f, 0, 0.06f),
                Cut.Round((Wide + 0.34f) / 2, Ridge + 0.02f, 0, 0.06f)).Paint(roof.Darker(0.25f)))
            .Add(Form.Box(0.22f, 0.62f, 0.22f, 0.02f).Move(0.36f, Ridge - 0.02f, -0.24f).Paint(Color.Hex("c08a77")).Grained(Grain.Stone, 1.4f))
            .Add(Form.Box(0.28f, 0.08f, 0.28f, 0.02f).Move(0.36f, Ridge + 0.30f, -0.24f).Paint(Color.Hex("9a93a8")))
            .Add(Door().Move(-0.18f, 0.10f, Deep / 2))
            .Add(Window(seed).Move(0.34f, 0.56f, Deep / 2))
            .Add(Window(seed + 1).Turn(0, 90, 0).Move(Wide / 2, 0.56f, 0.10f))
            .Add(Window(seed + 2).Turn(0, -90, 0).Move(-Wide / 2, 0.56f, 0))
            .Add(Window(seed + 1).Turn(0, 180, 0).Move(0.1f, 0.56f, -Deep / 2))
            .Add(Form.Ball(0.10f, 0.10f, 0.03f, 5, 9).Move(0, 1.17f, 0).Turn(0, 90, 0).Move(Wide / 2, 0, 0)
                .Paint(new Paint(Color.Hex("ffd36b"), Glow: 0.7f)))
            .Grounded(0.6f, 0.25f);
    }

    /// <summary>The triangle under the roof; the ridge runs along x.</summary>
    private static Solid Gable(float deep, float low, float high, float wide) => Form.Wrap(
    [
        [new(-wide / 2, low, deep / 2), new(-wide / 2, high, 0), new(-wide / 2, low, -deep / 2)],
        [new(wide / 2, low, deep / 2), new(wide / 2, high, 0), new(wide / 2, low, -deep / 2)],
    ], closed: true);

    /// <summary>One slope of the roof in overlapping rows of shingles, falling towards +z.</summary>
    private static Solid RoofSide(float wide, float deep, float wall, float ridge, Color colour)
    {
        const int Rows = 5, Shingles = 7;
        float run = deep / 2 + 0.20f, rise = (ridge - wall - 0.1f) * run / (deep / 2), pitch = MathF.Atan2(rise, run) * 180 / MathF.PI;
        float length = MathF.Sqrt(run * run + rise * rise) / Rows;
        var side = new Solid();
        for (int row = 0; row < Rows; row++)
        {
            float t = (row + 0.5f) / Rows;
            Color tone = colour.Mix(colour.Lighter(0.22f), 1 - t);
            Vector2[] hem = new Vector2[Shingles * 2 + 3];
            hem[0] = new(wide / 2, length * 0.62f);
            hem[1] = new(-wide / 2, length * 0.62f);
            for (int i = 0; i <= Shingles * 2; i++)
            {
                // Every second point hangs lower, so that the row ends in round tiles.
                hem[i + 2] = new(-wide / 2 + wide * i / (Shingles * 2), -length * (i % 2 == 0 ? 0.50f : 0.66f));
            }
            side.Add(Form.Slab(new Vector2(0, length * 0.2f), 0.075f, 0.070f, hem).Turn(pitch - 90 - 5, 0, 0)
                .Move(0, ridge - rise * t + 0.015f, run * t).Paint(tone));
        }
        return side;
    }

    private static Solid Door() => new Solid()
        .Add(Form.Box(0.36f, 0.58f, 0.06f, 0.02f).Move(0, 0.28f, 0).Paint(Beam.Darker(0.1f)))
        .Add(Form.Box(0.27f, 0.51f, 0.08f, 0.02f).Move(0, 0.255f, 0).Paint(Hue.Wood).Grained(Grain.Wood, 1.5f))
        .Add(Form.Ball(0.022f, 4, 6).Move(0.09f, 0.26f, 0.045f).Paint(Hue.Gold))
        .Add(Form.Box(0.46f, 0.07f, 0.20f, 0.02f).Move(0, -0.02f, 0.08f).Paint(Color.Hex("aaa1b5")));

    private static Solid Window(int seed)
    {
        var window = new Solid()
            .Add(Form.Box(0.32f, 0.32f, 0.05f, 0.015f).Paint(Beam))
            .Add(Form.Box(0.23f, 0.23f, 0.07f, 0.015f).Paint(new Paint(Color.Hex("ffd98a"), Glow: 0.55f)))
            .Add(Form.Box(0.028f, 0.24f, 0.085f, 0.006f).Paint(Beam))
            .Add(Form.Box(0.24f, 0.028f, 0.085f, 0.006f).Paint(Beam))
            .Add(Form.Box(0.36f, 0.09f, 0.11f, 0.015f).Move(0, -0.19f, 0.05f).Paint(Hue.Wood));
        for (int i = 0; i < 4; i++)
        {
            window.Add(Form.Ball(0.048f, 4, 6).Move(-0.13f + i * 0.087f, -0.13f, 0.06f)
                .Paint(Noise.Chance(seed, i) > 0.5f ? Hue.Rose : Hue.Moss.Lighter(0.2f)));
        }
        return window.Outline(0);
    }
}
