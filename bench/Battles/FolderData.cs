using Vellmarch.Battle.Rules;
using Vellmarch.Shared;
using Vellmarch.Shared.Account;
using Vellmarch.Shared.Tables;
using Vellmarch.Shared.Tables.Battle;

/// <summary>The tables of the content folder and a new account.</summary>
internal sealed class FolderData : IBattleData
{
    private readonly Dictionary<int, UnitDataObject> units, props;
    private readonly Dictionary<int, ClassObject> classes;
    private readonly HashSet<int> races;

    public FolderData(string root)
    {
        T Read<T>(string name) => Json.Read<T>(File.ReadAllText(Path.Combine(root, "StaticData", name)))!;
        Tables = new BattleTables(Read<SkillDataObject[]>("Skill.txt"), Read<PassiveSkill[]>("PassiveSkill.txt"), Read<Buff[]>("Buff.txt"),
            Read<PlaceZoneBuff[]>("ZoneBuff.txt"), Read<SkillLevelInfoObj[]>("SkillLevelInfo.txt"));
        Constants = new RuleConstants(Read<Dictionary<string, string>>("RuleConfig.txt"));
        Rates = new BattleRates(Read<Dictionary<string, int>>("BattleRate.txt"));
        units = Read<UnitDataObject[]>("Unit.txt").ToDictionary(static row => row.id);
        props = Read<UnitDataObject[]>("Props.txt").ToDictionary(static row => row.id);
        classes = Read<ClassObject[]>("Class.txt").ToDictionary(static row => row.id);
        races = [.. Read<Race[]>("UnitRace.txt").Select(static row => row.id)];
    }

    public BattleTables Tables { get; }
    public RuleConstants Constants { get; }
    public BattleRates Rates { get; }
    public string? UID => "U";
    public bool HidesTemperament => false;
    public IEnumerable<int> Kinds => units.Keys;
    public UnitDataObject? GetUnitData(int id) => units.GetValueOrDefault(id);
    public UnitDataObject? GetPropData(int id) => props.GetValueOrDefault(id);
    public ClassObject? GetClassData(int id) => classes.GetValueOrDefault(id);
    public bool HasRace(int id) => races.Contains(id);
    public UnitObject? GetUnit(int unitID) => null;
    public WeaponObject? GetWeapon(string? ownerUID, int unitID) => null;
    public BattleWeapon GetBattleWeapon(WeaponObject weapon) => new();
    public Talent? GetTalent(string? ownerUID, string? unitName) => null;
    public int GetTalentPropertyValue(Talent? talent, Property property, string? table) => 0;
    public IReadOnlyList<int> GetTalentBuff(Talent? talent, string? table) => [];
    public int? GetSkillLv(int skill) => null;
    public int GetSkillNum(int skill) => 0;
    public int ConsumeSkill(int skill) => -1;
    public int GetItemNum(int item) => 5;
    public int GetSympathyPropertyValue(Property property, int unitID, string? ownerUID) => 0;
}
