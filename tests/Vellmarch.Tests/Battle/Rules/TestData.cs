using Vellmarch.Battle.Rules;
using Vellmarch.Shared.Tables.Battle;

namespace Vellmarch.Tests.Battle.Rules;

/// <summary>Tables for battles in tests, and the player's possessions, which are empty unless a test fills them.</summary>
internal sealed class TestData(BattleTables tables) : IBattleData
{
    public BattleTables Tables { get; } = tables;

    public RuleConstants Constants { get; set; } = new();

    /// <summary>The built-in rates, whatever the world uses.</summary>
    public BattleRates Rates { get; set; } = new();

    public Dictionary<int, UnitDataObject> Units { get; } = [];

    public Dictionary<int, ClassObject> Classes { get; } = new()
    {
        [1] = new ClassObject { id = 1, cluster = 1, type = 1, predatorIDs = [2] },
        [2] = new ClassObject { id = 2, cluster = 2, type = 2, predatorIDs = [3] },
        [3] = new ClassObject { id = 3, cluster = 3, type = 3, predatorIDs = [1] },
    };

    public IReadOnlyCollection<GuildBuilding> GuildBuildings { get; set; } = [];

    public IReadOnlyCollection<LegionBuildingDataObject> LegionBuildings { get; set; } = [];

    public Dictionary<int, LegionFormationDataObject> Formations { get; } = [];

    public Dictionary<int, LegionTrapDataObject> Traps { get; } = [];

    public Dictionary<int, int> SkillLevels { get; } = [];

    public Dictionary<int, int> SkillStock { get; } = [];

    public Dictionary<int, int> Items { get; } = [];

    /// <summary>The values of every weapon.</summary>
    public BattleWeapon Arms { get; set; } = new();

    /// <summary>The properties that devotion adds to every unit.</summary>
    public Dictionary<Property, int> Devotion { get; } = [];

    /// <summary>The buffs that devotion gives to every unit.</summary>
    public int[] DevotionBuffs { get; set; } = [];

    public Func<ConstDesignTable.ConstID, int> ConstValue { get; set; } = static _ => -1;

    public int GetConstValue(ConstDesignTable.ConstID id) => ConstValue(id);

    public UnitDataObject? GetUnitData(int id) => Units.GetValueOrDefault(id);

    public UnitDataObject? GetPropData(int id) => Units.GetValueOrDefault(id);

    public ClassObject? GetClassData(int id) => Classes.GetValueOrDefault(id);

    public bool HasRace(int id) => id > 0;

    public InhibitEffectDataObject? GetInhibitEffectData(int id) => null;

    public LegionFormationDataObject? GetLegionFormationData(int id) => Formations.GetValueOrDefault(id);

    public LegionTrapDataObject? GetLegionTrapData(int id) => Traps.GetValueOrDefault(id);

    public BattleWeapon GetBattleWeapon(WeaponObject weapon) => Arms;

    public int GetTalentPropertyValue(Talent? talent, Property property, string? table) => Devotion.GetValueOrDefault(property);

    public IReadOnlyList<int> GetTalentBuff(Talent? talent, string? table) => DevotionBuffs;

    public int GetLevel(UnitObject unit) => unit.lv;

    public int GetLevel(SkillObject skill) => skill.lv;
}
