/*
 * Loads the world's battle tables from the repository once, when a test first touches the class,
 * so that all tests share the same rows.
 */
using Vellmarch.Shared.Tables.Battle;

namespace Vellmarch.Tests.Battle.Rules;

/// <summary>The world's own tables, read from the repository.</summary>
internal static class Content
{
    /// <summary>The folder of the repository.</summary>
    public static string Root { get; } = FindRoot();

    /// <summary>
    /// Static initializers run in textual order: Tables needs both Root and this list, so it has to
    /// stay below them.
    /// </summary>
    public static List<string> Complaints { get; } = [];

    public static BattleTables Tables { get; } = new(
        Read<SkillDataObject>("Skill"),
        Read<PassiveSkill>("PassiveSkill"),
        Read<Buff>("Buff"),
        Read<PlaceZoneBuff>("ZoneBuff"),
        Read<SkillLevelInfoObj>("SkillLevelInfo"),
        warn: Complaints.Add);

    public static T[] Read<T>(string table) =>
        Json.Read<T[]>(File.ReadAllText(Path.Combine(Root, "content", "StaticData", table + ".txt")))!;

    private static string FindRoot()
    {
        string folder = AppContext.BaseDirectory;
        // Climbs one folder at a time until the solution file is found; above the root,
        // GetDirectoryName gives null and the search throws.
        while (!File.Exists(Path.Combine(folder, "Vellmarch.slnx")))
            folder = Path.GetDirectoryName(folder) ?? throw new DirectoryNotFoundException("the repository");
        return folder;
    }
}
