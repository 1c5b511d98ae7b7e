using Vellmarch.Shared.Tables;

namespace Vellmarch.Server.Check;

/// <summary>Checks that stages and buildings have a place on the maps from which players choose them.</summary>
public sealed partial class ContentCheck
{
    private void CheckMaps()
    {
        foreach (string file in content.Below("StaticData/Maps"))
            Read<DrawnMap>(file);
        int[] guild = [.. Rows<GuildBuilding>("GuildBuilding.json.txt", static row => row.id).Rows.Select(static row => row.building_id)];
        NeedsPlaces("GuildBuilding.json.txt", DrawnMap.GuildYard, "building", static map => map.buildings, guild);
        Table<LegionBuildingDataObject> works = Rows<LegionBuildingDataObject>("LegionBuilding.txt", static row => row.id);
        foreach (LegionMissionDataObject war in Read<LegionMissionDataObject[]>("Server/LegionMissions.json") ?? [])
        {
            if (war.type != LegionMissionType.War)
                continue;
            string who = $"LegionMissions.json {war.id}";
            NeedsPlaces(who, war.mapPrefab, "stage", static map => map.strongholds, stagesOfAreas.GetValueOrDefault(war.areaID) ?? []);
            NeedsPlaces(who, war.mapPrefab, "building", static map => map.buildings, works.Rows.Select(static row => row.building_id));
        }
    }

    private void NeedsPlaces(string who, string? name, string what, Func<DrawnMap, DrawnMap.Place[]> placesOf, IEnumerable<int> ids)
    {
        string file = "StaticData/" + DrawnMap.FileOf(name ?? "");
        if (Read<DrawnMap>(file) is not { } map)
            return;
        foreach (int id in ids.Distinct())
        {
            if (!Array.Exists(placesOf(map), place => place.id == id && map.HasGround(place)))
                faults.Add($"{who}: the {what} {id} has no place on {file}");
        }
    }
}
