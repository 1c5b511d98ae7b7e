using Vellmarch.Battle.Rules;
using Vellmarch.Shared.Account;
using Vellmarch.Shared.Rules;
using Vellmarch.Shared.Tables;
using Vellmarch.Shared.Tables.Battle;

namespace Vellmarch.Battle;

/// <summary>The world's tables, as battles read them. Each battle keeps the tables with which it began.</summary>
public class TableData(WorldTables world) : IBattleData
{
    /// <param name="folder">The folder StaticData, for tests and measurements.</param>
    public TableData(string folder)
        : this(
            new WorldTables(file => Path.Combine(folder, file) is var path && File.Exists(path) ? File.ReadAllText(path) : null, Complain))
    {
    }

    public BattleTables Tables => field ??= world.Battle;

    public RuleConstants Constants => field ??= world.RuleConstants;

    public BattleRates Rates => field ??= world.BattleRates;

    /// <summary>All kinds of units.</summary>
    public IReadOnlyCollection<UnitDataObject> Units => Kinds;

    public IReadOnlyCollection<GuildBuilding> GuildBuildings => field ??= world.Rows<GuildBuilding>();

    public IReadOnlyCollection<LegionBuildingDataObject> LegionBuildings => field ??= world.Rows<LegionBuildingDataObject>();

    private RowList<UnitDataObject> Kinds => field ??= world.Rows<UnitDataObject>();

    private RowList<UnitDataObject> Props => field ??= world.Rows<UnitDataObject>("Props.txt");

    private RowList<ClassObject> Classes => field ??= world.Rows<ClassObject>();

    private ConstDesignTable? Design => field ??= world.One<ConstDesignTable>();

    public int GetConstValue(ConstDesignTable.ConstID id) => Design?.GetConstValue(id) ?? -1;

    public UnitDataObject? GetUnitData(int id) => Kinds.Find(id);

    public UnitDataObject? GetPropData(int id) => Props.Find(id);

    public ClassObject? GetClassData(int id) => Classes.Find(id);

    public bool HasRace(int id) => world.Find<Race>(id) is not null;

    public InhibitEffectDataObject? GetInhibitEffectData(int id) => world.Find<InhibitEffectDataObject>(id);

    public LegionFormationDataObject? GetLegionFormationData(int id) => world.Find<LegionFormationDataObject>(id);

    public LegionTrapDataObject? GetLegionTrapData(int id) => world.Find<LegionTrapDataObject>(id);

    public BattleWeapon GetBattleWeapon(WeaponObject weapon) => BattleWeapon.Of(
        weapon, world.One<WeaponDesignTable>()?.GetWeaponDesignData(weapon.id), world.One<WeaponLvUpDesignTable>(),
        world.Find<JewelryDataObject>);

    public int GetTalentPropertyValue(Talent? talent, Property property, string? table) => Devotion(talent, table).AddedTo(property);

    public IReadOnlyList<int> GetTalentBuff(Talent? talent, string? table) =>
        [.. Devotion(talent, table).Learned.SelectMany(static node => node.BuffAdd ?? [])];

    public int GetLevel(UnitObject unit) =>
        world.UnitExperience.GetLevel(GetUnitData(unit.id)?.curveExp ?? 0, unit.exp, UnitObject.HighestLevel);

    public int GetLevel(SkillObject skill) =>
        Tables.GetSkill(skill.id) is { } row ? world.SkillExperience.GetLevel(row.Rare - 1, skill.exp, row.MaxLevel) : 1;

    /// <summary>The stages of an area, new ones for each call.</summary>
    public QuestObject[] ReadQuests(int area) => world.Read<QuestObject[]>(QuestObject.FileOf(area)) ?? [];

    private DevotionTree Devotion(Talent? talent, string? table) =>
        talent?.talent is not { Count: > 0 } || string.IsNullOrEmpty(table)
            ? new DevotionTree([], null)
            : new DevotionTree(world.Rows<TalentNode>($"Talent/{table}.txt"), talent);

    private static void Complain(string problem) => throw new InvalidDataException(problem);
}
