using System.Text.Json;
using Vellmarch.Shared;
using Vellmarch.Shared.Tables;

namespace Vellmarch.Server.Files;

/// <summary>The world's tables for the server's own rules, each read on first use.</summary>
public sealed partial class Tables
{
    /// <summary>The house rules, which are plain text.</summary>
    private const string Treaty = "StaticData/UserTreaty.txt";

    /// <summary>Texts below StaticData that are no tables of one kind, or are read where their kind is checked.</summary>
    private static readonly string[] Further =
        ["StaticData/QuestData/", "StaticData/Maps/", "StaticData/Talent/", "StaticData/TipsDialog/",
            ContentFolder.LanguageFile, Treaty, "StaticData/GenerateNameList.txt"];

    /// <summary>Tables that a world can do without, or that the server writes.</summary>
    private static readonly string[] Spare =
        ["StaticData/DevotionLetters.json", "StaticData/GVGPageSettings.txt", "StaticData/LegionMission.txt",
            "StaticData/" + WorldTexts.FileName, "Server/Activities.json", "Server/GiftCodes.json", "Server/LoginCampaigns.json",
            "Server/Notices.json", "Server/Words.json"];

    /// <summary>Tables without whose rows nobody can make a figure, set out, win, or use what they own.</summary>
    private static readonly string[] NeedRows =
        ["StaticData/AvatarStyle.txt", "StaticData/Constant_C.json", "StaticData/Item.txt", "StaticData/LevelInfo.txt",
            "StaticData/QuestData/QuestInfo.txt", "StaticData/Skill.txt", "StaticData/Unit.txt", "StaticData/Weapon_C.json"];

    private readonly WorldTables own;
    private readonly TimeProvider clock;

    public Tables(string folder, TimeProvider clock, ILogger log)
    {
        this.clock = clock;
        Content = new(folder) { Complain = static problem => throw new IOException("The table " + problem) };
        Content.KeepTexts();
        World = new WorldTables(file => Read("StaticData/" + file), Complain);
        own = new WorldTables(file => Read("Server/" + file), static problem => throw new InvalidDataException(problem));
        Check();

        void Complain(string problem) => log.LogError("{Problem}", problem);

        string? Read(string path)
        {
            string? text = Content.Read(path);
            if (text is null)
                log.LogWarning("There is no table {Path}", path);
            return text;
        }
    }

    /// <summary>The type of what a table holds, by its path. Areas and a few others are not among them.</summary>
    public static IReadOnlyDictionary<string, Type> Kinds { get; } = TableFiles.All
        .Select(static table => (Path: "StaticData/" + table.File, table.Content))
        .Concat(OwnTables.Files.Select(static table => (Path: "Server/" + table.Value, Content: table.Key)))
        .ToDictionary(static table => table.Path, static table => table.Content, StringComparer.OrdinalIgnoreCase);

    /// <summary>Whether something reads a file. Others, such as notes, may lie among the tables.</summary>
    public static bool IsRead(string path) => Kinds.ContainsKey(path) || ContentFolder.IsCaptions(path)
        || Array.Exists(Further, path.StartsWith);

    /// <summary>The tables that a world lacks. The games of all players stop at the title without most of them.</summary>
    public static IEnumerable<string> MissingIn(ContentFolder content) => Kinds.Keys.Where(path => content.Has(path)
        ? NeedRows.Contains(path) && Json.TryRead(content.Read(path), out JsonElement[]? rows) && rows is []
        : !Spare.Contains(path));

    /// <summary>
    /// Reads all tables before anybody plays. One with a slip must not count as empty: new players would begin with nothing, battles bring
    /// nothing, and the games of all players stop at the title.
    /// </summary>
    /// <exception cref="IOException">A table cannot be read; the message names its line.</exception>
    private void Check()
    {
        foreach (string path in Content.Tables.Concat(Content.Below("Server")).Where(static path => path != Treaty && IsRead(path)))
        {
            // Editors keep former versions beside a file, such as "Unit.txt~".
            if (Path.GetExtension(path) is ".txt" or ".json")
                Need(path, Kinds.GetValueOrDefault(path, typeof(JsonElement)));
        }
        foreach (QuestGroupObject area in Areas)
            Need(StagesOf(area.groupId), typeof(List<QuestObject>));

        void Need(string path, Type kind)
        {
            if (Content.Read(path) is { } text && !Json.Fits(text, kind, out string problem))
                throw new IOException($"The table {path} cannot be read: {problem}");
        }
    }

    public ContentFolder Content { get; }

    /// <summary>The tables that clients have too.</summary>
    public WorldTables World { get; }

    /// <summary>A table as a record or a list of rows; an empty one where there is none.</summary>
    /// <param name="path">Optional: the usual file of the type.</param>
    public T Get<T>(string? path = null) where T : class, new() => World.One<T>(path) ?? new T();

    /// <summary>The rows of a type; none where the table is missing.</summary>
    /// <param name="path">Optional: the usual file of the type.</param>
    public List<T> Rows<T>(string? path = null) where T : class => World.Rows<T>(path);

    /// <summary>A row by its id.</summary>
    public T? Find<T>(int id) where T : class => World.Find<T>(id);

    /// <summary>A table that clients never see: prices, gifts, what new players own. An empty one where there is none.</summary>
    /// <exception cref="InvalidDataException">The table does not fit its type.</exception>
    public T Own<T>() where T : class, new() => own.One<T>(OwnTables.Files[typeof(T)]) ?? new T();

    public List<T> OwnRows<T>() => Own<List<T>>();
}
