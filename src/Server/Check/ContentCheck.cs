using System.Text.Json;
using System.Text.Json.Serialization;
using Vellmarch.Shared;

namespace Vellmarch.Server.Check;

/// <summary>
/// Checks the world's tables for errors that would otherwise only appear during play: unknown keys, ids without a row, names without a
/// caption.
/// </summary>
public sealed partial class ContentCheck
{
    private static readonly JsonSerializerOptions Strict =
        new(Json.Options) { UnmappedMemberHandling = JsonUnmappedMemberHandling.Disallow };

    private readonly ContentFolder content;
    private readonly Dictionary<string, string> captions;
    private readonly List<string> faults = [];

    private ContentCheck(ContentFolder content)
    {
        this.content = content;
        captions = Read<Dictionary<string, string>>("StaticData/TC.txt") ?? [];
    }

    /// <returns>The errors, one per line.</returns>
    public static IReadOnlyList<string> Run(string folder)
    {
        ContentCheck check = new(new ContentFolder(folder));
        check.CheckBattle();
        check.CheckPeople();
        check.CheckThings();
        check.CheckStages();
        check.CheckStories();
        check.CheckDialogs();
        check.CheckGoods();
        check.CheckServer();
        check.CheckEconomy();
        check.CheckPlaces();
        check.CheckWords();
        return [.. check.faults.Distinct()];
    }

    private T? Read<T>(string path) where T : class
    {
        if (content.Read(path) is not { } text)
        {
            faults.Add($"{path} is missing");
            return null;
        }
        try
        {
            return JsonSerializer.Deserialize<T>(text, Strict);
        }
        catch (JsonException problem)
        {
            faults.Add($"{path}: {problem.Message}");
            return Json.TryRead(text, out T? table) ? table : null;
        }
    }

    /// <summary>Reads a table and checks that its ids are unique.</summary>
    private Table<T> Rows<T>(string path, Func<T, int> idOf) where T : class
    {
        Table<T> table = new(this, path, Read<T[]>("StaticData/" + path) ?? [], idOf);
        foreach (IGrouping<int, T> same in table.Rows.GroupBy(idOf).Where(same => same.Count() > 1))
            faults.Add($"{path}: {same.Key} stands there {same.Count()} times");
        return table;
    }

    private void NeedsCaption(string who, string key)
    {
        if (!captions.TryGetValue(key, out string? text) || text == "")
            faults.Add($"{who} has no caption '{key}'");
    }

    private sealed class Table<T>(ContentCheck check, string path, T[] rows, Func<T, int> idOf)
    {
        private readonly HashSet<int> ids = [.. rows.Select(idOf)];

        public T[] Rows => rows;

        public string Name(T row) => $"{path} {idOf(row)}";

        public bool Has(int id) => ids.Contains(id);

        /// <summary>Checks that a reference from another row exists. Ids below <paramref name="least"/> mean "none".</summary>
        public void Needs(string who, string what, int id, int least = 0)
        {
            if (id >= least && !ids.Contains(id))
                check.faults.Add($"{who}: {what} {id} is not in {path}");
        }

        public void Needs(string who, string what, IEnumerable<int>? ids, int least = 0)
        {
            foreach (int id in ids ?? [])
                Needs(who, what, id, least);
        }
    }
}
