using System.Numerics;
using Vellmarch.Engine.World;

namespace Vellmarch.Art.World.Painting;

/// <summary>
/// Paints faces as the engine's <see cref="FaceSheet"/> wants them: red is the amount of ink, green of eye colour, blue of
/// white; cover without any of them is the red of lips and cheeks. A face reaches from -1 to 1, y runs down, and plus x is the
/// being's own right side.
/// </summary>
public static partial class FacePainter
{
    private const float EyeX = 0.47f;
    private const float EyeY = 0.12f;
    private const float MouthY = 0.66f;

    private static readonly Vector4 Ink = new(1, 0, 0, 1);
    private static readonly Vector4 White = new(0, 0, 1, 1);
    private static readonly Vector4 Red = new(0, 0, 0, 1);

    /// <param name="canvas">Its window is the face.</param>
    public static void Paint(Canvas canvas, FaceKind kind, Mood mood)
    {
        FaceStyle style = FaceStyle.Of(kind);
        foreach (int side in (ReadOnlySpan<int>)[-1, 1])
        {
            float blush = mood is Mood.Joy or Mood.Sing ? 0.34f : 0.16f;
            canvas.Fill(Area.Ellipse(side * 0.66f, 0.50f, 0.17f, 0.09f), _ => Red with { W = blush }, blur: 0.10f);
            PaintEye(canvas, kind, style, mood, side);
            if (kind == FaceKind.Critter)
                continue;
            PaintBrow(canvas, style, mood, side);
            if (style.Freckles)
                PaintFreckles(canvas, side);
            if (style.Wrinkles)
                PaintWrinkles(canvas, side);
        }
        canvas.Fill(Area.Stroke((-0.015f, 0.45f, 0.012f), (0.015f, 0.455f, 0.012f)), Red with { W = 0.5f });
        PaintMouth(canvas, style, mood);
    }

    private static void PaintFreckles(Canvas canvas, int side)
    {
        foreach ((float x, float y) in (ReadOnlySpan<(float, float)>)[(0.50f, 0.50f), (0.62f, 0.55f), (0.74f, 0.49f), (0.57f, 0.60f),
            (0.70f, 0.61f)])
            canvas.Fill(Area.Ellipse(side * x, y, 0.020f, 0.017f), Red with { W = 0.55f });
    }

    private static void PaintWrinkles(Canvas canvas, int side)
    {
        canvas.Fill(Area.Stroke((side * 0.24f, 0.44f, 0.004f), (side * 0.34f, 0.54f, 0.013f), (side * 0.36f, 0.68f, 0.004f)),
            Red with { W = 0.6f });
        canvas.Fill(Area.Stroke((side * 0.28f, 0.36f, 0.004f), (side * 0.46f, 0.41f, 0.011f), (side * 0.62f, 0.37f, 0.004f)),
            Red with { W = 0.5f });
        foreach (float y in (ReadOnlySpan<float>)[0.05f, 0.16f])
            canvas.Fill(Area.Stroke((side * 0.72f, y, 0.010f), (side * 0.80f, y - 0.02f + 0.3f * (y - 0.1f), 0.003f)),
                Red with { W = 0.6f });
    }

    private static void PaintBrow(Canvas canvas, FaceStyle style, Mood mood, int side)
    {
        // Heights of the inner end, the middle and the outer end.
        (float inner, float middle, float outer) = mood switch
        {
            Mood.Grim or Mood.Shout => (-0.26f, -0.40f, -0.42f),
            Mood.Hurt or Mood.Faint or Mood.Sad => (-0.50f, -0.43f, -0.32f),
            Mood.Joy or Mood.Sing or Mood.Wonder => (-0.46f, -0.53f, -0.44f),
            _ => (-0.42f, -0.43f - style.BrowArch, -0.42f),
        };
        float lift = mood == Mood.Wonder ? -0.08f : (0.35f - style.EyeHigh) * 0.6f;
        canvas.Fill(Area.Stroke(
            (side * (EyeX - 0.20f), EyeY + inner + lift, style.Brow * 0.7f), (side * (EyeX + 0.02f), EyeY + middle + lift, style.Brow),
            (side * (EyeX + 0.24f), EyeY + outer + lift, style.Brow * 0.35f)), Ink with { W = 0.85f });
    }

    private static void PaintMouth(Canvas canvas, FaceStyle style, Mood mood)
    {
        switch (mood)
        {
            case Mood.Joy:
                OpenMouth(canvas, MouthY, 0.15f, 0.13f, flatTop: true);
                break;
            case Mood.Sing:
                OpenMouth(canvas, MouthY + 0.02f, 0.085f, 0.10f, flatTop: false);
                break;
            case Mood.Shout:
                OpenMouth(canvas, MouthY, 0.15f, 0.15f, flatTop: true);
                break;
            case Mood.Wonder:
                OpenMouth(canvas, MouthY + 0.02f, 0.055f, 0.070f, flatTop: false);
                break;
            case Mood.Hurt:
                canvas.Fill(Area.Stroke((-0.14f, MouthY + 0.03f, 0.016f), (-0.05f, MouthY - 0.02f, 0.020f), (0.04f, MouthY + 0.04f, 0.020f),
                    (0.14f, MouthY - 0.01f, 0.014f)), Ink);
                break;
            case Mood.Faint:
                OpenMouth(canvas, MouthY + 0.02f, 0.06f, 0.05f, flatTop: false);
                break;
            case Mood.Grim:
                Line(-0.02f);
                break;
            case Mood.Sad:
                Line(-0.05f);
                break;
            default:
                Line(style.Smile);
                break;
        }

        void Line(float smile) => canvas.Fill(Area.Stroke((-0.12f, MouthY - smile * 0.4f, 0.010f), (0, MouthY + smile * 0.6f, 0.020f),
            (0.12f, MouthY - smile * 0.4f, 0.010f)), Ink);
    }

    private static void OpenMouth(Canvas canvas, float y, float wide, float high, bool flatTop)
    {
        Area mouth = Area.Ellipse(0, y, wide, high);
        if (flatTop)
            mouth = mouth.Without(Area.Polygon(new(-1, y - 1), new(1, y - 1), new(1, y - high * 0.25f), new(-1, y - high * 0.25f)));
        canvas.Fill(mouth.Grown(0.018f), Ink);
        canvas.Fill(mouth, new Vector4(0.35f, 0, 0, 1));
        canvas.Fill(Area.Ellipse(0, y + high * 0.75f, wide * 0.7f, high * 0.55f).And(mouth), new Vector4(0, 0, 0.22f, 1));
    }
}
