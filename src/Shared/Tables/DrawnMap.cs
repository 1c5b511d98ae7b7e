namespace Vellmarch.Shared.Tables;

/// <summary>
/// Land with places that players choose from, in StaticData/Maps. It is drawn with letters, as the themes of the lobby are: the first row
/// lies farthest away. A map that is missing is a meadow.
/// </summary>
public sealed class DrawnMap
{
    /// <summary>The folder of all maps, below StaticData.</summary>
    public const string Folder = "Maps/";

    public const string GuildYard = "GuildYard", Castles = "Castles";

    public string region { get; set; } = "Village";

    /// <summary>The heights of the ground as digits: 0 is a gap, 1 the ground, each further number a step up.</summary>
    public string[] heights { get; set; } = [.. Enumerable.Repeat(new string('1', 24), 13)];

    public string[] things { get; set; } = [];

    /// <summary>The strongholds of a war, by the numbers of their stages.</summary>
    public Place[] strongholds { get; set; } = [];

    /// <summary>The buildings of a war or a guild, by their kinds.</summary>
    public Place[] buildings { get; set; } = [];

    /// <summary>Where people stand.</summary>
    public Spot[] spots { get; set; } = [];

    public static string FileOf(string name) => $"{Folder}{name}.json";

    /// <summary>Finds places by their numbers. Those that the map doesn't name lie in a row at its near edge, so that players see
    /// them.</summary>
    public static IEnumerable<Place> Find(Place[] places, IEnumerable<int> ids) =>
        ids.Select((id, i) => Array.Find(places, place => place.id == id) ?? new Place { id = id, x = 2 * i });

    public bool HasGround(Place place) =>
        heights.ElementAtOrDefault(heights.Length - 1 - place.z)?.ElementAtOrDefault(place.x) is >= '1' and <= '9';

    /// <summary>A cell, counted from the left and from the near edge.</summary>
    public sealed class Place
    {
        public int id { get; set; }
        public int x { get; set; }
        public int z { get; set; }
        public string icon { get; set; } = "Hammer";

        /// <summary>What each level of the building adds to the land.</summary>
        public Growth[] growth { get; set; } = [];
    }

    public sealed class Growth
    {
        public char thing { get; set; }
        public int x { get; set; }
        public int z { get; set; }
    }

    public sealed class Spot
    {
        public float x { get; set; }
        public float z { get; set; }
        public float turn { get; set; } = 180;
    }
}
