using Vellmarch.Shared.Tables;
using Vellmarch.Shared.Tables.Battle;

namespace Vellmarch.Server.Files;

/// <summary>The tables that many commands use.</summary>
public sealed partial class Tables
{
    private Dictionary<int, UnitDataObject>? units;
    private Dictionary<int, ItemDataObject>? items;
    private Dictionary<int, SkillDataObject>? skills;

    public WeaponDesignTable Weapons => field ??= WeaponDesignTable.ParseDesignData(Text("Weapon_C.json"));

    public WeaponCostDesignTable WeaponCosts => field ??= WeaponCostDesignTable.ParseDesignData(Text("WeaponConsume_C.json"));

    public WeaponLvUpDesignTable WeaponLevels => field ??= WeaponLvUpDesignTable.ParseDesignData(Text("WeaponGrowth_C.json"));

    public GuildDungeonDesignTable GuildDungeons => field ??= GuildDungeonDesignTable.ParseDesignData(Text("Guild_Dungeon_C.json"));

    public ConstDesignTable Constants => field ??= ConstDesignTable.ParseDesignData(Text("Constant_C.json"));

    /// <summary>A balancing constant; 0 where there is none.</summary>
    public int Constant(ConstDesignTable.ConstID id) => Math.Max(0, Constants.GetConstValue(id));

    public List<LevelInfoObject> Levels => Get<List<LevelInfoObject>>("LevelInfo.txt");

    public ExperienceTable UnitExperience => field ??= ExperienceTable.OfUnits(Levels);

    public ExperienceTable SkillExperience => field ??= ExperienceTable.OfSkills(Get<List<SkillLevelInfoObj>>("SkillLevelInfo.txt"));

    public List<QuestGroupObject> Areas => Get<List<QuestGroupObject>>("QuestData/QuestInfo.txt");

    public UnitDataObject? Unit(int id) => Find(ref units, "Unit.txt", static row => row.id, id);

    public ItemDataObject? Item(int id) => Find(ref items, "Item.txt", static row => row.id, id);

    /// <summary>The contents of a pack; null for an unknown number.</summary>
    public GiftBoxItem[]? Pack(int id) => Rows<GiftBoxContent>("GiftBox_C.json").Find(pack => pack.id == id)?.value;

    /// <summary>The contents of an item, from its row or from the pack with the item's number.</summary>
    public GiftBoxItem[] ContentOf(ItemDataObject item) => item.extraGiftBox?.myGriftBox ?? Pack(item.id) ?? [];

    public SkillDataObject? SkillRow(int id) => Find(ref skills, "Skill.txt", static row => row.id, id);

    public List<QuestObject> Stages(int area) => Read<List<QuestObject>>(StagesOf(area));

    /// <summary>The path of an area's table.</summary>
    public static string StagesOf(int area) => $"StaticData/QuestData/{area}.txt";

    /// <summary>A stage by area and number; null when there is none.</summary>
    public QuestObject? Stage(int area, int id) => Content.Has(StagesOf(area)) ? Stages(area).Find(stage => stage.id == id) : null;

    /// <summary>The contents of a numbered reward; empty for an unknown number.</summary>
    public DropItem[] Reward(int id) => Get<List<RewardInfo>>("QuestData/RewardInfo.txt").Find(row => row.id == id)?.content ?? [];

    /// <summary>The text that players read for a word; the word itself where there is none.</summary>
    public string Caption(string key) => Get<Dictionary<string, string>>("TC.txt").GetValueOrDefault(key, key);

    /// <summary>The texts of all captions whose keys share a prefix, such as variants of a message.</summary>
    public List<string> CaptionsOf(string prefix) => [.. Get<Dictionary<string, string>>("TC.txt")
        .Where(caption => caption.Key.StartsWith(prefix, StringComparison.Ordinal))
            .OrderBy(static caption => caption.Key, StringComparer.Ordinal)
        .Select(static caption => caption.Value)];

    private T? Find<T>(ref Dictionary<int, T>? rows, string path, Func<T, int> key, int id) where T : class
    {
        if (rows is null)
        {
            Dictionary<int, T> all = [];
            foreach (T row in Get<List<T>>(path))
                all.TryAdd(key(row), row);
            rows = all;
        }
        return rows.GetValueOrDefault(id);
    }

    private string Text(string path) => Content.Read("StaticData/" + path) ?? "[]";
}
