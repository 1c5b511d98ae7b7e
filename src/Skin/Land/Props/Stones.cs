using System.Numerics;
using Vellmarch.Engine;
using Vellmarch.Engine.World;
using Vellmarch.Skin.Solids;

namespace Vellmarch.Skin.Land.Props;

/// <summary>Rocks and walls, and what is left of old buildings.</summary>
internal static class Stones
{
    public static Solid Rock(Region region, int seed) => new Solid()
        .Add(Boulder(region, 0.30f, seed).Move(0, 0.14f, 0))
        .Add(Boulder(region, 0.17f, seed + 1).Move(0.26f, 0.06f, 0.12f))
        .Add(Boulder(region, 0.11f, seed + 2).Move(-0.22f, 0.03f, 0.20f))
        .Grounded(0.5f, 0.25f).Turn(0, 360 * Noise.Chance(seed, 4), 0).Scale(1.15f);

    public static Solid Pebble(Region region, int seed) => Boulder(region, 0.05f + 0.05f * Noise.Chance(seed, 1), seed, 4, 5).Outline(0);

    /// <summary>A ball with corners knocked off; something grows on top.</summary>
    private static Solid Boulder(Region region, float radius, int seed, int rows = 5, int columns = 7) => Form.Ball(1, rows, columns)
        .Bend(p =>
        {
            int row = (int)MathF.Round((p.Y + 1) * 6), column = (int)MathF.Round(MathF.Atan2(p.X, p.Z) * 7 / MathF.Tau + 7) % 7;
            float chip = MathF.Abs(p.Y) > 0.99f ? 0.9f : 0.80f + 0.36f * Noise.Chance(row, column, seed);
            return new Vector3(p.X * chip, MathF.Min(p.Y * chip, 0.72f), p.Z * chip) * radius;
        })
        .PaintFaces(p => p.Y > radius * 0.55f ? region.Cover
            : region.Rock.Darker(0.25f * Noise.Chance((int)(p.X * 90), (int)(p.Z * 90), seed)))
        .Smooth(24).Grained(Grain.Stone, 0.7f);

    /// <summary>A pillar that ends at a broken edge, with leaves climbing up.</summary>
    public static Solid Pillar(Region region, int seed)
    {
        Color stone = region.Rock.Lighter(0.4f);
        float high = 0.70f + 0.55f * Noise.Chance(seed, 1);
        Solid pillar = new Solid()
            .Add(Form.Box(0.46f, 0.12f, 0.46f, 0.02f).Move(0, 0.06f, 0).Paint(stone.Darker(0.1f)).Grained(Grain.Stone))
            .Add(Form.Tower(10, Cut.At(0.11f, 0.20f, 0.20f), Cut.At(0.17f, 0.20f, 0.20f), Cut.At(0.21f, 0.155f, 0.155f),
                Cut.At(high * 0.6f, 0.150f, 0.150f), Cut.At(high, 0.142f, 0.142f), Cut.At(high - 0.02f, 0.06f, 0.06f))
                .Bend(p => p.Y > high - 0.05f ? p with { Y = p.Y + 0.13f * Noise.Chance((int)(p.X * 40), (int)(p.Z * 40), seed) } : p)
                .Paint(p => stone.Darker(0.10f * (1 + MathF.Cos(MathF.Atan2(p.X, p.Z) * 5)))).Smooth(35).Grained(Grain.Stone, 0.6f));
        const int Leaves = 9;
        for (int i = 0; i < Leaves; i++)
        {
            float t = i / (Leaves - 1f), around = 200 * t + 360 * Noise.Chance(seed, 6);
            pillar.Add(Form.Ball(0.055f, 0.045f, 0.022f, 4, 5).Move(0, 0, 0.163f).Turn(0, around, 0).Move(0, 0.12f + t * (high - 0.2f), 0)
                .Paint(region.Cover.Darker(0.35f * Noise.Chance(seed, i))));
        }
        return pillar.Grounded(0.55f, 0.3f);
    }

    /// <summary>Two posts with what is left of the arch between them.</summary>
    public static Solid Arch(Region region, int seed)
    {
        Color stone = region.Rock.Lighter(0.4f);
        Solid arch = new();
        foreach (int side in (ReadOnlySpan<int>)[1, -1])
        {
            for (int row = 0; row < 4; row++)
            {
                float turn = (Noise.Chance(seed, row, side + 5) - 0.5f) * 7;
                arch.Add(Form.Box(0.25f, 0.255f, 0.27f, 0.022f).Turn(0, turn, 0).Move(side * 0.42f, 0.13f + row * 0.255f, 0)
                    .Paint(stone.Darker(0.14f * Noise.Chance(seed, row, side + 9))).Grained(Grain.Stone, 0.6f));
            }
        }
        for (int i = 0; i < 5; i++)
        {
            arch.Add(Form.Box(0.24f, 0.225f, 0.26f, 0.022f).Move(0.42f, 0, 0).Turn(0, 0, -12 + i * 34).Move(0, 1.07f, 0)
                .Paint(stone.Darker(0.14f * Noise.Chance(seed, i, 20))).Grained(Grain.Stone, 0.6f));
        }
        return arch.Grounded(0.55f, 0.3f);
    }

    /// <summary>A dry stone wall: a post in the middle of the cell, and a piece towards each side where it goes on.</summary>
    public static Solid Wall(Region region, int seed, ReadOnlySpan<bool> goesOn)
    {
        Solid wall = new Solid().Add(Courses(0.30f, 0));
        for (int side = 0; side < goesOn.Length; side++)
        {
            if (goesOn[side])
                wall.Add(Courses(0.36f, side + 1).Move(0.32f, 0, 0).Turn(0, -90 * side, 0));
        }
        return wall.Grounded(0.55f, 0.3f);

        Solid Courses(float length, int salt)
        {
            Solid courses = new();
            for (int row = 0; row < 4; row++)
            {
                Color tone = region.Rock.Lighter(0.25f).Darker(0.25f * Noise.Chance(seed, row, salt));
                float shift = 0.02f * (Noise.Chance(seed, row, salt + 9) - 0.5f);
                courses.Add(Form.Box(length + (row == 3 ? 0.05f : 0), 0.135f, row == 3 ? 0.32f : 0.26f, 0.025f)
                    .Move(shift, 0.07f + row * 0.135f, shift)
                    .Paint(row == 3 ? tone.Mix(region.Cover, 0.35f) : tone).Grained(Grain.Stone, 0.8f));
            }
            return courses;
        }
    }
}
