using System.Text.Json.Serialization;

namespace Vellmarch.Shared.Tables;

public sealed partial class QuestObject
{
    /// <summary>Whether units of the player's team take part.</summary>
    [JsonIgnore]
    public bool hasTeammate => HasAlly(UnitSlot.TeamMember);

    /// <summary>The number of places for the player's team on the field.</summary>
    [JsonIgnore]
    public int PlacesForTeam => allies?.Count(static slot => slot.id == UnitSlot.TeamMember) ?? 0;

    /// <summary>What each of the units that take part in a quick clear learns. As in a battle, those without a place don't count.</summary>
    public int QuickLesson(int difficulty, IEnumerable<int> units) =>
        exps.At(difficulty) / Math.Max(1, units.Distinct().Take(PlacesForTeam).Count());

    /// <summary>Whether the world does not show the stage yet.</summary>
    [JsonIgnore]
    public bool IsHidden => forceSwitch == -1;

    /// <summary>Whether there is a place for a friend's unit.</summary>
    [JsonIgnore]
    public bool hasG => HasAlly(UnitSlot.Friend);

    /// <summary>The height of the ground; the lowest number outside of the map.</summary>
    [FixedName]
    public float GetRawHeight(int x, int y)
    {
        int place = y + x * height;
        return x >= 0 && x < width && y >= 0 && y < height && place < map?.Length ? (map[place] + 1) * 0.5f : float.MinValue;
    }

    /// <summary>The table of an area's stages, below StaticData.</summary>
    public static string FileOf(int area) => $"QuestData/{area}.txt";

    /// <summary>The play log that counts how often a stage was cleared without a battle.</summary>
    public static string QuickClearKey(int area, int stage) => $"mopup_{area}_{stage}";

    private bool HasAlly(int id) => allies is not null && Array.Exists(allies, slot => slot.id == id);
}
