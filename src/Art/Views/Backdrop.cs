using SkiaSharp;
using Vellmarch.Engine;
using Vellmarch.Engine.World;
using Vellmarch.Skin;
using Vellmarch.Skin.Land;
using Vellmarch.Skin.Painting;

namespace Vellmarch.Art.Views;

/// <summary>What lies behind a map: the region's sky with its clouds, and more hills, which are never far away in Vellmarch.</summary>
internal static class Backdrop
{
    private const int Ranges = 4;

    /// <summary>Whether a region is indoors: there, candles stand in place of trees.</summary>
    public static bool IsRoom(Region region) => region.Trees.Contains(TreeKind.Candles);

    /// <summary>Whether the land ends at the sea. Trees are bent by the wind there.</summary>
    private static bool IsCoast(Region region) => region.Trees.Contains(TreeKind.Bent);

    public static SKBitmap Paint(Region region, int width, int height)
    {
        Light light = region.Light;
        SKBitmap picture = new(new SKImageInfo(width, height, SKColorType.Rgba8888, SKAlphaType.Premul));
        using SKCanvas canvas = new(picture);
        using SKPath sky = Shapes.Build(path => path.AddRect(SKRect.Create(width, height)));
        canvas.Fill(sky, light.SkyHigh.ToPixel(), light.SkyLow.ToPixel());
        if (IsRoom(region))
        {
            for (int i = 0; i < 5; i++)
                Window(canvas, (0.1f + 0.2f * i) * width, height, light);
            return picture;
        }
        Random dice = new(region.Theme.Length);
        for (int i = 0; i < 5; i++)
            Cloud(canvas, dice, (i + dice.NextSingle()) * width / 5, height * (0.065f + 0.105f * dice.NextSingle()), height * 0.05f,
                light.Cloud.WithAlpha(0.6f).ToPixel());
        if (IsCoast(region))
        {
            Sea(canvas, width, height, light);
            return picture;
        }
        Color grass = region.Ground.Top, sun = light.Sun, ground = new(grass.R * sun.R, grass.G * sun.G, grass.B * sun.B);
        for (int range = 0; range < Ranges; range++)
        {
            float top = height * (0.13f + 0.085f * range), swing = height * 0.045f;
            Color near = Color.Lerp(light.SkyHigh, ground, 0.2f + 0.17f * range);
            using SKPath hills = Hills(dice, width, height, top, swing);
            canvas.Fill(hills, near.ToPixel(), light.SkyLow.ToPixel());
        }
        return picture;
    }

    /// <summary>The sea, and the sun that stands on it.</summary>
    private static void Sea(SKCanvas canvas, int width, int height, Light light)
    {
        float shore = height * 0.23f, middle = width * 0.44f, size = height * 0.085f;
        SKColor sun = light.Sun.ToPixel();
        canvas.Glow(middle, shore, size * 4, sun.Fade(0.6f));
        using SKPath disc = Shapes.Circle(middle, shore - size * 0.35f, size),
            sea = Shapes.Build(path => path.AddRect(new SKRect(0, shore, width, height)));
        canvas.Fill(disc, SKColors.White, sun);
        canvas.Fill(sea, Color.Lerp(light.SkyHigh, light.Haze, 0.6f).ToPixel(), light.SkyLow.ToPixel());
        for (int i = 0; i < 9; i++)
        {
            float wide = size * (1.9f - 0.14f * i + i % 2 * 0.5f), y = shore + height * (0.008f + 0.016f * i);
            using SKPath glint = Shapes.Round(new SKRect(middle - wide, y, middle + wide, y + height * 0.006f), 3);
            canvas.Fill(glint, sun.Fade(0.75f - 0.06f * i));
        }
    }

    /// <summary>A row of round hills.</summary>
    private static SKPath Hills(Random dice, int width, int height, float top, float swing) => Shapes.Build(path =>
    {
        path.MoveTo(0, height);
        float x = -width * 0.2f * dice.NextSingle();
        path.LineTo(x, top);
        while (x < width)
        {
            float wide = width * (0.2f + 0.22f * dice.NextSingle()), high = swing * (1 + 1.6f * dice.NextSingle());
            path.CubicTo(x + wide * 0.25f, top - high, x + wide * 0.7f, top - high, x + wide, top);
            x += wide;
        }
        path.LineTo(x, height);
        path.Close();
    });

    /// <summary>A high window in a thick wall, with the last of the day in it.</summary>
    private static void Window(SKCanvas canvas, float x, float height, Light light)
    {
        for (int frame = 0; frame < 2; frame++)
        {
            float wide = height * (0.075f - 0.018f * frame), top = height * (0.02f + 0.02f * frame),
                foot = height * (0.46f - 0.02f * frame);
            using SKPath arch = Shapes.Build(path =>
            {
                path.MoveTo(x - wide, foot);
                path.LineTo(x - wide, top + 1.4f * wide);
                path.QuadTo(x - wide, top + 0.4f * wide, x, top);
                path.QuadTo(x + wide, top + 0.4f * wide, x + wide, top + 1.4f * wide);
                path.LineTo(x + wide, foot);
                path.Close();
            });
            canvas.Fill(arch, Color.Lerp(light.SkyHigh, frame == 0 ? Color.Black : light.Sun, 0.25f).ToPixel(), light.SkyLow.ToPixel());
        }
    }

    /// <summary>Puffs on a straight base.</summary>
    private static void Cloud(SKCanvas canvas, Random dice, float x, float y, float size, SKColor color)
    {
        canvas.Save();
        canvas.ClipRect(SKRect.Create(x - 4 * size, y - 3 * size, 8 * size, 3.2f * size));
        using SKPath cloud = Shapes.Build(path =>
        {
            for (int i = -2; i <= 2; i++)
                path.AddCircle(x + i * size * 0.85f, y, size * (0.9f - 0.2f * Math.Abs(i) + 0.2f * dice.NextSingle()));
        });
        canvas.Fill(cloud, color);
        canvas.Restore();
    }
}
