/*
 * Stands in for the game's data in battle tests by answering each query of IBattleData from plain
 * dictionaries and properties that a test fills beforehand. Lookups by id give null or 0 for what
 * is missing. Weapons, talents and devotion are the same for every unit, since those methods
 * ignore whom they are asked about. Only ConsumeSkill changes anything.
 */
using Vellmarch.Battle.Rules;
using Vellmarch.Shared.Account;
using Vellmarch.Shared.Tables;
using Vellmarch.Shared.Tables.Battle;

namespace Vellmarch.Tests.Client.Battle.Rules;

/// <summary>Tables and an account for battles in tests; empty unless a test fills them.</summary>
internal sealed class TestData(BattleTables tables) : IBattleData
{
    public BattleTables Tables { get; } = tables;

    public RuleConstants Constants { get; set; } = new();

    /// <summary>The built-in values, whatever the world uses.</summary>
    public BattleRates Rates { get; set; } = new();

    public string? UID { get; set; }

    public bool HidesTemperament { get; set; }

    public Dictionary<int, UnitDataObject> Units { get; } = [];

    /// <summary>
    /// The three classes form a ring through predatorIDs: 1 names 2, 2 names 3 and 3 names 1. Each
    /// therefore meets one class that it names and one that names it.
    /// </summary>
    public Dictionary<int, ClassObject> Classes { get; } = new()
    {
        [1] = new ClassObject { id = 1, cluster = 1, type = 1, predatorIDs = [2] },
        [2] = new ClassObject { id = 2, cluster = 2, type = 2, predatorIDs = [3] },
        [3] = new ClassObject { id = 3, cluster = 3, type = 3, predatorIDs = [1] },
    };

    public Dictionary<int, UnitObject> Owned { get; } = [];

    public Dictionary<int, int> SkillLevels { get; } = [];

    public Dictionary<int, int> SkillStock { get; } = [];

    public Dictionary<int, int> Items { get; } = [];

    /// <summary>The weapon that every unit of an account carries.</summary>
    public WeaponObject? Weapon { get; set; }

    /// <summary>What any weapon does.</summary>
    public BattleWeapon Arms { get; set; } = new();

    /// <summary>What any devotion adds.</summary>
    public Dictionary<Property, int> Devotion { get; } = [];

    /// <summary>The buffs that any devotion gives.</summary>
    public int[] DevotionBuffs { get; set; } = [];

    public UnitDataObject? GetUnitData(int id) => Units.GetValueOrDefault(id);

    /// <summary>
    /// Props share the dictionary with units, so an id can stand for only one of the two in a test.
    /// </summary>
    public UnitDataObject? GetPropData(int id) => Units.GetValueOrDefault(id);

    public ClassObject? GetClassData(int id) => Classes.GetValueOrDefault(id);

    public bool HasRace(int id) => id > 0;

    public UnitObject? GetUnit(int unitID) => Owned.GetValueOrDefault(unitID);

    /// <summary>
    /// Null until a test sets Weapon, and then the same object for every owner and unit.
    /// </summary>
    public WeaponObject? GetWeapon(string? ownerUID, int unitID) => Weapon;

    public BattleWeapon GetBattleWeapon(WeaponObject weapon) => Arms;

    /// <summary>
    /// Never null, so values and buffs can always be asked for; they come from Devotion and
    /// DevotionBuffs, not from this object.
    /// </summary>
    public Talent? GetTalent(string? ownerUID, string? unitName) => new();

    public int GetTalentPropertyValue(Talent? talent, Property property, string? table) => Devotion.GetValueOrDefault(property);

    public IReadOnlyList<int> GetTalentBuff(Talent? talent, string? table) => DevotionBuffs;

    /// <summary>
    /// A skill without an entry gives null here, which differs from a level of 0, whereas
    /// GetSkillNum gives 0 for it.
    /// </summary>
    public int? GetSkillLv(int skill) => SkillLevels.TryGetValue(skill, out var level) ? level : null;

    public int GetSkillNum(int skill) => SkillStock.GetValueOrDefault(skill);

    /// <summary>
    /// Returns what is left: a stock of 2 becomes 1, and 1 is returned. A skill without an entry
    /// gives -1 and gets no entry.
    /// </summary>
    public int ConsumeSkill(int skill) => SkillStock.ContainsKey(skill) ? --SkillStock[skill] : -1;

    public int GetItemNum(int item) => Items.GetValueOrDefault(item);

    public int GetSympathyPropertyValue(Property property, int unitID, string? ownerUID) => 0;
}
