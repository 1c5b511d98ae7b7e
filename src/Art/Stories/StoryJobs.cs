using System.Numerics;
using System.Text.Json;
using SkiaSharp;
using Vellmarch.Art.Baking;
using Vellmarch.Art.Darkroom;
using Vellmarch.Art.Views;
using Vellmarch.Skin.Land;

namespace Vellmarch.Art.Stories;

/// <summary>
/// Pictures for stories: the places behind those who speak. They look as the stages that are played there, so a map that changes
/// changes its picture, too.
/// </summary>
public static class StoryJobs
{
    private const int Width = 1280, Height = 720, Quality = 86;

    private static readonly SourceFolder Source = SourceFolder.OfPictures(["Art/Stories", "Skin/Scenery", .. StageView.Sources]);

    /// <summary>The places of the story, by the names by which scripts ask for them.</summary>
    private static readonly Dictionary<string, StageView> Views = new()
    {
        ["ridge_night"] = new(0, 0, 3, 4, High: 4.4f), ["ridge_dark"] = new(0, 0, 3, 4, High: 4.4f, IsLit: false),
        ["kettlefold_street"] = new(1, 3, 4.5f, 6, High: 6, Heading: 45), ["terraces"] = new(1, 2, 3.5f, 4),
        ["ovenrow"] = new(1, 3, 4, 3, High: 3.8f), ["goat_gate"] = new(1, 4, 4, 5), ["stair_night"] = new(1, 5, 4.5f, 6),
        ["stair_lit"] = new(1, 5, 4.5f, 6, IsLit: true), ["well_square"] = new(1, 6, 3, 3),
        ["boardwalk"] = new(2, 1, 4.5f, 4), ["fen_edge"] = new(2, 1, 1.5f, 1.5f), ["spring"] = new(2, 3, 5, 5),
        ["island_dusk"] = new(2, 4, 5, 5), ["ferry"] = new(2, 4, 5, 8), ["chapel_fen"] = new(2, 5, 5.5f, 7),
        ["counting_house"] = new(2, 6, 5.5f, 6),
        ["quarry"] = new(3, 1, 4.5f, 5), ["pinned_village"] = new(3, 4, 5, 5), ["tollgate"] = new(3, 5, 6, 5),
        ["straight_road"] = new(3, 6, 6, 5),
        ["treads"] = new(4, 1, 5, 6), ["gorge"] = new(4, 5, 6, 5.5f), ["summit"] = new(4, 6, 6, 6),
        ["summit_lit"] = new(4, 6, 6, 6, IsLit: true),
        ["hush_wood"] = new(5, 1, 5, 6), ["long_evening"] = new(5, 6, 6, 6),
        ["hill_queue"] = new(6, 1, 6, 7), ["tide_office"] = new(6, 2, 6.5f, 9), ["first_chapel"] = new(6, 4, 5.5f, 6.5f),
        ["cliff_squares"] = new(6, 5, 7, 7), ["rim_sunset"] = new(6, 6, 6, 4), ["rim_lit"] = new(6, 6, 6, 4, IsLit: true),
    };

    /// <summary>The places where a company can live.</summary>
    private static readonly string[] Themes = ["Trivet", "Kettlefold", "NightMarket", "Rim"];

    public static IEnumerable<BakeJob> All =>
    [
        .. Views.Select(static view => Place(view.Key, () => view.Value.Take(Width, Height)) with { Recipe = view.Value.MakeRecipe() }),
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
}
