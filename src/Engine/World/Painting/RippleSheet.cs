using System.Numerics;

namespace Vellmarch.Engine.World;

/// <summary>
/// Moving patterns that repeat without a seam: red a web of light as on the ground of a pool, alpha soft hills.
/// </summary>
public static class RippleSheet
{
    private const int Size = 256;
    private const int Cells = 7;

    public static Canvas Paint() => new Canvas(Size, Size).Cover((x, y) => new Vector4(Web(x, y), 0, 0, Hills(x, y)));

    /// <summary>Bright where two neighbouring cells are equally near.</summary>
    private static float Web(float x, float y)
    {
        (float first, float second) = Nearest(x * Cells, y * Cells, Cells, 41);
        return 1 - Curve.Smooth((second - first) / 0.34f);
    }

    private static float Hills(float x, float y)
    {
        float sum = 0;
        foreach ((int cells, float weight) in (ReadOnlySpan<(int, float)>)[(4, 0.6f), (9, 0.4f)])
        {
            float left = x * cells, low = y * cells;
            int i = (int)left, j = (int)low;
            float u = Curve.Smooth(left - i), v = Curve.Smooth(low - j);
            sum += weight * Curve.Mix(Curve.Mix(At(i, j), At(i + 1, j), u), Curve.Mix(At(i, j + 1), At(i + 1, j + 1), u), v);
            float At(int a, int b) => Noise.Chance(a % cells, b % cells, 60 + cells);
        }
        return sum;
    }

    /// <summary>Distances to the two nearest scattered points, one of which lies in each cell.</summary>
    private static (float First, float Second) Nearest(float x, float y, int cells, int salt)
    {
        float first = 9, second = 9;
        int cellX = (int)x, cellY = (int)y;
        for (int i = cellX - 1; i <= cellX + 1; i++)
        {
            for (int j = cellY - 1; j <= cellY + 1; j++)
            {
                int a = (i + cells) % cells, b = (j + cells) % cells;
                Vector2 point = new(i + 0.15f + 0.7f * Noise.Chance(a, b, salt), j + 0.15f + 0.7f * Noise.Chance(a, b, salt + 1));
                float distance = Vector2.Distance(point, new Vector2(x, y));
                (first, second) = distance < first ? (distance, first) : (first, MathF.Min(second, distance));
            }
        }
        return (first, second);
    }
}
