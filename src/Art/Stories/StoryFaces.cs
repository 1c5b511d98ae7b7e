using SkiaSharp;
using Vellmarch.Skin;
using Vellmarch.Skin.Painting;

namespace Vellmarch.Art.Stories;

/// <summary>Portraits of those who speak in stories without being anybody.</summary>
public static class StoryFaces
{
    private const int Wide = 1080, High = 1200;

    private static readonly SKColor Skin = new(0xFF8BC653);

    public static SKBitmap Letter() => Draw(static canvas =>
    {
        canvas.RotateDegrees(-5, Wide / 2f, High / 2f);
        SKRect sheet = new(250, 330, 830, 1010);
        using SKPath paper = Shapes.Round(sheet, 14);
        canvas.DropShadow(paper, Palette.Ink.Fade(0.4f), 18, 16);
        canvas.Fill(paper, Palette.Paper, Palette.Cream, Palette.Sand);
        canvas.Stroke(paper, Palette.Ink, 7);
        foreach (float fold in (float[])[0.34f, 0.67f])
        {
            using SKPath crease = Line(sheet.Left + 6, sheet.Top + sheet.Height * fold, sheet.Right - 6, sheet.Top + sheet.Height * fold);
            canvas.Stroke(crease, Palette.Wheat.Fade(0.6f), 5);
        }
        Random hand = new(4);
        for (int row = 0; row < 9; row++)
        {
            float y = sheet.Top + 84 + row * 52, right = row == 8 ? sheet.Left + 140 : sheet.Right - 70 - hand.Next(130);
            using SKPath writing = Shapes.Build(path =>
            {
                path.MoveTo(sheet.Left + 66, y);
                for (float x = sheet.Left + 66; x < right; x += 22)
                    path.QuadTo(x + 8, y - 10 - hand.Next(16), x + 22, y + hand.Next(7));
            });
            canvas.Stroke(writing, Palette.Teal, 5);
        }
        PaintThumb(canvas, sheet.Left + 120, sheet.Bottom - 108);
        using SKPath seal = Shapes.Circle(sheet.Right - 96, sheet.Bottom - 92, 54);
        canvas.Fill(seal, Palette.Coral, Palette.Coral.Darker(0.35f));
        canvas.Stroke(seal, Palette.Ink, 6);
        using SKPath star = Shapes.Star(sheet.Right - 96, sheet.Bottom - 90, 26);
        canvas.Fill(star, Palette.Gleam);
    });

    /// <summary>Three of them; the one in the middle sings the high part.</summary>
    public static SKBitmap Frogs() => Draw(static canvas =>
    {
        PaintFrog(canvas, 290, 640, 1, 0.5f);
        PaintFrog(canvas, 790, 640, 1, 0.7f);
        PaintFrog(canvas, 540, 740, 1.3f, 1);
    });

    /// <summary>Nothing, for the voice that only tells.</summary>
    public static SKBitmap Narrator() => new(8, 8);

    /// <summary>High pictures are stored half as wide as they are shown.</summary>
    private static SKBitmap Draw(Action<SKCanvas> paint)
    {
        SKBitmap picture = new(Wide / 2, High);
        using SKCanvas canvas = new(picture);
        canvas.Scale(0.5f, 1);
        paint(canvas);
        return picture;
    }

    private static SKPath Line(float x1, float y1, float x2, float y2) => Shapes.Build(path =>
    {
        path.MoveTo(x1, y1);
        path.LineTo(x2, y2);
    });

    /// <summary>Brass polish. Whoever wrote this had been at the lamps.</summary>
    private static void PaintThumb(SKCanvas canvas, float x, float y)
    {
        for (int ring = 0; ring < 5; ring++)
        {
            float wide = 9 + ring * 8, high = 12 + ring * 11;
            using SKPath ridge = Shapes.Build(path => path.AddOval(new SKRect(x - wide, y - high, x + wide, y + high)));
            canvas.Stroke(ridge, Palette.Bronze.Fade(0.55f), 5);
        }
    }

    private static void PaintFrog(SKCanvas canvas, float x, float y, float size, float loudness)
    {
        canvas.Save();
        canvas.Translate(x, y);
        canvas.Scale(size);
        using SKPath body = Shapes.Blob(new SKPoint(0, -150), new SKPoint(120, -90), new SKPoint(150, 60), new SKPoint(0, 110),
            new SKPoint(-150, 60), new SKPoint(-120, -90));
        canvas.DropShadow(body, Palette.Ink.Fade(0.35f), 14, 10);
        canvas.Fill(body, Skin.Lighter(0.2f), Skin.Darker(0.25f));
        canvas.Stroke(body, Palette.Ink, 6);
        using SKPath throat = Shapes.Circle(0, 34, 46 + 30 * loudness);
        canvas.Fill(throat, Palette.Paper, Palette.Gleam.Darker(0.1f));
        canvas.Stroke(throat, Palette.Ink.Fade(0.6f), 4);
        using SKPath mouth = Shapes.Build(path => path.AddOval(new SKRect(-58, -78, 58, -78 + 74 * loudness)));
        canvas.Fill(mouth, Palette.Rust, Palette.Coral);
        canvas.Stroke(mouth, Palette.Ink, 6);
        foreach (int side in (int[])[-1, 1])
        {
            using SKPath eye = Shapes.Circle(side * 68, -140, 36);
            canvas.Fill(eye, SKColors.White, Palette.Mist);
            canvas.Stroke(eye, Palette.Ink, 6);
            using SKPath pupil = Shapes.Circle(side * 64, -144, 17);
            canvas.Fill(pupil, Palette.Ink);
            using SKPath glint = Shapes.Circle(side * 64 + 6, -151, 6);
            canvas.Fill(glint, SKColors.White);
            using SKPath foot = Shapes.Blob(new SKPoint(side * 90, 70), new SKPoint(side * 170, 96), new SKPoint(side * 120, 124),
                new SKPoint(side * 60, 110));
            canvas.Fill(foot, Skin, Skin.Darker(0.2f));
            canvas.Stroke(foot, Palette.Ink, 5);
        }
        canvas.Restore();
    }
}
