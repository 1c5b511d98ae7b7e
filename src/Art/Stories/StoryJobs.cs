using System.Numerics;
using System.Text.Json;
using SkiaSharp;
using Vellmarch.Art.Baking;
using Vellmarch.Art.Darkroom;
using Vellmarch.Art.Views;
using Vellmarch.Art.World.Creatures;
using Vellmarch.Engine.World;
using Vellmarch.Skin.Land;
using Vellmarch.Skin.Painting;

namespace Vellmarch.Art.Stories;

/// <summary>
/// Pictures for stories: the places behind those who speak. They look as the stages that are played there, so a map that changes
/// changes its picture, too.
/// </summary>
public static class StoryJobs
{
    private const int Width = 1280, Height = 720, Quality = 86;

    /// <summary>Where things float.</summary>
    private const float OnWater = 0.72f;

    private static readonly SourceFolder Source = SourceFolder.Behind([], "Art/Stories"),
        Deserted = SourceFolder.Behind(["Art/Stories/StoryJobs.cs"], "Art/Views");

    // Places that change while a story is told there.
    private static readonly StageView Ridge = new(0, 0, 3, 4, High: 4.4f), Street = new(1, 3, 4.5f, 6, High: 6, Heading: 45),
        GoatGate = new(1, 4, 4, 5), Stair = new(1, 5, 4.5f, 6), FenEdge = new(2, 1, 1.5f, 1.5f), Spring = new(2, 3, 5, 5),
        Boardwalk = new(2, 1, 4.5f, 4) { Things = [new(Thing.DarkMilelamp, 5, 2)] },
        Island = new(2, 4, 5, 5) { Things = [new(Thing.DarkMilelamp, 5, 5)], Light = Light.Night },
        Tollgate = new(3, 5, 6, 5), Gorge = new(4, 5, 6, 5.5f), Summit = new(4, 6, 6, 6), Rim = new(6, 6, 6, 4);

    /// <summary>
    /// The places of the story, by the names by which scripts ask for them. Pictures of the same place begin with the same word: the game
    /// shows them as a change in it.
    /// </summary>
    private static readonly Dictionary<string, StageView> Views = new()
    {
        ["ridge_night"] = Ridge, ["ridge_dark"] = Ridge with { IsLit = false },
        ["ridge_goat"] = Ridge with { Beings = Bystanders.One(Goat.Make, 3.2f, 3.5f, 80) },
        ["kettlefold_street"] = Street, ["post_office"] = Street with { Beings = Bystanders.One(Bystanders.Hill, 3.5f, 4, 45, 0.85f) },
        ["terraces"] = new(1, 2, 3.5f, 4), ["ovenrow"] = new(1, 3, 4, 3, High: 3.8f),
        ["goat_gate"] = GoatGate with
        {
            Beings = Bystanders.Queue(Goat.Make, 0.64f, new(2.5f, 9.9f), new(2.5f, 5.5f), new(6.5f, 5.5f), new(6.5f, 9.9f)),
        },
        ["stair_night"] = Stair, ["stair_lit"] = Stair with { IsLit = true }, ["well_square"] = new(1, 6, 3, 3),
        ["fen_edge"] = FenEdge, ["fen_night"] = FenEdge with { Light = Light.Night },
        ["boardwalk"] = Boardwalk, ["boardwalk_lit"] = Boardwalk with { IsLit = true },
        ["signpost"] = new(2, 1, 9, 4, High: 2.8f) { Things = [new(Thing.Signpost, 9, 4, 45, OnWater)] },
        ["spring"] = Spring, ["spring_pin"] = Spring with { Things = [new(Thing.Pin, 4, 5)] },
        ["island_dusk"] = Island, ["island_lit"] = Island with { IsLit = true },
        ["ferry"] = new(2, 4, 6, 9, High: 3.2f) { Things = [new(Thing.Boat, 6, 9, 60, OnWater)], Light = Light.Night },
        ["chapel_fen"] = new(2, 5, 5.5f, 7) { Things = [new(Thing.Arch, 5, 7, 90)] }, ["counting_house"] = new(2, 6, 5.5f, 6),
        ["quarry"] = new(3, 1, 4.5f, 5), ["clock_street"] = new(3, 3, 5, 6, High: 6.5f),
        ["pinned_village"] = new(3, 4, 5, 5) { Things = [new(Thing.Table, 5, 5)] }, ["straight_road"] = new(3, 6, 6, 5),
        ["tollgate"] = Tollgate with { Things = [new(Thing.Fence, 5, 5, 90), new(Thing.Fence, 6, 5, 90), new(Thing.Fence, 7, 5, 90)] },
        ["tollgate_open"] = Tollgate with { Things = [new(Thing.Fence, 5, 5), new(Thing.Fence, 7, 5)] },
        ["treads"] = new(4, 1, 5, 6), ["washing"] = new(4, 3, 5, 5),
        ["ledge"] = new(4, 4, 5, 10, High: 3.2f)
        {
            Things = [new(Thing.Cart, 4, 10, 90)], Beings = Bystanders.One(Goat.Make, 5.5f, 10.5f, 170),
        },
        ["gorge"] = Gorge, ["gorge_night"] = Gorge with { Light = Light.Night },
        ["summit"] = Summit, ["summit_lit"] = Summit with { IsLit = true },
        ["hush_wood"] = new(5, 1, 5, 6),
        ["last_door"] = new(5, 1, 4, 10, High: 2.1f) { Light = Light.Night with { ToSun = Vector3.Normalize(new(0.8f, 1, -0.8f)) } },
        ["supper_table"] = new(5, 2, 6, 6, High: 4.2f), ["wall_gap"] = new(5, 3, 6, 6, High: 6), ["long_evening"] = new(5, 6, 6, 6),
        ["hill_queue"] = new(6, 1, 6, 7, High: 8)
        {
            Beings = Bystanders.Queue(Bystanders.Hill, 2.6f, new(6.5f, 13.9f), new(6.5f, 0)),
        },
        ["tide_office"] = new(6, 2, 6.5f, 9), ["causeway"] = new(6, 3, 6, 4, High: 6.5f), ["first_chapel"] = new(6, 4, 5.5f, 6.5f),
        ["cliff_squares"] = new(6, 5, 7, 7), ["rim_sunset"] = Rim, ["rim_lit"] = Rim with { IsLit = true },
        ["ford"] = new(2044, 2, 5, 6, High: 6.5f), ["two_villages"] = new(2044, 3, 5, 6, High: 7.5f),
    };

    /// <summary>The places where a company can live.</summary>
    private static readonly string[] Themes = ["Trivet", "Kettlefold", "NightMarket", "Rim"];

    public static IEnumerable<BakeJob> All =>
    [
        .. Views.Select(static view => Place(view.Key, () => view.Value.Take(Width, Height)) with
        {
            // A changed creature must not renew all places where there is none.
            Source = view.Value.Beings is null ? Deserted : Source, Recipe = view.Value.MakeRecipe(),
        }),
        .. Themes.Select(static theme =>
        {
            string drawn = File.ReadAllText(SourceFolder.Table($"Themes/{theme}.json"));
            return Place("theme_" + theme.ToLowerInvariant(), () => TakeTheme(drawn)) with { Recipe = drawn };
        }),
        Place("goat_fog", static () => InFog(GoatGate)) with { Recipe = GoatGate.MakeRecipe() },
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
        return LandStudio.Take(Landscape.Make(plan), Width, Height, new Sight(middle, 0, Tilt, High));

        string[] Rows(string name) => [.. theme.RootElement.GetProperty(name).EnumerateArray().Select(static row => row.GetString()!)];
    }

    private static BakeJob Place(string name, Func<SKBitmap> make) => new("eventbg", $"UI/BG/{name}.webp", Source, () =>
    {
        using SKBitmap picture = make();
        using SKData data = picture.Encode(SKEncodedImageFormat.Webp, Quality);
        return data.ToArray();
    });

    /// <summary>Only what is near can be made out.</summary>
    private static SKBitmap InFog(StageView view)
    {
        SKBitmap picture = view.Take(Width, Height);
        using SKCanvas canvas = new(picture);
        using SKPath all = Shapes.Round(SKRect.Create(Width, Height), 0);
        canvas.Fill(all, new SKColor(0xFFE9EEF0), new SKColor(0xB4E9EEF0));
        return picture;
    }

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
