using System.Numerics;
using System.Text.Json;
using SkiaSharp;
using Vellmarch.Art.Baking;
using Vellmarch.Art.World.Studio;
using Vellmarch.Skin.Land;

namespace Vellmarch.Art.Stories;

/// <summary>
/// Pictures for stories: the places behind those who speak. They look as the stages that are played there, so a map that changes
/// changes its picture, too.
/// </summary>
public static class StoryJobs
{
    private const int Width = 1280, Height = 720, Quality = 86;

    private static readonly SourceFolder Source = SourceFolder.Of("Art/Stories", "Art/World/Studio", "Skin/Land", "Skin/Solids");

    /// <param name="Name">The name by which scripts ask for it.</param>
    /// <param name="X">The cell in the middle of the picture.</param>
    /// <param name="Heading">Where the viewer looks, in degrees.</param>
    /// <param name="High">How many cells fit from top to bottom.</param>
    /// <param name="IsLit">Whether the lamps are lit; null for those of the stage.</param>
    private sealed record View(
        string Name, int Area, int Stage, float X, float Y, float Heading = -45, float High = 5.2f, float Tilt = 20, bool? IsLit = null);

    private static readonly View[] Views =
    [
        new("ridge_night", 0, 0, 3, 4, High: 4.4f), new("ridge_dark", 0, 0, 3, 4, High: 4.4f, IsLit: false),
        new("kettlefold_street", 1, 3, 4.5f, 6, High: 6, Heading: 45), new("terraces", 1, 2, 3.5f, 4),
        new("ovenrow", 1, 3, 4, 3, High: 3.8f), new("goat_gate", 1, 4, 4, 5), new("stair_night", 1, 5, 4.5f, 6),
        new("stair_lit", 1, 5, 4.5f, 6, IsLit: true), new("well_square", 1, 6, 3, 3),
        new("boardwalk", 2, 1, 4.5f, 4), new("fen_edge", 2, 1, 1.5f, 1.5f), new("spring", 2, 3, 5, 5),
        new("island_dusk", 2, 4, 5, 5), new("ferry", 2, 4, 5, 8), new("chapel_fen", 2, 5, 5.5f, 7), new("counting_house", 2, 6, 5.5f, 6),
        new("quarry", 3, 1, 4.5f, 5), new("pinned_village", 3, 4, 5, 5), new("tollgate", 3, 5, 6, 5), new("straight_road", 3, 6, 6, 5),
        new("treads", 4, 1, 5, 6), new("gorge", 4, 5, 6, 5.5f), new("summit", 4, 6, 6, 6), new("summit_lit", 4, 6, 6, 6, IsLit: true),
        new("hush_wood", 5, 1, 5, 6), new("long_evening", 5, 6, 6, 6),
        new("hill_queue", 6, 1, 6, 7), new("tide_office", 6, 2, 6.5f, 9), new("first_chapel", 6, 4, 5.5f, 6.5f),
        new("cliff_squares", 6, 5, 7, 7), new("rim_sunset", 6, 6, 6, 4), new("rim_lit", 6, 6, 6, 4, IsLit: true),
    ];

    /// <summary>The places where a company can live.</summary>
    private static readonly string[] Themes = ["Trivet", "Kettlefold", "NightMarket", "Rim"];

    public static IEnumerable<BakeJob> All =>
    [
        .. Views.Select(static view =>
        {
            JsonElement stage = FindStage(view);
            return Place(view.Name, () => Take(view, stage)) with { Recipe = view + stage.ToString() };
        }),
        .. Themes.Select(static theme =>
        {
            string drawn = File.ReadAllText(SourceFolder.Table($"Themes/{theme}.json"));
            return Place("theme_" + theme.ToLowerInvariant(), () => TakeTheme(drawn)) with { Recipe = drawn };
        }),
        Place("teapot_room", static () => PaintInn(isForgotten: false)),
        Place("cellar", static () => Paint(static canvas => new DuckCellar(canvas, new SKSize(Width, Height)).Paint())),
        Place("hush_inn", static () => PaintInn(isForgotten: true)),
    ];

    /// <summary>The company's home as seen on arrival.</summary>
    private static SKBitmap TakeTheme(string drawn)
    {
        const float High = 6.4f, Tilt = 16, Above = 0.9f;
        using JsonDocument theme = JsonDocument.Parse(drawn);
        JsonElement to = theme.RootElement.GetProperty("camera").GetProperty("to");
        Vector3 middle = new(to[0].GetSingle(), to[1].GetSingle() + Above, to[2].GetSingle());
        MapPlan plan = MapSketch.Read(theme.RootElement.GetProperty("region").GetString()!, Rows("heights"), Rows("things"));
        return LandStudio.Take(Landscape.Make(plan), Width / 2, Height / 2, new Sight(middle, 0, Tilt, High));

        string[] Rows(string name) => [.. theme.RootElement.GetProperty(name).EnumerateArray().Select(static row => row.GetString()!)];
    }

    private static BakeJob Place(string name, Func<SKBitmap> make) => new("eventbg", $"UI/BG/{name}.webp", Source, () =>
    {
        using SKBitmap picture = make();
        using SKData data = picture.Encode(SKEncodedImageFormat.Webp, Quality);
        return data.ToArray();
    });

    /// <summary>Paints the inn. The forgotten one in the Hush is its mirror image in the dark.</summary>
    private static SKBitmap PaintInn(bool isForgotten) => Paint(canvas =>
    {
        if (isForgotten)
            canvas.Scale(-1, 1, Width / 2f, 0);
        new InnRoom(canvas, new SKSize(Width, Height)).Paint();
        if (isForgotten)
        {
            using SKPaint dusk = new() { Color = new SKColor(0xFF6C78B4), BlendMode = SKBlendMode.Multiply };
            canvas.DrawRect(0, 0, Width, Height, dusk);
        }
    });

    private static SKBitmap Paint(Action<SKCanvas> paint)
    {
        SKBitmap picture = new(Width, Height);
        using SKCanvas canvas = new(picture);
        paint(canvas);
        return picture;
    }

    private static JsonElement FindStage(View view)
    {
        using JsonDocument stages = JsonDocument.Parse(File.ReadAllText(SourceFolder.Table($"StaticData/QuestData/{view.Area}.txt")));
        return stages.RootElement.EnumerateArray().First(stage => stage.GetProperty("id").GetInt32() == view.Stage).Clone();
    }

    private static SKBitmap Take(View view, JsonElement stage)
    {
        Region region = Region.Of(stage.GetProperty("theme").GetString()!);
        int[] things = Numbers("map_element");
        if (view.IsLit is { } isLit)
        {
            int lamp = (int)(isLit ? Thing.Milelamp : Thing.DarkMilelamp);
            things = [.. things.Select(thing => (Thing)thing is Thing.Milelamp or Thing.DarkMilelamp ? lamp : thing)];
        }

        MapPlan plan = new(region, stage.GetProperty("width").GetInt32(), stage.GetProperty("height").GetInt32(), Numbers("map"), things);
        Vector3 middle = new(view.X + 0.5f, plan.Height((int)view.X, (int)view.Y) + 0.3f, view.Y + 0.5f);
        return LandStudio.Take(Landscape.Make(plan), Width, Height, new Sight(middle, view.Heading, view.Tilt, view.High));

        int[] Numbers(string name) => [.. stage.GetProperty(name).EnumerateArray().Select(static number => number.GetInt32())];
    }
}
