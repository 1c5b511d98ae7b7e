using System.Globalization;
using System.Numerics;
using System.Text.Json;
using SkiaSharp;
using Vellmarch.Art.Baking;
using Vellmarch.Art.World.Studio;
using Vellmarch.Skin.Land;

namespace Vellmarch.Art.Areas;

/// <summary>Small pictures of the areas for the list of quests, taken of their stages. Their corners are round.</summary>
public static class AreaJobs
{
    private const int Width = 200, Height = 124, Corner = 16, Quality = 90;

    private static readonly SourceFolder Source = SourceFolder.Of("Art/Areas", "Art/World/Studio", "Skin/Land", "Skin/Solids");

    /// <param name="X">The cell in the middle of the picture.</param>
    /// <param name="Heading">Where the viewer looks, in degrees.</param>
    private sealed record View(int Area, int Stage, float X, float Y, float Heading = -45);

    private static readonly View[] Views =
    [
        new(1, 3, 4.5f, 6, Heading: 45), new(2, 1, 4.5f, 4), new(3, 4, 5, 5), new(4, 6, 6, 6), new(5, 1, 5, 6), new(6, 6, 6, 4),
        new(5001, 1, 3.5f, 5), new(5002, 1, 4, 4), new(5101, 1, 4, 4), new(5102, 1, 4, 4), new(5103, 1, 5, 5), new(5201, 1, 4, 4),
    ];

    public static IEnumerable<BakeJob> All => Views.Select(static view =>
    {
        using JsonDocument stages = JsonDocument.Parse(File.ReadAllText(SourceFolder.Table($"StaticData/QuestData/{Name(view)}.txt")));
        JsonElement stage = stages.RootElement.EnumerateArray().First(stage => stage.GetProperty("id").GetInt32() == view.Stage).Clone();
        string drawn = string.Join(' ', ((string[])["theme", "width", "height", "map", "map_element"]).Select(stage.GetProperty));
        return new BakeJob("eventbg", $"UI/BG/area_{Name(view)}.webp", Source, () => Pack(view, stage)) { Recipe = view + drawn };
    });

    private static string Name(View view) => view.Area.ToString(CultureInfo.InvariantCulture);

    private static byte[] Pack(View view, JsonElement stage)
    {
        MapPlan plan = new(Region.Of(stage.GetProperty("theme").GetString()!), stage.GetProperty("width").GetInt32(),
            stage.GetProperty("height").GetInt32(), Numbers("map"), Numbers("map_element"));
        Vector3 middle = new(view.X + 0.5f, plan.Height((int)view.X, (int)view.Y) + 0.3f, view.Y + 0.5f);
        using SKBitmap seen = LandStudio.Take(Landscape.Make(plan), Width, Height, new Sight(middle, view.Heading, 24, 4.6f)),
            print = new(Width, Height);
        using (SKCanvas canvas = new(print))
        {
            canvas.Clear(SKColors.Transparent);
            using SKRoundRect edge = new(new SKRect(0, 0, Width, Height), Corner);
            canvas.ClipRoundRect(edge, antialias: true);
            canvas.DrawBitmap(seen, 0, 0, new SKSamplingOptions(SKFilterMode.Nearest));
        }
        using SKData data = print.Encode(SKEncodedImageFormat.Webp, Quality);
        return data.ToArray();

        int[] Numbers(string name) => [.. stage.GetProperty(name).EnumerateArray().Select(static number => number.GetInt32())];
    }
}
