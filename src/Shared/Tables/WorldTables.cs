using System.Collections.Concurrent;
using System.Runtime.CompilerServices;
using System.Text.Json;
using Vellmarch.Shared.Tables.Battle;

namespace Vellmarch.Shared.Tables;

/// <summary>
/// The world's tables, each read when it is first asked for. Pages, server and battles all read them here:
/// <c>Rows&lt;GuildBuilding&gt;()</c>, <c>Find&lt;ItemDataObject&gt;(id)</c>, <c>One&lt;KnightsGuildSetting&gt;()</c>.
/// </summary>
/// <param name="read">Returns the text of a file below StaticData; null or empty when there is none.</param>
/// <param name="complain">Receives a message about each table that cannot be read. Such tables count as missing.</param>
public sealed class WorldTables(Func<string, string?> read, Action<string>? complain = null)
{
    private readonly ConcurrentDictionary<(string File, Type Type), Lazy<object?>> tables = new();

    /// <summary>What follows from several tables, by the name of its property.</summary>
    private readonly ConcurrentDictionary<string, Lazy<object>> derived = new();

    /// <summary>Returns the names that players read, by caption key.</summary>
    public Func<string, string>? Caption { get; init; }

    /// <summary>Receives messages about faulty rows of battles, which are left out.</summary>
    public Action<string>? Warn { get; init; }

    /// <summary>The skills, passive skills, buffs and zones of battles.</summary>
    public BattleTables Battle => Derive(static world => new BattleTables(
        world.Rows<SkillDataObject>(), world.Rows<PassiveSkill>(), world.Rows<Buff>(), world.Rows<PlaceZoneBuff>(),
        world.One<SkillLevelInfoObj[]>("SkillLevelInfo.txt"), world.Caption, world.Warn));

    /// <summary>The strength of advantages in battle.</summary>
    public BattleRates BattleRates => Derive(static world => new BattleRates(world.One<Dictionary<string, int>>("BattleRate.txt")));

    /// <summary>The constants behind derived values, with the world's changes.</summary>
    public RuleConstants RuleConstants =>
        Derive(static world => new RuleConstants(world.One<Dictionary<string, string>>("RuleConfig.txt")));

    /// <summary>The experience at which the levels of units begin.</summary>
    public ExperienceTable UnitExperience =>
        Derive(static world => ExperienceTable.OfUnits(world.One<LevelInfoObject[]>("LevelInfo.txt") ?? []));

    public ExperienceTable SkillExperience =>
        Derive(static world => ExperienceTable.OfSkills(world.One<SkillLevelInfoObj[]>("SkillLevelInfo.txt") ?? []));

    /// <summary>The rows of a type; none where the table is missing.</summary>
    /// <param name="file">Optional: the usual file of the type.</param>
    public RowList<T> Rows<T>(string? file = null) where T : class =>
        Get(file ?? TableFiles.FileOf<T>(), ParseRows<T>) ?? new RowList<T>([], null);

    /// <summary>A table that is a single record; null where it is missing.</summary>
    /// <param name="file">Optional: the usual file of the type.</param>
    public T? One<T>(string? file = null) where T : class => Get<T>(file ?? TableFiles.FileOf<T>());

    /// <summary>A map by its name.</summary>
    public DrawnMap Map(string name) => One<DrawnMap>(DrawnMap.FileOf(name)) ?? new DrawnMap();

    /// <summary>A row by its id.</summary>
    public T? Find<T>(int id) where T : class => Rows<T>().Find(id);

    /// <summary>Reads a record that the caller may change, and that is therefore not kept; null where it is missing.</summary>
    public T? Read<T>(string file) where T : class => TryRead(file, TableFiles.ParserOf<T>());

    /// <summary>Reads a table of rows again at once.</summary>
    /// <exception cref="InvalidDataException">The table is missing or unreadable.</exception>
    public void LoadRows<T>(string? file = null) where T : class => Load(file ?? TableFiles.FileOf<T>(), ParseRows<T>);

    /// <summary>Reads a single record again at once.</summary>
    /// <exception cref="InvalidDataException">The table is missing or unreadable.</exception>
    public void Load<T>(string? file = null) where T : class => Load(file ?? TableFiles.FileOf<T>(), TableFiles.ParserOf<T>());

    /// <summary>Forgets all tables, so that each is read again on next use.</summary>
    public void Clear()
    {
        tables.Clear();
        derived.Clear();
    }

    private static RowList<T> ParseRows<T>(string text) where T : class => new(Json.Read<T[]>(text) ?? [], TableFiles.IdOf<T>());

    private T? Get<T>(string file, Func<string, T?>? parse = null) where T : class =>
        (T?)(tables.TryGetValue((file, typeof(T)), out Lazy<object?>? known) ? known : Add(file, parse ?? TableFiles.ParserOf<T>())).Value;

    private Lazy<object?> Add<T>(string file, Func<string, T?> parse) where T : class =>
        // A file that another program holds for a moment is read again the next time.
        tables.GetOrAdd((file, typeof(T)), new Lazy<object?>(() => TryRead(file, parse), LazyThreadSafetyMode.PublicationOnly));

    private T? TryRead<T>(string file, Func<string, T?> parse) where T : class
    {
        try
        {
            return read(file) is { Length: > 0 } text ? Parse(file, text, parse) : null;
        }
        catch (InvalidDataException problem)
        {
            complain?.Invoke(problem.Message);
            return null;
        }
    }

    private void Load<T>(string file, Func<string, T?> parse) where T : class
    {
        T table = read(file) is { Length: > 0 } text ? Parse(file, text, parse) : throw Unreadable(file, "it is missing");
        tables[(file, typeof(T))] = new Lazy<object?>(table);
        derived.Clear();
    }

    private static T Parse<T>(string file, string text, Func<string, T?> parse) where T : class
    {
        try
        {
            return parse(text) ?? throw Unreadable(file, "it is null");
        }
        catch (Exception problem) when (problem is JsonException or InvalidOperationException or NotSupportedException or FormatException)
        {
            throw Unreadable(file, problem.Message);
        }
    }

    private T Derive<T>(Func<WorldTables, T> make, [CallerMemberName] string name = "") where T : class =>
        (T)(derived.TryGetValue(name, out Lazy<object>? known) ? known : AddDerived(name, make)).Value;

    private Lazy<object> AddDerived(string name, Func<WorldTables, object> make) =>
        derived.GetOrAdd(name, new Lazy<object>(() => make(this), LazyThreadSafetyMode.PublicationOnly));

    private static InvalidDataException Unreadable(string file, string problem) =>
        new($"The table StaticData/{file} cannot be read: {problem}");
}
