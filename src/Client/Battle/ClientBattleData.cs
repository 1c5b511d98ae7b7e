using Vellmarch.Battle.Rules;
using Vellmarch.Shared.Tables.Battle;

namespace Vellmarch.Client.Battle;

/// <summary>The client's master tables, as battles read them.</summary>
public sealed class ClientBattleData(ClientData data) : IBattleData
{
    public BattleTables Tables => ClientData.Tables.battleTables;

    public RuleConstants Constants => ClientData.Tables.ruleConstants;

    public BattleRates Rates => ClientData.Tables.battleRates;

    public IReadOnlyCollection<GuildBuilding> GuildBuildings =>
        (IReadOnlyCollection<GuildBuilding>?)ClientData.Tables.StaticGuildBuildings ?? [];

    public IReadOnlyCollection<LegionBuildingDataObject> LegionBuildings =>
        (IReadOnlyCollection<LegionBuildingDataObject>?)ClientData.Tables.staticLegionBuildingData ?? [];

    public int GetConstValue(ConstDesignTable.ConstID id) => ClientData.GetConstValue(id);

    public UnitDataObject? GetUnitData(int id) => ClientData.GetUnitData(id);

    public UnitDataObject? GetPropData(int id) => ClientData.GetPropData(id);

    public ClassObject? GetClassData(int id) => data.GetClassData(id);

    public bool HasRace(int id) => ClientData.GetRace(id) is not null;

    public InhibitEffectDataObject? GetInhibitEffectData(int id) => ClientData.GetInhibitEffectData(id);

    public LegionFormationDataObject? GetLegionFormationData(int id) => ClientData.GetLegionFormationData(id);

    public LegionTrapDataObject? GetLegionTrapData(int id) => ClientData.GetLegionTrapData(id);

    public BattleWeapon GetBattleWeapon(WeaponObject weapon) => BattleWeapon.Of(
        weapon, ClientData.Tables.weaponDesignTable?.GetWeaponDesignData(weapon.id), ClientData.Tables.weaponLvUpDesignTable,
        ClientData.GetJewelryData);

    public int GetTalentPropertyValue(Talent? talent, Property property, string? table) =>
        ClientData.Tables.Talents.GetTalentPropertyValue(talent, property, table);

    public IReadOnlyList<int> GetTalentBuff(Talent? talent, string? table) => ClientData.Tables.Talents.GetTalentBuff(talent, table);

    public int GetLevel(UnitObject unit) => unit.GetLv();

    public int GetLevel(SkillObject skill) => skill.GetLv();

    /// <summary>The guild's bonuses for a side, in battles that the client sets up itself.</summary>
    public SideBonuses GetSideBonuses(GameState.Turn side, QuestObject? quest) =>
        SideBonuses.Of(this, side, quest, new Backing { Guild = data.userData?.GuildBuildings ?? [] });
}
