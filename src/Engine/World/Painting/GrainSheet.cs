using System.Numerics;

namespace Vellmarch.Engine.World;

/// <summary>
/// Four grey patterns in the four parts of one picture: meadow, stone, earth, wood. They repeat every two cells
/// and only lighten or darken, so that each tile keeps its own colour.
/// </summary>
public static class GrainSheet
{
    public const int Size = 512;

    public static Canvas Paint()
    {
        Canvas meadow = Meadow(), stone = Stone(), earth = Earth(), wood = Wood();
        return new Canvas(Size, Size).Cover((x, y) => new Vector4(meadow.Grey(x, y), stone.Grey(x, y), earth.Grey(x, y), wood.Grey(x, y)));
    }

    /// <summary>Short brush strokes, like grass that was dabbed onto paper.</summary>
    private static Canvas Meadow()
    {
        Canvas canvas = Blank(0.5f);
        for (int i = 0; i < 900; i++)
        {
            float x = Noise.Chance(i, 1), y = Noise.Chance(i, 2), tone = Noise.Chance(i, 3) > 0.5f ? 0.86f : 0.20f;
            float lean = (Noise.Chance(i, 4) - 0.5f) * 0.020f, high = 0.018f + 0.020f * Noise.Chance(i, 5);
            Dab(canvas, x, y, tone, 0.42f, (cx, cy) => Area.Stroke((cx, cy, 0.0042f), (cx + lean * 0.4f, cy - high * 0.6f, 0.0034f),
                (cx + lean, cy - high, 0.0008f)));
        }
        return canvas;
    }

    /// <summary>Flagstones of different sizes, three courses to a cell.</summary>
    private static Canvas Stone()
    {
        Canvas canvas = Blank(0.16f);
        const int Courses = 6;
        for (int row = 0; row < Courses; row++)
        {
            float high = 1f / Courses, y = (row + 0.5f) * high, x = Noise.Chance(row, 7) * 0.2f;
            int count = 4 + row % 2;
            for (int i = 0; i < count; i++)
            {
                float wide = 1f / count, middle = x + (i + 0.5f) * wide, tone = 0.46f + 0.26f * Noise.Chance(row, i, 8);
                Dab(canvas, middle, y, tone, 1, (cx, cy) => Slab(cx, cy, wide / 2 - 0.007f, high / 2 - 0.007f));
                Dab(canvas, middle, y, tone + 0.10f, 0.8f,
                    (cx, cy) => Slab(cx - 0.004f, cy - 0.005f, wide / 2 - 0.017f, high / 2 - 0.017f));
            }
        }
        Speckle(canvas, 260, 0.004f, 0.30f, 0.80f);
        return canvas;
    }

    private static Canvas Earth()
    {
        Canvas canvas = Blank(0.5f);
        for (int i = 0; i < 110; i++)
        {
            float x = Noise.Chance(i, 11), y = Noise.Chance(i, 12), size = 0.014f + 0.030f * Noise.Chance(i, 13);
            Dab(canvas, x, y, Noise.Chance(i, 14) > 0.5f ? 0.64f : 0.38f, 0.5f, (cx, cy) => Area.Ellipse(cx, cy, size * 1.7f, size * 0.6f));
        }
        for (int i = 0; i < 90; i++)
        {
            float x = Noise.Chance(i, 15), y = Noise.Chance(i, 16), size = 0.005f + 0.009f * Noise.Chance(i, 17);
            Dab(canvas, x, y + size * 0.5f, 0.24f, 0.7f, (cx, cy) => Area.Ellipse(cx, cy, size * 1.2f, size));
            Dab(canvas, x, y, 0.82f, 0.8f, (cx, cy) => Area.Ellipse(cx, cy, size * 1.1f, size * 0.8f));
        }
        return canvas;
    }

    private static Canvas Wood()
    {
        Canvas canvas = Blank(0.52f);
        for (int i = 0; i < 150; i++)
        {
            float x = Noise.Chance(i, 21), y = Noise.Chance(i, 22), length = 0.05f + 0.14f * Noise.Chance(i, 23),
                bend = (Noise.Chance(i, 24) - 0.5f) * 0.016f;
            Dab(canvas, x, y, Noise.Chance(i, 25) > 0.6f ? 0.76f : 0.24f, 0.55f,
                (cx, cy) => Area.Stroke((cx, cy - length, 0.0005f), (cx + bend, cy, 0.0036f), (cx, cy + length, 0.0005f)));
        }
        return canvas;
    }

    private static Canvas Blank(float tone) => new Canvas(Size, Size).Cover((_, _) => Grey(tone, 1)).Window(0, 0, Size, Size, Size);

    private static void Speckle(Canvas canvas, int count, float size, float dark, float light)
    {
        for (int i = 0; i < count; i++)
        {
            float radius = size * (0.4f + Noise.Chance(i, 33));
            Dab(canvas, Noise.Chance(i, 31), Noise.Chance(i, 32), i % 2 == 0
                ? dark : light, 0.45f, (cx, cy) => Area.Ellipse(cx, cy, radius, radius));
        }
    }

    /// <summary>Lays a shape down, and again wherever it reaches over the border, so that the picture repeats without a seam.</summary>
    private static void Dab(Canvas canvas, float x, float y, float tone, float cover, Func<float, float, Area> shape)
    {
        for (int i = -1; i <= 1; i++)
        {
            for (int j = -1; j <= 1; j++)
            {
                Area area = shape(x + i, y + j);
                if (area.Max.X > 0 && area.Max.Y > 0 && area.Min.X < 1 && area.Min.Y < 1)
                {
                    canvas.Fill(area, Grey(tone, cover));
                }
            }
        }
    }

    private static Area Slab(float x, float y, float halfWidth, float halfHeight)
    {
        Vector2 middle = new(x, y);
        Vector2 half = new(halfWidth, halfHeight);
        const float Round = 0.012f;
        return new Area(middle - half, middle + half, point =>
        {
            Vector2 outside = Vector2.Abs(point - middle) - half + new Vector2(Round);
            return Vector2.Max(outside, Vector2.Zero).Length() + MathF.Min(MathF.Max(outside.X, outside.Y), 0) - Round;
        });
    }

    private static Vector4 Grey(float tone, float cover) => new(tone, tone, tone, cover);
}
