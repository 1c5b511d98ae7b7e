using SkiaSharp;
using Vellmarch.Art.World.Creatures;
using Vellmarch.Art.World.Painting;
using Vellmarch.Art.World.Studio;
using Vellmarch.Skin;
using Vellmarch.Skin.Painting;
using Vellmarch.Skin.Scenery;

namespace Vellmarch.Art.Pictures;

/// <summary>Painted country: behind the profiles of players, and while something loads.</summary>
internal static class Views
{
    private const int Snapturnip = 3008, InARow = 7;

    private static readonly SKSize Size = new(1280, 720);

    /// <summary>The pictures behind profiles. "24" is the one that new players have.</summary>
    public static readonly (string Name, Func<SKBitmap> Paint)[] All =
    [
        ("24", static () => Draw(static canvas => new Countryside(canvas, Size, Hour.Dusk, 0.42f, 5, townX: 7).Paint())),
        ("hills", static () => Draw(static canvas => new Countryside(canvas, Size, Hour.Morning, 0.5f, 11, townX: 30).Paint())),
        ("lamps", static () => Draw(Lamps)), ("turnips", static () => Draw(Turnips)),
    ];

    /// <summary>The banner of the bell that is open to all players. Its left side is free for the text.</summary>
    public static SKBitmap OpenBell() => Draw(static canvas =>
    {
        new Countryside(canvas, Size, Hour.Dusk, 0.45f, 5, townX: -4).Paint();
        using SKPath all = Shapes.Round(SKRect.Create(Size), 0);
        canvas.Fill(all, Palette.Night.Fade(0.45f));
        canvas.Glow(960, 360, 420, Palette.Marigold.Fade(0.75f));
        canvas.Translate(960, 350);
        canvas.RotateDegrees(12);
        Bell(canvas);
    });

    public static SKBitmap Journey() => Draw(static canvas =>
    {
        new Countryside(canvas, Size, Hour.Morning, 0.42f, 8, townX: -6).Paint();
        canvas.Save();
        // The travellers' hill is cut off on the right, so it ends with the picture.
        canvas.Translate(Size.Width * 0.5f, Size.Height * 0.4f);
        new Travellers(canvas, new SKSize(Size.Width * 0.5f, Size.Height * 0.6f)).Paint();
        canvas.Restore();
    });

    private static SKBitmap Draw(Action<SKCanvas> paint)
    {
        SKBitmap picture = new((int)Size.Width, (int)Size.Height);
        using SKCanvas canvas = new(picture);
        paint(canvas);
        return picture;
    }

    /// <summary>Paper lamps that rise in the evening.</summary>
    private static void Lamps(SKCanvas canvas)
    {
        new Countryside(canvas, Size, Hour.Dusk, 0.3f, 14, townX: -5).Paint();
        Random dice = new(24);
        for (int i = 0; i < 34; i++)
        {
            float size = 9 + i * 1.1f, x = dice.NextSingle() * Size.Width, y = dice.NextSingle() * Size.Height * 0.85f;
            canvas.Glow(x, y, size * 2.6f, Palette.Marigold.Fade(0.55f));
            using SKPath paper = Shapes.Round(new SKRect(x - size * 0.5f, y - size * 0.65f, x + size * 0.5f, y + size * 0.65f),
                size * 0.3f);
            canvas.Fill(paper, Palette.Coral, Palette.Marigold, Palette.Gleam);
        }
    }

    /// <summary>The best of the harvest, lined up along a field, above the words that stand there while the game loads.</summary>
    private static void Turnips(SKCanvas canvas)
    {
        new Countryside(canvas, Size, Hour.Morning, 0.36f, 3, townX: 8).Paint();
        Creature turnip = Bestiary.All.First(static creature => creature.Model == Snapturnip);
        SKBitmap[] faces = Portraits.Large(turnip, Mood.Calm, Mood.Joy, Mood.Wonder);
        for (int i = 0; i < InARow; i++)
        {
            SKBitmap face = faces[i * 2 % faces.Length];
            float high = 190 + i * 29 % 47, wide = high * face.Width / face.Height, x = (i + 0.5f) * Size.Width / InARow;
            using SKPath shade = Shapes.Build(path => path.AddOval(new SKRect(x - high * 0.3f, 566, x + high * 0.3f, 594)));
            canvas.Fill(shade, Palette.Night.Fade(0.35f));
            canvas.DrawBitmap(face, SKRect.Create(x - wide / 2, 590 - high, wide, high), new SKSamplingOptions(SKCubicResampler.Mitchell));
        }
    }

    private static void Bell(SKCanvas canvas)
    {
        using SKPath clapper = Shapes.Circle(-14, 128, 26), loop = Shapes.Circle(0, -148, 20);
        using SKPath body = Shapes.Svg(
            "M-30,-135 C-95,-120 -88,-10 -104,40 C-112,70 -140,88 -146,112 L146,112 C140,88 112,70 104,40 C88,-10 95,-120 30,-135 Z");
        using SKPath lip = Shapes.Round(new SKRect(-152, 98, 152, 122), 12);
        using SKPath shine = Shapes.Svg("M-48,-104 C-74,-70 -62,0 -80,52 L-52,52 C-42,0 -50,-70 -28,-108 Z");
        using SKPath tile = Shapes.Diamond(10, 0, 62, 62);
        canvas.Stroke(loop, 12, Palette.Gleam, Palette.Bronze);
        canvas.Fill(clapper, Palette.Bronze, Palette.Rust);
        canvas.DropShadow(body, Palette.Night.Fade(0.6f), 10, 12);
        canvas.Fill(body, Palette.Gleam, Palette.Brass, Palette.Bronze);
        canvas.Fill(shine, SKColors.White.Fade(0.5f), SKColors.White.Fade(0.1f));
        canvas.Fill(tile, Palette.Coral.Lighter(0.2f), Palette.Coral.Darker(0.2f));
        canvas.Stroke(tile, Palette.Rust, 4);
        canvas.Fill(lip, Palette.Gleam, Palette.Brass, Palette.Rust);
    }
}
