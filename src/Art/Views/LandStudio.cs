using System.Numerics;
using SkiaSharp;
using Vellmarch.Art.Darkroom;
using Vellmarch.Engine;
using Vellmarch.Engine.World;
using Vellmarch.Skin.Land;

namespace Vellmarch.Art.Views;

/// <summary>Takes pictures of whole maps from where players see them.</summary>
public static class LandStudio
{
    private const int Scale = 2;

    public static SKBitmap Take(Landscape land, int width, int height, float high) =>
        Take(land, width, height, new Sight(Middle(land.Plan), -45, 32, high));

    public static SKBitmap Take(Landscape land, int width, int height, Sight sight)
    {
        MapPlan plan = land.Plan;
        Light light = plan.Region.Light;
        Vector3 middle = Middle(plan);
        Film film = new(width * Scale, height * Scale, sight);
        film.Add(land.Firm, 0);
        film.Add(land.Liquid, 2);
        film.Add(land.Firm, 1, film.Pixel * Scale * 0.8f);
        LandLook look = new(light, new Shade([land.Firm], light.ToSun, middle, MathF.Max(plan.Width, plan.Depth) * 1.6f, 2048));

        using SKBitmap behind = Backdrop.Paint(plan.Region, width, height);
        SKColor[] sky = behind.Pixels;
        float mist = Backdrop.IsRoom(plan.Region) ? 0 : 0.68f;
        Print print = new(width, height);
        Parallel.For(0, height, y =>
        {
            for (int x = 0; x < width; x++)
            {
                SKColor far = sky[y * width + x];
                Vector3 sum = default, air = new Vector3(far.Red, far.Green, far.Blue) / 255;
                for (int part = 0; part < Scale * Scale; part++)
                {
                    int pixel = film.PartOf(x, y, part, Scale);
                    Spot spot = default;
                    int layer = film[pixel] == 0 ? -1 : film.Look(pixel, out spot);
                    Vector3 color = layer switch { 0 => look.Show(spot), 1 => look.Line(spot), 2 => look.ShowLiquid(spot), _ => air };
                    // What is far away has the colour of the air, so the land has no hard end.
                    float away = layer < 0 ? 0 : Curve.Between(0.55f, 1.4f, sight.Seen(spot.Place).Z / sight.High);
                    sum += Vector3.Clamp(Vector3.Lerp(color, air, mist * away), Vector3.Zero, Vector3.One);
                }
                sum *= 255f / (Scale * Scale);
                Span<byte> shown = print[x, y];
                (shown[0], shown[1], shown[2], shown[3]) = ((byte)sum.X, (byte)sum.Y, (byte)sum.Z, 255);
            }
        });
        return print.ToBitmap();
    }

    private static Vector3 Middle(MapPlan plan) => new(plan.Width / 2f, 1, plan.Depth / 2f);
}
