using Vellmarch.Engine.World;
using System.Numerics;

namespace Vellmarch.Art.World.Faces;

/// <summary>
/// All faces on one sheet: eight moods for each kind of face. Red holds the amount of ink, green of eye colour,
/// blue of white; cover without any of them is the red of lips and cheeks. So one sheet serves all eyes.
/// A face reaches from -1 to 1, y runs down, and plus x is the being's own right side.
/// </summary>
public static class FaceSheet
{
    public const int CellsPerSide = 5;

    private const int CellSize = 320;
    private const float EyeX = 0.47f;
    private const float EyeY = 0.12f;

    private static readonly Vector4 Ink = new(1, 0, 0, 1);
    private static readonly Vector4 White = new(0, 0, 1, 1);
    private static readonly Vector4 Red = new(0, 0, 0, 1);

    /// <summary>Corner of a face on the sheet, counted in cells.</summary>
    public static Vector2 Cell(Mood mood, FaceKind kind)
    {
        int index = (int)mood + 8 * (int)kind;
        return new Vector2(index % CellsPerSide, index / CellsPerSide);
    }

    public static Canvas Paint()
    {
        var canvas = new Canvas(CellSize * CellsPerSide, CellSize * CellsPerSide);
        foreach (Mood mood in Enum.GetValues<Mood>())
        {
            foreach (FaceKind kind in Enum.GetValues<FaceKind>())
            {
                Vector2 middle = (Cell(mood, kind) + new Vector2(0.5f)) * CellSize;
                const float Half = CellSize / 2f;
                PaintFace(canvas.Window(middle.X, middle.Y, Half, Half - 2, Half - 2), mood, kind);
            }
        }
        return canvas;
    }

    private static void PaintFace(Canvas canvas, Mood mood, FaceKind kind)
    {
        bool woman = kind == FaceKind.Woman;
        foreach (int side in (ReadOnlySpan<int>)[-1, 1])
        {
            float blush = mood is Mood.Joy or Mood.Sing ? 0.34f : 0.16f;
            canvas.Fill(Area.Ellipse(side * 0.66f, 0.50f, 0.17f, 0.09f), _ => Red with { W = blush }, blur: 0.10f);
            PaintEye(canvas, mood, kind, side);
            if (kind != FaceKind.Critter)
            {
                PaintBrow(canvas, mood, woman, side);
            }
        }
        canvas.Fill(Area.Stroke((-0.015f, 0.45f, 0.012f), (0.015f, 0.455f, 0.012f)), Red with { W = 0.5f });
        PaintMouth(canvas, mood);
    }

    private static void PaintEye(Canvas canvas, Mood mood, FaceKind kind, int side)
    {
        bool woman = kind == FaceKind.Woman;
        switch (mood)
        {
            case Mood.Joy or Mood.Sing:
                canvas.Fill(Line(side, woman, (-0.19f, 0.08f), (0, -0.12f), (0.20f, 0.07f)), Ink);
                break;
            case Mood.Blink or Mood.Faint:
                canvas.Fill(Line(side, woman, (-0.19f, 0.04f), (0, 0.13f), (0.21f, 0.02f)), Ink);
                break;
            case Mood.Hurt:
                canvas.Fill(Line(side, woman, (0.18f, -0.13f), (-0.10f, 0.01f)), Ink);
                canvas.Fill(Line(side, woman, (-0.10f, 0.01f), (0.18f, 0.13f)), Ink);
                break;
            default:
                if (kind == FaceKind.Critter)
                {
                    PaintCritterEye(canvas, side, mood is Mood.Grim or Mood.Shout);
                    break;
                }
                PaintOpenEye(canvas, side, woman, mood is Mood.Grim or Mood.Shout ? 0.07f : 0);
                break;
        }
    }

    private static Area Line(int side, bool woman, params (float X, float Y)[] points)
    {
        float width = woman ? 0.030f : 0.034f;
        return Area.Stroke([.. points.Select((point, i) =>
            (side * (EyeX + point.X), EyeY + point.Y, i == 0 || i == points.Length - 1 ? width * 0.6f : width))]);
    }

    /// <param name="frown">How far the inner end of the upper lid is pulled down.</param>
    private static void PaintOpenEye(Canvas canvas, int side, bool woman, float frown)
    {
        float x = side * EyeX, high = woman ? 0.350f : 0.295f, wide = woman ? 0.232f : 0.218f;
        Area lid = Area.Ellipse(x, EyeY, wide, high);
        Area cut = Area.Polygon(
            new Vector2(x - side * 0.5f, EyeY - high + 0.03f + frown * 3.2f), new Vector2(x + side * 0.5f, EyeY - high - frown),
            new Vector2(x + side * 0.5f, EyeY + 1), new Vector2(x - side * 0.5f, EyeY + 1));
        Area open = lid.And(cut);
        canvas.Fill(open, p => White with { X = Ease(EyeY - high * 0.5f - p.Y, 0.12f) * 0.35f });

        Area iris = Area.Ellipse(x - side * 0.015f, EyeY + 0.02f, wide * 0.80f, high * 0.86f).And(open);
        canvas.Fill(iris, p =>
        {
            float down = (p.Y - EyeY) / high;
            float dark = Math.Clamp(0.42f - down * 0.75f, 0.06f, 0.85f);
            float light = Math.Clamp(down * 0.75f - 0.18f, 0, 0.5f);
            return new Vector4(dark, 1 - dark - light, light, 1);
        });
        Area rim = iris.Without(Area.Ellipse(x - side * 0.015f, EyeY + 0.02f, wide * 0.80f - 0.028f, high * 0.86f - 0.028f));
        canvas.Fill(rim, new Vector4(0.8f, 0.2f, 0, 0.8f));
        canvas.Fill(Area.Ellipse(x - side * 0.015f, EyeY + 0.01f, wide * 0.36f, high * 0.42f).And(open), new Vector4(0.92f, 0.08f, 0, 1));
        canvas.Fill(Area.Ellipse(x + 0.065f, EyeY - high * 0.36f, wide * 0.36f, high * 0.29f).And(open), White);
        canvas.Fill(Area.Ellipse(x - 0.07f, EyeY + high * 0.48f, wide * 0.17f, high * 0.13f).And(open), White with { W = 0.85f });

        PaintLashes(canvas, side, woman, wide, high, frown);
    }

    /// <summary>Animals and monsters have plain dark eyes with a glimmer of colour below.</summary>
    private static void PaintCritterEye(Canvas canvas, int side, bool angry)
    {
        float x = side * EyeX;
        Area eye = Area.Ellipse(x, EyeY, 0.165f, 0.235f);
        if (angry)
        {
            eye = eye.And(Area.Polygon(new(x - side * 0.5f, EyeY + 0.10f), new(x + side * 0.5f, EyeY - 0.42f), new(x + side * 0.5f, EyeY + 1),
                new(x - side * 0.5f, EyeY + 1)));
        }
        canvas.Fill(eye, p => new Vector4(1 - 0.85f * Ease(p.Y - EyeY - 0.08f, 0.10f), 0.85f * Ease(p.Y - EyeY - 0.08f, 0.10f), 0, 1));
        canvas.Fill(Area.Ellipse(x + 0.055f, EyeY - 0.085f, 0.058f, 0.070f).And(eye), White);
        canvas.Fill(Area.Ellipse(x - 0.060f, EyeY + 0.120f, 0.028f, 0.032f).And(eye), White with { W = 0.8f });
    }

    private static void PaintLashes(Canvas canvas, int side, bool woman, float wide, float high, float frown)
    {
        float thick = woman ? 0.046f : 0.042f;
        canvas.Fill(Area.Stroke(
            At(-1.02f, -0.42f + frown * 3, 0.016f), At(-0.55f, -0.86f + frown * 5, thick * 0.8f), At(0.1f, -1.03f + frown * 2, thick),
            At(0.78f, -0.74f, thick), At(1.08f, -0.28f, thick * 0.7f)), Ink);
        if (woman)
        {
            canvas.Fill(Area.Stroke(At(0.80f, -0.62f, 0.035f), At(1.18f, -0.66f, 0.022f), At(1.42f, -0.86f, 0.004f)), Ink);
            canvas.Fill(Area.Stroke(At(0.98f, -0.30f, 0.030f), At(1.25f, -0.32f, 0.018f), At(1.46f, -0.46f, 0.004f)), Ink);
        }
        canvas.Fill(Area.Stroke(At(0.25f, 1.0f, 0.006f), At(0.6f, 0.84f, 0.016f), At(0.86f, 0.56f, 0.008f)), Ink with { W = 0.75f });

        (float, float, float) At(float x, float y, float width) => (side * (EyeX + x * wide), EyeY + y * high, width);
    }

    private static void PaintBrow(Canvas canvas, Mood mood, bool woman, int side)
    {
        // Heights of the inner end, the middle and the outer end.
        (float inner, float middle, float outer) = mood switch
        {
            Mood.Grim or Mood.Shout => (-0.30f, -0.42f, -0.44f),
            Mood.Hurt or Mood.Faint => (-0.48f, -0.44f, -0.34f),
            Mood.Joy or Mood.Sing => (-0.46f, -0.53f, -0.44f),
            _ => (-0.43f, -0.50f, -0.42f),
        };
        float thick = woman ? 0.024f : 0.040f;
        canvas.Fill(Area.Stroke(
            (side * (EyeX - 0.20f), EyeY + inner, thick * 0.7f), (side * (EyeX + 0.02f), EyeY + middle, thick),
            (side * (EyeX + 0.24f), EyeY + outer, thick * 0.35f)), Ink with { W = 0.85f });
    }

    private static void PaintMouth(Canvas canvas, Mood mood)
    {
        const float Y = 0.66f;
        switch (mood)
        {
            case Mood.Joy:
                OpenMouth(canvas, Y, 0.15f, 0.13f, flatTop: true);
                break;
            case Mood.Sing:
                OpenMouth(canvas, Y + 0.02f, 0.085f, 0.10f, flatTop: false);
                break;
            case Mood.Shout:
                OpenMouth(canvas, Y, 0.15f, 0.15f, flatTop: true);
                break;
            case Mood.Hurt:
                canvas.Fill(Area.Stroke((-0.14f, Y + 0.03f, 0.016f), (-0.05f, Y - 0.02f, 0.020f), (0.04f, Y + 0.04f, 0.020f),
                    (0.14f, Y - 0.01f, 0.014f)), Ink);
                break;
            case Mood.Faint:
                OpenMouth(canvas, Y + 0.02f, 0.06f, 0.05f, flatTop: false);
                break;
            case Mood.Grim:
                canvas.Fill(Area.Stroke((-0.11f, Y + 0.02f, 0.012f), (0, Y, 0.020f), (0.11f, Y + 0.02f, 0.012f)), Ink);
                break;
            default:
                canvas.Fill(Area.Stroke((-0.12f, Y - 0.015f, 0.010f), (0, Y + 0.035f, 0.020f), (0.12f, Y - 0.015f, 0.010f)), Ink);
                break;
        }
    }

    private static void OpenMouth(Canvas canvas, float y, float wide, float high, bool flatTop)
    {
        Area mouth = Area.Ellipse(0, y, wide, high);
        if (flatTop)
        {
            mouth = mouth.Without(Area.Polygon(new(-1, y - 1), new(1, y - 1), new(1, y - high * 0.25f), new(-1, y - high * 0.25f)));
        }
        canvas.Fill(mouth.Grown(0.018f), Ink);
        canvas.Fill(mouth, new Vector4(0.35f, 0, 0, 1));
        canvas.Fill(Area.Ellipse(0, y + high * 0.75f, wide * 0.7f, high * 0.55f).And(mouth), new Vector4(0, 0, 0.22f, 1));
    }

    private static float Ease(float value, float width) => Vellmarch.Craft.Shapes.Ease.Between(-width, width, value);
}
