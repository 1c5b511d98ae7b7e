/*
 * Finds the content folder once and reads its JSON tables into one shared BattleTables, whose
 * warnings collect in Complaints for a test to check.
 */
using Vellmarch.Shared;
using Vellmarch.Shared.Tables;
using Vellmarch.Shared.Tables.Battle;

namespace Vellmarch.Tests.Client.Battle.Rules;

/// <summary>The world's own tables, read from the repository.</summary>
internal static class Content
{
    /// <summary>
    /// Static initialisers run from top to bottom, and Tables needs both this folder and the
    /// Complaints list, so both must stay above it.
    /// </summary>
    private static readonly string Folder = FindFolder();

    public static List<string> Complaints { get; } = [];

    public static BattleTables Tables { get; } = new(
        Read<SkillDataObject>("Skill"),
        Read<PassiveSkill>("PassiveSkill"),
        Read<Buff>("Buff"),
        Read<PlaceZoneBuff>("ZoneBuff"),
        Read<SkillLevelInfoObj>("SkillLevelInfo"),
        warn: Complaints.Add);

    public static T[] Read<T>(string table) => Json.Read<T[]>(File.ReadAllText(Path.Combine(Folder, table + ".txt")))!;

    private static string FindFolder()
    {
        var folder = AppContext.BaseDirectory;
        // Climbs from the folder of the running program; at the root GetDirectoryName gives null,
        // which ends the search with an exception.
        while (!Directory.Exists(Path.Combine(folder, "content", "StaticData")))
            folder = Path.GetDirectoryName(folder) ?? throw new DirectoryNotFoundException("content/StaticData");
        return Path.Combine(folder, "content", "StaticData");
    }
}
