using System.Numerics;
using Vellmarch.Engine;
using Vellmarch.Engine.World;
using Vellmarch.Skin.Solids;

namespace Vellmarch.Skin.Land.Props;

/// <summary>Things that are typical of one part of the world.</summary>
internal static partial class Furniture
{
    /// <summary>Three rolls of hay.</summary>
    public static Solid Haystack(int seed) => new Solid()
        .Add(HayRoll(0.24f, 0.40f).Move(0.22f, 0.23f, 0.02f))
        .Add(HayRoll(0.23f, 0.42f).Move(-0.24f, 0.22f, -0.03f))
        .Add(HayRoll(0.21f, 0.38f).Move(-0.01f, 0.60f, 0.01f))
        .Turn(0, 90 * (seed % 2) + 16 * Noise.Chance(seed, 1), 0).Grounded(0.6f, 0.2f);

    private static Solid HayRoll(float radius, float length)
    {
        Color straw = Color.Hex("EBC563");
        Solid roll = new Solid()
            .Add(Form.Loft(12, Vector3.UnitX, new Cut(new(0, 0, -length / 2), radius * 0.9f, radius * 0.9f),
                new Cut(new(0, 0, -length / 2 + 0.03f), radius, radius),
                new Cut(new(0, 0, length / 2 - 0.03f), radius, radius), new Cut(new(0, 0, length / 2), radius * 0.9f, radius * 0.9f))
                .Paint(straw).Grained(Grain.Wood, 2.4f));
        foreach (int side in (ReadOnlySpan<int>)[1, -1])
        {
            for (int ring = 0; ring < 3; ring++)
            {
                float wide = radius * (0.78f - 0.26f * ring);
                roll.Add(Form.Loft(10, Vector3.UnitX, new Cut(new(0, 0, side * (length / 2 + 0.002f * ring)), wide, wide),
                    new Cut(new(0, 0, side * (length / 2 + 0.006f + 0.004f * ring)), wide, wide))
                    .Paint(ring % 2 == 0 ? straw.Darker(0.22f) : straw.Lighter(0.2f)).Outline(0));
            }
            roll.Add(Form.Loft(12, Vector3.UnitX, new Cut(new(0, 0, side * length * 0.24f - 0.012f), radius + 0.008f, radius + 0.008f),
                new Cut(new(0, 0, side * length * 0.24f + 0.012f), radius + 0.008f, radius + 0.008f)).Paint(Hue.Cream.Darker(0.1f))
                .Outline(0));
        }
        return roll;
    }

    /// <summary>A punt on dry land.</summary>
    public static Solid Boat(int seed) => new Solid()
        .Add(Form.Loft(8, Vector3.UnitX, new Cut(new(0, 0.14f, -0.46f), 0.05f, 0.03f), new Cut(new(0, 0.12f, -0.36f), 0.15f, 0.08f),
            new Cut(new(0, 0.11f, 0), 0.20f, 0.11f),
            new Cut(new(0, 0.12f, 0.36f), 0.15f, 0.08f), new Cut(new(0, 0.15f, 0.48f), 0.04f, 0.03f))
            .Bend(p => p with { Y = MathF.Min(p.Y, 0.17f) }).Paint(Board).Grained(Grain.Wood, 1.4f))
        .Add(Form.Loft(8, Vector3.UnitX, new Cut(new(0, 0.175f, -0.36f), 0.08f, 0.01f), new Cut(new(0, 0.178f, 0), 0.15f, 0.01f),
            new Cut(new(0, 0.175f, 0.36f), 0.08f, 0.01f)).Paint(DarkBoard.Darker(0.4f)).Outline(0))
        .Add(Form.Box(0.36f, 0.03f, 0.09f, 0.008f).Move(0, 0.19f, 0.10f).Paint(Board.Lighter(0.2f)))
        .Add(Form.Tower(5, Cut.At(-0.1f, 0.028f, 0.028f), Cut.At(0.52f, 0.024f, 0.024f)).Move(0.30f, 0, -0.28f).Paint(DarkBoard))
        .Turn(0, 20 + 180 * Noise.Chance(seed, 1), 0).Grounded(0.6f, 0.15f);

    /// <summary>An iron pin of the Office, which holds the land in place.</summary>
    public static Solid Pin()
    {
        Paint iron = new(Color.Hex("5E6280"), Gloss: 0.7f);
        Solid pin = new Solid()
            .Add(Form.Box(0.50f, 0.07f, 0.50f, 0.02f).Move(0, 0.03f, 0).Paint(Hue.Cream.Darker(0.12f)))
            .Add(Form.Tower(8, Cut.At(0.05f, 0.075f, 0.075f), Cut.At(0.98f, 0.105f, 0.105f)).Paint(iron))
            .Add(Form.Tower(8, Cut.At(0.96f, 0.10f, 0.10f), Cut.At(0.99f, 0.20f, 0.20f), Cut.At(1.10f, 0.21f, 0.21f),
                Cut.At(1.16f, 0.14f, 0.14f)).Paint(iron.Lighter(0.15f)));
        for (int i = 0; i < 3; i++)
            pin.Add(Form.Tower(8, Cut.At(0.30f + i * 0.17f, 0.092f + i * 0.005f, 0.092f + i * 0.005f),
                Cut.At(0.385f + i * 0.17f, 0.096f + i * 0.005f, 0.096f + i * 0.005f)).Paint(i % 2 == 0 ? Hue.Crimson : Hue.Cream)
                .Outline(0.4f));
        return pin.Grounded(0.6f, 0.2f);
    }

    /// <summary>A door without a house.</summary>
    public static Solid Door(int seed)
    {
        Color wood = new[] { Hue.Crimson.Darker(0.3f), Hue.Teal.Darker(0.2f), Hue.Azure.Darker(0.3f), Hue.Moss.Darker(0.3f) }[seed % 4];
        return new Solid()
            .Add(Form.Box(0.62f, 0.07f, 0.24f, 0.015f).Move(0, 0.03f, 0).Paint(Color.Hex("A49CB4")))
            .Add(Form.Box(0.58f, 1.00f, 0.10f, 0.015f).Move(0, 0.55f, 0).Paint(Color.Hex("6E5A74")).Grained(Grain.Wood, 1.4f))
            .Add(Form.Box(0.44f, 0.90f, 0.13f, 0.015f).Move(0, 0.50f, 0).Paint(wood).Grained(Grain.Wood, 1.4f))
            .Add(Form.Box(0.30f, 0.24f, 0.145f, 0.01f).Move(0, 0.74f, 0).Paint(new Paint(Color.Hex("FFCB6E"), Glow: 0.8f)).Outline(0.4f))
            .Add(Form.Box(0.30f, 0.30f, 0.14f, 0.01f).Move(0, 0.32f, 0).Paint(wood.Lighter(0.15f)).Outline(0.4f))
            .Add(Form.Ball(0.028f, 4, 6).Move(0.16f, 0.50f, 0.08f).Paint(Brass))
            .Add(Form.Ball(0.028f, 4, 6).Move(0.16f, 0.50f, -0.08f).Paint(Brass))
            .Turn(0, 135 + (Noise.Chance(seed, 1) - 0.5f) * 50, 0).Grounded(0.6f, 0.3f);
    }

    /// <summary>Sheets on a washing line.</summary>
    public static Solid WashingLine(int seed)
    {
        Solid line = new();
        foreach (int side in (ReadOnlySpan<int>)[1, -1])
            line.Add(Form.Tower(5, Cut.At(-0.02f, 0.036f, 0.036f), Cut.At(0.98f, 0.028f, 0.028f)).Move(side * 0.46f, 0, 0)
                .Paint(DarkBoard));
        line.Add(Form.Loft(4, Vector3.UnitZ, Cut.Round(-0.48f, 0.95f, 0, 0.010f), Cut.Round(0, 0.90f, 0, 0.010f),
            Cut.Round(0.48f, 0.95f, 0, 0.010f)).Paint(Hue.Cream).Outline(0.4f));
        ReadOnlySpan<Color> cloths = [Hue.Cream, Hue.Azure.Lighter(0.5f), Hue.Rose.Lighter(0.3f), Hue.Violet.Lighter(0.5f)];
        for (int i = 0; i < 2; i++)
        {
            float from = -0.41f + i * 0.42f, drop = 0.58f - 0.14f * Noise.Chance(seed, i);
            Color cloth = cloths[(seed + i) % cloths.Length];
            line.Add(Form.Sheet(4, 5, 0.016f,
                (u, v) => new Vector3(from + u * 0.38f, 0.915f - v * drop, 0.05f * v * MathF.Sin(u * 5 + i + seed) + 0.05f * v))
                .PaintFaces(p => p.Y < 0.97f - drop ? Hue.Crimson : cloth).Swaying(0.92f, 0.3f, 0.8f));
        }
        return line.Turn(0, -45, 0).Grounded(0.7f, 0.2f);
    }

    /// <summary>A laid table with one lamp on it.</summary>
    public static Solid Table(int seed)
    {
        Solid table = new Solid()
            .Add(Form.Box(0.98f, 0.05f, 0.62f, 0.012f).Move(0, 0.40f, 0).Paint(Board).Grained(Grain.Wood, 1.4f))
            .Add(Form.Box(1.0f, 0.02f, 0.28f, 0.006f).Move(0, 0.43f, 0).Paint(Hue.Cream))
            .Add(LampHead().Scale(0.5f).Move(0.26f, 0.44f, 0));
        foreach ((float x, float z) in (ReadOnlySpan<(float, float)>)[(1, 1), (1, -1), (-1, 1), (-1, -1)])
            table.Add(Form.Box(0.06f, 0.40f, 0.06f, 0.010f).Move(x * 0.42f, 0.20f, z * 0.25f).Paint(DarkBoard));
        for (int i = 0; i < 4; i++)
            table.Add(Form.Tower(8, Cut.At(0.43f, 0.05f, 0.05f), Cut.At(0.45f, 0.080f, 0.080f))
                .Move(-0.32f + 0.24f * i, 0, i % 2 == 0 ? 0.20f : -0.20f).Paint((seed + i) % 3 == 0 ? Hue.Azure.Lighter(0.4f) : Hue.Cream));
        return table.Grounded(0.6f, 0.3f);
    }

    /// <summary>A tall stand with five candles.</summary>
    public static Solid Candles(int seed)
    {
        Paint brass = new(Brass, Gloss: 0.9f);
        Solid stand = new Solid()
            .Add(Form.Tower(8, Cut.At(0, 0.20f, 0.20f), Cut.At(0.04f, 0.19f, 0.19f), Cut.At(0.09f, 0.05f, 0.05f),
                Cut.At(0.78f, 0.035f, 0.035f)).Paint(brass));
        for (int i = 0; i < 5; i++)
        {
            float x = (i - 2) * 0.15f, y = 0.86f - 0.05f * MathF.Abs(i - 2);
            stand.Add(Form.Loft(5, Vector3.UnitZ, Cut.Round(0, 0.70f, 0, 0.020f), Cut.Round(x * 0.8f, 0.70f, 0, 0.018f),
                Cut.Round(x, y, 0, 0.018f)).Paint(brass));
            stand.Add(Form.Tower(6, Cut.At(y, 0.034f, 0.034f), Cut.At(y + 0.14f + 0.05f * Noise.Chance(seed, i), 0.030f, 0.030f))
                .Move(x, 0, 0).Paint(Hue.Cream));
            stand.Add(Form.Tower(5, Cut.At(0, 0.016f, 0.016f), Cut.At(0.03f, 0.026f, 0.026f), Cut.At(0.10f, 0, 0))
                .Move(x, y + 0.15f + 0.05f * Noise.Chance(seed, i), 0)
                .Paint(Hue.Flame).Outline(0).Swaying(0, 0.1f, 0.6f));
        }
        return stand.Turn(0, 30 * Noise.Chance(seed, 9), 0).Grounded(0.6f, 0.2f);
    }

    /// <summary>A market stall under striped cloth.</summary>
    public static Solid Stall(int seed)
    {
        Color stripe = new[] { Hue.Crimson, Hue.Teal, Hue.Azure }[seed % 3];
        Solid stall = new Solid()
            .Add(Form.Box(0.86f, 0.36f, 0.44f, 0.015f).Move(0, 0.18f, 0.05f).Paint(Board).Grained(Grain.Wood, 1.4f))
            .Add(Form.Sheet(8, 3, 0.02f, (u, v) => new Vector3(-0.50f + u, 1.02f - 0.16f * v - 0.10f * v * v, -0.30f + 0.74f * v))
                .PaintFaces(p => (int)((p.X + 0.5f) * 8) % 2 == 0 ? stripe : Hue.Cream));
        foreach ((float x, float z) in (ReadOnlySpan<(float, float)>)[(1, 0.34f), (1, -0.24f), (-1, 0.34f), (-1, -0.24f)])
            stall.Add(Form.Box(0.045f, z > 0 ? 0.82f : 0.98f, 0.045f, 0.008f).Move(x * 0.44f, (z > 0 ? 0.82f : 0.98f) / 2, z)
                .Paint(DarkBoard));
        for (int i = 0; i < 9; i++)
            stall.Add(Form.Ball(0.055f, 4, 6).Move(-0.32f + i % 5 * 0.16f, 0.40f, 0.14f - i / 5 * 0.14f)
                .Paint(i % 3 == 0 ? Hue.Moss.Lighter(0.2f) : i % 3 == 1 ? Hue.Crimson : Hue.Amber));
        return stall.Turn(0, 90 * (seed % 4), 0).Grounded(0.6f, 0.2f);
    }

    public static Solid Rug() => new Solid()
        .Add(Form.Box(0.84f, 0.02f, 0.60f, 0.005f).Move(0, 0.012f, 0).Paint(Hue.Crimson))
        .Add(Form.Box(0.70f, 0.024f, 0.46f, 0.005f).Move(0, 0.013f, 0).Paint(Hue.Amber).Outline(0))
        .Add(Form.Box(0.60f, 0.028f, 0.36f, 0.005f).Move(0, 0.014f, 0).Paint(Hue.Navy).Outline(0));
}
