using Vellmarch.Battle.Rules;
using Vellmarch.Session.Data;
using Vellmarch.Shared.Account;
using Vellmarch.Shared.Tables;
using Vellmarch.Shared.Tables.Battle;

namespace Vellmarch.Client.Battle;

/// <summary>The client's master tables and accounts, as battles read them.</summary>
public sealed class ClientBattleData(ClientData data) : IBattleData
{
    public BattleTables Tables => data.battleTables;

    public RuleConstants Constants => data.ruleConstants;

    public BattleRates Rates => data.battleRates;

    public string? UID => data.userData?.UID;

    public UnitDataObject? GetUnitData(int id) => ClientData.GetUnitData(id);

    public UnitDataObject? GetPropData(int id) => ClientData.GetPropData(id);

    public ClassObject? GetClassData(int id) => data.GetClassData(id);

    public bool HasRace(int id) => ClientData.GetRace(id) is not null;

    public bool HidesTemperament => data.HidesTemperament;

    public UnitObject? GetUnit(int unitID) => data.GetUnit(unitID);

    public WeaponObject? GetWeapon(string? ownerUID, int unitID) => ownerUID == UID
        ? data.weaponSystem.GetEquipment(data.GetUnit(unitID)?.weapon, unitID)
        : data.weaponSystem.GetUserCacheLeaderEquipment(ownerUID, unitID, null);

    public BattleWeapon GetBattleWeapon(WeaponObject weapon) => new()
    {
        skill = weapon.skill,
        ComboLv = data.weaponSystem.GetComboLvByWeaponLv(weapon),
        Jewels = [.. (weapon.jewelry ?? []).Select(ClientData.GetJewelryData).OfType<JewelryDataObject>()],
        Attributes = data.weaponSystem.GetWeaponAttr(weapon),
    };

    public Talent? GetTalent(string? ownerUID, string? unitName) =>
        ownerUID == UID ? data.GetUnitTalent(unitName) : data.GetUnitTalent(ownerUID, unitName);

    public int GetTalentPropertyValue(Talent? talent, Property property, string? table) =>
        ClientData.GetTalentPropertyValue(talent, property, table);

    public IReadOnlyList<int> GetTalentBuff(Talent? talent, string? table) => ClientData.GetTalentBuff(talent, table);

    public int? GetSkillLv(int skill)
    {
        foreach (var owned in data.userData?.skillObjs ?? [])
        {
            if (owned.id == skill)
                return owned.GetLv();
        }

        return null;
    }

    public int GetSkillNum(int skill) => data.GetSkillNum(skill);

    public int ConsumeSkill(int skill) => data.ConsumeSkill(skill);

    public int GetItemNum(int item) => data.GetItemNum(item);

    public int GetSympathyPropertyValue(Property property, int unitID, string? ownerUID) =>
        ClientData.GetSympathyPropertyValue(property, unitID, ownerUID);

    public SideBonuses GetSideBonuses(GameState.Turn side, QuestObject? quest)
    {
        if (data.userData is not { } account || (quest is null && side == GameState.Turn.Enemy))
            return SideBonuses.None;

        var isEnemy = side == GameState.Turn.Enemy;
        // Guests fight beside the player's troops but are not under the player's commanders.
        var bonuses = new SideBonuses
        {
            CorpsBuff = side switch
            {
                GameState.Turn.Enemy => cluster => ClientData.GetCorpsBuff([.. quest!.enemyLegionTeam], cluster),
                GameState.Turn.Player => cluster => account.GetCorpsBuff(-1, cluster),
                _ => null,
            },
        };
        bonuses.AddGuild(
            isEnemy ? quest!.enemyGuildBuildings : account.GuildBuildings,
            (IReadOnlyCollection<GuildBuilding>?)data.StaticGuildBuildings ?? [],
            quest?.knightGuildBuildingRatio ?? 100);
        bonuses.AddLegion(
            isEnemy ? quest!.enemyLegionBuildings : data.warStatus?.buildingStatusList ?? [],
            (IReadOnlyCollection<LegionBuildingDataObject>?)data.staticLegionBuildingData ?? [],
            quest?.legionBuildingRatio ?? 100);
        return bonuses;
    }
}
