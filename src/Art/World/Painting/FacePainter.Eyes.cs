using System.Numerics;
using Vellmarch.Engine;
using Vellmarch.Engine.World;

namespace Vellmarch.Art.World.Painting;

public static partial class FacePainter
{
    private static void PaintEye(Canvas canvas, FaceKind kind, FaceStyle style, Mood mood, int side)
    {
        bool angry = mood is Mood.Grim or Mood.Shout;
        switch (mood)
        {
            case Mood.Joy or Mood.Sing:
                canvas.Fill(Line((-0.19f, 0.08f), (0, -0.12f), (0.20f, 0.07f)), Ink);
                break;
            case Mood.Blink or Mood.Faint:
                canvas.Fill(Line((-0.19f, 0.04f), (0, 0.13f), (0.21f, 0.02f)), Ink);
                break;
            case Mood.Hurt:
                canvas.Fill(Line((0.18f, -0.13f), (-0.10f, 0.01f)), Ink);
                canvas.Fill(Line((-0.10f, 0.01f), (0.18f, 0.13f)), Ink);
                break;
            default:
                if (kind == FaceKind.Critter)
                    PaintCritterEye(canvas, side, angry);
                else
                    PaintOpenEye(canvas, style, side, angry ? 0.34f : mood == Mood.Sad ? -0.16f : 0, mood == Mood.Wonder ? 0 : style.Lid);
                break;
        }

        Area Line(params (float X, float Y)[] points) => Area.Stroke([.. points.Select((point, i) =>
            (side * (EyeX + point.X), EyeY + point.Y,
                (i == 0 || i == points.Length - 1 ? 0.6f : 1) * (style.Lashes > 0 ? 0.030f : 0.034f)))]);
    }

    /// <param name="frown">How far the inner end of the upper lid is pulled down, as a part of the eye; below 0 the outer end.</param>
    /// <param name="lid">How far the whole upper lid hangs down.</param>
    private static void PaintOpenEye(Canvas canvas, FaceStyle style, int side, float frown, float lid)
    {
        float x = side * EyeX, high = style.EyeHigh, wide = style.EyeWide;
        Vector2[] upper =
        [
            Lid(-1.00f, 0.02f), Lid(-0.86f, -0.46f), Lid(-0.48f, -0.84f), Lid(0.08f, -1.00f), Lid(0.62f, -0.86f), Lid(0.98f, -0.42f),
            Lid(1.04f, -0.10f),
        ];
        Vector2[] lower = [new(0.92f, 0.46f), new(0.58f, 0.86f), new(0.05f, 1.00f), new(-0.50f, 0.84f), new(-0.88f, 0.44f)];
        Area open = Area.Polygon(Smooth([.. upper, .. lower]));
        canvas.Fill(open, p =>
        {
            float shade = Curve.Between(0.12f, -0.12f, p.Y - EyeY + high * (0.5f - lid)) * 0.35f;
            return new Vector4(shade, 0, 1 - shade, 1);
        });

        float look = x - side * 0.015f;
        Area iris = Area.Ellipse(look, EyeY + 0.02f, wide * 0.80f, high * 0.86f).And(open);
        canvas.Fill(iris, p =>
        {
            float down = (p.Y - EyeY) / high;
            float dark = Math.Clamp(0.42f - down * 0.75f, 0.06f, 0.85f);
            float light = Math.Clamp(down * 0.75f - 0.18f, 0, 0.5f);
            return new Vector4(dark, 1 - dark - light, light, 1);
        });
        canvas.Fill(iris.Without(Area.Ellipse(look, EyeY + 0.02f, wide * 0.80f - 0.028f, high * 0.86f - 0.028f)),
            new Vector4(0.8f, 0.2f, 0, 0.8f));
        canvas.Fill(Area.Ellipse(look, EyeY + 0.01f, wide * 0.36f, high * 0.42f).And(open), new Vector4(0.92f, 0.08f, 0, 1));
        canvas.Fill(Area.Ellipse(x + 0.065f, EyeY - high * (0.36f - lid * 0.9f), wide * 0.36f, high * 0.29f).And(open), White);
        canvas.Fill(Area.Ellipse(x - 0.07f, EyeY + high * 0.48f, wide * 0.17f, high * 0.13f).And(open), White with { W = 0.85f });
        PaintLashes(canvas, style, upper, At);

        Vector2 Lid(float across, float up) =>
            new(across, MathF.Max(up + frown * (0.5f - across * 0.5f) * MathF.Max(0, -up), -1 + 2 * lid) - style.Slant * (across + 0.2f));

        Vector2 At(Vector2 point) => new(side * (EyeX + point.X * wide), EyeY + point.Y * high);

        Vector2[] Smooth(Vector2[] points)
        {
            const int Steps = 5;
            Vector2[] line = new Vector2[points.Length * Steps];
            for (int i = 0; i < line.Length; i++)
            {
                Vector3 point = Curve.Through(Point(i / Steps - 1), Point(i / Steps), Point(i / Steps + 1), Point(i / Steps + 2),
                    i % Steps / (float)Steps);
                line[i] = At(new Vector2(point.X, point.Y));
            }
            return line;

            Vector3 Point(int index) => new(points[(index + points.Length) % points.Length], 0);
        }
    }

    /// <summary>A thick line along the upper lid, with lashes at its outer end, and a thin one below.</summary>
    private static void PaintLashes(Canvas canvas, FaceStyle style, Vector2[] upper, Func<Vector2, Vector2> place)
    {
        float thick = style.Lashes > 0 ? 0.046f : 0.042f;
        ReadOnlySpan<float> widths = [0.012f, thick * 0.62f, thick * 0.88f, thick, thick, thick * 0.9f, thick * 0.5f];
        (float, float, float)[] line = new (float, float, float)[upper.Length];
        for (int i = 0; i < line.Length; i++)
            line[i] = At(upper[i], widths[i]);
        canvas.Fill(Area.Stroke(line), Ink);
        if (style.Lashes > 0)
        {
            Vector2 high = upper[4], low = upper[5];
            canvas.Fill(Area.Stroke(At(high + new Vector2(0.1f, 0.1f), 0.034f),
                At(high + new Vector2(0.1f + 0.46f * style.Lashes, 0.14f), 0.022f),
                At(high + new Vector2(0.1f + 0.72f * style.Lashes, -0.04f), 0.004f)), Ink);
            canvas.Fill(Area.Stroke(At(low, 0.030f), At(low + new Vector2(0.28f * style.Lashes, 0.06f), 0.018f),
                At(low + new Vector2(0.50f * style.Lashes, -0.08f), 0.004f)), Ink);
        }
        canvas.Fill(Area.Stroke(At(new(0.25f, 1.0f), 0.006f), At(new(0.6f, 0.86f), 0.016f), At(new(0.90f, 0.50f), 0.008f)),
            Ink with { W = 0.75f });

        (float, float, float) At(Vector2 point, float width)
        {
            Vector2 at = place(point);
            return (at.X, at.Y, width);
        }
    }

    /// <summary>Animals and monsters have plain dark eyes with a glimmer of colour below.</summary>
    private static void PaintCritterEye(Canvas canvas, int side, bool angry)
    {
        float x = side * EyeX;
        Area eye = Area.Ellipse(x, EyeY, 0.165f, 0.235f);
        if (angry)
        {
            eye = eye.And(Area.Polygon(new(x - side * 0.5f, EyeY + 0.10f), new(x + side * 0.5f, EyeY - 0.42f),
                new(x + side * 0.5f, EyeY + 1),
                new(x - side * 0.5f, EyeY + 1)));
        }
        canvas.Fill(eye, p =>
        {
            float glimmer = 0.85f * Curve.Between(-0.10f, 0.10f, p.Y - EyeY - 0.08f);
            return new Vector4(1 - glimmer, glimmer, 0, 1);
        });
        canvas.Fill(Area.Ellipse(x + 0.055f, EyeY - 0.085f, 0.058f, 0.070f).And(eye), White);
        canvas.Fill(Area.Ellipse(x - 0.060f, EyeY + 0.120f, 0.028f, 0.032f).And(eye), White with { W = 0.8f });
    }
}
