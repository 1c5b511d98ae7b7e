using Vellmarch.Battle.Rules;
using Vellmarch.Shared;
using Vellmarch.Shared.Account;
using Vellmarch.Shared.Rules;
using Vellmarch.Shared.Tables;
using Vellmarch.Shared.Tables.Battle;

namespace Vellmarch.Battle;

/// <summary>The tables of battles, read directly from the folder StaticData: for servers, tests and measurements.</summary>
public sealed class TableData : IBattleData
{
    private readonly string folder;
    private readonly Dictionary<int, UnitDataObject> units, props;
    private readonly Dictionary<int, ClassObject> classes;
    private readonly Dictionary<int, InhibitEffectDataObject> inhibits;
    private readonly Dictionary<int, LegionFormationDataObject> formations;
    private readonly Dictionary<int, LegionTrapDataObject> traps;
    private readonly Dictionary<int, JewelryDataObject> jewels;
    private readonly HashSet<int> races;
    private readonly WeaponDesignTable? weapons;
    private readonly WeaponLvUpDesignTable? weaponLevels;
    private readonly ConstDesignTable? constants;
    private readonly ExperienceTable unitExperience, skillExperience;
    private readonly Dictionary<string, TalentNode[]> talents = [];

    public TableData(string folder)
    {
        this.folder = folder;
        SkillLevelInfoObj[] skillLevels = Read<SkillLevelInfoObj>("SkillLevelInfo.txt");
        Tables = new BattleTables(
            Read<SkillDataObject>("Skill.txt"), Read<PassiveSkill>("PassiveSkill.txt"), Read<Buff>("Buff.txt"),
            Read<PlaceZoneBuff>("ZoneBuff.txt"), skillLevels);
        Constants = new RuleConstants(Json.Read<Dictionary<string, string>>(ReadText("RuleConfig.txt"))!);
        Rates = new BattleRates(Json.Read<Dictionary<string, int>>(ReadText("BattleRate.txt"))!);
        units = Read<UnitDataObject>("Unit.txt").ToDictionary(static row => row.id);
        props = Read<UnitDataObject>("Props.txt").ToDictionary(static row => row.id);
        classes = Read<ClassObject>("Class.txt").ToDictionary(static row => row.id);
        inhibits = Read<InhibitEffectDataObject>("InhibitEffect.txt").ToDictionary(static row => row.id);
        formations = Read<LegionFormationDataObject>("Formation.txt").ToDictionary(static row => row.id);
        traps = Read<LegionTrapDataObject>("LegionTrap.txt").ToDictionary(static row => row.id);
        jewels = Read<JewelryDataObject>("Jewelry.txt").ToDictionary(static row => row.itemID);
        races = [.. Read<Race>("UnitRace.txt").Select(static row => row.id)];
        GuildBuildings = Read<GuildBuilding>("GuildBuilding.json.txt");
        LegionBuildings = Read<LegionBuildingDataObject>("LegionBuilding.txt");
        constants = ConstDesignTable.ParseDesignData(ReadText("Constant_C.json"));
        weapons = WeaponDesignTable.ParseDesignData(ReadText("Weapon_C.json"));
        weaponLevels = WeaponLvUpDesignTable.ParseDesignData(ReadText("WeaponGrowth_C.json"));
        unitExperience = ExperienceTable.OfUnits(Read<LevelInfoObject>("LevelInfo.txt"));
        skillExperience = ExperienceTable.OfSkills(skillLevels);
    }

    public BattleTables Tables { get; }

    public RuleConstants Constants { get; }

    public BattleRates Rates { get; }

    /// <summary>All kinds of units.</summary>
    public IReadOnlyCollection<UnitDataObject> Units => units.Values;

    public IReadOnlyCollection<GuildBuilding> GuildBuildings { get; }

    public IReadOnlyCollection<LegionBuildingDataObject> LegionBuildings { get; }

    public int GetConstValue(ConstDesignTable.ConstID id) => constants?.GetConstValue(id) ?? -1;

    public UnitDataObject? GetUnitData(int id) => units.GetValueOrDefault(id);

    public UnitDataObject? GetPropData(int id) => props.GetValueOrDefault(id);

    public ClassObject? GetClassData(int id) => classes.GetValueOrDefault(id);

    public bool HasRace(int id) => races.Contains(id);

    public InhibitEffectDataObject? GetInhibitEffectData(int id) => inhibits.GetValueOrDefault(id);

    public LegionFormationDataObject? GetLegionFormationData(int id) => formations.GetValueOrDefault(id);

    public LegionTrapDataObject? GetLegionTrapData(int id) => traps.GetValueOrDefault(id);

    public BattleWeapon GetBattleWeapon(WeaponObject weapon) =>
        BattleWeapon.Of(weapon, weapons?.GetWeaponDesignData(weapon.id), weaponLevels, id => jewels.GetValueOrDefault(id));

    public int GetTalentPropertyValue(Talent? talent, Property property, string? table) =>
        Devotion(talent, table).AddedTo(property);

    public IReadOnlyList<int> GetTalentBuff(Talent? talent, string? table) =>
        [.. Devotion(talent, table).Learned.SelectMany(static node => node.BuffAdd ?? [])];

    public int GetLevel(UnitObject unit) =>
        unitExperience.GetLevel(units.GetValueOrDefault(unit.id)?.curveExp ?? 0, unit.exp, UnitObject.HighestLevel);

    public int GetLevel(SkillObject skill) =>
        Tables.GetSkill(skill.id) is { } row ? skillExperience.GetLevel(row.Rare - 1, skill.exp, row.MaxLevel) : 1;

    /// <summary>The stages of an area.</summary>
    public QuestObject[] ReadQuests(int area) => Read<QuestObject>(Path.Combine("QuestData", $"{area}.txt"));

    private DevotionTree Devotion(Talent? talent, string? table)
    {
        if (talent?.talent is not { Count: > 0 } || string.IsNullOrEmpty(table))
            return new DevotionTree([], null);

        TalentNode[] nodes;
        lock (talents)
        {
            if (!talents.TryGetValue(table, out nodes!))
                talents[table] = nodes = Read<TalentNode>(Path.Combine("Talent", table + ".txt"));
        }

        return new DevotionTree(nodes, talent);
    }

    private T[] Read<T>(string file) => Json.Read<T[]>(ReadText(file))!;

    private string ReadText(string file) => File.ReadAllText(Path.Combine(folder, file));
}
