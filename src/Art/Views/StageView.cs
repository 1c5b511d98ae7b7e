using System.Numerics;
using System.Text.Json;
using SkiaSharp;
using Vellmarch.Art.Baking;
using Vellmarch.Art.Darkroom;
using Vellmarch.Engine.World;
using Vellmarch.Skin.Land;
using Vellmarch.Skin.Solids;

namespace Vellmarch.Art.Views;

/// <summary>A place as it looks on the stage that is played there, so a map that changes changes its picture, too.</summary>
/// <param name="X">The cell in the middle of the picture.</param>
/// <param name="Heading">Where the viewer looks, in degrees.</param>
/// <param name="High">How many cells fit from top to bottom.</param>
/// <param name="IsLit">Whether the lamps are lit; null for those of the stage.</param>
internal sealed record StageView(
    int Area, int Stage, float X, float Y, float Heading = -45, float High = 5.2f, float Tilt = 20, bool? IsLit = null)
{
    /// <summary>What makes these pictures.</summary>
    public static readonly string[] Sources =
        ["Art/Views", "Art/Darkroom", "Skin/Land", "Skin/Solids", "Skin/Painting/Shapes.cs", "Skin/Painting/Brushes.cs"];

    private static readonly string[] Drawn = ["theme", "width", "height", "map", "map_element"];

    /// <summary>Another light than that of the stage.</summary>
    public Light? Light { get; init; }

    /// <summary>Things that the stage doesn't have.</summary>
    public Decoration[] Things { get; init; } = [];

    /// <summary>Beings who are there, in the space of the land.</summary>
    public Func<MapPlan, Solid>? Beings { get; init; }

    /// <summary>Everything that the picture depends on, apart from the code.</summary>
    public string MakeRecipe() => this + string.Join(' ', Drawn.Select(Find().GetProperty));

    /// <summary>The land of a stage, as its row in the table describes it.</summary>
    public static MapPlan Read(JsonElement stage, bool? isLit = null, Light? light = null, params Decoration[] more)
    {
        Region region = Region.Of(stage.GetProperty("theme").GetString()!);
        return new MapPlan(
            region with { Light = light ?? region.Light }, stage.GetProperty("width").GetInt32(), stage.GetProperty("height").GetInt32(),
            Numbers("map"), [.. Numbers("map_element").Select(thing => (int)Lamp((Thing)thing))],
            [.. more.Select(thing => thing with { Thing = Lamp(thing.Thing) })]);

        Thing Lamp(Thing thing) => isLit is null || thing is not (Thing.Milelamp or Thing.DarkMilelamp) ? thing
            : isLit.Value ? Thing.Milelamp : Thing.DarkMilelamp;

        int[] Numbers(string name) => [.. stage.GetProperty(name).EnumerateArray().Select(static number => number.GetInt32())];
    }

    public SKBitmap Take(int width, int height)
    {
        MapPlan plan = Read(Find(), IsLit, Light, Things);
        Landscape land = Landscape.Make(plan);
        if (Beings is not null)
            land.Firm.Add(Beings(plan));
        Vector3 middle = new(X + 0.5f, plan.Height((int)X, (int)Y) + 0.3f, Y + 0.5f);
        return LandStudio.Take(land, width, height, new Sight(middle, Heading, Tilt, High));
    }

    private JsonElement Find() => SourceFolder.ReadTable($"StaticData/QuestData/{Area}.txt").EnumerateArray()
        .First(stage => stage.GetProperty("id").GetInt32() == Stage);
}
