using Vellmarch.Skin.Land;

namespace Vellmarch.Client.Lobby.Guilds;

/// <summary>The land around the guild's house. It fills up as buildings grow.</summary>
public static class GuildYard
{
    /// <summary>The buildings, with the cells below their signs.</summary>
    public static IEnumerable<DrawnMap.Place> Places =>
        DrawnMap.Find(Map.buildings, ClientData.Tables.World.Rows<GuildBuilding>().Select(static row => row.building_id).Distinct());

    private static DrawnMap Map => ClientData.Tables.World.Map(DrawnMap.GuildYard);

    /// <param name="levelOf">The level of each kind of building; 0 for an empty plot.</param>
    public static MapPlan Plan(Func<int, int> levelOf)
    {
        char[][] rows = [.. Map.things.Select(static row => row.ToCharArray())];
        foreach (DrawnMap.Place building in Map.buildings)
        {
            foreach (DrawnMap.Growth step in building.growth.Take(levelOf(building.id)))
                rows[rows.Length - 1 - step.z][step.x] = step.thing;
        }
        return MapSketch.Read(Map.region, Map.heights, [.. rows.Select(static row => new string(row))]);
    }

    /// <summary>Places units in the yard, as many as there are spots for.</summary>
    public static LandFigure[] Place(IEnumerable<int> units) =>
        [.. units.Zip(Map.spots, static (unit, spot) => new LandFigure(unit, spot.x, spot.z, spot.turn))];
}
