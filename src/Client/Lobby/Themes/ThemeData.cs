using Vellmarch.Shared;
using Vellmarch.Skin.Land;

namespace Vellmarch.Client.Lobby.Themes;

/// <summary>A theme of the lobby, drawn as a small map: the first row lies farthest away.</summary>
public sealed class ThemeData
{
    public string region = "Village";

    /// <summary>
    /// The heights of the ground as digits: 0 is a gap, 1 the ground, each further number a step up. Anything else is empty.
    /// </summary>
    public string[] heights = [];

    public string[] things = [];

    /// <summary>What stands in this place only.</summary>
    public Building[] buildings = [];

    /// <summary>The spots for units, with their directions.</summary>
    public DrawnMap.Spot[] spots = [];

    public View camera = new();

    /// <summary>The size of the picture in which pages show the theme.</summary>
    public int[] picture = [900, 380];

    public sealed class Building
    {
        public string name = "";
        public float x;
        public float z;
        public float turn;
        public float size = 1;
    }

    public sealed class View
    {
        public float[] from = [0, 4, -12];
        public float[] to = [0, 1, 0];
        public float angle = 22;

        /// <summary>How far the camera swings to either side while the player does nothing.</summary>
        public float sway = 0.25f;

        /// <summary>The area in which the player can move the camera, on x and z, in themes that allow it.</summary>
        public float[] least = [], most = [];

        public (Vector2 Least, Vector2 Most) Reach =>
            (least, most) is ([var left, var near], [var right, var far]) ? (new Vector2(left, near), new Vector2(right, far)) : default;
    }

    /// <summary>Reads a theme; one that cannot be read becomes an empty meadow.</summary>
    public static ThemeData Read(ContentFolder content, string file)
    {
        if (Json.TryRead(content.Read(file), out ThemeData? data, out string problem) && data.heights.Length > 0)
            return data;
        Log.Error($"The theme '{file}' cannot be read: {problem}");
        return new ThemeData
        {
            heights = [.. Enumerable.Repeat(new string('1', 9), 6)], camera = new View { from = [4, 4, -10], to = [4, 1, 3] },
        };
    }

    public MapPlan ToPlan() => MapSketch.Read(region, heights, things);

    /// <summary>Makes the landscape, with the theme's own buildings on it.</summary>
    public Landscape ToLand(MapPlan plan)
    {
        Landscape land = Landscape.Make(plan);
        foreach (Building place in buildings)
        {
            if (InnYard.Make(place.name, plan.Region) is { } building)
                land.Firm.Add(building.Scale(place.size).Turn(0, place.turn, 0).Move(Foot(place.x, place.z, plan) - Landscape.Corner));
            else
                Log.Error($"There is no building '{place.name}'.");
        }
        return land;
    }

    /// <summary>The signs of the theme's own buildings, in the scene.</summary>
    public IEnumerable<Vector3> SignsOn(MapPlan plan)
    {
        foreach (Building place in buildings)
        {
            if (InnYard.SignOf(place.name) is { } sign)
                yield return Foot(place.x, place.z, plan) + Vector3.Transform(sign * place.size, Angles.FromDegrees(0, place.turn, 0));
        }
    }

    /// <summary>The point on the ground, in the scene.</summary>
    public static Vector3 Foot(float x, float z, MapPlan plan) => new(x, plan.Height((int)MathF.Round(x), (int)MathF.Round(z)), z);

    public static Vector3 Place(float[] numbers) => numbers is [var x, var y, var z] ? new Vector3(x, y, z) : Vector3.Zero;
}
