using SkiaSharp;
using Vellmarch.Engine.Interface.Drawing;

namespace Vellmarch.Skin.Painting;

/// <summary>Fine patterns that give large surfaces a material. They are drawn as copies side by side and faintly.</summary>
public static class Grain
{
    public const float Size = 128;

    public static void Register(SpriteAtlas atlas)
    {
        atlas.Add("grain.paper", new PaintedSprite(Paper));
        atlas.Add("grain.tiles", new PaintedSprite(Tiles));
    }

    /// <summary>Short fibres; those that leave on one side come in again on the other.</summary>
    private static void Paper(SKCanvas canvas, SKSize size)
    {
        Random random = new(7);
        for (int i = 0; i < 260; i++)
        {
            float x = random.NextSingle() * Size, y = random.NextSingle() * Size;
            float turn = random.NextSingle() * MathF.Tau, length = 3 + random.NextSingle() * 9;
            SKColor color = (i % 3 == 0 ? Palette.Paper : Palette.Umber).Fade(0.1f + random.NextSingle() * 0.25f);
            using SKPath fibre = Shapes.Build(path =>
            {
                path.MoveTo(0, 0);
                path.QuadTo(
                    MathF.Cos(turn) * length / 2 + 1, MathF.Sin(turn) * length / 2 - 1, MathF.Cos(turn) * length, MathF.Sin(turn) * length);
            });
            foreach (float shiftX in (ReadOnlySpan<float>)[x, x - Size, x + Size])
            {
                foreach (float shiftY in (ReadOnlySpan<float>)[y, y - Size, y + Size])
                {
                    canvas.Save();
                    canvas.Translate(shiftX, shiftY);
                    canvas.Stroke(fibre, color, 0.7f);
                    canvas.Restore();
                }
            }
        }
    }

    /// <summary>Map tiles seen from the corner, as inlaid lines.</summary>
    private static void Tiles(SKCanvas canvas, SKSize size)
    {
        float half = Size / 2;
        foreach ((float x, float y) in (ReadOnlySpan<(float, float)>)[(half, half), (0, 0), (Size, 0), (0, Size), (Size, Size)])
        {
            using SKPath outer = Shapes.Diamond(x, y, Size - 6, half - 4);
            using SKPath inner = Shapes.Diamond(x, y, 16, 8);
            canvas.Stroke(outer, SKColors.White.WithAlpha(120), 1);
            canvas.Fill(inner, SKColors.White.WithAlpha(120));
        }
        foreach ((float x, float y) in (ReadOnlySpan<(float, float)>)[(half, 0), (half, Size), (0, half), (Size, half)])
        {
            using SKPath outer = Shapes.Diamond(x, y, Size - 6, half - 4);
            canvas.Stroke(outer, SKColors.White.WithAlpha(70), 1);
        }
    }
}
