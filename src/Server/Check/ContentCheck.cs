using System.Collections;
using System.Text.Json;
using System.Text.Json.Serialization;
using Vellmarch.Shared;
using Vellmarch.Shared.Tables;
using Vellmarch.Shared.Tables.Battle;

namespace Vellmarch.Server.Check;

/// <summary>
/// Checks the world's tables for errors that would otherwise only appear during play: unknown keys, ids without a row, names without a
/// caption. At the end it lives a day in the world, which finds what no rule names.
/// </summary>
public sealed partial class ContentCheck
{
    private static readonly JsonSerializerOptions Strict = new(Json.Options)
    {
        UnmappedMemberHandling = JsonUnmappedMemberHandling.Disallow, RespectRequiredConstructorParameters = true,
    };

    /// <summary>Numbers without which the rules have an answer of their own.</summary>
    private static readonly ConstDesignTable.ConstID[] SpareConstants =
        [ConstDesignTable.ConstID.LegionAttackAnimationDelayTime, ConstDesignTable.ConstID.LegionSkipWithOutClient];

    private readonly string folder;
    private readonly ContentFolder content;
    private readonly WorldAssets assets;
    private readonly Dictionary<string, string> captions;
    private readonly List<string> faults = [];

    private readonly Table<SkillDataObject> skills;
    private readonly Table<PassiveSkill> passives;
    private readonly Table<Buff> buffs;
    private readonly Table<UnitDataObject> units;
    private readonly Table<ItemDataObject> items;
    private readonly Table<WeaponDesignData> weapons;
    private readonly Table<WeaponCostDesignData> costs;

    private ContentCheck(string folder)
    {
        this.folder = folder;
        content = new ContentFolder(folder) { Complain = faults.Add };
        assets = new WorldAssets(content);
        captions = Read<Dictionary<string, string>>("StaticData/TC.txt") ?? [];
        skills = Rows<SkillDataObject>("Skill.txt", static row => row.id);
        passives = Rows<PassiveSkill>("PassiveSkill.txt", static row => row.id);
        buffs = Rows<Buff>("Buff.txt", static row => row.id);
        units = Rows<UnitDataObject>("Unit.txt", static row => row.id);
        items = Rows<ItemDataObject>("Item.txt", static row => row.id);
        weapons = Rows<WeaponDesignData>("Weapon_C.json", static row => row.id);
        costs = Rows<WeaponCostDesignData>("WeaponConsume_C.json", static row => row.id);
    }

    /// <returns>The errors, one per line.</returns>
    public static IReadOnlyList<string> Run(string folder)
    {
        ContentCheck check = new(folder);
        foreach (Action part in (Action[])
            [
                check.CheckTables, check.CheckNames, check.CheckBattle, check.CheckPeople, check.CheckThings, check.CheckStages,
                check.CheckStories, check.CheckDialogs, check.CheckServer, check.CheckMaps, check.CheckEconomy, check.CheckPlaces,
                check.CheckWords, check.LiveADay,
            ])
            check.Attempt(part.Method.Name, part);
        return [.. check.faults.Distinct()];
    }

    /// <summary>Runs a part of the check. Where a slip breaks it, it is named, and all other parts go on.</summary>
    private void Attempt(string who, Action part)
    {
        try
        {
            part();
        }
        catch (Exception problem)
        {
            faults.Add($"{who}: {problem.Message}");
        }
    }

    /// <summary>Reads all tables, for keys and values that don't fit. Names missing tables, and files that nothing reads.</summary>
    private void CheckTables()
    {
        faults.AddRange(Files.Tables.MissingIn(content).Select(static path => $"{path} is missing or empty"));
        // What does not fit the encoding is read as this sign.
        faults.AddRange(content.Texts.Concat(News).Where(path => content.Read(path)!.Contains('\uFFFD'))
            .Select(static path => $"{path} is not saved as UTF-8: its dashes and accents are lost"));
        foreach (string path in content.Below("StaticData").Concat(content.Below("Server")))
        {
            if (Files.Tables.Kinds.TryGetValue(path, out Type? type))
                Read(path, type);
            else if (!Files.Tables.IsRead(path))
                faults.Add($"{path}: nothing reads this file");
        }
        ConstDesignData[] constants = Rows<ConstDesignData>("Constant_C.json", static row => row.id).Rows;
        if (constants.Length > 0)
            faults.AddRange(Enum.GetValues<ConstDesignTable.ConstID>().Except(SpareConstants)
                .Except(constants.Select(static row => (ConstDesignTable.ConstID)row.id))
                .Select(static id => $"Constant_C.json: the row {(int)id} is missing ({id})"));
    }

    private T? Read<T>(string path) where T : class => (T?)Read(path, typeof(T));

    private object? Read(string path, Type type)
    {
        if (content.Read(path) is not { } text)
        {
            // CheckTables names these tables, unless a world can do without them.
            if (!Files.Tables.Kinds.ContainsKey(path))
                faults.Add($"{path} is missing");
            return null;
        }
        try
        {
            object? table = JsonSerializer.Deserialize(text, type, Strict);
            if (table is IEnumerable rows && rows.Cast<object?>().Contains(null))
                faults.Add($"{path}: a row is null");
            return table;
        }
        catch (Exception problem) when (problem is JsonException or InvalidOperationException or FormatException)
        {
            faults.Add($"{path}: {Json.Tell(problem)}");
        }
        try
        {
            return JsonSerializer.Deserialize(text, type, Json.Options);
        }
        catch (Exception problem) when (problem is JsonException or InvalidOperationException or FormatException)
        {
            return null;
        }
    }

    /// <summary>Reads a table and checks that its ids are unique.</summary>
    private Table<T> Rows<T>(string path, Func<T, int> idOf) where T : class
    {
        Table<T> table = new(this, path, [.. (Read<T[]>("StaticData/" + path) ?? []).Where(static row => row is not null)], idOf);
        NeedsOnce(path, table.Rows.Select(idOf));
        return table;
    }

    /// <summary>Of several rows with the same id, only the first one counts. Whoever copies a row may forget to change it.</summary>
    private void NeedsOnce<T>(string who, IEnumerable<T> ids)
    {
        foreach (IGrouping<T, T> same in ids.GroupBy(static id => id).Where(static same => same.Count() > 1))
            faults.Add($"{who}: {same.Key} stands there {same.Count()} times");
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

        /// <summary>Names the first row that can never open. Those behind it wait with it.</summary>
        /// <param name="before">Returns the ids of the rows that have to be won before one.</param>
        public void NeedsWay(Func<T, IEnumerable<int>> before)
        {
            HashSet<int> open = [];
            for (int known = -1; known < open.Count;)
            {
                known = open.Count;
                open.UnionWith(rows.Where(row => before(row).All(open.Contains)).Select(idOf).ToArray());
            }
            if (Array.Find(rows, row => !open.Contains(idOf(row))) is { } row)
                check.faults.Add($"{Name(row)} never opens: it waits for itself, or for one that does so");
        }
    }
}
